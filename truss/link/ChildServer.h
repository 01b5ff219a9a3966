// The design server in a process of its own, so that nothing which befalls the engine costs the client's
// work.
#pragma once
#include <memory>

#include "DesignServer.h"
#include "platform/Host.h"

namespace trelvapi {

// The number of the error when the server did not start, has ended, was silent for too long, or answered what
// is no answer. The error's source tells which. The member is as it was, and the server is gone with its
// scratch folder.
constexpr std::int32_t errServerNotAvailable = 34313;
platform::Error serverNotAvailable(std::string cause);

// Starts the program; without one, "Trelvapi" beside the client's. While it waits, the host's windows
// repaint.
std::unique_ptr<DesignServer> childServer(platform::Host& host, const platform::Path& program);
std::unique_ptr<DesignServer> childServer(platform::Host& host);

}  // namespace trelvapi
