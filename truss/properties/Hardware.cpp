/*
 * Lists the clips that suit a support, records the chosen one for an end, and fills in its data.
 * BearingQueryName turns support and position into a query, ReadBearingClipList runs it, and
 * takeClip stores ID, style and uplift. ReadBearingClipInfo then uses the stored ID to load the
 * remaining columns, so a clip must be taken before it is read. Flush clips go through a query and
 * a record of their own, and isFlushClip decides on that path by the ID.
 */
#include "Hardware.h"

#include <algorithm>

#include "PropertyReader.h"
#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

constexpr char bottomQuery[] = "qryBearingBottom";
constexpr char topQuery[] = "qryBearingTopNonCantilever";
constexpr char cantileverQuery[] = "qryBearingTopCantilever";

constexpr double skewedPinToEndOfWideChord = 3;  // inches

struct ClipSize {
    int clipID = 0;
    float height = 0;
    float width = 0;
};

// The clips of a series for one chord, its default first.
std::vector<ClipSize> clipSizes(const QueryDatabase& PropertyDB, int series, bool onTopChord) {
    std::vector<ClipSize> sizes;
    // The table is read whole, so series and chord are sorted out row by row. Keep the sequence of
    // the rows: ReadBearingClipList takes the first size as the default clip.
    for (auto row = DataRow::ofTable(PropertyDB, "ZanthB Bearing Clip Info"); row.any(); row.next()) {
        if (row.whole("Series ID") != series) continue;
        if (!platform::sameText(row.text("TopBottom"), onTopChord ? "Top" : "Bottom")) continue;
        sizes.push_back({row.whole("DIndex"), static_cast<float>(row.number("Height")),
                         static_cast<float>(row.number("Width"))});
    }
    return sizes;
}

// The data keep flush clips in a table of their own, and tell them and their kinds by the number alone.
bool isFlushClip(int clipID) {
    // Both bounds belong to the range: 113 and 116 are flush clips, 117 is not.
    constexpr std::pair<int, int> ranges[] = {{113, 116}, {213, 221}, {313, 321}, {613, 621}};
    return std::ranges::any_of(ranges,
                               [&](const auto& ids) { return clipID >= ids.first && clipID <= ids.second; });
}

FlushClipKind flushKindOf(int clipID) {
    // The two lists overlap: 217 is a double clip with a second, 216 only double, 219 only with a
    // second, and 213 neither.
    constexpr int withSecond[] = {114, 116, 214, 217, 219, 221, 314, 317, 319, 321, 614, 617, 619, 621};
    constexpr int doubles[] = {216, 217, 220, 221, 316, 317, 320, 321, 616, 617, 620, 621};
    return {.hasSecond = std::ranges::count(withSecond, clipID) > 0,
            .isDouble = std::ranges::count(doubles, clipID) > 0};
}

ClipStyle styleOf(const DataRow& row) {
    // A code outside rotated to flush raises Error 9, so no unknown style gets into a record.
    return row.code("Style", ClipStyle::rotated, ClipStyle::flush);
}

// On a reinforcement the uplift is that of the reinforcement, not the clip's.
BearingClipRow clipOption(const DataRow& row, const std::vector<ClipSize>& sizes, bool onPlainSupport) {
    const int clipID = row.whole("Bearing Clip ID");
    // Sizes are found by the Bearing Clip ID, which the size table calls DIndex. The DIndex of the
    // option's own row is another number and must not be used here. A clip without a size gets 0
    // for height and width.
    const auto size = std::ranges::find(sizes, clipID, &ClipSize::clipID);
    return {
        .DIndex = row.whole("DIndex"),
        .BearingClipID = clipID,
        .Style = styleOf(row),
        .Description = row.text("Description"),
        .TextDBID = row.whole("TextDB ID"),
        .Uplift100 = onPlainSupport ? row.whole("100% Uplift") : 0,
        .UpliftMax = onPlainSupport ? row.whole("Max Uplift") : 0,
        .Height = size != sizes.end() ? size->height : 0,
        .Width = size != sizes.end() ? size->width : 0,
        .flushKind = flushKindOf(clipID),
    };
}

// The columns that both kinds of clip have.
template <class Clip>
void readCommonColumns(Clip& clip, const DataRow& row) {
    clip.Eccentricity = row.number("Eccentricity");
    clip.MomentArm = row.number("Moment Arm");
    clip.MinBrgPanelLength = row.number("MIN Brg Panel Length");
    clip.StAnglePerpToChord = row.flag("ST Angle Perp to Chord");
    clip.MinimumSupportWidthSinglePin = row.number("Minimum Support Width Single Pin");
    clip.MinimumSupportWidthDoublePin = row.number("Minimum Support Width Double Pin");
}

