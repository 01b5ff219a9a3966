/*
 * Tries the series, depths and spacings of a request in all their pairings and ranks those that
 * work by cost per area. allItems lists them, a first pass designs them with
 * LayoutSearch::mainPanels, and in a second a DepthSearch for each series and spacing names the
 * depths that get LayoutSearch::all. Both passes write to the same candidates and share one
 * deadline, so a run that is cut short ranks what it has tried. When nothing works, the list holds
 * the nearest miss alone.
 */
#include "COptimize.h"

#include <algorithm>

#include "CaseResults.h"
#include "DepthSearch.h"
#include "MemberLengths.h"
#include "ProductDesign.h"
#include "Refusal.h"
#include "SideBySide.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/design/FiledMessages.h"
#include "truss/design/GivingUp.h"
#include "truss/design/UsualOptions.h"

namespace trelvapi {

using mirevo::OptimizedItem;

namespace {

constexpr double dearestRanking = 1000;

std::vector<mirevo::DepthSet> depthsToTry(Services& services, mirevo::Member& member) {
    const mirevo::Product& own = *member.Products(1);
    std::vector<mirevo::DepthSet> depths;
    for (int index = 1; index <= member.Depths_Count(); ++index) depths.push_back(*member.Depths(index));
    if (depths.empty()) depths.push_back({own.LeftEndDepth, own.RightEndDepth, own.RidgeDepth});

    // Only the left end depth is held against the limits, and a `most` of 0 means that there is no
    // upper one: with 14 and 0, a depth of 12 is dropped and 30 stays.
    const double least = member.MinimumEndDepth(), most = member.MaximumEndDepth;
    std::erase_if(depths, [&](const mirevo::DepthSet& set) {
        return set.LeftEndDepth < least || (most != 0 && set.LeftEndDepth > most);
    });
    if (depths.empty())
        refuse(services, reasonNoDepthInLimits,
               {.Value = platform::plain(least), .Limit = platform::plain(most)});
    return depths;
}

std::vector<double> spacingsToTry(mirevo::Member& member) {
    std::vector<double> spacings;
    for (int index = 1; index <= member.TributaryWidthCount(); ++index)
        spacings.push_back(member.TributaryWidth(index));
    if (spacings.empty()) spacings.push_back(member.Products(1)->TributaryWidth);
    return spacings;
}

// The item for a list in which nothing works. Of equals it is the first.
RankedTruss nearestMiss(const std::vector<Candidate>& candidates) {
    // The attempt counts first; not being hopeless only decides between equal attempts.
    const Candidate& nearest = *std::ranges::max_element(candidates, {}, [](const Candidate& tried) {
        return std::pair{tried.attempt, !tried.isHopeless};
    });
    return {nearest.item, nearest.overhangs};
}

std::vector<RankedTruss> cheapestFirst(const std::vector<Candidate>& candidates) {
    std::vector<Candidate> working;
    std::ranges::copy_if(candidates, std::back_inserter(working), &Candidate::works);
    if (working.empty()) return {nearestMiss(candidates)};

    std::ranges::stable_sort(working, {}, &Candidate::costPerArea);
    // Rankings run from 0 for the cheapest to 1000 for the dearest: costs of 2, 3 and 6 get 0, 250
    // and 1000. With one truss, or equal costs, the range is 0 and all get 0 instead of a division
    // by zero.
    const double lowest = working.front().costPerArea, range = working.back().costPerArea - lowest;
    std::vector<RankedTruss> trusses;
    for (const Candidate& candidate : working) {
        trusses.push_back({candidate.item, candidate.overhangs});
        trusses.back().item.Ranking =
            range > 0 ? dearestRanking * ((candidate.costPerArea - lowest) / range) : 0;
    }
    return trusses;
}

// Whether the truss is hopeless, whatever its layout.
bool isHopeless(const ProductDesign& truss, const mirevo::Output& messages) {
    const DesignContext& context = truss.context();
    // The order matters: the chord's percentage is worked out only if the input was not refused.
    return truss.inputWasRefused() ||
           leastChordPercent(context.job, context.run.properties) > context.run.control.DesignCapacityLimit ||
           hasMessage(messages, [](const mirevo::Message& filed) {
               return filed.MessageID == mirevo::specialHardwareMessage;
           });
}

// Designs a candidate: what comes of it hangs on nothing but the request and the item.
Candidate tryOut(const Request& request, const OptimizedItem& item, LayoutSearch search) {
    mirevo::Member& member = request.member;
    // The trial files its messages in an output of its own, which isHopeless reads, so they do not
    // mix with those of other trials.
    const auto messages = std::make_shared<mirevo::Output>();
    const MessagesTo filing(request.engine.services, messages);
    // This has to come before the design, which is made from the request's member, and before its
    // length is taken from product 1.
    makeFirstProduct(item, member);
    ProductDesign truss(request, *messages);
    const std::optional<Verdict> verdict = truss.trial(search);

    Candidate candidate{.item = item, .isTried = true, .isHopeless = isHopeless(truss, *messages)};
    // Without a verdict the candidate still counts as tried, so it stays in the list and can be
    // the nearest miss.
    if (!verdict) return candidate;
    const double length = MemberLengths(member, *member.Products(1)).totalLength();
    candidate.attempt = verdict->attempt();
    if (candidate.works()) candidate.item.Deflections = largestDeflections(truss.context());
    if (search == LayoutSearch::all) candidate.overhangs = truss.overhangs();
    candidate.overloadsSupports =
        verdict->parts.bearing.percent >= truss.context().run.control.DesignCapacityLimit;
    // Cost over the area that one truss carries: 60 for a length of 300 at a spacing of 24 is 60 /
    // 7200. The same truss at a spacing of 12 costs twice as much by area.
    candidate.costPerArea = truss.context().run.costs.total() / (length * item.Spacing);
    return candidate;
}

class COptimize {
public:
    COptimize(const Request& request, Helpers& helpers) : request(request), helpers(helpers) {}

