// What the user sees of an error, and what goes into the error log.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Error.h"
#include "platform/Host.h"

namespace selvara {

// How the user is told of an error is a bit of its number.
enum ErrorClass : std::int32_t {
    warningError = 0x1000,
    printoutNoteError = 0x2000,  // is not shown, but kept for the printout
    informationError = 0x4000,
    ownError = 0x8000,  // "Selvara Error", with its own text
};

class clsErrorHandle {
public:
    explicit clsErrorHandle(platform::Host& host) : host(host) {}

    // Tells the user as the error's number asks for, and logs what the program did not expect. True when the
    // error is severe.
    bool EvaluateError(const platform::Error& error);

    // Logs the error and, unless silent, shows its description.
    void logError(const platform::Error& error, bool silent);

    void LoadPrintArray(std::string note) { notes.push_back(std::move(note)); }
    const std::vector<std::string>& printNotes() const { return notes; }

private:
    platform::Host& host;
    std::vector<std::string> notes;
};

}  // namespace selvara
