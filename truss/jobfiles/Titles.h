// Short texts that head windows and reports, and name the truss in them.
#pragma once
#include <string>

#include "truss/records/JobIdentity.h"
#include "truss/records/TrussInput.h"
#include "truss/services/TextDatabase.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

std::string VersionText();  // "v7.1.20"

// The title of a truss: the program, the project, the delivery and the truss.
std::string MemberTitleText(const JobIdentity& identity);

// This text is for clients: it names the units of the columns of the section "Pins", "Webs" or "Panels" of
// the results, as in " (Units: LB, IN-LB, ...)".
std::string ControlSummaryText(const TextDatabase& texts, const UOMSettings& units, platform::Text section);

// The name of a series. Outputs have a name of their own for series 10, and transfers one for series 4.
std::string SeriesOutputName(const TextDatabase& texts, const TrussInput& input, int series,
                             bool forTransfer);

// The line that heads the reports on a design: the title with the version, and from column 62 the date of the
// design.
std::string SupplementHeaderLine(const TextDatabase& texts, const JobIdentity& identity,
                                 bool withoutTitle = false);

}  // namespace trelvapi
