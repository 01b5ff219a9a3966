// The panels at the ends of a matched truss: copied where they are carried over, and elsewhere as long as
// the main panels leave room for. They are written into the current template. Inches.
#pragma once
#include <optional>
#include <vector>

#include "Match.h"

namespace trelvapi {

// One layout of the search, together with the current template.
struct MatchedPass {
    // Tells which panels the chords that do not bear end with: main ones, or those of a bearing chord. 1 to
    // 6.
    int EndPatternCode = 1;
    ByChord<int> PassCounters;  // main panels between the template's
    int mainsBeforeCentre = 0;  // of those, left of a matched centre on the chord that bears at the left end
};

// A count of main panels is fewest with the longest end panels, and most with the shortest.
enum class CountLimit { fewest, most };

struct MatchedEndPanels {
    const MatchedLayout& layout;
    const MatchedPass& pass;
    const TrussInput& input;
    const ChordGeometry& chords;
    const PanelSizeLimits& sizes;
    MeshRecords& mesh;

    // What is left, horizontally, for an end's template panels beside so many main panels. It is 0 at a
    // matched end.
    double FreeEndLength(Segment segment, int mainPanels) const;

    // How many main panels lie between the carried-over ones and the template's at that end.
    int MatchedPanelCount(Segment segment, CountLimit limit) const;

    // The number of panels of a matched centre; 0 in the other modes.
    int centrePanels(Chord chord) const;

    // Copies the panels from the bearing pin to the first main panel, and answers the length of the first.
    double CopyMatchedEndPanels(Segment segment) const;

    // The panel with which that end of the chord reaches its bearing, unless the limits allow none. Where
    // even the shortest is too long it is shorter still, and the mesh is refused for it.
    std::optional<double> SolveEndPanelLength(Segment segment) const;

    // Sets the end panels of all four segments. Answers false when one does not reach its bearing, or has no
    // room for its panels.
    bool SetEndPanelLengths() const;

    // The codes of the end patterns that give different layouts.
    std::vector<int> ListEndPatterns() const;

private:
    double cosine(Segment segment) const;
    double mainPanelRun(Segment segment) const;
    double VerticalWebEndOffset(Chord chord, End end) const;
    int mainPanelsBeside(Segment segment) const;

    double FitTemplateEndPanels(double base, Segment segment) const;
    std::optional<double> VerticalWebFirstPanel(Segment segment) const;
};

// The weight of that panel of `reference` in the formula of the same panel of `segment`, unless it is 0 or 1.
std::optional<double> scaleOfPanel(const LayoutTemplate& layout, Segment segment, int panel,
                                   Segment reference);

}  // namespace trelvapi
