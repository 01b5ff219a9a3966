// The dialogs for project files. Each answers a path, or none when the user cancels; a failure is thrown.
#pragma once
#include "member/products/clsProperties.h"

namespace selvara {

class clsfArdeno {
public:
    clsfArdeno(Services& services, clsProperties& properties) : services(services), properties(properties) {}

    // The project file to open, or the name of the one to make, which may replace another. Of a file of the
    // old format a current one is made, which the user then opens by its name.
    platform::Path OpenDatabase(bool isNew);
    platform::Path SaveAs(const platform::Path& openFile);  // only asks for the name, beside the open file
    platform::Path CompactFile();  // the compacted file, if the user wants to open it

    platform::Path InitialFolder() const;

private:
    platform::Path choose(platform::FileRequest request);
    platform::Path newFile();
    platform::Path existingFile();

    Services& services;
    clsProperties& properties;
};

}  // namespace selvara
