// The copies in which the record of a member and the header of a project are held. Clients name them by
// number.
#pragma once
#include <cstdint>

namespace selvara {

enum RecordCopy : std::int32_t {
    currentCopy = -1,  // stands for the working copy
    workingCopy = 1,
    savedCopy,     // what the project file holds
    bookmarkCopy,  // where a refused entry goes back to
};
constexpr RecordCopy allCopies[] = {workingCopy, savedCopy, bookmarkCopy};

}  // namespace selvara
