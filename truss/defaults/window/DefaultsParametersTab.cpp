// The tab of the Defaults window with the sets of design parameters, and the values of one of them.
#include <QGridLayout>
#include <QKeyEvent>

#include "DefaultsTabs.h"
#include "truss/workspace/window/BoxKeys.h"
#include "truss/workspace/window/CMouseWheel.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textSetsFrame{21002}, textNewName{21030}, textOK{20240}, textCancel{20242};
constexpr TextId textAdd{21026}, textCopy{21027}, textDelete{21028}, textRename{21029};
constexpr TextId textMiscellaneous{21019}, textWoodReduction{21031}, textWetUse{21020}, textRepetitive{21021};
constexpr TextId textLoadsFrame{21007}, textLoads{21008}, textTop{21009}, textBottom{21010};
constexpr TextId textLive{21011}, textDead{21012}, textPartition{21013}, textDeflection{21014};
constexpr TextId textFloorFrame{21015}, textGlued{21016}, textConcentrated{21017}, textDeck{21042};
constexpr TextId textRoofFrame{21024}, textUnbalancedSnow{21025}, textArea{21005}, textLocation{21006};

constexpr TextId tipSet{21280}, tipNewName{21279}, tipAcceptName{21273}, tipDropName{21274};
constexpr TextId tipAdd{21275}, tipCopy{21276}, tipDelete{21277}, tipRename{21278};
constexpr TextId tipStructureClass{21253}, tipAnalysis{21300}, tipWoodReduction{21281};
constexpr TextId tipWetUse{21268}, tipRepetitive{21269};
constexpr TextId tipTopLive{21257}, tipBottomLive{21258}, tipTopDead{21259}, tipBottomDead{21260};
constexpr TextId tipPartition{21261}, tipDeflection{21262}, tipGlued{21263}, tipConcentrated{21264};
constexpr TextId tipUnbalancedSnow{21265}, tipDeck{21286}, tipArea{21254}, tipOtherArea{21255},
    tipLocation{21256};

// Builds its widgets once, and leaves it to display() to fill, show, hide or disable them.
// Commands and boxes pass on to `rules`, `sets` and the engine's records, so the widgets are not
// the place where an entry is kept. The members at the end that have initializers exist before the
// constructor body puts them into frames; the plain pointers are set by the functions that build
// those frames, so these must have run before display().
class ParametersTab : public DefaultsTab {
public:
    explicit ParametersTab(const DefaultsContext& context) : DefaultsTab(context) {
        QLayout* values = row({Piece(miscellaneousFrame(), 2), Piece(loadsFrame(), 3)});
        fill(*this, column({setsFrame(), Piece(values, 1), areaFrame()}));
        holdAgainstWheel(clsMWStructureClass, *cboStructureClass);
        holdAgainstWheel(clsMWDesignParameter, *cboDesignParameter);
    }

    void display() override {
        DefaultsTab::display();
        displayTexts(*cboDesignParameter, sets.names(), sets.shown());
        txtDesignParameterNew->display(sets.newName());
        // The list and the name entry share one place: exactly one of them shows.
        cboDesignParameter->setHidden(sets.isNaming());
        nameEntry->setVisible(sets.isNaming());
        // While a name is being entered, the values and the other commands of the sets are out of
        // reach, so accepting or dropping the name finds the set unchanged. Disabling a frame
        // disables what is in it.
        for (QWidget* part : {setCommands, fraMiscellaneous, fraApplicationLoads})
            part->setDisabled(sets.isNaming());

        // An application that is neither a floor nor snowRoof shows neither group.
        const DesignParameterInput& parameters = engine.records.parameters;
        for (QWidget* part : floorParts) part->setVisible(parameters.isFloor());
        fraRoofOptions->setVisible(parameters.MemberApplication == Application::snowRoof);
    }

private:
    // Escape leaves the name entry before it leaves the window.
    void keyPressEvent(QKeyEvent* event) override {
        // An event that is ignored goes on to the parent widget, so other keys, and Escape outside
        // the entry, still reach the window.
        if (event->key() == Qt::Key_Escape && sets.isNaming())
            run([this] { sets.EndSetNameEntry(); });
        else
            event->ignore();
    }

    // A combo box takes a turn of the wheel as a choice. In the list of sets that would call
    // chooseSet(), which can save and switch sets, just because the user scrolled; so the hook
    // cancels each turn. The handler is set before the hook is started, so no turn gets past it.
    static void holdAgainstWheel(CMouseWheel& hook, QWidget& list) {
        hook.MouseWheel = [](bool& cancel) { cancel = true; };
        hook.Form(list);
        hook.SubClassHookForm();
    }

