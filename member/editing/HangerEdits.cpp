/*
 * Edits what a hanger is asked for with at either end of a member, and keeps the one that is
 * chosen. An edit of header, style or flange length stores the defaults first, then its own
 * change, and then applies the request. The chosen hanger is looked up again by its name in each
 * new offer, and its printed texts are written or cleared to match the result. Writing, clearing
 * and printing share one tuple of eight output fields for each end.
 */
#include "HangerEdits.h"

#include <algorithm>

#include "Entries.h"
#include "HangerTexts.h"
#include "member/hangers/HangerErrors.h"
#include "member/hangers/NoHanger.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::int32_t faceMount = 1;  // of the styles

HungEnd hungEnd(Editing member, MemberEnd end) {
    return {member.input(), member.document.Properties(), end};
}

std::string& nameOf(Editing member, MemberEnd end) {
    // MemberEnd counts from 1, the arrays of the record from 0.
    return member.record().HangerName[end - 1];
}

// What is kept of a chosen hanger: its model, the fasteners at top, face and joist; header type and size,
// slope and skew.
auto choiceAt(auto& output, MemberEnd end) {
    // The tuple holds references, so assigning to it writes the fields themselves. Both branches
    // and each tuple assigned to them need the same order, as two swapped texts would still
    // compile.
    if (end == leftEnd)
        return std::tie(output.HangerModelLeft, output.HangerNailingTopLeft, output.HangerNailingFaceLeft,
                        output.HangerNailingMemberLeft, output.HangerHeaderTypeLeft,
                        output.HangerHeaderSizeLeft, output.JoistSlopeLeft, output.JoistSkewLeft);
    return std::tie(output.HangerModelRight, output.HangerNailingTopRight, output.HangerNailingFaceRight,
                    output.HangerNailingMemberRight, output.HangerHeaderTypeRight,
                    output.HangerHeaderSizeRight, output.JoistSlopeRight, output.JoistSkewRight);
}

void StoreHangerChoice(Editing member, MemberEnd end, const CsstHgrOut& hanger) {
    const auto shown = [&](HangerInput which) { return hangerChoices(member, end, which).Text; };
    choiceAt(member.input().OutputData(), end) =
        std::tuple(modelText(hanger), hanger.TFFastener(), hanger.FaceFastener(), hanger.JoistFastener(),
                   shown(headerType), shown(headerSize), shown(hangerSlope), shown(hangerSkew));
}

// The model field also takes the reason why there is no hanger. The other seven are blanked, so
// nothing of an earlier hanger stays beside it.
void ClearHangerChoice(Editing member, MemberEnd end, const char* model = "") {
    choiceAt(member.input().OutputData(), end) = std::tuple(model, "", "", "", "", "", "", "");
}

}  // namespace

// ---- The request

Choices hangerChoices(Editing member, MemberEnd end, HangerInput which) {
    const HungEnd hung = hungEnd(member, end);
    std::vector<cItem> entries;
    for (HangerOption& option : hung.options(which)) entries.push_back({std::move(option.Text), option.Code});
    return chosenByCode(std::move(entries), hung.code(which));
}

void chooseHangerInput(Editing member, MemberEnd end, HangerInput which, int entry) {
    const HungEnd hung = hungEnd(member, end);
    // The entry belongs to the options as they were shown, so its code is read before anything is
    // stored.
    const std::int32_t code = hung.options(which).at(entry).Code;
    hung.storeDefaults();
    hung.stored(which) = which == hangerSlope && code == 0 ? chosenLevel : code;
    if (which == headerType) hung.stored(headerSize) = 0;
    if (which == headerSize) {
        // The defaults above were stored for the old size. With the length back at 0, the second
        // call can bring in that of the new size.
        member.record().FlangeLength[end - 1] = 0;
        hung.storeDefaults();
    }
    hung.apply();
}

bool hasTopFlange(Editing member, MemberEnd end) {
    return hungEnd(member, end).code(hangerStyle) != faceMount;
}

