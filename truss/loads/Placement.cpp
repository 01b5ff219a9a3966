/*
 * Turns loads given by horizontal station along a chord into loads on its members, in the members'
 * own axes. The constructor sums up the stations that the later steps read to find where a load
 * falls on a member. Gravity loads are cut to the member and to the stretch asked for, and tapered
 * ones are split into uniform and triangular shapes. Thrust goes in at its member and comes out
 * spread along the top chord. The results are appended to the shared tables, as part of the case
 * being built.
 */
#include "Placement.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr double intensityTolerance = 0.000005;  // lb/in

// Clears what rounding leaves after a subtraction, so that two equal ends do not yield a tiny
// triangle of load.
double withoutResidue(double intensity) {
    return std::abs(intensity) < intensityTolerance ? 0 : intensity;
}

// The intensity of a distributed load, in lb/in upward.
double intensityAt(const PartOfLoad& part, double station) {
    // Entered magnitudes are positive downward, hence the signs: 10 at the start and 30 at the end
    // give -15 a quarter of the way along.
    const double share = (station - part.load.LoadStartLocation) / part.load.LoadLength;
    return withoutResidue(-part.start + (part.start - part.end) * share);
}

// The pin of a chord at which the loads along a cantilever's chord enter it.
int pinAtCantilever(const TrussModel& model, const ChordIndexTables& index, Chord chord, End end) {
    // With a centred pin 5 at a left double-pin end, the bearing chord's pin is 6 and the other
    // chord's is 7.
    const Chord bearing = index.BearingChord[end];
    const std::optional<int> centred = model.CentrePinTable[EndChordToCode(other(bearing), end)];
    if (index.DoublePinEnd[end] && centred) return *centred + (chord == bearing ? 1 : 2) * inward(end);

    const int pin = innerSupportNode(model, end);
    return chord == bearing ? pin : pin + inward(end);
}

}  // namespace

Placement::Placement(const LoadContext& context, MemberLoadTables& tables)
    : context(context),
      model(context.model),
      tables(tables),
      ChordStations(Table<double>::withRows(model.MemberCount)) {
    // Members with horizontal lengths of 30, 24 and 40 start at stations 0, 30 and 54. Both chords
    // count from their own first member.
    for (Chord chord : bothChords) {
        for (int member = model.firstMember(chord); member < model.lastMember(chord); ++member)
            ChordStations[member + 1] = ChordStations[member] + horizontalLength(model, member);
    }
    const int last = model.lastMember(Chord::top);
    topChordLength = platform::roundEven(ChordStations[last] + horizontalLength(model, last));
}

std::optional<Stretch> Stretch::sharedWith(const Stretch& other) const {
    // Stretches {0, 100} and {60, 140} share {60, 100}. For stretches that do not meet, the length
    // comes out negative and nothing is returned.
    const Stretch shared{std::max(from, other.from), std::min(to, other.to)};
    return shared.to - shared.from > positionTolerance ? std::optional(shared) : std::nullopt;
}

void Placement::placeGravityLoad(const PartOfLoad& part, int member, Stretch within) {
    if (part.load.LoadTypeID == LoadType::point && part.load.ChordMember == member)
        PlaceConcentratedLoad(part, member, within);
    if (!isDistributed(part.load)) return;
    PlaceDistributedLoad(part, member, within);
    for (End end : bothEnds) {
        if (member == EndMember(model, Chord::bottom, end)) placeBeyondBottomChord(part, end);
    }
}

void Placement::PlaceConcentratedLoad(const PartOfLoad& part, int member, Stretch within) {
    const double position = positionOn(member, part.load.LoadStartLocation), force = -part.start;
    // A load on the border of two stretches belongs to the later one: with {0, 40} and {40, 100},
    // one at 40 counts once. At the ends of the member itself nothing is turned away, so rounding
    // there cannot lose the load.
    if ((within.from > 0 && position < within.from) ||
        (within.to < model.MemberLength[member] && position >= within.to))
        return;
    if (part.load.LoadAppliedToID == appliedAtPosition) return addForce(member, position, 0, force);
    if (part.load.LoadAppliedToID == appliedAtPanelPoints) {
        if (!EndMemberNode(model, member)) return shareBetweenPins(member, position, force);
        // The load is still placed after this, at the pin named by MemberEnd.
        tables.LoadPlacementStop = true;
    }
    addForceAtNode(member, part.load.MemberEnd, 0, force);
}

