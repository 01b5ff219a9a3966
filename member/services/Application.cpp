/*
 * Asks the host for the program's folders and reads the notice from the common data folder, which
 * lies two levels below the one that the host names.
 */
#include "Application.h"

#include "platform/Files.h"
#include "platform/Texts.h"

namespace selvara {

platform::Path Application::Path(platform::Folder folder) const {
    const platform::Path path = host.folder(folder);
    if (folder != platform::Folder::commonData) return path;
    return path / "Vostrel" / "Selvara";
}

std::string Application::ProductNotice() const {
    const std::string lines = platform::readFile(Path(platform::Folder::commonData) / "Notice.txt");
    // "A\r\nB" becomes "A B".
    return platform::trimmed(platform::replaceAll(platform::replaceAll(lines, "\r", ""), "\n", " "));
}

}  // namespace selvara
