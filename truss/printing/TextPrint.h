// Prints a long text under its heading and the name of the project.
#pragma once
#include "platform/PrinterList.h"
#include "truss/records/JobIdentity.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Prints on the default printer. Lines of less than three characters are left out. After a failure, of which
// the user is told, nothing is printed.
void TextPrint(Services& services, platform::PrinterList& printers, const JobIdentity& identity,
               platform::Text heading, platform::Text text);

}  // namespace trelvapi
