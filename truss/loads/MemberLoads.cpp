/*
 * Turns the load groups of a layout into analysis cases on single chord members. For each group
 * the stretches that carry base load are found first; then the loads of a class are placed member
 * by member and closed as cases for the whole truss, the span or its halves, the overhangs and the
 * end pieces. Placement and GroupCases write to the same tables, and a case takes the member loads
 * added since the last one, so loads must be placed before their case is closed. Unit cases and
 * the places of roaming loads follow the groups.
 */
#include "MemberLoads.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "GroupClasses.h"
#include "LoadPlaces.h"
#include "NodeRouts.h"
#include "UnitCases.h"
#include "truss/geometry/Angles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

// A part of the top chord that is loaded in a case of its own: these members, as far as they lie between two
// places.
struct PatternPiece {
    AnalysisType type;
    MemberRange members;
    // Without bounds a piece takes its members whole. The default of to is the negative of
    // whatever from holds, so BuildPatternPieces sets bounds only after construction.
    double from = -std::numeric_limits<double>::infinity(), to = -from;  // as x of the model
    std::optional<End> halfSpan{};

    std::optional<Stretch> stretchOf(const TrussModel& model, int member) const {
        const double start = model.NodeX[model.MemberNodes[member].start],
                     length = model.MemberLength[member];
        // A member of no length would fail the test from < to below, so its start alone decides.
        // One right on a bound belongs to the pieces on both sides.
        if (length <= positionTolerance)
            return start >= from && start <= to ? std::optional(Stretch{0, length}) : std::nullopt;
        // Dividing by the cosine turns a horizontal distance into one along the member, which must
        // run from left to right. Infinite bounds end up at 0 or at the full length, and a bound
        // within the tolerance of a node snaps to it, so that no sliver remains. On a level member
        // from 24.5 to 48.5, x = 36.5 gives 12.
        const auto positionOf = [&](double x) {
            const double position = (x - start) / model.MemberCos[member];
            if (position <= positionTolerance) return 0.0;
            return position >= length - positionTolerance ? length : position;
        };
        const Stretch stretch{positionOf(from), positionOf(to)};
        return stretch.from < stretch.to ? std::optional(stretch) : std::nullopt;
    }
};

// The live load on the span comes in halves where one of them may be bare. Overhangs begin at the support.
std::vector<PatternPiece> BuildPatternPieces(const LoadContext& context, LoadPart part, bool inHalves) {
    const ChordIndexTables& index = context.index;
    const MemberRange carrying = carryingMembers(index, Chord::top);
    const ByEnd<double> supports{context.model.NodeX[innerSupportNode(context.model, End::left)],
                                 context.model.NodeX[innerSupportNode(context.model, End::right)]};
    PatternPiece span{.type = AnalysisType::span, .members = carrying};
    std::vector<PatternPiece> pieces;
    for (End end : bothEnds) {
        // Live load on an overhang is cut off from the span at the support; dead load there stays
        // in the case of the whole truss.
        if (index.OverhangingEnd[end] && part == LoadPart::live) {
            PatternPiece overhang{
                .type = end == End::left ? AnalysisType::leftCantilever : AnalysisType::rightCantilever,
                .members = carrying};
            (end == End::left ? span.from : span.to) = supports[end];
            (end == End::left ? overhang.to : overhang.from) = supports[end];
            pieces.push_back(overhang);
        }
        if (hasEndPiece(index, end)) {
            const int member = index.ChordMembers[Chord::top][end];
            pieces.push_back({endPieceType(end), {member, member}});
        }
    }
    // Dead load needs just the end pieces here, as addCases has placed the rest with the whole
    // truss.
    if (part == LoadPart::dead) return pieces;
    if (!inHalves) {
        pieces.insert(pieces.begin(), span);
        return pieces;
    }
    for (End end : bothEnds) {
        // Each half keeps the bounds that overhangs gave the span and gets its inner one: supports
        // at 0 and 288 put it at 144.
        PatternPiece half = span;
        (end == End::left ? half.to : half.from) = std::midpoint(supports[End::left], supports[End::right]);
        half.halfSpan = end;
        pieces.push_back(half);
    }
    return pieces;
}

