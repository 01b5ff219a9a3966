// One chord of a cantilever while its panels are chosen. Inches along the chord, unless said otherwise.
#pragma once
#include <string>
#include <vector>

#include "MeshContext.h"
#include "truss/services/TextId.h"

namespace trelvapi {

struct CantileverChord {
    // `mainPanelFactor` projects a main panel of the span onto this chord.
    CantileverChord(const MeshContext& context, Segment segment, double slope, double mainPanelFactor);

    // Marks the run as failed and makes the line the only one of lstOverLoaded. Answers false.
    bool ReportCantileverFailure(const std::string& line) const;
    bool ReportCantileverFailure(TextId text) const;

    const MeshContext& context;
    const Segment segment;
    const End end;
    CantileverRun& run;

    const double cos, sin;
    const double mainPanel;
    const double extension;     // horizontal, from the inner bearing pin to the chord's end
    const double pinAllowance;  // between two bearing pins; 0 with one
    const double shortestEndPiece, longestEndPiece;
    const double depth;  // at the bearing, between the middles of the chords
    const double longestInnerPanel;
    const double longestPanel;
};

// Lengths that the truss has already, and that its cantilevers had better use than new ones.
using CandidateLengths = std::vector<double>;
CandidateLengths BuildTemplateCandidates(const MeshContext& context, Segment bearing);

// Both functions answer false when no panels fit. The second may also divide the bearing chord anew.
bool LayoutBearingChordCantilever(const CantileverChord& chord, const CandidateLengths& candidates);
bool LayoutOppositeChordCantilever(const CantileverChord& chord, const CantileverChord& bearing,
                                   const CandidateLengths& candidates);

}  // namespace trelvapi
