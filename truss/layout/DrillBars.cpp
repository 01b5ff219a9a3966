/*
 * Finds the special lengths that cannot be drilled along with the main ones. The heads block their
 * stretches first; then the top chord's specials, the ridge panels and the bottom chord's specials
 * each take the first bar that is free. What fits thus depends on the order, so
 * specialsWithoutRoom goes through the truss from the left and, if a special fails, once more from
 * the right. Each run needs a new Drill, because setUp fills its bars and lists.
 */
#include "DrillBars.h"

#include <algorithm>

#include "PanelGroups.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr std::size_t mostViolations = 10;
constexpr double sameHole = 0.005;

// The lengths between the pins that a flush clip has in the top chord's end panel, from the end.
std::vector<double> lengthsAtFlushClip(const ClipDesignRecord& clip, double panel) {
    // A panel of 24 with 2 up to the last pin and 3 between the pins gives 3 and 19; a distance of
    // 0 leaves the rest alone.
    const double rest = panel - clip.SupportPinToLastPin - clip.DistanceBetweenDblPins;
    if (clip.DistanceBetweenDblPins == 0) return {rest};
    return {clip.DistanceBetweenDblPins, rest};
}

// Spares a layout of one length the set-up of the drill, by holding the groups against the first
// length at the left end. Double pin spacings do not count as a difference.
bool hasSeveralLengths(const LayoutContext& context, Chord chord) {
    const PanelGroups groups = drilledGroups(context.layout.groups.Plain[chord]);
    if (groups.empty()) return false;
    const TrussInput& input = context.input;
    const auto hangsAt = [&](End end) { return chord == Chord::top && bIsClipEndConfiguration(input, end); };

    const std::vector<double> atLeft =
        hangsAt(End::left) ? lengthsAtFlushClip(input.ClipDesignRecords[End::left], groups[1].Length)
                           : std::vector{groups[1].Length};
    if (atLeft.size() > 1) return true;
    for (int group = hangsAt(End::left) ? 2 : 1; group <= groups.last(); ++group) {
        const double length = groups[group].Length;
        if (group == groups.last() && hangsAt(End::right)) {
            return !std::ranges::all_of(lengthsAtFlushClip(input.ClipDesignRecords[End::right], length),
                                        [&](double atRight) { return isSameLength(atRight, atLeft[0]); });
        }
        if (!drillsAlike(length, atLeft[0]) && !isDoublePinSpacing(context, length)) return true;
    }
    return false;
}

struct Stretch {
    double from = 0, to = 0;

    // Stretches may touch: in one from 23 to 25, a place at 23.004 is still free, but one at 23.2
    // is not.
    bool holds(double place) const { return place > from + sameHole && place < to - sameHole; }
};

class Drill {
public:
    // As the truss lies when that end of it is on the left: its specials take their room from there on.
    Drill(const LayoutContext& context, const DrillReference& reference, End first)
        : context(context),
          reference(reference),
          first(first),
          model(context.mesh.model),
          cosine{cosineBetweenChords(context.chords, End::left),
                 cosineBetweenChords(context.chords, End::right)} {}

    // Who comes first takes the room, so these steps cannot be swapped freely. topSpecials is
    // noted before the bottom chord adds its own, because isPlaced compares cambered lengths with
    // the earlier ones only.
    std::vector<Special> setUp() {
        setHeads();
        placeChord(Chord::top);
        placeRidgePanels();
        topSpecials = placed.size();
        placeChord(Chord::bottom);
        return withoutRoom;
    }

private:
    // The left head takes the shorter of a double chord's two main lengths.
    void setHeads() {
        // Here first is a length and hides the member of that name, which is an end. Mains that
        // drill alike, such as 24 and 24.005, share the left head.
        const auto [first, second] = reference.mains;
        if (!context.properties.Series.DoubleChord || second <= 0) return setHead(End::left, first);
        setHead(End::left, std::min(first, second));
        if (!drillsAlike(first, second)) setHead(End::right, std::max(first, second));
    }

