/*
 * Hands out the version text that PROGRAM_VERSION holds when compiled.
 */
#include "Version.h"

namespace platform {

const char* programVersion() {
    return PROGRAM_VERSION;
}

}  // namespace platform
