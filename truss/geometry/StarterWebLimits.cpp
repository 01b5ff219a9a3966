/*
 * Works out how steep the webs at a top chord bearing may be, before the design and again after
 * it. SetStarterWebAngles goes by the clip and the reactions of the last layout and stores its
 * result in the mesh's bearings. CheckStarterWebAngleLimits does not read that result: it finds
 * the designed webs, measures their angles and diameters, and compares them with limits taken
 * afresh from the clip. Both go slot by slot and share EndSlopeDegrees, so a sloping chord counts
 * the same way in each.
 */
#include "StarterWebLimits.h"

#include <algorithm>

#include "Angles.h"
#include "TextNumbers.h"
#include "WebAngles.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

constexpr double noLargeWebReaction = -9999999;  // the clip's limit does not depend on the reaction

// Degrees
constexpr double limitAtReinforcedChord = 25;
constexpr double flattestAtPedestal = 45;
constexpr double pedestalAllowance = 0.1;
constexpr double flushClipAllowance = 0.5;

// Picks the largest value by sign, not by size. Starting from the first layout and not from 0
// keeps uplift negative: -300 and -500 give -300. With no layout designed yet the result is 0.
double MaximumSupportReaction(const DesignedLayout& designed, int bearingPin) {
    std::optional<double> largest;
    for (const Table<double>& reactions : designed.VerticalReactions) {
        largest = std::max(largest.value_or(reactions[bearingPin]), reactions[bearingPin]);
    }
    return largest.value_or(0);
}

double starterWebLimit(const MeshContext& context, WebSlot slot, double reaction) {
    const End end = endOf(slot);
    // Reinforcement goes before the clip, so at such an end the style is not looked at, not even
    // one that would throw below.
    if (context.properties.ChordReinforcementSections[end].Depth > 0) return limitAtReinforcedChord;

    const BearingClipRecord& clip = context.input.BearingClipRecords[end];
    // The floor holds with or without a slope. A limit of 22 on a slope of -15 would be 7 and
    // becomes 10.
    const auto sloped = [&](double limit, bool bySlope) {
        if (bySlope) limit += EndSlopeDegrees(context.chords, slot);
        return std::max(limit, leastStarterWebAngle);
    };
    switch (clip.Style) {
        case ClipStyle::rotated: {
            // The marker has to be ruled out first, because an ordinary reaction is greater than
            // -9999999 and would pick the large web's angle. A reaction equal to the clip's own
            // still counts as small.
            const bool large = clip.LargeDiameterWebReaction != noLargeWebReaction &&
                               reaction > clip.LargeDiameterWebReaction;
            return sloped(large ? clip.LargeDiameterWebStarterAngle : clip.StarterWebAngle,
                          clip.StAnglePerpToChord);
        }
        case ClipStyle::centredPin: {
            // True where the chord falls from this bearing into the span. There the slope counts
            // even if the clip measures from the vertical: with a fall of 5 degrees, 28 becomes 23
            // for the inner web.
            const bool atHighEnd = inward(end) * endSlope(context.chords, Chord::top, end) < 0;
            return sloped(context.properties.StarterWebAngle(context.input[end].TrussDepth, reaction, false),
                          clip.StAnglePerpToChord || atHighEnd);
        }
        case ClipStyle::pedestal:
            return clip.StarterWebAngle;
        case ClipStyle::flush:
            return 0;
        default:
            throw engineError(context.services, textNoStarterWebAngle);
    }
}

// Searches from the highest number down, so of several webs at the node the last one is returned.
// FindSupportWebs relies on this when it takes the next number for the second pin.
std::optional<int> lastWebAt(const TrussModel& model, int node) {
    for (int web = model.WebMemberCount; web >= 1; --web) {
        if (model.MemberNodes[web].start == node || model.MemberNodes[web].end == node) return web;
    }
    return std::nullopt;
}

// The lower limit is strict, while the upper one gives way by a tenth: 21.9 fails against 22,
// 45.09 passes and 45.2 fails. The failure reports 45, without the allowance.
std::optional<StarterWebFailure> checkAtPedestal(const BearingClipRecord& clip, int web, double angle) {
    if (angle < clip.StarterWebAngle) return StarterWebFailure{web, angle, clip.StarterWebAngle, true};
    if (angle <= flattestAtPedestal + pedestalAllowance) return std::nullopt;
    return StarterWebFailure{web, angle, flattestAtPedestal, true};
}

std::optional<StarterWebFailure> checkAtFlushClip(const ClipDesignRecord& clip, double slope, int web,
                                                  double angle) {
    const double limit = clip.MinStarterWebAngle + (clip.StAnglePerpToChord ? slope : 0);
    if (angle >= limit - flushClipAllowance && angle <= limit + flushClipAllowance) return std::nullopt;
    return StarterWebFailure{web, angle, limit, true};
}

}  // namespace

