/*
 * Keeps the record of a member in step with its loads and holes: ids and moved ends are passed on
 * to both tables, and copying and comparing cover the record and the tables together. The free
 * functions derive spans, length and supports from the plain values. The last methods decide how
 * snow and roof loads get along, from the duration of the application load and those of the single
 * loads.
 */
#include "clsInput.h"

#include <algorithm>
#include <cmath>

#include "member/hangers/NoHanger.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

bool isSameLength(float a, float b) {
    return std::abs(a - b) <= 0.0001f;
}

}  // namespace

bool IsFloorUse(const MemberValues& member) {
    return !platform::contains(member.AppMemUse, "Roof");
}

// Stops at the first length of 0, so 10, 12, 0, 0, 0 is two spans. The limit is tested first,
// because Span[6] would raise Error 9.
int spanCount(const MemberValues& member) {
    int count = 0;
    while (count < member.Span.Last && member.Span[count + 1] != 0) ++count;
    return count;
}

float overallLength(const MemberValues& member) {
    float length = member.OHLeft;
    for (int span = member.Span.First; span <= member.Span.Last; ++span) length += member.Span[span];
    return length + member.OHRight;
}

// The inner supports are numbered from 3 on: three spans give 1, 3, 4, 2, and a member without
// spans still gives 1, 2.
std::vector<int> supportsFromLeft(const MemberValues& member) {
    constexpr int leftSupport = 1, rightSupport = 2;
    std::vector<int> supports = {leftSupport};
    for (int span = 1; span < spanCount(member); ++span) supports.push_back(rightSupport + span);
    supports.push_back(rightSupport);
    return supports;
}

clsInput::clsInput(std::int32_t copyID, bool limitStatesDesign) {
    Loading.LimitStatesDesign(limitStatesDesign);
    CopyID(copyID);
}

void clsInput::CopyID(std::int32_t value) {
    copyID = value;
    Loading.CopyID(value);
    Holes.CopyID(value);
}

void clsInput::SpanID(std::int32_t value) {
    spanID = value;
    Loading.SpanID(value);
    Holes.SpanID(value);
}

void clsInput::AdjustLeftEnd(float change, float besideTip) {
    Loading.AdjustLeftEnd(change, besideTip);
    Holes.AdjustLeftEnd(change);
}

void clsInput::AdjustRightEnd(float overallLength, float besideTip) {
    Loading.AdjustRightEnd(overallLength, besideTip);
    Holes.AdjustRightEnd(overallLength);
}

// The cast assigns only the values of the base. Assigning the whole object would also bring the
// old copy id, the lock and the current cell. The earlier states are shared, not duplicated, which
// works because they are const.
clsInput clsInput::Clone(std::int32_t newCopyID) const {
    clsInput clone(newCopyID);
    static_cast<MemberValues&>(clone) = *this;
    clone.spanID = spanID;
    clone.Loading = Loading.Clone(newCopyID);
    clone.Holes = Holes.Clone(newCopyID);
    clone.beforeMove = beforeMove;
    clone.inCountries = inCountries;
    clone.cameToUse = cameToUse;
    clone.leftOtherUse = leftOtherUse;
    clone.lastWithInput = lastWithInput;
    return clone;
}

// What does not count is overwritten in a scratch copy, and then everything is compared. A new
// field of MemberValues therefore counts as a change unless it is levelled here too.
bool clsInput::HasChanged(const clsInput& other) const {
    // All values count but for these, and small differences between lengths.
    MemberValues own = *this;
    own.AppID = other.AppID;
    own.AppLoadDur = other.AppLoadDur;
    own.Repetitive = other.Repetitive;
    own.InputComplete = other.InputComplete;
    for (const int end : {0, 1})
        if (!namesHanger(own.HangerName[end]) && !namesHanger(other.HangerName[end]))
            own.HangerName[end] = other.HangerName[end];
    for (int span = 1; span <= 5; ++span)
        if (isSameLength(own.Span[span], other.Span[span])) own.Span[span] = other.Span[span];
    if (isSameLength(own.Tributary, other.Tributary)) own.Tributary = other.Tributary;

    return own != other || spanID != other.spanID || Loading.HasChanged(other.Loading) ||
           Holes.HasChanged(other.Holes);
}

// With snow as the application load, a wanted roof load becomes snow; with a floor load there,
// both stay as wanted.
std::int16_t clsInput::durationOnOffer(std::int16_t wanted) const {
    if (Loading.LimitStatesDesign()) return Loading.nameUnderCode(wanted);
    return isSnowOrRoof(wanted) && isSnowOrRoof(AppLoadDurIndex) ? AppLoadDurIndex : wanted;
}

bool clsInput::MixedLoadDurations() const {
    return !Loading.LimitStatesDesign() && carries(Snow) && carries(Roof);
}

// An application load of 0 carries nothing here, although its duration still steers
// durationOnOffer.
bool clsInput::carries(std::int16_t loadType) const {
    return (AppLoadDurIndex == loadType && AppLiveLoad != 0) ||
           std::ranges::any_of(Loading.rows(), [=](const LoadRow& load) {
               return load.LoadDurationIndex == loadType && load.hasLiveLoad();
           });
}

}  // namespace selvara
