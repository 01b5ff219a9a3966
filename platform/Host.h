// What calculations and records need of a user, the settings, the folders and the clock. A program with
// windows answers for real; tests pass a scripted version.
#pragma once
#include <chrono>

#include "Files.h"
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

class Host {
public:
    virtual ~Host() = default;

    // Shows plain text and waits for the answer. Without a title the program's name stands there.
    virtual int ask(Text text, int style = boxOK, Text title = {}) = 0;
    virtual void busy(bool) {}  // the hourglass
    virtual void beep() {}
    virtual void yield(std::chrono::milliseconds = {}) {}  // lets windows work, and waits

    virtual std::string setting(Text key) const = 0;    // empty when it was never set
    virtual void setSetting(Text key, Text value) = 0;  // Error 70 when it cannot be stored

    virtual Path folder(Folder which) const = 0;
    virtual Date now() const = 0;
    virtual std::string userName() const = 0;     // as logged on
    virtual std::string commandLine() const = 0;  // all arguments as one text
};

}  // namespace platform
