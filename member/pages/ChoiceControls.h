// Ties a combo to a list of member/editing.
#pragma once
#include <functional>

#include "member/editing/Choices.h"
#include "platform/qt/InputCombo.h"

namespace selvara {

void showChoices(platform::InputCombo& combo, const Choices& choices);

// Reports the place of the picked entry, from 0.
void onEntryPicked(platform::InputCombo& combo, std::function<void(int entry)> listener);

}  // namespace selvara
