// A load in words: the template of its type from the text database, with its values put in.
#pragma once
#include <string>

#include "LoadRows.h"
#include "truss/records/JobRecords.h"
#include "truss/units/Units.h"

namespace trelvapi {

// A template's number is this plus the load's type.
enum class SummaryBase { gridLine = 2000, description = 3000 };

// Words a load in internal units. What the text database lacks is reported, and reads "INVALID".
std::string BuildLoadSummaryText(const Units& units, const JobRecords& records, const LoadGroupDetail& load,
                                 SummaryBase base, bool lineBreaks = false);

// Words a value of a load. `kind` is a code of LoadUnitsID. An angle is shown in degrees, and an unknown kind
// as it is.
std::string FormatLoadValue(const Units& units, double value, int kind);
std::string LoadUnitsText(const Units& units, int kind);  // "INVALID" for an unknown one

// A position of the load as the distance from its reference.
std::string loadDistanceText(const Units& units, const TrussInput& input, const LoadGroupDetail& load,
                             double position);

}  // namespace trelvapi
