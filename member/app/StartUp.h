// How the program begins: what its command line asks for, and the project file that it opens.
#pragma once
#include "clsArdeno.h"

namespace selvara {

// "/t" ends the program at once, before any window.
bool endsAtOnce(platform::Text commandLine);

// Tells a second start that the program runs already, and how to open there what this start was asked for.
std::string secondStartMessage(const platform::Host& host);

platform::Path ownFolder(const platform::Host& host);  // the program's, in the user's documents
platform::Path templateFile(const Services& services);
// The new file is a copy of the template, with the building code for new projects, and replaces whatever is
// there. Error 53 without a template.
void makeProjectFile(const platform::Path& file, const Services& services, const clsProperties& properties);
// The installed sample project is never opened itself: the answer is the user's own copy of it, which is made
// once. Any other file is its own answer.
platform::Path inPlaceOfSample(const platform::Path& file, const Services& services);

// The project file to open: the one on the command line, else the last one, else the user's own.
// That one is made when it is missing, and the user told when it takes the place of one that was asked for.
// The answer is empty when the file is read-only: the program then starts without a project, and says why if
// that file was asked for.
platform::Path startFile(const Services& services, const clsProperties& properties);

// Keeps in mind that this file holds work which was not saved when a session ended. Its name is told at each
// start until it was opened, and before a project opens, as it may be that one.
void rememberKeptWork(const platform::Path& file, platform::Host& host);
void forgetKeptWork(const platform::Path& opened, platform::Host& host);
void tellOfKeptWork(platform::Host& host);

// Runs what opens it, and answers as that does. The user is told of an error, and the program starts without
// a project.
bool openAtStart(const platform::Path& file, platform::Host& host, const std::function<bool()>& open);

}  // namespace selvara
