// The columns that project files have gained over the years.
#pragma once
#include "platform/Database.h"

namespace selvara {

// Fills the columns that another file, from which the rows were copied, doesn't have yet.
void fillNewColumns(platform::Database& database, const platform::Database& older);

}  // namespace selvara
