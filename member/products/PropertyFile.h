// The file of all products: a header, tables of fixed records, and their names.
#pragma once
#include "PropertyData.h"

namespace selvara {

// A file that is cut short or damaged.
constexpr std::int32_t errPropertyFile = 34672;

// The products of all code families. Error errPropertyFile.
PropertyTables readPropertyFile(platform::Text content);
std::string writePropertyFile(PropertyTables tables);

// The products of one code family, "ICBO" or "NBC", numbered anew.
PropertyTables productsOfFamily(const PropertyTables& all, platform::Text family);

// Sets the links from each physical product to the next series, category, product and grade of its family.
void linkProducts(PropertyTables& tables);

}  // namespace selvara
