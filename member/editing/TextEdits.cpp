/*
 * Writes typed sheet texts to the member's input, each cut to the longest length of its field.
 */
#include "TextEdits.h"

#include "Entries.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// The size check comes first so that it sees the whole text, not what the cut leaves.
std::string checked(platform::Text typed, int longest) {
    checkNotTooLarge(typed);
    return platform::cut(typed, longest);
}

}  // namespace

void enterDesigner(Editing member, platform::Text typed) {
    member.input().ProjectDesigner(checked(typed, longestDesigner));
}

void enterLocation(Editing member, platform::Text typed) {
    member.input().ProjectLocation(checked(typed, longestLocation));
}

void enterComments(Editing member, platform::Text typed) {
    member.input().AppDesc(checked(typed, longestComments));
}

}  // namespace selvara
