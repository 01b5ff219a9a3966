/*
 * Derives the kind of a member from its series, profile and building code, and from the kind the
 * inputs that the member has. kindOf() is the root: ProfileCode() and inputsOf() build on its
 * answer rather than on the profile text, so that they agree with each other. Nothing is cached,
 * and an edit of the record shows in the next call. useOf() and useFor() read and write the use,
 * floor or roof, in the same spirit.
 */
#include "MemberKind.h"

#include "member/products/clsSystem.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using enum Kind;
using platform::contains;

}  // namespace

bool IsLatticaSelected(const MemberValues& record) {
    return familyOf(record.Series) == ProductFamily::openWebTruss;
}

bool IsIJoistSelected(const MemberValues& record) {
    return familyOf(record.Series) == ProductFamily::iJoist;
}

bool IsBeamSelected(const MemberValues& record) {
    return familyOf(record.Series) == ProductFamily::beam;
}

Kind kindOf(const MemberValues& record, std::int32_t designMethod) {
    // Indexed by MemberProfile, so the order must follow the values of that enum.
    constexpr Kind trusses[] = {parallelTruss, taperedTruss, pitchedTruss};
    // A profile text that names no profile counts as parallel.
    const MemberProfile profile = profileNamed(record.Profile).value_or(parallelProfile);
    if (IsLatticaSelected(record)) return trusses[profile];
    if (IsBeamSelected(record)) return beam;
    // Comes before the series is looked at: a sloped I-joist is a taperedJoist, even from the
    // residential series or with a pitched profile.
    if (profile != parallelProfile) return taperedJoist;
    return contains(record.Series, residentialSeries) && !isLimitStates(designMethod) ? residentialJoist
                                                                                      : joist;
}

Kind kindOf(Editing member) {
    return kindOf(member.record(), CurrentDesignMethod(member));
}

bool isOpenWeb(Kind kind) {
    return kind == parallelTruss || kind == taperedTruss || kind == pitchedTruss;
}

bool takesHoles(Kind kind) {
    return kind != beam && !isOpenWeb(kind);
}

MemberProfile ProfileCode(Kind kind) {
    if (kind == pitchedTruss) return pitchedProfile;
    return kind == taperedTruss || kind == taperedJoist ? taperedProfile : parallelProfile;
}

MemberProfile ProfileCode(const MemberValues& record) {
    // The code decides between joist and residentialJoist alone, and both are parallel.
    return ProfileCode(kindOf(record, IBC2009));  // the same under every code
}

UseFacts useOf(Editing member) {
    const MemberValues& record = member.record();
    const std::string occupancy = member.document.System().AppClassDesc(record.AppClassID);
    // The member's own text steps in when the occupancy has no description.
    return {IsFloorUse(record), IsBeamSelected(record), record.Glued,
            contains(occupancy.empty() ? record.AppMemUse : occupancy, "Snow")};
}

void useFor(Editing member, bool floor) {
    UseFacts use = useOf(member);
    // Only floor and glue change. Beam and snow pass through from the record.
    use.Floor = use.Glued = floor;
    member.input().TypeUse(typeUseOf(use));
}

std::int32_t CurrentDesignMethod(Editing member) {
    const std::int32_t code = member.input().InputProject()->BuildingCode;
    return code != 0 ? code : member.document.Properties().DefaultDesignsMethod();
}

KindInputs inputsOf(const MemberValues& record, std::int32_t designMethod) {
    const Kind kind = kindOf(record, designMethod);
    const bool floor = IsFloorUse(record), truss = isOpenWeb(kind);
    const bool parallel = ProfileCode(kind) == parallelProfile;
    // A parallel truss on a roof slopes as a whole, as a joist does. A tapered or pitched one
    // slopes in its top chord instead, and a floor has neither input.
    const bool slopedTruss = truss && !parallel;
    const bool floorMaterials = floor && parallel && kind != beam;
    // The names must keep the order of KindInputs, or this does not compile. A member left out
    // here would silently be false.
    return {.ResidentialKind = !isLimitStates(designMethod),
            .SlopedKinds = !floor,
            .FurtherSpans = !truss,
            .TopLateralSupport = !truss,
            .BottomLateralSupport = kind == beam,
            .MemberSlope = !floor && !slopedTruss,
            .TopChordSlope = !floor && slopedTruss,
            .FloorLoads = floor,
            .RoamingLoad = truss,
            .FloorRating = floor && kind != beam,
            .FloorMaterials = floorMaterials,
            .Blocking = floorMaterials && !truss,
            .Holes = IsIJoistSelected(record),
            .CustomDepth = truss || kind == taperedJoist,
            .SeveralPicks = truss,
            .ProductGuide = kind != residentialJoist && kind != beam,
            .LoadCases = !truss,
            .Hangers = !truss};
}

KindInputs inputsOf(Editing member) {
    return inputsOf(member.record(), CurrentDesignMethod(member));
}

}  // namespace selvara
