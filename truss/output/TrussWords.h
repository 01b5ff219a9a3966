// The words in which reports and costs describe a truss.
#pragma once
#include "truss/records/JobRecords.h"
#include "truss/records/TrussModel.h"
#include "truss/services/ErrorLines.h"
#include "truss/services/QueryDatabase.h"
#include "truss/services/Services.h"
#include "truss/units/Units.h"

namespace trelvapi {

// These two texts are empty for a value without a meaning. The first is there for clients.
std::string ProfileName(const TextDatabase& texts, TrussProfile profile);
std::string ProfileEndBearingText(const TextDatabase& texts, BearingChords location, End end);

// The panel points that bear at one end: " 3,  4". Empty for a model that is not valid.
std::string EndSupportPinsText(const TrussModel& model, const TrussInput& input, End end);

// The name of the end's clip, with the skew of one that has a second clip.
std::string EndSupportDescription(const Units& units, const QueryDatabase& PropertyDB, const JobRecords& job,
                                  End end);

struct LumberProperties {
    std::string LumberGrade;
    std::string ChordSize;

    bool operator==(const LumberProperties&) const = default;
};

// These words are for clients. For a chord material that the series does not list there are none, but a line
// of `problems`.
std::optional<LumberProperties> LumberPropertiesText(const TextDatabase& texts, int series,
                                                     int chordMaterialID, ErrorLines& problems);

}  // namespace trelvapi
