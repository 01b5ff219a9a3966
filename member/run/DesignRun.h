// The design run of one member: makes the analysis and the design for its kind, runs them on its tables, and
// asks for the hangers that carry its ends.
#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "DesignedMember.h"
#include "member/diagram/PreviewWindow.h"
#include "member/hangers/CsstHgrOut.h"

namespace selvara {

// What the window leaves here for the next run and for the hanger query.
struct RunChoices {
    bool PerformanceCheck = false;                      // the floor is rated
    std::string ProductList, DepthList, TributaryList;  // where several are chosen, separated by "|"
    PerEnd<double> FlangeLength;
};

// What the hanger service offers for one end. There is no list when it was not asked, or failed.
struct HangerOffer {
    std::optional<HangerList> list{};
    std::optional<platform::Error> failure{};
};

constexpr std::int32_t errNoFeasibleDesign = 0x4461;  // one that only informs the user

// An error of a run, of which the user has been told.
struct ToldError : platform::Error {
    explicit ToldError(const platform::Error& error) : platform::Error(error) {}
};

class DesignRun : public RunChoices, private DesignOwner {
public:
    // The input outlives this object, and so do the tables that are set below.
    DesignRun(Services& services, clsProperties& properties, const MemberInput& input);
    virtual ~DesignRun();

    void Loading(clsLoading& loads) { loading = &loads; }
    void Geometry(clsGeometry& spans);
    void Holes(const clsHoles& table);

    // Makes a new design and a new analysis for the kind of member that the input is.
    void DesignMethod(std::int32_t code);
    // Makes a new analysis when this one has run or is not of the input's kind, or by force. A design of the
    // other kind is replaced.
    void ResetAnalysis(bool openWeb, bool force = false);

    // The runs. The user is told of an error before it is thrown; one of the last check is only told. What a
    // truss leaves open without a list is chosen from all on offer.
    void DoDesign(float basicLoad = 0);
    void ReDesign(float basicLoad = 0);  // of the chosen product
    void DoBasicLoadCheck(float basicLoad);

    IDesign& Design() { return *design; }
    const IDesign& Design() const { return *design; }
    bool Complete() const { return analysis->Complete(); }       // the analysis has results
    const OpenWebResults* QW() const { return analysis->QW(); }  // null but for a truss that has run
    void CalculateShearsMoments(float spacing, float memberWeight) {
        analysis->CalculateShearsMoments(spacing, memberWeight);
    }
    void showLoadCases(PreviewWindows& windows);  // under the chosen product and its spacing
    void requireFeasibleDesign() const;           // Error errNoFeasibleDesign when there is none
    bool meetsDeflectionLimits() const;           // the design of a truss does not ask for that
    TrussVerdict verdictOnTruss() const;

    const std::shared_ptr<CHangerVAZ>& Hanger(int end) const { return hangers[end]; }  // 1 left, 2 right
    bool needsHanger(int end) const;  // of the designed member: it has no overhang, and is not on its bottom
    // A failure is told, except in a batch. After one for the other end just before, the same one is not told
    // again, and a service that was out of reach is not waited for again.
    HangerOffer GetHangerCollection(int end, const HangerOffer& justBefore = {});

protected:
    virtual std::unique_ptr<IAnalysis> CreateAnalysis(bool openWeb) const;
    virtual std::unique_ptr<IDesign> CreateDesign(bool openWeb) const;

    bool hasTables() const { return geometry && loading && holes; }
    DesignedMember member() const;  // Error 91 before its tables are set
    void tell(const platform::Error& error) const;

    Services& services;
    const MemberInput& input;

private:
    void replaceAnalysis(bool openWeb);
    template <class Steps>
    void run(Steps steps);
    void setApplicationRows();
    void loadCandidate(std::string series, float depth);
    void analyse(AnalysisRun run);
    bool fillHangerQuery(int end);

    clsProperties& properties;
    std::unique_ptr<IAnalysis> analysis;
    std::unique_ptr<IDesign> design;
    clsGeometry* geometry = nullptr;
    clsLoading* loading = nullptr;
    const clsHoles* holes = nullptr;
    Numbered<std::shared_ptr<CHangerVAZ>, 1, 2> hangers;
};

}  // namespace selvara
