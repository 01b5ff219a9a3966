/*
 * Makes the picture holder when its class name is the known one, and passes requests for pictures
 * on to it. Its own failures are the wrong name and a request without a holder; both go to the
 * message service.
 */
#include "CResLoad.h"

#include "truss/reports/CWriter.h"
#include "truss/services/Services.h"

namespace trelvapi {

void CResLoad::InitializeResourceFileObject() {
    if (ClassModuleName != ZanthResources::className) {
        return report(
            {errNoComponent, "There is no picture holder " + ApplicationName + "." + ClassModuleName},
            "InitializeResourceFileObject");
    }
    // Any earlier holder is replaced by a new one.
    holder.emplace(services).Initialize(ResourceFileName);
}

std::optional<platform::Path> CResLoad::pictureGet() const {
    // A missing file is told by the holder itself, so nothing is reported here a second time.
    if (holder) return holder->LoadPictureResource(PictureID, DataType);
    report({platform::errObjectNotSet, "There is no picture holder"}, "pictureGet");
    return std::nullopt;
}

void CResLoad::report(const platform::Error& error, platform::Text routine) const {
    services.messages.ReportMessage(trappedErrorText(error, "CResLoad", routine), platform::boxCritical,
                                    {.title = productName});
}

}  // namespace trelvapi
