/*
 * Runs the two searches on small made-up trusses whose ratios are written down by node, so no real
 * checks are needed. Each case names only the nodes that matter, and ratios() fills in the rest.
 * The first test covers the webs at which the pin size changes, the second the zones of a chord
 * with two grades.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "GradeSearch.h"
#include "TransitionSearch.h"

namespace trelvapi {
namespace {

using RatioAt = std::map<int, double>;  // by node; all others pass

// The filler of 0.5 is well below any limit used here, so a result depends only on the nodes that
// a case names.
Table<double> ratios(int nodeCount, const RatioAt& ratioAt) {
    auto table = Table<double>::withRows(nodeCount, 0.5);
    for (const auto& [node, ratio] : ratioAt) table[node] = ratio;
    return table;
}

// Twelve webs; web i joins the nodes i + 2 and i + 3.
TEST(TransitionWebs, LieAsFarApartAsThePinsAllow) {
    using Webs = ByEnd<int>;
    struct Case {
        const char* name;
        RatioAt standard, large;
        std::optional<Webs> expected;
        bool mirrored = false;
        // The webs are numbered from 1, so 0 marks none as special.
        int specialWeb = 0;
    };
    // Webs 4 and 11 leave the nodes 7 to 13 between them, which puts a bad standard pin at node 6
    // outside. In the last case only single nodes such as 7 pass, and the webs 4 and 5 around it
    // are neighbours, so there is no answer.
    const Case cases[] = {
        {"all passes", {}, {}, Webs{2, 11}},
        {"one standard pin fails", {{6, 1.1}}, {}, Webs{4, 11}},
        {"the same, mirrored", {{6, 1.1}}, {}, Webs{4, 9}, true},
        {"by a rounding error", {{6, 1.00004}}, {}, Webs{2, 11}},
        {"the first of two that are as wide", {{9, 1.1}}, {}, Webs{2, 6}},
        {"a large pin is worse", {{6, 1.1}}, {{6, 1.2}}, Webs{2, 11}},
        {"a large pin is better", {{6, 1.2}}, {{6, 1.1}}, Webs{4, 11}},
        {"no choice helps the end pin", {{6, 1.1}}, {{3, 1.2}}, Webs{2, 11}},
        {"a special web stays inside", {{6, 1.1}}, {}, Webs{2, 11}, true, 3},
        {"only neighbours pass", {{6, 2}, {8, 2}, {10, 2}, {12, 2}}, {}, std::nullopt},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The large ratios go in before the standard ones, the reverse of their order in Case.
        PinZoneTrials trials{{2, 11}, ratios(17, c.large), ratios(17, c.standard), {}, {}};
        for (int web = 1; web <= 12; ++web) {
            trials.webNodes.add({web + 2, web + 3});
            trials.isSpecialWeb.add(web == c.specialWeb);
        }
        EXPECT_EQ(bestTransitionWebs(trials, c.mirrored), c.expected);
    }
}

// Ten panels of 24 in between the pins 3 and 23. The centre grade runs 6 past its pins.
GradedChord chordOfTenPanels() {
    // With these two lengths neither limit on the centre has an effect until a case changes one.
    GradedChord chord{.members = {}, .extension = 6, .shortestCentre = 0, .longestCentre = 1000};
    for (int start = 1; start <= 23; start += 2) {
        chord.members.push_back({{start, start + 2}, start == 1 || start == 23 ? 4.0 : 24.0});
    }
    return chord;
}

// Row 1 is the centre grade and the later rows are cheaper. The lambda keeps a reference to
// `rows`, which must outlive the search.
GradesToTry gradesOf(const Table<RatioAt>& rows) {
    return {1, rows.last(), [&](int row) {
                const Table<double> byNode = ratios(25, rows[row]);
                return GradeTrial{std::ranges::max(byNode), byNode};
            }};
}

TEST(GradeZones, KeepTheCentreGradeShort) {
    using Change = void (*)(GradedChord&);
    struct Case {
        const char* name;
        Table<RatioAt> rows;
        GradeZones expected;
        Change change = [](GradedChord&) {};
    };
    // In weakMiddle the centre must hold the nodes 11 to 15, which are 48 apart, so with 6 more at
    // each end it is 60 long.
    const RatioAt weakMiddle{{11, 1.1}, {13, 1.2}, {15, 1.1}}, weakPin{{13, 1.1}};
    // Under a longest centre of 40 only 11 to 13 (36 long) or 13 to 15 remain; both leave a 1.1
    // outside, and the first one tried is kept. With a shortest centre of 90, the pins 11 and 15
    // allow at most 48 + 24 + 24 - 12 = 84, so the centre grows to 17, where 108 is possible.
    const Case cases[] = {
        {"the cheapest that carries all", {{}, {}, {}, weakPin}, GradeZones::wholeChord(3)},
        {"the shorter centre before the cheaper ends", {{}, weakPin, weakMiddle}, {1, 2, {13, 13}}},
        {"the cheaper ends with the same centre", {{}, weakMiddle, weakMiddle}, {1, 3, {11, 15}}},
        {"at the limit is too much", {{}, {{13, 1.005}}}, {1, 2, {13, 13}}},
        {"nothing passes", {{{13, 1.15}}, {{11, 1.2}, {13, 1.3}, {15, 1.1}}}, GradeZones::wholeChord(1)},
        {"end zones too short to be worth it", {{}, {{5, 1.1}, {13, 1.1}}}, GradeZones::wholeChord(1)},
        {"no end grade", {{}}, GradeZones::wholeChord(1)},
        {"no panel has room for a joint",
         {{}, {}},
         GradeZones::wholeChord(1),
         [](GradedChord& chord) { chord.extension = 12.5; }},
        {"one panel has none",
         {{}, weakMiddle},
         {1, 2, {9, 15}},
         [](GradedChord& chord) { chord.members[4].length = 11; }},
        {"the centre would be too long",
         {{}, weakMiddle},
         {1, 2, {11, 13}},
         [](GradedChord& chord) { chord.longestCentre = 40; }},
        // Pins 48 apart give a centre of 62 to 82 here, and else one of 60 to 84.
        {"joints further out make it long enough",
         {{}, weakMiddle},
         {1, 2, {11, 15}},
         [](GradedChord& chord) { chord.extension = 7, chord.shortestCentre = 80; }},
        {"too short, it takes one more pin",
         {{}, weakMiddle},
         {1, 2, {11, 17}},
         [](GradedChord& chord) { chord.shortestCentre = 90; }},
        {"toward the middle",
         {{}, {{15, 1.1}, {19, 1.1}}},
         {1, 2, {13, 19}},
         [](GradedChord& chord) { chord.shortestCentre = 90; }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        GradedChord chord = chordOfTenPanels();
        c.change(chord);
        // A ratio equal to this limit already fails, which the case with 1.005 relies on.
        const GradeZones zones = bestGradeZones(chord, gradesOf(c.rows), 1.005);
        EXPECT_EQ(zones.centreRow, c.expected.centreRow);
        EXPECT_EQ(zones.endRow, c.expected.endRow);
        EXPECT_EQ(zones.centreNodes.entries, c.expected.centreNodes.entries);
    }
}

}  // namespace
}  // namespace trelvapi