    QPushButton* naming(const QString& name, TextId caption, TextId help, SetNameMode mode) {
        return command(name, caption, help, [=, this] {
            sets.BeginSetNameEntry(mode);
            // The entry can be refused, as when DEFAULTS is to be renamed, and then there is no
            // box to go to.
            if (!sets.isNaming()) return;
            // Fills the box and brings it into view first; only then can the proposed name be
            // selected, so that typing replaces it.
            display();
            txtDesignParameterNew->setFocus();
            txtDesignParameterNew->selectAll();
        });
    }

    Section* setsFrame() {
        // Takes the limit from the rules, so box and rules cannot differ on the longest name.
        txtDesignParameterNew->limitTyping(DesignParameterSets::longestName);
        tip(*txtDesignParameterNew, tipNewName);
        QPushButton* accept =
            command("cmdDesignParameterNewOK", textOK, tipAcceptName, [this] { rules.acceptSetName(); });
        accept->setAutoDefault(true);  // Enter in the box leads there
        QPushButton* drop = command("cmdDesignParameterNewCancel", textCancel, tipDropName,
                                    [this] { sets.EndSetNameEntry(); });
        nameEntry = panel(row({label(text(textNewName), "lblDesignParameterNew"),
                               Piece(txtDesignParameterNew, 1), accept, drop}));

        QPushButton* add = naming("cmdDesignParameterAdd", textAdd, tipAdd, SetNameMode::add);
        setCommands = panel(
            row({add, naming("cmdDesignParameterCopy", textCopy, tipCopy, SetNameMode::copy),
                 naming("cmdDesignParameterRename", textRename, tipRename, SetNameMode::rename),
                 command("cmdDesignParameterDelete", textDelete, tipDelete, [this] { rules.deleteSet(); })}));
        add->hide();
        return frame("fraDesignParameters", textSetsFrame,
                     row({Piece(cboDesignParameter, 1), Piece(nameEntry, 1), setCommands}));
    }

    QWidget* miscellaneousFrame() {
        InputCombo* analysis =
            valueList("cboCompressionChordAnalysis", DefaultsList::chordAnalysis, tipAnalysis);
        InputCombo* reduction = valueList("cboWoodReduction", DefaultsList::woodReduction, tipWoodReduction);
        QWidget* wet = valueTick("chkWetUse", &DesignParameterInput::WetUse, textWetUse, tipWetUse);
        QWidget* repetitive = valueTick("chkRepetitive", &DesignParameterInput::RepetitiveMemberIncrease,
                                        textRepetitive, tipRepetitive);
        QLayout* values = column({new Field("Structure class:", *cboStructureClass),
                                  new Field("Compression chord analysis:", *analysis),
                                  new Field(text(textWoodReduction), *reduction), wet, repetitive, stretch});
        return fraMiscellaneous = frame("fraMiscellaneous", textMiscellaneous, values);
    }

    // A caption Live with the units psf becomes Live (psf). Units are read while the tab is built,
    // so a caption does not follow a later change of them.
    std::string withUnits(TextId caption, const std::string& units) const {
        return text(caption) + " (" + units + ")";
    }

    QGridLayout* baseLoads() {
        // Gives the loads the same size and number keys, so that they differ only in name, value
        // and help.
        const auto load = [this](const QString& name, DefaultsBox value, TextId help) {
            return valueBox(name, value, help, 8, numberKeys(services));
        };
        QWidget* partitionLabel = label(text(textPartition), "lblPartition");
        QWidget* partition = load("txtTopPartLoad", DefaultsBox::partition, tipPartition);
        // Differs from the other loads: its filter answers False for each key, and the box is
        // hidden once it is in the grid.
        QWidget* bottomLive = valueBox("txtBottomLL", DefaultsBox::bottomLive, tipBottomLive, 8,
                                       [](char, Text, bool) { return false; });

        auto* grid = new QGridLayout;
        // Cells go in from row 0 downwards, so the columns line up only by order: the third cell
        // of each is in row 2, the dead loads. Column 2 ends there, as there is no partition load
        // at the bottom.
        const auto addColumn = [grid](int x, std::initializer_list<QWidget*> cells) {
            int y = 0;
            for (QWidget* cell : cells) grid->addWidget(cell, y++, x);
        };
        addColumn(0, {label(withUnits(textLoads, engine.units.AreaLoadUnits()), "lblLoads"),
                      label(text(textLive), "lblLive"), label(text(textDead), "lblDead"), partitionLabel});
        addColumn(1, {label(text(textTop), "lblTop"), load("txtTopLL", DefaultsBox::topLive, tipTopLive),
                      load("txtTopDL", DefaultsBox::topDead, tipTopDead), partition});
        addColumn(2, {label(text(textBottom), "lblBottom"), bottomLive,
                      load("txtBottomDL", DefaultsBox::bottomDead, tipBottomDead)});
        bottomLive->hide();
        // Label and box go together, or a roof would show a caption without its box.
        floorParts.insert(floorParts.end(), {partitionLabel, partition});
        return grid;
    }

