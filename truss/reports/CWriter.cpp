/*
 * Answers each request for a profile writer with an errNoComponent error.
 */
#include "CWriter.h"

#include "platform/Error.h"

namespace trelvapi {

std::unique_ptr<CWriter> builtInWriter() {
    throw platform::Error(errNoComponent, "The profile writer is not installed.", "QWProfiler.CWriter");
}

}  // namespace trelvapi
