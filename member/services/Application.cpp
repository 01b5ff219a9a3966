#include "Application.h"

#include "platform/Files.h"

namespace selvara {

platform::Path Application::Path(platform::Folder folder) const {
    const platform::Path path = host.folder(folder);
    if (folder != platform::Folder::commonData) return path;
    return path / "Vostrel" / "Selvara";
}

}  // namespace selvara