// Unlike one on a header or a clip, such a load reaches the pins through the wood of the chord.
void Placement::shareBetweenPins(int member, double position, double force) {
    // The lever rule: -400 lb at 25 in of a 100 in member puts -100 on its end and -300 on its
    // start.
    const double length = model.MemberLength[member], atEnd = force * position / length;
    addForce(member, 0, 0, force - atEnd);
    addForce(member, length, 0, atEnd);
}

void Placement::PlaceDistributedLoad(const PartOfLoad& part, int member, Stretch within) {
    std::optional<Stretch> stretch = stretchUnder(part.load, member);
    if (stretch) stretch = stretch->sharedWith(within);
    if (!stretch) return;
    const auto at = [&](double position) {
        // Back from inches along the member to a horizontal station, the reverse of positionOn,
        // since the taper is given by station.
        return intensityAt(part, ChordStations[member] + position * model.MemberCos[member]);
    };
    addLinearLoad(member, *stretch, at(stretch->from), at(stretch->to));
}

// A cutoff that is a minimum lets the chord stop short of its loads. Its last pin takes what lies beyond.
void Placement::placeBeyondBottomChord(const PartOfLoad& part, End end) {
    if (chordOf(part.load) != Chord::bottom || !context.input[end].IsBtmChordMinimum) return;
    const int member = EndMember(model, Chord::bottom, end);
    double from = part.load.LoadStartLocation, to = part.load.LoadEndLocation;
    if (end == End::left) to = std::min(to, 0.0);
    if (end == End::right) from = std::max(from, ChordStations[member] + horizontalLength(model, member));
    // The intensity halfway times the length is the exact total of a linear load: 6 in at a mean
    // of -5 lb/in gives -30 lb. A load that does not pass the chord's end has no positive length
    // here.
    if (to - from > positionTolerance)
        addForceAtNode(member, other(end), 0, intensityAt(part, (from + to) / 2) * (to - from));
}

void Placement::addLinearLoad(int member, Stretch stretch, double first, double last) {
    if (withoutResidue(first - last) == 0) return addLineLoad(member, stretch, first);
    if (first * last < 0) {
        // Where the load changes sign: from -10 to 30 over 40 in, zero lies at 10 in. A triangle
        // goes on either side, given by its value at the high end.
        const double zero = stretch.from + (stretch.to - stretch.from) * first / (first - last);
        if (zero > stretch.from) addLineLoad(member, {stretch.from, zero}, first, Shape::falling);
        if (zero < stretch.to) addLineLoad(member, {zero, stretch.to}, last, Shape::rising);
        return;
    }
    // With one sign throughout, the smaller end becomes a uniform load and the rest a triangle:
    // -10 to -30 is -10 uniform plus -20 rising.
    const bool falls = std::abs(first) > std::abs(last);
    const double lower = falls ? last : first, higher = falls ? first : last;
    if (lower != 0) addLineLoad(member, stretch, lower);
    addLineLoad(member, stretch, higher - lower, falls ? Shape::falling : Shape::rising);
}

void Placement::placeThrust(const PartOfLoad& part, int member) {
    const TrussGroupLoad& load = part.load;
    if (load.LoadTypeID == LoadType::angled) {
        // The part of the force that runs along this member, by the same rotation as in addForce.
        // It is taken out on whichever member is asked for, while the force itself goes on
        // ChordMember alone.
        addThrustToDeck(member, part.thrust * model.MemberCos[member] - part.start * model.MemberSin[member]);
        if (member == load.ChordMember) addForceAtNode(member, load.MemberEnd, part.thrust, -part.start);
    }
    if (load.LoadTypeID == LoadType::axial) {
        const End end = static_cast<End>(load.ReferenceLocationID);
        if (member == FindEndLoadMember(chordOf(load), end)) {
            const double length = model.MemberLength[member], position = end == End::left ? 0 : length;
            tables.MemberLoads.add(
                {false, position, length - position, part.thrust, 0, member, Shape::atNode});
        }
        addThrustToDeck(member, part.thrust);
    }
}

