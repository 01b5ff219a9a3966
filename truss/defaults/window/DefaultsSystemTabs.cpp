// The last tabs of the Defaults window: what the program starts from, and the one that is never shown.
#include "DefaultsTabs.h"
#include "platform/qt/RowsView.h"
#include "truss/services/KeyFilters.h"
#include "truss/workspace/window/LinesBox.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textUserFrame{22002}, textSaveLines{22017}, textLinesNote{49904}, textLinesNoteEnd{49905};
constexpr TextId textDurationsFrame{22003};
constexpr TextId tipLines{22251}, tipSaveLines{22257}, tipMemberKind{24252};

// What one box for a load duration needs: its object name, the value that it edits, its caption
// and its help.
struct DurationBox {
    const char* name;
    DefaultsBox value;
    TextId caption, help;
};
// durationsFrame() makes one box for each entry, from left to right in this order.
constexpr DurationBox durationBoxes[] = {
    {"txtLD(2)", DefaultsBox::floorDuration, TextId{22004}, TextId{22252}},
    {"txtLD(3)", DefaultsBox::snowDuration, TextId{22005}, TextId{22253}},
    {"txtLD(4)", DefaultsBox::roofDuration, TextId{22006}, TextId{22254}},
    {"txtLD(5)", DefaultsBox::windDuration, TextId{22007}, TextId{22255}},
    {"txtLD(6)", DefaultsBox::quakeDuration, TextId{22008}, TextId{22256}},
};

// Qt takes a single & in a caption as the mark of a shortcut key, so && is needed to show one &.
constexpr const char* features[] = {"Use New Load Factors", "Zero Moments, Bottom Chord Appl. Loads",
                                    "Full Chord Section (7 && 8 - Interaction)",
                                    "Partial Span Live Load (Webs)"};

// Edits the lines of user information and the load durations. The lines go to the engine as they
// change, but are saved only by their button; the durations go through the rules, like other
// percent boxes.
class SystemTab : public DefaultsTab {
public:
    // durationsFrame() also sets fraLoadDurations, which display() uses, so it has to run here,
    // before the tab is first shown.
    explicit SystemTab(const DefaultsContext& context) : DefaultsTab(context) {
        fill(*this, column({userFrame(), durationsFrame(), featuresFrame(), stretch}));
    }

    void display() override {
        DefaultsTab::display();
        txtUserInformation->display(engine.UserInformation);
        // Disabling the frame disables the boxes in it, so none of them needs a check of its own.
        fraLoadDurations->setEnabled(rules.edits.durationsEditable());
    }

private:
    Section* userFrame() {
        tip(*txtUserInformation, tipLines);
        // The box stays at its minimum height, and spare room goes to the stretch at the bottom of
        // the tab.
        txtUserInformation->setFixedHeight(txtUserInformation->minimumHeight());
        QWidget* save =
            command("cmdUI", textSaveLines, tipSaveLines, [this] { rules.saveUserInformation(); });
        // The note is kept as two texts, joined here by a line break into one label.
        QLayout* beside =
            column({note(text(textLinesNote) + "\n" + text(textLinesNoteEnd), "lbl"), save, stretch});
        return frame("fraUserInformation", textUserFrame, row({Piece(txtUserInformation, 1), beside}));
    }

    QWidget* durationsFrame() {
        QHBoxLayout* boxes = row({});
        for (const DurationBox& box : durationBoxes)
            boxes->addWidget(new Field(text(box.caption), *percentBox(box.name, box.value, box.help)));
        // The stretch takes the spare width, so that the boxes keep together at the left.
        boxes->addStretch(1);
        return fraLoadDurations = frame("fraLoadDurations", textDurationsFrame, boxes);
    }

    // The window switches them all on, and offers no choice.
    Section* featuresFrame() {
        QVBoxLayout* ticks = column({});
        for (const char* feature : features) {
            auto* tick = new QCheckBox(feature);
            tick->setChecked(true);
            ticks->addWidget(tick);
        }
        auto* made = new Section("", ticks);
        made->setObjectName("Frame1");
        made->setEnabled(false);
        made->hide();
        return made;
    }

    // A change is stored in the engine before changed() redraws the window. The other way round,
    // display() would put the old lines back into the box.
    LinesBox* const txtUserInformation =
        new LinesBox(services, "txtUserInformation", [this](const auto& lines) {
            engine.UserInformation = lines;
            changed();
        });
    // Has no value until durationsFrame() has run.
    QWidget* fraLoadDurations;
};

// Nothing reads what is entered here: the deflection limits follow from the structure class.
class DeflectionTab : public DefaultsTab {
public:
    explicit DeflectionTab(const DefaultsContext& context) : DefaultsTab(context) {
        QWidget* reset = command("cmdResetToFactory", "reset all to default settings",
                                 [this] { rules.edits.resetToFactory(); });
        QLayout* above = row({memberKind("opt(1)", "joist or header member", true),
                              memberKind("opt(2)", "beam member", false), stretch, reset});
        fill(*this, column({above, Piece(limitsGrid(), 1)}));
    }

private:
    // Qt lets only one radio button under the same parent be checked. Both end up as children of
    // the tab, so they need no group: checking the second clears the first.
    QRadioButton* memberKind(const QString& name, const char* caption, bool chosen) {
        auto* made = new QRadioButton(caption);
        made->setObjectName(name);
        made->setChecked(chosen);
        tip(*made, tipMemberKind);
        return made;
    }

    // Makes a grid of one row with two cells, for live and total load. The filter looks at each
    // key typed into a cell, and the model keeps the text that was entered.
    RowsView* limitsGrid() {
        const KeyFilter digits = [this](char key, Text, bool) { return NumericKeyFilter(services, key); };
        auto* limits = new RowsModel(
            {{"Live load, L/", 0, Qt::AlignRight, digits}, {"Total load, L/", 0, Qt::AlignRight, digits}});
        limits->setParent(this);
        // A single row of two empty cells, so there is something to type into from the start.
        limits->display({RowsModel::Row(2)});
        // Changes a copy of the rows and displays it whole. After 360 is entered under live load,
        // rows[0][0] is "360" and the other cell is as before. The model may be held by a bare
        // pointer here, since it is the one that keeps this handler.
        limits->onEntered([limits](int row, int column, Text entered) {
            std::vector<RowsModel::Row> rows = limits->rows();
            rows[row][column] = entered;
            limits->display(rows);
            return true;
        });
        return new RowsView("grdDeflection", *limits);
    }
};

}  // namespace

DefaultsTab* makeSystemTab(const DefaultsContext& context) {
    return new SystemTab(context);
}

DefaultsTab* makeDeflectionTab(const DefaultsContext& context) {
    return new DeflectionTab(context);
}

}  // namespace trelvapi
