// Tables that keep the engine's own numbering: rows from 1, or one entry for each value of an enum.
#pragma once
#include <array>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

namespace trelvapi {

// Throws platform::Error 9.
[[noreturn]] void throwOutOfBounds(int index, int first, int last);

// A table with the rows first() to last(); any other row is Error 9. Without other bounds they count from 1.
template <class T>
class Table {
public:
    Table() = default;
    Table(std::initializer_list<T> rows) : rows_(rows) {}

    static Table withRows(int count, const T& value = {}) { return withBounds(1, count, value); }
    static Table withBounds(int first, int last, const T& value = {}) {
        Table table;
        table.first_ = first;
        table.resize(last, value);
        return table;
    }

    int first() const { return first_; }
    int last() const { return first_ + size() - 1; }
    int size() const { return static_cast<int>(rows_.size()); }
    bool empty() const { return rows_.empty(); }
    bool has(int index) const { return index >= first_ && index <= last(); }

    decltype(auto) operator[](int index) { return rows_[offset(index)]; }
    decltype(auto) operator[](int index) const { return rows_[offset(index)]; }

    void add(T row) { rows_.push_back(std::move(row)); }
    void remove(int index) { rows_.erase(rows_.begin() + static_cast<std::ptrdiff_t>(offset(index))); }
    void clear() { rows_.clear(); }
    // Gives the table a new last row, and keeps the rows up to there.
    void resize(int last, const T& value = {}) {
        rows_.resize(last < first_ ? 0 : static_cast<std::size_t>(last - first_ + 1), value);
    }

    auto begin() { return rows_.begin(); }
    auto end() { return rows_.end(); }
    auto begin() const { return rows_.begin(); }
    auto end() const { return rows_.end(); }

    bool operator==(const Table&) const = default;

private:
    // An index before the first becomes a huge offset. The bytes are compared, as a vector has to divide them
    // for its size, and the engine looks up rows all the time.
    std::size_t offset(int index) const {
        const auto offset = static_cast<std::size_t>(index - first_);
        if (offset * sizeof(T) >= rows_.size() * sizeof(T)) throwOutOfBounds(index, first_, last());
        return offset;
    }

    int first_ = 1;
    std::vector<T> rows_;
};

// Gives each table so many empty rows.
template <class... Tables>
void resetRows(int count, Tables&... tables) {
    ((tables.clear(), tables.resize(count)), ...);
}

// A table with one entry for each key from `first` to `last`, an enum or a number; any other key is Error 9.
// It is written in the order of the keys: `ByEnd<double> widths{3.5, 5.5};`.
template <class T, auto first, decltype(first) last>
struct FixedTable {
    using Key = decltype(first);

    std::array<T, static_cast<int>(last) - static_cast<int>(first) + 1> entries{};

    constexpr T& operator[](Key key) { return entries[offset(key)]; }
    constexpr const T& operator[](Key key) const { return entries[offset(key)]; }

    constexpr auto begin() { return entries.begin(); }
    constexpr auto end() { return entries.end(); }
    constexpr auto begin() const { return entries.begin(); }
    constexpr auto end() const { return entries.end(); }

    bool operator==(const FixedTable&) const = default;

private:
    static constexpr std::size_t offset(Key key) {
        if (key < first || key > last) {
            throwOutOfBounds(static_cast<int>(key), static_cast<int>(first), static_cast<int>(last));
        }
        return static_cast<std::size_t>(static_cast<int>(key) - static_cast<int>(first));
    }
};

}  // namespace trelvapi
