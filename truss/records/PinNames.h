// How messages and reports count and name the pins and panels of a model.
#pragma once
#include <optional>
#include <string>

#include "TrussInput.h"
#include "TrussModel.h"

namespace trelvapi {

class MessageRoutine;
class TextDatabase;

struct ChordPin {
    Chord chord = Chord::top;
    int number = 0;  // from 1 at the left

    bool operator==(const ChordPin&) const = default;
};

// The number of each pin along its chord, by node. The chords' ends, virtual nodes and the second node at a
// scissors apex have none. The table is empty for a model that is not valid. No record keeps it, so it is
// never out of date.
Table<std::optional<ChordPin>> NumberChordPins(const TrussModel& model, const TrussInput& input);

// The name of a pin, as "Top Pin 07". A model that is not valid, or a node that the model lacks, is reported
// and reads "GET_PIN_NUMBER_ERROR".
std::string NodeName(MessageRoutine& messages, const TrussModel& model, const TrussInput& input, int node);

struct PanelPlace {
    Chord chord = Chord::top;
    std::optional<int> position;  // 0 for the piece before the first pin; none at a scissors apex

    bool operator==(const PanelPlace&) const = default;
};

// The place of a panel in its chord. A web has none.
std::optional<PanelPlace> PanelPosition(const TrussModel& model, int member);

std::string chordName(const TextDatabase& texts, Chord chord);  // "Top chord"

// The bearing pins of both ends as places in the node lists of their chords (ChordSegmentNodeLists). There is
// no answer when the model is not valid, or a pin is not in its list.
std::optional<ByEnd<SupportPins>> bCheckBothEndNodes(const TrussModel& model, const TrussInput& input);

}  // namespace trelvapi
