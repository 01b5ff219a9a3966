// Reads what the hanger service answers: by the places of its values, never by their names.
#pragma once
#include "CsstHgrOut.h"
#include "platform/Value.h"

namespace selvara {

// The hangers in the service's order. One value that is missing or of another kind fails the whole answer,
// and so does a refusal of the request.
HangerList readHangers(platform::Text answer);

// The token is never empty, and fit for a header line.
std::string readToken(platform::Text answer);

// A text of the service, fit to be shown.
std::string withoutControlCharacters(platform::Text text);

}  // namespace selvara
