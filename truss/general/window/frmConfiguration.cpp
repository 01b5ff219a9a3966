/*
 * Shows the support of one end in a dialog and leaves the decisions to rules, a SupportChoice.
 * Each control hands its entry to rules, and display reads lists, switches and skew back from
 * there before it redraws the picture. OK closes the window when rules.confirm() accepts the
 * choice. The control names, such as cbo0, also tie the boxes to the table of tips, so both must
 * be changed together.
 */
#include "frmConfiguration.h"

#include "truss/workspace/window/BoxKeys.h"

namespace trelvapi {

using namespace platform;
using Choices = SupportChoice::Choices;

namespace {

// The first entry is for the end numbered 1, the second for the end numbered 2.
constexpr TextId titlesOnTop[] = {TextId{9001}, TextId{9003}},
                 titlesOnBottom[] = {TextId{9002}, TextId{9004}};
constexpr TextId textVerticalWeb{9005}, textDoublePins{9006}, textAtSupport{9007}, textRequired{9009};
constexpr TextId textOK{9011}, textCancel{9012}, textSkewNote{9014}, textReinforcement{9015},
    textTreated{9016};
constexpr TextId textPinLocation{9017}, textMinimumBearing{9018}, textSkewAngle{1020};

struct Tip {
    const char* control;
    TextId left, right;
};
// Each name must be that of a control made in choices(), because the constructor looks the
// controls up by these names.
constexpr Tip tips[] = {
    // clang-format off
    {"txt1", TextId{1279}, TextId{1279}},
    {"cbo0", TextId{9251}, TextId{9252}},
    {"cbo1", TextId{9253}, TextId{9254}},
    {"cbo2", TextId{9259}, TextId{9260}},
    {"chk0", TextId{9255}, TextId{9257}},
    {"chk1", TextId{9261}, TextId{9262}},
    {"chk2", TextId{9267}, TextId{9268}},
    {"chk3", TextId{9269}, TextId{9269}},
    // clang-format on
};

// Runs while the Dialog base is being built, when rules does not exist yet. It therefore takes the
// bearing location from the records and not from rules.bearsOnTop().
std::string titleOf(const TrussWorkspace& workspace, End end) {
    const bool onTop = bearsOnTopChord(workspace.records.input.BearingLocation, end);
    return workspace.services.texts.caption((onTop ? titlesOnTop : titlesOnBottom)[numberOf(end) - 1]);
}

}  // namespace

frmConfiguration::frmConfiguration(TrussWorkspace& workspace, End end, QWidget* parent)
    : Dialog(workspace.services, "frmConfiguration", titleOf(workspace, end), parent), rules(workspace, end) {
    QLayout* inputs = choices();
    pic = new FittedPicture("pic", services, [this](Canvas& canvas) { rules.DrawSupportDetail(canvas); });
    // Measured in lines of text so that the picture grows with the font: at a line height of 16
    // pixels the minimum is 384 by 288.
    pic->setMinimumSize(QSize(24, 18) * fontMetrics().height());
    skewNote = note(text(textSkewNote), "txtNote");
    keepRoomWhenHidden(*skewNote);
    // When confirm refuses, the window stays open with the choices as they are, so that they can
    // be corrected.
    QPushButton* ok = command("cmd0", text(textOK), [this] {
        if (rules.confirm()) accept();
    });
    fill(*this, column({{row({inputs, {column({{pic, 1}, skewNote}), 1}}), 1},
                        row({stretch, ok, cancelButton("cmd1", text(textCancel))})}));
    // The controls must be in the window by now, since findChild searches among its children.
    for (const Tip& each : tips)
        tip(*findChild<QWidget*>(each.control), end == End::left ? each.left : each.right);
}

// Keeps the box together with its member pointer, so that the listener and display work on the
// same switch.
QWidget* frmConfiguration::switchBox(const QString& name, TextId caption, Switch which) {
    QCheckBox* box = checkBox(name, text(caption), [this, which](bool ticked) { rules.tick(which, ticked); });
    switches.emplace_back(box, which);
    return box;
}

QLayout* frmConfiguration::choices() {
    bearingType = choice("cbo0", [this](int place) { rules.chooseBearingType(place); });
    clip = choice("cbo2", [this](int place) { rules.chooseClip(place); });
    clip->setMinimumContentsLength(28);
    // With this policy the width follows the 28 characters set above and not the longest clip, so
    // a refilled list does not change the width of the window.
    clip->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    skew = textBox(
        "txt1", [this](Text typed) { return rules.enterSkew(typed); }, numberKeys(services, "-"));
    skew->limitTyping(6);
    reinforcement = choice("cbo1", [this](int place) { rules.chooseReinforcement(place); });

    auto* bearing =
        new Section("Bearing", column({bearingType, clip, new Field(text(textSkewAngle), *skew, 8)}));
    auto* reinforced = new Section(
        text(textReinforcement), column({reinforcement, switchBox("chk2", textTreated, &Choices::treated)}));
    verticalWebCard =
        new Section(text(textVerticalWeb), column({switchBox("chk0", textAtSupport, &Choices::verticalWeb)}));
    auto* pins =
        new Section(text(textDoublePins), column({switchBox("chk1", textRequired, &Choices::doublePins)}));
    auto* location = new Section(text(textPinLocation),
                                 column({switchBox("chk3", textMinimumBearing, &Choices::minimumBearing)}));
    return column({bearing, reinforced, row({verticalWebCard, pins}), location, stretch});
}

// Copies the whole state each time, since one choice can change other controls, as a clip that
// takes no skew does.
void frmConfiguration::display() {
    const Choices& chosen = rules.choices();
    displayList(*bearingType, chosen.bearingType);
    bearingType->setEnabled(chosen.bearingType.Enabled);
    displayList(*reinforcement, chosen.reinforcement);
    reinforcement->setEnabled(chosen.reinforcement.Enabled);
    displayList(*clip, chosen.clip);
    skew->display(rules.skewText());
    skew->setEnabled(rules.takesSkew());
    // A skew of 0 hides the note; a negative one shows it as a positive one does.
    skewNote->setVisible(chosen.skew != 0);
    // Ticked and enabled are separate, so a switch can be shown ticked while the user is unable to
    // change it.
    for (const auto& [box, which] : switches) {
        box->setChecked((chosen.*which).ticked);
        box->setEnabled((chosen.*which).enabled);
    }
    verticalWebCard->setVisible(!rules.isCantilevered());
    pic->redraw();
}

}  // namespace trelvapi
