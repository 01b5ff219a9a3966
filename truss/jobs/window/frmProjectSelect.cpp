/*
 * Lets the user open an existing project file or describe a new one, and returns the choice. The
 * decisions are made by ProjectChoice: listeners write into its entries or call its methods, and
 * display() copies the entries back to the controls. Continue closes the window only when
 * ProjectChoice says that it is over; leaving in another way is reported to it as quitting. An
 * event filter on the lists and the boxes of a new project gives Enter its meaning there.
 */
#include "frmProjectSelect.h"

#include <QKeyEvent>
#include <QListWidget>
#include <QStackedWidget>
#include <QStyle>

#include "platform/Texts.h"
#include "platform/qt/QtText.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textTitle{27001}, textKind{27013}, textFolder{27016};

struct Captioned {
    TextId caption, tip;
};
constexpr Captioned continueTexts{TextId{27011}, TextId{27031}}, quitTexts{TextId{27012}, TextId{27032}};
constexpr Captioned existingTexts{TextId{27014}, TextId{27033}}, newTexts{TextId{27015}, TextId{27034}};
constexpr Captioned defaultFolderTexts{TextId{27017}, TextId{27035}},
    cancelTexts{TextId{27018}, TextId{27036}};
constexpr Captioned pricingTexts{TextId{27019}, TextId{27037}}, codeTexts{TextId{27020}, TextId{27038}};

constexpr int listCharacters = 54, listLines = 13;

// Rebuilds the list only if the names or their order differ from what it shows. Clearing it at
// each display would lose the marked row and the scroll position. New items are given the list as
// their parent, which adds them to it and makes it their owner.
void displayNames(QListWidget& list, const std::vector<std::string>& names, QStyle::StandardPixmap picture) {
    QStringList wanted, shown;
    for (const std::string& name : names) wanted << qtText(name);
    for (int row = 0; row < list.count(); ++row) shown << list.item(row)->text();
    if (wanted == shown) return;
    list.clear();
    for (const QString& name : wanted) new QListWidgetItem(list.style()->standardIcon(picture), name, &list);
}

class frmProjectSelect : public Dialog {
public:
    // The status callback writes to a label that commands() creates in the constructor's body, so
    // rules may call it only after that.
    frmProjectSelect(Engine& engine, DisplayOption option, QWidget* parent)
        : Dialog(engine.services, "frmProjectSelect", engine.services.texts.caption(textTitle), parent),
          rules(engine, option, [this](Text line) { showStatus(line); }),
          pricing(engine.pricing) {
        QLayout* parts = row({Piece(folderPart(), 1), Piece(projectPart(), 1)});
        fill(*this, column({Piece(parts, 1), commands(option)}));
    }

    ProjectOutcome choose() {
        // Covers the ways out that did not go through goOn(), such as the Quit button. The rules
        // hear of it before their outcome is read, unless they are over already, for example
        // because start() ended the choice.
        if (!showModal() && !rules.isOver()) rules.cmdQuit();
        return rules.outcome();
    }

private:
    bool opening() override {
        rules.start();
        files->setFocus();
        // Starting can already settle the choice, and then there is nothing left to ask.
        return !rules.isOver();
    }

    void display() override;
    bool eventFilter(QObject* box, QEvent* event) override;

    QWidget* folderPart();
    QWidget* projectPart();
    QLayout* newProjectPart();
    QLayout* commands(DisplayOption option);
    QListWidget* nameList(const QString& name);
    Field* projectBox(EditBox* box, Text caption, int characters, const QString& tip);

    // If Continue does not settle the choice, the window stays open with its entries for the user
    // to correct.
    void goOn() {
        rules.cmdContinue();
        if (rules.isOver()) accept();
    }

    void showStatus(Text line) {
        setText(*status, line);
        // Painted at once, because the event loop does not run while the rules are still at work.
        status->repaint();
    }

    ProjectChoice rules;
    // Refers into rules and must therefore be declared after it. Listeners that write here change
    // the state of the rules directly.
    ProjectEntries& entries = rules.entries;
    const BridgeCon& pricing;

    // These pointers have no value until folderPart(), projectPart() and commands() have run in
    // the constructor, so display() depends on all three.
    EditBox *folder, *number, *name, *location;
    QListWidget *subfolders, *files;
    QRadioButton *existing, *isNew;
    QStackedWidget* kinds;
    InputCombo* code;
    QCheckBox *repair, *storeFolder;
    QPushButton* pricingServer;
    QLabel* status;
};

