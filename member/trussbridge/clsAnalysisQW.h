// The analysis of an open-web truss. The truss engine makes it together with the design, so its results hold
// for one truss at one spacing: neither a spacing nor a weight is applied to them afterwards.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "cQW_Input.h"
#include "member/analysis/BeamTables.h"

namespace selvara {

// Picks the entry of the engine's deflection arrays for a member. Any kind other than the two
// overhangs counts as the main span.
mirevo::DeflectionLocation locationOf(MemberKind kind);

// The setters below gather input, DoAnalysis sends it off, and the questions read the kept answer.
// Setting input does not clear that answer; the next DoAnalysis does. Input should therefore stay
// unchanged between a run and its questions, as EnteredReaction combines the current loads with
// the support widths and spacing of the last design.
class clsAnalysisQW : public IAnalysis {
public:
    // Without a server its run fails.
    explicit clsAnalysisQW(std::shared_ptr<const trelvapi::ServerSource> server)
        : server(std::move(server)) {}

    bool IsLattica() const override { return true; }
    // Members go in from left to right, as MaximumDeflectionRatio expects a left overhang to be
    // number 1.
    void AppendMember(float length, MemberKind kind) override { beam.appendMember(length, kind); }
    void AppendLoad(const AnalysisLoad& load) override;
    // Replaces the former values, whereas LoadObjectQW and the Append calls add to what is there.
    void ApplicationLoads(const ApplicationLoadValues& values) override { application = values; }
    void LoadObjectQW(const OpenWebCandidate& candidate) override { candidates.push_back(candidate); }
    void LoadDurationDL(float factor) override { loadDurationDL = factor; }
    void DesignMethod(std::int32_t code) override { designMethod = code; }
    // Kept for the caller to read back. It is not part of the request, so a run gives the same
    // result with either value.
    void UpliftAnalysis(bool value) override { uplift = value; }
    bool UpliftAnalysis() const override { return uplift; }
    void Clone(IAnalysis& newAnalysis, int option = 0) const override;

    // Designs the first candidate, or ranks the lists of the run. Error 5 for anything but one span; Error
    // 34313 when the server does not answer.
    void DoAnalysis(const AnalysisRun& run = {}) override;
    // Both tests are needed. A run that throws leaves the status of the run before it, and only
    // the empty bridge then shows that there is no result.
    bool Complete() const override { return bridge && status == trelvapi::trussDesigned; }
    // Null before the first answered run. The object still belongs to this class, so the pointer
    // must not be kept past the next DoAnalysis, which destroys it.
    const cQW_Input* QW() const override { return bridge.get(); }  // also of a truss that was refused
    std::int32_t DesignNotesStatus() const override;

    // The sheets divide reactions by the cosine of the slope. Those of a truss are vertical already, and so
    // come multiplied by it.
    GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType loadType, float spacing = 0,
                                          float memberWeight = 0, bool critical = false,
                                          bool unfactored = false) override;
    GoverningReaction NetUplift(int support, AnalysisLoadType loadType = totalLoad, float spacing = 0,
                                float memberWeight = 0, bool unfactored = false,
                                bool critical = false) override;
    double EnteredReaction(int support, LoadDurationIndex loadType, bool upward,
                           float spacing = 0) const override;

    // Same as the singular form, as deflectionsOf already goes through the design cases. The flag
    // has no effect.
    Deflection MaximumDeflections(const DeflectionCase& asked, bool = false) const override {
        return MaximumDeflection(asked);
    }
    Deflection MaximumDeflection(const DeflectionCase& asked) const override;
    Deflection MinimumDeflections(const DeflectionCase& asked) const override {
        return MinimumDeflection(asked);
    }
    Deflection MinimumDeflection(const DeflectionCase& asked) const override;
    // The ratio is that of the span, as there is no walk of members.
    DeflectionRatio MaximumDeflectionRatio(AnalysisLoadType loadType, float EI = 0, float K = 0,
                                           float spacing = 0, float memberWeight = 0) const override;

    // These four search the engine's messages anew at each call. They need a bridge but not a
    // finished design, and give 0 or an empty text when the message is missing.
    double VibrationRating() const override { return carried(mirevo::vibrationCarrier).Rating; }
    std::string VibrationNote() const override { return carried(mirevo::vibrationCarrier).Note; }
    double PerformanceRating() const override { return carried(mirevo::performanceCarrier).Rating; }
    std::string PerformanceNote() const override { return carried(mirevo::performanceCarrier).Note; }

    // Members and supports are those of the entered beam, so they can be asked for before a run.
    // Positions count from its start, without the piece of chord that asBeam adds.
    int memberCount() const override { return static_cast<int>(beam.Members.size()); }
    const AnalysisMember& Member(int number) const override { return rowOf(beam.Members, number); }
    int supportCount() const override { return static_cast<int>(beam.Supports.size()); }
    double Support(int number) const override { return rowOf(beam.Supports, number); }
    int MemberNumber(int side, double location) const override { return beam.memberNumber(side, location); }
    int SupportNumber(double location) const override { return beam.supportNumber(location); }

