/*
 * Carries the user's entries for a fixed panel layout into the boxes and grids of gfrmPanels, and
 * tries that layout out as a preview. An entry is checked first and written only if it passes,
 * then changed() drops the preview and the design that no longer match. Selected columns are kept
 * for each chord, and the insert and delete commands use them up. The preview builds its model in
 * a run of its own and keeps a copy for draw().
 */
#include "PanelsPage.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/design/RunStart.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/layout/LayoutTexts.h"
#include "truss/layout/PanelGroups.h"
#include "truss/layout/PanelInputs.h"
#include "truss/matching/FixedLayoutDesign.h"
#include "truss/materials/MaterialPicture.h"
#include "truss/records/InputQuestions.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId limitLeastEndToFirstPin{5901}, limitMostEndToFirstPin{5902}, textEndToFirstPin{5537};
constexpr TextId limitLeastFirstWeb{5903}, limitMostFirstWeb{5904}, textFirstWeb{5538};
constexpr TextId textBothChordsSelected{5503}, textSelectOneChord{5504};
constexpr TextId textNothingSelected{5505}, textSelectColumns{5506}, textNoRoomForColumns{5507};
constexpr TextId textNoNumberOfPanels{657};
constexpr TextId textPreviewLacksHardware{5501}, textPreviewFailed{5502}, textFirstPanelMisses{5018};

constexpr int largestQuantity = 9999;

// A column outside the grid is an empty one.
void copyColumn(quenmar::cGrid& grid, int from, int to) {
    // Columns are counted from 1, so a caller can pass 0 to ask for an empty column.
    const bool exists = from >= 1 && from <= panelGridColumns;
    for (int row : {quantityRow, lengthRow, mainRow})
        grid.Item(to, row) = exists ? grid.Item(from, row) : quenmar::cGrid::Cell{};
}

void InsertColumns(quenmar::cGrid& grid, ColumnRange range) {
    // Goes from the right, so that each column is read before it is overwritten. With columns 3
    // and 4 selected, 5 takes the old 3 and 6 the old 4, while 3 and 4 are emptied.
    for (int column = panelGridColumns; column >= range.first; --column)
        copyColumn(grid, range.holds(column) ? 0 : column - range.size(), column);
}

void DeleteColumns(quenmar::cGrid& grid, ColumnRange range) {
    // Goes from the left, for the same reason. With 1 and 2 selected, 1 takes the old 3, and the
    // last two columns are filled from beyond the grid and so become empty.
    for (int column = range.first; column <= panelGridColumns; ++column)
        copyColumn(grid, column + range.size(), column);
}

}  // namespace

// Locks the panels, and clears what a box out of reach has kept from another support: that would spoil the
// layout.
void PanelsPage::activate() {
    if (!workspace.isLocked(Lock::panels)) workspace.SetLockButton(Lock::panels, true);
    if (!hasEndToFirstPin()) form.txtTopLeftCutoff.Text("0");
    for (End end : bothEnds) {
        // The second pin of an end has its box right after the first.
        if (!hasSecondPin(end)) pinBoxes(form)[firstPinPlace(end) + 1]->Text("");
    }
}

void PanelsPage::deactivate() {
    // Neither the selection nor the preview outlives a visit to the page.
    selected = {};
    previewed.reset();
}

bool PanelsPage::draw(Canvas& picture) {
    // A preview takes precedence over the picture of the truss's own run.
    if (previewed) DrawTrussGeometry(picture, *previewed, records.input);
    return previewed || DrawTrussPicture(picture, records, workspace.run);
}

bool PanelsPage::hasEndToFirstPin() const {
    return !bIsClipEndConfiguration(records.input, End::left);
}

bool PanelsPage::hasSecondPin(End end) const {
    return records.input[end].EndIsCantilevered();
}

void PanelsPage::changed() {
    previewed.reset();
    workspace.forgetDesign();
}

