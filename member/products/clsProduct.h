// One product that a design tries for a member: its place in the product data, its size and plies, what it
// carries, and the cases that govern its checks.
//
// End 1 is the left one and end 2 the right one; depth 3 is that of a ridge. Of supports, 1 are the end ones
// and 2 those between; of moments, 1 is the positive and 2 the negative one. Error 9 for any other number.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ProductKinds.h"
#include "clsProperties.h"

namespace selvara {

class CHangerVAZ;

// A case that governs a check of strength. What a check has no use for stays 0.
struct StrengthControlEntry {
    std::int32_t LoadMask = 0;
    float LoadDuration = 0;
    std::int32_t LoadDurationID = 0, LoadCombinationID = 0;
    float Applied = 0, Allowable = 0;  // what the loads produce, and what the product carries
    std::int16_t MemberNumber = 0, HoleNumber = 0;
    float Location = 0;
    std::int16_t ReinforcementType = 0;
};

// How far a span moves, or the tip of an overhang one way, in inches, and the share of its limit that it
// uses.
struct DeflectionControlEntry {
    std::int16_t MemberNumber = 0;
    bool IsTip = false;                           // of an overhang
    double LLDeflection = 0, TLDeflection = 0;    // negative upward
    double LLDesignValue = 0, TLDesignValue = 0;  // the ratios of span to deflection
    double Share = 0;
    std::int32_t LoadMask = 0, LoadCombinationID = 0;
};

// The checks that a load combination is asked for, by the numbers that the analysis gives its walks.
enum ControlKind : int {
    reactionControl = 3,
    shearControl = 4,
    momentControl = 5,
    deflectionControl = 6,
    holeShearControl = 19,
};

// What a candidate can be too weak in.
enum class StrengthCheck { endReaction, innerReaction, shear, positiveMoment, negativeMoment, holeShear };

// The share of what is carried from which on a case fails.
constexpr float passLimit = 1.005f;

class clsProduct {
public:
    explicit clsProduct(clsProperties& properties);
    ~clsProduct();
    clsProduct(clsProduct&&) noexcept;
    clsProduct& operator=(clsProduct&&) noexcept;

    // The selection. Each text places the candidate on the first product that fits, unless it is read-only.
    // The answers are those of the product that it stands on.
    void Profile(MemberProfile value) { profile = value; }
    void Series(platform::Text value);
    const std::string& Series() const { return properties->Series(index[0]); }
    void Product(platform::Text value);
    const std::string& Product() const { return properties->Product(index[0]); }
    void Grade(platform::Text value);
    const std::string& Grade() const { return properties->Grade(index[0]); }
    void Category(platform::Text value);
    const std::string& Category() const { return properties->Category(index[0]); }
    void Item(platform::Text value);
    const std::string& Item() const { return properties->Item(index[0]); }
    void ReadOnly(bool value) { readOnly = value; }
    bool ReadOnly() const { return readOnly; }

    void Continuous(bool value) { continuous = value; }  // over several spans, or with an overhang

    // A size of 0 is not fixed. The depths at the right end and the ridge are then how far they rise from it.
    void Width(float value) { width = fixedWidth = value; }
    float Width() const { return properties->Width(index[0]); }  // the first one of a range
    void Depth(int end, float value);
    float Depth(int end) const;
    // A selection that fits nothing still leaves the candidate on some product.
    enum class Offer { asAsked, otherProduct, otherDepth };
    Offer offer() const;
    float DepthAtX() const;        // the smaller end depth, safe for shear and bearing anywhere
    float MomentDepth() const;     // that bending and deflection are based on
    float DepthWithRatio() const;  // depth to width of all plies; 0 for an I-joist
    void Multiple(int plies) { fixedPlies = this->plies = plies; }
    int Multiple() const { return plies > 0 ? plies : 1; }
    void Tributary(float feet) { tributary = feet; }  // the spacing
    float Tributary() const;

    // These place the candidate on the first product of the selection. False when there is no product at all.
    bool TryFirstSeries();
    bool TryFirstCategory();
    // Moves on to the next larger size, for which nothing is saved yet. False leaves the candidate where it
    // was, and failed.
    bool TryNextCategory();
    bool StillTrying() const { return index[0] <= properties->ProductCount(); }

    std::string ProductName() const;
    double OtimizedRating() const { return rating; }  // the cost, to order candidates by
    void OtimizedRating(double value) { rating = value; }

    // Section and stiffness, of all plies: lb/ft, lb-in2, psi.
    bool ICrossSection() const;
    bool IsLattica() const;
    std::string WebMaterial() const;
    float WebDepth() const;  // between the flanges, at the shallow end
    float Weight() const;
    // The stiffness includes the share of the floor deck when the joist carries one.
    double MOEI(bool glued = false, bool isFloor = false, int deckMaterial = 0) const;
    double MOE() const;
    double MORK() const;  // shear deflection is 8 M / K
    double FlangeThickness() const;
    double FlangeWidth() const;
    void Repetitive(bool value) { repetitive = value; }
    bool Repetitive() const { return repetitive && tributary <= 2; }
    float RepetitiveFactor() const;
    void Residential(bool value) { residential = value; }
    bool Residential() const { return residential; }

