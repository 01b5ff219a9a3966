// Finds what is wrong with the lists of offered products, before they reach a user.
#pragma once
#include <string>
#include <vector>

#include "PropertyData.h"
#include "member/services/UserCodes.h"

namespace selvara {

// A sentence for each slip. Every entry has to lead to something in the product data, and all that the data
// holds has to be offered to some user.
std::vector<std::string> slipsIn(const std::string& offered, const PropertyTables& products,
                                 const UserCodes& installedUser);

}  // namespace selvara
