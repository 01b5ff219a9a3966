#include "Application.h"

namespace selvara {

const char* Application::Version() {
    return SELVARA_VERSION;
}

}  // namespace selvara
