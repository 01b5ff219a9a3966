// The single values of the property data: those of the series, the design method and the floor.
// Inches, pounds and psi; angles in degrees.
#pragma once
#include <optional>
#include <string>

#include "truss/records/Enums.h"

namespace trelvapi {

// The factors on each strength of one kind of lumber; all are 1 in dry use.
struct WetUseFactor {
    double Fb = 0;
    double Ft = 0;
    double Fv = 0;
    double FcPerp = 0;
    double Fc = 0;
    double E = 0;
    double FgPara = 0;  // on the pin forces along and across the grain
    double FgPerp = 0;

    bool operator==(const WetUseFactor&) const = default;
};

struct MiscellaneousProperties {
    double NailedDeckCompositeFactor = 0;
    double GluedDeckCompositeFactor = 0;
    double WebE = 0;  // these two in thousands of psi
    double WebFy = 0;

    bool operator==(const MiscellaneousProperties&) const = default;
};

// The layers of a floor; a roof has none. A ceiling or topping that a floor lacks has the description "0".
struct FloorMaterialProperties {
    double DeckEAPerpendicular = 0;  // lb per foot of width
    double DeckEIPerpendicular = 0;  // lb-in2 per foot of width
    double DeckMaximumEffectiveWidth = 0;
    double DeckThickness = 0;
    std::string DeckDescription;
    std::string CeilingDescription;
    std::string ToppingDescription;

    bool operator==(const FloorMaterialProperties&) const = default;
};

// The room that a drill head takes on its two bars, to either side of the hole.
struct DrillHeadClearance {
    ByEnd<double> UpperBar;
    ByEnd<double> LowerBar;

    bool operator==(const DrillHeadClearance&) const = default;
};

struct SeriesProperties {
    bool DoubleChord = false;
    double ChordDepth = 0;
    double ChordWidth = 0;
    double PinDepth = 0;                   // from a chord's outer face to its pins
    double ChordDeflectionE = 0;           // with the wet-use factor
    bool SubstituteChordMaterial = false;  // a finished design tries the cheaper grades
    double WebBucklingFactor = 0;
    double SpringFactor = 0;  // added to a web's length for the give of its pins

    double MinimumRadiusOfCurvature = 0;
    double MinimumWebLength = 0;
    double MinimumRidgePanelLength = 0;

    // What the wood from the last pin to the end of its chord must be. PTETEN[2] is the bottom chord under an
    // end that bears on the top chord, [1] every other end; then [1] the distance that gives the full force,
    // [2] a shorter one, and [3] the share of the force that is left there.
    FixedTable<FixedTable<double, 1, 3>, 1, 2> PTETEN;
    double PTEFIX = 0;  // the shortest distance of all
    double MinimumPinToEndForce = 0;

    // The drill: by how much two panel lengths must differ, and its left and right head
    double MinimumDistanceBetweenSpecials = 0;
    double MinimumDistanceBetweenMains = 0;
    ByEnd<DrillHeadClearance> DrillHeads;

    double APIMaximumLoadForInvertedBearingDesign = 0;  // the largest point load that such a clip takes

    bool operator==(const SeriesProperties&) const = default;
};

struct PanelSizeLimits {
    // These three are narrowed to what the webs' angles allow at the truss's depths.
    double MaxTopPanelLength = 0;
    double MinimumMainPanelSize = 0;
    double MinimumSpecialPanelSize = 0;

    double MaxBottomPanelLength = 0;  // the longest panel of the application, by either rule
    double MaxTopPanelLengthAsRead = 0;
    double MinimumMainPanelSizeAsRead = 0;
    double MinimumSpecialPanelSizeAsRead = 0;

    bool operator==(const PanelSizeLimits&) const = default;
};

// The routs that a chord may have. Rout 1 cuts away the most. A double chord has only rout 0.
struct RoutRange {
    int FirstRout = 0;
    int LastRout = 0;

    int nearest(int rout) const { return rout < FirstRout ? FirstRout : rout > LastRout ? LastRout : rout; }

    bool operator==(const RoutRange&) const = default;
};

// The one size of tube that needs an angle of its own at a hinged ridge.
struct RidgeTubeAngle {
    double Diameter = 0;
    double Angle = 0;

    bool operator==(const RidgeTubeAngle&) const = default;
};

struct SeriesWebAngles {
    double MinimumWebChordAngle = 0;     // between a web and a chord
    double SeriesWebAngle = 0;           // the least between two webs
    double RidgeWebAngleDefault = 0;     // also that of a cantilever's webs
    BySegment<double> StarterWebAngles;  // of the first web from the vertical, to begin with
    std::optional<RidgeTubeAngle> RidgeTube = {};

    bool operator==(const SeriesWebAngles&) const = default;
};

struct DesignMethodologyProperties {
    ByLumber<double> RepetitiveMemberFactor;
    double LVLFingerJointTension = 0;  // forces on the whole section, with the wet-use factor
    double LSLFingerJointTension = 0;
    double SoftConversionFactorForWood = 0;
    double SoftConversionFactorForSteel = 0;

    // The factors of the check for a concentrated load anywhere on a floor
    double ConcentratedLoadDeadFactor = 0;
    double ConcentratedLoadAxialFactor = 0;
    double ConcentratedLoadFactor = 0;
    double ConcentratedLoadMomentFactor = 0;

    bool operator==(const DesignMethodologyProperties&) const = default;
};

struct TensionConnectorAllowables {
    double WoodForce = 0;  // with the wet-use factor
    double SteelForce = 0;

    bool operator==(const TensionConnectorAllowables&) const = default;
};

}  // namespace trelvapi
