// The property database, and the reading of all that a design needs from it.
#pragma once
#include <optional>
#include <string>

#include "Properties.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/ProjectDesignInput.h"
#include "truss/records/TrussInput.h"
#include "truss/services/QueryDatabase.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Opens the database read-only, so that several engines can run side by side. The error of a failure names
// the file.
QueryDatabase OpenPropertyDatabase(const Services& services);
void ClosePropertyDatabase(QueryDatabase& PropertyDB);

// Sets Series and TarrowSeriesID by SeriesText, and BuildingCodeRepetitiveMember. An error names the code or
// the series that the data lacks.
void ReadCodeAndSeriesIDs(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                          TrussInput& input);

// The single values of a series in dry use, for who needs them before a run.
SeriesProperties ReadSeriesData(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                                int series);

// The truss whose properties are wanted, with its input and its clips read.
struct PropertyRequest {
    const TrussInput& input;
    const ChordGeometry& chords;
    const ProjectDesignInput& project;
    const DesignParameterInput& parameters;

    bool AdmitRestrictedWebs = false;  // also the tubes that are offered on request

    // The strengths of the large pin are capped with the first of these options, and without the last. The
    // first two take the standard pin away from the grades 50, 52 and 54.
    bool Quillory = false;          // the box of the design window is ticked
    bool EndChordGrade = false;     // an end-grade box of the materials window is ticked
    bool PropertyCapOption = true;  // of the run; it caps when it is off
};

struct PropertyResult {
    std::optional<Properties> properties;  // all or nothing
    std::string errorText;                 // without them: numbered lines, which have been reported
};

// Reads table by table, and stops after the first with rows missing. A table, column or text that is missing,
// or a value that is, throws an error that names it.
PropertyResult ReadPropertyDatabase(Services& services, const QueryDatabase& PropertyDB,
                                    const PropertyRequest& request);

// The ids of the rows of the chord material table.
Table<int> ReadChordMaterialIDs(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                                const TrussInput& input);

// Narrows the three working limits to the panels whose webs keep their angles at the truss's depths.
void AdjustAngleGeometry(PanelSizeLimits& sizes, const SeriesWebAngles& angles, double chordDepth,
                         const TrussInput& input, const ChordGeometry& chords);

}  // namespace trelvapi
