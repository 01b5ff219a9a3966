// What stands in the place of a hanger's name while there is none.
#pragma once
#include <string_view>

namespace selvara {

constexpr const char* noneFound = "None Found";        // the service offers none
constexpr const char* noneSelected = "None Selected";  // of those that it offers
constexpr const char* notChecked = "Not Checked";      // there is no list; stands on sheets only

constexpr bool namesHanger(std::string_view name) {
    return !name.empty() && name != noneFound && name != noneSelected && name != notChecked;
}

}  // namespace selvara
