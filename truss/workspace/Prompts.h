// What a window says to the person in front of it. Unlike a message of the engine, none of it is filed.
#pragma once
#include <functional>

#include "truss/services/Services.h"

namespace trelvapi {

// Shows a message box, and answers its button.
int prompt(Services& services, platform::Text text, int style = platform::boxInformation,
           platform::Text title = productName);
int prompt(Services& services, TextId text, int style = platform::boxInformation);

// Says why something is refused, and answers False: `return refuse(services, textNoName);`
bool refuse(Services& services, platform::Text why, int style = platform::boxCritical);
bool refuse(Services& services, TextId why, int style = platform::boxCritical);

// Names a typed text that stands for nothing, and answers False.
bool refuseLength(Services& services, platform::Text typed);
bool refuseTyped(Services& services, platform::Text typed, TextId isNoSuchValue);

// Runs the steps of an entry or a command. An error ends them: it is told, unless that has been done where it
// arose, and the answer is False.
bool succeeds(Services& services, const std::function<void()>& steps);

}  // namespace trelvapi
