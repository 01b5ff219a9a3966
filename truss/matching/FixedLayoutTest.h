// What the tests of fixed layouts share.
#pragma once
#include <gtest/gtest.h>

#include "FixedLayoutDesign.h"
#include "truss/layout/PanelInputs.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {

// A layout of twelve panels of 24 on the top chord.
inline FixedPanelLayout layoutOfTrussR() {
    FixedPanelLayout layout;
    layout.Groups[Chord::top].add({12, 24, true});
    layout.Groups[Chord::bottom].add({11, 24, true});
    layout.EndToLeftFirstPin = 3;
    layout.FirstWeb = 12;
    layout.NumberWebs = 1;
    layout.BearingPins = {1, 0, 13, 0};
    return layout;
}

struct FixedTruss : DesignedTruss {
    using DesignedTruss::DesignedTruss;

    // Begins a new run, and takes it up to the model of the layout, which stands both in the record and in
    // the form.
    bool build(const FixedPanelLayout& layout, LayoutSource source = LayoutSource::stored) {
        prepare();
        options.FixedLayoutRequested = true;
        records.design.PanelLayout = layout;
        LoadPanelInputs(units, layout, forms.gfrmPanels);
        bool isBuilt = false;
        EXPECT_EQ(PrepareDesignRun(context(), [&] { isBuilt = TryFixedLayout(context(), state, source); }),
                  std::nullopt);
        return isBuilt;
    }

    // Does a whole run on what the Panels form holds.
    std::optional<RunStop> designFixed() {
        options.FixedLayoutRequested = true;
        return AutomatedAnalysis(context(), fixedLayoutDesign(context()));
    }

    std::string text(int number) const { return services.texts.caption(TextId{number}); }

    FixedLayoutState state;
};

}  // namespace trelvapi
