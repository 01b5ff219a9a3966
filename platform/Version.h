// The version of this build, which both programs share.
#pragma once

namespace platform {

const char* programVersion();  // "7.1.20"

}  // namespace platform
