/*
 * Builds the message lines that several builders share: a false condition, an empty list or two
 * false ends give an empty answer, and lengths and forces are worded through the context's units.
 */
#include "MessageLines.h"

namespace trelvapi {

MessageLines lineIf(const MessageContext& context, bool applies, TextId text) {
    if (!applies) return {};
    return {context.text(text)};
}

MessageLines listLine(const MessageContext& context, TextId heading,
                      const std::vector<std::string>& entries) {
    if (entries.empty()) return {};
    return {context.text(heading) + " " + platform::join(entries, ", ")};
}

MessageLines lineForEnds(const MessageContext& context, ByEnd<bool> applies, TextId text) {
    const bool left = applies[End::left], right = applies[End::right];
    if (!left && !right) return {};
    // Both ends false has returned above; without that test it would read "left end" here, since a
    // false right is asked about first.
    const char* ends = !right ? "left end" : !left ? "right end" : "both ends";
    return {replaceAll(context.text(text), "<ENDS>", ends)};
}

MessageText withLength(const MessageContext& context, TextId text, double inches, platform::Text mask) {
    return context.text(text) + " " + context.units.lengthText(inches, false, mask);
}

std::string forceText(const MessageContext& context, double pounds) {
    return context.units.loadText(Quantity::force, pounds, "0.0");
}

MessageText withForceUnit(const MessageContext& context, TextId text) {
    return replaceAll(context.text(text), "<UNIT>", context.units.ForceUnits());
}

// The kind is tested before it is read, so a line without a kind is never hidden, and outside API
// mode nothing is.
bool isHiddenFromClient(const MessageContext& context, const MessageText& line) {
    return context.services.flags.APIMode && line.kind && line.kind->Ignore;
}

bool hasClip(const TrussInput& input, End end, std::initializer_list<int> clipIDs) {
    return std::ranges::count(clipIDs, input.BearingClipRecords[end].ClipID) > 0;
}

}  // namespace trelvapi
