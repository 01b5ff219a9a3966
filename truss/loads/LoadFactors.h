// Reading the load combinations, once for a design run.
#pragma once
#include "LoadFactorTables.h"
#include "truss/records/DesignParameterInput.h"
#include "truss/records/ProjectDesignInput.h"
#include "truss/records/RunOptions.h"
#include "truss/records/StoredLoadGroups.h"

namespace trelvapi {

struct Services;

// Reads the combinations. An error names the file, query or column that is missing, or the number that is out
// of range.
LoadFactorTables ReadLoadFactors(Services& services, const ProjectDesignInput& project,
                                 const DesignParameterInput& parameters, const RunOptions& options = {},
                                 const StoredLoadGroups& loads = {});

}  // namespace trelvapi
