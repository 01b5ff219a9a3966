/*
 * Runs the analysis and the design of one member and keeps the two objects matched in kind: one
 * pair for joists and beams, another for open web trusses. Spans, loads and holes stay in tables
 * that are reached through pointers and are loaded into the analysis before it starts. A design
 * run goes from the choice of product through the analysis to shears and moments, and then to the
 * design itself. Most runs pass through run(), which tells the user of an error and throws it on
 * as a ToldError.
 */
#include "DesignRun.h"

#include "OpenChoices.h"
#include "member/analysis/clsAnalysisEngine.h"
#include "member/hangers/CHangerVAZ.h"
#include "member/services/modTools.h"
#include "member/trussbridge/clsAnalysisQW.h"
#include "member/trussbridge/clsDesignQW.h"
#include "platform/Host.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Error;

// The factories read services and properties, so both must be set before analysis and design are
// made. The pair starts as the one for joists and beams, and replaceAnalysis exchanges it when a
// truss is asked for.
DesignRun::DesignRun(Services& services, clsProperties& properties, const MemberInput& input)
    : services(services),
      input(input),
      properties(properties),
      analysis(DesignRun::CreateAnalysis(false)),
      design(DesignRun::CreateDesign(false)) {
    design->Analysis(analysis.get());
    // Ends are counted from 1, as in SType[1] and SType[2].
    for (const int end : {1, 2}) hangers[end] = std::make_shared<CHangerVAZ>();
}

DesignRun::~DesignRun() = default;

std::unique_ptr<IAnalysis> DesignRun::CreateAnalysis(bool openWeb) const {
    if (openWeb) return std::make_unique<clsAnalysisQW>(services.trussServer);
    return std::make_unique<clsAnalysisEngine>(properties.System(), services.texts);
}

std::unique_ptr<IDesign> DesignRun::CreateDesign(bool openWeb) const {
    if (openWeb) return std::make_unique<clsDesignQW>(services, properties);
    return std::make_unique<clsDesign>(services, properties);
}

// ---- The design and the analysis

void DesignRun::DesignMethod(std::int32_t code) {
    // Both objects are made anew, so the new design has to be given the analysis, the spans and
    // the holes again before it is told the code. The analysis takes its code from the properties,
    // after the design has dealt with the change.
    design = CreateDesign(input.IsLattica());
    analysis = CreateAnalysis(input.IsLattica());
    design->Analysis(analysis.get());
    design->Geometry(geometry);
    design->Holes(holes);
    design->DesignMethod(*this, code);
    analysis->DesignMethod(properties.DesignsMethod());
}

void DesignRun::ResetAnalysis(bool openWeb, bool force) {
    // An analysis that has not run yet and is of the right kind can still be used, and is kept
    // unless force is set.
    const bool hasRun = analysis->Complete() || analysis->QW();
    if (force || hasRun || analysis->IsLattica() != input.IsLattica()) replaceAnalysis(openWeb);
}

void DesignRun::replaceAnalysis(bool openWeb) {
    std::unique_ptr<IAnalysis> next = CreateAnalysis(openWeb);
    if (next->IsLattica() != analysis->IsLattica()) {
        std::unique_ptr<IDesign> other = CreateDesign(openWeb);
        // The old design hands its state over while it still exists. This is needed only when the
        // kind changes, as otherwise the design itself stays.
        design->Clone(*other);
        design = std::move(other);
    }
    // The design holds a plain pointer to the analysis. It gets the new one first, because the
    // assignment below destroys the old analysis.
    design->Analysis(next.get());
    analysis = std::move(next);
    analysis->DesignMethod(properties.DesignsMethod());
}

void DesignRun::Geometry(clsGeometry& spans) {
    // Only the address is kept, so the caller's table must outlive its use here. The same holds
    // for the holes.
    geometry = &spans;
    design->Geometry(geometry);
}

void DesignRun::Holes(const clsHoles& table) {
    holes = &table;
    design->Holes(holes);
}

DesignedMember DesignRun::member() const {
    if (!hasTables())
        throw Error(platform::errObjectNotSet, "The member has no spans, loads or holes yet.",
                    "clsOutputData");
    return {services, properties, input, *design, *analysis, *geometry, *loading, *holes, PerformanceCheck};
}

// ---- The runs

// Nobody is there to close a message during a batch run.
void DesignRun::tell(const Error& error) const {
    if (input.BatchPrintingInProgress())
        LogError(services.host, error);
    else if (error.number == errNoFeasibleDesign)
        services.host.ask(error.what());
    else
        services.host.ask(platform::plain(error.number) + ": " + error.what());
}

// Wraps the steps of a run so that an error is told once, here. The ToldError lets callers stop
// their own work without telling it again. Other kinds of exception pass through untold.
template <class Steps>
void DesignRun::run(Steps steps) {
    try {
        member();  // throws when something is missing
        steps();
    } catch (const Error& error) {
        tell(error);
        throw ToldError(error);
    }
}

