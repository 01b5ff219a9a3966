// Colours that call for a look at a control.
#pragma once
#include <cstdint>
#include <optional>

class QWidget;

namespace trelvapi {

constexpr std::int32_t attentionColour = 0x80FFFF;  // light yellow

// Gives a box, a button or a label that ground (0x00BBGGRR) under black text; with none, its usual colours.
void tint(QWidget& control, std::optional<std::int32_t> ground);

}  // namespace trelvapi
