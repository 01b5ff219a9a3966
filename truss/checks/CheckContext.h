// What the checks of one layout read.
#pragma once
#include "Ratios.h"
#include "truss/analysis/AnalysedLayout.h"
#include "truss/loads/LoadContext.h"

namespace trelvapi {

// The factors on the strength of every grade, which is a row of the chord material table, in every design
// case.
Table<Table<StrengthFactors>> strengthFactors(const LoadContext& context, const AnalysedLayout& analysed);

// A context is made for one call, and passed from stage to stage. A check that cannot be made throws: Error
// 11 where the data give no capacity, 6 for a value that is no number, 9 for a part without a material or a
// design case.
struct CheckContext : LoadContext {
    const AnalysedLayout& analysed;
    const LoadCaseTables& cases = analysed.cases;
    const Table<Table<StrengthFactors>> strengths = strengthFactors(*this, analysed);  // by grade and case
};

}  // namespace trelvapi
