/*
 * Gathers what the profile writer needs from a designed truss: panel columns, web rows, and one
 * record of names, shape, ends, chords and bridging. profileTransfer fills that record in steps,
 * each add function writing its own part, and reads the job and the design run through const
 * references. The design has to be finished first, since cambered lengths, materials and bridging
 * are read from it. End cutoffs and top chord lengths share the same end pieces, so the clip rules
 * in endOf and topChordLengths must stay in step.
 */
#include "ProfileTransfer.h"

#include <algorithm>
#include <cmath>

#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Titles.h"
#include "truss/layout/PanelGroups.h"
#include "truss/output/ChordPieces.h"
#include "truss/output/ShopNoteOutput.h"
#include "truss/output/TrussWords.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr double bigSlope = 1.25;  // in 12
// Marks a pin for which PanelPointNumber has no answer; 0 is kept for a second pin that does not
// exist.
constexpr int noPanelPoint = -999;

// The chords store angles; this gives the rise in 12, so a tangent of 0.25 becomes 3.
double slopeOf(const ChordGeometry& chords, Segment segment) {
    return 12 * std::tan(chords.TrussChordSlope[segment]);
}

double startX(const TrussModel& model, int member) {
    return model.NodeX[model.MemberNodes[member].start];
}

// The run that holds the ridge becomes two.
std::vector<PanelColumn> panelColumns(const TrussModel& model, Chord chord, const PanelGroups& groups,
                                      std::optional<int> ridge) {
    std::vector<PanelColumn> columns;
    // Starts on the end panel's member, which has no column. The increment in the loop comes
    // before the look-up, so the first inner panel reads the member after it. The groups must
    // therefore run in the same order as the members.
    int member = model.firstMember(chord);
    for (const PanelGroup& group : innerPanels(groups)) {
        columns.push_back({0, group.Length});
        for (int panel = 1; panel <= group.Quantity; ++panel) {
            ++columns.back().count;
            // An empty ridge equals no node, so a chord without one is never split.
            const bool endsAtRidge = model.MemberNodes[++member].end == ridge;
            // Five panels of 24 whose third ends at the ridge give columns of 3 and 2. A ridge at
            // the end of the group's last panel opens no column here, as a following group starts
            // its own.
            if (endsAtRidge && panel < group.Quantity) columns.push_back({0, group.Length});
        }
    }
    return columns;
}

void addIdentity(ProfileTransfer& truss, const ProfileSource& source) {
    const JobIdentity& identity = source.job.identity;
    truss.ZipvaneMode = source.services.flags.ZipvaneMode;
    truss.RunningTestVersion = source.services.flags.RunningTestVersion;
    truss.ProjectName = identity.ProjectName;
    truss.ProjectLocation = identity.CityState;
    truss.MemberTypeID = identity.MemberTypeID;
    truss.ProjectNumber = identity.ProjectNumber;
    // The prefix is added here, so the stored number has to come without it: 1 becomes R1.
    truss.ReleaseNumber = "R" + identity.ReleaseNumber;
    truss.QuantityToBuild = source.job.input.Quantity;
    truss.DesignDateAndTime = textOf(identity.LastDesigned_DateTime);
    truss.LatticaProgramVersion = VersionText();
    truss.UnitsOfMeasure = source.UnitsMode;
}

