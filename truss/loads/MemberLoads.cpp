#include "MemberLoads.h"

#include <algorithm>
#include <cmath>

#include "FixedEndActions.h"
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

// The top chord members that are loaded in a case of their own.
struct PatternPiece {
    AnalysisType type;
    MemberRange members;
};

std::vector<PatternPiece> BuildPatternPieces(const ChordIndexTables& index, LoadPart part) {
    const MemberRange& top = index.ChordMembers[Chord::top];
    const MemberRange& span = index.BearingMember;
    const ByEnd<PatternPiece> cantilevers{
        PatternPiece{AnalysisType::leftCantilever, {top[End::left], span[End::left] - 1}},
        PatternPiece{AnalysisType::rightCantilever, {span[End::right] + 1, top[End::right]}}};

    std::vector<PatternPiece> pieces;
    if (part == LoadPart::live) pieces.push_back({AnalysisType::span, span});
    for (End end : bothEnds) {
        if (index.OverhangingEnd[end] && part == LoadPart::live) pieces.push_back(cantilevers[end]);
        if (hasEndPiece(index, end)) pieces.push_back({endPieceType(end), {top[end], top[end]}});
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
        const double gap = context.bearings.BearingOffset[end] + fromPin * inward(end);
        if (gap > 0) factor *= 1 + gap / (context.input.ClearSpan - gap);
    }
    return factor;
}

// The analysis cases of one load group.
class GroupCases {
public:
    GroupCases(const LoadContext& context, Placement& placement, MemberLoadTables& tables,
               TrussLoadGroup& group, int position)
        : context(context), placement(placement), tables(tables), group(group), position(position) {}

    void add() {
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
            bool carriesBaseLoads = false;
            for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
                BaseLoadSegments[member] = placement.FindBaseLoadSegments(group, member);
                carriesBaseLoads |= !BaseLoadSegments[member].empty();
            }
            if (carriesBaseLoads) RegisterBaseLoadClasses(chord);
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
        if (!dead && (group.WithoutBaseLiveLoad || loadClass != context.parameters.ApplicationLoadTYPE))
            return 0;
        if (chord == Chord::top)
            return dead ? topChordLoads(context.job).dead : topChordLoads(context.job).live;
        const AreaLoads& base = context.parameters.BaseLoads;
        return (dead ? base.BCDeadLoad : base.BCLiveLoad) * BottomChordLoadFactor(context);
    }

    std::vector<PartOfLoad> partsOf(LoadClass loadClass, Pull way) const {
        std::vector<PartOfLoad> parts;
        for (const TrussGroupLoad& load : group.Loads) {
            if (load.DeadLoadClass == loadClass && hasDeadLoad(load) && way == Pull::down)
                parts.push_back({load, load.StartDeadLoad, load.EndDeadLoad, load.DeadThrust});
            if (load.LiveLoadClass == loadClass && hasLiveLoad(load) && pullOf(load) == way)
                parts.push_back({load, load.StartLiveLoad, load.EndLiveLoad, load.LiveThrust});
        }
        return parts;
    }

    // Live load on the top chord goes piece by piece, so that patterns can leave some of it out. What lifts
    // the truss is apart, as it counts in full where the others hold a support down.
    void addCasesOf(LoadClass loadClass, Pull way) {
        const LoadPart part = loadClass == LoadClass::dead ? LoadPart::dead : LoadPart::live;
        const int before = tables.MemberLoads.size();
        if (part == LoadPart::dead)
            placeGravityLoads(loadClass, way, Chord::top, carryingMembers(index, Chord::top));
        placeGravityLoads(loadClass, way, Chord::bottom, index.ChordMembers[Chord::bottom]);
        placeThrusts(loadClass, way);
        closeCase(loadClass, AnalysisType::wholeTruss, before);

        for (const PatternPiece& piece : BuildPatternPieces(index, part)) {
            const int beforePiece = tables.MemberLoads.size();
            placeGravityLoads(loadClass, way, Chord::top, piece.members);
            closeCase(loadClass, piece.type, beforePiece);
        }
    }

    void placeGravityLoads(LoadClass loadClass, Pull way, Chord chord, MemberRange members) {
        const std::vector<PartOfLoad> parts = partsOf(loadClass, way);
        const double baseLoad =
            way == Pull::down ? -areaLoad(chord, loadClass) * group.LoadGroupOCSpacing : 0;
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            for (const PartOfLoad& part : parts) placement.placeGravityLoad(part, member);
            if (baseLoad == 0) continue;
            for (const Stretch& segment : BaseLoadSegments[member])
                placement.addLineLoad(member, segment, baseLoad, Shape::uniform, true);
        }
    }

    void placeThrusts(LoadClass loadClass, Pull way) {
        for (const PartOfLoad& part : partsOf(loadClass, way)) {
            for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member)
                placement.placeThrust(part, member);
        }
    }

    void closeCase(LoadClass loadClass, AnalysisType type, int loadsBefore) {
        if (tables.MemberLoads.size() > loadsBefore) tables.AddLoadCase(loadClass, position, type);
    }

    void addRoamingCases() {
        for (int number = 1; number <= group.Loads.size(); ++number) {
            const TrussGroupLoad& load = group.Loads[number];
            if (load.LoadTypeID != LoadType::roaming) continue;
            if (hasDeadLoad(load))
                tables.AddLoadCase(load.DeadLoadClass, position, AnalysisType::wholeTruss,
                                   {{number, LoadPart::dead}});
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

    const TrussModel& model = context.model;
    const ChordIndexTables& index = context.index;
    Table<std::vector<Stretch>> BaseLoadSegments = Table<std::vector<Stretch>>::withRows(model.MemberCount);
};

// Whether the chord lies on all of its support, and not on its clip alone.
bool liesFlat(const LoadContext& context, Chord chord, End end) {
    constexpr double flatRisePerFoot = 0.125;  // inches
    constexpr int lastClipLyingFlat = 106;
    const double slope = endSlope(context.job.chords, chord, end);
    return inchesPerFoot * std::abs(std::tan(slope)) <= flatRisePerFoot &&
           context.input.BearingClipRecords[end].ClipID <= lastClipLyingFlat;
}

}  // namespace

