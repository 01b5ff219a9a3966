// The design of the shown type, and the ways to look at its results.
#pragma once
#include "Workspace.h"

namespace selvara {

// True when the workspace has results, for the results page to show. Else the user was told why not.
bool designMember(Workspace& workspace, Overhangs overhangs = Overhangs::plain);

// An error when another version of the program was installed while this one is open: that may refuse what the
// product data in memory approves.
void requireLatestProgram(const platform::Host& host);

// Lists the products that a design found, and leaves it on the chosen one.
Results resultsOf(IDesign& design, const MemberValues& record);

// Makes the product of another row the one that sheet, graphs and report show.
void chooseResult(Workspace& workspace, int row);

// The short calculation sheet.
void drawResults(Workspace& workspace, platform::Canvas& picture);
// Loads, shears and moments of the chosen product, for as long as the results ask for graphs.
void drawGraphs(Workspace& workspace, platform::Canvas& picture);

// What three buttons of the toolbar do before they open their page. The others that open one only bring the
// load diagram back, which is Workspace::showGraphs(false).
void showTotalLoadGraphs(Workspace& workspace);
void showDetailedResults(Workspace& workspace);
void checkVibration(Workspace& workspace);

}  // namespace selvara