ProfileShape shapeOf(const JobRecords& job, const TrussModel& model) {
    const TrussInput& input = job.input;
    ProfileShape shape;
    shape.TopChordSlope = slopeOf(job.chords, Segment::topLeft);
    shape.BtmChordSlope = slopeOf(job.chords, Segment::bottomLeft);
    shape.LeftDepth = input.LeftEnd.TrussDepth;
    // For a parallel truss the right depth stays unset, and the left one holds for the whole
    // length.
    if (input.Profile != TrussProfile::parallel) shape.RightDepth = input.RightEnd.TrussDepth;
    // Without a ridge the fields below keep their defaults, and RidgeNode is not read.
    if (!hasRidge(input.Profile)) return shape;

    const double ridgeX = model.NodeX[model.RidgeNode];
    shape.TopChordSlopeRight = slopeOf(job.chords, Segment::topRight);
    shape.RidgeDepth = input.RidgeDepth;
    // Measured from the inner end of the end panel, not from the end of the truss. With end panels
    // that stop at 3 and start at 123 and a ridge at 75, the left distance is 72 and the right one
    // 48.
    shape.RidgeLocation = ridgeX - startX(model, model.firstMember(Chord::top) + 1);
    if (isPitched(input.Profile)) {
        shape.RidgeLocationRight = startX(model, model.lastMember(Chord::top)) - ridgeX;
        shape.RidgeCorrection = model.RidgeShift;
    } else {
        shape.BtmChordSlopeRight = slopeOf(job.chords, Segment::bottomRight);
    }
    return shape;
}

double camberedEndPiece(const DesignRun& run, Chord chord, End end) {
    return run.layout.camber.CamberedMemberLengths[EndMember(run.mesh.model, chord, end)];
}

std::string bearingText(const ProfileSource& source, End end) {
    const TextDatabase& texts = source.services.texts;
    const TrussInput& input = source.job.input;
    // The parts read as one phrase only in this order; join puts a blank between them.
    return join({EndSupportDescription(source.units, source.PropertyDB, source.job, end),
                 texts.caption(textBearingAt), texts.caption(textBearingEnd[end]),
                 ProfileEndBearingText(texts, input.BearingLocation, end),
                 EndSupportPinsText(source.run.mesh.model, input, end)},
                " ");
}

ProfileEnd endOf(const ProfileSource& source, End end) {
    const TrussInput& input = source.job.input;
    const TrussEndInput& entered = input[end];
    const TrussModel& model = source.run.mesh.model;
    const auto& [pin, secondPin] = model.SupportNodes[end];
    // Pins are nodes of the model, while the writer gets panel points counted along the bearing
    // chord, so each pin goes through panelPoint.
    const auto panelPoint = [&](int node) {
        return PanelPointNumber(model, input, entered.bearingChord(), node).value_or(noPanelPoint);
    };
    const auto cantilever = [&](Chord chord) {
        return source.job.chords.CantileverChordExtension[EndChordToCode(chord, end)];
    };
    // A clip end reports no top cutoff, because topChordLengths takes that same piece off the
    // chord. With a single pin BrgPin2 is 0 and DoubleBearings is false. The cantilever is the
    // longer extension of the two chords.
    return {
        .TopBearing = entered.IsTopChordBearing,
        .BrgPin1 = panelPoint(pin),
        .BrgPin2 = secondPin ? panelPoint(*secondPin) : 0,
        .DoubleBearings = secondPin.has_value(),
        .sBearingInfo = bearingText(source, end),
        .CantileverLength = std::max(cantilever(Chord::top), cantilever(Chord::bottom)),
        .TopCutoff = bIsClipEndConfiguration(input, end) ? 0 : camberedEndPiece(source.run, Chord::top, end),
        .DetailResourceFileNumber = entered.DetailResourceID,
        .SupportWidth = entered.SupportWidth,
        .TopChordAdjustment = entered.TopChordAdjustment,
        .BtmChordAdjustment = entered.BtmChordAdjustment,
        .IsBtmChordMinimum = entered.IsBtmChordMinimum,
        .ReinforcementIndex = entered.ReinforcementIndex,
    };
}

