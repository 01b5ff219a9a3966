/*
 * Decides from an error's number whether the user sees a box, whether the log gets an entry, and
 * whether the caller is told that the error is severe. A class bit in the number settles this at
 * once; other numbers are looked up in a table of known faults, and those not found there are
 * logged and shown with their own text.
 */
#include "clsErrorHandle.h"

#include <algorithm>

#include "modTools.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr const char* errorTitle = "Selvara Error";

// Errors of the platform that mean a fault in the program, with the word that the user is told.
struct Fault {
    std::int32_t number;
    const char* word;
    bool logged;
};
constexpr Fault faults[] = {
    // clang-format off
    {5,     "loading", true },
    {9,     "loading", true },
    {11,    "loading", true },
    {94,    "loading", true },
    {381,   "loading", true },
    {6,     "system",  true },
    {7,     "system",  true },
    {28,    "system",  true },
    {91,    "system",  true },
    {440,   "system",  true },
    {31001, "system",  true },
    {13,    "input",   true },
    {482,   "printer", false},
    // clang-format on
};

}  // namespace

bool clsErrorHandle::EvaluateError(const platform::Error& error) {
    // The four bits are compared together, so a class applies when its bit stands alone. 34640 is
    // 0x8750 and gives ownError; 0x9001 has two bits, matches no case and goes on to the table.
    switch (error.number & 0xF000) {
        case warningError:
            host.ask(error.what(), platform::boxExclamation, "Selvara Warning");
            return false;
        case printoutNoteError:
            LoadPrintArray("Error # " + std::to_string(error.number) + "--" + error.what());
            return false;
        case informationError:
            host.ask(error.what(), platform::boxInformation);
            return false;
        case ownError:
            host.ask(error.what(), platform::boxCritical, errorTitle);
            return true;
    }
    const auto fault = std::find_if(std::begin(faults), std::end(faults),
                                    [&](const Fault& fault) { return fault.number == error.number; });
    if (fault == std::end(faults)) {
        // Not silent, as no box has been shown yet. Though logged, such an error does not count as
        // severe.
        logError(error, false);
        return false;
    }
    host.ask(
        platform::replaceAll("Selvara has encountered an undefined ? error. Please contact Selvara technical "
                             "support if the problem persists.",
                             "?", fault->word),
        platform::boxCritical, errorTitle);
    // Silent, because the user has just seen the box above.
    if (fault->logged) logError(error, true);
    return true;
}

void clsErrorHandle::logError(const platform::Error& error, bool silent) {
    // LogError puts the description right behind "Description:", so the blank added here separates
    // them. The entry is written before the box opens.
    LogError(host, {error.number, std::string(" ") + error.what(), error.source});
    if (!silent) host.ask(error.what(), platform::boxCritical, errorTitle);
}

}  // namespace selvara
