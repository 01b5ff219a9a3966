// A full disk for tests.
#pragma once
#include <sys/resource.h>

#include <csignal>

namespace platform {

// Lets no file grow beyond a size, as a full disk does.
class SmallDisk {
public:
    explicit SmallDisk(rlim_t size) : handler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit small = {size, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    ~SmallDisk() {
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handler);
    }

private:
    void (*handler)(int);
    rlimit before;
};

}  // namespace platform
