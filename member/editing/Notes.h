// The headings and notes that follow the kind of a member and its building code.
#pragma once
#include <string>

#include "MemberKind.h"

namespace selvara {

// The text as a user reads it: with the texts that it refers to, and line ends for its "<br>".
std::string shownText(const StringTable& texts, std::int32_t number);

std::string LoadAssumeText(const StringTable& texts);  // what every design assumes, in paragraphs

std::string kindHeading(const StringTable& texts, Kind kind, std::int32_t designMethod);
std::string selectedMemberCaption(Editing member);  // the heading with the profile
std::string kindNote(const StringTable& texts, Kind kind);

std::string ratingHeading(Editing member);
std::string vibrationNote(Editing member);  // empty but for floor joists in Canada

}  // namespace selvara
