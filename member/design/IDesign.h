// What the program asks of the design of one member. What a designer entered goes in, one run tries the
// products that are left open, and the results are read from the candidate where the cursor stands.
//
// End 1 is the left one and end 2 the right one; depth 3 is that of a ridge. Of supports, 1 are the end ones
// and 2 those between; of moments, 1 is the positive and 2 the negative one. Lengths of the member are feet,
// sections inches, loads psf, forces pounds, moments foot-pounds.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "member/analysis/IAnalysis.h"
#include "member/model/Receivers.h"
#include "member/model/TypeUseIndex.h"
#include "member/performance/FloorNames.h"
#include "member/products/clsProduct.h"
#include "platform/Value.h"

namespace selvara {

class clsGeometry;
class clsHoles;

// The lists that a designer chooses from. Most have an id and a text for each row.
enum DesignListCode : int {
    seriesProductGradeList = -1792,  // texts alone: the three joined by "|"
    memberUseList = 1536,
    slopeList,           // texts alone, as are the concentrated loads and the profiles
    lateralSupportList,  // of an edge
    liveLoadRatioList,   // of span to deflection
    totalLoadRatioList,
    loadDurationList,  // texts alone
    applicationClassList,
    headerSizeList,
    concentratedLoadList,
    buildingCodeList,
    seriesList = 1792,
    productList,
    widthList,
    depthList = 1796,
    gradeList,
    plyList,
    spacingList,
    profileList,
};

// What a list is asked for, as far as it depends on more than the member.
struct DesignListFilter {
    bool OpenWeb = false;                     // the series of open-web trusses alone
    std::int32_t HeaderType = 0;              // of the header sizes
    MemberProfile Profile = parallelProfile;  // of the slopes
    float Multiplier = 1000;                  // spacings have their inches times this as id
    std::int32_t BuildingCode = 0;            // 0 is that of the member
};

// What the product carries in the case that governs a check, and the duration that goes with it.
struct DesignValue {
    double Value = 0;
    LoadDuration Duration;
};

enum ProductSource { ofMember, ofCandidate };

enum DeflectionDirection : int { upwardDeflection = 14, downwardDeflection = 15 };
enum DeflectionMemberKind : int { overhangMembers = 16, spanMembers = 17 };

struct DeflectionSearch {
    DeflectionDirection Direction = downwardDeflection;
    DeflectionMemberKind MemberKind = spanMembers;
    int MemberNumber = 0;                  // only this one, whatever its kind
    bool UseCurrentLoadCondition = false;  // only where the analysis stands
    bool MaxAbs = false;                   // an upward one counts as well when it is larger
};

constexpr std::int32_t noDeflection = 99999;  // the largest ratio that is told

struct LargestDeflection {
    double Value = 0;        // inches
    std::int32_t Ratio = 0;  // length, doubled for an overhang, to deflection
    int MemberNumber = 0;
    double Allowable = 0;  // inches
    std::int32_t LoadCondition = 0, LoadCombination = 0;
};

// One item of the list that an open-web design ranks.
struct OptimizedItem {
    std::string Series;
    std::int16_t Profile = 0;
    double LeftEndDepth = 0, RightEndDepth = 0, RidgeDepth = 0;
    double Spacing = 0, Ranking = 0;
};

// Only the run of a member's design may choose its building code, or a design that hands its input over.
class DesignOwner {
protected:
    ~DesignOwner() = default;
};

// What is kept as it is given.
struct DesignInput {
    std::string Label;
    bool Vented = false;
    bool ResidentialI = false;      // the list of series offers residential I-joists alone
    bool CheckPerformance = false;  // the floor is rated

    std::string AppClass;
    std::int32_t AppClassID = 0;
    std::int16_t AppLoadDurationIndex = 0;
    float AppLiveLoad = 0, AppDeadLoad = 0, AppPartitionLoad = 0;
    float AppSafeLoad = 0, AppRoamingLoad = 0;  // concentrated, in pounds

