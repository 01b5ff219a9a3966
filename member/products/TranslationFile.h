// The file that says which series, products and sizes each kind of user is offered.
#pragma once
#include "PropertyData.h"
#include "member/services/UserCodes.h"

namespace selvara {

// Whom each block is for: it names a part of the code of its users.
std::vector<UserCodes> readBlocks(std::string content);
bool isFor(const UserCodes& block, const UserCodes& user);

// The tables of the blocks that are for this user.
TranslationTables readTranslationFile(std::string content, const UserCodes& user);

}  // namespace selvara