void PanelsPage::keyPressed() {
    // Without a layout there is no design to forget.
    if (workspace.hasLayout()) changed();
}

bool PanelsPage::enterQuantity(Chord chord, int column, Text typed) {
    const std::optional<int> quantity = typedCount(typed);
    // An empty text is allowed and empties the cell. Anything else must be a whole number from 0
    // to 9999, and a refusal leaves the cell as it was.
    if (!trimmed(typed).empty() && !(quantity && *quantity >= 0 && *quantity <= largestQuantity))
        return refuseTyped(services, typed, textNoNumberOfPanels);
    gridOf(form, chord).SetText(column, quantityRow, quantity ? plain(*quantity) : "");
    changed();
    return true;
}

bool PanelsPage::enterLength(Chord chord, int column, Text typed) {
    // The cell gets the text as converted, with four decimals: 23.83333333 becomes 23.8333". Later
    // readers of the grid therefore work with the rounded length.
    const Converted length = engine.units.readLength(typed, false, engine.units.DecimalMask(4));
    if (length.refused() || length.value < 0) return refuseLength(services, typed);
    gridOf(form, chord).SetText(column, lengthRow, length.text);
    changed();
    return true;
}

void PanelsPage::markMainPanels(Chord chord, int column, bool marked) {
    gridOf(form, chord).Item(column, mainRow).Value = marked;
    changed();
}

bool PanelsPage::enterEndToFirstPin(Text typed) {
    const ValueRule rule{ValueKind::length, limitLeastEndToFirstPin, limitMostEndToFirstPin, true};
    return enterDistance(form.txtTopLeftCutoff,
                         ValidateTextBoxValue(engine.units, typed, rule, textEndToFirstPin));
}

bool PanelsPage::enterFirstWeb(Text typed) {
    ValueRule rule{ValueKind::length, limitLeastFirstWeb, limitMostFirstWeb, true};
    // Four decimals, as for the lengths in the grids.
    rule.mask = engine.units.DecimalMask(4);
    return enterDistance(form.txtFirstWeb, ValidateTextBoxValue(engine.units, typed, rule, textFirstWeb));
}

bool PanelsPage::enterDistance(quenmar::cListBox& box, const CheckedValue& checked) {
    // The box is written after this check, so a value beyond its limits changes neither the box
    // nor the design.
    if (!checked.valid()) return refuse(services, checked.error, boxInformation);
    box.Text(checked.shown);
    changed();
    return true;
}

void PanelsPage::enterBearingPin(int place, Text typed) {
    // The text is taken as typed, without a check or a message here.
    pinBoxes(form)[place]->Text(typed);
    changed();
}

void PanelsPage::toggleNumberOfWebs() {
    // Goes back and forth between 1 and 2; whatever is not 1 becomes 1.
    showNumberOfWebs(engine.units, form.cmdNumberWeb.Value == 1 ? 2 : 1, form);
    changed();
}

void PanelsPage::clear() {
    ClearPanelInputs(engine.units, form);
    changed();
}

void PanelsPage::selectColumn(Chord chord, int column, bool extend) {
    std::optional<ColumnRange>& range = selected[chord];
    if (range && extend) {
        // A column inside the range leaves it unchanged. With 4 selected, adding 3 gives 3 to 4.
        range = {std::min(range->first, column), std::max(range->last, column)};
    } else if (range && range->size() == 1 && range->holds(column)) {
        // Only a range of one column is let go by a click. A click inside a wider range falls
        // through and selects that column alone, as does `extend` with nothing selected.
        range.reset();
    } else {
        range = {column, column};
    }
}

bool PanelsPage::isSelected(Chord chord, int column) const {
    return selected[chord] && selected[chord]->holds(column);
}

