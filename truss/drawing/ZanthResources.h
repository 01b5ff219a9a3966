// The program's own holder of detail pictures. It has one, and answers that whatever is asked for.
#pragma once
#include <optional>
#include <string>

#include "platform/Error.h"
#include "platform/Files.h"

namespace trelvapi {

struct Services;

class ZanthResources {
public:
    static constexpr char className[] = "ZanthResources";

    explicit ZanthResources(const Services& services) : services(services) {}

    void Initialize(platform::Text /*resourceFileName*/) {}  // the one picture needs no such file

    // A failure is shown in a message box of its own, and leaves no picture.
    std::optional<platform::Path> LoadPictureResource(int pictureID, platform::Text dataType) const;

private:
    const Services& services;
};

// The text that the holder and its loader have for an error.
std::string trappedErrorText(const platform::Error& error, platform::Text module, platform::Text routine);

}  // namespace trelvapi
