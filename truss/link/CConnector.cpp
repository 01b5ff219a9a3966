/*
 * Gives connectors the server they share, made on demand, and a connector the member it works on.
 */
#include "CConnector.h"

namespace trelvapi {

std::shared_ptr<DesignServer> ServerSource::share() const {
    std::shared_ptr<DesignServer> server = current->live.lock();
    if (!server || server->needsReplacing()) {
        // Without this a source that keeps its server would hold the old one even when make fails.
        current->kept.reset();
        server = make();
        current->live = server;
        if (lifetime == Lifetime::ofSource) current->kept = server;
    }
    return server;
}

void CConnector::CombinedEngineObject(std::shared_ptr<mirevo::Member> member) {
    QWBeamLinkObject = member ? std::move(member) : std::make_shared<mirevo::Member>();
}

}  // namespace trelvapi
