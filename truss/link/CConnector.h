// A client's hold on the design server.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "DesignServer.h"

namespace trelvapi {

// Where connectors get their server. A copy is the same source.
class ServerSource {
public:
    using Maker = std::function<std::unique_ptr<DesignServer>()>;

    enum class Lifetime { ofConnectors, ofSource };

    explicit ServerSource(Maker maker, Lifetime lifetime = Lifetime::ofConnectors)
        : make(std::move(maker)), lifetime(lifetime) {}

    // The server that the live connectors share; a new one when there is none, or when it needs replacing.
    std::shared_ptr<DesignServer> share() const;

private:
    struct Current {
        std::weak_ptr<DesignServer> live;
        std::shared_ptr<DesignServer> kept;  // also without a connector
    };

    Maker make;
    Lifetime lifetime;
    std::shared_ptr<Current> current = std::make_shared<Current>();
};

// A connector holds the client's member and passes its calls on. The server ends with the last of its
// connectors, unless its source keeps it.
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
