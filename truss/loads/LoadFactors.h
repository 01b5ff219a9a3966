// Reading the load combinations, once for a design run.
#pragma once
#include "DesignParameterInput.h"
#include "LoadFactorTables.h"
#include "ProjectDesignInput.h"
#include "RunOptions.h"

namespace trelvapi {

struct Services;

// An error names the file, query or column that is missing, or the number that is out of range.
LoadFactorTables ReadLoadFactors(Services& services, const ProjectDesignInput& project,
                                 const DesignParameterInput& parameters, const RunOptions& options = {});

}  // namespace trelvapi
