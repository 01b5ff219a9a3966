/*
 * Runs the window in which a project, a delivery or a truss is created, changed or deleted, and in
 * which a truss is saved under an ID. The request fixes the level, the mode and whether it saves,
 * and these decide which controls are enabled and visible. Listeners pass entries to JobItems, and
 * display() shows its inputs again. The buttons also follow text that has not been entered yet, by
 * asking JobItems whether such an item exists. The caller reads the outcome from JobItems once the
 * window has closed.
 */
#include "frmJobsDB.h"

#include <QShowEvent>

#include "platform/qt/QtText.h"
#include "truss/jobs/JobItems.h"
#include "truss/services/KeyFilters.h"
#include "truss/units/TextChecks.h"
#include "truss/workspace/Prompts.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

// Keeps the two texts of a control together, so that field(), copyBox() and commandFor() take them
// as one argument.
struct Wording {
    TextId caption, tip;
};

constexpr TextId captionProject{30052}, textWhatSaveDoes{30072}, textCancel{20242};
constexpr Wording ofProjectNumber{TextId{30053}, TextId{30251}}, ofProjectName{TextId{30054}, TextId{30252}};
constexpr Wording ofCityState{TextId{30055}, TextId{30253}}, ofDelivery{TextId{30056}, TextId{30254}};
constexpr Wording ofDescription{TextId{30057}, TextId{30255}}, ofMember{TextId{30058}, TextId{30256}};
constexpr Wording ofLoads{TextId{30060}, TextId{30259}}, ofShopNotes{TextId{30070}, TextId{30265}};
constexpr Wording ofCreate{TextId{27021}, TextId{30263}}, ofApply{TextId{30062}, TextId{30260}};
constexpr Wording ofDelete{TextId{27022}, TextId{30264}}, ofPricing{TextId{27019}, TextId{30262}};
constexpr Wording ofClose{TextId{30063}, TextId{30261}}, ofSave{TextId{30074}, TextId{30266}};

// Characters
constexpr int longestDescription = 50, longestQuantity = 15;
constexpr int keyWidth = 15, nameWidth = 22;

class frmJobsDB : public Dialog {
public:
    frmJobsDB(Engine& engine, const JobsRequest& request, QWidget* parent)
        : Dialog(engine.services, "frmJobsDB", "", parent), items(engine, request), request(request) {
        QLabel* lblChoice = note(text(textWhatSaveDoes), "lblChoice");
        fill(*this, column({frmProject, new Section("", column({deliveryRow(), memberRow(), copyRow()})),
                            lblChoice, buttonRow()}));
        lblChoice->setVisible(saves);
        keepLegible(*this);
        // Relies on the order of JobLevel: for the levels after release the delivery is given, not
        // entered, so its box is shown as a label. This comes after fill(), as deliveryRow() has
        // put the box into its field by then.
        if (request.level > JobLevel::release) showListsAsLabels(*cboReleaseNumber->parentWidget());
        layout()->setSizeConstraint(QLayout::SetFixedSize);
        // The title comes from items, which does not exist yet when the base class is constructed.
        // That is why the base gets an empty title first.
        setWindowTitle(qtText(items.title()));

        // Only a box that takes typing has text that can differ from its entry. In modify mode the
        // deliveries are a plain choice, see deliveryBox().
        for (InputCombo* box : {cboReleaseNumber, cboMemberID}) {
            if (box->isEditable())
                connect(box, &QComboBox::editTextChanged, this, [this] { displayButtons(); });
        }
    }

    const JobsOutcome& outcome() const { return items.outcome(); }

private:
    bool opening() override {
        items.open();
        return true;
    }

    // The window opens on the box that names the item, so that typing replaces its text.
    void showEvent(QShowEvent* event) override {
        // The member box serves both the area and the member level; the two tests below replace it
        // for the others.
        QWidget* first = cboMemberID;
        if (request.level == JobLevel::release) first = cboReleaseNumber;
        if (request.level == JobLevel::project) first = txtProjectNumber;
        // A spontaneous event comes from the window system, for instance when a minimized window
        // is restored. The focus then stays where the user left it. The Tab reason makes a line
        // edit select its whole text.
        if (!event->spontaneous()) first->setFocus(Qt::TabFocusReason);
        Dialog::showEvent(event);
    }

