// The names under which design methods are shown and stored.
#pragma once
#include "DesignMethod.h"
#include "StringTable.h"
#include "platform/Value.h"

namespace selvara {

// "Allowable Stress Design 2018"; empty for the code of 2009.
std::string designMethodName(const StringTable& texts, std::int32_t designMethod);

// The code with exactly this name, else 0.
std::int32_t designMethodNamed(const StringTable& texts, platform::Text name);

}  // namespace selvara
