// Runs the analysis and the design of a member.
#include "OpenChoices.h"
#include "clsOutputData.h"
#include "platform/Hourglass.h"

namespace selvara {

using platform::Error;

// Gathers the parts that the sheets and the design work on. It throws before an unset part is
// dereferenced, which run() uses as its check.
DesignedMember clsOutputData::member() const {
    if (!geometry || !loading || !holes)
        throw Error(platform::errObjectNotSet, "The member has no spans, loads or holes yet.",
                    "clsOutputData");
    return {services, properties, input, *design, *analysis, *geometry, *loading, *holes, PerformanceCheck};
}

// Runs the steps once the member is complete. An error is told here and goes on as a ToldError,
// whose type shows the caller that the message is already out. The check stands inside the try
// block, so a missing part is told in the same way.
template <class Steps>
void clsOutputData::run(Steps steps) {
    try {
        member();  // throws when something is missing
        steps();
    } catch (const Error& error) {
        tell(error);
        throw ToldError(error);
    }
}

// Designs the member and reuses a complete analysis. Shears and moments are calculated again in
// either case, with the present tributary width and weight, before the design reads them.
void clsOutputData::DoDesign(float basicLoad, PreviewWindows* displayAllGraphs) {
    run([&] {
        // An analysis of the other kind goes first, so that Complete() is asked of one that suits
        // the input.
        if (analysis->IsLattica() != input.IsLattica()) replaceAnalysis(input.IsLattica());
        design->LookupItem();
        if (!analysis->Complete()) {
            // An incomplete analysis is not continued; the run starts with a new one.
            replaceAnalysis(input.IsLattica());
            design->MoveFirst();
            AnalysisRun asked{.DisplayAllGraphs = displayAllGraphs, .BasicLoad = basicLoad};
            if (input.IsLattica()) {
                loadCandidate(design->ProductType(), design->EndDepth(1));
                // A list that is filled in wins; an empty one stands for the choices still open in
                // the design.
                asked.ProductList = ProductList.empty() ? openSeries(*design) : ProductList;
                asked.DepthList = DepthList.empty() ? openDepths(*design, *geometry) : DepthList;
                asked.OCList = TributaryList.empty() ? openSpacings(*design) : TributaryList;
            } else {
                // Must come before analyse(), which hands the loads table to the analysis.
                setApplicationRows();
            }
            analyse(std::move(asked));
        }
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        geometry->LoadObject(*design);
        design->DoDesign(basicLoad);
    });
}

// Differs from DoDesign in that it replaces the analysis every time, passes no lists of series,
// depths or spacings, and leaves the application rows of the loads table as they are.
void clsOutputData::ReDesign(float basicLoad, PreviewWindows* displayAllGraphs) {
    run([&] {
        replaceAnalysis(input.IsLattica());
        if (analysis->IsLattica()) loadCandidate(design->ProductType(ofCandidate), design->ShearDepth());
        analyse({.DisplayAllGraphs = displayAllGraphs, .BasicLoad = basicLoad});
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        geometry->LoadObject(*design);
        design->ReDesign();
    });
}

// Does nothing without a complete analysis. An error is told but not thrown, so the caller goes
// on.
void clsOutputData::DoBasicLoadCheck(float basicLoad) {
    try {
        if (analysis->Complete()) design->DoBasicLoadCheck(basicLoad);
    } catch (const Error& error) {
        tell(error);
    }
}

// The loads table of a joist or beam holds its application loads. Live and dead load share a row and so its
// duration, which is that of the live load.
void clsOutputData::setApplicationRows() {
    const float length = geometry->OverallLength();
    const std::int16_t liveDuration = design->AppLoadDurationIndex;
    loading->AppLiveLoad(design->AppLoadDuration(), liveDuration, length, design->AppLiveLoad);
    loading->AppDeadLoad(liveDuration, length, design->AppDeadLoad);
    // Partitions count as dead load in limit states design and as floor load otherwise.
    loading->AppPartitionLoad(properties.LimitStatesMethod() ? Dead : Floor, length,
                              design->AppPartitionLoad);
}

// Describes one product to the analysis by series and depth; the other traits come from the
// design. The support materials are read from index 1 for the left and 2 for the right.
void clsOutputData::loadCandidate(std::string series, float depth) {
    const clsInput& entered = input.InputDetail();
    analysis->LoadObjectQW({
        .Application = design->TypeUseID(),
        .Glued = design->Glued(),
        .Repetitive = design->Repetitive(),
        .Residential = design->Residential(),
        .Series = std::move(series),
        .Profile = design->Profile(),
        .Depth = depth,
        .SupportMaterialLeft = entered.SType[1],
        .SupportMaterialRight = entered.SType[2],
        .DeckMaterial = design->DeckMaterial,
        .CeilingMaterial = design->CeilingMaterial,
        .ToppingMaterial = design->ToppingMaterial,
    });
}

// Fills the analysis and runs it. Callers set only the graphs, the basic load and the lists; the
// rest of the run is completed here. The geometry is loaded first, then the holes and loads, which
// are passed together with it and its slope correction.
void clsOutputData::analyse(AnalysisRun run) {
    geometry->LoadObject(*analysis);
    holes->LoadObject(*analysis, *geometry, geometry->SlopeCorrection());
    // Here the application loads go straight to the analysis, since DoDesign writes them into the
    // loads table only for the other kind.
    if (analysis->IsLattica())
        analysis->ApplicationLoads({design->AppLiveLoad, design->AppDeadLoad, design->AppPartitionLoad,
                                    design->AppLoadDurationIndex, design->AppLoadDuration(),
                                    geometry->OverallLength(), design->AppRoamingLoad});
    loading->LoadObject(*analysis, *geometry, geometry->SlopeCorrection());
    analysis->LoadDurationDL(design->LoadDurationDL());

    run.OC = design->Tributary();
    run.BaseUnits = services.user.BaseUnit();
    run.MemberWeight = design->UniformWeight();
    run.RoofSlope = geometry->Slope();
    run.BearingLocation = geometry->BearingLocation();
    run.ClearSpan = geometry->ClearSpan();
    run.Mark = input.InputDetail().Mark;
    // Needs its name: an unnamed object would be destroyed before DoAnalysis begins.
    const platform::Hourglass busy(services.host);
    analysis->DoAnalysis(run);
}

}  // namespace selvara