void addEnds(ProfileTransfer& truss, const ProfileSource& source) {
    const TrussInput& input = source.job.input;
    const DesignRun& run = source.run;
    for (End end : bothEnds) {
        truss.ends[end] = endOf(source, end);
        // One flag serves the whole truss: either end can set it and neither clears it.
        if (bIsDoubleClipConfiguration(input, end)) truss.DroppedFlushClipCapPlate = true;
    }
    // This is the model's own member length, whereas the end's TopCutoff is the cambered one. At a
    // clip the field keeps its default.
    if (!bIsClipEndConfiguration(input, End::left))
        truss.InputLeftTopCutoff = run.mesh.model.MemberLength[run.mesh.model.firstMember(Chord::top)];
    truss.LeftBtmCutoff = camberedEndPiece(run, Chord::bottom, End::left);
    truss.LeftFirstWeb = run.layout.FirstWebValues[End::left].Run;
    truss.NbrWebsTopLeft = run.layout.FirstWebValues[End::left].NumberWebs;
}

double drawnChordDepth(int series, const SeriesProperties& properties) {
    // Routed series are asked about first, so their depth wins over the twin chord rule and the
    // series table.
    if (isRoutedSeries(series)) return 2.25;
    return hasLowTwinChords(series) ? 3.0 : properties.ChordDepth;
}

// The grade between the chord's ends.
std::string materialOf(const ProfileSource& source, Chord chord, End half) {
    // A chord without a ridge names its material only under the left half. With a ridge both
    // halves get the same label, since the design holds one main material for each chord.
    if (half == End::right && !IsRidgeProfile(source.job.input, chord)) return {};
    return source.run.properties.ChordMaterialTable[source.job.design.Materials.Chords[chord].DataMain].Label;
}

// What of the top chord lies in a flush clip is no lumber.
ByEnd<double> topChordLengths(const ProfileSource& source, const BySegment<double>& pieces) {
    const TrussInput& input = source.job.input;
    const TrussModel& model = source.run.mesh.model;
    const auto trim = [&](End end) {
        return bIsClipEndConfiguration(input, end) ? camberedEndPiece(source.run, Chord::top, end) : 0;
    };
    const double left = pieces[Segment::topLeft], right = pieces[Segment::topRight];
    // Without a ridge the single piece loses the clips of both ends, and the right length is 0.
    if (!hasRidge(input.Profile)) return {left - trim(End::left) - trim(End::right), 0};
    if (input.Profile == TrussProfile::scissors) return {left, right};
    if (input.Profile == TrussProfile::pitched)
        return {left - trim(End::left), static_cast<float>(right) - trim(End::right)};

    // Here the whole chord is one piece under topLeft, so it is divided at the ridge. The plan run
    // over the cosine gives the length along the slope, and the rest goes to the right. Without
    // clips, a run of 144 at 5 in 12 gives 156, and a piece of 312 leaves 156.
    const double run = model.NodeX[model.RidgeNode] - startX(model, model.firstMember(Chord::top));
    const double toRidge =
        run / std::cos(source.job.chords.TrussChordSlope[Segment::topLeft]) - trim(End::left);
    return {toRidge, static_cast<float>(left) - toRidge - trim(End::right)};
}

void addChords(ProfileTransfer& truss, const ProfileSource& source) {
    const TrussInput& input = source.job.input;
    // The bottom chord's pieces go over as they are; only the top chord is trimmed for clips.
    const BySegment<double> pieces = CostChords(source.run.mesh.model, input);
    const ByEnd<double> top = topChordLengths(source, pieces);
    truss.fChordDepth = drawnChordDepth(input.Series, source.run.properties.Series);
    truss.fTopChordLength = top[End::left];
    truss.fTopChordLengthRight = top[End::right];
    truss.fBtmChordLength = pieces[Segment::bottomLeft];
    truss.fBtmChordLengthRight = pieces[Segment::bottomRight];
    truss.sTopChordMaterial = materialOf(source, Chord::top, End::left);
    truss.sTopChordMaterialRight = materialOf(source, Chord::top, End::right);
    truss.sBtmChordMaterial = materialOf(source, Chord::bottom, End::left);
    truss.sBtmChordMaterialRight = materialOf(source, Chord::bottom, End::right);
    truss.BottomChordConnector = input.SpliceTensionConnector;
}

