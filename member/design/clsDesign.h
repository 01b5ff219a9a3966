// The design of joists, beams and laminated members: it walks the spacings, plies and products that are left
// open, checks each candidate with its own weight, and keeps the first one that passes at each spacing.
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "IDesign.h"
#include "member/model/clsInput.h"
#include "member/products/clsSystem.h"
#include "member/services/Services.h"

namespace selvara {

// The spacings on offer, in inches.
constexpr float joistSpacings[] = {12, 16, 19.2f, 24, 32, 48};
constexpr float beamSpacings[] = {12, 16, 24, 32, 48, 60, 72, 96, 120};

struct StrengthCases;

// What the caller lends to a design. Error 91 as long as it is missing.
template <class T>
class Borrowed {
public:
    Borrowed& operator=(T* value) {
        object = value;
        return *this;
    }
    explicit operator bool() const { return object != nullptr; }
    T* get() const { return object; }
    T& operator*() const {
        if (!object) throw platform::Error(platform::errObjectNotSet, "Object variable not set", "clsDesign");
        return *object;
    }
    T* operator->() const { return &**this; }

private:
    T* object = nullptr;
};

class clsDesign : public IDesign {
public:
    clsDesign(Services& services, clsProperties& properties);
    ~clsDesign() override;

    void Analysis(IAnalysis* value) override { analysis = value; }
    void Geometry(clsGeometry* value) override { geometry = value; }
    void Holes(const clsHoles* value) override { holes = value; }
    IPerformance& Vibration() override { return *vibration; }
    void Clone(IDesign& newDesign) const override;

    void DesignMethod(const DesignOwner& caller, std::int32_t code) override;
    std::string DesignMethodName(std::optional<std::int32_t> code = {}) const override;
    bool DesignMethodCanada() const override;
    void TypeUse(int index) override;
    void TypeUse(platform::Text name) override;
    std::string TypeUse() const override;
    std::string TypeUseName(int index) const override;
    TypeUseIndex TypeUseID() const override { return typeUse; }
    void Slope(float value) override { slope = value; }
    void UnbracedLength(int side, int member, int support, float value) override;
    void Tributary(float feet) override;
    float Tributary() const override { return candidate().Tributary(); }
    void DeflectionCriteriaLL(float ratio) override;
    float DeflectionCriteriaLL() const override { return std::max(ratioLL, leastRatio(liveLoadRatioList)); }
    void DeflectionCriteriaTL(float ratio) override;
    float DeflectionCriteriaTL() const override { return std::max(ratioTL, leastRatio(totalLoadRatioList)); }
    float LoadDurationDL() const override { return properties.LoadDurationDL(); }
    void AppLoadDuration(float factor) override { appLoadDuration = factor > 10 ? factor / 100 : factor; }
    float AppLoadDuration() const override { return appLoadDuration; }
    void Residential(bool value) override;
    bool Residential() const override { return residential; }
    void Repetitive(bool value) override;
    bool Repetitive() const override { return candidate().Repetitive(); }

    void forgetProduct() override;
    void Series(platform::Text value) override;
    std::string Series() const override;
    void Category(platform::Text value) override;
    std::string Category() const override;
    void ProductType(platform::Text value) override;
    std::string ProductType(ProductSource source = ofMember) const override;
    void Item(platform::Text value) override;
    std::string Item() const override;
    void Grade(platform::Text value) override;
    std::string Grade() const override;
    void Profile(MemberProfile value) override;
    MemberProfile Profile() const override { return profile; }
    void Width(float value) override;
    float Width() const override { return width; }
    void EndDepth(int end, float value) override;
    float EndDepth(int end) const override { return depths[end]; }
    void RidgeDepth(float value) override { depths[3] = value; }
    float RidgeDepth() const override { return depths[3]; }
    void Multiple(int value) override;
    int Multiple() const override { return candidate().Multiple(); }

    platform::Grid PickList(DesignListCode list, const DesignListFilter& filter = {}) override;
    float MinimumDepthAllowed() const override { return smallestDepth; }
    float MaximumDepthAllowed() const override { return largestDepth; }

    bool AllowBest() const override;
    bool DesignBest() const override;
    void LookupProduct() override;
    void LookupItem(std::optional<float> spacing = {}, std::optional<int> multiple = {}) override;
    void DoDesign(float basicLoad = 0) override;
    void DoBasicLoadCheck(float basicLoad) override;

    void MoveFirst() override { cursor = 0; }
    void MoveNext() override { ++cursor; }
    void MoveAbsolute(int position) override { cursor = position; }
    bool IndexEOF() const override { return cursor >= ProductCount(); }
    int Position() const override { return cursor; }
    int ProductCount() const override { return static_cast<int>(candidates.size()); }
    void ResetFind(bool preserveOne = false) override;

