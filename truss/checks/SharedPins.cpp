/*
 * Gives neighbouring webs their places in pairs, and from these tells which web end is to be
 * forked near a support. PairWebs has to run first, and again after a change of bearing, since
 * WebEndNode and AdjacentEndWeb read the PairPosition it writes. Those two only answer and change
 * no web. In their answers nullopt means that nothing is asked for, which differs from a web with
 * no end marked.
 */
#include "SharedPins.h"

#include <algorithm>

#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// A number outside the table is ignored, so callers may step past the first or last web.
void setPosition(Table<WebDesign>& webs, int web, int position) {
    if (webs.has(web)) webs[web].PairPosition = position;
}

bool hasPosition(const Table<WebDesign>& webs, int web, int position) {
    return webs.has(web) && webs[web].PairPosition == position;
}

int opposite(int position) {
    return position == firstOfPair ? secondOfPair : firstOfPair;
}

// The web that leaves a support toward the span, and its two neighbours.
void pairAtSupport(const TrussModel& model, const TrussInput& input, Table<WebDesign>& webs, End end,
                   int web) {
    const bool onTopChord = bearsOnTopChord(input.BearingLocation, end);
    const int position = onTopChord ? secondOfPair : firstOfPair;
    // The web on the outer side gets the same place as this one. At a top chord support with a
    // single pin it stays open, for alternate to fill.
    if (!onTopChord || model.SupportNodes[end].secondPin) setPosition(webs, web - inward(end), position);
    setPosition(webs, web, position);
    setPosition(webs, web + inward(end), opposite(position));
}

// Each web after `from` that is still open, up to `to`, gets the opposite of the one before it.
void alternate(Table<WebDesign>& webs, int from, int to, int step) {
    // Multiplying by the step lets one condition end the loop in both directions.
    for (int web = from + step; (to - web) * step >= 0; web += step) {
        if (!webs.has(web) || webs[web].PairPosition) continue;
        webs[web].PairPosition = hasPosition(webs, web - step, firstOfPair) ? secondOfPair : firstOfPair;
    }
}

// The end of the truss at which the web touches a bearing pin.
std::optional<End> WebEndSupport(const TrussModel& model, int web) {
    const MemberEnds& nodes = model.MemberNodes[web];
    // An empty optional compares less than any value, so the maximum is the support that was
    // found, if there is one.
    return std::max(model.supportAt(nodes.start), model.supportAt(nodes.end));
}

ForkedEnds forkedAt(int web, End webEnd) {
    return {web, {webEnd == End::left, webEnd == End::right}};
}

// The fork goes to the second of the pair.
int webWithFork(const Table<WebDesign>& webs, int web, int neighbour) {
    // The neighbour is chosen only if it is second and this web is not. With no places set, the
    // web itself takes the fork.
    return !hasPosition(webs, web, secondOfPair) && hasPosition(webs, neighbour, secondOfPair) ? neighbour
                                                                                               : web;
}

bool forksBothEnds(const BearingClipRecord& clip) {
    return clip.Style == ClipStyle::flush || clip.ClipID == 606 || clip.ClipID == 607;
}

bool needsForkAtSupport(const WebMaterialRow& tube) {
    return (tube.Diameter == 1.125 && tube.Gauge == 13) || tube.Gauge == 14;
}

}  // namespace

void PairWebs(const TrussModel& model, const TrussInput& input, Table<WebDesign>& webs) {
    // alternate skips webs that have a place, so old places must go first.
    for (WebDesign& web : webs) web.PairPosition.reset();

    const SupportPins& leftPins = model.SupportNodes[End::left];
    int left = 0;
    int right = 0;
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        const MemberEnds& nodes = model.MemberNodes[web];
        // With two bearing pins on the left, the web that ends on the first pin is found, and the
        // next one leads into the span.
        if ((leftPins.secondPin ? nodes.end : nodes.start) == leftPins.pin) {
            left = leftPins.secondPin ? web + 1 : web;
            pairAtSupport(model, input, webs, End::left, left);
        } else if (nodes.end == model.SupportNodes[End::right].pin) {
            right = web;
            pairAtSupport(model, input, webs, End::right, right);
        }
    }

    // Of eight webs with supports at 1 and 8 the middle is 4. The left side fills up to it first,
    // so webs 4 and 5 may get the same place.
    const int middle = (left + right) / 2;
    alternate(webs, left, 1, -1);
    alternate(webs, left, middle, 1);
    alternate(webs, right, middle, -1);
    alternate(webs, right, model.WebMemberCount, 1);
}

std::optional<ForkedEnds> WebEndNode(const TrussModel& model, const TrussInput& input,
                                     const Table<WebDesign>& webs, int web, End webEnd,
                                     const BearingClipRecord& clip) {
    const std::optional<End> support = WebEndSupport(model, web);
    if (!support || input[*support].VerticalWeb) return std::nullopt;
    if (forksBothEnds(clip)) return ForkedEnds{web, {true, true}};
    if (!hasTwinChords(input.Series)) return std::nullopt;

    const int forked = webWithFork(webs, web, web + inward(*support));
    // The fork sits at the pin that the two webs share. For web 1 standing on its left end that is
    // its own right end, or the left end of web 2.
    return forkedAt(forked, forked == web ? other(webEnd) : webEnd);
}

std::optional<ForkedEnds> AdjacentEndWeb(const TrussModel& model, const TrussInput& input,
                                         const Table<WebDesign>& webs, int web, End trussEnd,
                                         const WebMaterialRow& tube, bool secondWeb) {
    if (input[trussEnd].VerticalWeb) return std::nullopt;
    const ForkedEnds unmarked{std::clamp(web, 1, model.WebMemberCount), {}};
    if (unmarked.web != web) return unmarked;

    const std::optional<End> support = WebEndSupport(model, web);
    // A web on a support pairs with the next one inward, any other with the next one outward.
    const int neighbour = support ? web + inward(*support) : web - inward(trussEnd);
    if (!support && !(secondWeb && webs.has(neighbour) && webs[neighbour].EndSupport[trussEnd]))
        return unmarked;

    if (hasTwinChords(input.Series)) return unmarked;
    if (!isRoutedSeries(input.Series)) return std::nullopt;
    if (!needsForkAtSupport(tube)) return unmarked;

    // The fork is at the pin that the two webs share.
    const int forked = webWithFork(webs, web, neighbour);
    // True if the forked web is the one on the support, whichever of the two was asked about. Its
    // shared pin lies away from the truss end, while the other web's lies toward it.
    const bool forkedWebBears = (forked == web) == support.has_value();
    return forkedAt(forked, forkedWebBears ? other(trussEnd) : trussEnd);
}

}  // namespace trelvapi
