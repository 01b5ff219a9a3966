/*
 * Fills in what the workspace's results say about hangers: the offer for an end, and the place in
 * it of the hanger stored in the member. A full request does the left end first and hands its
 * offer on to the right one, while an edit asks for its own end only. Without results, or with
 * open-web ones, no hangers are asked for or picked.
 */
#include "HangerResults.h"

namespace selvara {
namespace {

EndHangers askFor(Editing member, MemberEnd end, const HangerOffer& justBefore = {}) {
    DesignRun& run = member.output();
    EndHangers hangers{.offer = run.GetHangerCollection(end, justBefore), .needed = run.needsHanger(end)};
    hangers.chosen = SelectStoredHanger(member, end, hangers.offer);
    return hangers;
}

bool hasHangers(const Workspace& workspace) {
    return workspace.results() && !workspace.results()->openWeb;
}

}  // namespace

void ShowHangerResults(Workspace& workspace) {
    if (!hasHangers(workspace)) return;
    const EndHangers left = askFor(workspace.member(), leftEnd);
    workspace.hangers(leftEnd, left);
    workspace.hangers(rightEnd, askFor(workspace.member(), rightEnd, left.offer));
}

void changeHangerRequest(Workspace& workspace, MemberEnd end, const std::function<void(Editing)>& change) {
    if (!workspace.mayEnter()) return;
    change(workspace.member());
    if (hasHangers(workspace)) workspace.hangers(end, askFor(workspace.member(), end));
}

void pickHanger(Workspace& workspace, MemberEnd end, int place) {
    if (!workspace.mayEnter() || !hasHangers(workspace)) return;
    EndHangers hangers = workspace.results()->hangers[end];
    hangers.chosen = place;
    // value() throws where the offer has no list, and the results then keep their former choice.
    if (place < 0)
        clearHanger(workspace.member(), end);
    else
        chooseHanger(workspace.member(), end, hangers.offer.list.value().at(place));
    workspace.hangers(end, std::move(hangers));
}

}  // namespace selvara
