// The two lists of a truss's shop notes, which the job file keeps as one text: "1|a|1|b|2|c|".
#pragma once
#include <string>

#include "JobFile.h"
#include "truss/records/ShopNoteLists.h"

namespace trelvapi {

std::string JoinShopNotes(const ShopNoteLists& notes);  // a "|" in a note becomes a blank
ShopNoteLists SplitShopNotes(platform::Text text);

void SaveShopNotes(JobFile& job, int member, const std::string& text);
std::string ReadShopNotes(const JobFile& job, int member);  // empty when none were saved

}  // namespace trelvapi
