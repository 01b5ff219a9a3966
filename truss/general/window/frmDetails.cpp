/*
 * Shows the two ends side by side, each with a list of details, the picture of the chosen one and
 * four loads on the overhang. Choices and loads go to rules, a DetailChoice, which is opened when
 * the window opens and read back by display. Continue confirms the rules and closes the window;
 * Escape closes it without confirming. The controls of an end are kept in one EndControls, which
 * makeEnd, makeOverhang and makeLoad fill between them.
 */
#include "frmDetails.h"

#include "platform/qt/QtText.h"
#include "truss/workspace/TrussWorkspace.h"
#include "truss/workspace/window/BoxKeys.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textDetailsTitle{45001};
constexpr TextId textContinue{45002};
constexpr ByEnd<TextId> textDetail{TextId{45003}, TextId{45004}};
constexpr ByEnd<TextId> textOverhangLoads{TextId{45005}, TextId{45006}};
constexpr TextId textFasciaLoads{45007};
constexpr TextId textUniformLoads{45008};
constexpr TextId textLive{45009};
constexpr TextId textDead{45010};
constexpr TextId textOnlyDrawn{45011};

// The picture is measured in lines of text, so at a line height of 15 pixels it is 16 * 15 = 240
// pixels square.
constexpr int pictureLines = 16, loadDigits = 9;

// The names count from 0 and numberOf from 1, so the left end has pic(0) and the right end pic(1).
QString nameAt(const QString& controls, End end) {
    return QString("%1(%2)").arg(controls).arg(numberOf(end) - 1);
}

}  // namespace

frmDetails::frmDetails(TrussWorkspace& workspace, QWidget* parent)
    : Dialog(workspace.services, "frmDetails", workspace.services.texts.caption(textDetailsTitle), parent),
      rules(workspace) {
    QLayout* const ends = row({makeEnd(End::left), makeEnd(End::right)});
    // No answer from confirm is looked at, so Continue closes the window whatever was entered.
    QPushButton* const go = command("cmd(0)", text(textContinue), [this] {
        rules.confirm();
        accept();
    });
    go->setDefault(true);
    fill(*this, column({ends, row({stretch, go})}));
    // The window keeps to the size its contents ask for, so it shrinks or grows when display hides
    // or shows an overhang, and the user cannot resize it.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

QLayout* frmDetails::makeEnd(End end) {
    EndControls& made = controls[end];
    made.picture = label("", nameAt("pic", end));
    const int side = pictureLines * fontMetrics().height();
    made.picture->setFixedSize(side, side);
    // Stretches any picture to the fixed square, without regard to its own proportions.
    made.picture->setScaledContents(true);
    made.picture->setPalette(Qt::white);
    // Without this the label would not paint the white background set above.
    made.picture->setAutoFillBackground(true);
    // The end is captured by value because the listener runs long after this call has returned.
    made.details = choice(nameAt("cbo", end), [=, this](int place) { rules.choose(end, place); });
    made.details->setAccessibleName(qtText(text(textDetail[end])));
    return column({new Section(text(textDetail[end]), column({made.picture, made.details})),
                   makeOverhang(end), stretch});
}

QWidget* frmDetails::makeOverhang(End end) {
    // Makes the live and the dead load of one kind under a common caption. It may capture by
    // reference because it is used up within this function.
    const auto pair = [&](TextId caption, OverhangLoad live, OverhangLoad dead) {
        return column({label(text(caption)),
                       row({makeLoad(end, live, textLive), makeLoad(end, dead, textDead), stretch})});
    };
    auto* const section = new Section(text(textOverhangLoads[end]),
                                      column({pair(textFasciaLoads, fasciaLive, fasciaDead),
                                              pair(textUniformLoads, uniformLive, uniformDead),
                                              note(text(textOnlyDrawn), nameAt("lblLoads", end), 2)}));
    section->setObjectName(nameAt("fraLoads", end));
    // Keeps the section for display, which hides it at an end without an overhang.
    return controls[end].overhang = section;
}

// The listener returns true for any text, so a load is not refused. The rules make a number of it
// and display shows the result: a lone point becomes 0.
QWidget* frmDetails::makeLoad(End end, OverhangLoad load, TextId caption) {
    const auto entered = [=, this](Text typed) {
        rules.enterLoad(end, load, typed);
        return true;
    };
    // Here the end is a word and the number in brackets is the load, so the left uniform live load
    // is txtLoad_Left(2).
    const QString name = QString("txtLoad_%1(%2)").arg(end == End::left ? "Left" : "Right").arg(load);
    EditBox* const box = controls[end].loads[load] = textBox(name, entered, numberKeys(services, "", "\""));
    alignRight(*box);
    return new Field(text(caption), *box, loadDigits);
}

bool frmDetails::opening() {
    rules.open();
    return true;
}

void frmDetails::display() {
    for (const End end : bothEnds) {
        const DetailChoice::EndChoice& choice = rules[end];
        const EndControls& shown = controls[end];

        std::vector<InputCombo::Item> items;
        for (const auto& [number, name] : choice.details) items.push_back({number, name});
        shown.details->SetupCombo(items);
        // No chosen detail is shown as -1.
        shown.details->display(choice.chosen.value_or(-1));
        shown.details->setEnabled(!items.empty());
        // The empty pixmap clears the picture of an earlier detail when the present choice has
        // none.
        shown.picture->setPixmap(choice.picture ? QPixmap(qtText(choice.picture->string())) : QPixmap());

        shown.overhang->setVisible(choice.hasOverhang);
        for (std::size_t load = 0; load < choice.loads.size(); ++load)
            shown.loads[load]->display(choice.loads[load]);
    }
}

}  // namespace trelvapi
