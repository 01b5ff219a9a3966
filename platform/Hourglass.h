// Shows the user that the program is busy, for as long as it lives.
#pragma once
#include "Host.h"

namespace platform {

class Hourglass {
public:
    explicit Hourglass(Host& host) : host(host) { host.busy(true); }
    ~Hourglass() { host.busy(false); }
    Hourglass(const Hourglass&) = delete;
    Hourglass& operator=(const Hourglass&) = delete;

private:
    Host& host;
};

}  // namespace platform