    Ranking run() {
        // The tasks hold pointers into `tried`, so it must be filled before the work starts and
        // not grow or shrink until both passes are over.
        for (const OptimizedItem& item : allItems()) tried.push_back({.item = item});
        const MessagesTo afterTrials(services, nullptr, member.Products(1)->Output());
        SideBySide work(request, helpers, services.host.steadyTime() + SearchTimeLimit(services.texts));
        // If the first pass is not carried out in full, the second is not begun.
        const bool isComplete = tryMainPanels(work) && searchWhereListsEnd(work);
        std::erase_if(tried, [](const Candidate& candidate) { return !candidate.isTried; });
        return {cheapestFirst(tried), isComplete};
    }

private:
    bool tryMainPanels(SideBySide& work) {
        std::vector<Candidate*> all;
        for (Candidate& candidate : tried) all.push_back(&candidate);
        // A plan can be asked for trials repeatedly. The exchange hands out all candidates once
        // and an empty list after that.
        return work.carryOut({[&] { return trialsOf(std::exchange(all, {}), LayoutSearch::mainPanels); }});
    }

    bool searchWhereListsEnd(SideBySide& work) {
        std::vector<std::vector<Candidate*>> rows;  // one for each series and spacing
        for (Candidate& candidate : tried) {
            // Spacings can be compared exactly, because they are copies from one list. Candidates
            // keep the order of allItems, so a row has its depths in the order of the request.
            const auto row = std::ranges::find_if(rows, [&](const std::vector<Candidate*>& depths) {
                const OptimizedItem& item = depths.front()->item;
                return item.Series == candidate.item.Series && item.Spacing == candidate.item.Spacing;
            });
            (row == rows.end() ? rows.emplace_back() : *row).push_back(&candidate);
        }
        std::vector<SideBySide::Plan> plans;
        for (std::vector<Candidate*>& depths : rows) {
            // The search sits behind a shared pointer, so that copies of the plan go on with one
            // search and do not each start anew.
            plans.push_back([search = std::make_shared<DepthSearch>(std::move(depths))] {
                return trialsOf(search->next(), LayoutSearch::all);
            });
        }
        return work.carryOut(plans);
    }

    static std::vector<SideBySide::Task> trialsOf(const std::vector<Candidate*>& candidates,
                                                  LayoutSearch search) {
        std::vector<SideBySide::Task> trials;
        for (Candidate* candidate : candidates) {
            // The task works on the request that it is handed, since tryOut changes that request's
            // member, and it writes to no candidate but its own.
            trials.push_back([candidate, search](const Request& own) {
                *candidate = tryOut(own, candidate->item, search);
            });
        }
        return trials;
    }

    std::vector<OptimizedItem> allItems() const {
        const std::vector<mirevo::DepthSet> depths = depthsToTry(services, member);
        const std::vector<double> spacings = spacingsToTry(member);
        std::vector<OptimizedItem> items;
        for (int index = 1; index <= member.Products_Count(); ++index) {
            const std::int32_t series = member.Products(index)->Series;
            for (const auto& [left, right, ridge] : depths) {
                for (const double spacing : spacings)
                    items.push_back({0, series, left, right, ridge, spacing});
            }
        }
        return items;
    }

    const Request& request;
    Helpers& helpers;
    // These two are initialised from `request`, so they must stay declared after it.
    mirevo::Member& member = request.member;
    Services& services = request.engine.services;
    std::vector<Candidate> tried;
};

}  // namespace

Ranking rankCandidates(const Request& request, Helpers& helpers) {
    return COptimize(request, helpers).run();
}

// Puts the item's series first by swapping and not by copying, so that no series is lost and a
// later item still finds its own: 1, 2, 3 becomes 3, 2, 1 for an item of series 3. The support
// width moves along with its series. The loop ends as soon as the first product matches, and does
// nothing if it already does.
void makeFirstProduct(const OptimizedItem& item, mirevo::Member& member) {
    mirevo::Product& first = *member.Products(1);
    for (int index = 2; index <= member.Products_Count() && first.Series != item.Series; ++index) {
        mirevo::Product& other = *member.Products(index);
        if (other.Series != item.Series) continue;
        std::swap(first.Series, other.Series);
        std::swap(first.SupportWidth, other.SupportWidth);
    }
    first.LeftEndDepth = item.LeftEndDepth;
    first.RightEndDepth = item.RightEndDepth;
    first.RidgeDepth = item.RidgeDepth;
    first.TributaryWidth = item.Spacing;
}

}  // namespace trelvapi
