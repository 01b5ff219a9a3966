/*
 * Lists the write time and size of the regular files directly in two data folders, and of the
 * program where a path is given.
 */
#include "InstalledState.h"

namespace trelvapi {

using namespace platform;

InstalledState installedState(const Host& host, const Path& program) {
    InstalledState files;
    // Takes the errors of the lookups: a folder that cannot be opened counts as empty.
    std::error_code missing;
    const auto add = [&](const std::filesystem::directory_entry& file) {
        if (file.is_regular_file(missing))
            files[file.path()] = {file.last_write_time(missing), file.file_size(missing)};
    };
    add(std::filesystem::directory_entry(program, missing));
    const Path data = host.folder(Folder::commonData) / "Vostrel";
    for (const Path& folder : {data, data / "Trelvapi"}) {
        for (const auto& file : std::filesystem::directory_iterator(folder, missing)) add(file);
    }
    return files;
}

}  // namespace trelvapi
