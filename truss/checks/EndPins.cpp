/*
 * Rates the last pin of each chord at both ends of the truss for splitting the wood toward the
 * chord's end, alone and together with the force across the grain. SetPinToEndDesign must run
 * first: it makes the records with pin, distance, kind of end and governing force, which
 * CheckEndSplits completes with ratios and RequiredPinToEnd reads last. The check follows
 * SplitCurve from distance to share of capacity, the requirement back from share to distance.
 */
#include "EndPins.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "PinFormulas.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr double verticalWebCosine = 0.026176948;  // 1.5 degrees from the vertical
constexpr double distanceTolerance = 0.001;        // inches
constexpr double leastSplittingForce = 10;         // lb

// How the capacity grows with the distance from the pin to the chord's end.
struct SplitCurve {
    double fullDistance = 0;
    double shortDistance = 0;
    double shareAtShortDistance = 0;

    // A straight line between the two distances, which must differ: with 2 and 6 inches and a
    // share of 0.4, a pin at 4 inches gets 0.4 + 0.6 x 0.5 = 0.7. The line runs on past both ends,
    // so callers keep to the range or cut the result.
    double shareAt(double distance) const {
        return std::lerp(shareAtShortDistance, 1.0,
                         (distance - shortDistance) / (fullDistance - shortDistance));
    }
    // The inverse of shareAt: in the same example, 0.7 gives back 4 inches. The share at the short
    // distance must be below 1, or this divides by zero.
    double distanceFor(double share) const {
        return std::lerp(shortDistance, fullDistance,
                         (share - shareAtShortDistance) / (1 - shareAtShortDistance));
    }
};

SplitCurve splitCurve(const SeriesProperties& series, Chord chord, EndKind endCase) {
    const bool underTopBearing = chord == Chord::bottom && endCase == EndKind::topBearing;
    // Row 2 serves only the bottom chord under a top bearing; all other ends share row 1.
    const auto& row = series.PTETEN[underTopBearing ? 2 : 1];
    return {row[1], row[2], row[3]};
}

EndKind endKind(const CheckContext& context, End end) {
    // An extension of either chord makes the whole end a cantilever, whatever its bearing.
    for (Chord chord : bothChords) {
        if (context.job.chords.CantileverChordExtension[EndChordToCode(chord, end)] != 0)
            return EndKind::cantilever;
    }
    if (bearsOnTopChord(context.input.BearingLocation, end)) return EndKind::topBearing;
    const int web = end == End::left ? 1 : context.model.WebMemberCount;
    return std::abs(context.model.MemberCos[web]) > verticalWebCosine ? EndKind::slopedWeb
                                                                      : EndKind::verticalWeb;
}

// What may act together at an end pin in a design case: the force toward the chord's end, where the pin pulls
// that way, and that across the grain.
std::vector<PinForces> endPinForces(const CheckContext& context, int node, int designCase) {
    const PanelPointResult result = context.cases.PanelPointResults[designCase][node];
    // The case's own result opens the list, so it is never empty, as std::ranges::max in endPin
    // requires.
    std::vector<PinForces> all{
        {finiteValue(result.ForceDifference), std::abs(result.PointLoadTransverse + result.ShearSum)}};
    for (const PinActions& actions : furtherActions(context.cases.FurtherPinActions, designCase, node))
        all.push_back({finiteValue(actions.alongGrain), std::abs(actions.acrossGrain)});
    return all;
}

// Only a force that puts the chord in tension pulls the pin toward the end.
EndPin endPin(const CheckContext& context, Chord chord, End end) {
    EndPin pin;
    pin.PinNode = ChordEndPanelPoint(context.model, EndChordToCode(chord, end));
    pin.PinToEndDistance = context.model.MemberLength[EndMember(context.model, chord, end)];
    pin.EndCase = endKind(context, end);
    double largest = 0;
    for (int designCase = context.cases.DesignCaseCount(); designCase >= 1; --designCase) {
        const double force =
            std::ranges::max(endPinForces(context, pin.PinNode, designCase), {}, &PinForces::alongGrain)
                .alongGrain;
        // Cases compete by force over duration factor, but the record keeps the undivided force:
        // 1000 lb at 1.15 counts as 870 and yields to 900 lb at 1.0.
        const double forDuration = force / context.cases.LoadDurationFactor(designCase);
        // Starting from 0 leaves out forces that do not pull toward the end, so GoverningCase may
        // stay empty. Of equal cases the highest number wins, as the loop runs down.
        if (forDuration <= largest) continue;
        largest = forDuration;
        pin.EndPinForce = force;
        pin.GoverningCase = designCase;
    }
    return pin;
}

