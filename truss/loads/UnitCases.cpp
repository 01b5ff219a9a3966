/*
 * Adds analysis cases under unit loads: a uniform load over a chord, couples from eccentric
 * bearing clips, a force at a support's face, and forces at places along the members. Loads are
 * first put on members through the placement, and AddLoadCase then closes them into a case under a
 * type that tells what it stands for. That order matters, because a load placed after the call
 * would belong to the next case.
 */
#include "UnitCases.h"

#include "LoadPlaces.h"
#include "MemberLoads.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

void addUnitChordCase(const LoadContext& context, Chord chord, Placement& placement,
                      MemberLoadTables& tables) {
    const MemberRange members = carryingMembers(context.index, chord);
    // One pound downward per horizontal inch, on all the carrying members together, makes a single
    // case.
    for (int member = members[End::left]; member <= members[End::right]; ++member)
        placement.addLineLoad(member, {0, context.model.MemberLength[member]}, -1);
    tables.AddLoadCase(LoadClass::none, 0,
                       chord == Chord::top ? AnalysisType::unitTopChord : AnalysisType::unitBottomChord);
}

// A reaction that misses its pin bends the chord: the clip pushes at the pin and pulls at the end of its arm.
void addClipCouples(const LoadContext& context, End end, Placement& placement, MemberLoadTables& tables) {
    const BearingClipRecord& clip = context.input.BearingClipRecords[end];
    if (!isEccentric(clip)) return;

    // The couple of a reaction of one pound: an eccentricity of 0.5 in and an arm of 4 in give
    // 0.125 lb at both points, and 0.125 times 4 is 0.5 again.
    const double force = clip.Eccentricity / clip.MomentArm;
    const auto addCouple = [&](int member, End pinSide, int support) {
        const double pin = pinSide == End::left ? 0 : context.model.MemberLength[member];
        placement.addForce(member, pin, 0, force);
        placement.addForce(member, pin + clip.MomentArm * inward(pinSide), 0, -force);
        // Support 1 has the type firstClipCouple itself, and later supports follow by number.
        const int type = numberOf(AnalysisType::firstClipCouple) + support - 1;
        tables.AddLoadCase(LoadClass::none, 0, static_cast<AnalysisType>(type));
    };
    const MembersAtSupport& members = context.index.SupportMembers[end];
    const ByEnd<int> supports = SupportSlotRange(context.index, end);
    // The outer member comes first at the left end and last at the right end, so the cases run
    // from left to right. The outer member meets the pin with its inward end, the inner member
    // with its outward one.
    if (members.outer && end == End::left) addCouple(*members.outer, End::right, supports[End::left]);
    addCouple(members.inner, end, supports[other(end)]);
    if (members.outer && end == End::right) addCouple(*members.outer, End::left, supports[End::right]);
}

// The place on the top chord's end piece where it leaves the support that it overhangs alone.
void addSupportFace(const LoadContext& context, End end, Placement& placement, MemberLoadTables& tables) {
    const std::optional<double> fromPin = overhungSupportFace(context, end);
    if (!fromPin) return;
    const int member = context.index.ChordMembers[Chord::top][end];
    const double length = context.model.MemberLength[member];
    // The distance counts from the end piece's inner pin. On a 20 in piece, 3 in from that pin is
    // position 17 at the left end and 3 at the right.
    placement.addForce(member, end == End::left ? length - *fromPin : *fromPin, 0, 1);
    tables.AddLoadCase(LoadClass::none, 0, supportFaceType(end));
}

}  // namespace

MemberRange carryingMembers(const ChordIndexTables& index, Chord chord) {
    MemberRange members = index.ChordMembers[chord];
    for (End end : bothEnds) {
        // An end piece of the top chord is passed over, so the range begins or ends one member
        // further in.
        if (chord == Chord::top && hasEndPiece(index, end)) members[end] += inward(end);
    }
    return members;
}

void addPlaceCases(const LoadContext& context, Chord chord, Placement& placement, MemberLoadTables& tables) {
    const TrussModel& model = context.model;
    const MemberRange members = carryingMembers(context.index, chord);
    for (int member = members[End::left]; member <= members[End::right]; ++member) {
        const double length = model.MemberLength[member];
        // Skipped members get no cases, so the number of cases may be less than four per member of
        // the range.
        if (member == model.ScissorsApexMember || length <= positionTolerance) continue;
        // Both ends and the third points: a 90 in member is loaded at 0, 30, 60 and 90, in four
        // separate cases.
        for (int third = 0; third <= 3; ++third) {
            placement.addForce(member, third * length / 3, 0, -1);
            tables.AddLoadCase(LoadClass::none, 0, AnalysisType::unitPlace);
        }
    }
}

void addUnitCases(const LoadContext& context, Placement& placement, MemberLoadTables& tables) {
    // Nothing but a floor's concentrated load goes by what a unit load on the top chord does.
    if (SafeLoadCaseApplies(context.input, context.job.chords, context.parameters))
        addUnitChordCase(context, Chord::top, placement, tables);
    addUnitChordCase(context, Chord::bottom, placement, tables);
    for (End end : bothEnds) addClipCouples(context, end, placement, tables);
    for (End end : bothEnds) addSupportFace(context, end, placement, tables);
}

}  // namespace trelvapi
