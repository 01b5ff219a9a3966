// A folder of a test's own.
#include "TemporaryFolder.h"

#include <stdlib.h>

#include <system_error>

namespace platform {

TemporaryFolder::TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "selvara-XXXXXX";
    // mkdtemp() makes the folder and writes its name over the six X in place.
    if (!::mkdtemp(name.data())) throw std::system_error(errno, std::generic_category(), name);
    folder = name;
}

TemporaryFolder::~TemporaryFolder() {
    // Takes the error that remove_all() would otherwise throw, as a destructor must not.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

}  // namespace platform
