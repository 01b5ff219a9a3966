/*
 * Works out how many rows of bridging a truss gets and where along the bottom chord they stand.
 * DesignBridging first settles an invalid model and locked rows, which need no placement.
 * Otherwise a RowPlacement gathers the rows of the span, whose number ReadBridgingRowCount finds
 * in the defaults, and those of long cantilevers. These steps can add rows out of order or twice
 * on one pin, so SplitBridgingTable has to run before the rows and their count go into the
 * BridgingState.
 */
#include "Bridging.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "TextNumbers.h"
#include "platform/Error.h"
#include "truss/properties/DataRow.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/Defaults.h"

namespace trelvapi {
namespace {

// The first row from a top chord bearing, in inches from its pin.
struct Window {
    double nearest, farthest;
};
constexpr Window floorWindow{42, 78}, roofWindow{72, 120};
constexpr double closerWithOneTopBearing = 24;

constexpr double reachBeyondPanel = 2;  // a pin further from a target than a panel and this does not serve it
constexpr double sameDistance = 0.001;

constexpr double longCantileverDepths = 3;
constexpr double cantileverRowShare = 0.4;  // of its length, from the bearing

// Gathers the rows of several placement calls in one unsorted table. It refers to the model, input
// and chords of its context and lists the pins once, in the constructor, so these must outlive it
// and not change meanwhile.
class RowPlacement {
public:
    RowPlacement(const LayoutContext& context, const DesignParameterInput& parameters)
        : model(context.mesh.model),
          input(context.input),
          chords(context.chords),
          window(parameters.isFloor() ? floorWindow : roofWindow),
          reach(context.properties.PanelSizes.MaxTopPanelLengthAsRead + reachBeyondPanel) {
        const ChordLists lists = ChordSegmentNodeLists(model, input);
        for (const int pin : lists.Nodes[Chord::bottom]) {
            if (isSecondApexNode(model, input, Chord::bottom, pin)) continue;
            allPins.push_back(pin);
            // allPins also has the pins beyond the bearings, which a cantilever row needs;
            // spanPins has those strictly between them.
            if (isInSpan(pin)) spanPins.push_back(pin);
        }
    }

    // The rows are fastened to the chord, on that side of the nearest pin where they belong.
    void placeBesidePins(int count) {
        for (int row = 1; row <= count; ++row) {
            // Four rows on a span of 288 aim at 57.6, 115.2, 172.8 and 230.4 from the left
            // bearing. With a pin at 60 the first row goes before it; with one at 108 the second
            // goes after it.
            const double target = bearingX(End::left) + row * chords.DesignSpan / (count + 1);
            const std::optional<int> pin = nearest(spanPins, target);
            if (pin)
                rows.add({*pin, target >= model.NodeX[*pin] ? BridgingOffset::afterPin
                                                            : BridgingOffset::beforePin});
        }
    }

    // A bottom chord that neither bears nor has a ceiling needs a row near its free end.
    void placeOnPins(int count, bool directCeiling) {
        const double left = bearingX(End::left), right = bearingX(End::right);
        const bool leftIsFree = input.LeftEnd.IsTopChordBearing,
                   rightIsFree = input.RightEnd.IsTopChordBearing;
        if (directCeiling || (!leftIsFree && !rightIsFree))
            return spread(count, left, left + chords.DesignSpan);
        // A single row goes to the middle; placeFromBothEnds would add two, one from each end.
        if (count == 1) return spread(1, left, right);
        if (leftIsFree && rightIsFree) return placeFromBothEnds(count);

        const End end = leftIsFree ? End::left : End::right;
        // The end row comes first, because the others are spread from where it landed to the held
        // end. With it at 36 on a span of 288, two more aim at 120 and 204.
        const double first = addEndRow(end, pinInWindow(end, closerWithOneTopBearing));
        spread(count - 1, leftIsFree ? first : left, leftIsFree ? left + chords.DesignSpan : first);
    }

    void placeOnCantilever(End end) {
        const auto extension = [&](Chord chord) {
            return std::abs(chords.CantileverChordExtension[EndChordToCode(chord, end)]);
        };
        const double length = std::max(extension(Chord::top), extension(Chord::bottom));
        const double depth = std::abs(input[end].TrussDepth);
        if (!input[end].EndIsCantilevered() || depth == 0 || length <= longCantileverDepths * depth) return;
        // The target lies outside the span, hence allPins. A cantilever of 75 aims at 30 outward
        // from the bearing.
        add(nearest(allPins, bearingX(end) - inward(end) * cantileverRowShare * length));
    }

    Table<BridgingRow> rows;

private:
    // The values are signs: nearest multiplies them by a pin's offset from the target, and
    // pinInWindow makes them from inward.
    enum class Side { either = 0, atOrAfter = 1, atOrBefore = -1 };

