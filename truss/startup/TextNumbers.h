// The texts that this folder uses.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textsOfNoProperties[] = {TextId{34506}, TextId{34507}, TextId{34508}};
constexpr TextId textsOfNoUnits[] = {TextId{31501}, TextId{31502}, TextId{31503}};

}  // namespace trelvapi
