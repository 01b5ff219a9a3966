/*
 * Turns values from a truss's records into words, most of them captions fetched by number from the
 * text database. The functions share no state and can be called in any order. Values out of range
 * and models without valid supports give an empty text, while a missing lumber record is reported
 * as a line of problems.
 */
#include "TrussWords.h"

#include <cmath>

#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/properties/DataRow.h"
#include "truss/properties/Hardware.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/PinNames.h"

namespace trelvapi {

namespace {

std::string clipName(Services& services, const QueryDatabase& PropertyDB, const JobRecords& job, End end) {
    const TrussEndInput& support = job.input[end];
    // The list depends on how the end is borne, so the same clip index can mean another clip under
    // another query.
    const std::string query =
        BearingQueryName(support.ReinforcementIndex, support.IsTopChordBearing, support.EndIsCantilevered());
    std::string name;
    for (const BearingClipRow& clip :
         ReadBearingClipList(services, PropertyDB, job.project, job.input.Series, query, false)) {
        // The loop runs to the end, so of several rows with this index the last one counts.
        // Without a match the name stays empty.
        if (clip.DIndex == support.ClipIDIndex) name = services.texts.caption(TextId(clip.TextDBID));
    }
    return name;
}

std::string withTradeMark(const std::string& grade) {
    const std::string name = "Kestrum", marked = name + "™";
    // A grade that already has the mark is returned as it is; replacing in it would double the
    // mark.
    return grade.find(marked) == std::string::npos ? platform::replaceAll(grade, name, marked) : grade;
}

}  // namespace

std::string ProfileName(const TextDatabase& texts, TrussProfile profile) {
    // The table has entries from parallel to scissors only, so the range must be checked before it
    // is indexed.
    if (profile < TrussProfile::parallel || profile > TrussProfile::scissors) return {};
    return texts.caption(textProfileName[profile]);
}

std::string ProfileEndBearingText(const TextDatabase& texts, BearingChords location, End end) {
    if (location < BearingChords::topTop || location > BearingChords::bottomBottom) return {};
    return texts.caption(textBearsOnChord[bearsOnTopChord(location, end) ? Chord::top : Chord::bottom]);
}

std::string EndSupportPinsText(const TrussModel& model, const TrussInput& input, End end) {
    // Both ends come from one check, so without its result neither end has a text.
    const std::optional<ByEnd<SupportPins>> pins = bCheckBothEndNodes(model, input);
    if (!pins) return {};
    const auto& [first, second] = (*pins)[end];
    // Pads to two places, so pins 2 and 3 read " 2,  3".
    const auto number = [](int pin) { return platform::format(platform::plain(pin), "@@"); };
    return second ? number(first) + ", " + number(*second) : number(first);
}

std::string EndSupportDescription(const Units& units, const QueryDatabase& PropertyDB, const JobRecords& job,
                                  End end) {
    const std::string name = clipName(units.services, PropertyDB, job, end);
    if (!bIsSecondClipConfiguration(job.input, end)) return name;

    const TextDatabase& texts = units.services.texts;
    const double skew = job.input[end].SkewAngle;
    // The sign is dropped here because the words for right or left carry it.
    const std::string angle =
        units.ConvertSlope(platform::plain(std::abs(skew)), baseUnit, slopeDegrees).text;
    // Cuts the text at the degree sign, since the caption says degree in words. If there is no
    // sign, find gives npos and substr keeps the whole text.
    return name + ", " + angle.substr(0, angle.find(degreeSign)) + " " + texts.caption(textDegreeSkew) + " " +
           texts.caption(skew > 0 ? textSkewToTheRight : textSkewToTheLeft);
}

std::optional<LumberProperties> LumberPropertiesText(const TextDatabase& texts, int series,
                                                     int chordMaterialID, ErrorLines& problems) {
    const QueryParameters keys{{"Enter Series ID", series}, {"Enter Chord Material ID", chordMaterialID}};
    const DataRow row(texts.TextDB(), "qryGetLumberProperties", keys);
    // The trade mark is added on reading, so the stored grade may be with or without it.
    if (row.any()) return LumberProperties{withTradeMark(row.text("Lumber Grade")), row.text("Chord Size")};
    problems.add(texts.caption(textNoLumberProperties));
    return std::nullopt;
}

}  // namespace trelvapi
