/*
 * Reads an open document in two ways: as a flat list of its members, and as one finished design
 * put into words. The list is built from nested pick lists, projects outside and their members
 * inside. The design is judged by shares, an applied value over its allowable, and the largest
 * share so far passes from check to check in one local result. The functions keep nothing between
 * calls and don't call one another.
 */
#include "ProjectMembers.h"

#include <cmath>

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

std::vector<ListedMember> membersOf(clsArdeno& document) {
    std::vector<ListedMember> members;
    const clsProject& file = document.Project();
    const platform::Grid projects = file.PickList(projectRecord);
    // A grid is indexed by column and then by row. An empty one has no column 0, so this test must
    // come before the size is read.
    for (std::size_t i = 0; !projects.empty() && i < projects[0].size(); ++i) {
        const platform::Grid list = file.PickList(spansRecord, platform::as<std::int32_t>(projects[0][i]));
        for (std::size_t j = 0; !list.empty() && j < list[0].size(); ++j)
            members.push_back({platform::as<std::int32_t>(list[0][j]), platform::textOf(list[1][j])});
    }
    return members;
}

std::string productText(const IDesign& design) {
    const std::string plies = design.Multiple() > 1 ? platform::plain(design.Multiple()) + " x " : "";
    return plies + withInchMark(design.ProductName());
}

Control governing(const DesignRun& run) {
    const IDesign& design = run.Design();
    Control largest;
    if (run.QW()) largest = {"critical component", run.QW()->DesignOutput().CriticalComponentPercent};
    const auto compare = [&](const char* name, double applied, double allowable) {
        // An allowable of 0 gives a share of 0, so such a check can't govern. The sign is dropped:
        // -1200 against 2000 counts as 0.6.
        const double share = allowable == 0 ? 0 : std::abs(applied / allowable);
        // On a tie the earlier check keeps its place, so the order of the calls below decides
        // which name is shown.
        if (share > largest.Share) largest = {name, share};
    };
    if (design.ICrossSection()) {  // a beam gets the bearing that its reactions need
        compare("end reaction", design.ControlReaction(1), design.DesignReaction(1).Value);
        compare("inner reaction", design.ControlReaction(2), design.DesignReaction(2).Value);
    }
    compare("moment", design.ControlMoment(1), design.DesignMoment(1).Value);
    compare("moment at a support", design.ControlMoment(2), design.DesignMoment(2).Value);
    compare("shear", design.ControlShear(), design.DesignShear().Value);
    compare("shear at a hole", design.ControlHoleShear(), design.DesignHoleShear().Value);
    const auto compareDeflections = [&](const char* ofLive, const char* ofTotal,
                                        const DeflectionSearch& where) {
        const LargestDeflection live = design.MaximumDeflectionLL(where),
                                total = design.MaximumDeflectionTL(where);
        compare(ofLive, live.Value, live.Allowable);
        compare(ofTotal, total.Value, total.Allowable);
    };
    compareDeflections("live load deflection", "total load deflection", {});
    if (design.IsLattica())  // a joist's may also keep to a limit in inches
        compareDeflections("overhang's live load deflection", "overhang's total load deflection",
                           {.MemberKind = overhangMembers});
    return largest;
}

}  // namespace selvara
