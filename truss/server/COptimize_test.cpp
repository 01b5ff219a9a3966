/*
 * Whole requests go through the server's fixture here, and the ranked trusses are read back from
 * the member's output. Most cases set up an offer in which one rule of the search decides how many
 * trusses are listed, and then count them. Others replace the view, whose clearPicture the server
 * calls while it works, to move the host's stopwatch or to hold the client's thread until a helper
 * has acted. The last test needs no server: it drives DepthSearch alone with made-up attempts and
 * notes which depths it asks for again.
 */
#include <set>
#include <thread>

#include "DepthSearch.h"
#include "ServerTest.h"
#include "truss/checks/MemberDesignTables.h"

namespace trelvapi {
namespace {

using namespace mirevo;

class Optimiser : public ServerTest {
protected:
    std::vector<OptimizedItem> ranking() const {
        std::vector<OptimizedItem> items;
        // Items are numbered from 1, so the next number is the size plus one, and the first number
        // without an item ends the list.
        while (const auto item = member->Output()->Optimized_GetItem(static_cast<int>(items.size()) + 1))
            items.push_back(*item);
        return items;
    }
};

// The ranking of one request for eight combinations must hold just those trusses that also pass
// when each is requested alone under the same load.
TEST_F(Optimiser, ListsTheTrussesThatWorkWhenDesignedAlone) {
    struct Case {
        const char* name;
        double span;
        int application;
        double pounds;          // that may stand anywhere on the floor
        LatticaSeries carries;  // when 16 in deep and 24 in apart
    };
    const Case cases[] = {
        {"a floor", 288, SysT_Floor, 0, QW_T},
        {"a roof", 288, SysT_Roof, 0, QW_T},
        {"a floor under a safe", 240, SysT_Floor, 3000, QW_N},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The same change goes to the whole offer and to each single run, as the two lists could
        // not be compared otherwise.
        const Change load = [&](Member& m) { m.Settings()->ConcentratedLoadRequirement = c.pounds; };
        const ClientTruss offer{.span = c.span,
                                .series = {QW_T, QW_N},
                                .depths = {14, 16},
                                .spacings = {16, 24},
                                .application = c.application};
        ASSERT_EQ(run(offer, load), 0) << shown();
        EXPECT_TRUE(works()) << shown();
        EXPECT_EQ(member->Settings()->Action, apiOptimizeDesign);
        // This copy is taken before the single runs below, which leave their own results in the
        // fixture.
        const std::vector<OptimizedItem> items = ranking();
        EXPECT_TRUE(std::ranges::is_sorted(items, {}, &OptimizedItem::Ranking));
        // The rankings 0 and 1000 can only both be found when at least two trusses are listed, so
        // a lone near miss fails here.
        EXPECT_EQ(items.front().Ranking, 0);
        EXPECT_EQ(items.back().Ranking, 1000);
        const Product& best = *member->Products(1);
        const OptimizedItem& first = items.front();
        // The winner must also have become the first product, whose TributaryWidth holds the
        // spacing it was designed for.
        EXPECT_EQ(std::tuple(first.Series, first.LeftEndDepth, first.RightEndDepth, first.Spacing),
                  std::tuple(best.Series, best.LeftEndDepth, best.RightEndDepth, best.TributaryWidth));
        // The item gives one deflection for the truss, and it must be the largest over all load
        // combinations, not that of the first or the last.
        double sag = 0;
        for (int index = 1; index <= output().LoadCombinationDesignValues_Count(); ++index)
            sag = std::max(sag, output()
                                    .GetLoadCombinationDesignValueByIndex(index)
                                    ->GetSpanDesignValueByIndex(Loc_MainSpan)
                                    ->TotalLoadDeflectionPos[Loc_MainSpan]);
        EXPECT_ABOUT(first.Deflections.TotalLoadDeflectionPos[Loc_MainSpan], sag);

        // Sets leave order and duplicates out of it, so the comparison is about membership alone.
        std::set<std::tuple<int, double, double>> listed, working;
        for (const OptimizedItem& item : items) listed.insert({item.Series, item.LeftEndDepth, item.Spacing});
        for (const LatticaSeries series : offer.series) {
            for (const double depth : offer.depths) {
                for (const double spacing : offer.spacings) {
                    // Two series, two depths and two spacings make eight runs for each case. The
                    // return value is not looked at, since a combination that fails simply stays
                    // out of the working set.
                    run({.span = offer.span,
                         .series = {series},
                         .depths = {depth},
                         .spacings = {spacing},
                         .application = c.application},
                        load);
                    if (works()) working.insert({series, depth, spacing});
                }
            }
        }
        EXPECT_EQ(listed, working);

        // Equal sets would not show it if both ways had missed the same truss, so one that has to
        // carry the load is named as well.
        EXPECT_TRUE(listed.contains({c.carries, 16, 24}));
    }
}

// QW_T comes first in the offer and QW_N wins, so the two products change places. The design then
// has to use the 3.5 in support of the winner, while the loser moves to second place with its own
// 5.5 in.
TEST_F(Optimiser, DesignsTheBestSeriesOnItsOwnSupportsAndKeepsTheOffer) {
    ASSERT_EQ(run({.span = 480, .leftOverhang = 24, .series = {QW_T, QW_N}, .depths = {24}}), 0) << shown();
    EXPECT_EQ(member->Products(1)->Series, QW_N);
    EXPECT_EQ(input.LeftEnd.SupportWidth, 3.5);
    EXPECT_EQ(member->Products(2)->Series, QW_T);
    EXPECT_EQ(member->Products(2)->SupportWidth[QW_Left], 5.5);
}

// The supports of the first series on the list are wider, and it is not made for such a span.
TEST_F(Optimiser, GivesATaperedTrussTheDepthAndDeflectionThatItHasAlone) {
    // The lambda below changes only the series of this offer, so both runs share every length and
    // load.
    ClientTruss truss{
        .span = 730, .leftOverhang = 36, .profile = Tapered, .rise = 12, .depths = {40}, .live = 30};
    const auto sag = [&](const std::vector<LatticaSeries>& series) {
        truss.series = series;
        run(truss);
        EXPECT_TRUE(works() && member->Products(1)->Series == QW_N) << shown();
        // The depth of 40 in is that at the tip of the overhang, and the 12 in of rise spread over
        // 36 + 730 = 766 in. At the support, 36 in along, the truss is 40 + 12 * 36 / 766 = 40.564
        // in deep.
        EXPECT_NEAR(input.LeftEnd.TrussDepth, 40 + 12 * 36.0 / (36 + 730), 0.001);
        return output().GetLoadCombinationDesignValueByIndex(2)->GetSpanDesignValueByIndex(Loc_MainSpan);
    };
    const double alone = sag({QW_N})->TotalLoadDeflectionPos[Loc_MainSpan];
    // Without a real deflection the comparison below would also hold for two zeros.
    EXPECT_GT(alone, 0.1);
    EXPECT_NEAR(sag({QW_T, QW_N})->TotalLoadDeflectionPos[Loc_MainSpan], alone, 0.0001);
}

TEST_F(Optimiser, GivesTheNearestMissWhenNothingWorks) {
    // The depths are not in order, so the deepest, 16, has to be found by how near it came and not
    // by its position. A miss still returns 0, because there is a design to show.
    EXPECT_EQ(run({.span = 384, .depths = {8, 14, 16, 12}}), 0);
    ASSERT_EQ(ranking().size(), 1);
    EXPECT_EQ(ranking()[0].LeftEndDepth, 16);
    EXPECT_TRUE(constraints().starts_with("This truss does not pass:")) << shown();

    // Both depths lie below the minimum of 12, so no candidate is left to try and not even a near
    // miss can be given. The request is refused, and the message names the limits.
    EXPECT_EQ(run({.depths = {10, 11}},
                  [](Member& m) {
                      m.MinimumEndDepth(12);
                      m.MaximumEndDepth = 144;
                  }),
              trussNotDesigned);
    EXPECT_NE(constraints().find("from 12 to 144"), std::string::npos) << shown();
}

// A post near an end overloads the panel under it, until the panels there are shorter.
TEST_F(Optimiser, ListsDepthsThatNeedPanelsOfTheirOwnAtTheEnds) {
    // The post stands at a quarter of the span, 57 of 228 in, and brings 900 lb.
    const Change post = [](Member& m) {
        m.BearingLocation[QW_Left] = QW_Bottom;
        addLoad(m, {.from = 57, .dead = 100, .live = 800});
    };
    run({.span = 228, .depths = {16, 28}, .spacings = {16}, .live = 60, .dead = 25}, post);
    EXPECT_TRUE(works()) << shown();
    // A list in which nothing works holds a single truss, so two entries mean that both depths
    // passed.
    EXPECT_EQ(ranking().size(), 2) << shown();
}

// The concentrated load of an office breaks off the long ends that main panels leave to the top chord.
TEST_F(Optimiser, ListsADepthThatNeedsShorterChordEnds) {
    // Both depths have to be listed, so neither may be given up after a layout whose chord ends
    // are too weak.
    run({.span = 384, .bearing = QW_Bottom, .depths = {36, 38}, .live = 65, .dead = 15},
        [](Member& m) { m.Settings()->ConcentratedLoadRequirement = 2000; });
    EXPECT_EQ(ranking().size(), 2) << shown();
}

// No layout of the middle one has short enough chord ends.
TEST_F(Optimiser, ListsADepthBeyondOneWhoseChordEndsAreTooWeak) {
    // Two of the three depths are expected: 30 fails, and the search must still go past it to 42
    // instead of taking the failure for the end of the range.
    run({.span = 564,
         .bearing = QW_Bottom,
         .series = {QW_N},
         .depths = {26, 30, 42},
         .spacings = {16},
         .live = 65},
        [](Member& m) { m.Settings()->ConcentratedLoadRequirement = 2000; });
    EXPECT_EQ(ranking().size(), 2) << shown();
}

// The deeper one only gets a layout that is divided from its right end.
TEST_F(Optimiser, ListsADepthThatWorksFromItsOtherEndAlone) {
    // Only the right end is set to bear on the bottom chord, which makes the two ends differ and
    // lets the direction of the division matter.
    run({.span = 264, .clearSpan = true, .depths = {28, 44}, .live = 100},
        [](Member& m) { m.BearingLocation[QW_Right] = QW_Bottom; });
    EXPECT_EQ(ranking().size(), 2) << shown();
}

// The minute is over after the second trial, and the third never begins. No helper joins for it alone.
TEST_F(Optimiser, SaysWhenTheTimeRanOut) {
    struct SlowView : DesignView {
        explicit SlowView(TrussHost& host) : host(host) {}
        void clearPicture() override {
            // The stopwatch stands at 0.04 s after the first trial and at 60.02 s after the
            // second, just past the minute. Later calls leave it alone.
            constexpr double seconds[] = {0.04, 59.98};
            if (trials < 2) host.stopwatch += seconds[trials++];
        }
        TrussHost& host;
        int trials = 0;
    } slow(host);
    // The member is made by hand, as the processor below needs this test's own view.
    member = clientMember({.depths = {16, 18, 20}});
    ASSERT_EQ(QW_Processor(engine, scratch.path(), slow).RunDesign(*member), 0) << shown();
    // The trusses found before the time ran out are kept and ranked, and the best of them is still
    // designed. Only the warning tells that one depth is missing.
    EXPECT_EQ(ranking().size(), 2);
    EXPECT_TRUE(works());
    EXPECT_NE(shown(errtype_Warning).find("not complete"), std::string::npos) << shown();
}

// The client's thread stands still until a helper has taken a truss.
struct HelpedView : DesignView {
    HelpedView(TrussHost& host, const platform::Path& scratch) : host(host), scratch(scratch) {}
    void clearPicture() override {
        // The wait is limited to 10000 looks of at least a millisecond each, so a helper that
        // never comes fails the test instead of hanging it. The looks add 10 s to the stopwatch at
        // most, well within the minute. Once a helper has been seen, later calls return at once.
        for (int look = 0; look < 10000 && !isHelped; ++look) {
            host.stopwatch += 0.001;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // A job file in a subfolder of the scratch folder is the sign that a helper has begun
            // on a truss.
            isHelped = std::ranges::any_of(
                std::filesystem::directory_iterator(scratch),
                [](const auto& entry) { return std::filesystem::exists(entry.path() / "00000_PN.JOB"); });
        }
    }
    TrussHost& host;
    const platform::Path scratch;
    bool isHelped = false;
};

// The first one cannot make its job file.
TEST_F(Optimiser, AHelperWithoutRoomLeavesTheWorkToTheOthers) {
    // hardware_concurrency may also return 0 when the number of cores is unknown, and the test is
    // skipped then too.
    if (std::thread::hardware_concurrency() < 2) GTEST_SKIP() << "One core has no helpers.";
    const platform::Path helper = scratch.path() / "helper1";
    // A folder under the name of the job file keeps a file of that name from being opened. As it
    // is not empty, a plain remove cannot clear it away either.
    std::filesystem::create_directories(helper / "00000_PN.JOB/obstacle");
    struct View : DesignView {
        View(TrussHost& host, const platform::Path& helper) : host(host), helper(helper) {}
        void clearPicture() override {
            // The client goes on only when the helper's folder has gone or the looks are used up,
            // so the helper gets the time to fail while there is still work left.
            for (int look = 0; look < 10000 && std::filesystem::exists(helper); ++look) {
                host.stopwatch += 0.001;
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
        }
        TrussHost& host;
        const platform::Path helper;
    } untilItHasLeft(host, helper);
    member = clientMember({.depths = {16, 18, 20}});
    EXPECT_EQ(QW_Processor(engine, scratch.path(), untilItHasLeft).RunDesign(*member), 0) << shown();
    // The truss that the first helper could not take must not be lost, so all three depths are
    // ranked.
    EXPECT_EQ(ranking().size(), 3);
}

// They stay from one request to the next.
TEST_F(Optimiser, HelpersKeepNothingOfAnEarlierRequestAndNoOldData) {
    if (std::thread::hardware_concurrency() < 2) GTEST_SKIP() << "One core has no helpers.";
    const ClientTruss floor{.span = 288, .depths = {14, 16}, .spacings = {16, 24}};
    const ClientTruss roof{
        .span = 240, .leftOverhang = 24, .depths = {14, 18}, .spacings = {16, 24}, .application = SysT_Roof};
    HelpedView view(host, scratch.path());
    // This one processor serves all four requests, so whatever its helpers keep would show in a
    // later ranking.
    QW_Processor helped(engine, scratch.path(), view);
    // The processors used for comparison work in a folder of their own, as their job files would
    // otherwise count as a helper's in the view.
    const platform::TemporaryFolder other;
    const auto rankedBy = [&](QW_Processor& server, const ClientTruss& offer) {
        member = clientMember(offer);
        EXPECT_EQ(server.RunDesign(*member), 0) << shown();
        return ranking();
    };
    const auto expectSameAlone = [&](const ClientTruss& offer) {
        // The flag is reset for each request, or a helper seen in the first one would vouch for
        // all the others.
        view.isHelped = false;
        const std::vector<OptimizedItem> items = rankedBy(helped, offer);
        EXPECT_TRUE(view.isHelped);
        // A processor made anew has no earlier request to remember, so its ranking is what the
        // helped one must give.
        QW_Processor alone(engine, other.path(), *this);
        EXPECT_EQ(items, rankedBy(alone, offer));
        return items;
    };
    const std::vector<OptimizedItem> before = expectSameAlone(floor);
    expectSameAlone(roof);
    for (const auto& entry : std::filesystem::directory_iterator(scratch.path()))
        std::filesystem::remove_all(entry);  // as who clears the temporary folders does
    EXPECT_EQ(expectSameAlone(floor), before);
    // A change of E alters the deflections. Helpers that kept the old data would differ from the
    // new processor inside expectSameAlone, and a server that had not noticed the change at all
    // would give the first ranking again.
    host.change("PROPERTY_QW.MDB", "UPDATE ChordMaterial SET E = 0.9 * E");
    EXPECT_NE(expectSameAlone(floor), before);
}

TEST(DepthSearch, RetriesTheGapsAndGoesOutwardUntilOneFails) {
    // The letters are the depths. W works at once, w after the whole search, - never, and r is hopeless. N, n
    // and s come near; N works after the whole search, and s overloads its supports. O and o have no layout
    // before it; O works then. B and b have one with a part that can carry nothing, and E and e one whose
    // chords are too weak beyond their last pins alone; B and E work after the search.
    struct Case {
        // In retried an x marks a depth that the search asked for again, and a point one that it
        // left alone.
        std::string depths, retried;
    };
    // In "-oO---" nothing works at first, so the two depths without a layout are tried. O at 2
    // then works, the search goes on outward to 3, which fails, and 4 and 5 are left alone. In
    // "wrWr" the gap below the working W is retried at 0, while the hopeless depths are passed
    // over.
    const Case cases[] = {
        {"w-wW-wWw-w", ".xx.xx.xx."},
        {"wrWr", "x..."},
        {"-w-w-", "....."},
        {"-oO---", ".xxx.."},
        {"rr", ".."},
        {"-Nn-w--N-", ".xx....x."},
        {"sos", "..."},
        {"sons", "xxxx"},
        {"-Bb-", ".xx."},
        {"-Ee-", ".xx."},
        {"-W-oO", "x.xxx"},
        {"w-eWeE-w", ".xx.xxx."},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.depths);
        std::vector<Candidate> candidates;
        for (const char kind : c.depths) {
            Candidate& candidate = candidates.emplace_back();
            // The depth is the position in the string, by which the loop below finds the letter
            // again.
            candidate.item.LeftEndDepth = static_cast<double>(candidates.size() - 1);
            candidate.overloadsSupports = kind == 's';
            candidate.isHopeless = kind == 'r';
            // Later lines overwrite earlier ones, so their order counts. A plain failure stands at
            // 300 percent and a near one at 120, while e and E keep their 300 and get 90 without
            // the chord ends. The letters r, o and O keep the attempt that a new candidate has.
            if (kind != 'r' && kind != 'o' && kind != 'O') candidate.attempt = {Reached::isTooWeak, 300};
            if (kind == 'n' || kind == 'N' || kind == 's') candidate.attempt = {Reached::isTooWeak, 120};
            if (kind == 'b' || kind == 'B') candidate.attempt = {Reached::isTooWeak, largestPercent};
            if (kind == 'e' || kind == 'E') candidate.attempt.withoutChordEnds = 90;
            if (kind == 'W') candidate.attempt.reached = Reached::works;
        }
        // The pointers are taken only now, because a vector that still grows may move its
        // elements. Each insertion at the front turns the order round, so the deepest comes first.
        std::vector<Candidate*> deepestFirst;
        for (Candidate& candidate : candidates) deepestFirst.insert(deepestFirst.begin(), &candidate);

        std::string retried(c.depths.size(), '.');
        DepthSearch search(deepestFirst);
        // The search hands out its candidates in batches, and an empty batch ends it. The outcome
        // is written through the pointers before the next call, since that is how the search
        // learns whether to go further outward.
        for (std::vector<Candidate*> next = search.next(); !next.empty(); next = search.next()) {
            for (Candidate* candidate : next) {
                const auto depth = static_cast<std::size_t>(candidate->item.LeftEndDepth);
                retried[depth] = 'x';
                // These are the letters that work after the whole search. The others keep their
                // failed attempt.
                if (std::string("wNOBE").find(c.depths[depth]) != std::string::npos)
                    candidate->attempt.reached = Reached::works;
            }
        }
        EXPECT_EQ(retried, c.retried);
    }
}

}  // namespace
}  // namespace trelvapi
