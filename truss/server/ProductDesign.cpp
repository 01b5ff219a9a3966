#include "ProductDesign.h"

#include <algorithm>

#include "MemberLengths.h"
#include "SpanMoment.h"

namespace trelvapi {

ProductDesign::ProductDesign(const Request& request, mirevo::Output& messages)
    : request(request), messages(messages) {}

std::optional<Verdict> ProductDesign::design() {
    return firstWithLayout([this] { return pass->design(); });
}

std::optional<Verdict> ProductDesign::trial(LayoutSearch search) {
    if (search != LayoutSearch::mainPanels) return firstWithLayout([&] { return pass->trial(search); });
    pass.emplace(request, messages, ByEnd<OverhangKind>{});
    return pass->trial(search);
}

template <class Design>
std::optional<Verdict> ProductDesign::firstWithLayout(Design design) {
    pass.emplace(request, messages, ByEnd<OverhangKind>{});
    std::optional<Verdict> verdict = design();
    for (const ByEnd<OverhangKind>& overhangs : otherOverhangs()) {
        if (!pass->lacksLayout()) break;
        if (!canBeCarried(overhangs)) continue;
        messages.clear();
        pass.emplace(request, messages, overhangs);
        verdict = design();
    }
    return verdict;
}

bool ProductDesign::canBeCarried(const ByEnd<OverhangKind>& overhangs) const {
    const DesignContext& context = pass->context();
    return std::ranges::all_of(bothEnds, [&](End end) {
        return overhangs[end] != OverhangKind::onTopChord || !context.job.input[end].IsTopChordBearing ||
               canOverhangAlone(context.job, context.run.properties, end);
    });
}

// Of two overhangs the longer one may still have room.
std::vector<ByEnd<OverhangKind>> ProductDesign::otherOverhangs() const {
    const double left = overhangOf(request.member, End::left), right = overhangOf(request.member, End::right);
    ByEnd<OverhangKind> all;
    for (const End end : bothEnds) {
        if (overhangOf(request.member, end) > 0) all[end] = OverhangKind::onTopChord;
    }
    if (left == 0 && right == 0) return {};
    if (left == 0 || right == 0 || left == right) return {all};
    ByEnd<OverhangKind> shorter;
    shorter[left < right ? End::left : End::right] = OverhangKind::onTopChord;
    return {shorter, all};
}

}  // namespace trelvapi
