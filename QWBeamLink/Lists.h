// Lists as both programs address them: the first position is 1.
#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/Error.h"

namespace mirevo {

// The item at this position; Error 9 when the list has none there.
template <class Items>
auto& itemAt(Items& items, std::int32_t position) {
    if (position >= 1 && position <= std::ssize(items)) return items[position - 1];
    throw platform::Error(platform::errIndex, "There is no item " + std::to_string(position) +
                                                  " in a list of " + std::to_string(items.size()) + ".");
}

// Answers none in place of an error, for who may ask for any position.
template <class T>
std::optional<T> itemIfAny(const std::vector<T>& items, std::int32_t position) {
    if (position < 1 || position > std::ssize(items)) return {};
    return items[position - 1];
}

// One value for each end, span or support.
template <class T, std::size_t size>
class Each {
public:
    T& operator[](std::int32_t position) { return itemAt(values, position); }
    const T& operator[](std::int32_t position) const { return itemAt(values, position); }
    bool operator==(const Each&) const = default;

    template <class Archive>
    void serialize(Archive& archive) {
        for (T& value : values) archive(value);
    }

private:
    std::array<T, size> values{};
};

// Records that the list shares with whoever took one out: a record lives on after its removal.
template <class Record>
class RecordList {
public:
    RecordList() = default;
    RecordList(const RecordList&) = delete;  // the copy would share its records with this list
    RecordList& operator=(const RecordList&) = delete;

    std::int32_t count() const { return static_cast<std::int32_t>(records.size()); }
    std::shared_ptr<Record> operator[](std::int32_t position) const { return itemAt(records, position); }

    std::shared_ptr<Record> add(std::shared_ptr<Record> record = std::make_shared<Record>()) {
        return records.emplace_back(std::move(record));
    }
    // The record comes before the one at this position, or to the nearer end when there is none.
    void insert(std::int32_t position, std::shared_ptr<Record> record) {
        records.insert(records.begin() + std::clamp(position, 1, count() + 1) - 1, std::move(record));
    }
    void remove(std::int32_t position) {
        itemAt(records, position);
        records.erase(records.begin() + position - 1);
    }
    void clear() { records.clear(); }

    // Reads into the records that it has, so that whoever holds one sees what was read. It grows by one
    // record at a time: a wrong count takes no memory.
    template <class Archive>
    void serialize(Archive& archive) {
        std::uint64_t length = records.size();
        archive(length);
        for (std::size_t i = 0; i < length; ++i) {
            if (i == records.size()) add();
            archive(records[i]);
        }
        records.resize(length);
    }

private:
    std::vector<std::shared_ptr<Record>> records;
};

}  // namespace mirevo
