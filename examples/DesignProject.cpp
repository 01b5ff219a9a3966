// Designs every member of a project file, and lists the products that work with what governs them, the most
// economical first: DesignProject [file]. The installed sample project is the default.
#include <algorithm>
#include <cmath>
#include <iomanip>
#include <iostream>

#include "Numbers.h"
#include "QtHost.h"
#include "Texts.h"
#include "clsMember.h"
#include "clsOutputData.h"
#include "clsProject.h"
#include "clsSystem.h"

using namespace selvara;
using platform::Error;

namespace {

// One member as it was entered.
struct EnteredMember : MemberInput {
    EnteredMember(const clsMember& file, clsErrorHandle& errors) : input(1) {
        static_cast<MemberValues&>(input) = file.values();
        for (const MemberRecordKind kind : {uniformLoads, pointLoads, taperedLoads})
            input.Loading.SetRows(input.Loading.GetRows(kind, file), errors);
        input.Holes.SetRows(input.Holes.GetRows(file), errors);
    }
    bool IsLattica() const override { return input.Series.find("QW") != std::string::npos; }
    const clsInput& InputDetail(int) const override { return input; }
    bool BatchPrintingInProgress() const override { return false; }

    clsInput input;
};

void enter(const clsInput& member, clsGeometry& geometry) {
    geometry.ClearSpan(member.ClearSpan);
    geometry.OHLeft(member.OHLeft);
    for (int i = member.Span.First; i <= member.Span.Last && member.Span[i] > 0; ++i)
        geometry.Span(i, member.Span[i]);
    geometry.OHRight(member.OHRight);
    geometry.Slope(member.Slope);
    const auto feet = [](float inches) { return inches > 0 ? inches / 12 : inches; };
    geometry.UnbracedLength(topEdge, feet(member.UnBracedTop));
    geometry.UnbracedLength(bottomEdge, feet(member.UnBracedBottom));
}

void enter(const clsInput& member, IDesign& design) {
    design.TypeUse(member.AppMemUse);
    design.Category(member.Series);
    design.ProductType(member.Product);
    design.Width(member.Width);
    design.EndDepth(1, member.Depth);
    design.Multiple(member.Multiple);
    design.Tributary(member.Tributary);
    design.Repetitive(!design.IsBeam());
    design.DeflectionCriteriaLL(member.LLDefl);
    design.DeflectionCriteriaTL(member.TLDefl);
    design.DeckMaterial = static_cast<std::int16_t>(member.Sheathing);
    design.AppLiveLoad = member.AppLiveLoad;
    design.AppDeadLoad = member.AppDeadLoad;
    design.AppPartitionLoad = member.AppPartitionLoad;
    design.AppLoadDurationIndex = member.AppLoadDurIndex;
    design.AppLoadDuration(member.AppLoadDur);
}

struct Control {
    std::string name;
    double share;
};

// What uses the largest share of its limit.
Control governing(const IDesign& design) {
    Control largest{"", 0};
    const auto compare = [&](const char* name, double applied, double allowable) {
        const double share = allowable == 0 ? 0 : std::abs(applied / allowable);
        if (share > largest.share) largest = {name, share};
    };
    if (design.ICrossSection()) {  // a beam gets the bearing that its reactions need
        compare("end reaction", design.ControlReaction(1), design.DesignReaction(1).Value);
        compare("inner reaction", design.ControlReaction(2), design.DesignReaction(2).Value);
    }
    compare("moment", design.ControlMoment(1), design.DesignMoment(1).Value);
    compare("moment at a support", design.ControlMoment(2), design.DesignMoment(2).Value);
    compare("shear", design.ControlShear(), design.DesignShear().Value);
    compare("shear at a hole", design.ControlHoleShear(), design.DesignHoleShear().Value);
    const LargestDeflection live = design.MaximumDeflectionLL(), total = design.MaximumDeflectionTL();
    compare("live load deflection", live.Value, live.Allowable);
    compare("total load deflection", total.Value, total.Allowable);
    return largest;
}

struct Result {
    double cost;
    std::string product;
    float spacing;  // inches
    Control control;
};

void designInto(clsOutputData& output, std::vector<Result>& results) {
    IDesign& design = output.Design();
    output.DoDesign(design.AppSafeLoad);
    for (int i = 0; i < design.ProductCount(); ++i) {
        design.MoveAbsolute(i);
        if (!design.OK()) continue;
        const std::string plies = design.Multiple() > 1 ? platform::plain(design.Multiple()) + " x " : "",
                          name = platform::replaceAll(design.ProductName(), " INCH", "\"");
        results.push_back(
            {design.OtimizedRating(), plies + name, design.Tributary() * 12, governing(design)});
    }
}

// With holes the product is the one that was entered. Otherwise every product on offer is tried with all
// plies, in the smallest depth that works.
std::vector<Result> designs(clsOutputData& output) {
    IDesign& design = output.Design();
    std::vector<Result> results;
    if (!design.AllowBest()) {
        designInto(output, results);
        return results;
    }
    const platform::Grid products = design.PickList(seriesProductGradeList);
    for (const platform::Value& key : products.at(0)) {
        const std::vector<std::string> names = platform::split(platform::textOf(key), "|");
        design.Category(names.at(0));
        design.ProductType(names.at(1));
        design.Width(0);
        design.EndDepth(1, 0);
        const platform::Grid plies = design.PickList(plyList);
        for (const platform::Value& count : plies.at(0)) {
            if (platform::isNull(count)) continue;
            design.Multiple(platform::as<int>(count));
            designInto(output, results);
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
                  << r.spacing << " in" << std::setprecision(0) << std::setw(4) << r.control.share * 100
                  << " % " << r.control.name << '\n';
    if (results.empty()) std::cout << "    No product works.\n";
}

void designMember(const clsMember& file, Services& services, clsProperties& properties) {
    EnteredMember member(file, services.errors);
    std::cout << '\n' << member.input.Mark << '\n';
    clsGeometry geometry(services.texts);
    enter(member.input, geometry);
    clsOutputData output(services, properties, member);
    output.Geometry(geometry);
    output.Loading(member.input.Loading);
    output.Holes(member.input.Holes);
    output.DesignMethod(properties.DesignsMethod());
    enter(member.input, output.Design());
    print(designs(output));
}

}  // namespace

int main(int argc, char** argv) {
    struct Controller : DocumentController {
        const clsMember* currentMember() const override { return nullptr; }
    } controller;
    const platform::Path path =
        argc > 1 ? platform::Path(argv[1]) : platform::installedData() / "Vostrel/Selvara/Sample.qzd";
    try {
        const auto host = platform::terminalHost(argc, argv);
        Services services(*host);
        clsSystem system(services);
        clsProperties properties(services, system);
        cJetODBC file(*host);
        file.dbConnect(path);
        clsProject project(properties);
        project.DataSource(&file);
        clsMember member;
        member.DataSource(&file);
        const platform::Grid projects = project.PickList(projectRecord);
        for (const platform::Value& projectID : projects.at(0)) {
            project.ProjectID(controller, platform::as<std::int32_t>(projectID));
            project.takeDesignMethod();
            std::cout << project.JobNo() << "  " << project.ProjectName() << '\n';
            const platform::Grid members = project.PickList(spansRecord);
            for (const platform::Value& spanID : members.at(0)) {
                member.MarkID(controller, platform::as<std::int32_t>(spanID));
                designMember(member, services, properties);
            }
        }
    } catch (const Error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
