// Runs the analysis and the design of a member.
#include "clsOutputData.h"

namespace selvara {

using platform::Error;

namespace {

constexpr std::int32_t errNoOpenWebDesign = 0x4460;  // one that only informs the user

}  // namespace

DesignedMember clsOutputData::member() const {
    if (!geometry || !loading || !holes)
        throw Error(platform::errObjectNotSet, "The member has no spans, loads or holes yet.",
                    "clsOutputData");
    return {services, properties, input, *design, *analysis, *geometry, *loading, *holes, PerformanceCheck};
}

template <class Steps>
void clsOutputData::run(Steps steps) {
    if (input.IsLattica() && !analysis->IsLattica())
        throw Error(errNoOpenWebDesign, "Open-web trusses cannot be designed yet.", "clsOutputData");
    try {
        member();  // throws when something is missing
        steps();
    } catch (const Error& error) {
        tell(error);
        throw ToldError(error);
    }
}

void clsOutputData::DoDesign(float basicLoad, PreviewWindows* displayAllGraphs) {
    run([&] {
        design->LookupItem();
        if (!analysis->Complete()) {
            replaceAnalysis(analysis->IsLattica());
            if (analysis->IsLattica())
                for (; !design->IndexEOF(); design->MoveNext())
                    loadCandidate(design->ProductType(), design->EndDepth(1), design->RidgeDepth());
            else
                setApplicationRows();
            design->MoveFirst();
            analyse({.DisplayAllGraphs = displayAllGraphs,
                     .BasicLoad = basicLoad,
                     .ProductList = ProductList,
                     .DepthList = DepthList,
                     .OCList = TributaryList},
                    design->AppRoamingLoad);
        }
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        geometry->LoadObject(*design);
        design->DoDesign(basicLoad);
    });
}

void clsOutputData::ReDesign(float basicLoad, PreviewWindows* displayAllGraphs) {
    run([&] {
        replaceAnalysis(analysis->IsLattica());
        if (analysis->IsLattica())
            loadCandidate(design->ProductType(ofCandidate), design->ShearDepth(), design->MomentDepth());
        analyse({.DisplayAllGraphs = displayAllGraphs, .BasicLoad = basicLoad}, 0);
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        geometry->LoadObject(*design);
        design->ReDesign();
    });
}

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
    loading->AppPartitionLoad(properties.LimitStatesMethod() ? Dead : Floor, length,
                              design->AppPartitionLoad);
}

void clsOutputData::loadCandidate(std::string series, float depth, float ridgeDepth) {
    const clsInput& entered = input.InputDetail();
    analysis->LoadObjectQW({
        .Application = design->TypeUseID(),
        .Glued = design->Glued(),
        .Repetitive = design->Repetitive(),
        .Residential = design->Residential(),
        .Series = std::move(series),
        .Profile = design->Profile(),
        .Depth = depth,
        .RidgeDepth = ridgeDepth,
        .SupportMaterialLeft = entered.SType[1],
        .SupportMaterialRight = entered.SType[2],
        .DeckMaterial = design->DeckMaterial,
        .CeilingMaterial = design->CeilingMaterial,
        .ToppingMaterial = design->ToppingMaterial,
    });
}

void clsOutputData::analyse(AnalysisRun run, float roamingLoad) {
    geometry->LoadObject(*analysis);
    holes->LoadObject(*analysis, *geometry, geometry->SlopeCorrection());
    if (analysis->IsLattica())
        analysis->ApplicationLoads({design->AppLiveLoad, design->AppDeadLoad, design->AppPartitionLoad,
                                    design->AppLoadDurationIndex, design->AppLoadDuration(),
                                    geometry->OverallLength(), roamingLoad});
    loading->LoadObject(*analysis, *geometry, geometry->SlopeCorrection());
    analysis->LoadDurationDL(design->LoadDurationDL());

    run.OC = design->Tributary();
    run.BaseUnits = services.user.BaseUnit();
    run.MemberWeight = design->UniformWeight();
    run.RoofSlope = geometry->Slope();
    run.BearingLocation = geometry->BearingLocation();
    analysis->DoAnalysis(run);
}

}  // namespace selvara
