/*
 * Builds a page of tabs above a diagram: the first tab holds the loads of the application, the
 * others one grid each, as gridTabs lists them. Entries become edits of the member, and display()
 * brings the boxes, grids, notes and diagram back in line with the record. The notes are made in
 * the constructor's initialisers, because applicationTab() already lays two of them out.
 */
#include "LoadsPage.h"

#include "EntryControls.h"
#include "LoadsModel.h"
#include "member/editing/LoadNotes.h"
#include "member/editing/MemberKind.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

enum Caption {
    textOccupancy = 4111,
    textRoaming = 4115,
    textConcentrated = 4126,
    textPartition = 4138,
    // Names without a number count on from the one before: textDead is 4139 and textLive 4140.
    textDead,
    textLive,
};

constexpr int applicationTopic = 1059;
constexpr int occupancyCharacters = 34, helpLines = 7;
constexpr int longEntry = 30, shortEntry = 6;  // characters

// The tabs that follow the one of the application.
struct GridTab {
    LoadGrid Grid;
    const char* Caption;
    RowsPaneNumbers Numbers;
    int HelpTopic;
};
// The order is that of the tabs. Tab 0 is the application's, so entry i belongs to tab i + 1 and
// to grids[i]; the constructor and helpTopic() both rely on this.
constexpr GridTab gridTabs[] = {
    {LoadGrid::uniform, "&Uniform", {0, 0, 1, 8}, 1017},
    {LoadGrid::point, "P&oint", {1, 2, 3, 9}, 1008},
    {LoadGrid::tapered, "&Tapered", {2, 4, 5, 10}, 1015},
};

}  // namespace

LoadsPage::LoadsPage(PageWindow& owner)
    : Page(owner),
      concentratedNote(
          note("The concentrated load is a check of its own, with the dead load alone.", "lblInput(30)")),
      helpNote(note({}, "lblInput(12)", helpLines)),
      assumptions(note({}, "lblInput(33)")),
      diagram(workspace) {
    tabs.addPage("Applicatio&n", applicationTab());
    for (const GridTab& tab : gridTabs) {
        grids.push_back(new RowsPane(owner, std::make_unique<LoadsModel>(workspace, tab.Grid), tab.Numbers));
        tabs.addPage(tab.Caption, new Section({}, column({grids.back()})));
    }
    assumptions->setWordWrap(false);
    assumptions->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    grids.front()->placeBesideButtons(*assumptions);
    // One label serves all the grids and moves to the pane of the tab that was picked. On tab 0
    // there is no such pane, and the label stays where it was.
    tabs.onChanged([this] {
        if (tabs.current() > 0) grids[tabs.current() - 1]->placeBesideButtons(*assumptions);
        display();
    });

    diagramFrame = new Section("Load Diagram", column({&diagram}));
    diagramFrame->heading->setObjectName("fraInput(10)");
    halves = column({&tabs, diagramFrame});
    fill(*this, halves);
}

QWidget* LoadsPage::applicationTab() {
    QLayout* fields = column({
        occupancyField(),
        row({loadField(live, textLive, longEntry), loadField(dead, textDead, longEntry),
             loadField(partition, textPartition, shortEntry), concentratedField(),
             loadField(roaming, textRoaming, shortEntry), stretch}),
        concentratedNote,
        stretch,
    });
    return new Section({}, row({{fields, 1}, {helpNote, 1}}));
}

Field* LoadsPage::occupancyField() {
    occupancy.onPicked([this](const InputCombo::Item& item) {
        edit([&](Editing member) { chooseOccupancy(member, item.data); });
    });
    occupancy.setMaxVisibleItems(20);
    explain(occupancy, [] { return occupancyHelp; });
    return new Field(text(textOccupancy), occupancy, occupancyCharacters);
}

Field* LoadsPage::loadField(LoadBox& field, int caption, int characters) {
    field.box.limitTyping(characters);
    field.box.filterKeys(numberKeys(Sign::any));
    field.box.onEntered(editing(enterAppLoad, field.load));
    explain(field.box, [this, load = field.load] { return loadHelp(member(), load); });
    alignRight(field.box);
    return new Field(text(caption), field.box, loadCharacters);
}

Field* LoadsPage::concentratedField() {
    concentrated.filterKeys(decimalKeys(Sign::any));
    concentrated.onEntered(editing(enterConcentratedLoad));
    explain(concentrated, [] { return concentratedLoadHelp; });
    alignRight(concentrated);
    return new Field(text(textConcentrated), concentrated, loadCharacters);
}

void LoadsPage::explain(platform::TypedEntry& control, std::function<std::string()> help) {
    // The help is asked for at each focus rather than once, so that it can fit the member of that
    // moment. Losing the focus empties the note.
    control.onFocus([this, help = std::move(help)](bool hasIt) { setText(*helpNote, hasIt ? help() : ""); });
}

int LoadsPage::helpTopic() const {
    return tabs.current() == 0 ? applicationTopic : gridTabs[tabs.current() - 1].HelpTopic;
}

void LoadsPage::display() {
    displayApplication();
    for (RowsPane* grid : grids) grid->display();
    setText(*assumptions, loadAssumptions(member()));
    // An empty label is hidden.
    assumptions->setHidden(assumptions->text().isEmpty());

    const bool graphs = diagram.showsGraphs();
    setText(*diagramFrame->heading, SlopeNote(member(), graphs ? LoadPicture::graphs : LoadPicture::loads));
    // With graphs the tabs get 1 part in 5 of the height and the diagram 4; with the loads alone
    // they get 3 in 7.
    halves->setStretchFactor(&tabs, graphs ? 1 : 3);
    halves->setStretchFactor(diagramFrame, 4);
    diagram.display();
}

void LoadsPage::displayApplication() {
    showChoices(occupancy, occupancyChoices(member()));
    for (LoadBox* field : {&live, &dead, &partition, &roaming})
        field->box.display(platform::plain(appLoadOf(record(), field->load)));
    showChoices(concentrated, concentratedLoadChoices(member()));

    const KindInputs inputs = inputsOf(member());
    // The parent is hidden and not just the box, so that the caption goes with it. This changes
    // only what is seen: the value stays in the record.
    partition.box.parentWidget()->setVisible(inputs.FloorLoads);
    concentrated.parentWidget()->setVisible(inputs.FloorLoads);
    concentratedNote->setVisible(inputs.FloorLoads);
    roaming.box.parentWidget()->setVisible(inputs.RoamingLoad);
}

}  // namespace selvara
