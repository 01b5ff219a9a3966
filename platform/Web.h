// A request to a web service, its answer, and the ways in which no answer comes.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace platform {

struct WebRequest {
    std::string origin;                // scheme, host and port, nothing more: "https://example.com"
    std::string path;                  // "/api/items"
    std::vector<std::string> headers;  // "Content-Type: application/json"
    std::string body;
};

struct WebAnswer {
    int status = 0;
    std::string reason;  // "Not Found"
    std::string body;
};

enum WebErrorNumber : std::int32_t {
    errWebTimeout = -2147012894,       // 0x80072EE2
    errWebAddress = -2147012891,       // 0x80072EE5: no origin, or one that would be spoken to unprotected
    errWebUnknownHost = -2147012889,   // 0x80072EE7
    errWebNoConnection = -2147012867,  // 0x80072EFD
    errWebBrokenOff = -2147012866,     // 0x80072EFE
    errWebTooLarge = -2147012742,      // 0x80072F7A
    errWebCertificate = -2147012721,   // 0x80072F8F
};

}  // namespace platform