    Section* floorFrame() {
        // Imperial lists use whole pounds, so the box is given 4 in place of 5, and the point goes
        // to numberKeys(), which gets no such key otherwise.
        const bool wholePounds = engine.units.ListUnitSystem == imperialLists;
        EditBox* concentrated =
            valueBox("txtConcentratedLoad", DefaultsBox::concentrated, tipConcentrated, wholePounds ? 4 : 5,
                     numberKeys(services, "", wholePounds ? "." : ""));
        QWidget* deck = new Field(text(textDeck), *valueList("cboDeckMaterial", DefaultsList::deck, tipDeck));
        QWidget* topping = new Field("Topping:", *valueList("cboTopping", DefaultsList::topping));
        QWidget* ceiling = new Field("Ceiling:", *valueList("cboCeilingMaterial", DefaultsList::ceiling));
        QWidget* glued =
            valueTick("chkGluedFlooring", &DesignParameterInput::GluedFlooring, textGlued, tipGlued);
        QWidget* load = new Field(withUnits(textConcentrated, engine.units.ForceUnits()), *concentrated);
        Section* made = frame("fraFloorOptions", textFloorFrame,
                              column({row({Piece(deck, 3), Piece(load, 2)}),
                                      row({Piece(topping, 3), Piece(ceiling, 2)}), glued}));
        // The whole frame is one entry, so what is added inside it needs none of its own.
        floorParts.push_back(made);
        return made;
    }

    QWidget* loadsFrame() {
        auto* deflection =
            new Field(text(textDeflection),
                      *valueList("cboDeflectionCriteria", DefaultsList::deflection, tipDeflection), 18);
        // Stays disabled when display() enables the frame around it: Qt does not enable a child
        // that was disabled on its own.
        deflection->setEnabled(false);
        QLayout* loads = row({baseLoads(), stretch, Piece(deflection, 0, Qt::AlignTop)});
        Section* floor = floorFrame();
        fraRoofOptions =
            frame("fraRoofOptions", textRoofFrame,
                  column({valueTick("chkSnowUnbalancing", &DesignParameterInput::FullUnbalancedSnowLoad,
                                    textUnbalancedSnow, tipUnbalancedSnow)}));
        return fraApplicationLoads = frame("fraApplicationLoads", textLoadsFrame,
                                           column({loads, floor, fraRoofOptions, stretch}));
    }

    // Areas are not used, so it stays hidden.
    Section* areaFrame() {
        InputCombo* areas = nameList("cboAreaName", tipArea, [](const std::string&) {});
        displayTexts(*areas, {unusedAreaName}, unusedAreaName);
        auto* made =
            new Section(unusedAreaName,
                        row({new Field(text(textArea), *areas), browseButton(JobLevel::area, tipOtherArea),
                             new Field(text(textLocation),
                                       *nameList("cboLocation", tipLocation, [](const std::string&) {}))}));
        made->setObjectName("fraUnused");
        made->hide();
        return made;
    }

    DesignParameterSets& sets = rules.sets;
    // A choice goes through rules.chooseSet() and not sets.choose(), because the edits are
    // validated and the list of trusses refreshed on that way.
    InputCombo* const cboDesignParameter =
        nameList("cboDesignParameter", tipSet, [this](const std::string& name) { rules.chooseSet(name); });
    // Each change of the text goes to the sets at once; acceptSetName() gets no argument and works
    // with what stands there, and display() writes the same text back.
    EditBox* const txtDesignParameterNew = textBox("txtDesignParameterNew", [this](Text typed) {
        sets.newName(typed);
        return true;
    });
    InputCombo* const cboStructureClass =
        valueList("cboStructureClass", DefaultsList::structureClass, tipStructureClass);
    QWidget *nameEntry, *setCommands, *fraMiscellaneous, *fraApplicationLoads, *fraRoofOptions;
    std::vector<QWidget*> floorParts;
    // Members, because a hook has to last as long as the list it watches.
    CMouseWheel clsMWStructureClass, clsMWDesignParameter;
};

}  // namespace

// The class is visible only here; callers get a DefaultsTab and reach the rest through its virtual
// display().
DefaultsTab* makeParametersTab(const DefaultsContext& context) {
    return new ParametersTab(context);
}

}  // namespace trelvapi
