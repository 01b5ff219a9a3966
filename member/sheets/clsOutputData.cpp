// Makes the design and the analysis of a member, and ties them to its tables.
#include "clsOutputData.h"

#include "member/analysis/clsAnalysisEngine.h"
#include "member/hangers/CHangerVAZ.h"
#include "member/trussbridge/clsAnalysisQW.h"
#include "member/trussbridge/clsDesignQW.h"

namespace selvara {

clsOutputData::clsOutputData(Services& services, clsProperties& properties, const MemberInput& input)
    : services(services),
      properties(properties),
      input(input),
      analysis(clsOutputData::CreateAnalysis(false)),
      design(clsOutputData::CreateDesign(false)) {
    design->Analysis(analysis.get());
    for (const int end : {1, 2}) hangers[end] = std::make_shared<CHangerVAZ>();
}

clsOutputData::~clsOutputData() = default;

std::unique_ptr<IAnalysis> clsOutputData::CreateAnalysis(bool openWeb) const {
    if (openWeb) return std::make_unique<clsAnalysisQW>(services.trussServer);
    return std::make_unique<clsAnalysisEngine>(properties.System(), services.texts);
}

std::unique_ptr<IDesign> clsOutputData::CreateDesign(bool openWeb) const {
    if (openWeb) return std::make_unique<clsDesignQW>(services, properties);
    return std::make_unique<clsDesign>(services, properties);
}

void clsOutputData::DesignMethod(std::int32_t code) {
    design = CreateDesign(input.IsLattica());
    analysis = CreateAnalysis(input.IsLattica());
    design->Analysis(analysis.get());
    design->Geometry(geometry);
    design->Holes(holes);
    design->DesignMethod(*this, code);
    analysis->DesignMethod(properties.DesignsMethod());
}

void clsOutputData::ResetAnalysis(bool openWeb, bool force) {
    const bool hasRun = analysis->Complete() || analysis->QW();
    if (force || hasRun || analysis->IsLattica() != input.IsLattica()) replaceAnalysis(openWeb);
}

void clsOutputData::replaceAnalysis(bool openWeb) {
    std::unique_ptr<IAnalysis> next = CreateAnalysis(openWeb);
    if (next->IsLattica() != analysis->IsLattica()) {
        std::unique_ptr<IDesign> other = CreateDesign(openWeb);
        design->Clone(*other);
        design = std::move(other);
    }
    design->Analysis(next.get());
    analysis = std::move(next);
    analysis->DesignMethod(properties.DesignsMethod());
}

void clsOutputData::Geometry(clsGeometry& spans) {
    geometry = &spans;
    design->Geometry(geometry);
}

void clsOutputData::Holes(const clsHoles& table) {
    holes = &table;
    design->Holes(holes);
}

void clsOutputData::ShowGraphs(platform::Canvas& canvas, float spacing, const GraphPortion& portion,
                               bool loadsOnly) const {
    if (geometry && loading && holes) diagramOf(member(), spacing).ShowGraphs(canvas, portion, loadsOnly);
}

}  // namespace selvara
