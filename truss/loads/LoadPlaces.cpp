/*
 * Ties concentrated loads to the members and nodes of a layout, and works out where roaming loads
 * may stand. Loads keep their stations from the start of their chord, while the model has its own
 * x, so startOfChord is added on the way in and taken off on the way back. For a free end, the
 * group is copied and its roaming loads that reach it become point loads at their outermost place.
 * The other functions serve the cases for roaming loads and for the safe load on floors.
 */
#include "LoadPlaces.h"

#include <algorithm>
#include <cmath>

#include "CheckFactors.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

double startOfChord(const LoadContext& context, Chord chord) {
    return context.model.NodeX[context.index.ChordEndNodes[chord][End::left]];
}

bool isRoaming(const TrussGroupLoad& load) {
    return load.LoadTypeID == LoadType::roaming;
}

LoadRange rangeOf(const LoadContext& context, const TrussGroupLoad& load) {
    const double origin = startOfChord(context, chordOf(load));
    return {load.LoadingChordID, origin + load.LoadStartLocation, origin + load.LoadEndLocation};
}

// Where the free end of a chord begins. A chord that ends on its support has none.
std::optional<double> startOfFreeEnd(const LoadContext& context, Segment segment) {
    const End end = endOf(segment);
    const TrussModel& model = context.model;
    // A cantilever comes first, since there both chords are free from the inner support outward.
    // Otherwise the chord that bears is free only if it overhangs, and the other chord is free
    // beyond its last panel point.
    if (context.index.CantileverEnd[end]) return model.NodeX[innerSupportNode(model, end)];
    const bool bears = context.index.BearingChord[end] == chordOf(segment);
    if (bears && !context.index.OverhangingEnd[end]) return std::nullopt;
    return model.NodeX[ChordEndPanelPoint(model, segment)];
}

// The place of the load as far out on the free end as it gets; none where it does not get there.
std::optional<double> placeOnFreeEnd(const LoadContext& context, const TrussGroupLoad& load,
                                     Segment segment) {
    if (!isRoaming(load)) return std::nullopt;
    const std::optional<double> start = startOfFreeEnd(context, segment);
    if (!start) return std::nullopt;
    const LoadRange range = rangeOf(context, load);
    const double tip = context.model.NodeX[context.index.ChordEndNodes[chordOf(segment)][endOf(segment)]];
    const double place = range.nearestTo(tip);
    // The sign of inward makes one test serve both ends. On the left, a start at 24 and a place at
    // 0 give 24; on the right, a start at 240 and a place at 250 give 10. A load that only gets to
    // the start gives 0 and does not count.
    const bool isBeyondStart = (*start - place) * inward(endOf(segment)) > positionTolerance;
    return range.isOn(chordOf(segment)) && isBeyondStart ? std::optional(place) : std::nullopt;
}

// The chord must be set before the panel point is sought, because the search goes along the load's
// own chord. As a point load it no longer counts as roaming.
void fixAt(const LoadContext& context, Chord chord, double x, TrussGroupLoad& load) {
    load.LoadTypeID = LoadType::point;
    load.LoadAppliedToID = appliedAtPosition;
    load.LoadingChordID = chord == Chord::top ? LoadedChord::top : LoadedChord::bottom;
    load.LoadStartLocation = load.LoadEndLocation = x - startOfChord(context, chord);
    LocateChordPanelPoint(context.model, load);
}

// Fixes each load of the copy that reaches this free end; the others stay as they were, so a
// roaming load that does not get there still roams.
TrussLoadGroup repeatedFor(const LoadContext& context, TrussLoadGroup group, Segment segment) {
    group.RepeatsAnother = true;
    for (TrussGroupLoad& load : group.Loads) {
        if (const std::optional<double> place = placeOnFreeEnd(context, load, segment))
            fixAt(context, chordOf(segment), *place, load);
    }
    return group;
}

}  // namespace