    std::array<std::int16_t, 2> SupportMaterial{};  // of each end
    std::int16_t DeckMaterial = 0, CeilingMaterial = 0, ToppingMaterial = 0;
    std::string DeckMaterialName;
};

class IDesign : public DesignReceiver, public DesignOwner, public DesignInput {
public:
    // A design works with these objects. All belong to the caller, and must be there before a run.
    virtual void Analysis(IAnalysis* analysis) = 0;
    virtual void Geometry(clsGeometry* geometry) = 0;
    virtual void Holes(const clsHoles* holes) = 0;
    virtual IPerformance& Vibration() = 0;
    // Hands the input over to a new design, perhaps one of the other kind. It takes what describes the
    // member; safe load, occupancy and floor materials have to be set anew.
    virtual void Clone(IDesign& newDesign) const = 0;

    // The member. A value that cannot be is refused: sizes with a message, the rest with an error.
    virtual void DesignMethod(const DesignOwner& caller, std::int32_t code) = 0;
    virtual std::string DesignMethodName(std::optional<std::int32_t> code = {}) const = 0;  // else its own
    virtual bool DesignMethodCanada() const = 0;
    virtual void TypeUse(int index) = 0;  // Error 34308 when there is no such use
    virtual void TypeUse(platform::Text name) = 0;
    virtual std::string TypeUse() const = 0;
    virtual std::string TypeUseName(int index) const = 0;
    virtual TypeUseIndex TypeUseID() const = 0;
    bool Glued() const { return TypeUseID() == gluedFloorJoist; }
    bool IsBeam() const { return isBeam(TypeUseID()); }
    bool IsFloor() const { return isFloor(TypeUseID()); }
    virtual void Tributary(float feet) = 0;              // the spacing; 0 is open. Error 34309
    virtual float Tributary() const = 0;                 // of the candidate
    virtual void DeflectionCriteriaLL(float ratio) = 0;  // n of span / n, not below the smallest on offer
    virtual float DeflectionCriteriaLL() const = 0;
    virtual void DeflectionCriteriaTL(float ratio) = 0;
    virtual float DeflectionCriteriaTL() const = 0;
    virtual float LoadDurationDL() const = 0;        // of dead load, under its building code
    virtual void AppLoadDuration(float factor) = 0;  // above 10 it is a percentage
    virtual float AppLoadDuration() const = 0;
    virtual void Residential(bool value) = 0;
    virtual bool Residential() const = 0;
    virtual void Repetitive(bool value) = 0;  // never for a beam
    virtual bool Repetitive() const = 0;      // of the candidate
    static constexpr bool AllowNegativeLoads() { return true; }
    static constexpr bool IsVented() { return false; }

    // The product. What is left empty or 0 is open to the design, and the candidate answers for it.
    virtual void forgetProduct() = 0;  // opens all of it, with one new candidate in place of what was found
    virtual void Series(platform::Text value) = 0;
    virtual std::string Series() const = 0;
    virtual void Category(platform::Text value) = 0;  // opens product and grade
    virtual std::string Category() const = 0;
    virtual void ProductType(platform::Text value) = 0;  // also the item
    virtual std::string ProductType(ProductSource source = ofMember) const = 0;
    virtual void Item(platform::Text value) = 0;
    virtual std::string Item() const = 0;
    virtual void Grade(platform::Text value) = 0;
    virtual std::string Grade() const = 0;
    virtual void Profile(MemberProfile value) = 0;
    virtual MemberProfile Profile() const = 0;
    bool IsTapered() const { return Profile() == taperedProfile; }
    virtual void Width(float value) = 0;
    virtual float Width() const = 0;
    virtual void EndDepth(int end, float value) = 0;  // with what follows from it at the other end
    virtual float EndDepth(int end) const = 0;
    virtual void RidgeDepth(float value) = 0;
    virtual float RidgeDepth() const = 0;
    float AverageDepth() const { return (EndDepth(1) + EndDepth(2)) / 2; }
    virtual void Multiple(int plies) = 0;
    virtual int Multiple() const = 0;  // of the candidate

    virtual platform::Grid PickList(DesignListCode list, const DesignListFilter& filter = {}) = 0;
    // The limits are those of the last list of depths.
    virtual float MinimumDepthAllowed() const = 0;
    virtual float MaximumDepthAllowed() const = 0;

