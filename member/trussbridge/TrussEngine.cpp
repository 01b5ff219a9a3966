/*
 * Gives the services a server source that makes child servers on their host, which must outlive
 * that source.
 */
#include "TrussEngine.h"

#include "truss/link/CConnector.h"
#include "truss/link/ChildServer.h"

namespace selvara {

void useTrussEngine(Services& services) {
    platform::Host& host = services.host;
    services.trussServer = std::make_shared<trelvapi::ServerSource>(
        [&host] { return trelvapi::childServer(host); }, trelvapi::ServerSource::Lifetime::ofSource);
}

}  // namespace selvara
