// Typed names; and for clients, two tools for texts that report when they are given nothing to do.
#pragma once
#include <string>

#include "truss/services/Services.h"

namespace trelvapi {

// Letters, digits, "-" and "_", and at least one of them.
bool bValidProjectNumberText(const Services& services, platform::Text text);

// Whether the text can name a file, and leads to no other folder.
bool bValidFileNameText(platform::Text text, bool emptyAllowed = false);

// Without regard to letter case, and without the blanks at the ends of both.
std::string RemoveCharacters(Services& services, platform::Text text, platform::Text characters);

// Every occurrence; letter case counts.
std::string ReplaceText(Services& services, platform::Text text, platform::Text find,
                        platform::Text replacement);

}  // namespace trelvapi
