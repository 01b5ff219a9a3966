/*
 * Joins captions, names and numbers into the phrases that tell a reader which check governs a
 * part. The captions are read beforehand by readControlWords and passed to the text functions,
 * which pick among them by the ratios and zones in the design tables. Those tables must therefore
 * hold their final ratios before a phrase is made.
 */
#include "ControlTexts.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/records/PinNames.h"

namespace trelvapi {

namespace {

// The mask ends in a space, which is why a comma after a number stands apart, as in "Web 05 ,
// compression".
constexpr char numberMask[] = "00 ";

// Compression must be strictly greater to be named, so equal ratios read as tension.
const std::string& senseWord(const ControlWords& words, double compressionRatio, double tensionRatio) {
    return words.Senses[compressionRatio > tensionRatio ? Sense::compression : Sense::tension];
}

}  // namespace

ControlWords readControlWords(const TextDatabase& texts) {
    ControlWords words;
    words.Senses = {texts.caption(textCompression), texts.caption(textTension)};
    // The order must follow the zone numbers, as NodePinZone and a web's PinZones index this list
    // directly.
    words.PinZones = {"", texts.caption(textStandardPin), texts.caption(textLargePin),
                      texts.caption(textTransition)};
    words.PinChecks = {texts.caption(textCombinedLoad), texts.caption(textPinBearing),
                       texts.caption(textCrossGrain), texts.caption(textParallelToGrain)};
    words.Chords = {chordName(texts, Chord::top), chordName(texts, Chord::bottom)};
    words.Web = texts.caption(textWeb);
    words.Panel = texts.caption(textPanel);
    words.Shear = texts.caption(textShear);
    words.Reaction = texts.caption(textReactionAtSupport);
    return words;
}

std::string NodeControlText(const ControlWords& words, MessageRoutine& messages, const TrussModel& model,
                            const TrussInput& input, const MemberDesignTables& tables, int node,
                            PinCheck check) {
    std::string text = NodeName(messages, model, input, node) + ", " + words.PinChecks[check] + ", ";
    // The sense is added for the combined load alone, the one check here that compares a ratio for
    // each sense.
    if (check == PinCheck::combinedLoad) {
        const PanelPointRecord& pin = tables.PanelPointDesign[node];
        text += senseWord(words, pin.CompressionPinRatio, pin.TensionPinRatio) + ", ";
    }
    return text + words.PinZones[tables.NodePinZone[node]];
}

std::string WebControlText(const ControlWords& words, const Properties& properties,
                           const MemberDesignTables& tables, int web) {
    const WebDesign& design = tables.Webs[web];
    return words.Web + " " + platform::format(web, numberMask) + ", " +
           senseWord(words, design.CompressionRatio, design.TensionRatio) + ", " +
           properties.WebMaterialTable[design.MaterialRow].Label + " " + words.PinZones[design.PinZones];
}

std::string ChordControlText(const ControlWords& words, const TrussModel& model,
                             const MemberDesignTables& tables, int member) {
    const ChordMemberRecord& design = tables.ChordMemberDesign[member];
    // The member must be one that has a place in a chord; a web's number does not belong here.
    const PanelPlace place = PanelPosition(model, member).value();
    const std::string number = place.position ? platform::format(*place.position, numberMask) : "";
    const std::string panel = words.Chords[place.chord] + " " + words.Panel + " " + number + ", ";
    // Shear must exceed both other ratios. At 0.9 for shear and 0.9 for compression the text names
    // the combined load.
    if (design.ShearRatio > std::max(design.CompressionRatio, design.TensionRatio))
        return panel + words.Shear;
    return panel + words.PinChecks[PinCheck::combinedLoad] + ", " +
           senseWord(words, design.CompressionRatio, design.TensionRatio);
}

std::string DesignReactionLabel(const ControlWords& words, int support) {
    return words.Reaction + " " + platform::plain(support);
}

}  // namespace trelvapi
