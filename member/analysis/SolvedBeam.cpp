/*
 * Solves a beam once under each load condition and scales the stored results to any spacing and
 * self-weight afterwards. The constructor lays out stations and load sets and lets ConditionSolver
 * fill flat tables, one block for each condition. Deflections and live reactions take the spacing
 * as an argument, but forces, evenLoad and the zero-shear points depend on the spacing and weight
 * that apply stores, so apply has to run before they are read.
 */
#include "SolvedBeam.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace selvara {

namespace {

// A member ends where the next one starts, so the table must be in order of position: starts 0 and
// 120 in a total of 300 give lengths 120 and 180. Support numbers change from counting from 1 to
// counting from 0.
std::vector<BeamMember> membersOf(const BeamTables& beam) {
    std::vector<BeamMember> members;
    for (std::size_t i = 0; i < beam.Members.size(); ++i) {
        const AnalysisMember& member = beam.Members[i];
        const double end = i + 1 < beam.Members.size() ? beam.Members[i + 1].Start : beam.TotalLength;
        members.emplace_back(member.Kind, member.Start, end - member.Start,
                             std::array<int, 2>{member.EndSupport[0] - 1, member.EndSupport[1] - 1});
    }
    return members;
}

// A shear below this limit is only what rounding leaves.
int signOf(double shear) {
    constexpr double noShear = 1e-6;
    return shear > noShear ? 1 : shear < -noShear ? -1 : 0;
}

}  // namespace

// The table sizes use conditions, supportCount and memberCount, which are ready only because the
// class declares them before the tables. The parameter loadConditions has been moved from by then.
SolvedBeam::SolvedBeam(const BeamTables& beam, const std::vector<LoadRecord>& loads,
                       std::vector<LoadCondition> loadConditions)
    : stationTable(stationsOf(beam, loads)),
      conditions(std::move(loadConditions)),
      supportCount(beam.Supports.size()),
      memberCount(beam.Members.size()),
      reactions(conditions.size() * supportCount),
      memberDeflections(conditions.size() * memberCount),
      stretchForces(conditions.size() * stationTable.size()) {
    const std::vector<BeamMember> members = membersOf(beam);
    loadTable = loadSets(members, stationTable, loads);
    ConditionSolver solver(members, stationTable, loadTable);
    for (std::size_t i = 0; i < conditions.size(); ++i)
        solver.solve(conditions[i], {&reactions[i * supportCount], &memberDeflections[i * memberCount],
                                     &stretchForces[i * stationTable.size()]});
    // Live loads are solved again, split by direction and with one member loaded at a time, so
    // that liveReaction can leave out those that would relieve a support. Without such loads the
    // reactions stay 0.
    for (const bool upward : {false, true}) {
        std::vector<LoadRecord> pulling;
        std::ranges::copy_if(loads, std::back_inserter(pulling), [&](const LoadRecord& load) {
            return load.Category == livePart && load.isUpward() == upward;
        });
        const std::vector<LoadSet> sets = loadSets(members, stationTable, pulling);
        ConditionSolver alone(members, stationTable, sets);
        liveReactions[upward].resize(memberCount * supportCount);
        for (std::size_t i = 0; i < memberCount && !sets.empty(); ++i)
            alone.solveReactions({.Mask = loadMask::member(static_cast<int>(i) + 1), .DurationIndex = Quake},
                                 &liveReactions[upward][i * supportCount]);
    }
}

std::size_t SolvedBeam::row(int condition) const {
    if (condition < 1 || condition > conditionCount())
        throw platform::Error(platform::errIndex, "Subscript out of range", "clsAnalysis");
    return static_cast<std::size_t>(condition) - 1;
}

// The load standing on the support is split from the rest, as the two may act against each other.
// With -30 in all and 50 standing, the rest is -80: lifting counts -80, pressing counts 50, where
// the plain sum would hide both.
double SolvedBeam::liveReaction(int support, int durationIndex, bool lifting, double spacing) const {
    double sum = 0;
    for (const std::vector<clsReaction>& byMember : liveReactions) {
        for (std::size_t member = 0; member < memberCount; ++member) {
            const auto& [all, standing] = byMember[member * supportCount + support - 1];
            const double onSupport = standing.at(spacing, durationIndex);
            for (const double part : {all.at(spacing, durationIndex) - onSupport, onSupport})
                if ((part < 0) == lifting) sum += part;
        }
    }
    return sum;
}

// Looks at every member and support for a load of this type and direction. Once one is found, the
// result also counts loads of the other direction that act the same way on this support.
double SolvedBeam::enteredReaction(int support, int durationIndex, bool upward, double spacing) const {
    const auto isLoaded = [&](const clsReaction& each) {
        return each.Reaction.at(spacing, durationIndex) != 0;
    };
    return std::ranges::any_of(liveReactions[upward], isLoaded)
               ? liveReaction(support, durationIndex, upward, spacing)
               : 0;
}

// Reads the condition's own row only: the self-weight share isn't added, and the spacing is the
// argument, not the one from apply.
AtDeflectionStations SolvedBeam::deflections(int condition, int member, double oc, double EI,
                                             double K) const {
    const auto& [fixed, perSpacing] = memberDeflections[row(condition) * memberCount + member - 1];
    AtDeflectionStations values;
    for (int i = 0; i < deflectionStations; ++i)
        values[i] = -1e6 * ((fixed.Bending[i] + oc * perSpacing.Bending[i]) / EI +
                            (fixed.Shear[i] + oc * perSpacing.Shear[i]) / K);
    return values;
}

