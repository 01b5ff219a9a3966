// Reads a JSON text. Besides the standard it takes hexadecimal numbers, "\xNN" in strings, and the three
// literals in any letter case.
#pragma once
#include <string>
#include <variant>
#include <vector>

#include "platform/Value.h"

namespace selvara {

struct JsonValue;
using JsonList = std::vector<JsonValue>;  // an array, or the values of an object in the order of the text

// The first alternative is no value at all. Texts are UTF-8.
struct JsonValue : std::variant<std::monostate, platform::Null, bool, double, std::string, JsonList> {
    using variant::variant;
};

enum class JsonMode {
    lenient,  // also comments, and a comma behind the last item
    strict,
};

// Positions count 16-bit characters, from 1.
struct JsonResult {
    // There is no value after a failure, but for a whole one that something follows, and a lone string
    // without its end.
    JsonValue value;
    std::string message;           // of the failure
    std::size_t lastPosition = 0;  // where the value ended, or the failure stopped the reading
    bool tooDeep = false;          // it failed for more than 64 lists inside each other

    bool ok() const { return message.empty(); }
};

JsonResult JsonParse(platform::Text text, JsonMode mode = JsonMode::lenient);

}  // namespace selvara
