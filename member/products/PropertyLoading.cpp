// Which building code is in use, and which product data is in memory for it.
#include <algorithm>

#include "AvailabilityFile.h"
#include "PropertyFile.h"
#include "TranslationFile.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "member/services/modTools.h"
#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr int currentFamily = -1, allFamilies = -2;

// The method that the user chose for new projects. The setting holds its name.
std::int32_t chosenDesignMethod(const Services& services) {
    const std::string name = services.host.setting("BUILDINGCODE");
    if (name == services.texts[1620]) return IBC2021;  // "Allowable Stress Design" without a year
    const std::int32_t method = designMethodNamed(services.texts, name);
    // One that only a newer program knows gives way to that of 2009, as for a user who has chosen none.
    return method == 0 ? IBC2009 : method == NBCAllowableStress ? NBC2010 : method;
}

// Those of the United States (0), of Canada (1) or of both.
PropertyTables installedProducts(const Services& services, int family) {
    const PropertyTables products = readPropertyFile(
        readScrambled(services.application.Path(platform::Folder::commonData) / "Selvara.bin"));
    return family == allFamilies ? products : productsOfFamily(products, family == 1 ? "NBC" : "ICBO");
}

// Hole factors are listed by product, without its brand, and depth. Products that are not listed have none.
void addHoleFactors(PropertyTables& products, platform::Rows chart) {
    constexpr const char* columns[] = {"RHoleM",  "RHoleB",   "SSHoleM",  "SSHoleB",   "LSHoleMH", "LSHoleMW",
                                       "LSHoleB", "LDHoleMH", "LDHoleMW", "LDHoleMHW", "LDHoleB"};
    if (!chart.any()) return;
    for (int i = 1; i <= products.productCount(); ++i) {
        const ProductRecord& product = products.Products[i];
        const std::string name =
            platform::replaceAll(products.Names[product.PhysicalIndex][nameProduct], "Vek-", "");
        const double depth = platform::widened(product.Depth);
        if (chart.find({{"Product", name}, {"Depth", depth}}))
            std::ranges::transform(columns, products.HoleFactors[i].begin(),
                                   [&](const char* column) { return platform::as<double>(chart[column]); });
    }
}

}  // namespace

clsProperties::clsProperties(Services& services, clsSystem& system) : services(services), system(system) {
    DefaultDesignsMethod(chosenDesignMethod(services));
    limitStates = isLimitStates(defaultDesignsMethod);
    codeFamily = limitStates ? 1 : 0;
}

bool clsProperties::canDesignBy(std::int32_t code) const {
    return !isUnknownCode(code) && installedProducts(services, isLimitStates(code)).productCount() > 0;
}

void clsProperties::DefaultDesignsMethod(std::int32_t code) {
    defaultDesignsMethod = canDesignBy(code) ? code : IBC2009;
}

void clsProperties::setTables(PropertyTables products, TranslationTables translations) {
    data = std::move(products);
    lists = std::move(translations);
    offers.clear();  // read for the products of before
    loadedFamily = codeFamily;
}

void clsProperties::PropFileOpen(int family) {
    if (family == currentFamily) family = codeFamily;
    if (family == loadedFamily && family != allFamilies) return;

    const platform::Path folder = services.application.Path(platform::Folder::commonData);
    const platform::Path availabilityFile = folder / "ARDENIXB.DAT";
    AvailabilityLists available;
    if (std::filesystem::exists(availabilityFile))
        available = readAvailabilityFile(platform::readFile(availabilityFile));
    TranslationTables translations =
        readTranslationFile(readScrambled(folder / "Selvara.dat"), {User().UserCode(), User().ProductCode()});
    PropertyTables products = installedProducts(services, family);
    if (products.productCount() == 0)
        throw platform::Error(platform::errObjectBase, std::string("No products are installed for ") +
                                                           (family == 1 ? "Canada." : "the United States."));
    addHoleFactors(products, system.HoleChart());

    // Nothing above has changed what is in memory, so a failure leaves it whole.
    codeFamily = family == 1 ? 1 : 0;
    setTables(std::move(products), std::move(translations));
    availability = std::move(available);
    loadedFamily = family;
}

}  // namespace selvara
