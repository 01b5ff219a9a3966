// Checks the lists of offered products, and lists the products of the installed product data in the installed
// system database, as the programs do when a user restores the products: fill_product_list <data folder>
#include <iostream>

#include "member/products/OfferCheck.h"
#include "member/products/PropertyFile.h"
#include "member/products/clsProperties.h"
#include "member/products/clsSystem.h"
#include "member/services/modTools.h"
#include "platform/Error.h"
#include "platform/Files.h"

namespace {

// Nobody is there to decide about a product that fails.
class BuildHost : public platform::Host {
public:
    explicit BuildHost(platform::Path data) : data(std::move(data)) {}

    int ask(platform::Text text, int, platform::Text) override {
        std::cerr << "error: " << text << '\n';
        return platform::answerCancel;
    }
    std::string setting(platform::Text) const override { return {}; }
    void setSetting(platform::Text, platform::Text) override {}
    platform::Path folder(platform::Folder) const override { return data; }
    platform::Date now() const override { return {}; }
    std::string userName() const override { return {}; }
    std::string commandLine() const override { return {}; }

private:
    platform::Path data;
};

}  // namespace

int main(int argc, char** argv) {
    if (argc != 2) {
        std::cerr << "Usage: fill_product_list <data folder>\n";
        return 1;
    }
    try {
        BuildHost host(argv[1]);
        selvara::Services services(host);
        const platform::Path folder = services.application.Path(platform::Folder::commonData);
        const auto slips =
            selvara::slipsIn(selvara::readScrambled(folder / "Selvara.dat"),
                             selvara::readPropertyFile(selvara::readScrambled(folder / "Selvara.bin")),
                             {services.user.UserCode(), services.user.ProductCode()});
        for (const std::string& slip : slips) std::cerr << "error: offered.txt: " << slip << '\n';
        if (!slips.empty()) return 1;

        selvara::clsSystem system(services);
        selvara::clsProperties products(services, system);
        products.PropFileOpen(-2);
        return products.UpdateProductTable() ? 0 : 1;
    } catch (const platform::Error& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 1;
    }
}
