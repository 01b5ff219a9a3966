/*
 * Turns a lookup outside a table's bounds into errIndex; an empty table has last one below first,
 * as in "1 to 0".
 */
#include "Table.h"

#include <string>

#include "platform/Error.h"

namespace trelvapi {

void throwOutOfBounds(int index, int first, int last) {
    throw platform::Error(platform::errIndex, "Subscript out of range: " + std::to_string(index) +
                                                  " is not in " + std::to_string(first) + " to " +
                                                  std::to_string(last) + ".");
}

}  // namespace trelvapi