    void display() override {
        const JobInputs& inputs = items.inputs();
        txtProjectNumber->display(inputs.project.ProjectNumber);
        txtProjectName->display(inputs.project.ProjectName);
        txtCityState->display(inputs.project.CityState);
        displayTexts(*cboReleaseNumber, items.deliveries(), inputs.ReleaseNumber);
        txtReleaseDescription->display(inputs.ReleaseDescription);
        displayTexts(*cboMemberID, items.members(), inputs.MemberTypeID);
        txtQuantity->display(inputs.Quantity);
        chkIncludeAdditionalLoads->setChecked(inputs.withLoads);
        chkShopNotes->setChecked(inputs.withShopNotes);

        const EditableInputs editable = items.editable();
        frmProject->setEnabled(editable.project);
        // Enabling goes to the parent widget, so that what surrounds the box changes together with
        // it.
        cboReleaseNumber->parentWidget()->setEnabled(editable.delivery);
        txtReleaseDescription->parentWidget()->setEnabled(editable.delivery);
        cboMemberID->parentWidget()->setEnabled(editable.member);
        // A quantity can be entered only for a new truss, so at the area level this box stays
        // disabled even though the member box beside it is enabled.
        txtQuantity->parentWidget()->setEnabled(items.isIn(JobsMode::create) &&
                                                request.level == JobLevel::member);
        for (QCheckBox* box : {chkIncludeAdditionalLoads, chkShopNotes})
            box->setVisible(items.isIn(JobsMode::create) && !saves);
        // Last, because it reads the keys from the boxes, which must show the current inputs by
        // then.
        displayButtons();
    }

    // The buttons follow the typing, as nobody can press one that appears only when the box is left.
    void displayButtons() {
        // Works on a copy of the inputs, with the three keys replaced by what the boxes hold now.
        // JobItems itself gets a key only through the box's own listener, so looking up half-typed
        // text changes nothing there.
        JobInputs typing = items.inputs();
        typing.project.ProjectNumber = txtProjectNumber->text().toStdString();
        typing.ReleaseNumber = cboReleaseNumber->currentText().toStdString();
        typing.MemberTypeID = cboMemberID->currentText().toStdString();
        // Stays false unless the lookup completes, and Delete is then disabled.
        bool exists = false;
        succeeds(services, [&] { exists = items.exists(typing); });
        cmdCreate->setVisible(items.isIn(JobsMode::create) && !exists && !saves);
        cmdApply->setVisible(items.isIn(JobsMode::modify));
        cmdDelete->setVisible(items.isIn(JobsMode::remove));
        // Delete remains visible for an unknown item but cannot be pressed, whereas Create
        // disappears for a known one.
        cmdDelete->setEnabled(exists);
        cmdSelectPontavo->setVisible(items.offersPricingServer());
    }

    // ---- The controls

    Field* field(QWidget& control, const Wording& wording, int characters) {
        tip(control, wording.tip);
        return new Field(text(wording.caption), control, characters);
    }

    // Turns a JobItems method without a verdict into a listener that accepts each entry. The
    // project number does not use it, because enterProjectNumber() returns a verdict of its own.
    EntryListener taking(void (JobItems::*enter)(Text)) {
        return [this, enter](Text typed) {
            (items.*enter)(typed);
            return true;
        };
    }

    EditBox* box(const QString& name, int longest, EntryListener entered, KeyFilter keys = {}) {
        EditBox* made = textBox(name, std::move(entered), std::move(keys));
        made->limitTyping(longest);
        return made;
    }

    // The filter is for a key that still has room, or replaces the whole text.
    KeyFilter upTo(int longest, std::function<bool(char)> filter) const {
        // The length is tested first, so a key without room does not reach the filter. With ab-123
        // in a box limited to 6, a further 4 is refused; if all of the text is selected, the 4
        // would replace it and only the filter decides.
        return [this, longest, filter = std::move(filter)](char key, Text text, bool allSelected) {
            return (allSelected || !KeyLengthLimit(services, key, text, longest)) && filter(key);
        };
    }

    // Modify mode offers just the deliveries that exist, and a place in the list is turned back
    // into its number. The other modes accept a typed number, which may be new.
    InputCombo* deliveryBox() {
        if (request.mode == JobsMode::modify)
            return choice("cboReleaseNumber",
                          [this](int place) { items.enterDelivery(items.deliveries().at(place)); });
        return typedChoice("cboReleaseNumber", taking(&JobItems::enterDelivery),
                           upTo(longestReleaseNumber,
                                [this](char key) { return NumericKeyFilter(services, key, "", ".\""); }));
    }

    bool takesFileNameKey(char key) const {
        // The dot is accepted here without asking bValidFileNameText(). A refused key is answered
        // with a beep.
        const bool taken = key == '.' || bValidFileNameText(Text(&key, 1));
        if (!taken) services.host.beep();
        return taken;
    }

    QCheckBox* copyBox(const QString& name, const Wording& wording, void (JobItems::*include)(bool)) {
        QCheckBox* made =
            checkBox(name, text(wording.caption), [this, include](bool on) { (items.*include)(on); });
        tip(*made, wording.tip);
        return made;
    }

    QPushButton* commandFor(const QString& name, const Wording& wording, std::function<void()> steps) {
        return command(name, wording.caption, wording.tip, std::move(steps));
    }

