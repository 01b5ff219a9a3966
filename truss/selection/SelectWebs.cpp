/*
 * Chooses a tube for each web, or rates tubes already chosen, against the larger demands of the
 * analysis. The choice goes in pairs: the first web of a pair is settled, marks its neighbours for
 * a fork where it needs one, and the second web then has to find a tube that suits the marks.
 * Marks, rows and ratios all live in the web table, which the steps read and write in turn, so
 * their order matters. Rating alone leaves rows and marks as they were.
 */
#include "SelectWebs.h"

#include "EndWebs.h"
#include "TextNumbers.h"
#include "WebDemands.h"
#include "truss/checks/SharedPins.h"
#include "truss/checks/WebChecks.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

// A web with both kinds of hole needs a tube made for that, and any other web a tube with its own
// pin code. Zones of 0 fit no tube.
bool WebFitsHoleType(int pinZones, const WebMaterialRow& tube) {
    if (pinZones == transitionHoles) return tube.TransitionWeb == transitionHoles;
    return pinZones > 0 && tube.PinCodeID == pinZones;
}

// Works on the web table in place and keeps references, so the context, the tables and the
// lightest rows must outlive it. The lightest rows must not be the table itself, since run()
// clears that first.
class WebSelection {
public:
    WebSelection(const SelectionContext& context, MemberDesignTables& tables,
                 const Table<WebDesign>& lightest)
        : context(context), tables(tables), lightest(lightest) {}

    // The first of each pair is chosen before the second, which must be able to take it in.
    void run() {
        for (WebDesign& web : webs) {
            web.MaterialRow = 0;
            web.SideFlag = {};
        }
        // The clips come before any tube is chosen, because the marks they set limit which tubes
        // suit a web.
        for (int web = 1; web <= webs.last(); ++web) forkForClips(web);
        for (int web = 1; web <= webs.last(); ++web) {
            if (webs[web].PairPosition != firstOfPair) continue;
            chooseTube(web);
            // The neighbours are marked before the second loop reaches them, so that they choose
            // among the forked tubes.
            if (isSpecialCompressionWeb(tubeOf(web))) forkNeighbours(web);
        }
        for (int web = 1; web <= webs.last(); ++web) {
            if (!isSecondOfPair(web)) continue;
            chooseTube(web);
            if (tubeOf(web).SplitOrForkTensionWeb == 1) forkOppositeSupport(web);
        }
    }

private:
    const WebMaterialRow& tubeOf(int web) const { return tubes[webs[web].MaterialRow]; }
    bool isSecondOfPair(int web) const { return webs.has(web) && webs[web].PairPosition == secondOfPair; }

    // No end is forked on a bearing pin, unless the clip asks for it.
    void forkIfFree(int web, End webEnd) { webs[web].SideFlag[webEnd] = !webs[web].EndSupport[webEnd]; }

    void forkForClips(int web) {
        for (End webEnd : bothEnds) {
            const std::optional<End> support = webs[web].EndSupport[webEnd];
            if (!support || isCantilever[webEnd]) continue;
            const auto forked =
                WebEndNode(model, input, webs, web, webEnd, input.BearingClipRecords[*support]);
            // The clip may ask for the fork on another web than the one on the support. Marks are
            // added here and none is taken away.
            for (End end : bothEnds) {
                if (forked && forked->marked[end]) webs[forked->web].SideFlag[end] = 1;
            }
        }
    }

    void forkNeighbours(int web) {
        for (End side : bothEnds) {
            // For web 2 this is web 1 on the left, marked at its right end, and web 3 on the
            // right, marked at its left end: in each case the end that meets the special web.
            const int neighbour = web - inward(side);
            if (isSecondOfPair(neighbour)) forkIfFree(neighbour, other(side));
        }
    }

    // A forked tube that stands on a support has its fork at the other end, but not under a cantilever.
    void forkOppositeSupport(int web) {
        for (End webEnd : bothEnds) {
            const std::optional<End> support = webs[web].EndSupport[webEnd];
            if (!support) continue;
            forkIfFree(web, other(webEnd));
            // Takes back the mark set just above. rateWebs knows such a web by its tube and
            // support instead.
            if (isCantilever[*support]) webs[web].SideFlag[other(webEnd)] = 0;
            return;
        }
    }

    // The end of the truss at which the web, or the one outside it, stands on a bearing pin.
    std::optional<End> bearingSide(int web) const {
        const SupportPins& left = model.SupportNodes[End::left];
        const auto bearsLeft = [&](int member) {
            return webs.has(member) && (model.MemberNodes[member].start == left.pin ||
                                        model.MemberNodes[member].end == left.secondPin);
        };
        const auto bearsRight = [&](int member) {
            return webs.has(member) && model.MemberNodes[member].end == model.SupportNodes[End::right].pin;
        };
        // The web itself is asked before its neighbours, so a web on the right support is not
        // counted to the left because the one before it bears there. Web 2 belongs to the left if
        // web 1 stands on it.
        if (bearsLeft(web)) return End::left;
        if (bearsRight(web)) return End::right;
        if (bearsLeft(web - 1)) return End::left;
        if (bearsRight(web + 1)) return End::right;
        return std::nullopt;
    }

    // The fork that a thick tube needs near a support stays, whichever tube is chosen in the end.
    void forkForThickTube(int web, End side, const WebMaterialRow& tube) {
        // The web to be forked can differ from the one asked about, so the neighbours are asked
        // too, and an answer that names another web is passed over.
        for (int near = web - 1; near <= web + 1; ++near) {
            const auto forked = AdjacentEndWeb(model, input, webs, near, side, tube);
            if (!forked || forked->web != web) continue;
            if (forked->marked[End::left]) {
                forkIfFree(web, End::left);
            } else if (forked->marked[End::right]) {
                forkIfFree(web, End::right);
            }
        }
    }

