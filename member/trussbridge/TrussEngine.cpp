#include "TrussEngine.h"

#include "CConnector.h"
#include "ChildServer.h"

namespace selvara {

void useTrussEngine(Services& services) {
    platform::Host& host = services.host;
    services.trussServer =
        std::make_shared<trelvapi::ServerSource>([&host] { return trelvapi::childServer(host); });
}

}  // namespace selvara
