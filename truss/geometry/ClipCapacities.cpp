/*
 * Works out what each bearing clip may carry downward and in uplift, and writes it into the
 * bearing state. SetClipCapacities gets the downward figures from ReadClipCapacity, which takes
 * them either straight from the allowed reaction row or from an equation in the supported length
 * of chord beyond the pin. It then applies the code and wet use factors. Pin offsets and the
 * double pin spacing are read from the same bearing state, so they must be set before the call.
 */
#include "ClipCapacities.h"

#include <algorithm>

#include "TextNumbers.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

// Inches of chord beyond the pin; less counts as this much.
constexpr double leastCutoffOfRotatedClip = 2.25;
constexpr double leastCutoffOfCentredClip = 1.875;
constexpr double leastCutoffOfWideChord = 3.125;  // with less, its clip counts as that of the plain chord

// The inboard pin has just its value at full duration, which SetClipCapacities uses only for an
// end with the double pin flag.
struct DownwardCapacities {
    ReactionCapacity pin;
    double inboardPin = 0;
};

DownwardCapacities TableCapacities(const AllowedReactionRow& row, double doublePinSpacing) {
    const bool farApart = doublePinSpacing >= row.MinimumDoubleBearingDistance;
    return {{row.MaximumDownAt100, row.MaximumDown},
            farApart ? row.MaximumDownAt100 : row.InboardMaximumDownAt100};
}

double chordBeyondPin(const MeshContext& context, End end) {
    const Segment segment = EndChordToCode(context.input[end].bearingChord(), end);
    const double cutoff = context.chords.ChordCutoffLength[segment];
    if (segment != Segment::topLeft || !context.options.FixedLayoutRequested) return cutoff;

    // The placement has left this cutoff of the user's layout as it was.
    const TrussModel& model = context.mesh.model;
    return IsMeshValid(model, context.input) ? model.MemberLength[model.firstMember(Chord::top)]
                                             : context.mesh.bearings.BearingOffset[end] + cutoff;
}

// The chord beyond the pin, as far as the support lies under it.
double supportedCutoff(const MeshContext& context, End end) {
    const TrussEndInput& support = context.input[end];
    const double toOutsideFace = support.SupportWidth + context.mesh.bearings.BearingOffset[end];
    if (support.EndConfiguration == SupportGroup::cantilever) {
        const bool centred = context.input.BearingClipRecords[end].Style == ClipStyle::centredPin;
        return centred ? support.SupportWidth : toOutsideFace;
    }
    const double overhang =
        support.IsTopChordBearing ? support.TopChordAdjustment : support.BtmChordAdjustment;
    // A negative adjustment shortens the reach of the support, while a positive one adds nothing.
    // With a width of 3.5, an offset of 1 and an adjustment of -0.5, the limit is 4, and a chord
    // that runs only 3 beyond the pin counts as 3.
    return std::min(chordBeyondPin(context, end), toOutsideFace + std::min(overhang, 0.0));
}

ReactionCapacity CutoffEquation(const CutoffEquationRow& row, double cutoff) {
    // The cutoff stops counting at CUTMAX; any floor is up to the caller. With CUTMIN 2 and CUTMAX
    // 6, a cutoff of 8 gives 4 and one of 1.5 gives -0.5.
    const double beyondLeast = std::min(cutoff, row.CUTMAX) - row.CUTMIN;
    return {row.Duration.at(beyondLeast), row.Maximum.at(beyondLeast)};
}

DownwardCapacities CutoffCapacities(const MeshContext& context, End end) {
    const ClipReactions& rows = context.properties.ClipReactionTable[end];
    const ClipStyle style = context.input.BearingClipRecords[end].Style;
    const std::optional<CutoffEquationRow>* equation = &rows.Equation;
    double cutoff = supportedCutoff(context, end);

    if (context.input[end].EndConfiguration != SupportGroup::cantilever) {
        if (style == ClipStyle::centredPin) cutoff = std::max(cutoff, leastCutoffOfCentredClip);
        if (style == ClipStyle::rotated) cutoff = std::max(cutoff, leastCutoffOfRotatedClip);
        // A cutoff of 3 is under 3.125, so the plain chord's equation is read at 2.25, not at 3.
        // From 3.125 on, the clip keeps its own equation and its full cutoff.
        if (style == ClipStyle::rotated && seriesRules(context.input.Series).hasWideChord &&
            cutoff < leastCutoffOfWideChord) {
            equation = &rows.PlainChordEquation;
            cutoff = leastCutoffOfRotatedClip;
        }
    }
    // Tests the equation finally chosen, so it must come after the switch above and before the
    // value is read below.
    if (!*equation) {
        throw engineError(context.services, textNoCutoffEquation);
    }
    const ReactionCapacity pin = CutoffEquation(**equation, cutoff);
    return {pin, pin.AtFullDuration};
}

DownwardCapacities ReadClipCapacity(const MeshContext& context, End end) {
    if (capacityGoesByCutoff(context.input.BearingClipRecords[end])) return CutoffCapacities(context, end);
    return TableCapacities(context.properties.ClipReactionTable[end].Allowed,
                           context.mesh.bearings.DoublePinSpacing[end]);
}

ReactionCapacity UpliftCapacities(const TrussInput& input, End end) {
    return valueOfClip(input, end, [](const auto& clip) {
        return ReactionCapacity{clip.Uplift100, clip.UpliftMax};
    });
}

}  // namespace

void SetClipCapacities(const MeshContext& context) {
    BearingState& bearings = context.mesh.bearings;
    const double wetUse = context.properties.WetUseFactors[Lumber::msr].FcPerp;
    for (End end : bothEnds) {
        const double share = context.properties.ClipReactionTable[end].CodeFactor;
        const DownwardCapacities down = ReadClipCapacity(context, end);
        const ReactionCapacity up = UpliftCapacities(context.input, end);

        ClipCapacities& capacity = bearings.ClipCapacity[end];
        // The wet use factor applies to the full duration value and not to the maximum; the code
        // factor applies to both, but not to uplift. With factors of 0.9 and 0.67, a pin of 1000
        // and 1200 gets 603 and 1080.
        capacity.Downward = {share * down.pin.AtFullDuration * wetUse, share * down.pin.Maximum};
        capacity.Uplift = {up.AtFullDuration * wetUse, up.Maximum};
        // An end without the flag keeps whatever inboard value it had.
        if (context.input[end].DoublePinFlag)
            bearings.InboardClipCapacity[end] = share * down.inboardPin * wetUse;
    }
}

}  // namespace trelvapi
