// What a client and its server say to each other. Each frame of the client gets one of the same kind back;
// signs of life may come before it.
#pragma once
#include "QWBeamLink/Member.h"
#include "platform/Channel.h"
#include "platform/Value.h"

namespace trelvapi {

enum FrameKind : std::uint32_t {
    greetingFrame = 1,  // the first
    preInitializeFrame = 2,
    runDesignFrame = 3,
    signOfLifeFrame = 4,  // empty
};

// Reading a frame that is damaged, of another kind or from another version throws.

platform::Frame greeting(const platform::Path& scratchFolder);
platform::Path readGreeting(const platform::Frame& frame);

// The frame of a call, or of its answer. Error 91 for a member that lacks its settings or a record.
platform::Frame memberFrame(std::uint32_t kind, const mirevo::Member& member, std::int32_t status = 0);

// Reads the member, and answers the status. Only a frame that is whole changes the member.
std::int32_t readMember(const platform::Frame& frame, std::uint32_t kind, mirevo::Member& member);

}  // namespace trelvapi
