/*
 * Joins message texts so that the result is as grave as its gravest part: constraint, then
 * warning, then other kinds, then none.
 */
#include "MessageText.h"

#include "QWBeamLink/Output.h"
#include "platform/Texts.h"

namespace trelvapi {
namespace {

int gravity(std::int32_t errorType) {
    if (errorType == mirevo::errtype_Constraint) return 3;
    if (errorType == mirevo::errtype_Warning) return 2;
    return errorType == mirevo::errtype_None ? 0 : 1;
}

std::optional<TextKind> together(const std::optional<TextKind>& first,
                                 const std::optional<TextKind>& second) {
    // Plain words have no say: the kind of the other part stands.
    if (!first || !second) return first ? first : second;
    TextKind kind = gravity(first->ErrorType) > gravity(second->ErrorType) ? *first : *second;
    // One part that may not be ignored is enough to bind the whole, even if the graver part could
    // be.
    kind.Ignore = first->Ignore && second->Ignore;
    return kind;
}

}  // namespace

MessageText& MessageText::operator+=(const MessageText& more) {
    words += more.words;
    kind = together(kind, more.kind);
    return *this;
}

MessageText replaceAll(const MessageText& text, platform::Text part, const MessageText& by) {
    MessageText replaced = text;
    replaced.words = platform::replaceAll(text.words, part, by.words);
    // The kind of the replacement counts even when the part does not occur in the text.
    replaced.kind = together(text.kind, by.kind);
    return replaced;
}

}  // namespace trelvapi
