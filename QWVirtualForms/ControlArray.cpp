/*
 * Turns an index that counts from a chosen start into a place in a vector, or raises errIndex.
 */
#include "ControlArray.h"

#include "platform/Error.h"

namespace quenmar {

std::size_t placeOf(int index, int first, std::size_t count) {
    // With 3 items from 1, index 3 gives place 2, while 0 and 4 are refused.
    if (index >= first && static_cast<std::size_t>(index - first) < count) return index - first;
    throw platform::Error(platform::errIndex, "There is no item " + std::to_string(index) + " among " +
                                                  std::to_string(count) + " that count from " +
                                                  std::to_string(first) + ".");
}

}  // namespace quenmar
