/*
 * Keeps the page's copy of the load groups in step with the job file and guards the truss design
 * against edits. Moving to a group rereads the groups, then rebuilds the loads, their lines and
 * the clicked lines together, since these share their indexes. An edit of a group passes through
 * one function that drops the design before it stores the new values. Adding, copying and deleting
 * also drop the design first and then show a group through the same rereading. The load editor
 * runs on the current group, and the lines are filled again afterwards.
 */
#include "LoadGroupsPage.h"

#include <algorithm>

#include "LoadPicture.h"
#include "platform/Numbers.h"
#include "truss/input/HeaderBoxes.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/projects/LoadSummary.h"
#include "truss/services/ErrorTraps.h"
#include "truss/services/KeyFilters.h"
#include "truss/services/Lists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId limitLargestSpacing{505};  // inches
constexpr TextId textUnknownUnit{3015};
constexpr TextId textReallyDelete{3044};
constexpr TextId textGroupNotAdded{3509};
constexpr TextId textGroupNotCopied{3510};
constexpr TextId textGroupNotDeleted{3511};
constexpr TextId textNoLoadGroups{4501};

// Text that is no number gives the quantity that a new LoadGroupSummary starts with.
int trussQuantityOf(Text typed) {
    return isNumeric(typed) ? toInt32(strictNumber(typed)) : LoadGroupSummary().LoadGroupTrussQuantity;
}

}  // namespace

bool LoadGroupsPage::mayOpen() {
    return EnsureLoadGroups() || refuse(services, textNoLoadGroups, boxOK);
}

bool LoadGroupsPage::EnsureLoadGroups() {
    if (!tables().groups().empty()) return true;
    MessageRoutine& messages = services.messages;
    // Any answer but yes ends here, before the design is touched.
    if (messages.ReportMessage("No Load Groups Defined.  Create one?", boxYesNo) != answerYes) return false;
    resetDesign();
    if (addGroup()) return true;
    messages.ReportMessage("Something went wrong during add load process.", boxInformation);
    return false;
}

void LoadGroupsPage::activate() {
    // Tidying comes before the groups are read, so the page shows the tidied rows.
    tables().TidyLoadGroups();
    go(0);
}

void LoadGroupsPage::trussRead() {
    if (workspace.page() == PageButton::loads) activate();
}

bool LoadGroupsPage::draw(Canvas& canvas) {
    LoadPicture picture(canvas, engine.units, records);
    // Follows the order of the clicks, so the load clicked last is drawn last.
    for (const int line : clickedLines) picture.draw(loads[line]);
    return true;
}

std::string LoadGroupsPage::positionText() const {
    if (!group()) return services.texts.caption(textNoneDefined);
    return "Load Group # " + plain(group()->LoadGroup) + " of  " + plain(count());
}

const LoadGroupSummary* LoadGroupsPage::group() const {
    return groups.empty() ? nullptr : &groups[current];
}

std::string LoadGroupsPage::spacingText() const {
    return group() ? engine.units.lengthText(group()->LoadGroupOCSpacing) : "";
}

std::vector<std::string> LoadGroupsPage::spacings() const {
    const int system = engine.units.ListUnitSystem;
    // Each list system has its own column of texts; with any other setting the column is named by
    // the screen language.
    const char* column = system == imperialLists ? "UNIT_EGS"
                         : system == metricLists ? "UNIT_METRIC"
                                                 : ScreenLanguage;

    std::vector<std::string> texts;
    Rows row = services.texts.TextDB().readTable("SpacingsForCBO");
    for (const TableEntry& entry : offeredEntries(services.texts, "SpacingsForCBO")) {
        // The offered entries set the order, and each is looked up by its index; one without a row
        // is left out.
        if (row.find({std::pair<Text, Value>{"DIndex", entry.DIndex}})) texts.push_back(textOf(row[column]));
    }
    return texts;
}

std::vector<TableEntry> LoadGroupsPage::laminations() const {
    return offeredEntries(services.texts, "LaminationsForCBO");
}

std::string LoadGroupsPage::LoadDescription(int group, int loadNumber) const {
    // Reads from the tables and not from the page's own loads, so the group need not be the one
    // shown.
    for (const LoadGroupDetail& load : tables().loads(group)) {
        if (load.LoadNumber == loadNumber)
            return BuildLoadSummaryText(engine.units, records, load, SummaryBase::description);
    }
    return {};
}

std::string LoadGroupsPage::LoadUnitsText(int kind) const {
    // The namespace is needed because the member of the same name hides the free function.
    const std::string text = trelvapi::LoadUnitsText(engine.units, kind);
    return text == invalidEntry ? services.texts.caption(textUnknownUnit) : text;
}

bool LoadGroupsPage::enterSpacing(Text typed) {
    if (!group()) return true;
    const Converted length = engine.units.readLength(typed);
    if (length.refused()) return refuseLength(services, typed);
    double spacing = length.value;
    if (const std::string fault = ValidateSpacing(engine.units, typed).words; !fault.empty()) {
        refuse(services, fault);
        // Whatever the fault, the largest spacing replaces the entry, even one that was too small.
        // The entry then counts as accepted, so the result is true.
        spacing = services.texts.number(limitLargestSpacing);
    }
    change([&](LoadGroupSummary& group) { group.LoadGroupOCSpacing = spacing; });
    return true;
}

void LoadGroupsPage::enterComment(Text typed) {
    const std::string comment = typed.empty() ? positionText() : LimitTextLength(typed, longestComment);
    change([&](LoadGroupSummary& group) { group.LoadGroupComment = comment; });
}