// The ceiling reaches from support to support, and a bottom chord that stops short carries all of it.
double BottomChordLoadFactor(const LoadContext& context) {
    double factor = 1;
    for (End end : bothEnds) {
        if (context.job.chords.CantileverChordExtension[EndChordToCode(Chord::bottom, end)] != 0) continue;
        const double fromPin = context.model.NodeX[context.index.ChordEndNodes[Chord::bottom][end]] -
                               context.model.NodeX[innerSupportNode(context.model, end)];
        // How far the ceiling reaches past the chord: the bearing offset plus the way from the
        // support's pin to the chord's end, counted towards midspan.
        const double gap = context.bearings.BearingOffset[end] + fromPin * inward(end);
        // This equals ClearSpan / (ClearSpan - gap): with 288 and a gap of 12 the chord carries
        // 288 / 276 = 1.043 times its load. The factors of both ends multiply, and a gap must stay
        // below the clear span.
        if (gap > 0) factor *= 1 + gap / (context.input.ClearSpan - gap);
    }
    return factor;
}

// The analysis cases of one load group.
class GroupCases {
public:
    GroupCases(const LoadContext& context, Placement& placement, MemberLoadTables& tables,
               TrussLoadList& list, int position)
        : context(context),
          placement(placement),
          tables(tables),
          group(list.Groups[position]),
          position(position),
          isEntered(position < list.BaseGroupIndex) {}

