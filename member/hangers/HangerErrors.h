// How a hanger query fails. Besides these it may with an error of Web.h, and with a status of the service as
// its number.
#pragma once
#include "platform/Error.h"

namespace selvara {

enum HangerErrorNumber : std::int32_t {
    errHangerRefused = platform::errObjectBase + 516,  // the service has no hangers for such a request
    errHangerSettings = platform::errObjectBase + 517,
    errHangerAnswer = platform::errObjectBase + 518,  // too large, too deep, or without a token
};

constexpr const char* webStatusSource = "API Call";  // of an error whose number is a status

// No answer came, and none is to be expected for the next request.
bool isConnectionFailure(const platform::Error& error);

}  // namespace selvara
