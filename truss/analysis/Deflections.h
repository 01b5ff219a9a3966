// The deflections of a layout over all its design cases. Inches.
#pragma once
#include <optional>

#include "AnalysedLayout.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

// The furthest that a node moves one way, negative downward. All is 0 where no case moves it that way.
struct DeflectionExtreme {
    double Total = 0;
    double Live = 0;  // less the deflection under the dead load of the same group
    std::optional<int> Case;

    bool operator==(const DeflectionExtreme&) const = default;
};

struct NodeDeflections {
    DeflectionExtreme Downward;
    DeflectionExtreme Upward;

    bool operator==(const NodeDeflections&) const = default;
};

struct DeflectionResults {
    // By node. The pins of the bottom chord and the tips of overhangs have values.
    Table<NodeDeflections> DeflectionExtremes;
    double PeakDeflection = 0;  // the lowest between the supports
    std::optional<int> PeakDeflectionNode;
    ByEnd<std::optional<int>> CantileverTipNodes;

    bool operator==(const DeflectionResults&) const = default;
};

// Finds the deflections. There are none without a valid mesh.
DeflectionResults CheckDeflection(const TrussModel& model, const TrussInput& input,
                                  const LoadCaseTables& cases);

// The deflection of a node under the dead load alone of the design case's group, if that has such a case.
std::optional<double> deadDeflection(const LoadCaseTables& cases, int designCase, int node);

// The first and the last pin of the bottom chord between the supports.
ByEnd<int> DeflectionNodeRange(const TrussModel& model, const TrussInput& input);

// The least and the greatest of a value over the design cases, positive downward.
struct DeflectionRange {
    double Minimum = 0;
    std::optional<int> MinimumCase;
    double Maximum = 0;
    std::optional<int> MaximumCase;

    bool operator==(const DeflectionRange&) const = default;
};

struct PointDeflections {
    DeflectionRange Dead;
    DeflectionRange Live;  // what a case adds to the dead load of its group

    bool operator==(const PointDeflections&) const = default;
};

struct LoadCaseValues {
    ByEnd<PointDeflections> CantileverTips;  // without cases at an end that has none
    PointDeflections Span;                   // at the pin that a uniform load lowers most

    bool operator==(const LoadCaseValues&) const = default;
};

// Collects the values for the client. Neither the safe load counts nor a group without a case of dead load
// alone.
LoadCaseValues CollectLoadCaseValues(const TrussModel& model, const TrussInput& input,
                                     const AnalysedLayout& layout, const DeflectionResults& deflections);

}  // namespace trelvapi
