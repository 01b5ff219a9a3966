// For tests: stands in for the hanger maker's web service. Its hangers are invented, not for construction.
#pragma once
#include "member/hangers/CsstHgrOut.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

constexpr const char* sampleIdentifier = "sample0001";
constexpr const char* sampleSecret = "0123456789abcdef0123456789abcdef";

// The models are HX-1 to HX-5, LSSR-1, WP-1 and DGT-1.
HangerList sampleHangers();

// The service's JSON text for these hangers.
std::string answerWith(const HangerList& hangers, int status = 0);

// Gives the token "t-1" for the sample identifier and secret, and for that token the hangers that carry the
// loads of the request.
platform::WebAnswer sampleAnswer(const platform::WebRequest& request,
                                 const HangerList& hangers = sampleHangers());

// Gives the host the three settings, and lets the sample service answer its requests.
void useSampleService(platform::ScriptedHost& host, HangerList hangers = sampleHangers());

}  // namespace selvara
