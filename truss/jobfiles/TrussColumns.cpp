/*
 * Moves the whole input of a truss between its records and one database row. The same list of
 * columns serves reading and writing: the Columns object knows the direction, so each line binds a
 * column name to a field once for both. trussColumns hands the groups their parts of JobRecords in
 * turn, and the groups further on use fields that earlier ones have filled, such as the series.
 * Some groups also tidy the records as they pass, which is why a writing run changes them too.
 */
#include "TrussColumns.h"

#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

// About 1.5708, as the bounds for the skew angle have to be in radians like the field itself.
constexpr double rightAngle = 90 * radiansPerDegree;

// `side` is "Left" or "Right".
void endColumns(Columns& column, TrussEndInput& end, const std::string& side) {
    // Builds the column name for one end: with side "Left", of("TrussDepth") gives
    // "Left_TrussDepth". A few columns below carry the side at their end and without an
    // underscore, as in "DoublePinFlagLeft", so they are put together by hand.
    const auto of = [&](const char* name) { return side + "_" + name; };

    column(of("IsTopChordBearing"), end.IsTopChordBearing);
    column.choice(of("EndConfiguration"), end.EndConfiguration, SupportGroup::plain,
                  SupportGroup::cantilever);
    column(of("ReinforcementIndex"), end.ReinforcementIndex);
    column(of("TrussDepth"), end.TrussDepth);
    // The text handed over is an empty temporary, so nothing from this column can reach the
    // records.
    column.store(of("Comment"), std::string());

    column(of("ReferenceLabel"), end.ReferenceLabel);
    column(of("OffsetDistance"), end.OffsetDistance);
    column.choice(of("OffsetLocationIndex"), end.OffsetLocationIndex, SupportFace::outside,
                  SupportFace::inside);
    column(of("SupportMaterialIndex"), end.SupportMaterialIndex);
    column(of("IsSupportSteel"), end.IsSupportSteel);
    column(of("UsersSupportSize"), end.UsersSupportSize);
    column(of("SupportWidth"), end.SupportWidth);
    column(of("SupportThickness"), end.SupportThickness);
    // Bounded to a quarter turn either way, from about -1.5708 to 1.5708.
    column.within(of("SkewAngle"), end.SkewAngle, -rightAngle, rightAngle);
    column.yesNo(of("PreservativeTreatment"), end.PreservativeTreatment);

    column(of("TopChordAdjustment"), end.TopChordAdjustment);
    column(of("IsTopChordMinimum"), end.IsTopChordMinimum);
    column(of("BtmChordAdjustment"), end.BtmChordAdjustment);
    column(of("IsBtmChordMinimum"), end.IsBtmChordMinimum);
    column(of("TopMinimumCutoff"), end.TopMinimumCutoff);
    column(of("TopMaximumCutoff"), end.TopMaximumCutoff);
    column(of("BtmMinimumCutoff"), end.BtmMinimumCutoff);
    column(of("BtmMaximumCutoff"), end.BtmMaximumCutoff);
    column(of("TopChordEnd"), end.TopChordEnd);
    column(of("BottomChordEnd"), end.BottomChordEnd);

    column(of("MinimumFirstWeb"), end.MinimumFirstWeb);
    column(of("IsMinimumFirstWebAngle"), end.IsMinimumFirstWebAngle);
    column.yesNo("BotBearVertWeb" + side, end.VerticalWeb);
    column.yesNo(of("VerticalWebCant1"), end.CantileverVerticalWebs[1]);
    column.yesNo(of("VerticalWebCant2"), end.CantileverVerticalWebs[2]);
    column.yesNo("DoublePinFlag" + side, end.DoublePinFlag);
    column(of("MinimumPinBearing"), end.MinimumPinBearing);

    column(of("ClipIDIndex"), end.ClipIDIndex);
    column(of("BearingClipID"), end.BearingClipID);
    column(of("BearingClipName"), end.BearingClipName);
    column(of("DetailResourceID"), end.DetailResourceID);
    column(of("ReinforcePointDeadLoad"), end.ReinforceLoads.PointDeadLoad);
    column(of("ReinforcePointLIveLoad"), end.ReinforceLoads.PointLiveLoad);
    column(of("ReinforceUniformDeadLoad"), end.ReinforceLoads.UniformDeadLoad);
    column(of("ReinforceUniformLiveLoad"), end.ReinforceLoads.UniformLiveLoad);
}

