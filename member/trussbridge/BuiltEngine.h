// For tests that design trusses for real: the engine's program of this build.
#pragma once
#include "member/services/Services.h"
#include "platform/Files.h"
#include "truss/link/CConnector.h"
#include "truss/link/ChildServer.h"

namespace selvara {

inline void useBuiltTrussEngine(Services& services) {
    const platform::Path program = std::filesystem::canonical("/proc/self/exe").parent_path() / "Trelvapi";
    services.trussServer = std::make_shared<trelvapi::ServerSource>(
        [&host = services.host, program] { return trelvapi::childServer(host, program); });
}

}  // namespace selvara