    // The lower bar drills the bottom chord, and the upper bar the top chord.
    void setHead(End head, double main) {
        const DrillHeadClearance& room = context.properties.Series.DrillHeads[head];
        // A main length is known for one chord only; on a slope the top panel is longer than the
        // one beneath it by 1 / cosine.
        const double bottom = reference.chord == Chord::top ? main * cosine[first] : main;
        const double top = reference.chord == Chord::top ? main : main / cosine[first];
        ByEnd<double> lower = room.LowerBar;
        // Camber widens the clearance on the head's own side. With a ratio of 0.00035, a main of
        // 24 and clearances of 1, the left head blocks 22.9916 to 25.
        lower[head] += context.layout.camber.CamberRatio * bottom;
        lowerBar.push_back({bottom - lower[End::left], bottom + lower[End::right]});
        if (context.properties.Series.DoubleChord)
            upperBar.push_back({top - room.UpperBar[End::left], top + room.UpperBar[End::right]});
    }

    void placeChord(Chord chord) {
        for (End end : {first, other(first)}) {
            const auto& [pin, secondPin] = model.SupportNodes[end];
            if (!secondPin || context.input[end].bearingChord() != chord) continue;
            // Adds the two panels that meet at one pin of the pair. A run from the right takes the
            // other pin, as the truss is then mirrored.
            const auto& [before, after] = model.NodeChordMembers[first == End::left ? *secondPin : pin];
            place({model.MemberLength[before.value_or(0)] + model.MemberLength[after.value_or(0)],
                   SpecialKind::pinPair});
        }
        PanelGroups groups = drilledGroups(context.layout.groups.Plain[chord]);
        if (first == End::right) std::ranges::reverse(groups);
        for (const PanelGroup& group : groups) {
            // The heads drill the main lengths, and isPlaced keeps a repeated length from asking
            // for a second stretch.
            if (isMain(chord, group.Length) || isDoublePinSpacing(context, group.Length)) continue;
            if (!isPlaced(chord, group.Length)) place({group.Length, SpecialKind::panel});
        }
    }

    // Places the panels from the last panel point to the outer pin of the connector.
    void placeRidgePanels() {
        const std::optional<ByEnd<int>> members = hingedRidgePanels(context);
        if (!members) return;
        const RidgeConnectorRecord& connector = context.input.RidgeConnector;
        // The connector's part of the panel is not drilled: 24 with 0.5 and 1 taken off leaves
        // 22.5.
        const auto drilled = [&](End side) {
            return model.MemberLength[(*members)[side]] - connector.BoltToPin - connector.PinToPin;
        };
        const double left = drilled(End::left), right = drilled(End::right);
        place({left, SpecialKind::ridge});
        if (right > 0 && !drillsAlike(left, right)) place({right, SpecialKind::ridge});
    }

    // Whether the length is a main one. So is that of a panel which stands over or under a main panel of the
    // reference chord.
    bool isMain(Chord chord, double length) const {
        // At a cosine of 0.96, a top panel of 25 stands over a bottom main of 24. The slope of
        // either end will do, wherever the panel lies.
        if (reference.isMain(length)) return true;
        return chord != reference.chord && std::ranges::any_of(cosine, [&](double factor) {
                   return reference.isMain(chord == Chord::top ? length * factor : length / factor);
               });
    }

    bool isPlaced(Chord chord, double length) const {
        for (std::size_t index = 0; index < placed.size(); ++index) {
            const double special = placed[index];
            if (drillsAlike(length, special)) return true;
            if (chord == Chord::top) continue;
            if (liesUnder(length, special) || (index < topSpecials && isCamberedRepeat(length, special)))
                return true;
        }
        return false;
    }

    bool liesUnder(double length, double special) const {
        const auto at = [&](End end) {
            const double beneath = special * cosine[end];
            // The steeper the slope, the wider the band: a special of 20 at a cosine of 0.98 has
            // 19.6 beneath it and covers lengths from 19.19 to 20.01.
            return std::abs(length - beneath) <= special - beneath + drillTolerance;
        };
        const TrussProfile profile = context.input.Profile;
        return (profile != TrussProfile::parallel && at(End::left)) || (hasRidge(profile) && at(End::right));
    }

