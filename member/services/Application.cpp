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
    return platform::trimmed(platform::readFile(Path(platform::Folder::commonData) / "Notice.txt"));
}

}  // namespace selvara
