// What the program asks of the analysis of one member. Its members, holes and loads go in, one run solves it,
// and then spacing and self-weight may change as often as a design needs before results are read.
//
// Positions and lengths are inches from the member's left end, forces pounds. A load "per spacing" is
// multiplied by the spacing. Loads that hang down and sagging moments, deflections and reactions that they
// cause are positive, except where it says otherwise. Members, supports and holes count from 1.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "LoadMask.h"
#include "member/model/Receivers.h"
#include "member/services/DesignMethod.h"

namespace selvara {

class PreviewWindows;

// What a walk visits.
enum AnalysisIndexKind : int {
    walkSupports = 3,
    walkShears = 4,   // every station of the current load condition, then the places of zero shear of all
    walkMoments = 5,  // the same with a cursor of its own
    walkMembers = 6,
    walkConditions = 7,
    strengthCombinations = 17,
    serviceCombinations = 18,
};

enum AnalysisLoadType : int { deadLoad = 2, liveLoad = 3, totalLoad = 4 };

// One combination of the building code as an analysis takes it.
struct LoadCombinationValues {
    std::int32_t ID = 0;
    std::string Use{};  // "Strength" or "Service"
    std::string Description{};
    double LoadDuration = 1;
    std::int32_t LoadDurationID = 0;  // the load type whose duration counts
    float LoadDurationDL = 0;
    CombinationKind Kind = CombinationKind::ofCode;
    std::string Element{};      // "D+L"
    std::string ElementName{};  // "1.0D+0.75L"
    std::array<double, loadTypeCount> Factors{};
    std::array<double, loadTypeCount> FactorsATE{};  // weigh live loads when a mixture's duration is found
    std::int32_t ElementID = 0;  // shared by a strength combination and its service combination
    bool operator==(const LoadCombinationValues&) const = default;
};

struct LoadDuration {
    float Factor = 0;
    std::int32_t ID = 0;  // the load type it belongs to
    bool operator==(const LoadDuration&) const = default;
};

struct AnalysisMember {
    double Start = 0;
    float Length = 0;
    MemberKind Kind = spanMember;
    std::array<std::int16_t, 2> EndSupport{};  // left and right; 0 at a free end
};

// A shear or a moment at the current place of its walk.
struct StationForce {
    double Value = 0;
    float Location = 0;
    std::int32_t LoadCombinationID = 0;
    bool IsLowest = false;  // a moment that grows to both sides: between supports, a load pulls upward
};

struct SupportReaction {
    double Value = 0;  // of the current support under the current load condition
    std::int16_t SupportNumber = 0;
    bool EndSupport = false;
};

// The reaction that governs a support, with the duration factor that goes with it; 0 when none does.
struct GoverningReaction {
    double Value = 0;
    float LoadDuration = 0;
};

struct DeflectionCase {
    int MemberIndex = 0;
    AnalysisLoadType LoadType = totalLoad;
    float EI = 0, K = 0;  // lb-in2, and pounds of shear stiffness
    float OC = 0, MemberWeight = 0;
    bool LSDUnfactored = false;
    bool UseCurrentLoadCondition = false;  // only the one that the walk of conditions stands on
};

constexpr double unlimited = 3.402823e38;  // a deflection that was not found, the ratio of one that is 0

struct Deflection {
    double Value = 0;  // inches
    std::int32_t LoadCondition = 0;
    std::int32_t LoadCombination = 0;
};

struct DeflectionRatio {
    double Ratio = 0;  // member length, doubled for an overhang, to deflection
    double MaximumDeflection = 0;
};

struct AnalysisRun {
    float OC = 0;
    float BaseUnits = 12;
    float MemberWeight = 0;  // pounds per inch
    float RoofSlope = 0;
    float BasicLoad = 0;  // the concentrated check load
    bool Alone = false;   // a beam: no member beside it shares that load
    std::int16_t BearingLocation = 0;
    // For an open-web truss, what its design chooses from. Without a list the candidate's own value holds.
    std::vector<std::string> ProductList{};
    std::vector<double> DepthList{}, OCList{};  // inches
    bool ClearSpan = false;  // for them too: the span was measured between the faces of its supports
    std::string Mark{};
};

struct ApplicationLoadValues {
    float LiveLoad = 0, DeadLoad = 0, PartitionLoad = 0;
    std::int16_t LoadDurationIndex = 0;
    float LoadDuration = 0;
    float OverallLength = 0;
    float RoamingLoad = 0;
};

// One product that an open-web truss may be made as.
struct OpenWebCandidate {
    std::int32_t Application = 0;
    bool Glued = false, Repetitive = false, Residential = false;
    std::string Series;
    std::int16_t Profile = 0;
    float Depth = 0, RidgeDepth = 0;
    std::string BearingClipLeft{}, BearingClipRight{};
    std::int32_t SupportMaterialLeft = 0, SupportMaterialRight = 0;
    float BearingWidthLeft = 0, BearingWidthRight = 0;
    std::int16_t DeckMaterial = 0, CeilingMaterial = 0, ToppingMaterial = 0;
};

// The bits of DesignNotesStatus.
enum OpenWebStatus : std::int32_t {
    geometricConstraint = 0x4,
    clipOverloaded = 0x8,
    hardwareOrConstraint = 0x40,
    specialHardware = 0x80,
    designUnfinished = 0x100,
};

// What the sheets ask of a designed open-web truss.
class OpenWebResults {
public:
    struct Output {
        double CriticalComponentPercent = 0;
        double BottomChordBraceSpacing = 0;  // inches, and the longest allowed; 0 where nothing compresses it
        std::int32_t PricingLoad = 0, PricingIndex = 0;
        double PartPercent =
            0;  // of its parts alone: the critical component may be the vibration of the floor
    };
    virtual ~OpenWebResults() = default;
    virtual Output DesignOutput() const = 0;
    virtual std::string BearingInfo(int end) const = 0;  // 1 left, 2 right
};

class IAnalysis : public AnalysisReceiver {
public:
    virtual std::int32_t DesignNotesStatus() const { return 0; }  // bits, of an open-web truss only

