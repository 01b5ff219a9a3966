// What a designer enters for one member: it is kept in three copies, checked, and handed on to the member's
// spans and its design.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "member/model/MemberInput.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsInputProject.h"
#include "member/services/Services.h"
#include "member/sheets/clsOutputData.h"

namespace selvara {

enum Refusal : std::int32_t;

// The source of the errors that refuse a design.
constexpr char designRefusalSource[] = "clsInputData.checkInput";

// The two tables of rows that a cursor moves through.
enum InputRows { loadRows, holeRows };

// The SType of a support that is a beam.
constexpr std::int32_t supportOnBeam = 12;

// A design is the ordinary one, or has the reinforcement that makes a failing short overhang pass. Where
// there is none such, both are the same.
enum class Overhangs { plain, reinforced };

// Holds each RecordCopy of a member. What is refused with an error changes nothing.
class clsInputData final : public MemberInput {
public:
    clsInputData(Services& services, clsProperties& properties);

    // ---- The member and its copies

    std::int32_t ObjectID() const { return objectID; }
    void ObjectID(std::int32_t id);      // in all copies; a stored member keeps its own
    void becomeMember(std::int32_t id);  // also a stored one, when what was entered for it is another now

    const clsInput& InputDetail(int copy = currentCopy) const override {
        return copies[copy == currentCopy ? workingCopy : copy];
    }
    clsInput& InputDetail(int copy = currentCopy) { return copies[copy == currentCopy ? workingCopy : copy]; }
    clsHoles& Holes() { return InputDetail().Holes; }
    // Another member of the same project, with the values of the working copy.
    std::unique_ptr<clsInputData> Clone() const;

    // These calls enclose the reading of the member. One that was read already stays as it is.
    void LoadDBInput();
    void LoadDBInputComplete();
    void LoadDBInputBookmark() { copies[bookmarkCopy] = copies[workingCopy].Clone(bookmarkCopy); }
    void LoadDBInputSaveChanges() { copies[savedCopy] = copies[workingCopy].Clone(savedCopy); }
    // applyInput() tells the design.
    void LoadDBInputDiscardChanges() { copies[workingCopy] = copies[savedCopy].Clone(workingCopy); }
    bool HasChanged(bool sinceBookmark = false) const {
        return copies[workingCopy].HasChanged(copies[sinceBookmark ? bookmarkCopy : savedCopy]);
    }

    // ---- The project, whose header its members share

    const std::shared_ptr<clsInputProject>& InputProject() const { return project; }
    void InputProject(std::shared_ptr<clsInputProject> header) { project = std::move(header); }
    void LoadDBProject();
    void LoadDBProjectComplete();
    void LoadDBProjectBookmark() { project->InputProject(bookmarkCopy, project->Clone(bookmarkCopy)); }
    void LoadDBProjectSaveChanges() { project->InputProject(savedCopy, project->Clone(savedCopy)); }
    void LoadDBProjectDiscardChanges();

    void ProjectName(std::string text) { project->Project = std::move(text); }
    void ProjectLocation(std::string text) { project->Location = std::move(text); }
    void ProjectDesigner(std::string text) { project->Designer = std::move(text); }
    void ProjectDesc(std::string text) { project->ProjectDesc = std::move(text); }
    std::string CompanyName;  // for the reports

    // ---- The design

    clsOutputData& OutputData() { return *output; }
    IPerformance& Vibration() { return design().Vibration(); }

    // An opened member has new spans and a new design, which know nothing of it until applyInput() gives them
    // what the working copy holds. A design is new as well after a change of the building code, which the
    // whole program makes with it. Nothing of an earlier design outlasts applyInput().
    void OpenMark();
    void CloseMark();
    void applyInput();
    std::int32_t DesignMethod() const { return designMethod; }
    void DesignMethod(std::int32_t code);
    bool LimitStatesMethod() const { return isLimitStates(designMethod); }

    // Duration factors by load type, for the design method in use.
    int DesignMethodIndex() const { return properties.LimitStatesMethod() ? 2 : 1; }
    float UserLoadDuration(int loadType) const { return loads().UserLoadDuration(loadType); }
    void UserLoadDuration(int loadType, float factor);
    platform::Grid PickList() const;  // load types but dead load, with their factors

    void CheckAllLoads() const;  // and the values that they act on
    void CheckHoleErrors() { InputDetail().CheckHoleErrors(surroundings()); }
    void CheckHoleErrors(const platform::Value& typed) {
        InputDetail().CheckHoleErrors(surroundings(), typed);
    }
    // The loads are in psf and cover the whole member. A load of 0 takes its row away.
    void AppendAppLoads(float liveLoad, float deadLoad, float partitionLoad, float overallLength,
                        float loadDuration, std::int16_t loadDurationIndex);

    // An error of the information class says why there is no design; without loads it is 17495. The first
    // takes all from the working copy, the second what the setters have told the design.
    void designAsEntered(Overhangs overhangs);
    void DoDesign(float basicLoad = 0);
    void ReDesign();
    void DoBasicLoadCheck(float basicLoad) { output->DoBasicLoadCheck(basicLoad); }
    void rateFloor();  // the designed one, where the building code or the designer asks for it
    bool BatchPrintingInProgress() const override { return services.application.BatchPrintingInProgress; }

