/*
 * Collects the records of looked-up texts until a list entry takes them, and boils them down to
 * one type, one ignore flag or one record.
 */
#include "PendingMessageStore.h"

#include <algorithm>

namespace quenmar {
namespace {

constexpr std::int32_t warning = 2, constraint = 3;

}  // namespace

void PendingMessageStore::ClearMessage() {
    records.clear();
    preserved = false;
}

std::int32_t PendingMessageStore::LastErrorType() const {
    // The order of this list is the ranking: a warning is looked for only when there is no
    // constraint.
    for (const std::int32_t type : {constraint, warning}) {
        if (std::ranges::count(records, type, &PendingMessage::ErrorType) > 0) return type;
    }
    return last().ErrorType;
}

bool PendingMessageStore::LastIgnoreMessage() const {
    // all_of is true for an empty range, hence the separate test.
    return !records.empty() && std::ranges::all_of(records, &PendingMessage::Ignore);
}

void PendingMessageStore::LastIgnoreMessage(bool ignore) {
    if (records.empty()) records.emplace_back();
    records.back().Ignore = ignore;
}

std::optional<PendingMessage> PendingMessageStore::takeForEntry() {
    if (records.empty()) return {};
    // Searching from the back finds the latest record that must be shown.
    const auto shown = std::ranges::find(records.rbegin(), records.rend(), false, &PendingMessage::Ignore);
    const PendingMessage record = shown == records.rend() ? records.back() : *shown;
    if (!preserved) records.clear();
    return record;
}

}  // namespace quenmar
