/*
 * Turns the user's entries for bridging rows into the truss's BridgingState, and answers what to
 * show from that state and the model, read afresh at each call. An edit builds a changed copy of
 * the row table and hands it to StoreBridgingRows, which drops the results, fits the offsets to
 * the chosen type and brings the figures of the pins up to date. Panel points are named by their
 * position on the bottom chord, counted from 1, and nodeAt gives the node under which a row is
 * kept.
 */
#include "BridgingPage.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/checks/BridgingPins.h"
#include "truss/layout/Bridging.h"
#include "truss/materials/MaterialPicture.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textRowsLocked{4001}, textRowCount{4002}, textNoRowCount{4004}, textDesignFirst{4504};
constexpr TextId textRowsAtPins{4005}, textRowsBesidePins{4006}, textRowsAtOrBesidePins{4007};

struct BridgingType {
    int code;  // as BridgingOptions
    TextId name;
};
constexpr BridgingType automatic{1, TextId{4010}}, besidePins{2, TextId{4011}}, heavy{6, TextId{4019}};

// The order counts: ChosenTypeListIndex and chooseType both use places in this list, counted from
// 0. Double chords are asked about first, so they are never offered the automatic type.
std::vector<BridgingType> typesOf(int series) {
    if (isDoubleChordSeries(series)) return {besidePins, heavy};
    if (hasTwinChords(series)) return {automatic, besidePins, heavy};
    return {automatic};
}

// Adding a row after this call leaves one row at the node, however many it had.
Table<BridgingRow> without(int node, const Table<BridgingRow>& rows) {
    Table<BridgingRow> others;
    for (const BridgingRow& row : rows) {
        if (row.NodeNumber != node) others.add(row);
    }
    return others;
}

}  // namespace

bool BridgingPage::CanShowBridging() {
    if (!workspace.RequireTrussLayout("Bridging")) return false;
    // A stored count of 0 is still a count, so the page opens again after clear().
    return bridging.BridgingLocationsLocked || bridging.NumberBridgingRows ||
           refuse(services, textDesignFirst, boxOK);
}

// A design that places no row leaves the type of whatever series the truss had before.
void BridgingPage::activate() {
    workspace.lockWithPanels(Lock::bridging);
    SetBridgingOption(bridging, input.Series, bridging.PinBearing, bridging.BridgingOptions);
}

bool BridgingPage::draw(Canvas& picture) {
    // The plain truss picture is the fallback, drawn when the bridging picture answers false.
    return BridgingPictureDraw(picture, records, run) || DrawTrussPicture(picture, records, run);
}

int BridgingPage::nodeAt(int position) const {
    return BridgingRowNode(model, input, Chord::bottom, position);
}

Table<BridgingPage::Position> BridgingPage::positions() const {
    Table<Position> all;
    const int count = CountBridgingPositions(model, input);
    for (int number = 1; number <= count; ++number) {
        const int node = nodeAt(number);
        Position position{.isSupport = model.supportAt(node).has_value(), .row = {}};
        for (const BridgingRow& row : bridging.BridgingRows) {
            // The search runs on to the end, so the last row would count if a node had several.
            if (row.NodeNumber == node) position.row = row.Offset;
        }
        // Without a design record for the node there is no use to show, and percent stays empty.
        if (run.tables.PanelPointDesign.has(node))
            position.percent = PanelRatioPercent(run.tables, node, position.row.has_value());
        all.add(position);
    }
    return all;
}

std::vector<std::string> BridgingPage::types() const {
    std::vector<std::string> names;
    for (const BridgingType& type : typesOf(input.Series)) names.push_back(services.texts.caption(type.name));
    return names;
}

int BridgingPage::ChosenTypeListIndex() const {
    const std::vector<BridgingType> offered = typesOf(input.Series);
    // The stored code may belong to another series: code 6 is not found where the automatic type
    // is the only one offered.
    const auto found = std::ranges::find(offered, bridging.BridgingOptions, &BridgingType::code);
    return found == offered.end() ? -1 : static_cast<int>(found - offered.begin());
}

bool BridgingPage::offersTypes() const {
    return !isRoutedSeries(input.Series);
}

std::string BridgingPage::status() const {
    const TextDatabase& texts = services.texts;
    if (bridging.BridgingLocationsLocked) return texts.caption(textRowsLocked);
    if (!bridging.NumberBridgingRows) return texts.caption(textNoRowCount);
    return replaceAll(texts.caption(textRowCount), "<number of bridging rows>",
                      plain(*bridging.NumberBridgingRows));
}

std::string BridgingPage::seriesRule() const {
    return services.texts.caption(isRoutedSeries(input.Series)        ? textRowsAtPins
                                  : isDoubleChordSeries(input.Series) ? textRowsBesidePins
                                                                      : textRowsAtOrBesidePins);
}

void BridgingPage::chooseType(int place) {
    const int code = typesOf(input.Series).at(place).code;
    // Choosing the type that is already set must not cost the user the results.
    if (code == bridging.BridgingOptions) return;
    bridging.BridgingOptions = code;
    // This has to be set before the rows are stored, because StoreBridgingRows asks isAutomatic()
    // whether they have a side.
    bridging.PinBearing = code == automatic.code;
    StoreBridgingRows(bridging.BridgingRows);
}

void BridgingPage::tickPosition(int position, bool ticked) {
    if (positions()[position].isSupport) return;
    // The old row goes first even when the box is ticked, so a second tick makes no double. The
    // new row gets its side in StoreBridgingRows.
    Table<BridgingRow> rows = without(nodeAt(position), bridging.BridgingRows);
    if (ticked) rows.add({nodeAt(position)});
    StoreBridgingRows(std::move(rows));
}

void BridgingPage::turnSide(int position) {
    const Position shown = positions()[position];
    // There is a side to turn only where a row stands, at no support, and with a type that is not
    // automatic.
    if (!shown.row || shown.isSupport || isAutomatic()) return;
    Table<BridgingRow> rows = without(nodeAt(position), bridging.BridgingRows);
    const bool wasAfter = shown.row == BridgingOffset::afterPin;
    rows.add({nodeAt(position), wasAfter ? BridgingOffset::beforePin : BridgingOffset::afterPin});
    StoreBridgingRows(std::move(rows));
}

void BridgingPage::clear() {
    // With no rows there is nothing to clear, and the results stay.
    if (!bridging.BridgingRows.empty()) StoreBridgingRows({});
}

// A row that needs a side and has none yet stands before its pin.
void BridgingPage::StoreBridgingRows(Table<BridgingRow> rows) {
    workspace.dropResults();
    for (BridgingRow& row : rows) {
        if (isAutomatic()) {
            row.Offset = BridgingOffset::atPin;
        } else if (row.Offset == BridgingOffset::atPin) {
            row.Offset = BridgingOffset::beforePin;
        }
    }
    // This may change the table: two rows that would share a panel come back as one. The count is
    // therefore taken afterwards, and before the move empties `rows`.
    SplitBridgingTable(model, input, rows, NeighbourRows::keep);
    bridging.NumberBridgingRows = rows.size();
    bridging.BridgingRows = std::move(rows);
    // The pin records can outlast the dropped results. Refreshing them lets positions() show the
    // effect of the new rows before the next design.
    if (!run.tables.PanelPointDesign.empty())
        ApplyBridgingToPins(model, input, run.properties, bridging, run.tables);
}

}  // namespace trelvapi
