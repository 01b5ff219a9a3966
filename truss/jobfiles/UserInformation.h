// Who made a design: seven short lines for the head of its outputs. They are stored as one text with "|"
// between them, once for the program in the defaults database and once for each truss in its job file.
#pragma once
#include <string>

#include "JobFile.h"
#include "truss/records/Table.h"
#include "truss/services/Services.h"

namespace trelvapi {

using UserInformationLines = FixedTable<std::string, 1, 7>;  // a client gives the name and the telephone

std::string JoinUserInformation(const UserInformationLines& lines);  // "|" and line breaks become blanks
UserInformationLines SplitUserInformation(platform::Text text);      // the first seven fields

// The text for a box: the lines that are not empty, each but the seventh with a line break.
std::string UserInformationText(const UserInformationLines& lines);

// The first text is the program's, the second that of a truss; each is empty when none was stored.
std::string ReadUserInformation(Services& services);
std::string ReadUserInformation(const JobFile& job, int member);

void WriteUserInformation(Services& services, const std::string& text);
void WriteUserInformation(JobFile& job, int member, const std::string& text);

void SaveMemberUserInformation(JobFile& job, int member, const UserInformationLines& lines);

}  // namespace trelvapi
