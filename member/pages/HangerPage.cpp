/*
 * Shows a pane for each end of the member and prefers the tab of an end that needs a hanger.
 * Without results, or with those of an open web, display() works on a default set of ends.
 */
#include "HangerPage.h"

#include "HangerPane.h"
#include "PageLayout.h"

namespace selvara {

HangerPage::HangerPage(PageWindow& owner)
    : Page(owner),
      withoutHangers(note("Neither end hangs in a hanger: each has an overhang or bears on its bottom.")) {
    for (const MemberEnd end : {leftEnd, rightEnd}) {
        panes[end] = new HangerPane(owner, end);
        tabs.addPage(end == leftEnd ? "Left End" : "Right End", panes[end]);
    }
    fill(*this, column({withoutHangers, {&tabs, 1}}));
    setFocusProxy(panes[leftEnd]);
}

void HangerPage::display() {
    const std::optional<Results>& results = workspace.results();
    const bool hasHangers = results && !results->openWeb;
    const Numbered<EndHangers, 1, 2> none;
    const auto& ends = hasHangers ? results->hangers : none;
    for (const MemberEnd end : {leftEnd, rightEnd}) {
        // The pane reads the run's hanger for its end, so it is filled only when such results
        // exist.
        if (hasHangers) panes[end]->display(ends[end]);
        panes[end]->setEnabled(ends[end].needed);
        tabs.enable(end, ends[end].needed);
    }
    withoutHangers->setHidden(ends[leftEnd].needed || ends[rightEnd].needed);
    const MemberEnd other = tabs.current() == leftEnd ? rightEnd : leftEnd;
    // The open tab is left only if the other end needs a hanger and this one does not.
    if (!ends[tabs.current()].needed && ends[other].needed) tabs.open(other);
    setFocusProxy(panes[tabs.current()]);
}

}  // namespace selvara
