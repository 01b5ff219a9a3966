// What calculations and records need of a user, the settings, the folders, the clock and the network. A
// program with windows answers for real; tests pass a scripted version.
#pragma once
#include <cstdint>
#include <optional>

#include "Value.h"

namespace platform {

// A message box is its buttons plus an icon, plus the default button.
enum BoxStyle : int {
    boxOK = 0,
    boxOKCancel = 1,
    boxYesNoCancel = 3,
    boxYesNo = 4,
    boxRetryCancel = 5,
    boxCritical = 16,
    boxQuestion = 32,
    boxExclamation = 48,
    boxInformation = 64,
    boxSecondIsDefault = 256,
};
enum BoxAnswer : int { answerOK = 1, answerCancel = 2, answerRetry = 4, answerYes = 6, answerNo = 7 };

enum class Folder {
    documents,   // the user's own documents
    commonData,  // installed data that the programs also write to
    temporary,
    program,  // where the program file lies
};

// What a folder lies on.
struct Drive {
    enum Kind { fixed, removable, network };
    Kind kind = fixed;
    std::uintmax_t freeBytes = UINTMAX_MAX;  // for this user
};

struct FileRequest;
struct WebRequest;  // both in Web.h
struct WebAnswer;

class Host {
public:
    virtual ~Host() = default;

    // Shows plain text and waits for the answer. Without a title the program's name stands there.
    virtual int ask(Text text, int style = boxOK, Text title = {}) = 0;
    // These two answer nothing for Cancel, and where there is nobody to ask.
    virtual Path chooseFile(const FileRequest& request);
    virtual std::optional<std::string> askText(Text /*prompt*/, Text /*title*/ = {}, Text /*proposed*/ = {}) {
        return {};
    }
    // Hands a file to the program that the user has for its kind. False when there is none, or no such file.
    virtual bool openDocument(const Path&) { return false; }
    virtual void busy(bool) {}  // the hourglass; the calls nest
    virtual void beep() {}
    virtual void yield(double /*seconds*/ = 0) {}  // lets windows work, and waits

    // Waits for the answer, whatever its status; windows repaint meanwhile. Without one: an Error of Web.h.
    virtual WebAnswer post(const WebRequest& request);

    virtual std::string setting(Text key) const = 0;    // empty when it was never set
    virtual void setSetting(Text key, Text value) = 0;  // Error 70 when it cannot be stored

    virtual Path folder(Folder which) const = 0;
    virtual Drive drive(const Path& folder) const;  // a fixed one for a folder that is not there
    virtual Date now() const = 0;                   // local time, which may jump
    // Seconds by a clock that never goes back. Only the difference of two readings has a meaning.
    virtual double steadyTime() const;
    virtual std::string userName() const = 0;     // as logged on
    virtual std::string commandLine() const = 0;  // all arguments as one text
    // Whether another version was installed over this program since it started.
    virtual bool wasUpdated() const { return false; }
};

// Shows the user that the program is busy, for as long as it lives.
class Hourglass {
public:
    explicit Hourglass(Host& host) : host(host) { host.busy(true); }
    ~Hourglass() { host.busy(false); }
    Hourglass(const Hourglass&) = delete;
    Hourglass& operator=(const Hourglass&) = delete;

private:
    Host& host;
};

}  // namespace platform
