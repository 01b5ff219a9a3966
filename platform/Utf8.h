// A character as the bytes that texts hold.
#pragma once
#include <string>

namespace platform {

std::string utf8Of(char32_t character);

}  // namespace platform