QListWidget* frmProjectSelect::nameList(const QString& objectName) {
    auto* list = new QListWidget;
    list->setObjectName(objectName);
    list->setMinimumSize(listCharacters * fontMetrics().averageCharWidth(),
                         listLines * fontMetrics().height());
    list->setIconSize({fontMetrics().height() + 2, fontMetrics().height() + 2});
    list->setSpacing(1);
    // Sends the list's keys through eventFilter(), where Enter is handled.
    list->installEventFilter(this);
    return list;
}

QWidget* frmProjectSelect::folderPart() {
    // Spaces around the path are removed before the rules judge it, and their verdict decides
    // whether the entry is accepted.
    folder = textBox("drv1", [this](Text typed) { return rules.enterFolder(trimmed(typed)); });
    subfolders = nameList("Dir1");
    subfolders->setToolTip("Select a folder to retrieve / store a Project File");
    connect(subfolders, &QListWidget::doubleClicked, this, [this](const QModelIndex& item) {
        // A copy, not a reference: entering the folder can replace the list that the name comes
        // from.
        const std::string chosen = rules.subfolders().at(item.row());
        run([&] { rules.enterFolder(chosen); });
    });
    storeFolder = checkBox("chkDefaultFolder", text(defaultFolderTexts.caption),
                           [this](bool on) { entries.storeFolder = on; });
    tip(*storeFolder, defaultFolderTexts.tip);

    auto* section = new Section(text(textFolder), column({folder, Piece(subfolders, 1), storeFolder}));
    section->heading->setObjectName("lblProjectFileFolder");
    return section;
}

QWidget* frmProjectSelect::projectPart() {
    existing = option("opt0", text(existingTexts.caption), [this] { rules.chooseKind(false); });
    isNew = option("opt1", text(newTexts.caption), [this] { rules.chooseKind(true); });
    tip(*existing, existingTexts.tip);
    tip(*isNew, newTexts.tip);

    files = nameList("File1");
    connect(files, &QListWidget::currentRowChanged, this,
            [this](int row) { entries.file = row < 0 ? "" : rules.jobFiles().at(row); });
    connect(files, &QListWidget::doubleClicked, this, [this] { run([this] { goOn(); }); });
    repair = checkBox("chkRepair", "Attempt Database Repair", [this](bool on) { entries.repair = on; });
    // The layout keeps its place, so the file list does not change size when the offer of a repair
    // comes or goes.
    keepRoomWhenHidden(*repair);

    kinds = new QStackedWidget;
    QLayout* const existingPart = column({Piece(files, 1), repair});
    // The order of the pages matters: display() uses isNew as the index, so existing projects must
    // be page 0 and new ones page 1.
    for (QLayout* content : {existingPart, newProjectPart()}) {
        auto* page = new QWidget;
        content->setContentsMargins({});
        page->setLayout(content);
        kinds->addWidget(page);
    }
    auto* section = new Section(text(textKind), column({row({existing, isNew, stretch}), Piece(kinds, 1)}));
    section->setObjectName("framProjSelType");
    return section;
}

// Gives a box of a new project its length limit, its tip and the event filter that turns Enter
// into Continue.
Field* frmProjectSelect::projectBox(EditBox* box, Text caption, int characters, const QString& tip) {
    box->limitTyping(characters);
    box->setToolTip(tip);
    box->installEventFilter(this);
    return new Field(caption, *box);
}