    // ---- Spans, in feet. Errors 33793 to 33798

    void Span(int number, float feet);  // from 1, left to right
    void RedimSpans() { geometry.RedimSpans(0); }
    void OHLeft(float feet);
    void OHRight(float feet);
    void Overhang(int end, float feet) { end == 0 ? OHLeft(feet) : OHRight(feet); }
    void Slope(float inches);  // of rise for each foot; the user is told when it cannot be, and it is 0 then
    void ClearSpan(bool value) { geometry.ClearSpan(value); }
    float SlopeAngleDegrees() const { return static_cast<float>(geometry.SlopeAngleDegrees()); }
    float OverallInputLength() const { return geometry.OverallLength(); }
    float OverallLength() const { return geometry.OverallLength(slopedLength); }

    void UnbracedLengthTop(float inches);  // or one of the choices of clsGeometry
    void UnbracedLengthBottom(float inches);
    std::string SupportType(float unbracedLength) const { return geometry.UnbracedTypeName(unbracedLength); }
    std::int32_t SType(int support) const { return InputDetail().SType[support]; }
    void SType(int support, std::int32_t value) { InputDetail().SType[support] = value; }
    // Bit n tells that support n, counted from the left and from 0, is a beam.
    std::int32_t BeamSupportMask() const;
    std::int16_t BearingLocation() const { return geometry.BearingLocation(); }
    void BearingLocation(std::int16_t value);

    void UpdateLoadingOverallLength() { loads().OverallLength(OverallInputLength()); }

    // ---- Use and product

    void TypeUse(int index) { TypeUse(design().TypeUseName(index)); }
    void TypeUse(platform::Text name);
    void Glued() const;  // Error 34305 when the member cannot have a glued floor
    bool IsLattica() const override { return openWeb; }
    void IsLattica(bool value);
    static bool IsLatticaSeries(platform::Text series);
    void Residential(bool value) { design().Residential(value); }
    void Label(std::string text) { design().Label = std::move(text); }

    // One field of the member holds what was set last of these three.
    void Series(platform::Text value);
    void Category(platform::Text value);
    void Item(platform::Text value);
    void ProductType(platform::Text value);
    void Grade(platform::Text value);
    void Profile(MemberProfile value);  // Error 34306
    void Width(float inches);
    void EndDepth(int end, float inches);
    void Multiple(std::int16_t plies);
    void Tributary(float feet);  // Errors 34309, 34310
    void DeflectionCriteriaLL(float ratio);
    void DeflectionCriteriaTL(float ratio);
    void Repetitive(bool);  // always for a joist, and never for a beam
    void Vented(bool value) { InputDetail().Vented = design().Vented = value; }
    void CheckPerformance(bool value);
    bool ICrossSection() const { return design().ICrossSection(); }

    // The materials of the floor, by code and name.
    void Topping(std::int16_t code, std::string name);
    void Sheathing(std::int16_t code, std::string name);
    void Ceiling(std::int16_t code, std::string name);
    void Bridging(std::int16_t code, std::string name);

    // ---- Application loads: psf, and pounds for the concentrated ones

    void AppClassID(std::int32_t id) { InputDetail().AppClassID = design().AppClassID = id; }
    void AppClass(std::string name) { design().AppClass = std::move(name); }
    void AppDesc(std::string text) { InputDetail().AppDesc = std::move(text); }
    void AppLiveLoad(float value) { InputDetail().AppLiveLoad = design().AppLiveLoad = value; }
    void AppDeadLoad(float value) { InputDetail().AppDeadLoad = design().AppDeadLoad = value; }
    void AppPartitionLoad(float value) { InputDetail().AppPartitionLoad = design().AppPartitionLoad = value; }
    void AppRoamingLoad(float value) { InputDetail().AppRoamingLoad = design().AppRoamingLoad = value; }
    void AppSafeLoad(std::int16_t value) { design().AppSafeLoad = InputDetail().AppSafeLoad = value; }
    void AppLoadDurationIndex(std::int16_t loadType);  // another value than a load type is passed over
    void AppLoadDuration(float value);  // of that load type: a factor, or above 10 a percentage

    // ---- Rows of loads and holes

    bool IsBOF(InputRows rows) const { return rows == loadRows && loads().IsBOF(); }
    bool IsEOF(InputRows rows) const {
        return rows == loadRows ? loads().IsEOF() : InputDetail().Holes.IsEOF();
    }
    platform::Values GetRow(InputRows rows) const {
        return rows == loadRows ? loads().GetRow().Cells : InputDetail().Holes.GetRow();
    }
    void MoveAbsolute(InputRows rows, int number, std::int32_t id) {
        rows == loadRows ? loads().MoveAbsolute(id, number) : Holes().MoveAbsolute(id, number);
    }
    void MoveFirst(InputRows rows) { rows == loadRows ? loads().MoveFirst() : Holes().MoveFirst(); }
    void MoveNext(InputRows rows) { rows == loadRows ? loads().MoveNext() : Holes().MoveNext(); }
    void MoveLast(InputRows rows) {
        if (rows == loadRows) loads().MoveLast();
    }
    void MovePrev(InputRows rows) {
        if (rows == loadRows) loads().MovePrev();
    }
    void Remove(InputRows rows, std::int32_t id) {
        rows == loadRows ? loads().Remove(id) : Holes().Remove(id);
    }