    // A truss has no holes, and its stations, load conditions and combinations stay in the engine.
    void AppendHole(float, float, float, float, std::int32_t) override {}
    // The empty bodies let a caller that prepares any kind of analysis make the same calls here
    // without a special case.
    void AppendResultLocation(double) override {}
    void CalculateShearsMoments(float, float) override {}
    void LoadObject(DiagramReceiver&, float, float, int) const override {}
    int HoleNumber(float) const override { return 0; }
    std::int32_t HoleIndex(int) const override { return 0; }
    bool SimpleUniformLoad() const override { return false; }
    float AccumulateLoad(int, float, float, float, bool) const override { return 0; }
    float MaximumConcentratedLoad(float, std::optional<float>) const override { return 0; }
    float LoadFactorLSD(AnalysisLoadType, bool) const override { return 0; }
    LoadDuration LoadCombinationDurationID(std::int32_t) const override { return {1}; }
    std::string LoadCombinationElements(std::int32_t) const override { return {}; }
    std::string LoadCombinationElementName() const override { return {}; }
    std::string LoadCombinationElementsName(std::int32_t, AnalysisIndexKind) const override { return {}; }
    CombinationKind combinationKind(AnalysisIndexKind) const override { return {}; }
    std::string LoadCombinationUse() const override { return {}; }
    std::string LoadCombinationElement() const override { return {}; }
    std::int32_t LoadCombinationElementID() const override { return 0; }
    std::int32_t LoadCombinationID(AnalysisIndexKind, std::int32_t) const override { return 0; }
    std::string LoadCombinationName() const override { return {}; }
    std::int32_t LoadConditionIndex(int) const override { return 0; }
    LoadDuration LoadConditionDuration(int, int, std::int32_t) const override { return {1}; }
    std::int32_t LoadConditionMask(int, int, AnalysisIndexKind) const override { return 0; }
    bool LoadConditionSimpleSpan(int, int) const override { return false; }
    std::string LoadMaskName(std::int32_t, int) const override { return {}; }
    bool LoadMaskExists(std::int32_t) const override { return false; }
    std::int32_t LoadMaskGroup(std::int32_t) const override { return 0; }
    // Moving does nothing, as there are no rows to walk. This goes together with IndexEOF below.
    void MoveFirst(AnalysisIndexKind, AnalysisIndexKind) override {}
    void MoveNext(AnalysisIndexKind, AnalysisIndexKind) override {}
    // Must stay true: a loop that walks until the end then stops before its first row. With false
    // it would never finish, because MoveNext does not advance.
    bool IndexEOF(AnalysisIndexKind, AnalysisIndexKind) const override { return true; }
    bool IndexFirst(AnalysisIndexKind, AnalysisIndexKind) const override { return true; }
    bool IndexLast(AnalysisIndexKind, AnalysisIndexKind) const override { return true; }
    int Index(AnalysisIndexKind, AnalysisIndexKind) const override { return 0; }
    float Location(AnalysisIndexKind) const override { return 0; }
    // Shear, Moment and Reaction give default values, not results of the design. Support forces
    // are to be had from MaxVerticalReaction, NetUplift and EnteredReaction.
    StationForce Shear(int, float, bool) const override { return {}; }
    StationForce Moment(float) const override { return {}; }
    SupportReaction Reaction(float, float) const override { return {}; }

private:
    // The defaults are what callers see when the engine sent no such message.
    struct FloorResult {
        double Rating = 0;
        std::string Note{};
    };
    FloorResult carried(mirevo::KnownMessage carrier) const;
    float lengthOf(MemberKind kind) const;  // 0 when there is none
    // Holds at least one row, also for an unfinished design or a support out of range, so its
    // maximum can be taken without a test.
    std::vector<GoverningReaction> reactionsAt(int support, AnalysisLoadType loadType) const;
    GoverningReaction deadReaction(int support) const;
    BeamTables asBeam() const;
    float chordOnSupport(int end) const;
    // Positive and negative extremes share one list, from which both the maximum and the minimum
    // are taken. It is not empty either.
    std::vector<double> deflectionsOf(const DeflectionCase& asked) const;

    // Declared before bridge, so it is destroyed after it: the call that holds the server ends
    // while the source is still there. May be null, in which case Run throws.
    std::shared_ptr<const trelvapi::ServerSource> server;
    BeamTables beam;  // its members and supports alone
    // Positions are as entered, apart from rounding. asBeam shifts copies and leaves these alone.
    std::vector<AnalysisLoad> loads;
    ApplicationLoadValues application;
    // A run hands over the front one and fails when there is none.
    std::vector<OpenWebCandidate> candidates;
    // Goes to the engine with the request, and also decides in asBeam whether the partition load
    // counts, which it does not under a Canadian method.
    std::int32_t designMethod = IBC2009;
    // Passed on by Clone, but not part of the request to the engine.
    float loadDurationDL = 0;
    bool uplift = false;

    std::unique_ptr<cQW_Input> bridge;  // of the run, once it was answered
    // Means something only while bridge is set.
    std::int32_t status = 0;
    // Set by a run together with clearSpan, once the engine has answered. The value 1 is that of a
    // level truss and leaves reactions unchanged.
    double slopeCosine = 1;
    // Tells chordOnSupport whether to take the whole width of a support or half of it.
    bool clearSpan = false;
};

}  // namespace selvara
