// Shop notes and user information are each stored as one text, with "|" between their lines.
#pragma once
#include <string>

#include "platform/Texts.h"

namespace trelvapi {

constexpr char fieldSeparator[] = "|";

// The line with blanks in place of the separator and of line breaks.
inline std::string asOneField(platform::Text line) {
    std::string field(line);
    for (const platform::Text end : {fieldSeparator, "\r\n", "\r", "\n"})
        field = platform::replaceAll(field, end, " ");
    return field;
}

}  // namespace trelvapi
