// Tables whose entries count from 1.
#pragma once
#include <string>

#include "platform/Error.h"

namespace selvara {

// Returns a reference with the constness of the table. Number 0 is refused before the subtraction,
// which would otherwise wrap around.
template <class Table>
auto& entryOf(Table& table, int number) {
    if (number < 1 || number > static_cast<int>(table.size()))
        throw platform::Error(platform::errIndex, "There is no entry " + std::to_string(number) + ".");
    return table[static_cast<std::size_t>(number) - 1];
}

}  // namespace selvara
