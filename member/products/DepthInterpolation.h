// Values of a product at a depth that lies between the depths of its records.
#pragma once
#include <functional>

#include "PropertyData.h"

namespace selvara {

// The record that a depth is asked of, and the one before it of the same product; the first has itself.
struct AtDepth {
    const ProductRecord& before;
    const ProductRecord& record;
    float depth;

    // The value runs straight from one record to the other, or along the cube root. Outside of them it is
    // that of the one before; a first record knows no other depth than its own (0 asks for that one).
    float between(float low, float high, bool cubed = false) const;

    // A column of the records: &ProductRecord::Shear.
    template <class Column>
    float operator()(Column column) const {
        return between(static_cast<float>(std::invoke(column, before)),
                       static_cast<float>(std::invoke(column, record)));
    }
};

}  // namespace selvara