    bool OK() const override;
    std::string whyNotOffered() const override;
    float UniformWeight(bool slopeCorrect = true) const override;
    std::string ReactionControl(int support) const override;
    std::string MomentControl(int sign) const override;
    std::string ShearControl() const override;
    std::string ControlLoadCombinationElementName(
        ControlKind check, int entry = 1,
        AnalysisIndexKind combinations = strengthCombinations) const override;
    LargestDeflection MaximumDeflectionLL(const DeflectionSearch& search = {}) const override;
    LargestDeflection MaximumDeflectionTL(const DeflectionSearch& search = {}) const override;

    bool RequireWebStiffeners(float location) const override;
    void Hanger(int end, std::shared_ptr<CHangerVAZ> request) override;
    const std::shared_ptr<CHangerVAZ>& Hanger(int end) const override { return candidate().Hanger(end); }
    void AssignProductToHanger(int end) override { candidate().AssignProductToHanger(end); }

    bool LeftOverhangExists() const override;
    bool RightOverhangExists() const override;
    bool TryReinforcedOH() const override;
    void ReinforcedOH(int sides) override;

    void ResetVibration(bool openWeb = false) override;
    std::string VibrationCalc(const FloorCalculation& floor) override;

    std::string Notes(int* errorControl = nullptr) const override;
    std::string Messages(bool all = false) const override;
    std::string UpliftDetectedMsg(int outputType = 0) const override;

protected:
    const clsProduct& candidate() const override;
    clsProduct& candidate() { return const_cast<clsProduct&>(std::as_const(*this).candidate()); }
    void addCandidate();
    virtual bool isTooSlender(float depth, int multiple) const;
    std::vector<DeflectionControlEntry> movements() const;  // of all spans, and of overhangs in both ways
    std::string sheathingNote() const;

    Services& services;
    Borrowed<IAnalysis> analysis;
    Borrowed<clsGeometry> geometry;
    int cursor = 0;
    bool repetitive = false;

private:
    void handOverSize(float spacing, int multiple);

    TypeUseIndex firstUse() const;       // that the user may choose
    float placeOf(float feet) const;     // in the analysis, of a place that was entered
    void tell(std::int32_t text) const;  // by its number
    void storeEndDepth(int end, float value);

    // Lists of the system database, as this member asks for them.
    ListFilter listFilter(const DesignListFilter& filter = {}) const;
    platform::Grid seriesOnOffer(SystemList list, const DesignListFilter& filter) const;
    platform::Grid productsOnOffer(const DesignListFilter& filter = {}) const;
    platform::Grid widthsOnOffer(const DesignListFilter& filter = {}) const;
    platform::Grid depthsOnOffer();
    platform::Grid deflectionRatios(DesignListCode list) const;
    float leastRatio(DesignListCode list) const;
    float recommendedRatio() const;  // of a floor joist under live load

    // The run. A check goes through the whole member. It answers false as soon as it has sent the candidate
    // on to the next product, which then has to be checked from the start.
    struct Run {
        float BasicLoad = 0;
        bool Search = false;  // products are open
    };
    std::vector<float> openSpacings() const;
    void findProduct(const Run& run);
    void runChecks();
    bool advanceCategory();
    bool advanceFrom(double ratio, const StrengthCases& cases);
    void applyWeight();
    bool isPossible() const;
    bool checkReactions(const StrengthCases& cases);
    bool checkMoments(const StrengthCases& cases);
    DeflectionControlEntry movementOf(int member, DeflectionDirection way) const;
    bool checkDeflections();
    class ShearCheck;
    bool checkShears(const StrengthCases& cases);
    bool isInteriorSupport(int side, int member) const;
    LargestDeflection largestDeflection(DeflectionSearch search, AnalysisLoadType loadType,
                                        float criterion) const;

    std::string lateralSupport() const;

    bool isReinforceable(MemberKind overhang) const;
    int reinforceableEnd(int support) const;  // 1 left, 2 right, else 0
    void tryReinforcement(const Run& run);

    clsProperties& properties;
    Borrowed<const clsHoles> holes;
    std::unique_ptr<IPerformance> vibration;
    std::vector<clsProduct> candidates;

    std::int32_t designMethod = 0;
    TypeUseIndex typeUse = gluedFloorJoist;
    float slope = 0, tributary = 0, appLoadDuration = 0;
    Numbered<Numbered<float, 1, 7>, 1, 2> unbracedLengths;  // inches, by edge and member
    float ratioLL = 0, ratioTL = 0;                         // n of span / n, as they were asked for
    bool residential = false;

    // The product that was asked for; empty and 0 are open.
    std::string series, category, productType, item, grade;
    std::string lastItem;  // as it was given last, by product or by item
    MemberProfile profile = parallelProfile;
    float width = 0;
    Numbered<float, 1, 3> depths;
    int plies = 0;
    bool depthMessageShown = false, pliesMessageShown = false;  // a box makes the window send the value again

    float smallestDepth = 0, largestDepth = 0;
    int reinforcedSides = 0;    // that make the candidate pass, found by the last run
    bool productsLeft = false;  // the run may try a further product of the category
};

}  // namespace selvara
