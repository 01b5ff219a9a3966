// How a member lies and is held: slope, lateral support, supports and bearings.
#include "Entries.h"
#include "HangerEdits.h"
#include "MemberKind.h"
#include "SpanEdits.h"
#include "member/design/ProfileRise.h"
#include "member/services/modTools.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

// Support numbers below this stand for the member's ends and are cast to MemberEnd; from here on
// they number the inner supports in order.
constexpr int firstInnerSupport = 3;

// The row order matters beyond the display: chooseSupport takes the entry as an index into this
// list, while supportChoices finds the row by its code.
std::vector<cItem> supportTypes() {
    return {
        {"Wall", wallSupport},
        {"Beam", beamSupport},
        {"Masonry Ledger", ledgerSupport},
        {"Masonry Pocket", pocketSupport},
        {"Steel", steelSupport},
    };
}

// The downward clause appears only when the range may fall, so the refusal names just the slopes
// that would be taken.
std::string textOf(const SlopeRange& range) {
    return platform::plain(range.Least) + " to " + platform::plain(range.Most) + " inches per foot" +
           (range.MayFall ? ", or as much downward, with a minus" : "");
}

std::vector<cItem> lateralSupports(Editing member) {
    return entriesOf(member.design().PickList(lateralSupportList));
}

// The typed text is first compared with the names in the pick list, whose ItemData is the length.
// Only a text that matches none is read as a length in inches.
float unbracedLength(Editing member, Text typed) {
    for (const cItem& choice : lateralSupports(member))
        if (platform::sameText(choice.Value, typed)) return static_cast<float>(choice.ItemData);
    const float inches = typedNumber(inchesIn(typed));
    // The size check gets the parsed inches as text, so a length typed in another form is judged
    // by its value.
    checkNotTooLarge(platform::plain(inches));
    if (inches < 0) beepAndRefuse(member, "Invalid unbraced length.");
    return inches;
}

}  // namespace

// A slope of zero is looked up as an empty text, not as a written zero.
Choices slopeChoices(Editing member) {
    const float slope = member.record().Slope;
    return chosenByText(
        entriesOf(member.design().PickList(slopeList, {.Profile = ProfileCode(member.record())})),
        slope == 0 ? "" : platform::plain(slope));
}

// The permitted range depends on the member's profile, so it is looked up at each entry.
void enterSlope(Editing member, Text typed) {
    checkNotTooLarge(typed);
    const float slope = typedNumber(typed);
    if (const SlopeRange range = slopeRange(ProfileCode(member.record())); !range.holds(slope))
        beepAndRefuse(member, "Invalid slope. It may be " + textOf(range) + ".");
    slopeWithHangers(member, slope);
}

// The record keeps a length, so SupportType turns it back into the list's text before the row is
// sought.
Choices lateralSupportChoices(Editing member, MemberEdge edge) {
    const clsInput& record = member.record();
    return chosenByText(
        lateralSupports(member),
        member.input().SupportType(edge == topEdge ? record.UnBracedTop : record.UnBracedBottom));
}

// A blank entry writes nothing, so the stored length stays. Otherwise the length is worked out
// before either edge is written.
void enterLateralSupport(Editing member, MemberEdge edge, Text typed) {
    const std::string text = platform::trimmed(typed);
    if (text.empty()) return;
    const float inches = unbracedLength(member, text);
    edge == topEdge ? member.input().UnbracedLengthTop(inches) : member.input().UnbracedLengthBottom(inches);
}

Choices supportChoices(const MemberValues& record, int support) {
    const std::int32_t type = record.SType[support];
    return chosenByCode(supportTypes(), type == 0 ? wallSupport : type);
}

// Who comes back to the saved support has entered nothing. One that nobody has chosen is a wall, and saved as
// 0.
void chooseSupport(Editing member, int support, int entry) {
    // The entry is compared with the saved copy, not with the current record. If 0 was saved,
    // going from Wall to Beam and back to Wall writes 0 again and not wallSupport, so the member
    // equals its saved state.
    const MemberValues& saved = member.input().InputDetail(savedCopy);
    const bool isSaved = entry == supportChoices(saved, support).Chosen;
    // An entry outside the list makes at() throw before anything is written.
    member.input().SType(support, isSaved ? saved.SType[support] : supportTypes().at(entry).ItemData);
}

// A member has one inner support fewer than spans: with three spans, supports 3 and 4 pass (0 and
// 1 are below 2) and 5 does not. An end of a lattice member with an overhang has the choice only
// when it bears on the bottom.
bool hasSupportChoice(const MemberValues& record, int support) {
    if (support >= firstInnerSupport) return support - firstInnerSupport < spanCount(record) - 1;
    const auto end = static_cast<MemberEnd>(support);
    return !IsLatticaSelected(record) || overhangAt(record, end) == 0 || bearsOnBottom(record, end);
}

// MemberEnd values serve as bits in BearingLocation; a set bit means bottom bearing at that end.
bool bearsOnBottom(const MemberValues& record, MemberEnd end) {
    return (record.BearingLocation & end) != 0;
}

bool hasBearingChoice(const MemberValues& record, MemberEnd end) {
    return IsLatticaSelected(record) || overhangAt(record, end) == 0;
}

// The bottom row must stay second, because chooseBearing reads entry 0 as the upper position.
Choices bearingChoices(const MemberValues& record, MemberEnd end) {
    const bool truss = IsLatticaSelected(record);
    return chosenAt({{truss ? "Top Chord" : "Flush"}, {truss ? "Bottom Chord" : "Bottom"}},
                    bearsOnBottom(record, end) ? 1 : 0);
}

// The bit of this end is cleared first, which keeps the other end's bearing. With 3 stored and an
// end of value 1, otherEnd is 2; entry 0 writes 2, and another entry writes 3.
void chooseBearing(Editing member, MemberEnd end, int entry) {
    const int otherEnd = member.record().BearingLocation & ~end;
    member.input().BearingLocation(static_cast<std::int16_t>(entry == 0 ? otherEnd : otherEnd | end));
}

}  // namespace selvara
