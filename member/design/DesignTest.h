// A fixture for tests of a design: one joist and one beam of known capacities, and a member to design with
// them.
#pragma once
#include <gtest/gtest.h>

#include <optional>

#include "clsDesign.h"
#include "member/analysis/clsAnalysisEngine.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"
#include "member/model/clsLoading.h"
#include "member/products/PropertyFile.h"
#include "member/products/clsSystem.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

class DesignTest : public testing::Test {
protected:
    // Leaves a joist ready to run: 11.875 in deep and 16 in on center, under a floor load of 40
    // psf live and 10 psf dead, with deflection limits of 360 and 240. Spans and further loads are
    // left to the test.
    DesignTest() {
        properties.DesignsMethod(IBC2021);
        useProducts();
        design.Geometry(&geometry);
        design.Holes(&holes);
        design.DesignMethod(design, IBC2021);
        design.TypeUse(floorJoist);
        design.Category("Vek-I");
        design.Item("T");
        design.EndDepth(1, 11.875f);
        design.Multiple(1);
        // In feet, so 16 in are 1.333.
        design.Tributary(16 / 12.0f);
        design.DeflectionCriteriaLL(360);
        design.DeflectionCriteriaTL(240);
        design.AppLiveLoad = 40;
        design.AppDeadLoad = 10;
        design.AppLoadDuration(1);
        design.AppLoadDurationIndex = Floor;
    }

    // Builds the product tables anew from joists, beamDepths, beamWeight and mostPlies. A test
    // that changes one of these has to call it again, or the design goes on with the old products.
    void useProducts() {
        PropertyTables tables;
        TranslationTables lists;
        lists.BeamList = "|ZQ..|";
        lists.DeflectionList = "240|360|480|600|720";
        const auto add = [&](const ProductNames& names, PhysicalProductRecord physical,
                             const std::vector<ProductRecord>& sizes, const char* widths) {
            // Indexes count from 1. This one is taken before the sizes are added, so it points to
            // the first of them; with one joist in the tables, the beams begin at 2.
            physical.FirstProductIndex = tables.productCount() + 1;
            tables.Names.push_back(names);
            tables.Physical.push_back(physical);
            std::vector<std::string> depths;
            for (ProductRecord size : sizes) {
                // The physical record has just been added, so the count is its own index.
                size.PhysicalIndex = tables.physicalCount();
                tables.Products.push_back(size);
                depths.push_back(platform::plain(size.Depth));
            }
            const std::string &category = names[nameCategory], &item = names[nameItem];
            // K0 for the joist and K1 for the beam. The key ties a product to its rows in the code
            // tables, so it must differ for each call, and it is taken before ProductTable grows.
            const std::string key = "K" + std::to_string(lists.ProductTable.size());
            lists.ProductTable.push_back({category, key, std::to_string(mostPlies)});
            lists.ProductCodeTable.push_back({key, item});
            // A product without widths, such as the joist, gets an empty key in place of a list of
            // widths.
            lists.WidthTable.push_back({category, item, *widths ? key : "", key, "", ""});
            lists.WidthCodeTable.push_back({key, widths});
            lists.DepthCodeTable.push_back({key, platform::join(depths, "|")});
        };
        add({"Vek-I", "T", "", "Vek-I", "T", "%d T"},
            {.CodeFamily = "ICBO",
             .SectionCode = iSection,
             .FlangeWidth = 2.5f,
             .FlangeThickness = 1.5f,
             .Fc = 2700,
             .Ft = 2250,
             .MOE = 1.9f},
            joists, "");
        std::vector<ProductRecord> beams;
        for (const float depth : beamDepths)
            beams.push_back(
                {.Width = 3.5f, .Depth = depth, .K = 3.5f * depth, .Weight = beamWeight, .CostValue = depth});
        add({"ZQ..", "B", "", "ZQ..", "B", "%w x %d B"},
            {.CodeFamily = "ICBO",
             .SectionCode = solidLVL,
             .Fb = 2900,
             .FbBottom = 2900,
             .Fcp = 750,
             .Fv = 285,
             .MOE = 2,
             .StabilityMOE = 2},
            beams, "3.5");
        // Has to wait until both products are in the tables.
        linkProducts(tables);
        properties.setTables(tables, lists);
        // Records the failure and goes on, as the constructor also comes through here.
        if (!properties.UpdateProductTable()) ADD_FAILURE() << "There is no product list.";
    }