void LoadGroupsPage::chooseLamination(int code) {
    change([&](LoadGroupSummary& group) { group.LoadGroupLaminationID = code; });
}

void LoadGroupsPage::enterQuantity(Text typed) {
    // The text is cut before it is read, so digits beyond the longest length do not count.
    const int quantity = trussQuantityOf(LimitTextLength(typed, longestQuantity));
    change([&](LoadGroupSummary& group) { group.LoadGroupTrussQuantity = quantity; });
}

void LoadGroupsPage::change(const std::function<void(LoadGroupSummary&)>& edit) {
    if (!group()) return;
    LoadGroupSummary edited = *group();
    edit(edited);
    // Without this test, leaving a box with its old value would cost the user the design.
    if (edited == *group()) return;
    resetDesign();
    tables().storeGroup(edited);
    // The copy is updated last, so it still matches the file if storing throws.
    groups[current] = edited;
}

// Call this before the loads change, so that no failure leaves a design beside loads that it was not made
// for.
void LoadGroupsPage::resetDesign() {
    // The status goes back without the question that editLoads asks by passing true, and the
    // answer is not used.
    ResetMemberStatusToNew(services, engine.job, records.identity, false);
    workspace.inputChanged();
}

void LoadGroupsPage::go(int position) {
    groups = tables().groups();
    // With three groups, position 7 becomes 2. With none, the upper bound is -1 and the result is
    // 0, which group() guards by testing for an empty list. std::clamp would not do, as its bounds
    // may not be reversed.
    current = std::max(0, std::min(position, count() - 1));
    FillLoadGrid();
}

void LoadGroupsPage::FillLoadGrid() {
    // The clicked lines are indexes into the loads, so they must not outlive the loads they were
    // made for.
    clickedLines.clear();
    grid.clear();
    loads = group() ? tables().loads(group()->LoadGroup) : std::vector<LoadGroupDetail>();
    for (const LoadGroupDetail& load : loads) {
        grid.push_back(
            {plain(load.LoadNumber), LookupListValue(services, LoadFields::type.table, load.LoadTypeID),
             BuildLoadSummaryText(engine.units, records, load, SummaryBase::gridLine), load.LoadComment});
    }
}

void LoadGroupsPage::clickLine(int line, Column column) {
    if (column > typeColumn || line < 0 || line >= std::ssize(loads)) return;
    // Clicking a line again moves it to the end: 0, 2 followed by a click on 0 gives 2, 0.
    std::erase(clickedLines, line);
    clickedLines.push_back(line);
}

// A new group takes its spacing and truss quantity from the boxes of the main form.
std::optional<int> LoadGroupsPage::addGroup() {
    const quenmar::cMDI& gMDI = engine.forms.gMDI;
    const double spacing = engine.units.readLength(gMDI.cboSpacing.Text()).value;
    return tables().AddLoadGroup(spacing, trussQuantityOf(gMDI.txtQuantity.Text()));
}

void LoadGroupsPage::showGroup(std::optional<int> number, TextId failure) {
    if (!number) {
        refuse(services, failure);
        return;
    }
    // The number has to be looked up in fresh rows, as the new group is not yet in the page's
    // copy. If it were not found, go would stop at the last group.
    groups = tables().groups();
    go(static_cast<int>(std::ranges::find(groups, *number, &LoadGroupSummary::LoadGroup) - groups.begin()));
}

void LoadGroupsPage::add() {
    resetDesign();
    showGroup(addGroup(), textGroupNotAdded);
}

void LoadGroupsPage::copy() {
    resetDesign();
    if (group()) showGroup(tables().CopyLoadGroup(group()->LoadGroup), textGroupNotCopied);
}

void LoadGroupsPage::remove() {
    resetDesign();
    if (!group() || !confirmDeletion()) return;
    const auto deleted = [&] {
        tables().DeleteLoadGroup(group()->LoadGroup);
        go(0);
    };
    // Rereading is trapped along with the deletion, so an Error from either brings up the same
    // message.
    trapped(services, deleted, [&](const Error&) { refuse(services, textGroupNotDeleted); });
}

bool LoadGroupsPage::confirmDeletion() {
    quenmar::cfrmMessage& question = engine.forms.gfrmMessage;
    question.sFormCaption = services.texts.caption(textDeleteGroup);
    question.sPrompt(services.texts.caption(textReallyDelete));
    question.nCheckBoxVisible = false;
    // Cleared first, so the button of an earlier question cannot pass for an answer to this one.
    question.nButtonPushed = 0;
    question.Show();
    return question.nButtonPushed == answerYes;
}

void LoadGroupsPage::editLoads(const std::function<void(LoadEditor&)>& show) {
    // Must be read before the reset on the next line, which would hide that there was a design.
    const bool wasDesigned = MemberStatus(engine.job, keysOf(records.identity)) > DesignStatus::notDesigned;
    if (!ResetMemberStatusToNew(services, engine.job, records.identity, true)) return;
    if (wasDesigned) workspace.inputChanged();
    if (!group()) add();
    // Adding can fail, so the group is tested again before the editor needs its number.
    if (!group()) return;

    tables().TidyLoadGroups();
    bool changed = false;
    {
        LoadEditor editor(engine, group()->LoadGroup);
        show(editor);
        // Closing is what reports whether loads changed; an Error from it is told to the user, and
        // the answer of the refusal stands in for the result.
        changed = trapped(
            services, [&] { return editor.close(); },
            [&](const Error&) { return refuse(services, textLoadNotStored, boxOK); });
    }
    if (changed) workspace.inputChanged();
    // Runs whether or not closing succeeded, so the lines again show the loads as the file has
    // them.
    FillLoadGrid();
}

}  // namespace trelvapi
