// The link to the outside pricing server. That server's object, "OLEPontavoServer.LatticaTruss", does not
// exist on this platform, so every operation answers as it does without a connection.
#pragma once
#include <string>

#include "truss/services/Services.h"

namespace trelvapi {

class BridgeCon {
public:
    explicit BridgeCon(Services& services) : services(services) {}

    bool CreatePricingServer() { return false; }
    bool bInitializePontavoConnection();  // a failure is reported
    void ReleasePricingServer() { PricingConnected = false; }

    // Would submit the deliveries. It changes the status of no truss, and reports why.
    void SubmitDeliveries(platform::Text project, platform::Text delivery);

    // Would let the user choose a project of the server. It answers False, as when nothing was chosen.
    bool SelectProjectFromServer(std::string& number, std::string& name, std::string& location);
    bool SelectReleaseFromServer(platform::Text /*project*/, std::string& /*delivery*/,
                                 std::string& /*description*/) {
        return false;
    }
    bool SelectMemberFromServer(bool /*refresh*/, bool /*connectFirst*/, platform::Text /*project*/,
                                platform::Text /*delivery*/, std::string& /*member*/) {
        return false;
    }

    bool PricingConnected = false;  // the object was created, and has connected

private:
    Services& services;
};

}  // namespace trelvapi
