// How the program begins: what its command line asks for, and the project file that it opens.
#pragma once
#include "clsArdeno.h"

namespace selvara {

// "/t" ends the program at once, before any window.
bool endsAtOnce(platform::Text commandLine);

// The project file to open: the one behind "/f:" on the command line, else the last one, else the user's own.
// That one is made from the template when it is missing, with the building code for new projects; Error 53
// without a template. The answer is empty when the file is read-only: the program then starts without a
// project.
platform::Path startFile(const Services& services, const clsProperties& properties);

// Opens it. The user is told when that fails, and the program starts without a project.
bool openAtStart(clsArdeno& document, const platform::Path& file, platform::Host& host);

}  // namespace selvara
