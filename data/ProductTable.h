// The table of products (products/tables.sql) as records of the product data file.
#pragma once
#include "Database.h"
#include "PropertyData.h"

namespace selvara {

PropertyTables readProductTable(const platform::Database& database);

}  // namespace selvara
