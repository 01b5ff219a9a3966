// What the tests of this folder share: a truss that is analysed, with its materials chosen by a plain rule.
#pragma once
#include <gtest/gtest.h>

#include "DesignData.h"
#include "PinHoles.h"
#include "platform/testing/ErrorOf.h"
#include "truss/analysis/LayoutAnalysis.h"
#include "truss/loads/LoadFactors.h"
#include "truss/loads/LoadGroups.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {

// The sample has the design cases 1, dead load with the duration factor 0.9, and 2, full load.
constexpr int deadCase = 1;
constexpr int fullCase = 2;

struct CheckedTruss : MeshedTruss {
    explicit CheckedTruss(Fixture fixture = Fixture::sample) : MeshedTruss(fixture) { analyse(); }

    CheckContext checks() { return {{services, records, properties, mesh.bearings, model}, analysed}; }

    void analyse() {
        const RunLoads run{ReadLoadGroups(services, job, records),
                           ReadLoadFactors(services, records.project, records.parameters)};
        analysed = analyseLayout(checks(), run);
        addArrangements(checks(), analysed);
        setUp();
    }

    // Gives the truss the first grade, the lightest tube and as many standard pins as may be. It can be
    // called anew after a change of `cases`.
    void setUp() {
        tables = SetDesignData(checks(), control.ReactionFlags);
        if (control.ReactionFlags.NegativeReactionsFound) return;
        std::ranges::fill(tables.NodeChordRow, 1);
        SetPinZones(model, records.input, tables, tables.TransitionRange);
        for (WebDesign& web : tables.Webs) web.MaterialRow = web.PinZones;
        SetRoutes(checks(), tables);
    }

    void setDuration(int designCase, float factor) { cases.DurationFactors[designCase] = factor; }

    AnalysedLayout analysed;
    LoadCaseTables& cases = analysed.cases;
    MemberDesignTables tables;
};

}  // namespace trelvapi
