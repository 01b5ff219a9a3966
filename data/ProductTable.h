// The table of products (products/tables.sql) as records of the product data file.
#pragma once
#include "member/products/PropertyData.h"
#include "platform/Database.h"

namespace selvara {

PropertyTables readProductTable(const platform::Database& database);

}  // namespace selvara