    void add() {
        // Comes first because it enters the classes of the base loads in the group, and the loop
        // makes cases for the classes it finds there.
        findBaseLoadSegments();
        for (const GroupLoadClass& held : group.Durations.Classes) {
            addCasesOf(held.ClassNumber, Pull::down);
            addCasesOf(held.ClassNumber, Pull::up);
        }
        addRoamingCases();
    }

private:
    void findBaseLoadSegments() {
        for (Chord chord : bothChords) {
            const std::size_t before = BaseLoadSegments.size();
            for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member)
                placement.FindBaseLoadSegments(group, member, BaseLoadSegments);
            if (BaseLoadSegments.size() > before) RegisterBaseLoadClasses(chord);
        }
    }

    void RegisterBaseLoadClasses(Chord chord) {
        const bool hasPartitions = chord == Chord::top && context.parameters.BaseLoads.TCPartLoad > 0;
        for (LoadClass loadClass : {LoadClass::dead, context.parameters.ApplicationLoadTYPE}) {
            if (areaLoad(chord, loadClass) != 0 || (loadClass == LoadClass::dead && hasPartitions))
                RegisterGroupLoadClass(context.services, context.job, group, loadClass);
        }
    }

    // The base load of a class, in psi.
    double areaLoad(Chord chord, LoadClass loadClass) const {
        const bool dead = loadClass == LoadClass::dead;
        // Base live load exists in the application's own class alone, and not in a group that goes
        // without it.
        if (!dead && (group.WithoutBaseLiveLoad || loadClass != context.parameters.ApplicationLoadTYPE))
            return 0;
        if (chord == Chord::top)
            return dead ? topChordLoads(context.job).dead : topChordLoads(context.job).live;
        const AreaLoads& base = context.parameters.BaseLoads;
        return (dead ? base.BCDeadLoad : base.BCLiveLoad) * BottomChordLoadFactor(context);
    }

    // Live loads that were entered may be absent, and have cases of their own. Wind and earthquakes act as
    // one.
    void addCasesOf(LoadClass loadClass, Pull way) {
        const bool mayBeAbsent = isEntered && loadClass >= LoadClass::live && loadClass <= LoadClass::roof;
        std::vector<PartOfLoad> together;
        std::vector<std::pair<int, PartOfLoad>> alone;
        for (int number = 1; number <= group.Loads.size(); ++number) {
            const TrussGroupLoad& load = group.Loads[number];
            // Dead load joins the downward pass whatever its sign, so that the two passes do not
            // count it twice.
            if (load.DeadLoadClass == loadClass && hasDeadLoad(load) && way == Pull::down)
                together.push_back({load, load.StartDeadLoad, load.EndDeadLoad, load.DeadThrust});
            if (load.LiveLoadClass != loadClass || !hasLiveLoad(load) || pullOf(load) != way) continue;
            const PartOfLoad live{load, load.StartLiveLoad, load.EndLiveLoad, load.LiveThrust};
            if (mayBeAbsent)
                alone.emplace_back(number, live);
            else
                together.push_back(live);
        }
        // Base load goes with the downward pass, so this call is needed even when no entered load
        // is in the list.
        addCases(loadClass, together, way == Pull::down, {});
        // Each load that may be absent gets cases under its own number and without base load, so
        // that leaving it out takes nothing else along.
        for (const auto& [number, part] : alone) addCases(loadClass, {part}, false, number);
    }

    // Live load on the top chord goes piece by piece, so that patterns can leave some of it out. What lifts
    // the truss is apart, as it counts in full where the others hold a support down.
    void addCases(LoadClass loadClass, const std::vector<PartOfLoad>& parts, bool withBaseLoad,
                  std::optional<int> liveLoad) {
        if (parts.empty() && !withBaseLoad) return;
        const LoadPart part = loadClass == LoadClass::dead ? LoadPart::dead : LoadPart::live;
        const auto place = [&](Chord chord, const PatternPiece& piece) {
            // From psi to lb/in: 0.125 at a spacing of 24 gives -3.
            const double baseLoad = withBaseLoad ? -areaLoad(chord, loadClass) * group.LoadGroupOCSpacing : 0;
            placeGravityLoads(parts, baseLoad, piece);
        };
        const auto close = [&](AnalysisType type, int loadsBefore, std::optional<End> halfSpan = {}) {
            if (tables.MemberLoads.size() == loadsBefore) return;
            tables.AddLoadCase(loadClass, position, type);
            AnalysisCase& added = tables.AnalysisCases[tables.AnalysisCaseCount()];
            added.LiveLoad = liveLoad;
            added.HalfSpan = halfSpan;
        };

        const int before = tables.MemberLoads.size();
        // Live load on the top chord waits for the pieces below; dead load can go here, as
        // patterns do not reduce it.
        if (part == LoadPart::dead)
            place(Chord::top, {AnalysisType::wholeTruss, carryingMembers(index, Chord::top)});
        place(Chord::bottom, {AnalysisType::wholeTruss, index.ChordMembers[Chord::bottom]});
        for (const PartOfLoad& load : parts) {
            // Thrust stays with the whole truss even for live load. The loop runs past the top
            // chord to the last member, so that thrust on the bottom chord is placed too.
            for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member)
                placement.placeThrust(load, member);
        }
        close(AnalysisType::wholeTruss, before);

        for (const PatternPiece& piece :
             BuildPatternPieces(context, part, withBaseLoad && comesInHalves(loadClass))) {
            const int beforePiece = tables.MemberLoads.size();
            place(Chord::top, piece);
            close(piece.type, beforePiece, piece.halfSpan);
        }
    }

    // The roof's own live load may leave one half bare. Without other loads, groups of their own stand for
    // that.
    bool comesInHalves(LoadClass loadClass) const {
        return isEntered && loadClass == context.parameters.ApplicationLoadTYPE &&
               bExtraLoadCheckApplies(context.parameters);
    }

    void placeGravityLoads(const std::vector<PartOfLoad>& parts, double baseLoad, const PatternPiece& piece) {
        for (int member = piece.members[End::left]; member <= piece.members[End::right]; ++member) {
            const std::optional<Stretch> within = piece.stretchOf(model, member);
            if (!within) continue;
            for (const PartOfLoad& part : parts) placement.placeGravityLoad(part, member, *within);
            if (baseLoad == 0) continue;
            for (const auto& [loaded, segment] :
                 std::ranges::equal_range(BaseLoadSegments, member, {}, &MemberStretch::member)) {
                // Base load lies where its stretch and the piece overlap: a stretch from 0 to 24
                // and a half that ends at 12 share 0 to 12.
                if (const std::optional<Stretch> shared = segment.sharedWith(*within))
                    placement.addLineLoad(member, *shared, baseLoad, Shape::uniform, true);
            }
        }
    }

    // A roaming load has no fixed place, so its cases hold no member loads and Link names the load
    // and its part. The cases before must be closed by now, or AddLoadCase would sweep their loads
    // in here.
    void addRoamingCases() {
        for (int number = 1; number <= group.Loads.size(); ++number) {
            const TrussGroupLoad& load = group.Loads[number];
            if (load.LoadTypeID != LoadType::roaming) continue;
            if (hasDeadLoad(load))
                tables.AddLoadCase(load.DeadLoadClass, position, AnalysisType::wholeTruss,
                                   {{number, LoadPart::dead}});
            // The type span puts the live part among what the patterns reduce.
            if (hasLiveLoad(load))
                tables.AddLoadCase(load.LiveLoadClass, position, AnalysisType::span,
                                   {{number, LoadPart::live}});
        }
    }

    const LoadContext& context;
    Placement& placement;
    MemberLoadTables& tables;
    TrussLoadGroup& group;
    const int position;
    const bool isEntered;  // else the engine has added the group

    const TrussModel& model = context.model;
    const ChordIndexTables& index = context.index;
    std::vector<MemberStretch> BaseLoadSegments;  // in the order of their members
};