    // The current load. Errors 33874 to 33879.
    int LoadCount(platform::Text typeCode = {}) const { return loads().Count(typeCode); }
    int AddLoad(platform::Text typeCode, std::int32_t id = 0, std::int32_t gridRow = 0) {
        return loads().Add(typeCode, id, gridRow);
    }
    int AppendLoad(LoadRow load, float loadDuration);  // whose type follows from its duration factor
    float StartingLiveLoad() const { return loads().StartingLL(); }
    void StartingLiveLoad(float value);
    float StartingDeadLoad() const { return loads().StartingDL(); }
    void StartingDeadLoad(float value);
    float EndingLiveLoad() const { return loads().EndingLL(); }
    void EndingLiveLoad(float value);
    float EndingDeadLoad() const { return loads().EndingDL(); }
    void EndingDeadLoad(float value);
    float StartingLocation() const { return loads().StartLocation(); }
    void StartingLocation(float feet);
    float EndingLocation() const { return loads().EndLocation(); }
    void EndingLocation(float feet);
    std::int16_t AddOrReplace() const { return loads().AddOrReplace(); }
    void AddOrReplace(std::int16_t value) { loads().AddOrReplace(value); }
    float LoadDuration() const { return loads().LoadDuration(); }
    std::int16_t LoadDurationIndex() const { return loads().LoadDurationIndex(); }
    void LoadDurationIndex(std::int16_t value) { loads().LoadDurationIndex(value); }
    bool PointLoad() const { return loads().PointLoad(); }
    void PointLoad(bool value) { loads().PointLoad(value); }
    bool NeedOC() const { return loads().NeedOC(); }
    bool UseOC() const { return loads().UseOC(); }
    void UseOC(bool value) { loads().UseOC(value); }
    void LoadComments(std::string text) { loads().Notes(std::move(text)); }

    // The current hole.
    int HoleCount() const { return InputDetail().Holes.Count(); }
    static int MaxHoleMemProject(std::int32_t permissions) {
        return holeLimits(permissions).MaxHolesInMember;
    }
    int AddHole(std::int32_t id = 0) { return Holes().Add(id); }
    int AppendHole(HoleRow hole) { return Holes().Append(std::move(hole)); }
    void DeleteHoles() { Holes().DeleteAllHoles(); }
    void HoleShape(std::int16_t value) { Holes().Shape(value); }
    void HoleHeight(float inches) { Holes().Height(inches); }
    void HoleWidth(float inches) { Holes().Width(inches); }
    void HoleDiameter(float inches) { Holes().Diameter(inches); }
    void HoleLocation(float feet) { Holes().Location(feet); }
    void HoleComments(std::string text) { Holes().Notes(std::move(text)); }
    // The cell of the grid that is being edited.
    std::int16_t CurrentHoleRow() const { return InputDetail().CurrentHoleRow; }
    void CurrentHoleRow(std::int16_t row);
    std::int16_t CurrentHoleCol() const { return InputDetail().CurrentHoleCol; }
    void CurrentHoleCol(std::int16_t column) { InputDetail().CurrentHoleCol = column; }

private:
    clsLoading& loads() { return copies[workingCopy].Loading; }
    const clsLoading& loads() const { return copies[workingCopy].Loading; }
    IDesign& design() const { return output->Design(); }
    HoleSurroundings surroundings() const;
    float& durationFactor(int loadType);  // Error 9
    std::optional<Refusal> slopeRefusal(float inches) const;
    bool hasLoads() const;
    float safeLoad() const;  // that floors alone are checked for
    void forgetLastDesign();
    void useDurations();
    enum class TaperedSearch { allowed, refused };
    void checkInput(TaperedSearch taperedSearch);
    void checkRecord() const;  // for what a file may hold, and no page lets a designer enter
    void runDesign(float basicLoad, Overhangs overhangs);

    // Checks a value for the current load together with the other one at the same place, and the end of the
    // load also with what it starts with.
    void CheckLoading(float value, float otherValue, std::optional<float> startingLoad = {}) const;
    void CheckLoadLocation(float feet) const;

    Services& services;
    clsProperties& properties;
    Numbered<clsInput, 1, 3> copies;
    std::shared_ptr<clsInputProject> project;
    clsGeometry geometry;
    std::array<DurationFactors, 2> durations;
    std::unique_ptr<clsOutputData> output;  // holds on to the spans, loads and holes above
    std::int32_t objectID = 0, designMethod = 0;
    bool openWeb = false;
};

}  // namespace selvara
