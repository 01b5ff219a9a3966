/*
 * Compares the snapshots of two trusses and collects the text of each item that keeps them from
 * being matched. The mode decides what is looked at: a mode without panels can fail on the camber
 * alone, the others first need a common profile and series. Only when those agree does the check
 * go on to the matched end, or to the slopes and skews for centre panels. An empty result means
 * that the trusses match.
 */
#include "MatchChecks.h"

#include <cmath>

#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

constexpr TextId textOtherHasNoCamber{40629};
constexpr TextId textScissorsNotMatched{40630}, textProfilesDiffer{40631};
constexpr TextId textOnlyThisIsRouted{40632}, textOnlyOtherIsRouted{40633}, textSeriesNotAlike{40634};

// A difference of 0.001 is accepted and one of 0.002 is not.
constexpr double lengthTolerance = 0.0015;  // inches
constexpr double slopeTolerance = 1e-7;     // radians

struct Item {
    bool fails;
    TextId text;
};

// The texts keep the order of the items, which is the order in which they are listed for the user.
std::vector<TextId> failuresAmong(std::initializer_list<Item> items) {
    std::vector<TextId> failures;
    for (const Item& item : items) {
        if (item.fails) failures.push_back(item.text);
    }
    return failures;
}

// A difference equal to the tolerance still counts as agreement.
bool differ(double one, double two) {
    return std::abs(one - two) > lengthTolerance;
}

// Holds references alone, so both snapshots must outlive it. The inputs are bound through the
// snapshots and must stay declared after them.
struct Comparison {
    const MatchSnapshot &current, &matchTo;
    const TrussInput &ours = current.input, &theirs = matchTo.input;

    bool slopesDiffer(Segment segment) const {
        return std::abs(current.TrussChordSlope[segment] - matchTo.TrussChordSlope[segment]) > slopeTolerance;
    }
    // Skew on either truss rules the end out, even when both have the same angle.
    bool isSkewed(End end) const { return ours[end].SkewAngle != 0 || theirs[end].SkewAngle != 0; }

    // One cause can give two texts. A routed truss against one that is not fails on the routing
    // and on the series, and scissors on one side alone also make the profiles differ. Two routed
    // series match even when their numbers differ.
    std::vector<TextId> CheckCommonMatch() const {
        const bool oursIsRouted = isRoutedSeries(ours.Series), theirsIsRouted = isRoutedSeries(theirs.Series);
        return failuresAmong({
            {ours.Profile == TrussProfile::scissors || theirs.Profile == TrussProfile::scissors,
             textScissorsNotMatched},
            {ours.Profile != theirs.Profile, textProfilesDiffer},
            {oursIsRouted && !theirsIsRouted, textOnlyThisIsRouted},
            {theirsIsRouted && !oursIsRouted, textOnlyOtherIsRouted},
            {!(oursIsRouted && theirsIsRouted) && ours.Series != theirs.Series, textSeriesNotAlike},
        });
    }

