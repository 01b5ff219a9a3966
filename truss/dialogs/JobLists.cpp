/*
 * Fills the lists of parameter sets and member types and keeps the ceiling button in step with the
 * design parameters. Both lists go through fill(), which also selects an entry; the member list
 * then writes the selected type back into the job identity. A project without parameter sets is
 * given a default one before its sets are listed.
 */
#include "JobLists.h"

#include <algorithm>

#include "HeaderLists.h"
#include "ParameterSetRows.h"
#include "ReleaseRows.h"
#include "StructureClasses.h"

namespace trelvapi {

using namespace platform;
using quenmar::cListBox;

namespace {

constexpr TextId textProjectWithoutSets{24515};

void fill(cListBox& list, const std::vector<std::string>& entries, const std::string& selected) {
    list.Clear();
    for (const std::string& entry : entries) {
        list.AddItem(entry);
        // The item data repeat the entry's own index: three entries get 0, 1 and 2.
        list.ItemData(list.ListCount() - 1, list.ListCount() - 1);
    }
    // The answer of FindItem() is one more than the index: 3 selects index 2. An answer of 0 gives
    // -1, which is raised to 0, so the first entry is selected instead.
    list.ListIndex(std::max(list.FindItem(selected) - 1, 0));
}

void makeDefaultSet(Engine& engine) {
    Services& services = engine.services;
    services.messages.ReportMessage(services.texts.sGetmessage(textProjectWithoutSets), boxOK,
                                    {.title = productName});
    const JobRecords& records = engine.records;
    // Works on a copy, so the structure class changes the set to be stored and not the parameters
    // in the engine's records.
    DesignParameterInput parameters = records.parameters;
    applyStructureClass(services, Application::commercialFloor, records.project, records.durations,
                        parameters);

    const ParameterSetKeys set{records.identity.ProjectNumber, defaultParameterSet};
    replaceParameterSet(services, engine.job, set, parameters);
}

}  // namespace

std::vector<std::string> listedParameterSets(Engine& engine) {
    const std::string& project = engine.records.identity.ProjectNumber;
    if (parameterSetNames(engine.job, project).empty()) makeDefaultSet(engine);
    // Read again rather than kept from the test above, because makeDefaultSet() may just have
    // added a set.
    return parameterSetNames(engine.job, project);
}

std::string FillDesignParameterList(Engine& engine, const std::string& selected, cListBox& list) {
    fill(list, listedParameterSets(engine), selected);
    return list.Text();
}

void FillCurrentMemberList(Engine& engine, const std::string& mark, cListBox& list) {
    JobIdentity& identity = engine.records.identity;
    const RunFlags& flags = engine.services.flags;
    const bool clientChooses = flags.AutomationInputFlag && flags.ZipvaneMode;
    // With both flags on, the member type already in the identity is selected, and the mark passed
    // in is ignored.
    fill(list, memberTypeIDs(engine.job, keysOf(identity)), clientChooses ? identity.MemberTypeID : mark);
    // Without entries there is no text to take over, so the identity keeps its former member type.
    if (list.ListCount() == 0) return;
    // The ID must be stored first, because the index on the next line is looked up with keys taken
    // from this identity.
    identity.MemberTypeID = list.Text();
    identity.MemberTypeIDIndex = MemberTypeIDIndex(engine.job, keysOf(identity));
}

void UpdateCeilingButton(const TrussInput& input, const DesignParameterInput& parameters,
                         quenmar::cMDI& gMDI) {
    quenmar::cButton& button = gMDI.tbrMenu.Buttons[ceilingButton];
    button.Enabled = !parameters.isFloor();
    if (parameters.isFloor()) {
        button.Value = parameters.CeilingMaterialIndex.value_or(0) != 0;
        cListBox& camber = gMDI.cboCamber;
        // A floor with a ceiling material moves the camber from the first entry to the second.
        // Another choice is left alone, and so is a list with fewer than two entries.
        if (button.Value && camber.ListCount() > 1 && camber.ListIndex() == 0) camber.ListIndex(1);
    }
    SetCeilingButtonImage(input, parameters, gMDI);
}

}  // namespace trelvapi
