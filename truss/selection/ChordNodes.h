// The nodes of one chord, from left to right.
#pragma once
#include <vector>

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

// The nodes with the chord's two ends, and with virtual nodes.
inline std::vector<int> chordNodes(const TrussModel& model, const TrussInput& input, Chord chord) {
    std::vector<int> nodes;
    for (int node = firstNode(input, chord); node <= model.NodeCount; node += 2) nodes.push_back(node);
    return nodes;
}

// The nodes without the chord's ends and without virtual nodes.
inline std::vector<int> chordPins(const TrussModel& model, Chord chord) {
    std::vector<int> pins;
    for (int member = model.firstMember(chord); member < model.lastMember(chord); ++member) {
        pins.push_back(model.MemberNodes[member].end);
    }
    return pins;
}

}  // namespace trelvapi
