/*
 * Checks which texts come back for pairs of trusses that differ in a few chosen items. Every case
 * starts from two equal snapshots, changes one or both, and compares the numbers of the texts, in
 * order, with the expected list.
 */
#include "MatchChecks.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

TEST(CheckMatchable, NamesWhatMatters) {
    using enum MatchingMode;
    using S = MatchSnapshot&;
    // A row gives the mode, the change and the expected numbers; an empty list means that the pair
    // can be matched.
    struct Case {
        const char* name;
        MatchingMode mode;
        // A plain function pointer takes the lambdas of the table because none of them captures
        // anything.
        void (*change)(S ours, S theirs);
        // The order counts, as the lists are compared whole. A right end that bears on the bottom
        // chord against one on the top gives 40647, and its support width then gives 40668.
        std::vector<int> texts;
    };
    // clang-format off
    const Case cases[] = {
        {"another routed series", leftEnd, [](S a, S) { a.input.Series = 4; }, {}},
        {"a double chord, and no end is looked at", leftEnd, [](S a, S) { a.input.Series = 2; a.input.LeftEnd.TrussDepth = 30; }, {40633, 40634}},
        {"scissors", centrePanels, [](S, S b) { b.input.Profile = TrussProfile::scissors; }, {40630, 40631}},
        {"the free end may differ", leftEnd, [](S a, S) { a.input.RightEnd.SupportWidth = 5; a.input.BearingLocation = BearingChords::topBottom; }, {}},
        {"the matched one may not", rightEnd, [](S a, S) { a.input.RightEnd.SupportWidth = 5; a.input.BearingLocation = BearingChords::topBottom; }, {40647, 40668}},
        {"within the tolerance", leftEnd, [](S a, S) { a.input.LeftEnd.TrussDepth = 0.001; }, {}},
        {"beyond it", leftEnd, [](S a, S) { a.input.LeftEnd.TrussDepth = 0.002; }, {40641}},
        {"the same skew", rightEnd, [](S a, S b) { a.input.RightEnd.SkewAngle = b.input.RightEnd.SkewAngle = 0.1; }, {40649}},
        {"a cantilever at the free end", rightEnd, [](S a, S) { a.input.LeftEnd.EndConfiguration = SupportGroup::cantilever; }, {40677}},
        {"a parallel top chord keeps its slope", leftEnd, [](S a, S) { a.TrussChordSlope[Segment::topLeft] = 0.1; }, {40635}},
        {"a pitched one takes the other's", leftEnd, [](S a, S b) { a.input.Profile = b.input.Profile = TrussProfile::pitched; a.TrussChordSlope[Segment::topLeft] = 0.1; a.input.RidgeDistance = 9; }, {40643}},
        {"the ridge moves with the right end", rightEnd, [](S a, S b) { a.input.Profile = b.input.Profile = TrussProfile::pitched; a.input.RidgeDistance = 9; }, {}},
        {"a centre needs every slope", centrePanels, [](S a, S) { a.TrussChordSlope[Segment::topRight] = 0.1; a.input.LeftEnd.SupportWidth = 5; }, {40654}},
        {"no camber", camber, [](S a, S) { a.CamberComputed = 1; }, {40629}},
        {"camber of any truss", camber, [](S, S b) { b.CamberComputed = 1; b.input.Series = 2; }, {}},
    };
    // clang-format on
    for (const Case& c : cases) {
        MatchSnapshot ours;
        // The series must be a routed one, so that the change to series 4 in the first case still
        // matches and series 2 fails.
        ours.input.Series = 1;
        // Both ends bear on the top chord at first; the cases with topBottom move the right end to
        // the bottom chord.
        ours.input.BearingLocation = BearingChords::topTop;
        // Copied after the common values are set, so that only the change of the case can make the
        // two differ.
        MatchSnapshot theirs = ours;
        c.change(ours, theirs);

        std::vector<int> texts;
        for (TextId text : CheckMatchable(c.mode, ours, theirs)) texts.push_back(text.number);
        // The name tells which row of the table failed.
        EXPECT_EQ(texts, c.texts) << c.name;
    }
}

}  // namespace
}  // namespace trelvapi
