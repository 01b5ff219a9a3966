// What the lists of one kind of user offer. The entries of each list are separated by "|".
#pragma once
#include "PropertyData.h"

namespace selvara {

std::string seriesList(const TranslationTables& lists);
// Without a line of its own, a category or item has the list of the first one.
std::string productList(const TranslationTables& lists, platform::Text category);
std::string widthList(const TranslationTables& lists, platform::Text category, platform::Text item);
std::string depthList(const TranslationTables& lists, platform::Text category, platform::Text item);

bool isBeam(const TranslationTables& lists, platform::Text category);

}  // namespace selvara