// The places as the shop note words them.
void addBridging(ProfileTransfer& truss, const ProfileSource& source) {
    constexpr Text lead = "AT: ";
    const BridgingState& bridging = source.job.design.Bridging;
    truss.BridgingOption = bridging.BridgingOptions;
    truss.BridgingRows = bridging.BridgingRows.size();
    // The count is set before this return, so a truss without bridging reports 0 rows and no
    // places.
    if (bridging.BridgingRows.empty()) return;

    // The places are read back out of the worded note, so a change to its lead or its commas
    // changes this list: "AT: 4, 9" gives 4 and 9.
    const std::string note =
        BridgingShopNoteLine(source.services.texts, source.run.mesh.model, source.job.input, bridging);
    const std::size_t found = findText(note, lead);
    const std::size_t start = found == Text::npos ? 2 : found + lead.size();
    for (const std::string& place : split(note.substr(start), ","))
        truss.BridgingLocs.push_back(trimmed(place));
    // Brings the list to one entry for each row: surplus places are cut off and lacking ones
    // become empty.
    truss.BridgingLocs.resize(truss.BridgingRows);
}

}  // namespace

PanelArrays BuildPanelArrays(const TrussModel& model, TrussProfile profile,
                             const ByChord<PanelGroups>& groups) {
    // The chords split at different nodes: the top one at the ridge, the bottom one where the apex
    // member starts. A node that is not set leaves its chord unsplit.
    std::optional<int> ridge, apex;
    if (hasRidge(profile)) ridge = model.RidgeNode;
    if (model.ScissorsApexMember) apex = model.MemberNodes[*model.ScissorsApexMember].start;
    return {panelColumns(model, Chord::top, groups[Chord::top], ridge),
            panelColumns(model, Chord::bottom, groups[Chord::bottom], apex)};
}

std::vector<ProfileWeb> BuildWebArray(const Table<WebDesign>& webs, const Table<WebMaterialRow>& materials) {
    // The table counts from 1, so one pin zone gives S, two give L and three give T. Other numbers
    // give an empty type.
    const Table<std::string> typeByPinZones{"S", "L", "T"};
    std::vector<ProfileWeb> rows;
    for (const WebDesign& web : webs) {
        const WebMaterialRow& tube = materials[web.MaterialRow];
        rows.push_back({.Diameter = tube.Diameter,
                        .Gauge = tube.Gauge,
                        .type = typeByPinZones.has(web.PinZones) ? typeByPinZones[web.PinZones] : ""});
    }
    return rows;
}

ProfileTransfer profileTransfer(const ProfileSource& source, const Path& file) {
    const JobRecords& job = source.job;
    const DesignRun& run = source.run;
    ProfileTransfer truss;
    truss.ProfilePathAndFileName = file;
    addIdentity(truss, source);

    truss.Series = SeriesOutputName(source.services.texts, job.input, job.input.Series, true);
    truss.SeriesPointer = job.input.Series;
    truss.BeamProfile = job.input.Profile;
    truss.shape = shapeOf(job, run.mesh.model);
    // Needs the shape filled just above. The test is strict and keeps the sign, so exactly 1.25 in
    // 12 is not big, nor is a negative slope.
    truss.bBigSlope = truss.shape.BtmChordSlope > bigSlope;
    truss.Camber = job.design.CamberComputed;
    truss.SpanDimensionInches = job.input.ReferenceSpan;

    addEnds(truss, source);
    addChords(truss, source);
    addBridging(truss, source);
    // The web rows come from the design's tables and their count from the mesh, so both must
    // belong to the same run.
    truss.vWebs = BuildWebArray(run.tables.Webs, run.properties.WebMaterialTable);
    truss.ValidWebRows = run.mesh.model.WebMemberCount;
    return truss;
}

}  // namespace trelvapi