    // All plies carry together; at a reinforced overhang its reinforcement carries with them.
    double AllowableMoment(BendingCase bending, bool reinforcedOH = false) const;
    double AllowableShear(float loadDuration, bool reinforcedOH = false, float overallLength = 0) const;
    double AllowableShear(float loadDuration, const HoleShape& hole) const;
    // "bearing" takes the lengths that this reaction needs: they only grow.
    double AllowableReaction(const SupportCase& support, double reaction, float loadDuration,
                             float accumulatedBearingLoad, BearingLengths& bearing,
                             bool reinforcedOH = false) const;
    BearingPoint BearingProperties(int point, const SupportCase& support) const;  // of one ply; points 1 to 4
    bool AllowReinforcedOH() const;
    float PointLoadWS() const;  // a larger point load needs web stiffeners
    // There is no product that could carry anything.
    bool DesignOrAnalysisDidNotRun() const;

    // The hanger request of each end: one of the candidate's own, until the member's is handed over. It is
    // filled with the joist that hangs there.
    void Hanger(int end, std::shared_ptr<CHangerVAZ> request);
    const std::shared_ptr<CHangerVAZ>& Hanger(int end) const;
    void AssignProductToHanger(int end);

    // Checks keep the case that governs them here. A strength case that fails clears the pass mark.
    void ResetControls();
    void ResetBearingControl();
    void SaveReactionControl(const StrengthControlEntry& entry, bool exteriorSupport);
    void SaveMomentControl(const StrengthControlEntry& entry);
    void SaveUpwardBending() { isBentUpward = true; }
    void SaveShearControl(const StrengthControlEntry& entry);
    void SaveFailureWithAllLoad() { failsWithAllLoad = true; }                // in shear
    void SaveHoleShearControl(const StrengthControlEntry& entry);             // keeps the worse one
    void SaveDeflectionControl(std::vector<DeflectionControlEntry> entries);  // of all spans and tips
    bool hasFailingTip() const;
    void SaveBearingControl(const BearingLengths& lengths, int supportNumber, bool exteriorSupport);

    // The pass criteria of deflection: n of span / n. The live load's stands in for one of 0.
    void DeflectionCriteria(std::int32_t ratioLL, std::int32_t ratioRecLL = 0, std::int32_t ratioTL = 0);
    void SaveReinforcedControl(int end);  // adds an end: 1 left, 2 right; 0 clears them
    int ControlReinforcedEnd() const { return reinforcedEnds; }
    void ReinforcedOH(int sides);  // 0 to 2 sides of the web; clears the pass mark

    bool OK() const;
    bool ControlDeflection(int option = 0) const;  // 1 the live load's ratio, 2 the total load's, else all
    bool ControlDeflectionRecommended() const;     // of the spans

    // "Design" answers what the product carries and "Control" what the loads produce; 0 when nothing is
    // saved.
    double DesignReaction(int support) const { return saved(reactionControl, support).Allowable; }
    double ControlReaction(int support) const { return saved(reactionControl, support).Applied; }
    std::int32_t ControlReactionLoadMask(int support) const {
        return saved(reactionControl, support).LoadMask;
    }
    float ControlReactionLoadDuration(int support) const {
        return saved(reactionControl, support).LoadDuration;
    }
    std::int32_t ControlReactionLoadDurationID(int support) const {
        return saved(reactionControl, support).LoadDurationID;
    }
    double DesignMoment(int sign) const { return saved(momentControl, sign).Allowable; }
    double ControlMoment(int sign) const { return saved(momentControl, sign).Applied; }
    std::int32_t ControlMomentLoadMask(int sign) const { return saved(momentControl, sign).LoadMask; }
    float ControlMomentLoadDuration(int sign) const { return saved(momentControl, sign).LoadDuration; }
    std::int32_t ControlMomentLoadDurationID(int sign) const {
        return saved(momentControl, sign).LoadDurationID;
    }
    double DesignShear() const { return saved(shearControl).Allowable; }
    double ControlShear() const { return saved(shearControl).Applied; }
    std::int32_t ControlShearLoadMask() const { return saved(shearControl).LoadMask; }
    float ControlShearLoadDuration() const { return saved(shearControl).LoadDuration; }
    std::int32_t ControlShearLoadDurationID() const { return saved(shearControl).LoadDurationID; }
    double DesignHoleShear() const { return saved(holeShearControl).Allowable; }
    double ControlHoleShear() const { return saved(holeShearControl).Applied; }
    std::int32_t ControlHoleShearLoadMask() const { return saved(holeShearControl).LoadMask; }
    float ControlHoleShearLoadDuration() const { return saved(holeShearControl).LoadDuration; }
    std::int32_t ControlHoleShearLoadDurationID() const { return saved(holeShearControl).LoadDurationID; }
    std::int32_t ControlHoleShearHoleNumber() const { return saved(holeShearControl).HoleNumber; }
    std::int32_t ControlDeflectionLoadMask() const { return governingDeflection().LoadMask; }
    std::int32_t ControlLoadCombinationID(ControlKind check, int entry = 1) const;
    // Some load pulls a span upward, so that its bottom edge is in compression between the supports.
    bool bendsUpward() const { return isBentUpward; }
    // Shear passes only as load beside the supports doesn't count, which has to rest on top for that.
    bool needsLoadOnTop() const { return failsWithAllLoad && PercentShearControl() < passLimit; }

