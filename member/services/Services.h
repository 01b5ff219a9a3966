// What the member program has once: main() or a test makes it and hands it to everything else.
#pragma once
#include <memory>

#include "Application.h"
#include "StringTable.h"
#include "clsErrorHandle.h"
#include "clsUser.h"
#include "platform/Host.h"

namespace trelvapi {
class ServerSource;
}

namespace selvara {

struct Services {
    // Reads the installed texts and the user profile, and throws when one is missing.
    explicit Services(platform::Host& host);

    platform::Host& host;
    Application application;
    StringTable texts;
    clsUser user;
    clsErrorHandle errors;
    std::shared_ptr<const trelvapi::ServerSource> trussServer;  // without one no open-web truss is designed
};

}  // namespace selvara