std::optional<Chord> PanelsPage::chordToEdit() {
    const bool inTop = selected[Chord::top].has_value(), inBottom = selected[Chord::bottom].has_value();
    // Exactly one chord has a selection. If the two are equal, inTop tells whether both or neither
    // have one, and so picks the message.
    if (inTop != inBottom) return inTop ? Chord::top : Chord::bottom;
    prompt(services, services.texts.caption(inTop ? textBothChordsSelected : textNothingSelected) +
                         lineBreak + services.texts.caption(inTop ? textSelectOneChord : textSelectColumns));
    return std::nullopt;
}

void PanelsPage::insertColumns() {
    const std::optional<Chord> chord = chordToEdit();
    // A range that reaches the last column leaves no place to push its groups to. It is refused
    // and stays selected.
    if (chord && selected[*chord]->last >= panelGridColumns) {
        prompt(services, textNoRoomForColumns);
    } else if (chord) {
        // The selection is given up with the edit, since its columns now hold other groups.
        InsertColumns(gridOf(form, *chord), *std::exchange(selected[*chord], {}));
    }
    // Reached after a refusal too, so the command costs the design even when no cell has changed.
    changed();
}

void PanelsPage::deleteColumns() {
    if (const std::optional<Chord> chord = chordToEdit())
        DeleteColumns(gridOf(form, *chord), *std::exchange(selected[*chord], {}));
    changed();
}

// The preview is a run of its own, with options of its own.
void PanelsPage::preview() {
    previewed.reset();
    workspace.ResetDesignState();
    ResetStatusTexts(services.texts, form);

    DesignRun run;
    // A copy, so the request for a fixed layout ends with this call, however the run ends, and no
    // later design inherits it.
    RunOptions options = engine.options;
    options.FixedLayoutRequested = true;
    DesignView nobody;
    const DesignContext context{
        services, engine.units, engine.forms, engine.PropertyDB, engine.unitCosts, engine.job, records,
        options,  run,          nobody};
    FixedLayoutState state;
    state.isPreview = true;

    // startRun calls this as its first layout. An empty answer means no complaint; a RunStop
    // carries the words for the user.
    const auto build = [&]() -> std::optional<RunStop> {
        if (!TryFixedLayout(context, state, LayoutSource::dialog))
            return RunStop{StopReason::layout, fixedLayoutFailure(services.texts, state).words};
        // Copied because `run` is gone when preview() returns. It is set before the bearing is
        // checked, so a layout that misses the bearing is still drawn next to its message.
        previewed = run.mesh.model;
        BuildPanelGroups(context.layout());
        ReportPanelLayout(context.layout(), form);
        const std::string complaint = leftBearingComplaint(run.mesh);
        if (complaint.empty()) return std::nullopt;
        return RunStop{StopReason::layout, complaint};
    };
    const std::optional<RunStop> stop = startRun(context, {.textOfNoHardware = textPreviewLacksHardware,
                                                           .textOfUnsuitableSlopes = textPreviewFailed,
                                                           .textOfErrorInReset = textPreviewFailed,
                                                           .textOfErrorInInput = textPreviewFailed,
                                                           .textOfErrorInProperties = textPreviewFailed,
                                                           .textOfErrorInTemplates = textPreviewFailed,
                                                           .textOfErrorInFirstLayout = textPreviewFailed,
                                                           .firstLayout = build});
    // A stop without words is passed over in silence.
    if (stop && !stop->message.empty()) services.messages.ReportMessage(stop->message, boxInformation);
}

std::string PanelsPage::leftBearingComplaint(const MeshRecords& mesh) const {
    const double miss = std::abs(leftBearingMiss(mesh.model, records.input, records.chords, mesh.bearings));
    // The miss counts the same in both directions, and one equal to the tolerance still passes.
    // Without an end-to-first-pin distance to correct, there is no complaint.
    if (!hasEndToFirstPin() || miss <= leftBearingTolerance) return {};
    return services.texts.caption(textFirstPanelMisses) + " " + FormatPanelLength(engine.units, miss);
}

}  // namespace trelvapi
