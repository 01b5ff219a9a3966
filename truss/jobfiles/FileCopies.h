// Handling the files and folders of a job so that none is lost, and no link leads the work elsewhere.
#pragma once
#include <vector>

#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Host.h"

namespace trelvapi {

constexpr int triesToDelete = 10;
constexpr char checkedOutEnding[] = ".bak";  // behind the name of the server's file

bool isInUse(const platform::Error& error);  // others have the file open

// Tries a step that the work can also go on without. Answers False when it has failed.
bool attempt(const std::function<void()>& step);

bool isSafeName(platform::Text name);  // of one file or folder: it cannot lead elsewhere

// Whether the file or the folder is there by itself: a link counts as neither.
bool isRealFile(const platform::Path& file);
bool isRealFolder(const platform::Path& folder);

std::vector<platform::Path> entriesOf(const platform::Path& folder);  // as far as it can be read
bool FolderTreeIsEmpty(const platform::Path& folder);

// The name of the folder that holds a job's outputs: "12345" for "12345_PN.JOB".
std::string outputFolderName(platform::Path jobFileName);

// The first name that is not taken of "12345_PN1.JOB", "12345_PN2.JOB" and so on, with the ending behind it.
platform::Path freeNumberedName(const platform::Path& file, platform::Text ending = {});

// Does the step, and while another program keeps it from its file, waits and tries again for up to a minute.
void patiently(platform::Host& host, const std::function<void()>& step);

// Sets a file aside under its first free numbered name.
void SetAsideCopy(platform::Host& host, const platform::Path& file);
// Keeps a copy of what the server has, as "12345_PN.JOB.returned7". Only the newest three of these stay.
void keepReturnedCopy(platform::Host& host, const platform::Path& file);

// Whether the times agree within 2 s: some network drives store no finer ones.
bool isSameTime(std::filesystem::file_time_type one, std::filesystem::file_time_type other);
bool isSameCopy(const platform::Path& one, const platform::Path& other);  // by time and size

// Copies everything in the folder over what the other one holds. Each file is replaced as a whole.
void copyFolder(const platform::Path& from, const platform::Path& to);

}  // namespace trelvapi