// What the wood carries along and across the grain, with all the chord that the pin wants.
PinForces fullCapacities(const CheckContext& context, const MemberDesignTables& tables, int node,
                         int designCase) {
    const DrilledChord wood{context.properties.ChordMaterialTable[tables.NodeChordRow[node]],
                            tables.NodePinZone[node], tables.NodeRout[node]};
    const double duration = context.cases.LoadDurationFactor(designCase);
    return {duration * wood[&ChordMaterialRow::EndSplitForce],
            duration * wood[&ChordMaterialRow::PerpendicularToGrainForce]};
}

// A chord that rests on the support, or on a vertical web, carries a little even when it is cut very short.
bool keepsLeastForce(Chord chord, EndKind endCase) {
    return endCase == EndKind::verticalWeb ||
           endCase == (chord == Chord::top ? EndKind::topBearing : EndKind::slopedWeb);
}

void EndSplitRatio(const CheckContext& context, const MemberDesignTables& tables, Chord chord, EndPin& pin) {
    const auto rate = [&](double ratio) { pin.EndSplitRatio = pin.EndPinBearingRatio = ratio; };
    const SeriesProperties& series = context.properties.Series;
    // The tolerance lets a pin pass that misses a limit only by rounding.
    const double reach = pin.PinToEndDistance + distanceTolerance;
    if (chord == Chord::bottom && pin.EndCase == EndKind::verticalWeb) return rate(0);
    if (reach < GetCheckValue(series, chord, pin.EndCase)) return rate(noCapacityRatio);

    const SplitCurve curve = splitCurve(series, chord, pin.EndCase);
    const bool belowCurve = reach < curve.shortDistance;
    const bool carriesNothing = belowCurve && !keepsLeastForce(chord, pin.EndCase);
    const double share = reach < curve.fullDistance ? curve.shareAt(pin.PinToEndDistance) : 1;
    // Clears both ratios, since the loop only raises them and a second run would keep old values.
    rate(0);
    for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
        for (const PinForces& forces : endPinForces(context, pin.PinNode, designCase)) {
            if (forces.alongGrain < leastSplittingForce) continue;
            // A distance too short to carry anything fails only under a force that counts; without
            // one the ratios stay 0.
            if (carriesNothing) return rate(noCapacityRatio);

            PinForces capacities = fullCapacities(context, tables, pin.PinNode, designCase);
            // Below the curve a fixed force replaces the share, and load duration does not raise
            // it.
            capacities.alongGrain = belowCurve ? series.MinimumPinToEndForce : share * capacities.alongGrain;
            pin.EndPinBearingRatio = std::max(pin.EndPinBearingRatio, hankinsonRatio(forces, capacities));
            pin.EndSplitRatio =
                std::max(pin.EndSplitRatio, ratioOf(forces.alongGrain, capacities.alongGrain));
        }
    }
    if (belowCurve) pin.EndSplitRatio = std::min(pin.EndSplitRatio, noCapacityRatio);
}

}  // namespace

void SetPinToEndDesign(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        for (End end : bothEnds) tables.EndPinRecord[chord][end] = endPin(context, chord, end);
    }
}

void CheckEndSplits(const CheckContext& context, MemberDesignTables& tables) {
    for (Chord chord : bothChords) {
        for (End end : bothEnds) {
            // A skipped record keeps the ratios of 0 that SetPinToEndDesign gave it.
            if (chord == Chord::top && bIsClipEndConfiguration(context.input, end)) continue;
            EndSplitRatio(context, tables, chord, tables.EndPinRecord[chord][end]);
        }
    }
}

double GetCheckValue(const SeriesProperties& series, Chord chord, EndKind endCase) {
    // Where the curve's short distance is itself the limit, no pin that passes lies below the
    // curve. The other ends may go down to PTEFIX.
    if (endCase != (chord == Chord::top ? EndKind::cantilever : EndKind::topBearing)) return series.PTEFIX;
    return splitCurve(series, chord, endCase).shortDistance;
}

double RequiredPinToEnd(const CheckContext& context, const MemberDesignTables& tables, End end, Chord chord) {
    const EndPin& pin = tables.EndPinRecord[chord][end];
    const SplitCurve curve = splitCurve(context.properties.Series, chord, pin.EndCase);
    if (!pin.GoverningCase) return curve.shortDistance;
    const double share =
        ratioOf(pin.EndPinForce, fullCapacities(context, tables, pin.PinNode, *pin.GoverningCase).alongGrain);
    if (share <= curve.shareAtShortDistance) return curve.shortDistance;
    // Lengthens the distance by what the force across the grain adds: ratios of 1.2 with it and
    // 1.1 without turn 4 inches into 4.4. Beyond fullDistance the capacity grows no more, hence
    // the cap.
    const double forCrossGrain = std::max(1 + pin.EndPinBearingRatio - pin.EndSplitRatio, 1.0);
    return std::min(curve.fullDistance, curve.distanceFor(share) * forCrossGrain);
}

bool EndPinApplies(const TrussInput& input, Chord chord, End end) {
    return chord == Chord::top && input[end].IsTopChordBearing && !input[end].EndIsCantilevered();
}

}  // namespace trelvapi