// Whether the chord lies on all of its support, and not on its clip alone.
bool liesFlat(const LoadContext& context, Chord chord, End end) {
    constexpr double flatRisePerFoot = 0.125;  // inches
    constexpr int lastClipLyingFlat = 106;
    // At 0.5 degrees a chord rises 0.105 inches per foot and counts as flat; at 0.6 degrees it
    // rises 0.126 and does not. A clip beyond the last flat one rules it out at any slope.
    const double slope = endSlope(context.job.chords, chord, end);
    return inchesPerFoot * std::abs(std::tan(slope)) <= flatRisePerFoot &&
           context.input.BearingClipRecords[end].ClipID <= lastClipLyingFlat;
}

}  // namespace

double lengthOnSupport(const LoadContext& context, Chord chord, End end) {
    const TrussEndInput& support = context.input[end];
    if (chord != support.bearingChord() || support.EndIsCantilevered()) return 0;
    if (liesFlat(context, chord, end)) {
        // Skew lengthens the way across the support (a width of 3.5 at 60 degrees makes 7); the
        // last division turns the horizontal sum into a length along the chord.
        return (support.SupportWidth / std::cos(support.SkewAngle) + context.bearings.BearingOffset[end]) /
               std::cos(endSlope(context.job.chords, chord, end));
    }
    // On a clip, the bottom chord and an unreinforced top chord take the clip's own length. For
    // other top chords the reinforcement decides between the allowance and 0.
    if (chord == Chord::bottom || support.ReinforcementIndex == 0) {
        return context.properties.Supports[end].ClipLengthReduction;
    }
    constexpr double reinforcedBearingAllowance = 0.875;  // inches
    constexpr int withAllowance[] = {11, 12, 21, 31, 32, 33};
    return std::ranges::count(withAllowance, support.ReinforcementIndex) > 0 ? reinforcedBearingAllowance : 0;
}

std::optional<double> overhungSupportFace(const LoadContext& context, End end) {
    // Empty means that there is no such face. A 0 from lengthOnSupport, which tests the bearing
    // chord and cantilever itself, would come back as a face at the pin.
    if (!isChordOverhang(context.input[end]) || !liesFlat(context, Chord::top, end)) return std::nullopt;
    return lengthOnSupport(context, Chord::top, end);
}

MemberLoadTables BuildMemberLoads(const LoadContext& context, TrussLoadList& list) {
    MemberLoadTables tables;
    tables.NodeRouts = markExtraRouts(context, list);

    Placement placement(context, tables);
    for (int position = 1; position <= list.Groups.size(); ++position)
        GroupCases(context, placement, tables, list, position).add();
    addUnitCases(context, placement, tables);
    for (Chord chord : bothChords) {
        // Added once per chord, however many loads roam on it.
        if (holdsRoamingLoads(list, chord)) addPlaceCases(context, chord, placement, tables);
    }
    return tables;
}

void addPlacesOfSafeLoad(const LoadContext& context, const TrussLoadList& list, MemberLoadTables& tables) {
    // BuildMemberLoads has added these places already when a load roams on the top chord, and a
    // second set would repeat them. Otherwise they go behind the existing cases, whose numbers
    // stay.
    if (holdsRoamingLoads(list, Chord::top)) return;
    Placement placement(context, tables);
    addPlaceCases(context, Chord::top, placement, tables);
}

}  // namespace trelvapi
