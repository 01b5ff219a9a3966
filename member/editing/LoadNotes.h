// What the Loads page explains.
#pragma once
#include <string>

#include "LoadEdits.h"

namespace selvara {

// The help for the field that has the focus.
std::string loadHelp(Editing member, AppLoad load);
extern const char* const occupancyHelp;
extern const char* const concentratedLoadHelp;

// The level at which the building code takes wind and quake loads, in two lines; empty for Canada.
std::string loadAssumptions(Editing member);

// The caption of the load diagram or of the graphs, which draw a sloped member flat.
enum class LoadPicture { loads, graphs };
std::string SlopeNote(Editing member, LoadPicture picture);

// What the load diagram adds up and shows; without a spacing, it is drawn for one foot.
std::string loadDiagramNote(const MemberValues& record, float spacing);

}  // namespace selvara
