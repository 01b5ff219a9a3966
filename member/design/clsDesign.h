// The design of joists, beams and laminated members: it walks the spacings, plies and products that are left
// open, checks each candidate with its own weight, and keeps the first one that passes at each spacing.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "IDesign.h"
#include "Services.h"

namespace selvara {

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
    float DeflectionCriteriaLL() const override { return criterionLL; }
    void DeflectionCriteriaTL(float ratio) override;
    float DeflectionCriteriaTL() const override { return criterionTL; }
    float LoadDurationDL() const override { return properties.LoadDurationDL(); }
    void AppLoadDuration(float factor) override { appLoadDuration = factor > 10 ? factor / 100 : factor; }
    float AppLoadDuration() const override { return appLoadDuration; }
    void Residential(bool value) override;
    bool Residential() const override { return residential; }
    void Repetitive(bool value) override;
    bool Repetitive() const override { return candidate().Repetitive(); }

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
    float EndDepth(int end) const override;
    void RidgeDepth(float value) override { depths[2] = value; }
    float RidgeDepth() const override { return depths[2]; }
    void Multiple(int plies) override;
    int Multiple() const override { return candidate().Multiple(); }

    platform::Grid PickList(DesignListCode list, const DesignListFilter& filter = {}) override;
    float MinimumDepthAllowed() const override { return smallestDepth; }
    float MaximumDepthAllowed() const override { return largestDepth; }
    float DefaultDeflectionRatio() const override { return defaultRatio; }

    bool AllowBest() const override;
    bool DesignBest() const override;
    void LookupProduct() override;
    void LookupItem(std::optional<float> tributary = {}, std::optional<int> multiple = {}) override;
    void DoDesign(float basicLoad = 0, PreviewWindows* displayAllGraphs = nullptr) override;
    void DoBasicLoadCheck(float basicLoad, PreviewWindows* displayAllGraphs = nullptr) override;

    void MoveFirst() override { cursor = 0; }
    void MoveNext() override { ++cursor; }
    void MoveAbsolute(int position) override { cursor = position; }
    bool IndexEOF() const override { return cursor >= ProductCount(); }
    int ProductCount() const override { return static_cast<int>(candidates.size()); }
    void ResetFind(bool preserveOne = false) override;

    bool OK() const override;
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
    void AssignProductToHanger(int end) override;

    bool LeftOverhangExists() const override;
    bool RightOverhangExists() const override;
    bool TryReinforcedOH() const override;
    void ReinforcedOH(int sides) override;

    void ResetVibration(bool openWeb = false) override;
    std::string VibrationCalc(const FloorCalculation& floor) override;

    std::string Notes(int* errorControl = nullptr) const override;
    std::string Messages(bool all = false) const override;
    std::string UpliftDetectedMsg(int outputType = 0) const override;

private:
    const clsProduct& candidate() const override;
    clsProduct& candidate() { return const_cast<clsProduct&>(std::as_const(*this).candidate()); }

    Services& services;
    clsProperties& properties;
    IAnalysis* analysis = nullptr;
    clsGeometry* geometry = nullptr;
    const clsHoles* holes = nullptr;
    std::unique_ptr<IPerformance> vibration;
    std::vector<clsProduct> candidates;
    int cursor = 0;

    std::int32_t designMethod = 0;
    TypeUseIndex typeUse = gluedFloorJoist;
    float slope = 0, tributary = 0, appLoadDuration = 0;
    std::int16_t criterionLL = 0, criterionTL = 0;  // n of span / n
    bool residential = false, repetitive = false;
    std::string series, category, productType, lastItem, item, grade;
    MemberProfile profile = parallelProfile;
    float width = 0;
    std::array<float, 3> depths{};
    int plies = 0;

    float smallestDepth = 0, largestDepth = 0, defaultRatio = 0;
};

}  // namespace selvara
