// The parts that pages are laid out with, and the widths of their boxes.
#pragma once
#include "platform/qt/Layout.h"

namespace selvara {

constexpr int lengthCharacters = 12, loadCharacters = 7;

using platform::alignRight, platform::fitWidth, platform::keepRoomWhenHidden;
using platform::button, platform::emphasize, platform::takeDoubleClickAsOne;
using platform::column, platform::fill, platform::Piece, platform::row, platform::stretch;
using platform::Field, platform::Section;
using platform::heading, platform::label, platform::note, platform::setText;

}  // namespace selvara
