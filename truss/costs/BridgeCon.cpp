/*
 * Answers the pricing calls without a server, with a message or with empty results.
 */
#include "BridgeCon.h"

#include "TextNumbers.h"

namespace trelvapi {

using namespace platform;

bool BridgeCon::bInitializePontavoConnection() {
    services.messages.ReportMessage("The pricing connection was not successful.", boxExclamation);
    return false;
}

void BridgeCon::SubmitDeliveries(Text, Text) {
    services.messages.ReportMessage(services.texts.caption(textPricingNotConnected), boxExclamation);
}

bool BridgeCon::SelectProjectFromServer(std::string& number, std::string& name, std::string& location) {
    // The caller's strings are emptied although the answer is false, so what they held before is
    // lost.
    number = name = location = "";
    return false;
}

}  // namespace trelvapi
