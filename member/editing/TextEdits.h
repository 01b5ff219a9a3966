// The texts that head a printed sheet. Each edit writes its own field and no other.
#pragma once
#include "Editing.h"

namespace selvara {

constexpr int longestDesigner = 64, longestLocation = 30, longestComments = 50;  // characters

// Designer and location belong to the whole file.
void enterDesigner(Editing member, platform::Text typed);
void enterLocation(Editing member, platform::Text typed);

void enterComments(Editing member, platform::Text typed);

}  // namespace selvara
