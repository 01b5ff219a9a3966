// Reads the single values: those of the series, the design method, the plant and the floor.
#include <algorithm>
#include <cmath>

#include "PropertyReader.h"
#include "TextNumbers.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// Factors of 1 leave whatever they multiply unchanged, so the readers below can multiply by a wet
// use factor without asking whether the truss is used wet.
constexpr WetUseFactor dryUse{1, 1, 1, 1, 1, 1, 1, 1};

// The column names are put together from both indices, which count from 1, as in "PTETEN (2, 3)".
// Spaces and brackets must match the data exactly.
void readPinToEndDistances(SeriesProperties& series, const DataRow& row) {
    for (int kind = 1; kind <= 2; ++kind) {
        for (int value = 1; value <= 3; ++value) {
            series.PTETEN[kind][value] =
                row.number("PTETEN (" + std::to_string(kind) + ", " + std::to_string(value) + ")");
        }
    }
    series.PTEFIX = row.number("PTEFIX");
    series.MinimumPinToEndForce = row.number("Minimum Pin To End Force");
}

// Each bar's column name is joined from three pieces, such as "Left Drill Head" + " Upper Bar" + "
// Left". The later pieces bring their own leading space, so a new one needs it too.
DrillHeadClearance drillHead(const DataRow& row, const std::string& head) {
    const auto sides = [&](const std::string& bar) {
        return ByEnd<double>{row.number(head + bar + " Left"), row.number(head + bar + " Right")};
    };
    return {sides(" Upper Bar"), sides(" Lower Bar")};
}

// Serves both ReadSeriesData functions. The wet use factor touches the chord's deflection E alone;
// the other values stay as the row gives them.
SeriesProperties seriesProperties(const DataRow& row, double wetUseOnE) {
    SeriesProperties series;
    series.DoubleChord = row.flag("Double Chord");
    series.ChordDepth = row.number("Chord Depth");
    series.ChordWidth = row.number("Chord Width");
    series.PinDepth = row.number("Pin Depth");
    series.ChordDeflectionE = row.number("Chord Deflection E") * wetUseOnE;
    series.SubstituteChordMaterial = row.flag("Substitute Chord Material");
    series.WebBucklingFactor = row.number("Web Buckling Force Adjustment Factor");
    series.SpringFactor = row.numberOrZero("Spring Factor");

    series.MinimumRadiusOfCurvature = row.number("Minimum Radius of Curvature");
    series.MinimumWebLength = row.number("Minimum Web Length");
    series.MinimumRidgePanelLength = row.number("Minimum Ridge Panel Length");
    readPinToEndDistances(series, row);

    series.MinimumDistanceBetweenSpecials = row.number("Minimum Distance Between Specials");
    series.MinimumDistanceBetweenMains = row.number("Minimum Distance Between Mains");
    series.DrillHeads = {drillHead(row, "Left Drill Head"), drillHead(row, "Right Drill Head")};

    series.APIMaximumLoadForInvertedBearingDesign =
        row.number("API Maximum Load For Inverted Bearing Design");
    return series;
}

// The panel table and the interaction formula each hold up to a length of their own.
double longestTopPanel(double byTable, double byInteraction, const DesignParameterInput& parameters,
                       TrussProfile profile) {
    const int analysis = parameters.CompressionChordAnalysis;
    const bool rounded = profile == TrussProfile::radiusPitched;
    // The order of these tests decides the result. This analysis comes first and so also holds for
    // floors, and it takes its own length even where the table allows more: 24 by table and 20 by
    // interaction give 20.
    if (analysis == interactionAnalysis) return byInteraction;
    // A floor gets one of the two lengths, not the larger. The NDS analyses therefore change
    // nothing for a floor.
    if (parameters.isFloor()) return rounded ? byInteraction : byTable;
    const bool either = analysis == nds2001Analysis || analysis == nds2005Analysis || rounded;
    // For a roof with 24 by table and 30 by interaction, the NDS analyses or a rounded profile
    // give 30, and any other case gives 24.
    return either ? std::max(byTable, byInteraction) : byTable;
}

// The use picks the columns, as in "Maximum Interaction Roof Panel Size". Needs a row of
// qrySeriesData, the same one that fills SeriesProperties.
PanelSizeLimits panelSizeLimits(const DataRow& row, const DesignParameterInput& parameters,
                                TrussProfile profile) {
    const std::string use = parameters.isFloor() ? "Floor" : "Roof";
    const double byTable = row.number("Maximum Tarrow " + use + " Panel Size");
    const double byInteraction = row.number("Maximum Interaction " + use + " Panel Size");

    PanelSizeLimits sizes;
    // The bottom chord takes the larger length whatever the analysis, so the top panel length
    // chosen next cannot exceed it.
    sizes.MaxBottomPanelLength = std::max(byTable, byInteraction);
    // The value ending in AsRead starts equal to the working one. For the top panel it is the
    // length already chosen by longestTopPanel, not a plain column.
    sizes.MaxTopPanelLength = sizes.MaxTopPanelLengthAsRead =
        longestTopPanel(byTable, byInteraction, parameters, profile);
    sizes.MinimumMainPanelSize = sizes.MinimumMainPanelSizeAsRead = row.number("Minimum Main Panel Size");
    sizes.MinimumSpecialPanelSize = sizes.MinimumSpecialPanelSizeAsRead =
        row.number("Minimum Special Panel Size");
    return sizes;
}

