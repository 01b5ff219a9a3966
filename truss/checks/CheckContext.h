// What the checks of one layout read.
#pragma once
#include "truss/analysis/AnalysedLayout.h"
#include "truss/loads/LoadContext.h"

namespace trelvapi {

// A context is made for one call, and passed from stage to stage. A check that cannot be made throws: Error
// 11 where the data give no capacity, 6 for a value that is no number, 9 for a part without a material or a
// design case.
struct CheckContext : LoadContext {
    const AnalysedLayout& analysed;
    const LoadCaseTables& cases = analysed.cases;
};

}  // namespace trelvapi
