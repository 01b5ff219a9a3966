// Fetches detail pictures from the holder that has them.
#pragma once
#include <optional>
#include <string>

#include "truss/drawing/ZanthResources.h"

namespace trelvapi {

// A failure is reported, and leaves no holder or no picture.
class CResLoad {
public:
    explicit CResLoad(Services& services) : services(services) {}

    // These name the holder. The program knows one class, and loads none from elsewhere.
    std::string ResourceFileName, ApplicationName, ClassModuleName;
    void InitializeResourceFileObject();
    void DestroyResourceFileObject() { holder.reset(); }  // these two are there for clients
    std::string GetResourceFileName() const { return {}; }

    // The picture
    int PictureID = 0;
    std::string DataType;
    std::optional<platform::Path> pictureGet() const;

private:
    void report(const platform::Error& error, platform::Text routine) const;

    Services& services;
    std::optional<ZanthResources> holder;
};

}  // namespace trelvapi