// An absent index is passed as a database null, which keeps it apart from an index of 0.
platform::Value codeOrNull(std::optional<int> code) {
    return code ? platform::Value{*code} : platform::Null{};
}

}  // namespace

// Must run before ReadSeriesData, ReadDesignMethodology and ReadSeriesAllowable, which multiply by
// these factors as they read and do not come back to them. Dry use needs no query.
void PropertyReader::ReadWetUseFactors() {
    if (!parameters.WetUse) {
        properties.WetUseFactors = {dryUse, dryUse};
        return;
    }
    DataRow row = query("qryWetUseReductionFactors");
    // The error does not end the method, but the loop then has no rows and the factors stay as
    // they were.
    if (!row.any()) errors.add("Problems reading wet use reduction factors in the property database.");
    // Each row sets the factors of its own lumber. A second row for the same lumber would replace
    // the first.
    for (; row.any(); row.next()) {
        properties.WetUseFactors[lumberOf(row)] = {
            .Fb = row.number("Fb"),
            .Ft = row.number("Ft"),
            .Fv = row.number("FV"),
            .FcPerp = row.number("Fc Perp"),
            .Fc = row.number("fC"),
            .E = row.number("e"),
            .FgPara = row.number("Fg Para"),
            .FgPerp = row.number("Fg Perp"),
        };
    }
}

// Without a row the method leaves early, and then the floor materials are not read either.
void PropertyReader::ReadMiscellaneousData() {
    const DataRow row = table("Miscellaneous");
    if (!row.any()) return;
    properties.Miscellaneous = {
        .NailedDeckCompositeFactor = row.number("Deck Composite Action Factor for Nailed Deck"),
        .GluedDeckCompositeFactor = row.number("Deck Composite Action Factor for Glued and Nailed Deck"),
        .WebE = row.number("Web E"),
        .WebFy = row.number("Web Fy"),
    };
    if (parameters.isFloor()) readFloorMaterials();
}

// The deck is fetched as a required row and its values are used without a check. Its query also
// depends on the design method, unlike those of the ceiling and the topping.
void PropertyReader::readFloorMaterials() {
    const auto deck =
        DataRow::required(database, "qryDeckMaterial",
                          {{"Enter Deck Material Index", codeOrNull(parameters.DeckMaterialIndex)},
                           {"Enter Design Methodology", numberOf(request.project.DesignMethodologyID)}});
    // Ceiling and topping may lack a row; their descriptions then become the text "0".
    const DataRow ceiling =
        query("qryCeilingMaterial",
              {{"Enter Ceiling Material Index", codeOrNull(parameters.CeilingMaterialIndex)}});
    const DataRow topping =
        query("qryToppingMaterial",
              {{"Enter Topping Material Index", codeOrNull(parameters.ToppingMaterialIndex)}});
    properties.FloorMaterials = {
        .DeckEAPerpendicular = deck.number("Deck EA perpendicular"),
        .DeckEIPerpendicular = deck.number("Deck EI perpendicular"),
        .DeckMaximumEffectiveWidth = deck.number("Deck Maximum Effective Width"),
        .DeckThickness = deck.number("Deck Thickness"),
        .DeckDescription = deck.text("Description"),
        .CeilingDescription = ceiling.any() ? ceiling.text("Description") : "0",
        .ToppingDescription = topping.any() ? topping.text("Description") : "0",
    };
}

// Reads a series without a PropertyReader. The deflection E is always the dry one here, as
// dryUse.E is 1, even for a truss in wet use.
SeriesProperties ReadSeriesData(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                                int series) {
    return seriesProperties(DataRow::required(PropertyDB, "qrySeriesData", selectionKeys(project, series)),
                            dryUse.E);
}

// One row gives the series values, the panel sizes and the choice of routs. Without it all three
// stay as they were and the camber is not checked.
void PropertyReader::ReadSeriesData() {
    const DataRow row = query("qrySeriesData", Missing::series);
    if (!row.any()) return;
    // The lumber comes from the rules of the series, not from the row, and its wet use factor must
    // already be set.
    properties.Series = seriesProperties(row, properties.WetUseFactors[seriesRules(input.Series).lumber].E);
    properties.PanelSizes = panelSizeLimits(row, parameters, input.Profile);
    // A double chord gets the empty range 0 to 0. readRoutsForOneWeb limits its routs by this
    // range, so it has to be set before the rout tables are read.
    properties.Routs = properties.Series.DoubleChord ? RoutRange{0, 0} : RoutRange{1, highestRout};
    // CheckCamberRadius uses the radius stored in Series just above, so the check cannot move
    // ahead of that assignment.
    if (input.Camber == CamberMode::amount) CheckCamberRadius();
}

