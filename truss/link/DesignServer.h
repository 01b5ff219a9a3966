// What designs a truss for a client: the engine itself, or the way to the process that it runs in.
#pragma once
#include <cstdint>

#include "QWBeamLink/Member.h"

namespace trelvapi {

// The bits of Settings::Action that are options, and no part of the action itself.
constexpr std::int32_t actionOptionBits = 16 | 8 | 4;

// What RunDesign answers; any other status is the number of the error that stopped the run.
constexpr std::int32_t trussDesigned = 0;      // also one that does not work: its ratio and messages say so
constexpr std::int32_t trussNotDesigned = -1;  // the messages say why

// A server takes one call at a time. No error of the engine leaves a call: only a failure of the way to it is
// thrown.
class DesignServer {
public:
    virtual ~DesignServer() = default;

    // Takes the units and the kind of application from the member's settings.
    virtual void PreInitialize(mirevo::Member& member) = 0;

    // The results and messages go to the member's first product, the ranking to the member's own output.
    virtual std::int32_t RunDesign(mirevo::Member& member) = 0;

    // Whether the next connector needs another server: this one has broken off, or has read files that have
    // changed since.
    virtual bool needsReplacing() const { return false; }
};

}  // namespace trelvapi
