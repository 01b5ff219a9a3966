// The texts that this folder uses.
#pragma once
#include "TextId.h"

namespace trelvapi {

constexpr TextId textsOfNoProperties[] = {TextId{34506}, TextId{34507}, TextId{34508}};
constexpr TextId textsOfNoUnits[] = {TextId{31501}, TextId{31502}, TextId{31503}};

// By output type
constexpr TextId textsOfOutputTypes[] = {TextId{21033}, TextId{21034}, TextId{21036}, TextId{21037},
                                         TextId{21038}, TextId{21044}, TextId{21045}, TextId{21043}};

}  // namespace trelvapi
