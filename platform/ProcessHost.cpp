/*
 * A host for programs that run without windows. Questions are printed to standard output together
 * with the answer that answerAlone() picks, so nothing waits for a user. Folders, time and user
 * name come from the system, and settings are refused.
 */
#include "ProcessHost.h"

#include <pwd.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <iostream>

#include "Error.h"
#include "Files.h"
#include "TemporaryFolder.h"
#include "Texts.h"

namespace platform {
namespace {

struct Answer {
    int number;
    const char* caption;
};

// What a question gets when nobody is there. "Retry" would ask again for ever.
Answer answerAlone(int style) {
    const bool second = style & boxSecondIsDefault;
    // The lowest four bits hold the buttons; icons begin at 16. A style of 4 + 32 + 256 leaves 4,
    // and its second button gives "No".
    switch (style & 15) {
        case boxOKCancel:
            return second ? Answer{answerCancel, "Cancel"} : Answer{answerOK, "OK"};
        case boxYesNo:
        case boxYesNoCancel:
            return second ? Answer{answerNo, "No"} : Answer{answerYes, "Yes"};
        case boxRetryCancel:
            return {answerCancel, "Cancel"};
        default:
            // With a single button there is no choice to report, so ask() prints the text alone.
            return {answerOK, ""};
    }
}

}  // namespace

std::string printable(Text text, Text wanted) {
    std::string kept;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        // A blank stands in behind the last byte, so that nothing is read past the end.
        const auto next = static_cast<unsigned char>(i + 1 < text.size() ? text[i + 1] : ' ');
        const bool isLong = byte == 0xC2 && next >= 0x80 && next < 0xA0;  // a control character of two bytes
        const bool isControl = isLong || byte < ' ' || byte == 0x7F;
        if (!isControl || wanted.find(text[i]) != Text::npos) kept += text[i];
        // Skips the second byte too, which would otherwise remain as a stray half of a character.
        i += isLong;
    }
    return kept;
}

// Begins behind the program's own name.
ProcessHost::ProcessHost(int argc, char** argv) : arguments(join({argv + 1, argv + argc}, " ")) {}

int ProcessHost::ask(Text text, int style, Text) {
    const Answer answer = answerAlone(style);
    std::cout << printable(text, "\n\t") << (*answer.caption ? " " : "") << answer.caption << std::endl;
    return answer.number;
}

void ProcessHost::setSetting(Text, Text) {
    throw Error(errPermissionDenied, "This program keeps no settings.");
}

Path ProcessHost::folder(Folder which) const {
    switch (which) {
        case Folder::documents:
            return std::getenv("HOME") ? std::getenv("HOME") : "";
        case Folder::commonData:
            return installedData();
        case Folder::temporary:
            return folderOfTemporaryFiles();
        case Folder::program:
            return std::filesystem::read_symlink("/proc/self/exe").parent_path();
    }
    return {};
}

Date ProcessHost::now() const {
    using namespace std::chrono;
    const system_clock::time_point now = system_clock::now();
    const std::time_t whole = system_clock::to_time_t(now);
    std::tm local{};
    ::localtime_r(&whole, &local);
    // Days since 30 December 1899, after moving the time by the local distance from UTC in
    // seconds. Noon on 1 January 1970 gives 25569.5.
    const auto sinceDayZero = now + seconds(local.tm_gmtoff) - sys_days(1899y / December / 30);
    return {duration<double, days::period>(sinceDayZero).count()};
}

bool ProcessHost::wasUpdated() const {
    std::error_code ignored;  // the link then names a file "(deleted)"
    // When the file was replaced, the link's text names no existing file.
    return !std::filesystem::exists(std::filesystem::read_symlink("/proc/self/exe"), ignored);
}

std::string ProcessHost::userName() const {
    passwd entry;
    passwd* user = nullptr;
    // The fields of the entry point into this buffer, so the name must be copied before it goes.
    char texts[1 << 16];  // of the entry
    ::getpwuid_r(::getuid(), &entry, texts, sizeof texts, &user);
    // A user without an entry is named by number.
    return user ? user->pw_name : std::to_string(::getuid());
}

}  // namespace platform
