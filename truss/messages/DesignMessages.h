// Lists what a designer must know of a finished design.
#pragma once
#include "MessageContext.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

// Adds every warning and caution, always in the same order. CheckChordExtensions comes first.
void BuildDesignMessages(const MessageContext& context, const MessageLists& lists);

// Whether some chord ends too soon after its last pin, which is one of the warnings and makes the design
// invalid.
bool hasShortCutoff(const MessageContext& context);

enum class Summary { insert, replace };  // the second takes the place of one that is there

// Puts the numbers of warnings, cautions and shop notes at the head of the overloaded members.
void AddMessageSummary(Services& services, const MessageLists& lists, const ShopNoteLists& notes,
                       Summary how);

}  // namespace trelvapi
