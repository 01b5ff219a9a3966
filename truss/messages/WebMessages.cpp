// Webs that cannot be built as they stand, or only with care.
#include <cmath>

#include "Builders.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/geometry/WebAngles.h"
#include "truss/layout/LayoutTexts.h"

namespace trelvapi {

using platform::format;
using platform::plain;

namespace {

// An angle in words, as "B3: 21.4 < 25.0 (left web),"
std::string WebAngleEntryText(const MessageContext& context, Chord chord, int position, AnglePosition where,
                              const CheckedAngle& angle) {
    const std::string entry = (chord == Chord::top ? "T" : "B") + plain(position) + ": " +
                              format(angle.Measured, "#00.0") + " < " + format(angle.Required, "#00.0");
    // An angle between two webs belongs to neither side, so its entry ends here with its own
    // comma. For the others the side's caption closes the entry, and no comma is added in code.
    if (where == AnglePosition::betweenWebs) return entry + ", ";
    return entry + " " +
           context.word(where == AnglePosition::leftWeb ? textWebOnTheLeft : textWebOnTheRight) + " ";
}

// The heading is returned even if no angle qualifies, so callers test the matching flag first.
MessageText failedAngles(const MessageContext& context, TextId heading,
                         std::initializer_list<AnglePosition> kinds) {
    const TrussModel& model = context.model;
    const Table<NodeAngles>& table = context.webAngles.WebAngleTable;
    MessageText line = context.text(heading) + " ";
    for (Chord chord : bothChords) {
        const int endPiece = model.firstMember(chord);
        // The first member of the chord is passed over and positions count from it: with a first
        // member of 20, the node where member 23 starts is reported as position 3.
        for (int member = endPiece + 1; member <= model.lastMember(chord); ++member) {
            for (AnglePosition where : kinds) {
                const CheckedAngle& angle = table[model.MemberNodes[member].start][where];
                // A required angle of zero marks a place with nothing to report.
                if (angle.Required > 0)
                    line += WebAngleEntryText(context, chord, member - endPiece, where, angle);
            }
        }
    }
    return line;
}

MessageLines backwardWebs(const MessageContext& context) {
    constexpr double tolerance = 0.005;  // inches
    const TrussModel& model = context.model;
    std::vector<std::string> entries;
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        const auto [start, end] = model.MemberNodes[web];
        // The tolerance keeps upright webs out of the list despite rounding. With the end at 100,
        // a start at 100.003 passes, since 99.998 is not beyond it, and a start at 100.010 is
        // listed.
        if (model.NodeX[start] - tolerance <= model.NodeX[end]) continue;
        entries.push_back(context.word(textWebWord) + " " + plain(web) + ": " +
                          format(-MemberAngle(model, start, end), "##0.0"));
    }
    return listLine(context, textWebsLeanBackward, entries);
}

// Puts the minimum length between heading and entries, which listLine cannot do. A web exactly as
// long as the minimum passes.
std::optional<MessageText> shortWebs(const MessageContext& context) {
    const SeriesProperties& series = context.properties.Series;
    std::vector<std::string> entries;
    for (int web = 1; web <= context.model.WebMemberCount; ++web) {
        const double length = WebClearLength(context.model, context.input, series, web);
        if (length < series.MinimumWebLength)
            entries.push_back(plain(web) + " = " + context.units.lengthText(length));
    }
    // Leaving here keeps the heading from appearing without entries.
    if (entries.empty()) return std::nullopt;
    return context.text(textWebsTooShort) + context.units.lengthText(series.MinimumWebLength, false, "#0.0") +
           "): " + platform::join(entries, ", ");
}

}  // namespace

MessageLines bWebAngleMessages(const MessageContext& context) {
    using enum AnglePosition;
    // Both lines read the same table but pick different positions from it, so a truss can get one,
    // the other or both.
    MessageLines lines;
    if (context.webAngles.WebChordAngleFlag)
        lines.push_back(failedAngles(context, textWebChordAngles, {leftWeb, rightWeb}));
    if (context.webAngles.WebPairAngleFlag)
        lines.push_back(failedAngles(context, textWebPairAngles, {betweenWebs}));
    return lines;
}

MessageLines bWebSlopeAndLengthMessages(const MessageContext& context) {
    // Backward webs are looked for only if the order flag is set, while lengths are measured on
    // every call. Backward webs come first in the answer.
    MessageLines lines = context.webAngles.WebOrderFlag ? backwardWebs(context) : MessageLines{};
    if (const auto line = shortWebs(context)) lines.push_back(*line);
    return lines;
}

MessageLines bWebMaterialWarning(const MessageContext& context) {
    constexpr int specialMaterial = 18;
    const auto isSpecial = [&](const WebDesign& web) {
        // A web stores the row of its material, which has to be turned into the material's ID
        // before it is compared.
        return context.properties.WebMaterialTable[web.MaterialRow].WebMaterialID == specialMaterial;
    };
    return lineIf(context, std::ranges::any_of(context.tables.Webs, isSpecial), textSpecialWebMaterial);
}

MessageLines bWebPairingWarning(const MessageContext& context) {
    constexpr double leastPercent = 50;
    // Exactly 50 percent is enough; 49.9 gives the line.
    return lineIf(context, WebPairingPercentage(context.model) < leastPercent, textFewWebsPaired);
}

}  // namespace trelvapi
