// Controls of one kind under one name, told apart by an index.
#pragma once
#include <cstddef>
#include <vector>

namespace quenmar {

// The place of an index among `count` items that are numbered from `first`; Error 9 when there is none.
std::size_t placeOf(int index, int first, std::size_t count);

template <class Control>
class ControlArray {
public:
    ControlArray(int first, int last, const Control& control = {})
        : first(first), controls(last - first + 1, control) {}

    Control& operator[](int index) { return controls[placeOf(index, first, controls.size())]; }
    const Control& operator[](int index) const { return controls[placeOf(index, first, controls.size())]; }

private:
    int first;
    std::vector<Control> controls;
};

}  // namespace quenmar