    double bearingX(End end) const { return model.NodeX[innerSupportNode(model, end)]; }
    // Compares node numbers instead of x, and so relies on numbers that grow from left to right.
    // The bearings themselves are outside.
    bool isInSpan(int node) const {
        return node > innerSupportNode(model, End::left) && node < innerSupportNode(model, End::right);
    }

    // The pin that is nearest to a place; of two that are as near, the right one.
    std::optional<int> nearest(const std::vector<int>& pins, double target, Side side = Side::either) const {
        const auto distance = [&](int pin) { return std::abs(model.NodeX[pin] - target); };
        std::optional<int> best;
        // Goes from right to left, so a pin further left wins only if it is nearer by more than
        // sameDistance. Between pins at 132 and 156 a target of 144 gets 156.
        for (auto pin = pins.rbegin(); pin != pins.rend(); ++pin) {
            if (numberOf(side) * (model.NodeX[*pin] - target) < 0) continue;
            if (!best || distance(*pin) < distance(*best) - sameDistance) best = *pin;
        }
        return best && distance(*best) <= reach ? best : std::nullopt;
    }

    // The pin in the window that is furthest from the bearing; when the window holds none, the first behind
    // it.
    std::optional<int> pinInWindow(End end, double closer = 0) const {
        const int step = inward(end);
        const auto at = [&](double distance) { return bearingX(end) + step * (distance - closer); };
        const std::optional<int> first = nearest(spanPins, at(window.nearest), Side{step});
        const std::optional<int> last = nearest(spanPins, at(window.farthest), Side{-step});
        if (!first || !last) return first ? first : last;
        // When last lies nearer to the bearing than first, the window fell between two pins. With
        // pins at 36 and 84 and a window of 42..78, first is 84, last is 36, and 84 is taken.
        return step * (*last - *first) >= 0 ? last : first;
    }

    // On a short truss the two windows meet or cross, and the rows step apart.
    void placeFromBothEnds(int count) {
        std::optional<int> left = pinInWindow(End::left), right = pinInWindow(End::right);
        // Bottom pins side by side differ by 2 in node number. If the left end chose 8 and the
        // right end 6, they change places and the right one moves on to 10. Where 10 is outside
        // the span, right becomes equal to left and the next step parts them.
        if (left && right && *left - *right == 2) {
            std::swap(left, right);
            right = isInSpan(*right + 2) ? *right + 2 : left;
        }
        // Both ends chose one pin: 8 becomes 6 and 10. A side with no further pin in the span
        // stays; if both stay, SplitBridgingTable later merges the two rows.
        if (left && left == right) {
            if (isInSpan(*left - 2)) *left -= 2;
            if (isInSpan(*right + 2)) *right += 2;
        }
        const double from = addEndRow(End::left, left), to = addEndRow(End::right, right);
        spread(count - 2, from, to);
    }

    // Adds the row of an end, and answers the x from which the other rows are spread.
    double addEndRow(End end, std::optional<int> pin) {
        add(pin);
        return pin ? model.NodeX[*pin] : bearingX(end);
    }

    // Spreads the rows at equal distances between two places, and at neither of them.
    void spread(int count, double from, double to) {
        for (int row = 1; row <= count; ++row) add(nearest(spanPins, from + (to - from) * row / (count + 1)));
    }

    void add(std::optional<int> pin) {
        if (pin) rows.add({*pin, BridgingOffset::atPin});
    }

