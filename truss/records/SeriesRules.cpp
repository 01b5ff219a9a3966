/*
 * Holds the fixed rules of each series in constant tables and answers questions about a series by
 * its number. The yes-or-no questions and dataSeries go through seriesRules, which always returns
 * a row, so a number without one needs no test of its own. ratedSeries has a separate table and
 * can return null.
 */
#include "SeriesRules.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Texts.h"

namespace trelvapi {

namespace {

using enum Lumber;

// Short names keep the columns of the table narrow; its rows are filled by position, so they must
// follow the field order of SeriesRules.
constexpr bool yes = true, no = false;
constexpr int any = 999;
constexpr std::nullopt_t none = std::nullopt;

// clang-format off
// Chords, shear area, thick starter web, deepest even end, steepest radius pitch; shallow end; matched angle; limits
constexpr FrameRules
    routed     {ChordMake::routed,  0.075, 1,     18, 0.0426, {10, 14, 2.5, 4.5}, {},             limitsOfRouted},
    doubled    {ChordMake::doubled, 0.41,  1.375, 26, none,   {14, 20, 4.5, 7.5}, {39.5,  39.25}, limitsOfDoubled},
    deepDoubled{ChordMake::doubled, 0.58,  1.5,   30, none,   {14, 24, 4.5, 7.5}, {35.5,  35.25}, limitsOfDeepDoubled},
    lowTwin    {ChordMake::lowTwin, 0.25,  1.25,  22, 0.0322, {14, 16, 3.5, 5.5}, {42.25, 42.25}, limitsOfLowTwin};

// Number, name, frame; lumber, only LVL; wide chord, whole special chords; shared data of clips, web angles, starter
// webs and bridging; cap at a large pin; last support type, usual bottom clip, clips with a reaction note
constexpr SeriesRules allSeries[] = {
    {1,  "Vek-T", routed,       msr, no,   no,  yes,  {yes, yes, yes, yes},  2300,  any, 111,  {101, 102, 105, 106}},
    {2,  "Vek-N", doubled,      msr, no,   no,  no,   {no,  no,  no,  no},   none,  0,   221,  {}},
    {3,  "Vek-K", deepDoubled,  msr, no,   no,  no,   {no,  no,  no,  no},   none,  0,   321,  {}},
    {4,  "Vek-D", routed,       msr, no,   no,  no,   {yes, yes, yes, no},   2300,  any, 111,  {101, 102, 105, 106}},
    {6,  "Vek-P", lowTwin,      lvl, no,   no,  no,   {no,  no,  no,  no},   none,  0,   611,  {}},
    {7,  "Vek-G", routed,       msr, no,   yes, yes,  {no,  no,  yes, no},   3120,  any, 111,  {101, 102, 105, 106}},
    {10, "Vek-U", routed,       lvl, yes,  no,  no,   {yes, yes, yes, no},   none,  any, 111,  {101, 102, 105, 106}},
    {11, "Vek-A", routed,       lvl, no,   no,  no,   {no,  yes, yes, yes},  1840,  21,  1131, {1102}},
};
// clang-format on

constexpr RatedSeries allRatedSeries[] = {
    {1, 0.17f, 43, 1},     {2, 0.3f, 90, 0.85f}, {3, 0.5f, 108, 0.85f}, {4, 0.17f, 43, 1},
    {6, 0.25f, 53, 0.85f}, {7, 0.25f, 50, 1},    {10, 0.17f, 43, 1},
};

}  // namespace

// The row for an unknown number still has the shear area and shallow end rule of a routed chord,
// but its make stays unknown, so the questions about the make all answer false. The reference
// stays valid, as both the table and this row are static.
const SeriesRules& seriesRules(int series) {
    static constexpr SeriesRules unknown{
        .frame = {.shearArea = routed.shearArea, .shallowEnd = routed.shallowEnd}};
    const auto found = std::ranges::find(allSeries, series, &SeriesRules::number);
    return found == std::end(allSeries) ? unknown : *found;
}

// Having rules does not make a series rated: 11 has a row above but none here, so callers must
// test for null.
const RatedSeries* ratedSeries(int series) {
    const auto found = std::ranges::find(allRatedSeries, series, &RatedSeries::number);
    return found == std::end(allRatedSeries) ? nullptr : found;
}

// What is left of the name must match as a whole: "Vek-P" becomes "P" and gives 0.85, "Vek-G"
// gives 1. These shares are separate from SeriesEIFactor, which is 1 for series 1, while "Vek-T"
// gets 0.85 here.
float stiffnessShareInVibration(platform::Text seriesName) {
    constexpr platform::Text softerSeries[] = {"P", "N", "T", "F"};
    return std::ranges::count(softerSeries, platform::replaceAll(seriesName, "Vek-", "")) > 0 ? 0.85f : 1;
}

// The caller picks the kind of data by a member pointer. Series 7 shares only the starter webs, so
// it gives 1 for those and 7 for clips.
int dataSeries(int series, bool SharedData::*data) {
    return seriesRules(series).shared.*data ? plainChordSeries : series;
}

bool isRoutedSeries(int series) {
    return seriesRules(series).frame.chords == ChordMake::routed;
}

bool isDoubleChordSeries(int series) {
    return seriesRules(series).frame.chords == ChordMake::doubled;
}

bool hasLowTwinChords(int series) {
    return seriesRules(series).frame.chords == ChordMake::lowTwin;
}

bool hasTwinChords(int series) {
    return isDoubleChordSeries(series) || hasLowTwinChords(series);
}

// Goes by the shared clips and not by the make: series 7 and 11 are routed too, but have clips of
// their own and answer false.
bool hasPlainChord(int series) {
    return seriesRules(series).shared.clips;
}

}  // namespace trelvapi