void readPlainClip(BearingClipRecord& clip, const DataRow& row) {
    readCommonColumns(clip, row);
    clip.Style = styleOf(row);
    // Clears the kind that a flush clip chosen earlier may have left.
    clip.flushKind = {};
    clip.PTEFIX = row.number("PTEFIX");
    clip.CenterlineClipEars = row.number("Centerline Clip Ears");
    clip.RotationAngle = row.number("Rotation Angle");
    clip.RotationDistance = row.number("Rotation Distance");
    clip.PreferredPinBearing = row.number("Preferred Pin Bearing");
    clip.MinimumPinBearing = row.number("Minimum Pin Bearing");
    clip.MaxClipOverhang = row.number("Max Clip Overhang");
    clip.MinDistanceBetweenDblPins = row.number("Min Distance Between Dbl Pins");
    clip.StarterWebAngle = row.number("Starter Web Angle");
    clip.LargeDiameterWebStarterAngle = row.number("Large Diameter Web Starter Angle");
    clip.LargeDiameterWebReaction = row.number("Large Diameter Web Reaction");
    clip.CalculateStarterWebAngle = row.flag("Calculate Starter Web Angle");
    clip.BeveledPlateSlope = row.number("Beveled Plate Slope");
    clip.BearingArea = row.number("Bearing Area");
    // "Reation" is how the column name is spelled in the lookup; another spelling would ask for
    // another column.
    clip.AllowableReactionBasedOnCutoff = row.flag("Allowable Reation based on Cutoff");
    clip.MaximumDownwardReaction = row.number("Maximum Downward Reaction");
}

// Fills the flush record first, then rebuilds the plain record from it. Uplift, option and
// reinforcement depth were set when the clip was taken and are not in this row, so they are
// carried over by hand. A new field that must survive has to be added to that list.
void readFlushClip(BearingClipRecord& clip, ClipDesignRecord& flush, const DataRow& row) {
    readCommonColumns(flush, row);
    flush.ClipID = clip.ClipID;
    flush.FaceToSupportPin = row.number("Face to Support Pin");
    flush.SupportAngleThickness = row.number("Support Angle Thickness");
    flush.SupportPinToChordEnd = row.number("Support Pin to Chord End");
    flush.SupportPinToLastPin = row.number("Support Pin to Last Pin");
    flush.DistanceBetweenDblPins = row.number("Distance between DBL Pins");
    flush.ClipLength = row.number("Clip Length");
    flush.HorizontalSupportPinToLinkHole = row.number("Horizontal Support Pin to Link Hole");
    flush.TopChordToLinkHole = row.number("Top Chord to Link Hole");
    flush.MinStarterWebAngle = row.number("MIN Starter Web Angle");
    flush.MaxStarterWebAngle = row.number("MAX Starter Web Angle");
    flush.ChordPinSize = row.whole("Chord Pin Size");
    flush.WebPinSize = row.whole("Web Pin Size");
    flush.MaximumSlope = row.number("Maximum Slope");

    // The new value is complete before it is assigned, so the old fields of clip can still be read
    // inside the braces.
    clip = {.ClipID = clip.ClipID,  // nothing stays of a plain clip that was chosen before
            .Style = ClipStyle::flush,
            .flushKind = flushKindOf(clip.ClipID),
            .Eccentricity = flush.Eccentricity,
            .MomentArm = flush.MomentArm,
            .Uplift100 = clip.Uplift100,
            .UpliftMax = clip.UpliftMax,
            .BearingOptionID = clip.BearingOptionID,
            .ReinforcementDepth = clip.ReinforcementDepth};
}

// On masonry, bearing blocks and outriggers the support decides these values, whatever the clip.
void applySupportAllowances(BearingClipRecord& clip, const TextDatabase& texts, const TrussEndInput& end,
                            int series) {
    const int type = end.ReinforcementIndex;
    if (end.isOnMasonryOrBlocks()) {
        clip.PreferredPinBearing = texts.number(textReinforcedPreferredPinBearing);
        clip.MinimumPinBearing = texts.number(textReinforcedMinimumPinBearing);
        // On a wide chord any skew other than 0 fixes the distance at 3 inches; with a skew of 0
        // the stored text decides.
        clip.PTEFIX = seriesRules(series).hasWideChord && end.SkewAngle != 0
                          ? skewedPinToEndOfWideChord
                          : texts.number(textReinforcedPinToEnd);
        clip.Eccentricity = texts.number(textReinforcedEccentricity);
        clip.MomentArm = texts.number(textReinforcedMomentArm);
        clip.MinBrgPanelLength = texts.number(textReinforcedBearingPanel);
    } else if (type >= 31 && type <= 35) {
        // Only these two values change here; eccentricity, moment arm and pin bearings stay those
        // of the clip.
        clip.PTEFIX = texts.number(textOutriggerPinToEnd);
        clip.MinBrgPanelLength = texts.number(textReinforcedBearingPanel);
    }
}