    // The load combination. A combination ID of 0 stands for the current one.
    virtual void LoadCombination(const LoadCombinationValues&) {}
    virtual LoadDuration LoadCombinationDurationID(std::int32_t combinationID = 0) const = 0;
    virtual std::string LoadCombinationElements(std::int32_t combinationID) const = 0;
    virtual std::string LoadCombinationElementName() const = 0;
    virtual std::string LoadCombinationElementsName(
        std::int32_t combinationID, AnalysisIndexKind combinations = strengthCombinations) const = 0;
    virtual CombinationKind combinationKind(AnalysisIndexKind combinations) const = 0;  // where its walk is
    virtual std::string LoadCombinationUse() const = 0;
    virtual std::string LoadCombinationElement() const = 0;
    virtual std::int32_t LoadCombinationElementID() const = 0;
    virtual std::int32_t LoadCombinationID(AnalysisIndexKind combinations = strengthCombinations,
                                           std::int32_t elementID = 0) const = 0;
    virtual std::string LoadCombinationName() const = 0;

    virtual double VibrationRating() const { return 0; }
    virtual std::string VibrationNote() const { return {}; }
    virtual double PerformanceRating() const { return 0; }
    virtual std::string PerformanceNote() const { return {}; }

    // Only open-web trusses take them here: the loads table of other members holds their application loads.
    virtual void ApplicationLoads(const ApplicationLoadValues& loads) = 0;
    // The load between two positions under a load condition; downward is negative.
    virtual float AccumulateLoad(int loadCondition, float spacing, float from, float to,
                                 bool unfactored = false) const = 0;
    // The load per inch that lies on the whole stretch from a support to a place on either side of it under
    // the current load condition, with the member's own; downward is negative. Walls may be left out.
    virtual double evenLoad(double /*support*/, double /*upTo*/, bool /*withWalls*/) const { return 0; }
    virtual int AnalysisType() const { return UpliftAnalysis() ? 7 : 0; }
    // The analysis to copy for a check under a concentrated load; null without one.
    virtual IAnalysis* BasicLoadAnalysis() { return nullptr; }
    // Hands the input over: 0 with all loads and 2 with the dead loads, both without the combination's
    // factors; -1 with the dead loads as they are, for another run under the same combination; 7 with all
    // loads for an uplift analysis; 3 without loads.
    virtual void Clone(IAnalysis& newAnalysis, int option = 0) const = 0;
    virtual bool Complete() const = 0;  // has results
    virtual void LoadDurationDL(float factor) = 0;
    virtual void DesignMethod(std::int32_t code) = 0;
    virtual std::int32_t LoadConditionIndex(int walk = 0) const = 0;
    // Gives a diagram the shears and moments of a load condition; 0 is the one with all spans loaded.
    virtual void LoadObject(DiagramReceiver& diagram, float spacing, float baseUnit,
                            int loadCondition = 0) const = 0;

    // AppendLoad, AppendHole and AppendMember are inherited from AnalysisReceiver.
    virtual void AppendResultLocation(double location) = 0;

    // Applies a spacing and a self-weight to the results of the run. A spacing of 0 counts as 1.
    virtual void CalculateShearsMoments(float spacing = 0, float memberWeight = 0) = 0;

    virtual std::string LoadMaskName(std::int32_t loadMask, int holeNumber = 0) const = 0;
    virtual bool LoadMaskExists(std::int32_t loadMask) const = 0;
    virtual std::int32_t LoadMaskGroup(std::int32_t loadMask) const = 0;
    virtual float LoadFactorLSD(AnalysisLoadType loadType, bool deadLoadOnly = false) const = 0;
    virtual void LoadObjectQW(const OpenWebCandidate&) {}