QLayout* frmProjectSelect::newProjectPart() {
    // Makes a listener that stores the text in the given field and accepts it as it is. It holds a
    // reference, so the field must outlive the box's use; the fields passed here belong to rules.
    const auto into = [](std::string& value) {
        return [&value](Text typed) {
            value = typed;
            return true;
        };
    };
    // Unlike the name and the location, the number is judged by the rules, both key by key and as
    // a whole.
    number = textBox(
        "txtProjectNumber", [this](Text typed) { return rules.enterProjectNumber(typed); },
        [this](char key, Text, bool) { return rules.takesNumberKey(key); });
    name = textBox("txtProjectName", into(entries.project.ProjectName),
                   [](char key, Text, bool) { return key != '"'; });
    location = textBox("txtProjectLocation", into(entries.project.CityState));
    // Stores the code's DIndex, not its place in the list; display() finds the entry again from
    // that value.
    code = choice("cboBuildingCode", [this](int place) {
        entries.project.BuildingCode = rules.buildingCodes().at(place).DIndex;
    });
    tip(*code, codeTexts.tip);
    pricingServer = button(qtText(text(pricingTexts.caption)), "cmdSelectPontavo", [] {});
    pricingServer->setEnabled(false);
    tip(*pricingServer, pricingTexts.tip);

    return column({
        projectBox(number, "Project Number:", longestProjectNumber, "Enter the Project Number to create"),
        projectBox(name, "Project Name:", longestProjectName,
                   "Enter the Project Name of the project to create"),
        projectBox(location, "Project Location:", longestProjectName,
                   "Enter the Project Location of the project to create"),
        row({new Field(text(codeTexts.caption), *code, 12), stretch,
             Piece(pricingServer, 0, Qt::AlignBottom)}),
        stretch,
    });
}

QLayout* frmProjectSelect::commands(DisplayOption option) {
    status = note("", "lblStatus", 2);
    QPushButton* proceed =
        command("cmdContinue", continueTexts.caption, continueTexts.tip, [this] { goOn(); });
    proceed->setDefault(true);
    // The same button either quits or cancels; the option only changes its caption and tip.
    const Captioned& leaving = option == DisplayOption::quit ? quitTexts : cancelTexts;
    QPushButton* leave = cancelButton("cmdQuit", text(leaving.caption));
    tip(*leave, leaving.tip);
    return row({Piece(status, 1), proceed, leave});
}

// Enter opens the marked folder; in the file list and the boxes of a new project it is Continue.
bool frmProjectSelect::eventFilter(QObject* control, QEvent* event) {
    // The type is tested first, since the cast to a key event is valid only for a key event.
    // Everything but a pressed Enter goes on to the base class.
    if (event->type() != QEvent::KeyPress || !isEnter(*static_cast<QKeyEvent*>(event)))
        return Dialog::eventFilter(control, event);
    if (control != subfolders) {
        run([this] { goOn(); });
    } else if (subfolders->currentItem()) {
        // Takes the same path as a double click, so both ways of opening a folder share one
        // handler.
        emit subfolders->doubleClicked(subfolders->currentIndex());
    }
    // Enter is used up even if no folder is marked; otherwise it could go on to the default
    // button, Continue.
    return true;
}

void frmProjectSelect::display() {
    folder->display(entries.folder.native());
    // Moving the cursor is left out while the user is in the box, as it would disturb the typing.
    if (!folder->hasFocus()) folder->end(false);  // of a long path the last names matter
    displayNames(*subfolders, rules.subfolders(), QStyle::SP_DirIcon);
    storeFolder->setChecked(entries.storeFolder);
    existing->setChecked(!entries.isNew);
    isNew->setChecked(entries.isNew);
    kinds->setCurrentIndex(entries.isNew);

    // Rebuilding the list moves its current row, and the listener would then overwrite
    // entries.file before it is looked up below. The signals stay blocked until the end of this
    // method.
    const QSignalBlocker onlyShown(files);
    const std::vector<std::string>& names = rules.jobFiles();
    displayNames(*files, names, QStyle::SP_FileIcon);
    // A file that is not in the list gives the number of names as its row. With three names that
    // is row 3, while the last one is 2, so no file is marked.
    files->setCurrentRow(static_cast<int>(std::ranges::find(names, entries.file) - names.begin()));
    repair->setVisible(entries.offersRepair);
    repair->setChecked(entries.repair);

    number->display(entries.project.ProjectNumber);
    name->display(entries.project.ProjectName);
    location->display(entries.project.CityState);
    displayEntries(*code, rules.buildingCodes(), entries.project.BuildingCode);
    // Read again at each display, so the button follows the state of the connection.
    pricingServer->setVisible(pricing.PricingConnected);
}

}  // namespace

// The outcome is returned before the temporary window is destroyed.
ProjectOutcome showProjectSelect(Engine& engine, DisplayOption option, QWidget* parent) {
    return frmProjectSelect(engine, option, parent).choose();
}

}  // namespace trelvapi
