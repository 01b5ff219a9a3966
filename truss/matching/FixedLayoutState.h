// The working data of a layout whose panels are given: by the user, or by matching. Inches; the left end of
// the top chord is the origin.
#pragma once
#include <optional>
#include <string>

#include "truss/records/Enums.h"

namespace trelvapi {

enum class PanelPointKind {
    plain = 0,
    topLeftEnd = 1,
    bottomLeftEnd = 2,
    topRightEnd = 3,
    bottomRightEnd = 4,
    leftOnlyPin = 5,
    leftFirstPin = 6,
    leftSecondPin = 7,
    rightOnlyPin = 8,
    rightFirstPin = 9,
    rightSecondPin = 10,
    topRidge = 11,
    bottomRidge = 12,  // of a scissors truss
};

// The first and the last point of the panels that are carried over to another truss. A bearing pin may be
// either.
enum class CarriedOver { no, first, last };

constexpr bool isBearingPin(PanelPointKind kind) {
    return kind >= PanelPointKind::leftOnlyPin && kind <= PanelPointKind::rightSecondPin;
}

struct FixedLayoutPoint {
    double PanelLength = 0;   // along the chord, from the point before
    double SecondLength = 0;  // the same with camber, once that has been applied
    double x = 0, y = 0;
    int PointNumber = 0;  // 0 at the chord's left end
    int NodeNumber = 0;
    ByEnd<std::optional<int>> WebTarget;  // the point of the other chord that a web reaches on that side
    PanelPointKind Kind = PanelPointKind::plain;
    CarriedOver Carried = CarriedOver::no;
    std::optional<End> CentrePinMark;  // a virtual node of that end follows the point's own
    double DirectionCosine = 0;        // of the member that ends here, once camber has been applied

    bool operator==(const FixedLayoutPoint&) const = default;
};

// The points of a chord, from its left end with the number 1 to its right end: one more than it has panels.
using PanelPoints = Table<FixedLayoutPoint>;

// A layout panel by panel.
struct FixedPanels {
    FixedTable<int, 1, 4> BearingPins;  // point numbers: two at the left, two at the right; 0 for no second
    double FirstWeb = 0;
    int NumberWebs = 1;                 // 1 or 2 meet at the first top pin
    ByChord<Table<double>> PanelLists;  // with the pieces beyond the first and the last pin

    bool operator==(const FixedPanels&) const = default;
};

// The state lasts for one design command.
struct FixedLayoutState {
    bool isPreview = false;  // the design form is not in view: faults of the ridge are reported at once

    // Of the layout built last
    FixedPanels panels;
    ByChord<PanelPoints> Points;
    int RidgePoint = 0;  // its place among the top points; 0 without a ridge
    std::optional<double> RidgeX;
    BySegment<double> EndDistances;  // along each chord, from its end to its outermost pin

    std::string FixedLayoutFailureText;  // why it could not be built, unless that has been reported
    bool ridgeMessageGiven = false;      // once in a run is enough
    std::string lastWebWarning;          // its line in the warnings, until the next layout is checked
};

}  // namespace trelvapi
