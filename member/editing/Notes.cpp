/*
 * Picks the headings and notes for a member by its kind and building code, most of them out of the
 * string table. The kind selects a row of kindTexts, whose numbers lead to the texts. Notes that
 * may refer to other texts go through shownText(), while headings are taken as they stand.
 */
#include "Notes.h"

#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

enum TextNumber : std::int32_t {
    textCanadianVibration = 2097,
    textRatingOptions = 4113,
    textFirstAssumption = 20030,
    textLastAssumption = 20033,
};

struct KindTexts {
    std::int32_t Heading, Note;
    const char* Profile;
};
// The texts stand in the order of Kind, from Kind::joist on.
constexpr KindTexts kindTexts[] = {
    // clang-format off
    {4119, 20020, " (Parallel)"},
    {4123, 20021, " (Parallel)"},
    {4120, 20022, ""           },
    {4121, 20023, " (Parallel)"},
    {4121, 20023, " (Tapered)" },
    {4121, 20023, " (Pitched)" },
    {4119, 20024, " (Tapered)" },
    // clang-format on
};

const KindTexts& textsOf(Kind kind) {
    // Kind::joist is 2 and gives row 0; Kind::taperedJoist is 8 and gives row 6, the last.
    return kindTexts[static_cast<int>(kind) - static_cast<int>(Kind::joist)];
}

}  // namespace

std::string shownText(const StringTable& texts, std::int32_t number) {
    // Expanding comes first, so that a "<br>" in a text that is referred to becomes a line end
    // too.
    return platform::replaceAll(ExpandResourceText(texts, number), "<br>", "\n");
}

std::string LoadAssumeText(const StringTable& texts) {
    std::string all;
    // The last number is included, and a blank line follows each paragraph, even the last.
    for (std::int32_t number = textFirstAssumption; number <= textLastAssumption; ++number)
        all += shownText(texts, number) + "\n\n";
    return all;
}

std::string kindHeading(const StringTable& texts, Kind kind, std::int32_t designMethod) {
    const std::string& heading = texts[textsOf(kind).Heading];
    // Without that part in the heading, the replacement leaves it as it is.
    return isCanadian(designMethod) ? platform::replaceAll(heading, ", Sawn Lumber", "") : heading;
}

std::string selectedMemberCaption(Editing member) {
    const Kind kind = kindOf(member);
    return kindHeading(member.services.texts, kind, CurrentDesignMethod(member)) + textsOf(kind).Profile;
}

std::string kindNote(const StringTable& texts, Kind kind) {
    return shownText(texts, textsOf(kind).Note);
}

std::string ratingHeading(Editing member) {
    return isCanadian(CurrentDesignMethod(member)) ? "Canadian Vibration Criteria options"
                                                   : member.services.texts[textRatingOptions];
}

std::string vibrationNote(Editing member) {
    const MemberValues& record = member.record();
    // All three must hold: a truss or a beam gets no note even on a Canadian floor.
    const bool applies =
        isCanadian(CurrentDesignMethod(member)) && IsFloorUse(record) && IsIJoistSelected(record);
    return applies ? member.services.texts[textCanadianVibration] : "";
}

}  // namespace selvara
