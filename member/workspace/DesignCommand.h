// The design of the shown type, and the ways to look at its results.
#pragma once
#include "Workspace.h"

namespace selvara {

// True when the workspace has results, for the results page to show. Else the user was told why not.
bool designMember(Workspace& workspace, Overhangs overhangs = Overhangs::plain);

// Makes the product of another row the one that sheet, graphs and report show.
void chooseResult(Workspace& workspace, int row);

// Draws the short calculation sheet. It ends with the design's messages in a box: once for each
// sheetNumber().
void drawResults(Workspace& workspace, platform::Canvas& picture);
// Loads, shears and moments of the chosen product, for as long as the results ask for graphs.
void drawGraphs(Workspace& workspace, platform::Canvas& picture);

// The commands of the toolbar. Those that are not named here only bring the load diagram back, which is
// Workspace::showGraphs(false).
void showTotalLoadGraphs(Workspace& workspace);
void showDetailedResults(Workspace& workspace);
void checkVibration(Workspace& workspace);

}  // namespace selvara
