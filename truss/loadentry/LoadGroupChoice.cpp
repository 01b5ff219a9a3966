/*
 * Builds two lists of load groups to pick from: the stored groups of a member, each with a tick,
 * and the groups that the analysed design cases use, headed by an entry for all of them. The
 * selected numbers are read from the ticks when asked for.
 */
#include "LoadGroupChoice.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "truss/analysis/AnalysedLayout.h"
#include "truss/jobfiles/LoadGroupRows.h"

namespace trelvapi {

namespace {

constexpr TextId textAllGroups{23003};

}  // namespace

LoadGroupChoice::LoadGroupChoice(const JobFile& job, int member) {
    for (const TrussLoadGroup& group : ReadLoadGroupRows(job, member))
        offered.push_back(
            {group.LoadGroup, platform::plain(group.LoadGroup) + ". " + group.LoadGroupComment});
}

void LoadGroupChoice::tickAll(bool ticked) {
    for (Group& group : offered) group.ticked = ticked;
}

std::vector<int> LoadGroupChoice::GetSelectedLoadGroups() const {
    std::vector<int> numbers;
    for (const Group& group : offered) {
        if (group.ticked) numbers.push_back(group.number);
    }
    return numbers;
}

ReportedGroups::ReportedGroups(const TextDatabase& texts, const AnalysedLayout& analysed)
    : offered{texts.caption(textAllGroups)} {
    for (int designCase = 1; designCase <= analysed.cases.DesignCaseCount(); ++designCase) {
        const std::string number = platform::format(analysed.groupOf(designCase).LoadGroup, "00");
        // Several design cases can share a group, so each number is listed once, in order of first
        // use: cases with groups 1, 2, 1 give "01" and "02".
        if (std::ranges::count(offered, number) == 0) offered.push_back(number);
    }
}

void ReportedGroups::choose(int newPlace) {
    place = newPlace;
    // Must follow the new place, which hasAllGroups reads.
    critical = hasAllGroups();
}

}  // namespace trelvapi
