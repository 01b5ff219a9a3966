// The file that says which series, products and sizes each kind of user is offered.
#pragma once
#include "PropertyData.h"

namespace selvara {

// The tables of the user block that fits the codes of the user's profile.
TranslationTables readTranslationFile(std::string content, platform::Text userCode,
                                      platform::Text productCode);

}  // namespace selvara
