#include "Application.h"

#include "Version.h"

namespace selvara {

const char* Application::Version() {
    return platform::programVersion();
}

}  // namespace selvara
