// Tells a message or a list line which texts it was built from. Whoever looks a text up may leave a record
// here, and the next entry of any list that has this store takes them all.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

namespace quenmar {

struct PendingMessage {
    std::int32_t MessageID = 0;  // the number of the text
    std::int32_t ErrorType = 0;  // enmErrorType
    bool Ignore = false;
    std::int32_t Location = 0;  // MessageOutputLocation
    bool operator==(const PendingMessage&) const = default;
};

class PendingMessageStore {
public:
    void LastMessage(const PendingMessage& record) { records.push_back(record); }
    void ClearMessage();  // also ends PreserveFlags

    // List entries copy the records and leave them while this is set: a message may have several lines.
    void PreserveFlags(bool preserve) { preserved = preserve; }

    std::int32_t MessageCount() const { return static_cast<std::int32_t>(records.size()); }
    std::int32_t LastMessageID() const { return last().MessageID; }
    std::int32_t LastMessageLocationOnOutput() const { return last().Location; }

    // A constraint outranks a warning, and a warning the rest; of those the last one holds.
    std::int32_t LastErrorType() const;

    // True when there are records and all may be ignored.
    bool LastIgnoreMessage() const;
    // Sets the flag of the last record; an empty store gets a record without a text.
    void LastIgnoreMessage(bool ignore);

    // What a list entry carries: the last record that may not be ignored, else the last one.
    std::optional<PendingMessage> takeForEntry();

private:
    PendingMessage last() const { return records.empty() ? PendingMessage{} : records.back(); }

    std::vector<PendingMessage> records;
    bool preserved = false;
};

}  // namespace quenmar
