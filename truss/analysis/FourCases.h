// A value in each of four analysis cases. The processor works them out side by side.
#pragma once
#include <array>
#include <cstddef>

namespace trelvapi {

struct FourCases {
    static constexpr std::size_t count = 4;

    // Starts at zero, so places left over when fewer than four cases are solved carry no load.
    std::array<double, count> values{};

    // The place is not checked and must be below `count`.
    double& operator[](std::size_t place) { return values[place]; }
    double operator[](std::size_t place) const { return values[place]; }

    FourCases& operator+=(const FourCases& other) {
        for (std::size_t place = 0; place < count; ++place) values[place] += other[place];
        return *this;
    }
    FourCases& operator-=(const FourCases& other) {
        for (std::size_t place = 0; place < count; ++place) values[place] -= other[place];
        return *this;
    }
    FourCases& operator*=(double factor) {
        for (double& value : values) value *= factor;
        return *this;
    }
    FourCases& operator/=(double divisor) {
        for (double& value : values) value /= divisor;
        return *this;
    }

    // The first operand is taken by value, so the compound operator changes a copy and the
    // caller's values stay as they are. The operators let Element::forces() use one formula for a
    // double and for four cases.
    friend FourCases operator+(FourCases one, const FourCases& other) { return one += other; }
    friend FourCases operator-(FourCases one, const FourCases& other) { return one -= other; }
    friend FourCases operator*(double factor, FourCases cases) { return cases *= factor; }
    friend FourCases operator/(FourCases cases, double divisor) { return cases /= divisor; }
    friend FourCases operator-(const FourCases& cases) { return -1 * cases; }

    // Compares the values exactly, without a tolerance; one differing case makes the whole
    // unequal.
    bool operator==(const FourCases&) const = default;
};

}  // namespace trelvapi