// The two queries return different columns, so a caller must test the same ID with isFlushClip
// before it reads more than the common ones. An unknown ID gives a DataRow without a row, not an
// error.
DataRow clipRow(const QueryDatabase& PropertyDB, int clipID) {
    const char* query = isFlushClip(clipID) ? "qryFlushClipDesignInfo" : "qryGetClipInfo";
    return {PropertyDB, query, {{"Enter Bearing Clip ID", clipID}}};
}

}  // namespace

SupportGroup ConfigurationGroup(int supportType) {
    // Integer division leaves the tens: type 5 gives group 0, type 34 gives group 3. The cast
    // checks nothing, and BearingQueryName answers a group it doesn't know with an empty name.
    return static_cast<SupportGroup>(supportType / 10);
}

// Bearing side and cantilever count only for plain support; the other groups have one query each,
// whatever these flags say.
std::string BearingQueryName(int supportType, bool topBearing, bool cantilevered) {
    switch (ConfigurationGroup(supportType)) {
        case SupportGroup::plain:
            return !topBearing ? bottomQuery : cantilevered ? cantileverQuery : topQuery;
        case SupportGroup::masonry:
            return "qryBearingTopMasonry";
        case SupportGroup::bearingBlocks:
            return "qryBearingTopBearingBlocks";
        case SupportGroup::outrigger:
            return "qryBearingTopOutrigger";
        default:
            return {};
    }
}

BearingClipList ReadBearingClipList(Services& services, const QueryDatabase& PropertyDB,
                                    const ProjectDesignInput& project, int series,
                                    const std::string& queryName, bool withoutClip201) {
    // The query name also tells which chord the clips sit on and whether they bring their own
    // uplift. A new plain query must be added to these comparisons, or its clips would be listed
    // with an uplift of 0.
    const bool onBottomChord = queryName == bottomQuery;
    const bool onPlainSupport = onBottomChord || queryName == topQuery || queryName == cantileverQuery;
    const std::vector<ClipSize> sizes = clipSizes(PropertyDB, series, !onBottomChord);

    BearingClipList clips;
    for (DataRow row(PropertyDB, queryName, selectionKeys(project, series)); row.any(); row.next()) {
        // Clip 201 is dropped from the bottom chord list only, even if the flag is set for a top
        // chord.
        if (withoutClip201 && onBottomChord && row.whole("Bearing Clip ID") == 201) continue;
        clips.add(clipOption(row, sizes, onPlainSupport));
    }
    // The user is told, but the empty list is still returned, so callers must be ready for one.
    if (clips.empty()) {
        services.messages.ReportMessage("Reinforcement selected does not have an appropriate bearing clip.",
                                        platform::boxInformation);
    }
    if (!sizes.empty()) {
        const auto preferred = std::ranges::find(clips, sizes.front().clipID, &BearingClipRow::BearingClipID);
        // A swap, not a rotation: IDs 5, 7, 9 with the default 9 become 9, 7, 5. If the default is
        // not among the clips, the order stays.
        if (preferred != clips.end()) std::iter_swap(clips.begin(), preferred);
    }
    return clips;
}

BearingClipList clipsOfEnd(Services& services, const QueryDatabase& PropertyDB,
                           const ProjectDesignInput& project, const TrussInput& input, End end) {
    const TrussEndInput& support = input[end];
    const bool cantilevered = support.EndIsCantilevered();
    const std::string query =
        BearingQueryName(support.ReinforcementIndex, support.IsTopChordBearing, cantilevered);
    // The cantilever flag serves twice: above it picks the query for a plain top bearing, here it
    // leaves out clip 201 on a bottom chord.
    return ReadBearingClipList(services, PropertyDB, project, input.Series, query, cantilevered);
}