void DesignRun::DoDesign(float basicLoad) {
    run([&] {
        // The input may have changed between truss and joist or beam since the last run. The pair
        // must fit before LookupItem is called on the design.
        if (analysis->IsLattica() != input.IsLattica()) replaceAnalysis(input.IsLattica());
        design->LookupItem();
        // A complete analysis is used again, so a repeated run only works out the shears and
        // moments and the design anew. ResetAnalysis is the way to have it replaced.
        if (!analysis->Complete()) {
            replaceAnalysis(input.IsLattica());
            design->MoveFirst();
            AnalysisRun asked{.BasicLoad = basicLoad};
            if (input.IsLattica()) {
                loadCandidate(design->ProductType(), design->EndDepth(1));
                // An empty list leaves the choice open and is filled from what the design can
                // offer. Otherwise the text limits the search: "A|B" gives the two products A and
                // B.
                asked.ProductList =
                    ProductList.empty() ? openSeries(*design) : platform::split(ProductList, "|");
                asked.DepthList = DepthList.empty() ? openDepths(*design, *geometry) : sizesIn(DepthList);
                asked.OCList = TributaryList.empty() ? openSpacings(*design) : sizesIn(TributaryList);
            } else {
                setApplicationRows();
            }
            analyse(std::move(asked));
        }
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        // Follows the analysis, as the design is then given the spans together with the shears and
        // moments worked out from its results.
        geometry->LoadObject(*design);
        design->DoDesign(basicLoad);
    });
}

// Always analyses afresh, for the product as it stands: no lists of products, depths or spacings
// are passed, so there is no search as in DoDesign. A truss must be loaded as a candidate first,
// since replaceAnalysis has just made an empty analysis.
void DesignRun::ReDesign(float basicLoad) {
    run([&] {
        replaceAnalysis(input.IsLattica());
        if (analysis->IsLattica()) loadCandidate(design->ProductType(ofCandidate), design->LeftDepth());
        analyse({.BasicLoad = basicLoad});
        CalculateShearsMoments(design->Tributary(), design->UniformWeight());
        geometry->LoadObject(*design);
        design->ReDesign();
    });
}

void DesignRun::showLoadCases(PreviewWindows& windows) {
    run([&] {
        analysis->DrawAnalysisTrace(windows, {.OC = design->Tributary(),
                                              .BaseUnits = services.user.BaseUnit(),
                                              .MemberWeight = design->UniformWeight()});
    });
}

// Unlike the runs above, it tells an error and then returns normally, so the caller does not learn
// of it. Without a complete analysis it does nothing.
void DesignRun::DoBasicLoadCheck(float basicLoad) {
    try {
        if (analysis->Complete()) design->DoBasicLoadCheck(basicLoad);
    } catch (const Error& error) {
        tell(error);
    }
}

void DesignRun::requireFeasibleDesign() const {
    if (!design->DesignOrAnalysisDidNotRun()) return;
    const char* kind = design->IsLattica() ? "truss" : design->ICrossSection() ? "joist" : "beam";
    throw Error(errNoFeasibleDesign, clsProduct::noFeasibleDesign(kind));
}

bool DesignRun::meetsDeflectionLimits() const {
    // member() is asked for the geometry, because it throws an Error when a table is missing,
    // where the bare pointer would be null.
    return DeflectionsOK(*design, member().geometry);
}

TrussVerdict DesignRun::verdictOnTruss() const {
    // The namespace must be named, or the call would find this method instead of the free
    // function.
    return selvara::verdictOnTruss(*design, member().geometry);
}

// ---- The steps of a run

// The loads table of a joist or beam holds its application loads. Live and dead load share a row and so its
// duration, which is that of the live load.
void DesignRun::setApplicationRows() {
    const float length = geometry->OverallLength();
    const std::int16_t liveDuration = design->AppLoadDurationIndex;
    loading->AppLiveLoad(design->AppLoadDuration(), liveDuration, length, design->AppLiveLoad);
    loading->AppDeadLoad(liveDuration, length, design->AppDeadLoad);
    // Under limit states the partition load joins the dead load, otherwise it counts as a floor
    // load, and so takes the factor of that type in each combination.
    loading->AppPartitionLoad(properties.LimitStatesMethod() ? Dead : Floor, length,
                              design->AppPartitionLoad);
}

void DesignRun::loadCandidate(std::string series, float depth) {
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

// Loads the tables into the analysis and starts it. The caller sets what differs between runs, the
// basic load and the lists to search, and the rest is filled in here from the design, the spans
// and the input.
void DesignRun::analyse(AnalysisRun run) {
    geometry->LoadObject(*analysis);
    holes->LoadObject(*analysis, *geometry, geometry->SlopeCorrection());
    // A truss gets its application loads directly, as setApplicationRows is called only for joists
    // and beams, whose loads arrive with the loads table below.
    if (analysis->IsLattica())
        analysis->ApplicationLoads({design->AppLiveLoad, design->AppDeadLoad, design->AppPartitionLoad,
                                    design->AppLoadDurationIndex, design->AppLoadDuration(),
                                    geometry->OverallLength(), design->AppRoamingLoad});
    loading->LoadObject(*analysis, *geometry, geometry->SlopeCorrection(), design->AppLoadDurationIndex);
    analysis->LoadDurationDL(design->LoadDurationDL());

    run.OC = design->Tributary();
    run.Alone = design->IsBeam();
    run.BaseUnits = services.user.BaseUnit();
    run.MemberWeight = design->UniformWeight();
    run.RoofSlope = geometry->Slope();
    run.BearingLocation = geometry->BearingLocation();
    run.ClearSpan = geometry->ClearSpan();
    run.Mark = input.InputDetail().Mark;
    // Lives until the end of the method, so the pointer is restored also when DoAnalysis throws.
    const platform::Hourglass busy(services.host);
    analysis->DoAnalysis(run);
}

}  // namespace selvara
