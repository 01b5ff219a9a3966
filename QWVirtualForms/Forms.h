// The windows of the truss program without a screen: their controls, and nothing else. The server writes a
// truss into them, and the engine reads it from there as it would from a user.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "ControlArray.h"
#include "Controls.h"
#include "PendingMessageStore.h"
#include "cGrid.h"
#include "cListBox.h"

namespace quenmar {

// Makes the controls of a form, whose lists all take from one store, or from none.
class Form {
public:
    explicit Form(PendingMessageStore* pending = nullptr) : pending(pending) {}

protected:
    cListBox list() const { return cListBox(pending); }
    cListBox textBox() const { return cListBox::textBox(pending); }

private:
    PendingMessageStore* pending;
};

// The main window, with the header of the truss.
struct cMDI : Form {
    explicit cMDI(PendingMessageStore* pending = nullptr);

    std::string Caption;
    cToolBar tbrDialog{12}, tbrMenu{17};

    cListBox cboSeries = list(), cboProfile = list(), cboConfiguration = list();
    cListBox cboSpacing = list(), cboCamber = list();
    cListBox cboMatching = list(), cboMainTypes = list(), cboDesignParameter = list();
    cListBox cboMemberTypeID = textBox(), txtQuantity = textBox();
    cListBox txtLeftBottomChordSlope = textBox(), txtRightBottomChordSlope = textBox();
    cCheckBox cmdSlopeDirection;
};

// Spans, depths and supports. Index 1 is the left end, 2 the right one.
struct cfrmGeneral : Form {
    using Form::Form;

    ControlArray<cButton> fra{0, 4};
    ControlArray<cListBox> txtDepth{1, 3, textBox()};  // 3 is the ridge
    cListBox txtReferenceDimension = textBox(), txtRidgeLocation = textBox(), lblClearSpan = textBox();
    cListBox cboRidgeConnector = list();
    cCheckBox chkSpliceTensionConnector;

    ControlArray<cListBox> txtReferenceLabel{1, 2, textBox()}, txtGridOffset{1, 2, textBox()};
    ControlArray<cListBox> cboSupportReference{1, 2, textBox()}, cboSupportMaterial{1, 2, textBox()};
    ControlArray<cListBox> cboSupportWidth{1, 2, textBox()}, txtFirstWeb{1, 2, textBox()};
    ControlArray<cListBox> txtTopChordCutoff{1, 2, textBox()}, txtBottomChordCutoff{1, 2, textBox()};
    ControlArray<cListBox> txtTopChordCutoffMin{1, 2, textBox()}, txtTopChordCutoffMax{1, 2, textBox()};
    ControlArray<cListBox> txtBottomChordCutoffMin{1, 2, textBox()}, txtBottomChordCutoffMax{1, 2, textBox()};
    ControlArray<cCheckBox> chkTopMin{1, 2}, chkBottomMin{1, 2}, cmdConfiguration{1, 2};
};

// The messages and results of a design.
struct cfrmDesign : Form {
    using Form::Form;

    cListBox lstOverLoaded = list(), lstPanels = list(), cboOutputType = list();
    cListBox txtComment = textBox(), rtbDesignResults = textBox(), txtNbrTemplates = textBox();
    cListBox txtPreviousLayoutNbr = textBox(), txtPreviousNbrTopPanels = textBox();
    cCheckBox chkQuillory, chkRelaxDrillConstraints;
    cCheckBox cmdPrint, cmdCosts, cmdStopDesignProcess;
};

// Chord grades and webs.
struct cfrmMaterials : Form {
    using Form::Form;

    cButton fraChordMaterials;
    cListBox lblMainGrade = textBox();
    ControlArray<cListBox> lblEndGrades{0, 1, textBox()}, lblEndChordGrade{0, 1, textBox()};
    ControlArray<cListBox> lblPin{0, 1, textBox()};
    ControlArray<cCheckBox> chkEndChordGrade{0, 1};
    ControlArray<cListBox> cboEndChordGrade{0, 1, list()}, cboMainChordGrade{0, 1, list()};
    ControlArray<cListBox> txtChordTransition{0, 3, textBox()}, txtWebTransition{0, 1, textBox()};
    cListBox lstMaterialErrors = list();
    cGrid grdMaterials;
};

// A fixed panel layout.
struct cfrmPanels : Form {
    using Form::Form;

    std::int32_t BackColor = 0;
    cGrid grdTopPanels, grdBtmPanels;
    cListBox txtLeftBrgPin1 = textBox(), txtLeftBrgPin2 = textBox();
    cListBox txtRightBrgPin1 = textBox(), txtRightBrgPin2 = textBox();
    cListBox txtTopLeftCutoff = textBox(), txtFirstWeb = textBox();
    ControlArray<cListBox> txtStatusBarPanel{0, 2, textBox()};
    cCheckBox cmdNumberWeb;
};

// A question with a check box. In a server nobody answers it.
class cfrmMessage : public Form {
public:
    using Form::Form;

    std::string sFormCaption, sCheckBoxCaption;
    bool nCheckBoxVisible = false;
    std::int16_t nCheckBoxValue = 0, nButtonPushed = 0;

    void sPrompt(std::string_view text);  // keeps each prompt once
    const std::string& sPrompt() const { return latest; }
    const cListBox& prompts() const { return asked; }

    // Has a real window ask the question and write the answer here. Without one nothing happens.
    void Show();
    std::function<void()> ParentForm;

private:
    std::string latest;
    cListBox asked = list();
};

// One of each. Making them empties the store.
struct Forms {
    explicit Forms(PendingMessageStore* pending = nullptr);

    cMDI gMDI;
    cfrmDesign gfrmDesign;
    cfrmGeneral gfrmGeneral;
    cfrmMaterials gfrmMaterials;
    cfrmPanels gfrmPanels;
    cfrmMessage gfrmMessage;
};

}  // namespace quenmar