std::string flangeLengthText(Editing member, MemberEnd end) {
    return platform::plain(hungEnd(member, end).flangeLength());
}

void enterFlangeLength(Editing member, MemberEnd end, platform::Text typed) {
    // Both refusals come before the first write, so the request stays as it was. The number is
    // turned back into text because the size check reads text.
    const float inches = typedNumber(inchesIn(typed));
    if (inches < 0) beepAndRefuse(member, "Invalid flange length.");
    checkNotTooLarge(platform::plain(inches));
    const HungEnd hung = hungEnd(member, end);
    hung.storeDefaults();
    // Four decimals are kept: 1.99996 becomes 2.
    member.record().FlangeLength[end - 1] = static_cast<float>(platform::roundEven(inches, 4));
    hung.apply();
}

void slopeWithHangers(Editing member, float inches) {
    const float before = member.record().Slope;
    member.input().Slope(inches);
    // If the member keeps its slope, the hangers keep theirs, even where one was chosen apart from
    // the member.
    if (member.record().Slope == before) return;
    for (const MemberEnd end : {leftEnd, rightEnd})
        member.record().HangerSlope[end - 1] = hungEnd(member, end).memberSlope();
}

// ---- The choice

int SelectStoredHanger(Editing member, MemberEnd end, const HangerOffer& offer) {
    const std::string& name = nameOf(member, end);
    if (!offer.list) {
        // Where the settings are what failed, an end that needs a hanger is marked notChecked only
        // if the record already names one. After another failure, or none, the need alone is
        // enough.
        const bool hasService = !offer.failure || offer.failure->number != errHangerSettings;
        const bool isMissed = member.output().needsHanger(end) && (hasService || namesHanger(name));
        ClearHangerChoice(member, end, isMissed ? notChecked : "");
        return -1;
    }
    const HangerList& offered = *offer.list;
    const auto find = [&](auto isTheChosenOne) {
        return std::ranges::find_if(
            offered, [&](const CsstHgrOut& each) { return isTheChosenOne(HangerRowText(each), name); });
    };
    // The exact name is tried on the whole offer first, so a hanger with the right stiffeners wins
    // even if its counterpart stands before it.
    auto found = find(isCalled);
    if (found == offered.end()) found = find(isCalledButForStiffeners);
    if (found == offered.end() || hungEnd(member, end).hasOtherHeader()) {
        // An empty offer reads noneFound. If hangers are offered but none is taken, it reads
        // noneSelected.
        ClearHangerChoice(member, end, offered.empty() ? noneFound : noneSelected);
        return -1;
    }
    StoreHangerChoice(member, end, *found);
    // The place counts in the order of the offer, not in a sorted one from hangerOrder.
    return static_cast<int>(found - offered.begin());
}

void chooseHanger(Editing member, MemberEnd end, const CsstHgrOut& hanger) {
    hungEnd(member, end).storeDefaults();
    // SelectStoredHanger builds the same text for each offered hanger, so another wording here
    // would lose this one at the next search.
    nameOf(member, end) = HangerRowText(hanger);
    StoreHangerChoice(member, end, hanger);
}

void clearHanger(Editing member, MemberEnd end) {
    nameOf(member, end).clear();
    ClearHangerChoice(member, end);
}

std::string printedHanger(const ChosenHangers& chosen, MemberEnd end) {
    const auto& [model, top, face, joist, type, size, slope, skew] = choiceAt(chosen, end);
    // If the model holds a reason, the fasteners are empty and the reason is the whole text.
    return HangerRowText(model, top, face, joist);
}

std::string printedHangerPlace(const ChosenHangers& chosen, MemberEnd end) {
    const auto& [model, top, face, joist, type, size, slope, skew] = choiceAt(chosen, end);
    return namesHanger(model) ? "Header: " + type + ", " + size + "   Slope: " + slope + "   Skew: " + skew
                              : "";
}

}  // namespace selvara
