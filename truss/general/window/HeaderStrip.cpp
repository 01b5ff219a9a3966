/*
 * Builds the header strip of the main window and keeps it in step with the controls of the gMDI
 * form. The constructor makes the boxes, connects them to edits or to the workspace and lays them
 * out in a grid of two rows. On the way back, display copies lists, texts and the enabled and
 * visible states from gMDI into the widgets. A change therefore has to reach gMDI before it can be
 * seen here.
 */
#include "HeaderStrip.h"

#include <QGridLayout>
#include <QKeyEvent>

#include "platform/qt/QtText.h"
#include "truss/workspace/EndBoxes.h"
#include "truss/workspace/window/BoxKeys.h"

namespace trelvapi {

using namespace platform;

namespace {

// A key pressed by mistake must not put another truss in hand.
class KeysIgnored : public QObject {
public:
    // The box is the parent of the filter and deletes it, which is why the caller can create one
    // with new and keep no pointer.
    explicit KeysIgnored(QWidget& box) : QObject(&box) { box.installEventFilter(this); }

    bool eventFilter(QObject*, QEvent* event) override {
        // Returning true swallows an event and false lets it through. Mouse events pass, and so do
        // Tab and Backtab, so that the box can still be left by keyboard; other key presses, such
        // as arrows and letters, stop here.
        if (event->type() != QEvent::KeyPress) return false;
        const int key = static_cast<QKeyEvent*>(event)->key();
        return key != Qt::Key_Tab && key != Qt::Key_Backtab;
    }
};

void displaySlope(EditBox& box, const quenmar::cListBox& twin) {
    box.display(twin.Text());
    // An empty string removes the tip that an earlier display may have left on the box.
    box.setToolTip(twin.ToolTipText.empty() ? QString() : neverMarkup(twin.ToolTipText));
}

}  // namespace

HeaderStrip::HeaderStrip(PageFrame& frame) : Page(frame, "picTrussInfo") {
    // The truss is chosen by its text in the gMDI list, so that list and the one shown must agree
    // in order. The handlers given to list() take the place itself.
    cboMemberTypeID = choice("cboMemberTypeID",
                             [this](int place) { workspace.chooseTruss(gMDI.cboMemberTypeID.List(place)); });
    new KeysIgnored(*cboMemberTypeID);
    txtQuantity = textBox(
        "txtQuantity", [this](Text typed) { return edits.enterQuantity(typed); }, numberKeys(services));
    txtQuantity->limitTyping(4);
    cboDesignParameter = list("cboDesignParameter", &HeaderEdits::chooseParameterSet);
    cboMatching = list("cboMatching", &HeaderEdits::chooseMatching);
    cboMainTypes = list("cboMainTypes", &HeaderEdits::chooseMatchedTruss);
    cboCamber = typedChoice("cboCamber", [this](Text typed) { return edits.enterCamber(typed); });

    cboSeries = list("cboSeries", &HeaderEdits::chooseSeries);
    cboSpacing = typedChoice("cboSpacing", [this](Text typed) { return edits.enterSpacing(typed); });
    cboConfiguration = list("cboConfiguration", &HeaderEdits::chooseConfiguration);
    cboProfile = list("cboProfile", &HeaderEdits::chooseProfile);
    txtLeftSlope = slopeBox("txtLeftBottomChordSlope", End::left);
    // The caption given here lasts until display replaces it with the one from the form.
    cmdSlopeDirection = command("cmdSlopeDirection", "=", [this] { edits.nextSlopeDirection(); });
    fitWidth(*cmdSlopeDirection, 3);
    // The button and the right slope can be hidden. Their room is kept so that the left slope does
    // not move or change its width.
    keepRoomWhenHidden(*cmdSlopeDirection);
    txtRightSlope = slopeBox("txtRightBottomChordSlope", End::right);
    keepRoomWhenHidden(*txtRightSlope);

    auto* slopes = new QWidget;
    slopes->setLayout(row({txtLeftSlope, cmdSlopeDirection, txtRightSlope}));
    // These two fields share the fifth column of the first row, above the slopes.
    auto* matched = row({new Field("Truss to match", *cboMainTypes), new Field("Camber", *cboCamber)});

    auto* grid = new QGridLayout;
    grid->addWidget(new Field("Truss", *cboMemberTypeID), 0, 0);
    grid->addWidget(new Field("Quantity", *txtQuantity), 0, 1);
    grid->addWidget(new Field("Design parameters", *cboDesignParameter), 0, 2);
    grid->addWidget(new Field("Matching", *cboMatching), 0, 3);
    grid->addLayout(matched, 0, 4);
    grid->addWidget(new Field("Series", *cboSeries), 1, 0);
    grid->addWidget(new Field("Spacing", *cboSpacing), 1, 1);
    grid->addWidget(new Field("Bearing", *cboConfiguration), 1, 2);
    grid->addWidget(new Field("Profile", *cboProfile), 1, 3);
    grid->addWidget(new Field("Slope of the bottom chord", *slopes), 1, 4);
    // Here place counts the columns while share runs through the list, so columns 0 to 4 get 2, 2,
    // 4, 4 and 5. The last one thus has a weight of 5 in 17 when width is shared out.
    for (int place = 0; const int share : {2, 2, 4, 4, 5}) grid->setColumnStretch(place++, share);
    fill(*this, grid);
    // The fixed height leaves spare height in the window to the widgets beside this strip in the
    // layout.
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
}

// Takes the handler as a pointer to member, so one lambda serves the lists that hand on nothing
// but a place.
InputCombo* HeaderStrip::list(const QString& name, void (HeaderEdits::*choose)(int)) {
    return choice(name, [this, choose](int place) { (edits.*choose)(place); });
}

EditBox* HeaderStrip::slopeBox(const QString& name, End end) {
    return textBox(name, [this, end](Text typed) { return edits.enterSlope(end, typed); });
}

void HeaderStrip::display() {
    displayList(*cboMemberTypeID, gMDI.cboMemberTypeID);
    txtQuantity->display(gMDI.txtQuantity.Text());
    displayList(*cboDesignParameter, gMDI.cboDesignParameter);
    displayList(*cboMatching, gMDI.cboMatching);
    cboMatching->setEnabled(gMDI.cboMatching.Enabled);
    displayList(*cboMainTypes, gMDI.cboMainTypes);
    cboMainTypes->setEnabled(gMDI.cboMainTypes.Enabled);
    displayList(*cboCamber, gMDI.cboCamber);
    cboCamber->setEnabled(gMDI.cboCamber.Enabled);

    displayList(*cboSeries, gMDI.cboSeries);
    // The offered spacings come from the units in use and not from gMDI, which supplies just the
    // current text.
    displayTexts(*cboSpacing, offeredLengths(workspace.engine.units, "SpacingsForCBO"),
                 gMDI.cboSpacing.Text());
    displayList(*cboConfiguration, gMDI.cboConfiguration);
    displayList(*cboProfile, gMDI.cboProfile);

    displaySlope(*txtLeftSlope, gMDI.txtLeftBottomChordSlope);
    displaySlope(*txtRightSlope, gMDI.txtRightBottomChordSlope);
    txtRightSlope->setVisible(gMDI.txtRightBottomChordSlope.Visible);
    cmdSlopeDirection->setText(qtText(gMDI.cmdSlopeDirection.Caption));
    cmdSlopeDirection->setVisible(gMDI.cmdSlopeDirection.Visible);
}

}  // namespace trelvapi
