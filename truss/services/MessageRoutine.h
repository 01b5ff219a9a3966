// The engine's only way of telling anybody anything: a message in the output that goes back to the client.
#pragma once
#include <memory>
#include <vector>

#include "Host.h"
#include "Output.h"
#include "PendingMessageStore.h"

namespace trelvapi {

constexpr char lineBreak[] = "\r\n";

struct MessageOptions {
    bool ignore = true;  // whether the client may pass over it, as far as its texts allow that
    std::int32_t messageID = 0, sourceID = 0;  // filed only with a message that is built from texts
};

class MessageRoutine {
public:
    explicit MessageRoutine(quenmar::PendingMessageStore& pending) : pending(pending) {}

    // Files a message, and never fails. The texts that were looked up since the last one give it its type,
    // and are used up. Without any, the icon of the style decides: critical fails the design, an exclamation
    // warns. A question gets no answer.
    void ReportMessage(platform::Text prompt, int style = platform::boxCritical,
                       const MessageOptions& options = {});

    // Where messages go from now on; null for nowhere. Those that waited for an output go there at once.
    void attach(std::shared_ptr<mirevo::Output> output);
    const std::vector<mirevo::Message>& waiting() const { return unfiled; }

private:
    void fileWaiting();

    quenmar::PendingMessageStore& pending;
    std::shared_ptr<mirevo::Output> attached;
    std::vector<mirevo::Message> unfiled;
};

}  // namespace trelvapi
