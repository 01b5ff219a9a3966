// Groups the panels of a mesh, and finds the lengths that the plant sets its drill to.
#pragma once
#include <cmath>
#include <cstdint>

#include "LayoutContext.h"

namespace trelvapi {

// Panels whose lengths differ by less than this count as one length.
constexpr double samePanelLength = 0.001;

inline bool isSameLength(double length, double other) {
    return std::abs(length - other) < samePanelLength;
}

enum class PanelLengths { plain, cambered };

// Makes that set of the tables anew. In the user's own layout the bottom chord's main length then becomes the
// model's MainPanelLength.
void BuildPanelGroups(const LayoutContext& context, PanelLengths lengths = PanelLengths::plain);

// The groups that lie between a chord's first and last pin.
PanelGroups innerPanels(const PanelGroups& groups);

std::int64_t panelCount(const PanelGroups& groups);
double mainLength(const PanelGroups& groups);  // 0 without a main group

// The cosine of the angle between the two chords: a top panel times it is the bottom panel beneath.
double cosineBetweenChords(const ChordGeometry& chords, End end);

enum class SecondMain { skip, search };

// The main lengths of a chord, from the plain groups as they were last built.
MainLengths MainPanelLengths(const LayoutContext& context, Chord chord, SecondMain second);

// The first and the last member of a chord between the inner bearing pins.
ByEnd<int> spanMembers(const TrussModel& model, const TrussInput& input, Chord chord);

}  // namespace trelvapi
