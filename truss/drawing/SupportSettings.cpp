#include "SupportSettings.h"

#include <map>

namespace trelvapi {

std::optional<DrawnSeries> drawnSeries(int series) {
    switch (series) {
        case 1:
        case 4:
        case 7:
        case 10:
        case 11:
            return DrawnSeries{18, 1.5f};
        case 2:
        case 3:
            return DrawnSeries{22, 3.5f, ClipStyle::pedestal, 1.75f, true};
        case 6:
            return DrawnSeries{20, 2.3f, ClipStyle::rotated, 1.2f};
    }
    return std::nullopt;
}

std::optional<DrawnReinforcement> drawnReinforcement(int style) {
    // clang-format off
    static const std::map<int, DrawnReinforcement> styles{
        {0,  {}},
        {11, {1.5f}},          {12, {2, {0.5f}}},   {13, {4.5f, {1.5f, 3}}},
        {21, {1.5f}},          {22, {3, {1.5f}}},   {23, {4.5f, {1.5f, 3}}},
        {31, {3, {}, true}},   {32, {4, {}, true}}, {33, {5, {}, true}}, {34, {5, {}, true}}, {35, {5, {}, true}},
    };
    // clang-format on
    const auto found = styles.find(style);
    return found == styles.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace trelvapi
