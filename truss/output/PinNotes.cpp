// Shop notes that name pins: those of a top chord in tension, and those that carry a header or a clip.
#include <algorithm>

#include "NoteKinds.h"
#include "truss/properties/DataRow.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// The number by which the shop knows a pin, not its node in the model; 0 if the node has none on
// this chord.
std::string pinNumber(const ShopNoteContext& context, Chord chord, int node) {
    return platform::plain(PanelPointNumber(context.model, context.input, chord, node).value_or(0));
}

// The allowed tension in pounds at a load duration of 100 %. A series without data has none, which is
// reported.
std::optional<ByPinZone<double>> allowedTension(const ShopNoteContext& context, Lumber lumber) {
    const QueryParameters keys{
        {"Enter Design Methodology", numberOf(context.job.project.DesignMethodologyID)},
        {"Enter Series ID", context.input.Series}};
    const DataRow row(context.PropertyDB, "qryAllowedTopChordTension", keys);
    if (!row.any()) {
        context.services.messages.ReportMessage(context.services.texts.sGetmessage(textNoTopChordTension),
                                                platform::boxOK);
        return std::nullopt;
    }
    // Both pin sizes are reduced alike: with factors of 0.8 and 0.9 a listed 2000 becomes 1440.
    const double factor =
        context.properties.WetUseFactors[lumber].Ft * context.parameters.WoodReductionFactor;
    return ByPinZone<double>{row.number("Small Pin") * factor, row.number("Large Pin") * factor};
}

// A skipped pin is neither in tension nor full. It does not prevent the note for all pins, but in
// addTensionRuns it ends a row.
struct TopPin {
    int node = 0;
    bool isSkipped = false;  // virtual, or the ridge
    bool inTension = false;
    bool isFull = false;  // at its allowable tension
};

TopPin topPin(const ShopNoteContext& context, int node, const ByPinZone<double>& allowed) {
    if (isCentredPin(context.model, node) || node == context.model.RidgeNode) return {node, true};
    const int size = context.tables.NodePinZone[node];
    const int designCase = context.tables.PinCheckCase[node][Sense::tension][size];
    // Without a governing case the pin counts as free of tension, not as skipped, so it rules out
    // the note for all pins.
    if (designCase == 0) return {node};
    // Divided by the duration factor, the force compares with an allowance for 100 %: 2300 at 1.15
    // is 2000, which fills a pin that is allowed 2000. Since the rounding comes first, a trace of
    // force that rounds to 0 is no tension.
    const double tension = platform::roundEven(context.cases.forceAtPin(designCase, node, Sense::tension) /
                                               context.cases.uncappedDurationFactor(designCase));
    return {node, false, tension > 0, tension >= allowed[size]};
}

// The pins of the top chord from left to right, an order on which addTensionRuns relies.
std::vector<TopPin> topPins(const ShopNoteContext& context, const ByPinZone<double>& allowed) {
    const auto outermost = [&](End end) {
        // Pins of the top chord are two nodes apart, so a flush clip takes the outermost one out
        // of the list.
        const int inFlushClip = bIsClipEndConfiguration(context.input, end) ? 2 * inward(end) : 0;
        return ChordEndPanelPoint(context.model, EndChordToCode(Chord::top, end)) + inFlushClip;
    };
    std::vector<TopPin> pins;
    for (int node = outermost(End::left); node <= outermost(End::right); node += 2)
        pins.push_back(topPin(context, node, allowed));
    return pins;
}

// Adds one note for each row of pins in tension of which one after the first is full.
void addTensionRuns(const ShopNoteContext& context, const std::vector<TopPin>& pins, TextId opening,
                    ShopNotes& notes) {
    // Each turn handles one row, from first up to the pin before after. The list may open with a
    // pin that is not in tension; the row is then empty and the search moves on.
    for (auto first = pins.begin(); first != pins.end();) {
        const auto after = std::ranges::find(first, pins.end(), false, &TopPin::inTension);
        // The row must be known not to be empty before first + 1 is formed, or the range would
        // begin past its end. A row of one pin gets no note, even if that pin is full: with pins 1
        // and 2 in tension, 2 full, 3 free and 4 full, the one note runs from 1 to 2.
        if (after != first && std::ranges::any_of(first + 1, after, &TopPin::isFull)) {
            AddShopNote(notes, noteText(context, opening) + " " +
                                   pinNumber(context, Chord::top, first->node) + " " +
                                   noteText(context, textTensionToPin) + " " +
                                   pinNumber(context, Chord::top, (after - 1)->node) + ".");
        }
        first = std::ranges::find(after, pins.end(), true, &TopPin::inTension);
    }
}