    // With a ratio of 0.001, a bottom panel of 24 shrinks to 23.976 and so repeats a top special
    // of that length.
    bool isCamberedRepeat(double length, double special) const {
        return context.options.FixedLayoutRequested &&
               std::abs(length * (1 - context.layout.camber.CamberRatio) - special) < sameHole;
    }

    void place(Special special) {
        // Noted even if no room is found, so that a repeated panel length is not reported again.
        // takeRoom stands before the count because it also books the stretch, which must go on
        // when the list is full.
        placed.push_back(special.length);
        if (!takeRoom(special.length) && withoutRoom.size() < mostViolations) withoutRoom.push_back(special);
    }

    bool takeRoom(double length) {
        const double half = context.properties.Series.MinimumDistanceBetweenSpecials / 2;
        const Stretch wanted{length - half, length + half};
        const auto isInTheWay = [&](const Stretch& taken) {
            return taken.holds(wanted.from) || taken.holds(wanted.to);
        };
        // There is always a front: setHeads fills the bar, and after a clearing the wanted stretch
        // goes there at once. A main length of 0 with a clearance of 1 would start at -1 and is
        // dropped here.
        if (lowerBar.front().from <= 0) lowerBar.clear();  // no head stands there
        // With a head on 23 to 25 and a minimum distance of 2, a special of 23.2 wants 22.2 to
        // 24.2 and has to go to the upper bar.
        for (std::vector<Stretch>* bar : {&lowerBar, &upperBar}) {
            if (std::ranges::any_of(*bar, isInTheWay)) continue;
            bar->push_back(wanted);
            return true;
        }
        return false;
    }

    // Both are references, so the caller's context and reference must outlive the drill.
    const LayoutContext& context;
    const DrillReference& reference;
    const End first;
    const TrussModel& model;
    const ByEnd<double> cosine;

    std::vector<Stretch> lowerBar, upperBar;
    std::vector<double> placed;
    std::size_t topSpecials = 0;  // the first so many of those
    std::vector<Special> withoutRoom;
};

}  // namespace

PanelGroups drilledGroups(const PanelGroups& groups) {
    PanelGroups drilled;
    for (int group = 1; group <= groups.last(); ++group) {
        // Of 3, 12x24 and 3 only the twelve panels remain. An end group of two or more is no lone
        // end piece and stays.
        const bool isAtEnd = group == 1 || group == groups.last();
        if (!isAtEnd || groups[group].Quantity > 1) drilled.add(groups[group]);
    }
    return drilled;
}

bool isDoublePinSpacing(const LayoutContext& context, double length) {
    const TrussModel& model = context.mesh.model;
    return std::ranges::any_of(model.SupportNodes, [&](const SupportPins& pins) {
        return pins.secondPin && drillsAlike(length, NodeDistance(model, pins.pin, *pins.secondPin));
    });
}

std::optional<ByEnd<int>> hingedRidgePanels(const LayoutContext& context) {
    const TrussProfile profile = context.input.Profile;
    if (profile != TrussProfile::pitched && profile != TrussProfile::scissors) return std::nullopt;
    return RidgeNodeRange(context.mesh.model);
}

std::vector<Special> specialsWithoutRoom(const LayoutContext& context, const DrillReference& reference) {
    if (!hasSeveralLengths(context, Chord::top) && !hasSeveralLengths(context, Chord::bottom)) return {};
    const std::vector<Special> fromLeft = Drill(context, reference, End::left).setUp();
    if (fromLeft.empty()) return {};
    // The order can decide: beside a head on 23 to 25, the lengths 18, 16.5, 19.5 and 15 all fit
    // in this order, but in reverse 18 finds both bars blocked. A tie keeps the run from the left.
    const std::vector<Special> fromRight = Drill(context, reference, End::right).setUp();
    return fromRight.size() < fromLeft.size() ? fromRight : fromLeft;
}

}  // namespace trelvapi