    // The share of the strength that is used: 0 when nothing is saved.
    float PercentReactionControl(bool exteriorSupport) const;
    float PercentMomentControl(int sign) const;  // here negative for the negative moment
    float PercentShearControl() const;
    float PercentHoleShearControl() const;
    // These serve to compare with a new case: they are 3.402823E+38 when nothing is carried.
    float ReactionControl(bool exteriorSupport) const;
    float MomentControl(int sign) const;
    float ShearControl() const;

    // Supports count from 1 at the left end.
    float BearingLength(int support) const;                // with web stiffeners
    std::string RequiredBearingLengths(int option) const;  // 1 without web stiffeners, 2 with: "|3.50|-"
    float MinBrgLength(int joistEnd, bool withWS = false) const;  // 3.4E+38 when no length will do

    // What the user reads of the result.
    void BasicLoad(float pounds, bool halved) {
        basicLoad = pounds;
        halvesBasicLoad = halved;
    }
    std::string BasicLoadNotes() const;
    std::string ControlReactionNotes(float slope) const;
    std::string MultipleNote() const;
    std::vector<StrengthCheck> failedChecks() const;
    std::string OverStressedMsg() const;
    static std::string noFeasibleDesign(platform::Text memberKind);  // why there is no product to show
    void VibrationNote(std::string value) { vibrationNote = std::move(value); }
    const std::string& VibrationNote() const { return vibrationNote; }
    void VibrationRating(double value) { vibrationRating = value; }
    double VibrationRating() const { return vibrationRating; }
    void PerformanceNote(std::string value) { performanceNote = std::move(value); }
    const std::string& PerformanceNote() const { return performanceNote; }
    void PerformanceRating(double value) { performanceRating = value; }
    double PerformanceRating() const { return performanceRating; }

private:
    bool hasVaryingDepth() const { return profile != parallelProfile; }
    bool hasOpenDepth() const { return fixedDepths[0] == 0; }
    bool hasProduct() const;
    int reinforcement(bool reinforcedOH) const;  // sides that count for a capacity
    bool place(const ProductPlace& found);
    void takeItem();
    float shareUsed(StrengthCheck check) const;
    bool cannotBear(int support) const;  // no bearing is long enough
    std::string countedBearing(int support) const;

    // A zeroed entry when nothing is saved.
    const StrengthControlEntry& saved(ControlKind check, int entry = 1) const;
    const DeflectionControlEntry& governingDeflection() const;

    clsProperties* properties;  // never null

    std::string series, product, grade;  // what a search by series looks for
    std::string category, item;          // and one by category
    MemberProfile profile = parallelProfile;
    std::array<float, 3> fixedDepths{}, depths{};  // wanted, and of the product: left end, right end, ridge
    float fixedWidth = 0, width = 0;
    int fixedPlies = 0, plies = 0;
    // The records of the left end, of MomentDepth() and of DepthAtX(); 0 before the first placing.
    std::array<std::int32_t, 3> index{};
    std::array<std::shared_ptr<CHangerVAZ>, 2> hangers;
    float tributary = 0;
    double rating = 0;
    bool readOnly = false, repetitive = false, residential = false, continuous = false;

    bool passed = false;  // the pass mark
    bool isBentUpward = false, failsWithAllLoad = false;
    int reinforcedEnds = 0, reinforcedSides = 0;
    float ratioLL = 0, ratioRecLL = 0, ratioTL = 0;

    // The entries of one check; none before its first case is saved.
    template <class Entry, std::size_t count>
    using Table = std::optional<std::array<Entry, count>>;
    struct Bearings {
        std::array<BearingLengths, 2> Longest{};  // at end supports, and at others
        std::array<BearingLengths, 2> AtEnds{};   // at the left and the right end of the joist
    };
    Table<StrengthControlEntry, 2> reactions, moments;
    Table<StrengthControlEntry, 1> shear, holeShear;
    std::vector<DeflectionControlEntry> deflections;
    std::optional<Bearings> bearings;
    std::vector<BearingLengths> supportBearings;  // of each support

    float basicLoad = 0;
    bool halvesBasicLoad = false;  // for each joist
    std::string vibrationNote, performanceNote;
    double vibrationRating = 0, performanceRating = 0;
};

}  // namespace selvara
