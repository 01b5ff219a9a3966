// Reads cereal's binary archive as input from outside: no count and no flag in it is trusted.
#pragma once
#include <cereal/archives/binary.hpp>
#include <cereal/types/string.hpp>
#include <cereal/types/vector.hpp>
#include <cstring>

#include "platform/Channel.h"
#include "platform/Error.h"
#include "platform/Value.h"

namespace trelvapi {

inline void requireSound(bool sound) {
    if (!sound) throw platform::Error(platform::errChannel, "The frame is damaged.");
}

class FrameArchive : public cereal::InputArchive<FrameArchive, cereal::AllowEmptyClassElision> {
public:
    explicit FrameArchive(platform::Text bytes) : InputArchive(this), rest(bytes) {}

    platform::Text take(cereal::size_type size) {
        requireSound(size <= rest.size());
        const platform::Text taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }

    template <class Number>
    Number number() {
        Number value;
        std::memcpy(&value, take(sizeof value).data(), sizeof value);
        return value;
    }

    bool atEnd() const { return rest.empty(); }

private:
    platform::Text rest;
};

template <class Number>
requires std::is_arithmetic_v<Number>
void load(FrameArchive& archive, Number& value) {
    value = archive.number<Number>();
}

inline void load(FrameArchive& archive, bool& flag) {
    const auto byte = archive.number<std::uint8_t>();
    requireSound(byte <= 1);
    flag = byte == 1;
}

inline void load(FrameArchive& archive, std::string& text) {
    text = archive.take(archive.number<cereal::size_type>());
}

// A vector grows as it is read: a wrong count takes no memory.
template <class Item>
void load(FrameArchive& archive, std::vector<Item>& items) {
    items.clear();
    for (auto count = archive.number<cereal::size_type>(); count > 0; --count) archive(items.emplace_back());
}

}  // namespace trelvapi

namespace cereal {

template <>
struct traits::detail::get_output_from_input<trelvapi::FrameArchive> {
    using type = BinaryOutputArchive;
};

// A shared record is read where it is, as others hold it too.
template <class Archive, class Record>
void serialize(Archive& archive, std::shared_ptr<Record>& record) {
    if (!record) throw platform::Error(platform::errObjectNotSet, "A part of the member is not set.");
    archive(*record);
}

}  // namespace cereal