    const TrussModel& model;
    const TrussInput& input;
    const ChordGeometry& chords;
    const Window window;
    const double reach;
    std::vector<int> allPins, spanPins;  // of the bottom chord, without a scissors apex
};

void placeSpanRows(const LayoutContext& context, const DesignParameterInput& parameters,
                   RowPlacement& placement, BridgingState& bridging) {
    const int series = context.input.Series;
    const int count =
        ReadBridgingRowCount(context.services, series, context.chords.DesignSpan,
                             parameters.MemberApplication, IsDirectCeiling(context.input, parameters))
            .value_or(0);
    if (count <= 0 || (!isRoutedSeries(series) && !hasTwinChords(series))) return;

    // Routed series take their rows on the pins whatever PinBearing says; among the others, double
    // chord series take them beside the pins even when it is set.
    const bool onPins = isRoutedSeries(series) || (bridging.PinBearing && !isDoubleChordSeries(series));
    if (onPins || isDoubleChordSeries(series))
        SetBridgingOption(bridging, series, onPins, bridging.BridgingOptions);
    if (onPins) {
        placement.placeOnPins(count, IsDirectCeiling(context.input, parameters));
    } else {
        placement.placeBesidePins(count);
    }
}

// Drops the rows whose node number is above NodeCount - 2. The rest keep their order and are
// neither sorted nor merged.
void keepUserRows(const TrussModel& model, BridgingState& bridging) {
    if (bridging.BridgingRows.empty()) return;
    Table<BridgingRow> kept;
    for (const BridgingRow& row : bridging.BridgingRows) {
        if (row.NodeNumber <= model.NodeCount - 2) kept.add(row);
    }
    bridging.NumberBridgingRows = kept.size();
    bridging.BridgingRows = std::move(kept);
}

}  // namespace

bool DesignBridging(const LayoutContext& context, const DesignParameterInput& parameters,
                    BridgingState& bridging) {
    const TrussModel& model = context.mesh.model;
    if (!IsMeshValid(model, context.input)) {
        // An absent count tells a failed design from one with 0 rows. The table itself is left
        // alone.
        bridging.NumberBridgingRows.reset();
        return false;
    }
    if (bridging.BridgingLocationsLocked) {
        keepUserRows(model, bridging);
        return true;
    }

    RowPlacement placement(context, parameters);
    if (context.control.FixedLayoutDesigned) placeSpanRows(context, parameters, placement, bridging);
    if (!hasTwinChords(context.input.Series)) {
        for (End end : bothEnds) placement.placeOnCantilever(end);
    }
    SplitBridgingTable(model, context.input, placement.rows, NeighbourRows::part);
    bridging.NumberBridgingRows = placement.rows.size();
    bridging.BridgingRows = std::move(placement.rows);
    return true;
}

std::optional<int> ReadBridgingRowCount(Services& services, int series, double span, Application application,
                                        bool directCeiling) {
    const BridgedTruss truss{dataSeries(series, &SharedData::bridging), numberOf(application), span,
                             directCeiling};
    std::optional<std::map<BridgedTruss, int>>& known = services.bridgingRows;
    // The store is optional; without it each call reads the database. Its key holds the same four
    // values as the query below, so a new query parameter has to go into the key too.
    if (known && known->contains(truss)) return known->at(truss);

    QueryDatabase defaults;
    try {
        defaults = OpenDefaultsDB(services);
    } catch (const platform::Error&) {
        const MessageText subject = services.texts.sGetmessage(textBridgingDatabase);
        services.messages.ReportMessage(
            subject + " Defaults_QW " + services.texts.caption(textBridgingNotOpened),
            platform::boxInformation);
        // Nothing is stored on this way out, so the next call tries the database again.
        return {};
    }
    const DataRow row(defaults, "qryBridgingRowCount",
                      {{"Enter Series ID", truss.series},
                       {"Enter Member Application", truss.application},
                       {"Enter Span", span},
                       {"Enter Direct Ceiling", directCeiling ? 1 : 0}});
    const int count = row.any() ? static_cast<int>(row.numberOrZero("Row Count")) : 0;
    if (known) known->emplace(truss, count);
    return count;
}

void SplitBridgingTable(const TrussModel& model, const TrussInput& input, Table<BridgingRow>& rows,
                        NeighbourRows neighbours) {
    if (rows.empty()) return;
    const Table<int> pins = ChordSegmentNodeLists(model, input).Nodes[Chord::bottom];
    const auto pinNumber = [&](const BridgingRow& row) {
        return PanelPointNumber(model, input, Chord::bottom, row.NodeNumber).value_or(0);
    };
    std::ranges::stable_sort(rows, {}, &BridgingRow::NodeNumber);

    for (int place = 1; place < rows.last();) {
        BridgingRow& row = rows[place];
        const BridgingRow next = rows[place + 1];
        const auto onNextPin = [&](BridgingOffset own, BridgingOffset nexts) {
            return row.Offset == own && next.Offset == nexts && pinNumber(next) == pinNumber(row) + 1;
        };
        // Two rows in one panel, after its left pin and before its right one, count as one place,
        // just like equal rows. The left one is kept.
        if (row == next || onNextPin(BridgingOffset::afterPin, BridgingOffset::beforePin)) {
            // The place does not advance, so the kept row meets its new neighbour; three equal
            // rows shrink to one this way.
            rows.remove(place + 1);
            continue;
        }
        if (neighbours == NeighbourRows::part && onNextPin(BridgingOffset::atPin, BridgingOffset::atPin)) {
            // The row may not reach the pin of the row before it either. Rows on pins 5 and 6 part
            // to 4 and 6, while rows on 2 and 3 stay, as 2 would land on pin 1.
            const int lastTaken = place == 1 ? 1 : pinNumber(rows[place - 1]);  // the first pin takes no row
            if (pinNumber(row) - 1 > lastTaken) row.NodeNumber = pins[pinNumber(row) - 1];
        }
        ++place;
    }
}

}  // namespace trelvapi
