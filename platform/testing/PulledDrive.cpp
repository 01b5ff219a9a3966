#include "PulledDrive.h"

#include <cstdarg>

namespace platform {
namespace {

const SilentDrive* silent = nullptr;

}  // namespace

SilentDrive::SilentDrive(const Path& file, int answer) : file(file), answer(answer) {
    silent = this;
}

SilentDrive::~SilentDrive() {
    silent = nullptr;
}

}  // namespace platform

// Takes the place of the system's own in the programs of tests.
int open(const char* path, int flags, ...) {
    using platform::silent;
    if (silent && silent->file == path) {
        errno = silent->answer;
        return -1;
    }
    va_list rest;
    va_start(rest, flags);
    const auto rights = va_arg(rest, mode_t);  // only given, and only used, when a file is made
    va_end(rest);
    return ::openat(AT_FDCWD, path, flags, rights);
}
