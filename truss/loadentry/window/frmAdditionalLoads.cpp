/*
 * Builds the editor window for the loads of one group and keeps it in step with the LoadEditor,
 * which holds the data and the rules. The functions that make a control connect its input to the
 * editor and add to displays a step that fills or shows it. display() runs these steps in the
 * order they were added and then redraws the picture. The layout of the current load's type
 * decides which controls are visible, so a new type changes the window without rebuilding it. Wind
 * screens and other loads share the common boxes and have a page each for the rest.
 */
#include "frmAdditionalLoads.h"

#include <QStackedWidget>

#include "frmRightGrid.h"
#include "platform/qt/Pictures.h"
#include "truss/workspace/window/BoxKeys.h"
#include "truss/workspace/window/RowBar.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textKindOfLoad{3001}, textPlacement{3003};
constexpr TextId textReferenceEnd{3005}, textReferencePoint{3006};
constexpr TextId textClass{3008}, textAngle{3011}, textComment{3014}, textChord{3183};
constexpr TextId textSideView{3184}, tipSideView{3275};
constexpr TextId textEndView{3185}, tipEndView{3277};
constexpr TextId textSlottedBrace{3191};
constexpr TextId textBottomPin{3192}, tipBottomPin{3266};
constexpr TextId textScreenHeight{3193}, textPressure{3194}, textCentreLine{3195};
constexpr TextId textPostSpacing{3196}, textPostWeight{3197}, textScreenWeight{3198};
constexpr TextId textAdd{3240}, tipAdd{3283};
constexpr TextId textDelete{3241}, tipDelete{3284};
constexpr TextId textCopy{3242}, tipCopy{3285};
constexpr TextId textOK{3245}, tipOK{3286};
constexpr TextId textCancel{3246}, tipCancel{3287};
constexpr TextId textRedraw{3248}, tipRedraw{3291};
constexpr TextId tipComment{3265}, tipScreenComment{3273}, tipGroup{3289};
constexpr TextId tipLocateStart{3293}, tipLocateEnd{3294};

constexpr int longestMagnitude = 8, longestAngle = 5;  // characters
constexpr int boxWidth = 11, pictureLines = 11;

// The pictures by their numbers, from 1.
constexpr const char* placementPictures[] = {
    "load-at-position",     "load-at-panel-points",   "load-on-header", "load-on-inverted-clip",
    "load-down-left",       "load-down-right",        "load-up-left",   "load-up-right",
    "load-centred",         "load-right-side",        "load-left-side", "load-both-sides",
    "load-bottom-one-side", "load-bottom-both-sides", "load-no-view"};

// The layout gives the number of locations: none for a load along the chord end, one for a
// concentrated load, two for a roaming one. These tests share one signature so that onlyFor() can
// take any of them.
bool hasStart(const LoadLayout& layout) {
    return layout.locations > 0;
}
bool hasEnd(const LoadLayout& layout) {
    return layout.locations > 1;
}
bool hasEndMagnitudes(const LoadLayout& layout) {
    return layout.endMagnitudes;
}
bool hasAngle(const LoadLayout& layout) {
    return layout.angle;
}
bool hasChord(const LoadLayout& layout) {
    return layout.chordShown;
}
bool isDistributed(const LoadLayout& layout) {
    return layout.distributed;
}
bool isScreen(const LoadLayout& layout) {
    return layout.screen;
}

QWidget* named(const QString& name, QWidget* control) {
    control->setObjectName(name);
    return control;
}

// Hides a control that works, but that no user sees.
void hideIn(QWidget& window, QWidget* control) {
    // The control joins no layout, so it needs the window as its parent to be owned and deleted
    // with it.
    control->setParent(&window);
    control->hide();
}

QLayout* under(QWidget* caption, QLayout* controls) {
    QVBoxLayout* both = column({caption, controls});
    both->setSpacing(both->spacing() / 4);
    return both;
}

}  // namespace

