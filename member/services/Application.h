// Where the program's files lie, and what it remembers for one run.
#pragma once
#include <string>
#include <utility>

#include "platform/Host.h"
#include "platform/Version.h"

namespace selvara {

class Application {
public:
    explicit Application(platform::Host& host) : host(host) {}

    static constexpr const char* ProductName = "Selvara™";
    static const char* Version() { return platform::programVersion(); }  // "7.1.20"

    // The folder for common data is the program's own one in it: data files, templates and the user profile.
    platform::Path Path(platform::Folder folder) const;

    // What the maker of the products tells wherever users meet them; it may be empty.
    std::string ProductNotice() const;

    // The hanger service's bearer token. It lives in memory only: never store, log or show it.
    const std::string& VAZ_Token() const { return token; }
    void VAZ_Token(std::string value) { token = std::move(value); }

    bool BatchPrintingInProgress = false;    // nobody is there to answer questions
    bool batchWithoutHangerService = false;  // the running batch could not reach it, and does not wait again

private:
    platform::Host& host;
    std::string token;
};

}  // namespace selvara