void Placement::addThrustToDeck(int member, double thrust) {
    if (chordOfMember(model, member) != Chord::top || thrust == 0) return;
    // A thrust of 600 lb on a 300 in chord becomes -2 lb/in, against the thrust.
    tables.MemberLoads.add(
        {false, 0, model.MemberLength[member], -thrust / topChordLength, 0, member, Shape::uniform});
}

int Placement::FindEndLoadMember(Chord chord, End end) const {
    if (!context.index.CantileverEnd[end]) return context.index.ChordMembers[chord][end];
    const MembersAtNode& atPin = model.NodeChordMembers[pinAtCantilever(model, context.index, chord, end)];
    // At a cantilever the load enters through the member on the outer side of the pin. If no
    // member ends or starts there, the chord's outermost one serves.
    return (end == End::left ? atPin.ending : atPin.starting)
        .value_or(context.index.ChordMembers[chord][end]);
}

void Placement::FindBaseLoadSegments(const TrussLoadGroup& group, int member,
                                     std::vector<MemberStretch>& segments) const {
    std::vector<Stretch> replaced;
    for (const TrussGroupLoad& load : group.Loads) {
        if (!load.ReplacesApplicationLoad) continue;
        if (const std::optional<Stretch> stretch = stretchUnder(load, member)) replaced.push_back(*stretch);
    }
    // The sweep below needs the stretches by their starts.
    std::ranges::sort(replaced, {}, &Stretch::from);

    double reached = 0;
    const auto keepUpTo = [&](double position) {
        if (position - reached > positionTolerance) segments.push_back({member, {reached, position}});
    };
    for (const Stretch& stretch : replaced) {
        keepUpTo(stretch.from);
        // The maximum keeps overlaps from being handed back: {20, 50} and {40, 70} on a 100 in
        // member leave {0, 20} and {70, 100}.
        reached = std::max(reached, stretch.to);
    }
    keepUpTo(model.MemberLength[member]);
}

void Placement::addLineLoad(int member, Stretch stretch, double intensity, Shape shape, bool isBaseLoad) {
    // A sloped member has more length than its horizontal run, so the load per inch of it is
    // smaller. At a cosine of 0.8 and a sine of 0.6, -10 becomes -8, which splits into -4.8 along
    // the member and -6.4 across it.
    const double alongMember = intensity * std::abs(model.MemberCos[member]);
    tables.MemberLoads.add({isBaseLoad, stretch.from, stretch.to, alongMember * model.MemberSin[member],
                            alongMember * model.MemberCos[member], member, shape});
}

void Placement::addForce(int member, double position, double x, double y, Shape shape) {
    const double cosine = model.MemberCos[member], sine = model.MemberSin[member];
    // For a force, the second distance is measured from the member's far end, whereas a line load
    // stores where it stops: 30 and 70 on a 100 in member mean one point here.
    tables.MemberLoads.add({false, position, model.MemberLength[member] - position, x * cosine + y * sine,
                            y * cosine - x * sine, member, shape});
}

void Placement::addForceAtNode(int member, End end, double x, double y) {
    addForce(member, end == End::left ? 0 : model.MemberLength[member], x, y, Shape::atNode);
}

double Placement::positionOn(int member, double station) const {
    // With a cosine of 0.8 and a start at station 50, station 90 lies 50 in along the member.
    // Results below 0 or beyond the length are possible, and stretchUnder trims them.
    return (station - ChordStations[member]) / model.MemberCos[member];
}

std::optional<Stretch> Placement::stretchUnder(const TrussGroupLoad& load, int member) const {
    if (chordOf(load) != chordOfMember(model, member)) return std::nullopt;
    return Stretch{positionOn(member, load.LoadStartLocation), positionOn(member, load.LoadEndLocation)}
        .sharedWith({0, model.MemberLength[member]});
}

}  // namespace trelvapi
