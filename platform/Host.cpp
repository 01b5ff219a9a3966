#include "Host.h"

#include "Error.h"
#include "Web.h"

namespace platform {

WebAnswer Host::post(const WebRequest&) {
    throw Error(errWebNoConnection, "This program does not use the network.");
}

std::chrono::milliseconds Host::steadyTime() const {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch());
}

}  // namespace platform
