// What sort of member a record describes, and which inputs that sort has.
#pragma once
#include <cstdint>

#include "Editing.h"

namespace selvara {

// The kinds of members, by the numbers of their buttons.
enum class Kind {
    joist = 2,
    residentialJoist,
    beam,
    parallelTruss,
    taperedTruss,
    pitchedTruss,
    taperedJoist,  // has no button that can be seen, but files hold such members
};

// The family of its product, which follows from the series.
bool IsLatticaSelected(const MemberValues& record);
bool IsIJoistSelected(const MemberValues& record);
bool IsBeamSelected(const MemberValues& record);

// Limit states design has no residential I-joist: such a series counts as a commercial one there.
Kind kindOf(const MemberValues& record, std::int32_t designMethod);
Kind kindOf(Editing member);
bool isOpenWeb(Kind kind);
bool takesHoles(Kind kind);

MemberProfile ProfileCode(Kind kind);
MemberProfile ProfileCode(const MemberValues& record);
inline bool IsParallelSelected(const MemberValues& record) {
    return ProfileCode(record) == parallelProfile;
}
inline bool IsTaperedSelected(const MemberValues& record) {
    return ProfileCode(record) == taperedProfile;
}

UseFacts useOf(Editing member);  // with snow when the occupancy has it
inline TypeUseIndex MemberUse(Editing member) {
    return typeUseOf(useOf(member));
}
void useFor(Editing member, bool floor);  // which starts with glued sheathing

// The building code of the selected folder, or the default one where it has none.
std::int32_t CurrentDesignMethod(Editing member);

// The inputs that only some members have.
struct KindInputs {
    bool ResidentialKind, SlopedKinds;     // buttons of the Member page
    bool FurtherSpans, TopLateralSupport;  // spans 2 to 5; the support can be changed
    bool BottomLateralSupport;
    bool MemberSlope, TopChordSlope;  // a roof has one of the two
    bool FloorLoads, RoamingLoad;     // partition and concentrated load; that of a truss
    bool FloorRating;                 // the check box
    bool FloorMaterials, Blocking;
    bool Holes;
    bool CustomDepth, SeveralPicks;  // in the lists of products
    bool ProductGuide;
    bool LoadCases;  // their graphs can be displayed
    bool Hangers;
};
KindInputs inputsOf(const MemberValues& record, std::int32_t designMethod);
KindInputs inputsOf(Editing member);

}  // namespace selvara