// The camber may be no more than the rise of the sharpest arc that the series can be bent to.
void PropertyReader::CheckCamberRadius() {
    const double radius = properties.Series.MinimumRadiusOfCurvature;
    const double halfSpan = request.chords.DesignSpan / 2;
    // Leaving here also keeps the root below from a negative argument. With half the span equal to
    // the radius the root is 0 and the limit is the radius itself.
    if (halfSpan > radius) return;  // every arc over such a span is flat enough
    // With a radius of 1300 and half a span of 500 the root is 1200, so a camber of 100 still
    // passes and 101 is reported.
    if (input.CamberAmount <= radius - std::sqrt(radius * radius - halfSpan * halfSpan)) return;
    errors.text += lineBreak;
    errors.addBehindNumber(". " + services.texts.sGetmessage(textCamberTooSharp) + ".");
}

void PropertyReader::ReadExtendCenterGrade() {
    const DataRow row = query("qryExtendCenterGrade", Missing::plant);
    if (row.any()) properties.ExtendCenterGrade = row.number("Extend");
}

// Sets the angles in degrees from the series alone, without a query. narrowPanelSizes needs them,
// so this comes before it.
void PropertyReader::SetSeriesWebAngles() {
    // The one starter angle fills all four starter entries.
    const auto set = [&](double toChord, double betweenWebs, double atRidge, double starter) {
        properties.WebAngles = {toChord, betweenWebs, atRidge, {starter, starter, starter, starter}};
    };
    if (isDoubleChordSeries(input.Series)) {
        set(45, 30, 45, 20);
    } else if (hasLowTwinChords(input.Series)) {
        set(43, 38, services.texts.number(textRidgeWebAngleOfSeries6), 28);
        properties.WebAngles.RidgeTube = {1.5, services.texts.number(textRidgeTubeAngleOfSeries6)};
    } else {
        set(42, 39, services.texts.number(textRidgeWebAngle), 22);
    }
    // Stands apart from the chain above because a routed series keeps the angles chosen there and
    // only gets its ridge tube here.
    if (isRoutedSeries(input.Series)) {
        properties.WebAngles.RidgeTube = {1.125, services.texts.number(textRidgeTubeAngle)};
    }
}

void PropertyReader::ReadDesignMethodology() {
    const DataRow row = query("qryDesignMethodology", Missing::method);
    if (!row.any()) return;
    // Turns a stress into a force for the whole chord: 1000 on an area of 5 with a wet use factor
    // of 0.8 gives 4000. The LVL factor serves for LSL as well.
    const auto fingerJoint = [&](const char* stress) {
        return row.number(stress) * properties.wholeChordSection().Area *
               properties.WetUseFactors[Lumber::lvl].Ft;
    };
    // The columns share this long prefix, so callers pass only its ending, such as "Moment".
    const auto requirement = [&](const std::string& on) {
        return row.number("Concentrated Load Requirement Factor for " + on);
    };
    properties.DesignMethodology = {
        .RepetitiveMemberFactor = {row.number("MSR Repetitive Member Factor"),
                                   row.number("LVL Repetitive Member Factor")},
        .LVLFingerJointTension = fingerJoint("LVL Finger Joint Tension Stress"),
        .LSLFingerJointTension = fingerJoint("LSL Finger Joint Tension Stress"),
        .SoftConversionFactorForWood = row.number("Soft Conversion Factor for Wood"),
        .SoftConversionFactorForSteel = row.number("Soft Conversion Factor for Steel"),
        .ConcentratedLoadDeadFactor = requirement("Application Dead Load"),
        .ConcentratedLoadAxialFactor = requirement("Axial Load"),
        .ConcentratedLoadFactor = requirement("Concentrated Load"),
        .ConcentratedLoadMomentFactor = requirement("Moment"),
    };
}

// Works on values that other methods have set: call it after ReadSeriesData, for the panel sizes
// and chord depth, and after SetSeriesWebAngles.
void PropertyReader::narrowPanelSizes() {
    AdjustAngleGeometry(properties.PanelSizes, properties.WebAngles, properties.Series.ChordDepth, input,
                        request.chords);
}

void PropertyReader::ReadSeriesAllowable() {
    const DataRow row = query("qrySeriesAllowable", Missing::method);
    if (!row.any()) return;
    // Only the wood force is reduced for wet use. With a factor of 0.8 a wood force of 5000
    // becomes 4000, while the steel force stays as read.
    properties.TensionConnector = {
        .WoodForce =
            row.number("Tension Connector Allowable Wood Force") * properties.WetUseFactors[Lumber::lvl].Ft,
        .SteelForce = row.number("Tension Connector Allowable Steel Force"),
    };
}

}  // namespace trelvapi