    Section* projectFrame() {
        auto* made =
            new Section(text(captionProject), row({field(*txtProjectNumber, ofProjectNumber, keyWidth),
                                                   field(*txtProjectName, ofProjectName, nameWidth),
                                                   field(*txtCityState, ofCityState, nameWidth)}));
        made->setObjectName("frmProject");
        // textEdited reports the user's typing but not text set by the program, so display() does
        // not trigger this lookup.
        connect(txtProjectNumber, &QLineEdit::textEdited, this, [this] { displayButtons(); });
        return made;
    }

    QLayout* deliveryRow() {
        // The description gets no width of its own and takes the rest of the row.
        return row({field(*cboReleaseNumber, ofDelivery, keyWidth),
                    Piece(field(*txtReleaseDescription, ofDescription, 0), 1)});
    }

    QLayout* memberRow() {
        return row({field(*cboMemberID, ofMember, keyWidth),
                    new Field("Quantity:", *txtQuantity, longestMemberTypeID + 2), stretch});
    }

    QLayout* copyRow() { return row({chkIncludeAdditionalLoads, chkShopNotes, stretch}); }

    // Ends the row with either Save or Close, whichever suits the request, and makes it the
    // default button. Cancel is added only beside Save.
    QLayout* buttonRow() {
        QPushButton* end = saves ? saveButton() : closeButton();
        end->setDefault(true);
        // Delete is left out on purpose of the loop's effect: having the focus must not be enough
        // for Enter to delete something.
        for (QPushButton* harmless : {cmdCreate, cmdApply})
            harmless->setAutoDefault(true);  // Enter presses it
        QLayout* buttons = row({cmdSelectPontavo, stretch, cmdCreate, cmdApply, cmdDelete, end});
        if (saves) buttons->addWidget(cancelButton("cmdCancel", text(textCancel)));
        return buttons;
    }

    QPushButton* saveButton() {
        return commandFor("cmdSave", ofSave, [this] {
            // If choose() refuses, the window stays open for another ID.
            if (items.choose()) accept();
        });
    }

    QPushButton* closeButton() {
        return commandFor("cmdClose", ofClose, [this] {
            // Comes before accept(), so that the outcome is settled when showJobsWindow() reads
            // it.
            items.close();
            accept();
        });
    }

    // Members are initialized in the order of their declaration, and the ones below depend on it:
    // saves and deliveryBox() read request, and projectFrame() uses the three boxes declared
    // before it. While items is constructed the member request is not set yet; the constructor
    // passes its parameter of the same name.
    JobItems items;
    const JobsRequest request;
    const bool saves = request.saves.has_value();

    EditBox* const txtProjectNumber = box(
        "txtProjectNumber", longestProjectNumber,
        [this](Text typed) { return items.enterProjectNumber(typed); },
        [this](char key, Text, bool) { return takesFileNameKey(key); });
    EditBox* const txtProjectName =
        box("txtProjectName", longestProjectName, taking(&JobItems::enterProjectName),
            [](char key, Text, bool) { return key != '"'; });
    EditBox* const txtCityState = box("txtCityState", longestProjectName, taking(&JobItems::enterCityState));
    Section* const frmProject = projectFrame();

    InputCombo* const cboReleaseNumber = deliveryBox();
    EditBox* const txtReleaseDescription =
        box("txtReleaseDescription", longestDescription, taking(&JobItems::enterDescription));
    InputCombo* const cboMemberID = typedChoice("cboMemberID", taking(&JobItems::enterMember),
                                                upTo(longestMemberTypeID, [this](char key) {
                                                    return bValidProjectNumberText(services, Text(&key, 1));
                                                }));
    EditBox* const txtQuantity = box("txtQuantity", longestQuantity, taking(&JobItems::enterQuantity));
    QCheckBox* const chkIncludeAdditionalLoads =
        copyBox("chkIncludeAdditionalLoads", ofLoads, &JobItems::includeLoads);
    QCheckBox* const chkShopNotes = copyBox("chkShopNotes", ofShopNotes, &JobItems::includeShopNotes);

    QPushButton* const cmdSelectPontavo =
        commandFor("cmdSelectPontavo", ofPricing, [this] { items.selectFromPricingServer(); });
    QPushButton* const cmdCreate = commandFor("cmdCreate", ofCreate, [this] { items.create(); });
    QPushButton* const cmdApply = commandFor("cmdApply", ofApply, [this] { items.apply(); });
    QPushButton* const cmdDelete = commandFor("cmdDelete", ofDelete, [this] { items.remove(); });
};

}  // namespace

// The outcome is returned by value, as the window and its JobItems end with this function.
JobsOutcome showJobsWindow(Engine& engine, const JobsRequest& request, QWidget* parent) {
    frmJobsDB window(engine, request, parent);
    window.showModal();
    return window.outcome();
}

}  // namespace trelvapi