    // A top chord that is not parallel takes the other's slope.
    std::vector<TextId> CheckEndMatch(End end) const {
        // Both sides are read at the matched end. The exceptions are the ridge items and the last
        // row, which refuses a cantilever at the free end of our truss but does not look at the
        // other's.
        const TrussEndInput &one = ours[end], &two = theirs[end];
        // The other's profile is enough here, because the common check has already found the
        // profiles equal.
        const bool hasRidge = isPitched(theirs.Profile);
        // Most items have one text for each end. The ridge distance has a single one: it is
        // compared at the left end only, since a match at the right end moves the ridge along with
        // that end.
        const auto either = [&](TextId left, TextId right) { return end == End::left ? left : right; };
        const auto onTop = [&](const TrussInput& input) {
            return bearsOnTopChord(input.BearingLocation, end);
        };
        const auto clip = [&](const TrussInput& input) { return input.BearingClipRecords[end].Style; };

        // clang-format off
        return failuresAmong({
            {theirs.Profile == TrussProfile::parallel && slopesDiffer(EndChordToCode(Chord::top, end)),
                                                                      either(TextId{40635}, TextId{40644})},
            {slopesDiffer(EndChordToCode(Chord::bottom, end)),        either(TextId{40636}, TextId{40645})},
            {onTop(ours) && !onTop(theirs),                           either(TextId{40637}, TextId{40646})},
            {!onTop(ours) && onTop(theirs),                           either(TextId{40638}, TextId{40647})},
            {clip(ours) != clip(theirs),                              either(TextId{40639}, TextId{40648})},
            {isSkewed(end),                                           either(TextId{40640}, TextId{40649})},
            {differ(one.TrussDepth, two.TrussDepth),                  either(TextId{40641}, TextId{40650})},
            {hasRidge && differ(ours.RidgeDepth, theirs.RidgeDepth),  either(TextId{40642}, TextId{40651})},
            {hasRidge && end == End::left && differ(ours.RidgeDistance, theirs.RidgeDistance), TextId{40643}},
            {differ(one.SupportWidth, two.SupportWidth),              either(TextId{40658}, TextId{40668})},
            {differ(one.TopChordAdjustment, two.TopChordAdjustment),  either(TextId{40659}, TextId{40669})},
            {differ(one.BtmChordAdjustment, two.BtmChordAdjustment),  either(TextId{40660}, TextId{40670})},
            {one.DoublePinFlag != two.DoublePinFlag,                  either(TextId{40661}, TextId{40671})},
            {one.OffsetLocationIndex != two.OffsetLocationIndex,      either(TextId{40662}, TextId{40672})},
            {differ(one.OffsetDistance, two.OffsetDistance),          either(TextId{40663}, TextId{40673})},
            {one.IsBtmChordMinimum != two.IsBtmChordMinimum,          either(TextId{40664}, TextId{40674})},
            {differ(one.MinimumFirstWeb, two.MinimumFirstWeb),        either(TextId{40665}, TextId{40675})},
            {one.EndIsCantilevered() != two.EndIsCantilevered(),      either(TextId{40666}, TextId{40676})},
            {one.ReinforcementIndex != two.ReinforcementIndex,        either(TextId{40678}, TextId{40680})},
            {one.MinimumPinBearing != two.MinimumPinBearing,          either(TextId{40679}, TextId{40681})},
            {ours[other(end)].EndIsCantilevered(),                    either(TextId{40667}, TextId{40677})},
        });
        // clang-format on
    }

    // Centre panels depend on all four chord slopes, whatever the profile, and on square ends.
    // Depths, bearings and supports may differ.
    std::vector<TextId> CheckCentreMatch() const {
        return failuresAmong({
            {slopesDiffer(Segment::topLeft), TextId{40652}},
            {slopesDiffer(Segment::bottomLeft), TextId{40653}},
            {slopesDiffer(Segment::topRight), TextId{40654}},
            {slopesDiffer(Segment::bottomRight), TextId{40655}},
            {isSkewed(End::left), TextId{40656}},
            {isSkewed(End::right), TextId{40657}},
        });
    }
};

}  // namespace

std::vector<TextId> CheckMatchable(MatchingMode mode, const MatchSnapshot& current,
                                   const MatchSnapshot& matchTo) {
    // The other truss needs a camber above 0 when the camber is to be matched; a mode that takes
    // neither panels nor camber has nothing to fail on.
    if (!matchesPanels(mode))
        return failuresAmong(
            {{mode == MatchingMode::camber && matchTo.CamberComputed <= 0, textOtherHasNoCamber}});

    const Comparison trusses{current, matchTo};
    // Failures in common end the check here, so differences at an end are not listed beside them.
    if (std::vector<TextId> failures = trusses.CheckCommonMatch(); !failures.empty()) return failures;
    // No end comes back for centre panels.
    const std::optional<End> end = matchedEnd(mode);
    return end ? trusses.CheckEndMatch(*end) : trusses.CheckCentreMatch();
}

}  // namespace trelvapi
