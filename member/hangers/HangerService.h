// The way to the hanger maker's web service. Its address, and the identifier and secret that the maker gives
// out, are the settings HANGERSERVICE, HANGERCLIENTID and HANGERCLIENTSECRET.
#pragma once
#include "CsstHgrOut.h"
#include "member/services/Services.h"

namespace selvara {

void requireHangerService(Services& services);  // Error errHangerSettings when it is not set up

// Sends one request and reads its answer. An access token is fetched when the program has none yet, and anew
// when the service refuses it, once. No error tells the secret or the token.
HangerList QueryHangers(Services& services, const std::string& body);

}  // namespace selvara
