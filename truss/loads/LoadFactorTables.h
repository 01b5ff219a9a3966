// The load combinations of one design method and building code. data/truss/load_factors.sql tells their
// rules.
#pragma once
#include "truss/records/Enums.h"

namespace trelvapi {

constexpr int deadLoadCombination = 1;  // dead load alone; 2, 3 and 4 add the application load of that class
constexpr int lastCombination = 23;

// A load counts with the product of its two factors, a deflection with the combination factor alone.
struct LoadCombination {
    LoadClass CombinationLoadClass = LoadClass::none;
    int LoadCombinationReferenceNumber = 0;
    ByLoadClass<double> CombinationFactor;
    ByLoadClass<bool> NegLoadOnly;  // it counts only where such a load can lift a support
    ByLoadClass<double> LoadFactor;

    bool operator==(const LoadCombination&) const = default;
};

struct LoadFactorTables {
    FixedTable<LoadCombination, deadLoadCombination, lastCombination> Combinations;
    ByLoadClass<double> UpliftFactors;  // of dead load that holds the truss down, by the combination's class

    bool operator==(const LoadFactorTables&) const = default;
};

}  // namespace trelvapi