double lengthOnSupport(const LoadContext& context, Chord chord, End end) {
    const TrussEndInput& support = context.input[end];
    if (chord != support.bearingChord() || support.EndIsCantilevered()) return 0;
    if (liesFlat(context, chord, end)) {
        return (support.SupportWidth / std::cos(support.SkewAngle) + context.bearings.BearingOffset[end]) /
               std::cos(endSlope(context.job.chords, chord, end));
    }
    if (chord == Chord::bottom || support.ReinforcementIndex == 0) {
        return context.properties.Supports[end].ClipLengthReduction;
    }
    constexpr double reinforcedBearingAllowance = 0.875;  // inches
    constexpr int withAllowance[] = {11, 12, 21, 31, 32, 33};
    return std::ranges::count(withAllowance, support.ReinforcementIndex) > 0 ? reinforcedBearingAllowance : 0;
}

std::optional<double> overhungSupportFace(const LoadContext& context, End end) {
    if (!isChordOverhang(context.input[end]) || !liesFlat(context, Chord::top, end)) return std::nullopt;
    return lengthOnSupport(context, Chord::top, end);
}

MemberLoadTables BuildMemberLoads(const LoadContext& context, TrussLoadList& list) {
    MemberLoadTables tables;
    tables.NodeRouts = markExtraRouts(context, list);

    Placement placement(context, tables);
    for (int position = 1; position <= list.Groups.size(); ++position)
        GroupCases(context, placement, tables, list.Groups[position], position).add();
    addUnitCases(context, placement, tables);
    for (Chord chord : bothChords) {
        if (holdsRoamingLoads(list, chord)) addPlaceCases(context, chord, placement, tables);
    }

    AssembleLoadVector(context.model, tables);
    return tables;
}

}  // namespace trelvapi
