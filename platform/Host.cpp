/*
 * Answers for a host that brings none of its own: no file chosen, an Error for the network, and
 * the system's steady clock.
 */
#include "Host.h"

#include <chrono>

#include "Error.h"
#include "Files.h"
#include "Web.h"

namespace platform {

Path Host::chooseFile(const FileRequest&) {
    return {};
}

WebAnswer Host::post(const WebRequest&) {
    throw Error(errWebNoConnection, "This program does not use the network.");
}

double Host::steadyTime() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace platform