    // Asks whether some forked tube has the right holes. Whether it can carry the neighbour shows
    // when that one is chosen.
    bool ForkWebAvailable(int web) const {
        return isSecondOfPair(web) && std::ranges::any_of(tubes, [&](const WebMaterialRow& tube) {
                   return tube.SplitOrForkTensionWeb != 0 && WebFitsHoleType(webs[web].PinZones, tube);
               });
    }

    bool endsSuit(int web, const WebMaterialRow& tube) const {
        // A special tube needs a bearing pin or a neighbour that can be forked at both ends. Any
        // other tube has to be forked if its web bears a mark; a forked tube passes with or
        // without one.
        if (!isSecondOfPair(web) && isSpecialCompressionWeb(tube)) {
            return std::ranges::all_of(bothEnds, [&](End side) {
                return webs[web].EndSupport[side] || ForkWebAvailable(web - inward(side));
            });
        }
        return tube.SplitOrForkTensionWeb != 0 || webs[web].SideFlag == ByEnd<int>{};
    }

    bool mayStandOnSupport(int web, const WebMaterialRow& tube) const {
        const ByEnd<std::optional<End>>& supports = webs[web].EndSupport;
        // With a support at both ends, the right end of the web decides. The permission is looked
        // up by the end of the truss, not of the web.
        const std::optional<End> support = supports[End::right] ? supports[End::right] : supports[End::left];
        return !support || tube.StarterAllowed[*support];
    }

    // Writes the ratios into the web's entry as well as returning the governing one, so the entry
    // shows the tube rated last.
    double rate(int web, int row) {
        CheckWebs(context, tables, web, row, demands[web]);
        return governingRatio(webs[web]);
    }

    // Takes the first tube within the limit, or else the one with the smallest ratio. With a limit
    // of 1 and ratios of 1.3, 1.1 and 1.2 the second is kept.
    void chooseTube(int web) {
        const double allowed = std::min(context.ratioLimit(), 1.0);
        // When webs are strengthened, a web does not go back to a row before the one it had.
        const int firstRow = lightest.has(web) ? lightest[web].MaterialRow : 1;
        const std::optional<End> side = isSecondOfPair(web) ? bearingSide(web) : std::nullopt;

        std::optional<double> best;
        for (int row = 1; row <= tubes.last(); ++row) {
            const WebMaterialRow& tube = tubes[row];
            if (!WebFitsHoleType(webs[web].PinZones, tube)) continue;
            // Comes before the test of the first row, so that rows too light to be taken again
            // still set the forks they set in the first choice.
            if (side) forkForThickTube(web, *side, tube);
            if (row < firstRow || !endsSuit(web, tube) || !mayStandOnSupport(web, tube)) continue;

            const double ratio = rate(web, row);
            // A tie keeps the earlier row, as a later one must be better to replace it.
            if (best && ratio >= *best) continue;
            best = ratio;
            webs[web].MaterialRow = row;
            if (ratio <= allowed) return;
        }
        if (!best) throw engineError(context.services, textNoWebMaterial);
        // The last tube rated need not be the best, so the chosen one is rated again to put its
        // own ratios in the entry.
        rate(web, webs[web].MaterialRow);
    }

    // Members are initialised in the order they stand here. The ones below are built from the
    // context and the tables, which therefore have to come first.
    const SelectionContext& context;
    MemberDesignTables& tables;
    const Table<WebDesign>& lightest;

    const TrussModel& model = context.model;
    const TrussInput& input = context.input;
    const Table<WebMaterialRow>& tubes = context.properties.WebMaterialTable;
    const ByEnd<bool>& isCantilever = context.analysed.index.CantileverEnd;
    const Table<BySense<double>> demands = CalcWebAxialForces(context);
    Table<WebDesign>& webs = tables.Webs;
};

// Whether the web is forked under a cantilever. Such a fork has no mark, and rated without one, the tube
// would count as the wrong kind and carry no compression.
bool isForkedUnderCantilever(const CheckContext& context, const WebDesign& web) {
    return context.properties.WebMaterialTable[web.MaterialRow].SplitOrForkTensionWeb == 1 &&
           std::ranges::any_of(web.EndSupport, [&](std::optional<End> support) {
               return support && context.analysed.index.CantileverEnd[*support];
           });
}

void SetFlattenedEndWebs(const CheckContext& context, MemberDesignTables& tables) {
    tables.FlattenedEndWebs = flattenedEndWebs(context.model, context.input, context.analysed.index);
}

}  // namespace

void SelectWebs(const SelectionContext& context, MemberDesignTables& tables,
                const Table<WebDesign>& lightest) {
    // A web that is missing from the lightest rows starts at row 1, so an empty table leaves the
    // choice free.
    SetFlattenedEndWebs(context, tables);
    WebSelection(context, tables, lightest).run();
}

void rateWebs(const SelectionContext& context, MemberDesignTables& tables) {
    SetFlattenedEndWebs(context, tables);
    const Table<BySense<double>> demands = CalcWebAxialForces(context);
    for (int web = 1; web <= context.model.WebMemberCount; ++web) {
        WebDesign& design = tables.Webs[web];
        // The marks are set at both ends for the check alone and then put back, so the entry stays
        // equal to the one that the selection left.
        const ByEnd<int> marks = design.SideFlag;
        if (isForkedUnderCantilever(context, design)) design.SideFlag = {1, 1};
        CheckWebs(context, tables, web, design.MaterialRow, demands[web]);
        design.SideFlag = marks;
    }
}

}  // namespace trelvapi
