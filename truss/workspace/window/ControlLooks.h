// How controls look that call for attention, or that are only there to be read.
#pragma once
#include <cstdint>
#include <optional>

#include "platform/Value.h"

class QLabel;
class QString;
class QWidget;

namespace trelvapi {

constexpr std::int32_t attentionColour = 0x80FFFF;  // light yellow

// Gives a box, a button or a label that ground (0x00BBGGRR) under black text; with none, its usual colours.
void tint(QWidget& control, std::optional<std::int32_t> ground);

// Makes a framed text on yellow, which a person is not to overlook.
QLabel* yellowLabel(platform::Text text, const QString& name);

// Keeps legible what cannot be edited, but is there to be read: its labels, boxes and lists keep the colour
// of their texts when they are disabled. Its buttons fade.
void keepLegible(QWidget& frame);

// Shows the lists as labels, and for good: nothing about them then looks as if it could be opened.
void showListsAsLabels(QWidget& frame);

}  // namespace trelvapi
