// The messages that an output holds.
#pragma once
#include <string>

#include "QWBeamLink/Output.h"
#include "truss/services/Services.h"

namespace trelvapi {

template <class Test>
bool hasMessage(const mirevo::Output& output, Test test) {
    for (int index = 1; index <= output.Messages_Count(); ++index) {
        if (test(*output.GetMessageByIndex(index))) return true;
    }
    return false;
}

// Whether the client will show a message that fails the truss.
bool showsConstraint(const mirevo::Output& output);

// Files the text as such a message, unless it is blank or the client will show it already. The output is the
// one that is attached to the message routine.
void fileConstraint(Services& services, const mirevo::Output& output, const std::string& text);

// Takes back the messages that the output has got since it had so many.
void takeBack(mirevo::Output& output, std::int32_t earlier);

// While an object of this class lives the engine's messages go to this output, beginning with those that
// waited for one.
class MessagesTo {
public:
    MessagesTo(Services& services, std::shared_ptr<mirevo::Output> output,
               std::shared_ptr<mirevo::Output> outputAfterwards = nullptr)
        : routine(services.messages), afterwards(std::move(outputAfterwards)) {
        routine.attach(std::move(output));
    }
    ~MessagesTo() { routine.attach(afterwards); }
    MessagesTo(const MessagesTo&) = delete;

private:
    MessageRoutine& routine;
    std::shared_ptr<mirevo::Output> afterwards;
};

}  // namespace trelvapi
