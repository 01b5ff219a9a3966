/*
 * Shows the use and kind of the member as two groups of picture buttons, with the comments below,
 * and turns clicks into edits. A newly checked button goes through run() to the window, which
 * finishes the open entry, runs the edit and shows the page anew. display() then sets the buttons
 * from the record, with the groups' signals blocked so that showing a member does not edit it. The
 * families are made once in the constructor; later only their texts, visibility and widths change.
 */
#include "MemberPage.h"

#include "PictureButton.h"
#include "member/editing/KindEdits.h"
#include "member/editing/Notes.h"
#include "member/editing/ProjectEdits.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

using enum Kind;

constexpr int floorButton = 0, roofButton = 1;
constexpr int noteLines = 6, commentCharacters = 40;

PictureButton* optionButton(QButtonGroup& group, int number, const char* caption, const QIcon& picture) {
    // The number is both the id in the group and part of the object name. For a kind it is the
    // value of the enum, which the listener casts back.
    auto* button = new PictureButton(QString("optInput(%1)").arg(number));
    button->setText(caption);
    button->setIcon(picture);
    button->setCheckable(true);
    group.addButton(button, number);
    return button;
}

// The other kinds are named by their heading.
const char* captionOf(Kind kind) {
    if (kind == taperedJoist) return "Tapered I joist";
    return kind == parallelTruss  ? "Parallel"
           : kind == taperedTruss ? "Tapered"
           : kind == pitchedTruss ? "Pitched"
                                  : "";
}

// A tapered joist cannot be chosen: its button only tells that the member is one.
bool isShown(Kind kind, Editing member) {
    // The member's own kind comes first, so its button is shown even where the inputs no longer
    // offer that kind.
    if (kind == kindOf(member)) return true;
    if (kind == residentialJoist) return inputsOf(member).ResidentialKind;
    return ProfileCode(kind) == parallelProfile || (isOpenWeb(kind) && inputsOf(member).SlopedKinds);
}

// The chosen button has the focus for all of them: a blank must not choose the one that was clicked last, for
// another member perhaps.
void showChosen(QButtonGroup& group, int number) {
    // Without the blocker setChecked() would emit idToggled, and merely showing a member would run
    // a command.
    const QSignalBlocker quiet(group);
    QAbstractButton* const chosen = group.button(number);
    chosen->setChecked(true);
    // The proxy left from an earlier choice has to go first. Otherwise this button and the
    // formerly chosen one would point at each other.
    chosen->setFocusProxy(nullptr);
    for (QAbstractButton* button : group.buttons())
        if (button != chosen) button->setFocusProxy(chosen);
}

}  // namespace

MemberPage::MemberPage(PageWindow& owner)
    : Page(owner), comments("txtInput(8)", longestComments), aboutKind(note("", "lblInput(25)", noteLines)) {
    comments.selectsOnClick = false;
    comments.onEntered(editing(enterComments));
    connect(&uses, &QButtonGroup::idToggled, this, [this](int number, bool chosen) {
        // A click toggles two buttons, the one left and the one chosen. Only the latter may run a
        // change.
        if (chosen) run(number == floorButton ? chooseFloor : chooseRoof);
    });
    connect(&kinds, &QButtonGroup::idToggled, this, [this](int number, bool chosen) {
        if (chosen) run([number](Editing member) { chooseKind(member, static_cast<Kind>(number)); });
    });

    // The order of these calls is the order of the columns, from 0 on.
    addFamily("lblInput(22)", {joist, taperedJoist});
    addFamily("lblInput(26)", {residentialJoist});
    addFamily("lblInput(23)", {beam});
    addFamily("lblInput(24)", {parallelTruss, taperedTruss, pitchedTruss});
    auto* use =
        new Section("Use", row({optionButton(uses, floorButton, "Floor", platform::picture("projectFloor")),
                                optionButton(uses, roofButton, "Roof", platform::picture("projectRoof"))}));
    auto* remarks = new Field("Member Comments", comments, commentCharacters);
    QLayout* underKinds = row({Piece(aboutKind, 1), Piece(remarks, 0, Qt::AlignTop)});
    familyGrid->setSpacing(underKinds->spacing());
    familyGrid->setRowStretch(1, 1);
    auto* kind = new Section("Member Type", column({Piece(familyGrid, 1), underKinds}));
    fill(*this, column({Piece(use, 2), Piece(kind, 3)}));
}

// A click that is refused or cancelled is taken back when the page shows itself anew.
void MemberPage::run(const std::function<void(Editing)>& change) {
    // PageWindow::run() shows the page anew once it has started the command, but returns before
    // that when the open entry is refused. Without this display() the clicked button would then
    // stay checked.
    if (!owner.run([&] { edit(change); })) display();
}

void MemberPage::addFamily(const char* headingName, std::vector<Kind> members) {
    QLabel* title = label("", headingName);
    title->setWordWrap(true);
    title->setAlignment(Qt::AlignHCenter | Qt::AlignBottom);
    // An ignored width lets the column decide how wide the heading is; the text wraps within it
    // and its height follows.
    QSizePolicy policy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);  // the tallest heading makes room for itself
    title->setSizePolicy(policy);

    QHBoxLayout* buttons = row({});
    for (const Kind kind : members)
        buttons->addWidget(optionButton(kinds, static_cast<int>(kind), captionOf(kind), pictureOf(kind)));
    auto* place = new QWidget;
    place->setLayout(buttons);
    // Taken before the family is added, so the first one gets column 0.
    const int column = static_cast<int>(families.size());
    familyGrid->addWidget(title, 0, column);
    familyGrid->addWidget(place, 1, column);
    families.push_back({column, std::move(members), title, place});
}

void MemberPage::showFamily(const Family& family) {
    // The first kind stands for its whole family here, so kinds with different headings must not
    // share one.
    const std::string title =
        kindHeading(workspace.services().texts, family.kinds.front(), CurrentDesignMethod(member()));
    setText(*family.heading, title);
    int buttons = 0;
    for (const Kind kind : family.kinds) {
        QAbstractButton& button = *kinds.button(static_cast<int>(kind));
        // A caption such as "Parallel" says too little by itself, so the accessible name has the
        // heading before it.
        button.setAccessibleName(platform::qtText(title + " " + captionOf(kind)));
        button.setVisible(isShown(kind, member()));
        // isHidden() tells what was set on the button itself. isVisible() would be false for all
        // of them as long as the page is not on the screen.
        buttons += !button.isHidden();
    }
    family.heading->setVisible(buttons > 0);
    family.buttons->setVisible(buttons > 0);
    // Columns grow with their buttons: a family showing three gets three times the stretch of one
    // showing a single button, and an empty one gets none.
    familyGrid->setColumnStretch(family.column, buttons);
}

void MemberPage::display() {
    const Kind kind = kindOf(member());
    showChosen(uses, IsFloorUse(record()) ? floorButton : roofButton);
    showChosen(kinds, static_cast<int>(kind));
    for (const Family& family : families) showFamily(family);
    setText(*aboutKind, kindNote(workspace.services().texts, kind));
    comments.display(record().AppDesc);
}

}  // namespace selvara
