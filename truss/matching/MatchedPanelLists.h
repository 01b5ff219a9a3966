// The chords of a matched truss panel by panel: end pieces, cantilevers, carried-over, template and main
// panels.
#pragma once
#include "Match.h"

namespace trelvapi {

// Lists the panels after those of the template have been fitted and the cantilevers laid out. `endPatterns`
// are those of CountNodes. The function sets the end pieces of a left cantilever in ChordCutoffLength, and
// may trim the template.
FixedPanels buildMatchedPanels(const MeshContext& context, const MatchedLayout& layout,
                               ByChord<int> mainPanels, ByEnd<bool> endPatterns);

// By how much a bottom panel of the template is shortened, to lean a first web that was found too steep.
double TemplatePanelTrim(const TrussInput& input, const MeshRecords& mesh, End end, int panel,
                         double mainPanel);

}  // namespace trelvapi
