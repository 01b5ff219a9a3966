// A client's hold on the design server.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "DesignServer.h"

namespace trelvapi {

// Where connectors get their server. A copy is the same source, and holds no server alive.
class ServerSource {
public:
    using Maker = std::function<std::unique_ptr<DesignServer>()>;

    explicit ServerSource(Maker maker) : make(std::move(maker)) {}

    // The server that the live connectors share; a new one when there is none, or when theirs has broken off.
    std::shared_ptr<DesignServer> share() const;

private:
    Maker make;
    std::shared_ptr<std::weak_ptr<DesignServer>> live = std::make_shared<std::weak_ptr<DesignServer>>();
};

// A connector holds the client's member and passes its calls on. The server ends with the last of its
// connectors.
class CConnector {
public:
    explicit CConnector(const ServerSource& source) : server(source.share()) {}

    // Gives the connector its member. Without one it works on an empty member of its own.
    void CombinedEngineObject(std::shared_ptr<mirevo::Member> member);

    void PreInitialize() { server->PreInitialize(*QWBeamLinkObject); }
    std::int32_t RunDesign() { return server->RunDesign(*QWBeamLinkObject); }

    // Old clients call these two, which have never done more.
    std::string TEST_OUTPUT() const { return {}; }
    void TEST_PRINT() const {}

private:
    std::shared_ptr<DesignServer> server;
    std::shared_ptr<mirevo::Member> QWBeamLinkObject = std::make_shared<mirevo::Member>();
};

}  // namespace trelvapi
