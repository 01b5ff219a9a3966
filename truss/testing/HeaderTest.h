// For tests of the header clip's note: headers on a designed truss, which need not carry them.
#pragma once
#include "truss/design/DesignRun.h"

namespace trelvapi {

inline void hangHeaders(DesignRun& run, std::initializer_list<int> nodes) {
    TrussLoadGroup group;
    for (const int node : nodes) {
        TrussGroupLoad header;
        header.LoadAppliedToID = appliedOnHeader;
        header.PanelPointNode = node;
        group.Loads.add(header);
    }
    run.analysed.loadList.Groups.add(group);
}

}  // namespace trelvapi