// Adds a list of pins, as "Header loads at top chord pins 3, 7" and the ending; no note without pins.
void addPinList(const ShopNoteContext& context, TextId opening, Chord chord, std::vector<int> nodes,
                const std::string& ending, ShopNotes& notes) {
    if (nodes.empty()) return;
    // Sorted by node before the numbers are made. The list is a copy, so the caller's order stays.
    std::ranges::sort(nodes);
    std::vector<std::string> numbers;
    for (int node : nodes) numbers.push_back(pinNumber(context, chord, node));
    AddShopNote(notes, noteText(context, opening) + " " + platform::join(numbers, ", ") + ending);
}

}  // namespace

void AddTopChordTensionNotes(const ShopNoteContext& context, ShopNotes& notes) {
    const int grade = chordMaterialID(context, context.job.design.Materials.Chords[Chord::top].DataMain);
    // The main grade of the chord decides both which wet use factor applies and which wording the
    // notes take.
    const bool isSpecial = IsChordIndexGroup50(grade) || grade == lvlGradeOfDoubleChords;
    const std::optional<ByPinZone<double>> allowed =
        allowedTension(context, isSpecial ? Lumber::lvl : Lumber::msr);
    // The missing data has already been reported by allowedTension.
    if (!allowed) return;

    const std::vector<TopPin> pins = topPins(context, *allowed);
    // Tension alone calls for no note; at least one pin must have reached its allowance.
    if (std::ranges::none_of(pins, &TopPin::isFull)) return;
    // Skipped pins are let through here, since they could never be in tension and would otherwise
    // rule this note out on a chord with a ridge.
    if (std::ranges::all_of(pins, [](const TopPin& pin) { return pin.inTension || pin.isSkipped; })) {
        AddShopNote(notes, noteText(context, isSpecial ? textSpecialTensionAtAllPins : textTensionAtAllPins));
    } else {
        addTensionRuns(context, pins, isSpecial ? textSpecialTensionFromPin : textTensionFromPin, notes);
    }
}

// The nodes of one chord that carry point loads applied in the given way, in the order in which
// the loads list them.
std::vector<int> CollectLoadPins(const TrussLoadList& loads, AppliedTo way, Chord chord) {
    std::vector<int> nodes;
    for (const TrussLoadGroup& group : loads.Groups) {
        for (const TrussGroupLoad& load : group.Loads) {
            if (load.LoadTypeID != LoadType::point || load.LoadAppliedToID != way) continue;
            if (numberOf(load.LoadingChordID) != numberOf(chord)) continue;
            // Several loads at one pin, even from different groups, name it once.
            if (std::ranges::count(nodes, load.PanelPointNode) == 0) nodes.push_back(load.PanelPointNode);
        }
    }
    return nodes;
}

void AddLoadPinNotes(const ShopNoteContext& context, ShopNotes& notes) {
    for (Chord chord : bothChords) {
        addPinList(context, textHeaderPins[chord], chord,
                   CollectLoadPins(context.analysed.loadList, appliedOnHeader, chord), ".", notes);
    }
}

// Splits the pins with inverted clips by size, for up to two notes a chord, the small pins first.
// A pin of any zone but the standard one counts as large.
void AddPinSizeLoadNotes(const ShopNoteContext& context, ShopNotes& notes) {
    for (Chord chord : bothChords) {
        std::vector<int> small, large;
        for (int node : CollectLoadPins(context.analysed.loadList, appliedOnInvertedClip, chord)) {
            (context.tables.NodePinZone[node] == standardPin ? small : large).push_back(node);
        }
        // The two notes open alike; the ending tells the small pins apart.
        addPinList(context, textInvertedClipPins[chord], chord, small, " " + noteText(context, textSmallPins),
                   notes);
        addPinList(context, textInvertedClipPins[chord], chord, large, ".", notes);
    }
}

}  // namespace trelvapi
