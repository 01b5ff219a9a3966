// The system's texts by number, read once from the installed file.
#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

#include "platform/Value.h"

namespace selvara {

class StringTable {
public:
    StringTable() = default;  // empty
    explicit StringTable(const platform::Path& file);

    const std::string& operator[](std::int32_t number) const;  // Error 326 when there is none

private:
    std::unordered_map<std::int32_t, std::string> texts;
};

}  // namespace selvara