// Walks along the chord until a member ends at or beyond the load. With members of 40, a load at
// 50 falls in the second member, from 40 to 80, and goes to its start, 10 away against 30. A load
// exactly on a joint belongs to the member before it. Positions off the chord end up in its first
// or last member.
void LocateChordPanelPoint(const TrussModel& model, TrussGroupLoad& load) {
    const int first = model.firstMember(chordOf(load)), last = model.lastMember(chordOf(load));
    const double position = load.LoadStartLocation;
    int member = first;
    double start = 0, end = horizontalLength(model, member);
    while (position > end && member < last) {
        start = end;
        end += horizontalLength(model, ++member);
    }
    // The outer ends of the chord are not chosen: the first member gives its right node and the
    // last its left one, even where the outer end is nearer. At equal distances the right node is
    // taken, and a chord of one member also gives its right node.
    const bool toStart = member != first && (member == last || end - position > position - start);
    load.ChordMember = member;
    load.MemberEnd = toStart ? End::left : End::right;
    load.PanelPointNode = toStart ? model.MemberNodes[member].start : model.MemberNodes[member].end;
}

bool holdsRoamingLoads(const TrussLoadList& list, Chord chord) {
    return std::ranges::any_of(list.Groups, [&](const TrussLoadGroup& group) {
        return std::ranges::any_of(group.Loads, [&](const TrussGroupLoad& load) {
            return isRoaming(load) && LoadRange{load.LoadingChordID}.isOn(chord);
        });
    });
}

bool SafeLoadCaseApplies(const TrussInput& input, const ChordGeometry& chords,
                         const DesignParameterInput& parameters) {
    // Slopes that are worked out can miss zero by rounding, so they are not compared with it
    // exactly.
    constexpr double nothing = 1e-7;  // pounds or radians
    const auto isLevel = [&](Segment segment) { return std::abs(chords.ChordSlopeAngle[segment]) < nothing; };
    return std::abs(parameters.ConcentratedLoadRequirement) > nothing && parameters.isFloor() &&
           input.Profile == TrussProfile::parallel && isLevel(Segment::topLeft) && isLevel(Segment::topRight);
}

double safeLoadOnTruss(const LoadContext& context) {
    // Where the spacing lets trusses share loads, one truss takes half: 2000 pounds with a factor
    // of 1.5 become 1500.
    const double share = shareLoads(context.input.ApplicationOCSpacing) ? 0.5 : 1;
    return share * context.properties.DesignMethodology.ConcentratedLoadFactor *
           context.parameters.ConcentratedLoadRequirement;
}

std::optional<RoamingPart> roamingPartOf(const LoadContext& context, const TrussLoadList& list,
                                         const AnalysisCase& analysed) {
    if (!analysed.Link) return std::nullopt;
    // The case holds positions in this list, so it must be the list that the cases were made from.
    const TrussGroupLoad& load = list.Groups[analysed.CaseGroup].Loads[analysed.Link->Load];
    return RoamingPart{rangeOf(context, load),
                       analysed.Link->Part == LoadPart::dead ? load.StartDeadLoad : load.StartLiveLoad};
}

void repeatGroupsForFreeEnds(const LoadContext& context, TrussLoadList& list) {
    // The repeats added below are not visited, but those made earlier for loads that pull both
    // ways are.
    const int entered = list.Groups.size();
    for (int position = 1; position <= entered; ++position) {
        for (const Segment segment : allSegments) {
            // Fetched anew for each segment, because adding a group may move the others in memory.
            // A group that reaches two tips gets two repeats, one for each.
            const TrussLoadGroup& group = list.Groups[position];
            const bool reachesIt = std::ranges::any_of(group.Loads, [&](const TrussGroupLoad& load) {
                return placeOnFreeEnd(context, load, segment).has_value();
            });
            if (reachesIt) list.Groups.add(repeatedFor(context, group, segment));
        }
    }
}

}  // namespace trelvapi