// Has to run before bridgingColumns, because that function takes the series that is read here.
void productColumns(Columns& column, TrussInput& input) {
    column("DesignParameterID", input.DesignParameterID);
    column("Quantity", input.Quantity);
    column("ApplicationOCSpacing", input.ApplicationOCSpacing);
    column("DirectCeiling", input.DirectCeiling);
    column("PaintedTrussEnd", input.PaintedTrussEnd);
    column("Series", input.Series);
    column("Top_ChordIndex", input.ChordIndex[Chord::top]);
    column("Btm_ChordIndex", input.ChordIndex[Chord::bottom]);
    column("Top_MultiGradeChord", input.MultiGradeChord[Chord::top]);
    column("Btm_MultiGradeChord", input.MultiGradeChord[Chord::bottom]);
}

void shapeColumns(Columns& column, TrussInput& input) {
    column.choice("Profile", input.Profile, TrussProfile::parallel, TrussProfile::scissors);
    column.choice("BearingLocation", input.BearingLocation, BearingChords::notSet,
                  BearingChords::bottomBottom);
    column("ReferenceSpan", input.ReferenceSpan);
    column.store("ClearSpan", input.ClearSpan);
    endColumns(column, input.LeftEnd, "Left");
    endColumns(column, input.RightEnd, "Right");

    column.choice("SlopeDirection", input.SlopeDirection, SlopeSource::given, SlopeSource::leftToDesign);
    column.choice("SlopeMeasured", input.SlopeMeasured, SlopeMeasure::slopes, SlopeMeasure::rise);
    column("LeftSlopeTextBox", input.BottomChordSlopeInput[End::left]);
    column("RightSlopeTextBox", input.BottomChordSlopeInput[End::right]);

    column.choice("Camber", input.Camber, CamberMode::standard, CamberMode::percent);
    column("CamberAmount", input.CamberAmount);
}

void ridgeColumns(Columns& column, TrussInput& input) {
    constexpr char noConnectorName[] = "NA";
    constexpr int noConnector = -1;

    column("RidgeLocation", input.RidgeLocation);
    column("RidgeDepth", input.RidgeDepth);
    column("SpliceTensionConnector", input.SpliceTensionConnector);

    std::string& name = input.RidgeConnectorName;
    // A row without this column must not leave a name from earlier use in the record, so the name
    // is cleared and then treated below as no connector.
    if (column.lacks("RidgeConnectorName"))
        name.clear();
    else
        column("RidgeConnectorName", name);
    // When reading, the name decides whether there is a connector at all. An empty name and "NA"
    // both end as "NA" with no ID, and the ID column is then not looked at, so a leftover number
    // in it cannot bring a connector back. With a real name the ID is read, and when writing this
    // branch is never taken.
    if (column.reading() && (name.empty() || name == noConnectorName)) {
        name = noConnectorName;
        input.RidgeConnectorID.reset();
    } else {
        // An ID that is not set is represented in the column by noConnector, -1.
        column.optional("RidgeConnectorID", input.RidgeConnectorID, noConnector);
    }
}