frmAdditionalLoads::frmAdditionalLoads(Services& services, LoadEditor& editor, QWidget* parent)
    : Dialog(services, "frmAdditionalLoads", LoadEditor::caption, parent), editor(editor) {
    // Cancel is hidden as well, which leaves OK as the visible way out; Escape still closes the
    // window.
    setWindowFlag(Qt::WindowCloseButtonHint, false);
    Picture1 = new FittedPicture("Picture1", services,
                                 [&editor](Canvas& canvas) { editor.AdditionalLoadsPictureDraw(canvas); });
    Picture1->setFocusPolicy(Qt::NoFocus);
    Picture1->setMinimumHeight(pictureLines * fontMetrics().height());

    auto* values = new QStackedWidget;
    // The order matters: the screen flag is used as the page number, false for 0 and true for 1.
    values->addWidget(makeLoading());
    values->addWidget(makeWindScreen());
    displays.push_back([&editor, values] { values->setCurrentIndex(editor.layout().screen); });

    QLayout* inputs = column({makeLoadType(), makeCommon(), values});
    fill(*this, column({Picture1, row({{inputs, 1}, makePlacement()}), makeCommands()}));
    // The window keeps to the size its contents ask for, and the user cannot stretch it.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

void frmAdditionalLoads::display() {
    for (const auto& displayControl : displays) displayControl();
    Picture1->redraw();
}

QWidget* frmAdditionalLoads::makeLoadType() {
    QLayout* choices = row({list(LoadFields::type), onlyFor(isDistributed, list(LoadFields::addReplace)),
                            stretch, command("cmdGraphicsRefresh", textRedraw, tipRedraw, [] {})});
    return named("fraChangeLoadType", new Section(text(textKindOfLoad), choices));
}

QWidget* frmAdditionalLoads::makeCommon() {
    InputCombo* referenceEnd = list(LoadFields::referenceEnd);
    QLayout* reference =
        row({new Field(text(textReferenceEnd), *referenceEnd),
             onlyFor(hasStart, new Field(text(textReferencePoint), *list(LoadFields::referencePoint)))});

    EditBox* start = box(LoadFields::start);
    QLayout* locations = under(
        onlyFor(hasStart, changingLabel("lblLocation", &LoadLayout::locationCaption)),
        row({onlyFor(hasStart, start), onlyFor(hasStart, locateButton(1, LoadFields::start, tipLocateStart)),
             onlyFor(hasEnd, box(LoadFields::end)),
             onlyFor(hasEnd, locateButton(2, LoadFields::end, tipLocateEnd)), stretch}));
    // The reference end can be chosen just where the type has no start location, as for a load
    // along the chord end. The tip is set here too, since the layout carries its own tip for the
    // start box.
    displays.push_back([this, referenceEnd, start] {
        referenceEnd->setEnabled(!hasStart(editor.layout()));
        tip(*start, editor.layout().startTip);
    });

    QCheckBox* bottomPin = flagBox("chkBtmPinFlag", textBottomPin, &LoadGroupDetail::WsBottomPinFlag);
    tip(*bottomPin, tipBottomPin);
    hideIn(*this, flagBox("chkSlottedBraceFlag", textSlottedBrace, &LoadGroupDetail::SlottedBraceFlag));
    auto* comment = new Field(text(textComment) + ":",
                              *commentBox("txtLoadComment", LoadEditor::longestComment, tipComment));

    QLayout* content = column({row({reference, {comment, 1}}),
                               row({locations, {onlyFor(isScreen, bottomPin), 0, Qt::AlignBottom}})});
    return named("FraCommon", new Section("Common elements.", content));
}

QWidget* frmAdditionalLoads::makeLoading() {
    // Live and dead load have the same shape: a start box, and an end box that only types with end
    // magnitudes show.
    const auto magnitudes = [this](QLabel* caption, const LoadField& start, const LoadField& end) {
        return under(caption, row({box(start), onlyFor(hasEndMagnitudes, box(end)), stretch}));
    };
    QLayout* choices = row(
        {onlyFor(hasChord, new Field(text(textChord), *list(LoadFields::chord), 17)),
         under(label(text(textClass), "lblClassAndUnits"), row({list(LoadFields::loadClass), unitsChoice()})),
         stretch});
    QLayout* values = row({magnitudes(changingLabel("lblLive", &LoadLayout::liveCaption),
                                      LoadFields::startLive, LoadFields::endLive),
                           magnitudes(changingLabel("lblDead", &LoadLayout::deadCaption),
                                      LoadFields::startDead, LoadFields::endDead),
                           onlyFor(hasAngle, new Field(text(textAngle), *box(LoadFields::slope))), stretch});
    return named("fraGeneric", new Section("Loading", column({choices, values, stretch})));
}

QWidget* frmAdditionalLoads::makeWindScreen() {
    hideIn(*this, box(LoadFields::oppositePressure));
    auto* grid = new QGridLayout;
    grid->addWidget(screenField(textScreenHeight, LoadFields::screenHeight), 0, 0);
    grid->addWidget(screenField(textCentreLine, LoadFields::centreLine), 0, 1);
    grid->addWidget(screenField(textPressure, LoadFields::pressure, "lblWSPressureUnits"), 0, 2);
    grid->addWidget(label("<--(-) (+)-->", "lblWindDirection"), 0, 3, Qt::AlignBottom);
    grid->addWidget(screenField(textPostSpacing, LoadFields::postSpacing), 1, 0);
    grid->addWidget(screenField(textPostWeight, LoadFields::postWeight, "lblWSPostWeightUnits"), 1, 1);
    grid->addWidget(screenField(textScreenWeight, LoadFields::screenWeight, "lblWSScreenWeightUnits"), 1, 2);
    EditBox* comment = commentBox("txtWSComment", LoadEditor::longestScreenComment, tipScreenComment);
    grid->addWidget(new Field(text(textComment) + ":", *comment), 1, 3);
    grid->setRowStretch(2, 1);
    return named("fraWindScreen", new Section("Wind Screen", grid));
}

QWidget* frmAdditionalLoads::makePlacement() {
    // Makes one of the two placement pictures. The editor gives a number from 1, so 5 shows
    // load-down-left at index 4; a number outside 1 to 15 would read outside the array.
    const auto view = [this](const QString& name, TextId tipText, int (LoadEditor::*number)() const) {
        auto* shown = new PictureLabel(placementPictures[0]);
        tip(*shown, tipText);
        displays.push_back(
            [this, shown, number] { shown->display(placementPictures[(editor.*number)() - 1]); });
        return named(name, shown);
    };
    QLayout* views = column({new Field(text(textSideView), *list(LoadFields::sideView), 38),
                             {view("picSideView", tipSideView, &LoadEditor::sidePicture), 1},
                             new Field(text(textEndView), *list(LoadFields::endView), 38),
                             {view("picEndView", tipEndView, &LoadEditor::endPicture), 1}});
    return named("fraLoadPlacement", new Section(text(textPlacement), views));
}

QLayout* frmAdditionalLoads::makeCommands() {
    // The place is looked up in groups() when the user chooses, so the entries below must keep the
    // same order.
    InputCombo* groups =
        choice("dbLoadGroup", [this](int place) { editor.chooseGroup(editor.groups()[place].LoadGroup); });
    tip(*groups, tipGroup);
    hideIn(*this, groups);
    QPushButton* cancel = cancelButton("cmdCancel", text(textCancel));
    tip(*cancel, tipCancel);
    hideIn(*this, cancel);

    QLayout* edits = row({command("cmdAddLoad", textAdd, tipAdd, [this] { editor.add(); }),
                          command("cmdCopyLoad", textCopy, tipCopy, [this] { editor.copy(); }),
                          command("cmdDeleteLoad", textDelete, tipDelete, [this] { editor.remove(); })});
    auto* bar = new RowBar("datLoadNavi", *this, [this](int position) { editor.go(position); });
    // The bar and the group list are filled together and anew each time, as adding, copying or
    // deleting changes the position and the count.
    displays.push_back([this, bar, groups] {
        bar->display(editor.ShowLoadPosition(), editor.position(), editor.count());
        std::vector<TableEntry> entries;
        for (const LoadGroupSummary& group : editor.groups())
            entries.push_back({.DIndex = group.LoadGroup, .Text = group.LoadGroupComment});
        displayEntries(*groups, entries, editor.group());
    });
    return row({edits, stretch, bar, stretch, command("cmdOK", textOK, tipOK, [this] { accept(); })});
}

// Makes a text box for one field. The field is copied into the lambdas, which outlive this call.
// Success is reported even for refused text, so the box then shows the stored value again.
EditBox* frmAdditionalLoads::box(const LoadField& field) {
    EditBox* made = textBox(field.name, [this, field](Text typed) {
        editor.enter(field, typed);
        return true;
    });
    // Locations and screen values get no key filter, since a length may be typed with its units,
    // as in 2 ft. The magnitude boxes let a space and a slash through, so that 5 3/8 arrives whole
    // and is refused instead of turning into 538.
    if (field.kind != LoadField::location && field.kind != LoadField::screenValue) {
        const bool isAngle = field.kind == LoadField::angle;
        // Without its comma "7,5" would be 75, and the check refuses "5 3/8".
        made->filterKeys(numberKeys(services, isAngle ? "" : "-, /"));
        made->limitTyping(isAngle ? longestAngle : longestMagnitude);
    }
    fitWidth(*made, boxWidth);
    alignRight(*made);
    tip(*made, field.tip);
    displays.push_back([this, made, field] { made->display(editor.text(field)); });
    return made;
}

// Makes a drop-down list for one code of the load. The entries are fetched anew for each display
// and each choice, so they can follow the current load. The place chosen is turned into the
// entry's DIndex, and list.code points to the member that holds the current one.
InputCombo* frmAdditionalLoads::list(const LoadList& list) {
    InputCombo* made = choice(
        list.name, [this, list](int place) { editor.choose(list, editor.entries(list)[place].DIndex); });
    made->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    if (list.tip) tip(*made, *list.tip);
    displays.push_back(
        [this, made, list] { displayEntries(*made, editor.entries(list), editor.load().*list.code); });
    return made;
}

// Both comment boxes, the common one and that of the wind screen, edit the same LoadComment and
// differ in the length they allow.
EditBox* frmAdditionalLoads::commentBox(const QString& name, int longest, TextId tipText) {
    EditBox* made = textBox(name, [this](Text typed) {
        editor.enterComment(typed);
        return true;
    });
    made->limitTyping(longest);
    tip(*made, tipText);
    displays.push_back([this, made] { made->display(editor.load().LoadComment); });
    return made;
}

QCheckBox* frmAdditionalLoads::flagBox(const QString& name, TextId caption, bool LoadGroupDetail::*flag) {
    QCheckBox* made = checkBox(name, text(caption), [this, flag](bool on) { editor.setFlag(flag, on); });
    displays.push_back([this, made, flag] { made->setChecked(editor.load().*flag); });
    return made;
}

// Each press starts from a new reference for the current load. The window works on that local
// object, so cancelling it leaves the load untouched; a transfer hands the found location to the
// field.
QPushButton* frmAdditionalLoads::locateButton(int number, const LoadField& location, TextId tipText) {
    QPushButton* made = command(QString("cmdLoc(%1)").arg(number), "Right Grid", [this, location] {
        RightGridReference reference = editor.rightGrid();
        if (frmRightGrid(services, reference, this).showModal()) editor.place(location, reference.location());
    });
    tip(*made, tipText);
    return made;
}

// Where there is no choice, the units are still named.
QLayout* frmAdditionalLoads::unitsChoice() {
    // The list must be made before the step below is added, because that step copies the list's
    // current text, which the list's own step has to set first.
    InputCombo* choices = list(LoadFields::units);
    QLabel* onlyOne = label("", "lblLoadUnits");
    displays.push_back([this, choices, onlyOne] {
        const std::optional<Codes>& allowed = editor.layout().units;
        // A range of codes with first equal to last, or no range at all, leaves nothing to choose.
        const bool hasChoice = allowed && allowed->first < allowed->last;
        choices->setVisible(hasChoice);
        onlyOne->setVisible(!hasChoice);
        onlyOne->setText(choices->currentText());
    });
    return row({choices, onlyOne});
}

// The units text is read once, as the window is built, and stays the same for each load shown.
QWidget* frmAdditionalLoads::screenField(TextId caption, const LoadField& field, const QString& unitsName) {
    auto* whole = new QWidget;
    whole->setLayout(
        under(label(text(caption)), row({box(field), label(editor.unitsText(field), unitsName), stretch})));
    return whole;
}

// The caption is looked up in the layout at each display, so one label suits different types; the
// pointer to member says which caption to take.
QLabel* frmAdditionalLoads::changingLabel(const QString& name, TextId LoadLayout::*caption) {
    QLabel* made = label("", name);
    displays.push_back([this, made, caption] { setText(*made, text(editor.layout().*caption)); });
    return made;
}

QWidget* frmAdditionalLoads::onlyFor(bool (*test)(const LoadLayout&), QWidget* control) {
    // A hidden control keeps its room, so the other boxes do not move when the type changes.
    keepRoomWhenHidden(*control);
    displays.push_back([this, control, test] { control->setVisible(test(editor.layout())); });
    return control;
}

}  // namespace trelvapi
