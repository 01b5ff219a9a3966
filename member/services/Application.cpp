#include "Application.h"

#include "platform/Version.h"

namespace selvara {

const char* Application::Version() {
    return platform::programVersion();
}

}  // namespace selvara