    // The run.
    virtual bool AllowBest() const = 0;   // there is no hole that a search could not respect
    virtual bool DesignBest() const = 0;  // something is open, so that products are searched
    virtual void LookupProduct() = 0;     // places the candidate by series, product and grade
    // Places the candidate by category and item, with another spacing or other plies than the member's.
    virtual void LookupItem(std::optional<float> tributary = {}, std::optional<int> multiple = {}) = 0;
    virtual void DoDesign(float basicLoad = 0) = 0;  // also under this concentrated load
    virtual void DoBasicLoadCheck(float basicLoad) = 0;
    virtual void ReDesign() {}  // takes the results of a new analysis over

    // The candidates. Whatever needs one, a run too, fails with Error 5 where the cursor stands past the
    // last: after a listing, MoveFirst.
    virtual void MoveFirst() = 0;
    virtual void MoveNext() = 0;
    virtual void MoveAbsolute(int position) = 0;  // from 0
    virtual bool IndexEOF() const = 0;
    virtual int Position() const = 0;  // from 0
    virtual int ProductCount() const = 0;
    virtual void ResetFind(bool preserveOne = false) = 0;  // removes them all, or all but the first
    virtual int OptimizedItemCount() const { return 0; }
    virtual OptimizedItem OptimizedGetItem(int) const { return {}; }
    virtual std::string ListNote() const { return {}; }  // on the list as a whole, which the notes repeat

    virtual bool OK() const = 0;
    virtual bool hasAnswer() const { return true; }  // a design, or the reasons why there is none
    virtual std::string whyNotOffered()
        const = 0;  // empty when the candidate is what was asked for, and on offer
    bool hasFailingTip() const { return candidate().hasFailingTip(); }  // of an overhang, up or down
    virtual bool DesignOrAnalysisDidNotRun() const { return candidate().DesignOrAnalysisDidNotRun(); }
    double OtimizedRating() const { return candidate().OtimizedRating(); }  // the cost, to order them by

    virtual std::string ProductName() const { return candidate().ProductName(); }
    virtual std::string ProductDepths() const { return {}; }
    bool ICrossSection() const { return candidate().ICrossSection(); }
    virtual bool IsLattica() const { return candidate().IsLattica(); }  // an open-web truss
    std::string WebMaterial() const { return candidate().WebMaterial(); }
    float WebDepth() const { return candidate().WebDepth(); }
    float LeftDepth() const { return candidate().Depth(1); }
    float ShearDepth() const { return candidate().DepthAtX(); }
    float MomentDepth() const { return candidate().MomentDepth(); }
    double FlangeThickness() const { return candidate().FlangeThickness(); }
    double FlangeWidth() const { return candidate().FlangeWidth(); }
    double MOE() const { return candidate().MOE(); }
    double MORK() const { return candidate().MORK(); }
    double MOEI(bool joistOnly = false) const {  // else with the share of the floor deck
        return joistOnly ? candidate().MOEI() : candidate().MOEI(Glued(), IsFloor(), DeckMaterial);
    }
    float RepetitiveFactor() const { return candidate().RepetitiveFactor(); }
    // Self-weight in lb/in; 0 for an I-joist, whose weight the dead load holds.
    virtual float UniformWeight(bool slopeCorrect = true) const = 0;
    float VibrationWeight() const { return candidate().Weight(); }  // lb/ft

    // "Design" answers what the product carries and "Control" what the loads produce.
    DesignValue DesignReaction(int support) const {
        const clsProduct& c = candidate();
        return {c.DesignReaction(support),
                {c.ControlReactionLoadDuration(support), c.ControlReactionLoadDurationID(support)}};
    }
    double ControlReaction(int support) const { return candidate().ControlReaction(support); }
    std::int32_t ControlReactionLoadMask(int support) const {
        return candidate().ControlReactionLoadMask(support);
    }
    DesignValue DesignMoment(int sign) const {
        const clsProduct& c = candidate();
        return {c.DesignMoment(sign),
                {c.ControlMomentLoadDuration(sign), c.ControlMomentLoadDurationID(sign)}};
    }
    double ControlMoment(int sign) const { return candidate().ControlMoment(sign); }
    std::int32_t ControlMomentLoadMask(int sign) const { return candidate().ControlMomentLoadMask(sign); }
    DesignValue DesignShear() const {
        const clsProduct& c = candidate();
        return {c.DesignShear(), {c.ControlShearLoadDuration(), c.ControlShearLoadDurationID()}};
    }
    double ControlShear() const { return candidate().ControlShear(); }
    std::int32_t ControlShearLoadMask() const { return candidate().ControlShearLoadMask(); }
    DesignValue DesignHoleShear() const {
        const clsProduct& c = candidate();
        return {c.DesignHoleShear(), {c.ControlHoleShearLoadDuration(), c.ControlHoleShearLoadDurationID()}};
    }
    double ControlHoleShear() const { return candidate().ControlHoleShear(); }
    std::int32_t ControlHoleShearLoadMask() const { return candidate().ControlHoleShearLoadMask(); }
    std::int32_t ControlHoleShearHoleNumber() const { return candidate().ControlHoleShearHoleNumber(); }
    std::int32_t ControlDeflectionLoadMask() const { return candidate().ControlDeflectionLoadMask(); }