void SolvedBeam::apply(double newSpacing, double newWeight) {
    spacing = newSpacing;
    weight = newWeight;
    // The old points go first, and the new spacing and weight are already set, because
    // findZeroShear reads them through forces.
    zeroPoints.clear();
    for (int condition = deadCondition; condition <= conditionCount(); ++condition) findZeroShear(condition);
    applied = conditionCount() > 0;
}

StretchForces SolvedBeam::forces(int condition, int station) const {
    // Station 0 wraps round to a huge index, so the one comparison below catches both ends.
    const auto index = static_cast<std::size_t>(station) - 1;
    if (index >= stationTable.size())
        throw platform::Error(platform::errIndex, "Subscript out of range", "clsAnalysis");
    const auto& [fixed, perSpacing] = stretchForces[row(condition) * stationTable.size() + index];
    const StretchForces& self = stretchForces[index][0];
    // The first block of the table holds the nominal self-weight. Its own condition gets no share,
    // or it would count twice.
    const double share = condition == weightCondition ? 0 : weight;
    return {fixed.ShearStart + spacing * perSpacing.ShearStart + share * self.ShearStart,
            fixed.ShearEnd + spacing * perSpacing.ShearEnd + share * self.ShearEnd,
            fixed.MomentStart + spacing * perSpacing.MomentStart + share * self.MomentStart,
            fixed.LoadStart + spacing * perSpacing.LoadStart + share * self.LoadStart};
}

// Finds the load that acts at least everywhere between the two positions, which may come in either
// order. Intensities from -8 to -5 give -5, from 3 to 7 give 3, and from -2 to 4 give 0.
double SolvedBeam::evenLoad(int condition, double support, double upTo, bool withWalls) const {
    // Where lengths were rounded, a load may end beside its support: 0.01 ft are 0.17 in on a slope of 12/12.
    constexpr double rounding = 0.2;
    const auto [from, to] = std::minmax(support, upTo);
    if (from < -samePosition || to > stationTable.back().Position + samePosition) return 0;
    const LoadCondition& acting = conditions[row(condition)];
    double least = unlimited, most = -unlimited;
    for (std::size_t i = 1; i < stationTable.size(); ++i) {
        const double start = stationTable[i - 1].Position, end = stationTable[i].Position;
        if (end < from + samePosition || start > to - samePosition) continue;
        if (std::max(std::abs(start - support), std::abs(end - support)) < rounding) continue;
        const StretchForces now = forces(condition, static_cast<int>(i));
        // The load varies evenly along a stretch, so its end follows from the mean: shear from 100
        // to 40 over 10 inches is a mean of -6, and a start of -4 gives an end of -8.
        const double mean = (now.ShearEnd - now.ShearStart) / (end - start);
        LineLoad load{false, start, end, now.LoadStart, 2 * mean - now.LoadStart};
        for (const LoadSet& set : loadTable) {
            if (withWalls || !set.IsWall || !acting.takes(set.Category, set.DurationIndex)) continue;
            LineLoad walls{false, start, end, set.Stretches[i - 1].Start, set.Stretches[i - 1].End};
            if (!acting.limit(set.Category, stationTable[i - 1].Member, walls)) continue;
            // Forces already hold the walls times the spacing, so the same factor must be taken
            // off.
            const double factor = set.SpacingPart == 1 ? spacing : 1;
            load.StartIntensity -= factor * walls.StartIntensity;
            load.EndIntensity -= factor * walls.EndIntensity;
        }
        load.cut(from, to);
        least = std::min({least, load.StartIntensity, load.EndIntensity});
        most = std::max({most, load.StartIntensity, load.EndIntensity});
    }
    return std::clamp(0.0, least, most);
}

void SolvedBeam::findZeroShear(int condition) {
    StretchForces now = forces(condition, 1);
    for (std::size_t i = 1; i < stationTable.size(); ++i) {
        const double start = stationTable[i - 1].Position, length = stationTable[i].Position - start;
        const int before = signOf(now.ShearStart), after = signOf(now.ShearEnd);
        // A stretch that starts without shear adds no point, so a length free of shear isn't
        // listed.
        if (before != 0 && after != before) {
            const double V = now.ShearStart, w = now.LoadStart;
            // The load changes evenly, by this for each inch; the shear is then V + w x + change x^2 / 2.
            const double change = 2 * ((now.ShearEnd - V) / length - w) / length;
            // This form of the root never divides by the change, so an even load works too: V =
            // 100 and w = -10 give a root of 10, x = 200 / 20 = 10 and a moment 500 above the
            // start. Rounding below 0 is cut off.
            const double root = std::sqrt(std::max(w * w - 2 * change * V, 0.0));
            const double x = std::clamp(2 * V / (before * root - w), 0.0, length);
            zeroPoints.push_back(
                {condition, start + x, now.MomentStart + x * (V + x * (w / 2 + x * change / 6)), before < 0});
        }
        now = forces(condition, static_cast<int>(i) + 1);
        // Shear of 60 before a station and -40 behind it counts as a turn. If the stretch already
        // ended at zero, its point was added above and must not come twice.
        const bool turns = after != 0 && signOf(now.ShearStart) != after;  // by a point load
        if (turns && stationTable[i].Support < 0)
            zeroPoints.push_back({condition, stationTable[i].Position, now.MomentStart, after < 0});
    }
}

}  // namespace selvara
