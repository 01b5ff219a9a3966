/*
 * Answers a client's request with a status, messages and results written back into the member.
 * RunDesign strips the option bits, clears old results and sends messages to the first product's
 * output; answer sets up the scratch job and turns exceptions into a status. carryOut then designs
 * the first product, or ranks the candidates and lets designBest go down the list. A save-only run
 * takes another path: it only finds out how the overhangs are carried, ends the scratch job and
 * hands over to runSaveOnly.
 */
#include "QW_Processor.h"

#include "COptimize.h"
#include "CTransferResults.h"
#include "MemberTransfer.h"
#include "ProductDesign.h"
#include "Refusal.h"
#include "SaveOnlyRun.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/design/FiledMessages.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// This is one of the option bits. The other two are taken, and ask for nothing.
constexpr std::int32_t searchAllLayoutsBit = 16;

bool offersChoice(const mirevo::Member& member) {
    return member.Products_Count() > 1 || member.Depths_Count() > 1 || member.TributaryWidthCount() > 1;
}

// Leaves the action itself in the settings, and answers its option bits.
std::int32_t takeOptions(mirevo::Member& member) {
    std::int32_t& action = member.Settings()->Action;
    const std::int32_t options = action & actionOptionBits;
    // Changes the member's own settings: apiLoadTables + 4 + 8 + 16 is left as apiLoadTables, and
    // 28 is returned. Only a plain design turns into a ranking; load tables with several depths
    // still take the first product.
    action -= options;
    if (action == mirevo::apiDesignOnly && offersChoice(member)) action = mirevo::apiOptimizeDesign;
    return options;
}

// Designs the best truss of the ranking that works, else the last; without a ranking, the first product.
bool designBest(const Request& request, const std::vector<RankedTruss>& ranked = {}) {
    mirevo::Member& member = request.member;
    mirevo::Output& ranking = *member.Output();
    mirevo::Output& output = *member.Products(1)->Output();
    const std::int32_t earlierMessages = output.Messages_Count();
    for (std::size_t place = 0;; ++place) {
        const bool isRanked = place < ranked.size();
        if (isRanked) makeFirstProduct(ranked[place].item, member);
        ProductDesign truss(request, output);
        const std::optional<Verdict> verdict =
            isRanked && ranked[place].overhangs ? truss.design(*ranked[place].overhangs) : truss.design();
        // Item 1 of the output and ranked[place] stay the same truss, as one item goes for each
        // step. Of three trusses two can be dropped; at the third the count is 1, so its verdict
        // stands whether it works or not. Without a ranking the count is 0 and there is no second
        // try.
        if (!(verdict && verdict->works) && ranking.Optimized_ItemCount() > 1) {
            ranking.Optimized_RemoveItem(1);
            takeBack(output, earlierMessages);
            continue;
        }
        if (!verdict) return false;

        // A truss that does not work gets here too. The answer true means that one was designed,
        // not that it passes.
        WriteResults(truss.context(), *verdict, member);
        if (member.Settings()->Action == mirevo::apiLoadTables) writeChordGrades(truss.context(), output);
        return true;
    }
}

bool carryOut(const Request& request, Helpers& helpers) {
    Services& services = request.engine.services;
    const std::int32_t action = request.member.Settings()->Action;
    if (action == mirevo::apiDesignOnly || action == mirevo::apiLoadTables) return designBest(request);
    if (action != mirevo::apiOptimizeDesign)
        refuse(services, reasonAction, {.Value = platform::plain(action)});

    const Ranking ranking = rankCandidates(request, helpers);
    // The whole list has to be in place before designBest, which removes failed trusses from its
    // front.
    for (const RankedTruss& truss : ranking.trusses) request.member.Output()->Optimized_AddItem(truss.item);
    const bool designed = designBest(request, ranking.trusses);
    if (!ranking.isComplete) fileText(services, textRankingIncomplete);
    return designed;
}

// How a design would carry the overhangs. Nothing else is left of its trial.
ByEnd<OverhangKind> findOverhangs(const Request& request) {
    RunFlags& flags = request.engine.services.flags;
    const RunFlags before = flags;
    mirevo::Output& output = *request.member.Products(1)->Output();
    const std::int32_t earlierMessages = output.Messages_Count();
    const ByEnd<OverhangKind> overhangs = ProductDesign(request, output).findOverhangs();
    takeBack(output, earlierMessages);
    // The save-only run that follows must not see flags that the trial has changed.
    flags = before;
    return overhangs;
}

}  // namespace

void QW_Processor::PreInitialize(mirevo::Member& member) {
    TransferUnitsAndApplication(*member.Settings(), engine);
}

std::int32_t QW_Processor::RunDesign(mirevo::Member& member) {
    const bool searchAllLayouts = (takeOptions(member) & searchAllLayoutsBit) != 0;
    member.Output()->clear();
    if (member.Products_Count() == 0) return platform::errIndex;

    Services& services = engine.services;
    const std::shared_ptr<mirevo::Output> output = member.Products(1)->Output();
    output->clear();
    const MessagesTo filing(services, output);
    if (engine.startFailure()) {
        fileConstraint(services, *output, *engine.startFailure());
        return trussNotDesigned;
    }

    const std::int32_t status = answer(member, searchAllLayouts);
    // Gives a reason to failures that filed none of their own, such as a design that ended without
    // a verdict.
    if (status != trussDesigned && !showsConstraint(*output))
        fileConstraint(services, *output, services.texts.caption(textLayoutNotDesigned));
    // Reached after failures too, since answer turns the exceptions it catches into a status.
    engine.JobPreparationActive = services.flags.AutomationInputFlag = false;
    return status;
}

std::int32_t QW_Processor::answer(mirevo::Member& member, bool searchAllLayouts) {
    Services& services = engine.services;
    const mirevo::Output& output = *member.Products(1)->Output();
    services.flags.ShuttingDown = false;
    try {
        // Optional, so that the scratch job can end before a save-only run begins. The trial of
        // findOverhangs needs it and has to come before the reset; request is built on it and must
        // not be used afterwards. An exception ends the job before the handlers run.
        std::optional<ScratchJob> job(std::in_place, engine, scratchFolder);
        const Request request{engine, member, *job, view, searchAllLayouts};
        if (member.Settings()->Action != mirevo::apiSaveOnly)
            return carryOut(request, helpers) ? trussDesigned : trussNotDesigned;

        const ByEnd<OverhangKind> overhangs = findOverhangs(request);
        job.reset();  // the user's own job comes in its place
        runSaveOnly(engine, member, overhangs, windows);
        return trussDesigned;
    } catch (const Refused&) {
        return trussNotDesigned;
    } catch (const platform::Error& error) {
        // Only a positive number can be passed on as the status: 0 would read as trussDesigned.
        if (error.number <= 0) {
            reportUnexpectedError(services, error);
            return trussNotDesigned;
        }
        fileConstraint(services, output, error.what());
        return error.number;
    } catch (const std::exception& error) {
        fileConstraint(services, output, error.what());
        return trussNotDesigned;
    }
}

}  // namespace trelvapi
