// The engine's only way of telling anybody anything: a message in the output that goes back to the client,
// and a message box while a person sits at one of its windows.
#pragma once
#include <memory>
#include <vector>

#include "MessageText.h"
#include "QWBeamLink/Output.h"
#include "platform/Host.h"

namespace trelvapi {

constexpr char lineBreak[] = "\r\n";

struct MessageOptions {
    bool ignore = true;  // whether the client may pass over it, as far as its texts allow that
    std::int32_t messageID = 0, sourceID = 0;  // filed only with a message that has a kind
    std::string title = {};                    // of its box, when it is shown
};

class MessageRoutine {
public:
    // Files a message, and never fails. Of plain words, the icon of the style decides the kind: critical
    // fails the design, an exclamation warns. The answer is the button that a person chose, or 0 when there
    // is nobody to ask.
    int ReportMessage(const MessageText& prompt, int style = platform::boxCritical,
                      const MessageOptions& options = {});

    // Names the output to which messages go from now on; null for none. Those that waited for an output go
    // there at once.
    void attach(std::shared_ptr<mirevo::Output> output);
    const std::vector<mirevo::Message>& waiting() const { return unfiled; }

    // While an object of this class lives, every message is shown by the host as well, or instead of being
    // filed.
    class Shown {
    public:
        enum Filing { filed, notFiled };

        Shown(MessageRoutine& routine, platform::Host& host, Filing filing = filed);
        ~Shown();
        Shown(const Shown&) = delete;

    private:
        MessageRoutine& routine;
        platform::Host* const hostBefore;
        const bool filedBefore;
    };

    // While an object of this class lives, messages are kept back. At its end they are reported, unless what
    // they tell of has come to nothing.
    class Held {
    public:
        explicit Held(MessageRoutine& routine) : routine(routine), heldBefore(routine.held) {
            routine.held = this;
        }
        ~Held();
        Held(const Held&) = delete;

        void drop() { reported.clear(); }

    private:
        friend class MessageRoutine;
        struct Reported {
            MessageText prompt;
            int style;
            MessageOptions options;
        };
        MessageRoutine& routine;
        Held* const heldBefore;
        std::vector<Reported> reported;
    };

private:
    void file(const MessageText& prompt, int style, const MessageOptions& options);
    void fileWaiting();

    std::shared_ptr<mirevo::Output> attached;
    std::vector<mirevo::Message> unfiled;
    platform::Host* shownBy = nullptr;
    Held* held = nullptr;
    bool files = true;
};

}  // namespace trelvapi
