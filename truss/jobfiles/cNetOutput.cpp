/*
 * Collects names of deleted outputs for one folder, then either deletes the matching files there
 * or lists them in the Recovery table. Neither step empties the list.
 */
#include "cNetOutput.h"

#include <algorithm>

#include "FileCopies.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

void cNetOutput::AddFileName(const OutputName& name) {
    if (std::ranges::count(FileNames, name) == 0) FileNames.push_back(name);
}

void cNetOutput::DeleteFiles() const {
    for (const Path& file : entriesOf(PathName)) {
        const auto fits = [&](const OutputName& name) { return name.fits(file.filename().native()); };
        if (std::ranges::any_of(FileNames, fits)) DeleteFileRetry(file);
    }
}

void cNetOutput::SaveList(Database& job) const {
    for (const OutputName& name : FileNames) {
        // An ending is written with a star for the reader: "_1.pdf" becomes "*_1.pdf" behind the
        // folder.
        const Path file = PathName / ((name.isEnding ? "*" : "") + name.text);
        // Each row has its own attempt, so one refused insert does not keep the others out.
        attempt([&] {
            job.run({"INSERT OR ABORT INTO Recovery (FileName, Local) VALUES (?, ?)",
                     {file.string(), LocalPath}});
        });
    }
}

void DeleteFileRetry(const Path& file) {
    std::error_code problem;
    for (int tries = 0; tries < triesToDelete && !isRealFolder(file); ++tries) {
        // A file that is already gone gives no error, so the first try ends the loop.
        fs::remove(file, problem);
        if (!problem) return;
    }
}

}  // namespace trelvapi