// Puts the ID into both records of the end, but the uplift only into the one that matches the
// style. The other gets 0, so the uplift of an earlier choice cannot linger there. The remaining
// columns are left for ReadBearingClipInfo.
void takeClip(const BearingClipRow& clip, End end, TrussInput& input) {
    const auto take = [&](auto& record, bool carriesUplift) {
        record.ClipID = clip.BearingClipID;
        record.Uplift100 = carriesUplift ? clip.Uplift100 : 0;
        record.UpliftMax = carriesUplift ? clip.UpliftMax : 0;
    };
    input.BearingClipRecords[end].Style = clip.Style;
    input.BearingClipRecords[end].flushKind = clip.flushKind;
    take(input.BearingClipRecords[end], clip.Style != ClipStyle::flush);
    take(input.ClipDesignRecords[end], clip.Style == ClipStyle::flush);
}

// The clip is taken by value, so replacing its uplift with the reinforcement's leaves the caller's
// list untouched.
void takeClipOfSupport(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                       BearingClipRow clip, End end, TrussInput& input) {
    // Without a reinforcement this keeps its initial values, and the depth written at the end
    // replaces that of an earlier support.
    ReinforcementUplift reinforcement;
    if (input[end].ReinforcementIndex > 0) {
        reinforcement = ReadReinforcementUplift(PropertyDB, input[end].ReinforcementIndex);
        // The reinforcement stores one uplift per design method, and the project's method picks
        // it.
        clip.Uplift100 = reinforcement.Uplift100[project.DesignMethodologyID];
        clip.UpliftMax = reinforcement.UpliftMax[project.DesignMethodologyID];
    }
    takeClip(clip, end, input);
    input.BearingClipRecords[end].ReinforcementDepth = reinforcement.DepthOfReinforcement;
}

bool ReadBearingClipInfo(const Services& services, const QueryDatabase& PropertyDB, TrussInput& input) {
    for (End end : bothEnds) {
        BearingClipRecord& clip = input.BearingClipRecords[end];
        const DataRow row = clipRow(PropertyDB, clip.ClipID);
        // Stops at the first end without data. An end read before it keeps its new values, so on
        // false the input may be half updated.
        if (!row.any()) return false;
        if (isFlushClip(clip.ClipID)) {
            readFlushClip(clip, input.ClipDesignRecords[end], row);
        } else {
            readPlainClip(clip, row);
            // Has to follow readPlainClip, which would otherwise overwrite the values of the
            // support. Flush clips are not adjusted.
            applySupportAllowances(clip, services.texts, input[end], input.Series);
        }
    }
    return true;
}

bool ReadRidgeConnectorInfo(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                            TrussInput& input) {
    // Having no connector is a valid choice: the old data are cleared and the call succeeds. False
    // means that a chosen connector has no row, and then the earlier data stay.
    if (!input.RidgeConnectorID) {
        input.RidgeConnector = {};
        return true;
    }
    QueryParameters keys = selectionKeys(project, input.Series);
    keys.emplace_back("Enter Style ID", *input.RidgeConnectorID);
    const DataRow row(PropertyDB, "qryGetRidgeConnectorInfo", keys);
    if (!row.any()) return false;
    input.RidgeConnector = {
        .PartID = row.whole("Part ID"),
        .BoltToPin = row.number("Bolt To Pin"),
        .PinToPin = row.number("Pin To Pin"),
        .EndToPin = row.number("End To Pin"),
        .TensionSteel = row.number("Tension Steel"),
        .TensionMSR = row.number("Tension MSR"),
        .TensionLVL = row.number("Tension LVL"),
    };
    return true;
}

ClipStyle ReadClipStyle(Services& services, const QueryDatabase& PropertyDB, int clipID) {
    const DataRow row = clipRow(PropertyDB, clipID);
    // For flush clips the number settles the style, and the row is not asked for one.
    if (row.any()) return isFlushClip(clipID) ? ClipStyle::flush : styleOf(row);
    services.messages.ReportMessage(services.texts.sGetmessage(textClipWithoutData),
                                    platform::boxInformation);
    // After the message the caller still gets a style to go on with.
    return ClipStyle::rotated;
}

ReinforcementUplift ReadReinforcementUplift(const QueryDatabase& PropertyDB, int supportType) {
    // A reinforcement without a row raises Error 3021, so call this only for a real one, as
    // takeClipOfSupport does by testing for an index above 0.
    const auto row =
        DataRow::required(PropertyDB, "qryFutureBearingReinforcementUplift", {{"Enter DIndex", supportType}});
    return {
        .Uplift100 = {row.whole("100% Uplift(ASD)"), row.whole("100% Uplift(LSD)")},
        .UpliftMax = {row.whole("Max Uplift(ASD)"), row.whole("Max Uplift(LSD)")},
        .DepthOfReinforcement = row.number("DepthOfReinforcement"),
    };
}

}  // namespace trelvapi
