/*
 * Turns node and member numbers into the pin numbers, names and panel places that people read.
 * NumberChordPins builds its table from the model on every call, and NodeName makes its text from
 * that table. bCheckBothEndNodes works from ChordSegmentNodeLists instead. Both routes ask
 * IsMeshValid first, while PanelPosition relies on the member counts as they stand.
 */
#include "PinNames.h"

#include "ModelQuestions.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

namespace {

constexpr char noName[] = "GET_PIN_NUMBER_ERROR";

// The chords share the node numbers alternately, so the two lowest and the two highest are their
// ends: 1, 2, 12 and 13 of 13 nodes.
bool isChordEnd(const TrussModel& model, int node) {
    return node < 3 || node > model.NodeCount - 2;
}

// Only the first pin is searched for; a second one gets the place after it. In the list 3, 5, 7
// the pins 3 and 5 give the places 1 and 2.
std::optional<SupportPins> bFindEndNodePosition(const Table<int>& chordNodes, const SupportPins& nodes) {
    for (int position = 1; position <= chordNodes.last(); ++position) {
        if (chordNodes[position] != nodes.pin) continue;
        return SupportPins{position, nodes.secondPin ? std::optional(position + 1) : std::nullopt};
    }
    return std::nullopt;
}

}  // namespace

Table<std::optional<ChordPin>> NumberChordPins(const TrussModel& model, const TrussInput& input) {
    Table<std::optional<ChordPin>> pins;
    if (!IsMeshValid(model, input)) return pins;
    pins.resize(model.NodeCount);
    for (Chord chord : bothChords) {
        int counted = 0;
        for (int node = firstNode(input, chord); node <= model.NodeCount; node += 2) {
            if (isChordEnd(model, node) || model.isVirtualNode(node)) continue;
            // The count rises only for a node that gets a number, so skipped nodes leave no gap.
            if (!isSecondApexNode(model, input, chord, node)) pins[node] = ChordPin{chord, ++counted};
        }
    }
    return pins;
}

std::string NodeName(MessageRoutine& messages, const TrussModel& model, const TrussInput& input, int node) {
    const auto pins = NumberChordPins(model, input);
    // An empty table means an invalid model; leaving here keeps the message below for a node
    // number out of range.
    if (pins.empty()) return noName;
    if (!pins.has(node)) {
        messages.ReportMessage("The node number passed is invalid.", platform::boxCritical);
        return noName;
    }
    if (const auto& pin = pins[node]) {
        return (pin->chord == Chord::top ? "Top Pin " : "Btm Pin ") + platform::format(pin->number, "00");
    }
    // The ends are tested first, so an end node reads as a chord end even if it is virtual.
    if (!isChordEnd(model, node) && model.isVirtualNode(node))
        return "Virtual Node: " + std::to_string(-node);
    return "Chord End, Node: " + std::to_string(node);
}

std::optional<PanelPlace> PanelPosition(const TrussModel& model, int member) {
    if (member <= model.WebMemberCount || member > model.lastMember(Chord::bottom)) return std::nullopt;
    const Chord chord = member <= model.lastMember(Chord::top) ? Chord::top : Chord::bottom;
    // The apex member has no position, and those after it move down by one to close the gap. If
    // the bottom chord starts at member 15 with its apex at 17, member 16 is at 1 and 18 at 2.
    if (member == model.ScissorsApexMember) return PanelPlace{chord, std::nullopt};
    const bool pastApex = model.ScissorsApexMember && member > *model.ScissorsApexMember;
    return PanelPlace{chord, member - model.firstMember(chord) - (pastApex ? 1 : 0)};
}

std::string chordName(const TextDatabase& texts, Chord chord) {
    return texts.caption(chord == Chord::top ? textTopChord : textBottomChord);
}

std::optional<ByEnd<SupportPins>> bCheckBothEndNodes(const TrussModel& model, const TrussInput& input) {
    if (!IsMeshValid(model, input)) return std::nullopt;
    const ChordLists lists = ChordSegmentNodeLists(model, input);
    ByEnd<SupportPins> positions;
    for (End end : bothEnds) {
        const auto found =
            bFindEndNodePosition(lists.Nodes[input[end].bearingChord()], model.SupportNodes[end]);
        if (!found) return std::nullopt;
        positions[end] = *found;
    }
    return positions;
}

}  // namespace trelvapi
