/*
 * Keeps the lists of parameter sets and trusses, the identity of the truss in work and its records
 * in step with the open job. The names come from the job file at each call, so a list shows what
 * is stored at that moment. Choosing a truss takes two steps: FillCurrentMemberList sets the
 * identity, and makeCurrent also replaces the records. Listing the sets can itself write to the
 * job, when the project has none.
 */
#include "JobLists.h"

#include <algorithm>

#include "Prompts.h"
#include "StructureClasses.h"
#include "platform/Texts.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/HeaderLists.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/projects/ParameterSetRows.h"

namespace trelvapi {

using namespace platform;
using quenmar::cListBox;

namespace {

constexpr TextId textProjectWithoutSets{24515}, textSetIsGone{661};

// Refills the list and selects an entry by sameText, or the first when none matches: of "A", "B"
// and "C", "C" selects 2 and "X" selects 0. The item data of an entry is its own place.
void fill(cListBox& list, const std::vector<std::string>& entries, const std::string& selected) {
    list.Clear();
    for (const std::string& entry : entries) {
        list.AddItem(entry);
        list.ItemData(list.ListCount() - 1, list.ListCount() - 1);
    }
    const auto found = std::ranges::find_if(entries, [&](Text entry) { return sameText(entry, selected); });
    list.ListIndex(found == entries.end() ? 0 : static_cast<int>(found - entries.begin()));
}

void makeDefaultSet(Engine& engine) {
    Services& services = engine.services;
    services.messages.ReportMessage(services.texts.sGetmessage(textProjectWithoutSets), boxOK,
                                    {.title = productName});
    const JobRecords& records = engine.records;
    // A copy, so that the floor's values go into the stored set and not into the parameters of the
    // truss in work.
    DesignParameterInput parameters = records.parameters;
    applyStructureClass(services, Application::commercialFloor, records.project, records.durations,
                        parameters);

    const ParameterSetKeys set{records.identity.ProjectNumber, defaultParameterSet};
    replaceParameterSet(services, engine.job, set, parameters);
}

// The designed copy of a truss that has been changed since is out of date.
Copy newestCopy(const JobFile& job, const MemberKeys& truss) {
    return MemberStatus(job, truss) == DesignStatus::notDesigned ? Copy::input : Copy::designed;
}

}  // namespace

std::vector<std::string> listedParameterSets(Engine& engine) {
    const std::string& project = engine.records.identity.ProjectNumber;
    if (parameterSetNames(engine.job, project).empty()) makeDefaultSet(engine);
    // Read a second time, since makeDefaultSet may just have added a name.
    return parameterSetNames(engine.job, project);
}

// The answer can differ from the name passed in: an empty one gives the first set. A missing name
// is added at the end of the list, but not to the job.
std::string FillDesignParameterList(Engine& engine, const std::string& selected, cListBox& list) {
    std::vector<std::string> sets = listedParameterSets(engine);
    if (!selected.empty() && !listed(sets, selected)) sets.push_back(selected);
    fill(list, sets, selected);
    return list.Text();
}

// Asks for the stored names directly and not through listedParameterSets, so that a mere check
// does not create a set.
bool requireParameterSet(Engine& engine, const std::string& name) {
    return listed(parameterSetNames(engine.job, engine.records.identity.ProjectNumber), name) ||
           refuse(engine.services,
                  replaceAll(engine.services.texts.caption(textSetIsGone), "<DesignParameterID>", name));
}

void FillCurrentMemberList(Engine& engine, const std::string& mark, cListBox& list) {
    JobIdentity& identity = engine.records.identity;
    const RunFlags& flags = engine.services.flags;
    // With both flags set, the mark already in the identity wins over the one passed in.
    const bool clientChooses = flags.AutomationInputFlag && flags.ZipvaneMode;
    fill(list, memberTypeIDs(engine.job, keysOf(identity)), clientChooses ? identity.MemberTypeID : mark);
    // Without trusses the identity stays as it was.
    if (list.ListCount() == 0) return;
    identity.MemberTypeID = list.Text();
    // Must follow the line above, as the index is looked up by the mark now in the identity.
    identity.MemberTypeIDIndex = MemberTypeIDIndex(engine.job, keysOf(identity));
}

void makeCurrent(Engine& engine, const MemberKeys& truss) {
    JobFile& job = engine.job;
    JobRecords& records = engine.records;
    JobIdentity& identity = records.identity;
    identity.MemberTypeIDIndex = MemberTypeIDIndex(job, truss);
    identity.ReleaseNumber = truss.ReleaseNumber;
    identity.AreaName = truss.AreaName;
    identity.MemberTypeID = truss.MemberTypeID;
    // Emptied before the read, so that a truss that is not found leaves no members or loads of the
    // one before.
    records.input = {};
    records.chords = {};
    records.design = {};

    // An index of 0 means that the job does not list the truss, and then no read is tried.
    if (identity.MemberTypeIDIndex != 0 &&
        ReadMember(engine.services, job, engine.PropertyDB, truss, newestCopy(job, truss), records)) {
        // Comes after ReadMember, because the name of the set is taken from the records just read.
        ReadDesignParameters(job, parameterSetOf(records), records.parameters);
        return;
    }
    for (const End end : bothEnds) ResetSupportConfiguration(end, records.input, engine.forms.gfrmGeneral);
}

void UpdateCeilingButton(const TrussInput& input, const DesignParameterInput& parameters,
                         quenmar::cMDI& gMDI) {
    quenmar::cButton& button = gMDI.tbrMenu.Buttons[ceilingButton];
    button.Enabled = !parameters.isFloor();
    // A floor without a ceiling material, or with material 0, has the button off. For a roof the
    // button's value is left alone.
    if (parameters.isFloor()) {
        button.Value = parameters.CeilingMaterialIndex.value_or(0) != 0;
        cListBox& camber = gMDI.cboCamber;
        // With a ceiling, a camber list still on its first entry moves to the second; any later
        // choice stays.
        if (button.Value && camber.ListCount() > 1 && camber.ListIndex() == 0) camber.ListIndex(1);
    }
    // Last, when the button's state is settled.
    SetCeilingButtonImage(input, parameters, gMDI);
}

}  // namespace trelvapi
