// The texts that this folder uses.
#pragma once
#include "TextId.h"

namespace trelvapi {

constexpr TextId textNoSuchList{25091};
// sGetTableText adds the table's name and the code behind it.
constexpr TextId textNotInTable{30001};
// missingText adds the number, and has words of its own if this is missing too.
constexpr TextId textNotFound{30043};
constexpr TextId textEntryWithoutFields{30045};
constexpr TextId textEmptyListTable{30046};

constexpr TextId textUnexpectedError{50520};
constexpr TextId textsAfterUnexpectedError[] = {TextId{50521}, TextId{50522}, TextId{50523}};
constexpr TextId textEngineError{50524};

}  // namespace trelvapi
