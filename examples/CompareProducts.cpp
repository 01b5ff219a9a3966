// Lists the products that work for every member of a project file, with what governs them, the most
// economical first: CompareProducts [file]. The installed sample project is the default.
#include <algorithm>
#include <iomanip>
#include <iostream>

#include "ProjectMembers.h"
#include "QtHost.h"
#include "Texts.h"
#include "TrussEngine.h"
#include "clsSystem.h"

using namespace selvara;

namespace {

struct Result {
    double cost;
    std::string product;
    float spacing;  // inches
    Control control;
};

void designInto(clsInputData& input, std::vector<Result>& results) {
    clsOutputData& output = input.OutputData();
    IDesign& design = output.Design();
    input.DoDesign(design.IsFloor() ? design.AppSafeLoad : 0);
    for (int i = 0; i < design.ProductCount(); ++i) {
        design.MoveAbsolute(i);
        if (design.IsLattica()) input.ReDesign();  // its results hold for one truss alone
        if (design.OK() && (!design.IsLattica() || output.meetsDeflectionLimits()))
            results.push_back(
                {design.OtimizedRating(), productText(design), design.Tributary() * 12, governing(output)});
    }
}

// With holes the product is the one that was entered. Otherwise every product on offer is tried with all
// plies, in the smallest depth that works.
std::vector<Result> designs(clsInputData& input) {
    input.applyInput();
    IDesign& design = input.OutputData().Design();
    std::vector<Result> results;
    if (input.IsLattica()) {  // the engine ranks what is left open
        input.ProductType("");
        input.EndDepth(1, 0);
    }
    if (input.IsLattica() || !design.AllowBest()) {
        designInto(input, results);
        return results;
    }
    const platform::Grid products = design.PickList(seriesProductGradeList);
    for (const platform::Value& key : products.at(0)) {
        const std::vector<std::string> names = platform::split(platform::textOf(key), "|");
        input.Category(names.at(0));
        input.ProductType(names.at(1));
        input.Width(0);
        input.EndDepth(1, 0);
        const platform::Grid plies = design.PickList(plyList);
        for (const platform::Value& count : plies.at(0)) {
            if (platform::isNull(count)) continue;
            input.Multiple(platform::as<std::int16_t>(count));
            designInto(input, results);
        }
    }
    std::ranges::sort(results, {}, &Result::cost);
    return results;
}

void print(const std::vector<Result>& results) {
    std::cout << "    cost  product                            spacing  used of its limit\n" << std::fixed;
    for (const Result& r : results)
        std::cout << std::right << std::setprecision(0) << std::setw(8) << r.cost << "  " << std::left
                  << std::setw(35) << r.product << std::right << std::setprecision(1) << std::setw(4)
                  << r.spacing << " in" << std::setprecision(0) << std::setw(4) << r.control.Share * 100
                  << " % " << r.control.Name << '\n';
    if (results.empty()) std::cout << "    No product works.\n";
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Path project =
        argc > 1 ? argv[1] : platform::installedData() / "Vostrel/Selvara/Sample.qzd";
    const auto host = platform::terminalHost(argc, argv);
    try {
        Services services(*host);
        useTrussEngine(services);
        clsSystem system(services);
        clsProperties properties(services, system);
        clsArdeno document(services, properties);
        document.DataSource(project);
        if (document.DataSource().empty()) return 1;  // the user was told why
        bool allDesigned = true;
        for (const std::int32_t member : membersOf(document)) {
            document.MarkID(member);
            std::cout << '\n' << document.Member().Mark() << '\n';
            try {
                print(designs(document.InputData()));
            } catch (const platform::Error& refusal) {
                std::cout << "    " << refusal.what() << '\n';
                allDesigned = false;
            }
        }
        return allDesigned ? 0 : 1;
    } catch (const platform::Error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