void layoutColumns(Columns& column, TrussInput& input) {
    column.choice("Matching", input.Matching, MatchingMode::independent, MatchingMode::camber);
    // An empty ID is turned into the text of noValue before the column is handled, so a writing
    // run never stores an empty one. The record itself keeps this text afterwards.
    if (input.MatchToTypeID.empty()) input.MatchToTypeID = std::to_string(noValue);
    column("MatchToTypeID", input.MatchToTypeID);
    column.yesNo("SymmetricalLayouts", input.SymmetricalLayouts);
    column("RestrictToUniformLayout", input.RestrictToUniformLayout);
    column.yesNo("FixedPin", input.FixedPin);
    column("FixedPinTol", input.FixedPinTol);
    column("FixedPinDistanceFromGridInInches", input.FixedPinDistanceFromGridInInches);
}

void bridgingColumns(Columns& column, BridgingState& bridging, int series) {
    column.optional("NumberBridgingRows", bridging.NumberBridgingRows);
    column.store("BridgingLocationsLocked", bridging.BridgingLocationsLocked);
    column("PinBearing", bridging.PinBearing);
    // Rows may come without this column. The option then starts from 0, not from what the record
    // held before.
    if (column.lacks("BridgingOptions"))
        bridging.BridgingOptions = 0;
    else
        column("BridgingOptions", bridging.BridgingOptions);
    // Comes last because it needs both the pin bearing and the option, and these are settled only
    // after the columns above. It runs when writing as well.
    SetBridgingOption(bridging, series, bridging.PinBearing, bridging.BridgingOptions);
}

void chordSlopeColumns(Columns& column, BySegment<double>& slopes) {
    column("TrussChordSlopeTopLeft", slopes[Segment::topLeft]);
    column("TrussChordSlopeTopRight", slopes[Segment::topRight]);
    column("TrussChordSlopeBottomLeft", slopes[Segment::bottomLeft]);
    column("TrussChordSlopeBottomRight", slopes[Segment::bottomRight]);
}

// A negative camber is stored as none, and none is read as 0.
void designedCamberColumns(Columns& column, StoredDesign& design) {
    // Taken once before the loop: the first round sets a negative CamberComputed to 0, and a test
    // made in the second round would then let CamberUnit through as if the camber were valid.
    const bool negative = design.CamberComputed < 0;
    for (const auto& [name, field] :
         {std::pair{"CamberComputed", &design.CamberComputed}, std::pair{"CamberUnit", &design.CamberUnit}}) {
        // Reading starts from noValue, so a missing column leaves noValue in place. Writing starts
        // from the field, unless the camber is negative: a CamberComputed of -0.25 with a
        // CamberUnit of 0.1 puts noValue into both columns.
        double value = negative || column.reading() ? noValue : *field;
        if (!column.lacks(name)) column(name, value);
        *field = value > noValue ? value : 0;
    }
}

}  // namespace

// Give trussColumns the same copy as this function, since it also decides there which slopes and
// cambers are handled.
const char* trussQuery(Copy copy) {
    return copy == Copy::designed ? "qryUserSelFor_TrussIDInfo_Designed" : "qryUserSelFor_TrussIDInfo";
}

void trussColumns(Columns column, JobRecords& records, Copy copy) {
    TrussInput& input = records.input;
    // Worked out ahead of productColumns, so that a writing run stores the derived value and not
    // what the input happened to hold.
    input.DirectCeiling = IsDirectCeiling(input, records.parameters);
    productColumns(column, input);
    shapeColumns(column, input);
    ridgeColumns(column, input);
    layoutColumns(column, input);
    // The series is passed by value, so it must have been read by productColumns before this call.
    bridgingColumns(column, records.design.Bridging, input.Series);
    column.store("BridgingTimeStamp", records.identity.LastDesigned_DateTime);
    column.store("DesignSpan", records.chords.DesignSpan);

    // Both copies hold the slopes, but only those of a design are worth reading.
    if (copy == Copy::designed || !column.reading())
        chordSlopeColumns(column, records.chords.TrussChordSlope);
    // The other copy is neither asked for the camber nor given it, and the camber in the design
    // then stays untouched.
    if (copy == Copy::designed) designedCamberColumns(column, records.design);
}

}  // namespace trelvapi
