// Typed names; and for clients, two tools for texts that report when they are given nothing to do.
#pragma once
#include <string>

#include "truss/services/Services.h"

namespace trelvapi {

// Whether the text has letters, digits, "-" and "_" alone, and at least one of them.
bool bValidProjectNumberText(const Services& services, platform::Text text);

// Whether the text can name a file, and leads to no other folder.
bool bValidFileNameText(platform::Text text, bool emptyAllowed = false);

// Removes the characters from the text. Letter case does not count, and the blanks at the ends of both go
// too.
std::string RemoveCharacters(Services& services, platform::Text text, platform::Text characters);

// Replaces every occurrence; letter case counts.
std::string ReplaceText(Services& services, platform::Text text, platform::Text find,
                        platform::Text replacement);

}  // namespace trelvapi