void SetStarterWebAngles(const MeshContext& context) {
    ByWebSlot<double>& limits = context.mesh.bearings.StarterWebAngleLimit;
    // Slots that are skipped below keep 0 and not a limit from an earlier layout.
    limits = {};
    int bearingPin = 0;
    for (WebSlot slot : allWebSlots) {
        const End end = endOf(slot);
        if (slot == outerSlot(end) && !context.mesh.model.SupportNodes[end].secondPin) continue;
        // The number is the column of the pin in the reactions, so it must advance before the test
        // for a top chord bearing. An end without one still takes up its columns, and the other
        // end would otherwise read the wrong reaction.
        ++bearingPin;
        if (!context.input[end].IsTopChordBearing) continue;
        limits[slot] = starterWebLimit(context, slot, MaximumSupportReaction(context.designed, bearingPin));
    }
}

double EndSlopeDegrees(const ChordGeometry& chords, WebSlot slot) {
    const End end = endOf(slot);
    // Positive where the chord rises into the span. The outer web leans the other way and gets the
    // opposite sign: on a chord that rises 5 degrees to the right, the left end has 5 inside and
    // -5 outside, the right end -5 inside and 5 outside.
    const double intoSpan = inward(end) * degreesOf(endSlope(chords, Chord::top, end));
    return slot == innerSlot(end) ? intoSpan : -intoSpan;
}

SupportWebs FindSupportWebs(const TrussModel& model, End end) {
    SupportWebs slots;
    const std::optional<int> web = lastWebAt(model, model.SupportNodes[end].pin);
    slots[innerSlot(end)] = web;
    if (web && model.SupportNodes[end].secondPin) {
        // With two pins their webs have consecutive numbers from left to right. That makes the
        // first one the outer web at the left end but the inner one at the right end. At the left
        // this replaces the inner slot filled above.
        slots[end == End::left ? WebSlot::leftOuter : WebSlot::rightInner] = *web;
        slots[end == End::left ? WebSlot::leftInner : WebSlot::rightOuter] = *web + 1;
    }
    return slots;
}

ByWebSlot<double> GetSupportWebAngles(const TrussModel& model, const SupportWebs& slots) {
    ByWebSlot<double> angles;
    for (WebSlot slot : allWebSlots) {
        if (!slots[slot]) continue;
        const MemberEnds& nodes = model.MemberNodes[*slots[slot]];
        angles[slot] = MemberAngle(model, nodes.start, nodes.end);
    }
    return angles;
}

ByWebSlot<double> GetSupportWebDiameters(const Properties& properties, const Table<WebDesign>& webs,
                                         const SupportWebs& slots) {
    ByWebSlot<double> diameters;
    for (WebSlot slot : allWebSlots) {
        // A web for which no tube is found keeps a diameter of 0, so the check treats it as a
        // small one.
        const WebMaterialRow* tube = slots[slot] ? tubeOf(webs, *slots[slot], properties) : nullptr;
        if (tube) diameters[slot] = tube->Diameter;
    }
    return diameters;
}

StarterWebCheck CheckStarterWebAngleLimits(const TrussInput& input, const ChordGeometry& chords,
                                           const Properties& properties, const TrussModel& model,
                                           const Table<WebDesign>& webs, End end) {
    StarterWebCheck check;
    if (!input[end].IsTopChordBearing) return check;
    const BearingClipRecord& clip = input.BearingClipRecords[end];
    const SupportWebs slots = FindSupportWebs(model, end);
    const ByWebSlot<double> angles = GetSupportWebAngles(model, slots);
    const ByWebSlot<double> diameters = GetSupportWebDiameters(properties, webs, slots);

    for (WebSlot slot : allWebSlots) {
        if (!slots[slot]) continue;
        const int web = *slots[slot];
        if (clip.Style == ClipStyle::rotated) {
            // The tube is known by now, so its diameter decides here, where starterWebLimit had to
            // go by the reaction.
            const bool large = diameters[slot] > seriesRules(input.Series).frame.thickStarterWeb;
            const double limit = (large ? clip.LargeDiameterWebStarterAngle : clip.StarterWebAngle) +
                                 (clip.StAnglePerpToChord ? EndSlopeDegrees(chords, slot) : 0);
            check.limits[slot] = limit;
            // A web exactly at the limit passes. The limit itself is recorded for a good web too.
            if (angles[slot] < limit) check.failures[slot] = StarterWebFailure{web, angles[slot], limit};
        } else if (clip.Style == ClipStyle::pedestal && slot == innerSlot(end)) {
            // Pedestal and flush clips are judged by their inner web, and a web within the range
            // leaves the slot empty.
            check.failures[slot] = checkAtPedestal(clip, web, angles[slot]);
        } else if (clip.Style == ClipStyle::flush && slot == innerSlot(end)) {
            check.failures[slot] = checkAtFlushClip(input.ClipDesignRecords[end],
                                                    EndSlopeDegrees(chords, slot), web, angles[slot]);
        }
    }
    return check;
}

}  // namespace trelvapi
