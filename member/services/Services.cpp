/*
 * Builds the shared services in the order of their declaration, as texts needs application, and
 * user needs both.
 */
#include "Services.h"

#include "platform/Files.h"

namespace selvara {

Services::Services(platform::Host& host)
    : host(host),
      application(host),
      texts(application.Path(platform::Folder::commonData) / "texts.txt"),
      user(application.Path(platform::Folder::commonData) / "Selvara", texts),
      errors(host) {}

}  // namespace selvara
