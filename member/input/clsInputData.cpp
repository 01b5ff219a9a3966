/*
 * Builds and clones a member's input and keeps its working, saved and bookmark copies. Opening and
 * closing both replace the geometry and the design, and connect the new design to the loads and
 * holes of the working copy. A member is read between LoadDBInput() and LoadDBInputComplete(), and
 * the project header in the same way; what is already marked complete is not emptied again.
 */
#include "clsInputData.h"

namespace selvara {

clsInputData::clsInputData(Services& services, clsProperties& properties)
    : services(services),
      properties(properties),
      project(std::make_shared<clsInputProject>(NewProjectCopies(properties.DesignsMethod()))),
      geometry(services.texts) {
    for (const int copy : allCopies) copies[copy] = clsInput(copy, properties.LimitStatesMethod());
    CloseMark();
    DesignMethod(properties.DesignsMethod());
}

void clsInputData::ObjectID(std::int32_t id) {
    if (objectID > 0) return;
    objectID = id;
    for (const int copy : allCopies) copies[copy].SpanID(id);
}

void clsInputData::becomeMember(std::int32_t id) {
    // ObjectID() ignores a new id while the present one is above 0, so it is cleared first.
    objectID = 0;
    ObjectID(id);
}

std::unique_ptr<clsInputData> clsInputData::Clone() const {
    auto clone = std::make_unique<clsInputData>(services, properties);
    clone->CompanyName = CompanyName;
    clone->project = project;
    clone->DesignMethod(designMethod);
    clone->IsLattica(openWeb);
    clone->durations = durations;
    // All three copies come from the working one, so unsaved values count as saved in the clone.
    for (const int copy : allCopies) clone->copies[copy] = copies[workingCopy].Clone(copy);
    return clone;
}

// ---- Opening and closing

void clsInputData::CloseMark() {
    geometry = clsGeometry(services.texts);
    durations = {allowableStressDurations, limitStatesDurations};
    // A new design knows nothing of the member, so the spans, loads and holes have to be handed
    // over again each time.
    output = std::make_unique<clsOutputData>(services, properties, *this);
    output->Geometry(geometry);
    output->Loading(loads());
    output->Holes(Holes());
}

void clsInputData::OpenMark() {
    CloseMark();
    const float baseUnit = services.user.BaseUnit();
    geometry.BaseUnit(baseUnit);
    loads().BaseUnit(baseUnit);
    Holes().BaseUnit(baseUnit);
    // Has to follow CloseMark(), which has just replaced the design.
    output->DesignMethod(designMethod);
}

// ---- The copies of the member and of its project's header

void clsInputData::LoadDBInput() {
    if (copies[workingCopy].InputComplete) return;
    copies[workingCopy] = clsInput(workingCopy, properties.LimitStatesMethod());
    copies[workingCopy].SpanID(objectID);
}

void clsInputData::LoadDBInputComplete() {
    for (const int copy : allCopies) copies[copy].InputComplete = true;
    LoadDBInputBookmark();
}

void clsInputData::LoadDBProject() {
    // Only this member gets the new header; others that share the old one keep it.
    if (!project->InputComplete)
        project = std::make_shared<clsInputProject>(NewProjectCopies(properties.DesignsMethod()));
}

void clsInputData::LoadDBProjectComplete() {
    project->InputComplete = true;
    if (ProjectHeader* saved = project->InputProject(savedCopy)) saved->InputComplete = true;
    LoadDBProjectBookmark();
}

void clsInputData::LoadDBProjectDiscardChanges() {
    const ProjectHeader* saved = project->InputProject(savedCopy);
    if (!saved) throw platform::Error(platform::errObjectNotSet, "There is no saved copy of the project.");
    // Assigns the header part alone, so the project keeps its stored copies and all members
    // sharing it see the restored values.
    static_cast<ProjectHeader&>(*project) = saved->Clone(workingCopy);
}

}  // namespace selvara
