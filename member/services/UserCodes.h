// The codes by which the product lists tell users apart.
#pragma once
#include <string>
#include <vector>

namespace selvara {

struct UserCodes {
    std::string UserCode, ProductCode;
    bool operator==(const UserCodes&) const = default;
};

std::vector<UserCodes> allUserCodes();  // of every profile that can be installed

}  // namespace selvara