    // Turns the design into a floor beam, and there is no counterpart that turns it back. The area
    // loads become 0, so that apart from the beam's weight just the loads of the test act. Plies
    // and deflection limits stay as they were. The depth of 11.875 in has to be among beamDepths.
    void useBeam() {
        design.TypeUse(floorBeam);
        design.Category("ZQ..");
        design.Item("B");
        design.Width(3.5f);
        design.EndDepth(1, 11.875f);
        design.Tributary(1);
        design.AppLiveLoad = design.AppDeadLoad = 0;
    }

    // Another class of users, by the words of its profile.
    void logOn(platform::Text profile) {
        // The new user is read from this file, so it must be written first.
        platform::writeFile(host.folders / "Profile", profile);
        services.user = clsUser(host.folders / "Profile", services.texts);
    }

    // Adds to the loading and replaces nothing. The place is in feet from the left end of the
    // member, so 16 is the tip of a 4 ft overhang after a span of 12 ft.
    void addPointLoad(float live, float at, float dead = 0) {
        loading.Append({.TypeCode = "P",
                        .StartingLL = live,
                        .StartingDL = dead,
                        .StartLocation = at,
                        .LoadDurationIndex = Floor});
    }

    // What the program does when a user presses Design.
    void run(float basicLoad = 0) {
        design.MoveFirst();
        design.LookupItem();
        // Each run gets a new engine, so no loads or results of the run before remain. The old one
        // is destroyed here, and analyse() gives the design the address of the new one before it
        // designs.
        analyse(analysis.emplace(system, services.texts), basicLoad);
        design.DoDesign(basicLoad);
    }
    // Kept apart from run() so that a test can pass in another implementation of IAnalysis.
    // Geometry, holes and loads go into it before DoAnalysis(), which works on what it has been
    // given by then.
    void analyse(IAnalysis& with, float basicLoad = 0) {
        design.Analysis(&with);
        with.DesignMethod(properties.DesignsMethod());
        geometry.LoadObject(with);
        holes.LoadObject(with, geometry, geometry.SlopeCorrection());
        // The area loads must enter the loading before LoadObject() hands it to the analysis.
        loading.AppLiveLoad(design.AppLoadDuration(), design.AppLoadDurationIndex, geometry.OverallLength(),
                            design.AppLiveLoad);
        loading.AppDeadLoad(design.AppLoadDurationIndex, geometry.OverallLength(), design.AppDeadLoad);
        loading.LoadObject(with, geometry, geometry.SlopeCorrection(), design.AppLoadDurationIndex);
        with.LoadDurationDL(design.LoadDurationDL());
        with.DoAnalysis(
            {.OC = design.Tributary(), .MemberWeight = design.UniformWeight(), .BasicLoad = basicLoad});
        // The design needs the geometry too, and DoDesign() follows in run().
        geometry.LoadObject(design);
    }

    // The four values of each reaction and bearing are equal, so the result does not depend on
    // which of them is used.
    static ProductRecord joist(float depth, std::int32_t moment, std::int32_t shear) {
        return {.Depth = depth,
                .ExtReaction = {2000, 2000, 2000, 2000},
                .IntReaction = {3500, 3500, 3500, 3500},
                .ExtBearing = {1.75f, 1.75f, 1.75f, 1.75f},
                .IntBearing = {3.5f, 3.5f, 3.5f, 3.5f},
                .Moment = moment,
                .Shear = shear,
                .K = 5.5f,
                .EI = {350},
                .ShearReinforcement = 600};
    }

    // Sizes on offer; useProducts() takes them over.
    std::vector<ProductRecord> joists = {joist(11.875f, 4000, 1500)};
    std::vector<float> beamDepths = {11.875f};
    // On 3.5 by 11.875 in this makes about 10.1 lb/ft. Set it to 0 where a test needs exact loads.
    float beamWeight = 35;  // lb/ft3
    int mostPlies = 3;

    // Members are created in this order and some take references to earlier ones: services needs
    // host, and properties needs services and system. The design comes last, so it is the first to
    // go, before the geometry, holes and analysis to which it has pointers.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    clsHoles holes;
    clsLoading loading;
    std::optional<clsAnalysisEngine> analysis;
    clsDesign design{services, properties};
};

}  // namespace selvara
