/*
 * Packs greetings and members into frames with cereal's binary archive, and unpacks them again.
 * write() stores its values in the order given, so read() has to be handed the same types in the
 * same order. A frame passes only when its kind matches and no byte is left over.
 */
#include "Frames.h"

#include <sstream>

#include "FrameArchive.h"
#include "platform/Files.h"
#include "platform/Version.h"

namespace trelvapi {

using namespace platform;

namespace {

template <class... Values>
Frame write(std::uint32_t kind, const Values&... values) {
    std::ostringstream bytes;
    cereal::BinaryOutputArchive archive(bytes);
    archive(values...);
    return {kind, std::move(bytes).str()};
}

template <class... Values>
void read(const Frame& frame, std::uint32_t kind, Values&... values) {
    requireSound(frame.kind == kind);
    FrameArchive archive(frame.bytes);
    archive(values...);
    requireSound(archive.atEnd());
}

}  // namespace

Frame greeting(const Path& scratchFolder) {
    return write(greetingFrame, std::string(programVersion()), scratchFolder.string());
}

Path readGreeting(const Frame& frame) {
    std::string version, scratchFolder;
    read(frame, greetingFrame, version, scratchFolder);
    if (version != programVersion()) throw Error(errChannel, "The two programs are of different versions.");
    return scratchFolder;
}

Frame memberFrame(std::uint32_t kind, const mirevo::Member& member, std::int32_t status) {
    return write(kind, status, member);
}

std::int32_t readMember(const Frame& frame, std::uint32_t kind, mirevo::Member& member) {
    std::int32_t status = 0;
    mirevo::Member trial;
    // The trial takes the damage: a frame that breaks off throws here, before the caller's member
    // is touched. The second read then fills that member's own records.
    read(frame, kind, status, trial);
    read(frame, kind, status, member);
    return status;
}

}  // namespace trelvapi
