// The notes to the shop that builds a truss.
#pragma once
#include <string>

#include "Table.h"

namespace trelvapi {

struct ShopNoteLists {
    Table<std::string> ProgramNotes;  // list 1: made by the design
    Table<std::string> UserNotes;     // list 2: added by the user

    bool operator==(const ShopNoteLists&) const = default;
};

}  // namespace trelvapi