    // The load condition that governs a check, and the load combination, in words.
    virtual std::string ReactionControl(int support) const = 0;
    virtual std::string MomentControl(int sign) const = 0;
    virtual std::string ShearControl() const = 0;
    virtual std::string ControlLoadCombinationElementName(
        ControlKind check, int entry = 1, AnalysisIndexKind combinations = strengthCombinations) const = 0;

    // False for a truss of a ranking that was not designed yet, and of whose trial nothing was told.
    virtual bool knowsDeflections() const { return true; }
    virtual LargestDeflection MaximumDeflectionLL(const DeflectionSearch& search = {}) const = 0;
    virtual LargestDeflection MaximumDeflectionTL(const DeflectionSearch& search = {}) const = 0;

    // Bearing, and the hangers of the two ends.
    std::string AllBearingControls(int option) const { return candidate().RequiredBearingLengths(option); }
    float MinBrgLength(int end, bool withWS = false) const { return candidate().MinBrgLength(end, withWS); }
    BearingPoint BearingProperties(int point, const SupportCase& support) const {
        return candidate().BearingProperties(point, support);
    }
    virtual bool RequireWebStiffeners(float location) const = 0;  // under a point load there
    virtual void Hanger(int end, std::shared_ptr<CHangerVAZ> request) = 0;
    virtual const std::shared_ptr<CHangerVAZ>& Hanger(int end) const = 0;
    virtual void AssignProductToHanger(int end) = 0;

    // Overhangs, and the reinforcement of short ones.
    virtual bool LeftOverhangExists() const = 0;
    virtual bool RightOverhangExists() const = 0;
    virtual bool TryReinforcedOH() const = 0;  // it would make the candidate pass
    // Sides of the web for the candidate; -1 takes what the last run found, and -2 forgets that.
    virtual void ReinforcedOH(int sides) = 0;

    // How the floor feels underfoot. The calculation answers the note of the rating.
    virtual void ResetVibration(bool openWeb = false) = 0;  // hands the spans over
    virtual std::string VibrationCalc(const FloorCalculation& floor) = 0;
    const std::string& VibrationNote() const { return candidate().VibrationNote(); }
    double VibrationRating() const { return candidate().VibrationRating(); }
    bool failsVibration() const {
        return static_cast<float>(VibrationRating()) >= passLimit;
    }  // OK() may still hold
    const std::string& PerformanceNote() const { return candidate().PerformanceNote(); }
    double PerformanceRating() const { return candidate().PerformanceRating(); }

    // What a designer reads of the result. Notes are separated by the delimiter.
    static constexpr const char* Delimiter() { return "|"; }
    // Stands in the name of a truss whose depths at the ends are out of the range on offer.
    static constexpr const char* DepthMark() { return "%e"; }
    // An open-web design is told by "errorControl" how it was judged, 0 when it passes, and sets it to 2 when
    // its geometry cannot be built.
    virtual std::string Notes(int* errorControl = nullptr) const = 0;
    virtual std::string Messages(bool all = false) const = 0;  // else that on web stiffeners alone
    std::string BasicLoadNote() const { return candidate().BasicLoadNotes(); }
    virtual std::string UpliftDetectedMsg(int outputType = 0) const = 0;  // 1 a message, 2 a note

protected:
    virtual const clsProduct& candidate() const = 0;  // where the cursor stands
};

}  // namespace selvara
