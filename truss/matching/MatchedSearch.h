// The search for the layout of a matched truss.
#pragma once
#include <optional>
#include <vector>

#include "MatchedEndPanels.h"
#include "truss/design/RunStop.h"

namespace trelvapi {

class MatchedSearch {
public:
    MatchedSearch(const DesignContext& context, const MatchedLayout& layout)
        : context(context), layout(layout) {}

    // Gives each template, once they are read, the carried-over panels, and a panel at every free end.
    void PrepareTemplateCounts();

    // Meshes the first template with the fewest main panels. There may be no model afterwards.
    void meshFirstLayout();

    // Designs the first layout that passes, or says in the design form that there is none. Answers a stop
    // only when that layout cannot be meshed again.
    std::optional<RunStop> RunMatchedLayoutSearch();

private:
    enum class Outcome { passes, fails, needsCamber };

    std::vector<MatchedPass> passesOfTemplate(int endPattern);
    bool IsNewPanelCombination();
    bool SearchMatchedTemplates();
    Outcome DesignMatchedLayout();
    bool meshAndSetUp();
    bool hasGainedCamberShift();
    std::optional<RunStop> designBestLayout();
    void tellOfNoLayout();

    const DesignContext& context;
    const MatchedLayout& layout;
    const TrussInput& input = context.job.input;
    RunControl& control = context.run.control;
    MeshRecords& mesh = context.run.mesh;

    MatchedPass pass;
    FixedLayoutState built;
    const MatchedEndPanels ends{layout, pass, input, context.job.chords, context.run.properties.PanelSizes,
                                mesh};

    // The combinations that were tried: by the top and the bottom panels of the free end, and by whether any
    // of those is scaled.
    FixedTable<FixedTable<FixedTable<bool, 0, 1>, 0, 10>, 0, 10> TriedCombinations;
};

}  // namespace trelvapi