    // The most that point loads and walls bring on 6 inches, near a position or anywhere.
    virtual float MaximumConcentratedLoad(float spacing, std::optional<float> location = {}) const = 0;
    // What a product has to carry of them near a position, at normal load duration.
    virtual float factoredConcentratedLoad(float spacing, float location) const {
        return MaximumConcentratedLoad(spacing, location);
    }
    // "Critical" takes the largest reaction for its duration factor instead of the largest.
    virtual GoverningReaction MaxVerticalReaction(int support, AnalysisLoadType loadType, float spacing,
                                                  float memberWeight = 0, bool critical = false,
                                                  bool unfactored = false) = 0;
    // The largest force that lifts the support; it is negative.
    virtual GoverningReaction NetUplift(int support, AnalysisLoadType loadType, float spacing,
                                        float memberWeight = 0, bool unfactored = false,
                                        bool critical = false) = 0;
    // What the next member gets of the live loads of one type, without any factor: all that presses on the
    // support, or all that lifts it, which is negative. It is 0 where no load of that type pulls that way:
    // what the load of an overhang lifts at the far end is nothing to carry on. Not of one combination alone.
    virtual double EnteredReaction(int /*support*/, LoadDurationIndex /*loadType*/, bool /*upward*/,
                                   float /*spacing*/) const {
        return 0;
    }

    virtual int memberCount() const = 0;
    virtual const AnalysisMember& Member(int number) const = 0;
    virtual bool SimpleUniformLoad() const = 0;
    virtual int supportCount() const = 0;
    virtual double Support(int number) const = 0;  // its position
    // Where two members meet, side 2 gives the one that ends there and side 1 the one that starts there.
    virtual int MemberNumber(int side, double location) const = 0;

    // Walks. "combinations" tells whose members, conditions and stations are meant.
    virtual void MoveFirst(AnalysisIndexKind walk, AnalysisIndexKind combinations = strengthCombinations) = 0;
    virtual void MoveNext(AnalysisIndexKind walk, AnalysisIndexKind combinations = strengthCombinations) = 0;
    // Puts the walk of combinations on the first one with this element, or past its end.
    virtual void MoveAbsolute(AnalysisIndexKind, int /*elementID*/,
                              AnalysisIndexKind = strengthCombinations) {}
    virtual bool IndexEOF(AnalysisIndexKind walk,
                          AnalysisIndexKind combinations = strengthCombinations) const = 0;
    virtual int Index(AnalysisIndexKind walk,
                      AnalysisIndexKind combinations = strengthCombinations) const = 0;
    virtual bool IndexFirst(AnalysisIndexKind walk,
                            AnalysisIndexKind combinations = strengthCombinations) const = 0;
    virtual bool IndexLast(AnalysisIndexKind walk,
                           AnalysisIndexKind combinations = strengthCombinations) const = 0;

    // The load condition of an index; of 0 the current one. With a walk of shears or moments it is that of
    // the place where the walk stands.
    virtual LoadDuration LoadConditionDuration(int index = 0, int walk = 0,
                                               std::int32_t combinationID = 0) const = 0;
    virtual std::int32_t LoadConditionMask(int index = 0, int walk = 0,
                                           AnalysisIndexKind combinations = strengthCombinations) const = 0;
    virtual bool LoadConditionSimpleSpan(int index = 0, int walk = 0) const = 0;

    virtual float Location(AnalysisIndexKind walk) const = 0;  // of the walk of shears
    // Side 1 is just right of the place, side 2 just left of it.
    virtual StationForce Shear(int side, float spacing, bool includeHoles) const = 0;
    virtual StationForce Moment(float spacing) const = 0;
    virtual SupportReaction Reaction(float spacing, float memberWeight) const = 0;

    // The largest deflection under all service combinations; the load condition comes back as its mask.
    // "maxAbs" takes the largest size, else any downward value goes before an upward one.
    virtual Deflection MaximumDeflections(const DeflectionCase&, bool /*maxAbs*/ = false) const { return {}; }
    // The largest deflection under one combination; the load condition comes back as its index.
    virtual Deflection MaximumDeflection(const DeflectionCase& asked) const = 0;
    // The most upward one.
    virtual Deflection MinimumDeflections(const DeflectionCase&) const { return {}; }
    virtual Deflection MinimumDeflection(const DeflectionCase& asked) const = 0;
    // The member is the one where the walk of members stands.
    virtual DeflectionRatio MaximumDeflectionRatio(AnalysisLoadType loadType, float EI, float K,
                                                   float spacing, float memberWeight = 0) const = 0;

    virtual int SupportNumber(double location) const = 0;      // 0 when none stands there
    virtual int HoleNumber(float location) const = 0;          // 0 when there is none
    virtual std::int32_t HoleIndex(int holeNumber) const = 0;  // as given to AppendHole

    virtual void DoAnalysis(const AnalysisRun& run = {}) = 0;
    // Opens the diagrams of every load condition, as CalculateShearsMoments left them. Those of the time
    // before close. A truss has none.
    virtual void DrawAnalysisTrace(PreviewWindows&, const AnalysisRun&) {}

    virtual void UpliftAnalysis(bool) {}
    virtual bool UpliftAnalysis() const { return false; }
    virtual IAnalysis* UpliftAnalysisObject() const { return nullptr; }
    virtual const OpenWebResults* QW() const { return nullptr; }  // null but for an open-web truss
};

}  // namespace selvara
