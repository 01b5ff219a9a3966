// How the server turns a member down, and words its own messages.
#pragma once
#include <optional>
#include <string>

#include "truss/records/Enums.h"
#include "truss/services/Services.h"

namespace trelvapi {

// This is thrown to end a design pass. The reason has been filed, and ShuttingDown is set.
struct Refused {};

// What takes the place of the words in angle brackets.
struct Wording {
    std::string Value = {}, Limit = {}, Series = {};
    std::optional<End> end = {};
};

// Files one of the server's texts, with its number as the message id.
void fileText(Services& services, TextId text, const Wording& wording = {});

// Refuses the truss with "This truss cannot be designed: ...".
[[noreturn]] void refuse(Services& services, TextId reason, const Wording& wording = {});

// Ends the pass with a message that is complete, or after one that has been filed.
[[noreturn]] void stop(Services& services, const MessageText& message);
[[noreturn]] void stop(Services& services);

}  // namespace trelvapi
