// The first stage of the search: more and more main panels, all of one length.
#include <algorithm>
#include <cmath>

#include "ControllingCheck.h"
#include "FixedPin.h"
#include "GivingUp.h"
#include "HopelessLayouts.h"
#include "LayoutSearch.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

constexpr int usualExtraPanels = 7, mostExtraScissorsPanels = 14;
constexpr double mainPanelMargin = 2;  // inches above the shortest main panel
constexpr double strongTaper = 8;      // inches between the depths of the ends

class MainPanelSearch {
public:
    MainPanelSearch(const DesignContext& context, LayoutSearchState& search)
        : context(context), search(search) {}

    int run() {
        const int first = input.FixedPin && !hasRidge(input.Profile) ? 1 : 0;
        for (int increment = first; increment <= lastIncrement; ++increment) {
            mesh.request.MainPanelIncrement = increment;
            if (!tryLayout()) break;
        }
        return heavyOverloads;
    }

private:
    // Under a ridge the panels may only become so short that the webs still open.
    int MainIncrementLimit() const {
        if (input.Profile == TrussProfile::scissors) return mostExtraScissorsPanels;
        const int mostExtraPanels = std::max(usualExtraPanels, extraPanelsOfShallowEnd());
        if (!isPitched(input.Profile)) return mostExtraPanels;
        const ChordGeometry& chords = context.job.chords;
        const double chordLength = chords.DesignSpan / std::cos(endSlope(chords, Chord::bottom, End::left));
        const double shortestPanel = RidgePanelMinimum(input, context.run.properties) - 1.0 / 3;
        const int mostPanels = platform::toInt32(std::trunc(chordLength / shortestPanel));
        return std::min(mostExtraPanels, mostPanels - mesh.request.BasePanelCount + 2);
    }

    // How many panels more than the fewest let the webs of a shallower end stand. The fewest suit the depth
    // at the deepest place.
    int extraPanelsOfShallowEnd() const {
        if (input.Profile == TrussProfile::parallel) return 0;
        const Properties& properties = context.run.properties;
        const double depth = std::min(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
        const double longestPanel = 2 * (depth - properties.Series.ChordDepth) /
                                    std::tan(radiansOf(properties.WebAngles.MinimumWebChordAngle));
        return platform::toInt32(std::ceil(context.job.chords.DesignSpan / longestPanel)) -
               mesh.request.BasePanelCount;
    }

    // After so many layouts that come near to passing, the templates take over.
    int countableTrialLimit() const {
        const bool tapersStrongly =
            input.Profile == TrussProfile::tapered &&
            std::abs(input.LeftEnd.TrussDepth - input.RightEnd.TrussDepth) >= strongTaper;
        if (tapersStrongly || input.LeftEnd.VerticalWeb || input.RightEnd.VerticalWeb ||
            mesh.ends.PitchedEvenPanelFlag || input.Profile == TrussProfile::scissors) {
            return lastIncrement;
        }
        return input.Profile == TrussProfile::parallel ? 3 : 4;
    }

    // This and the steps below answer whether the stage goes on.
    bool tryLayout() {
        context.view.pauseAfterTrial();
        const std::optional<MeshObstacle> obstacle = MeshTruss(context);
        if (context.run.properties.PanelSizes.MinimumMainPanelSize + mainPanelMargin >
            model.MainPanelLength) {
            comment(texts.caption(textPanelsAtTheirShortest));
            mesh.refuse(MeshObstacle::mainPanelLength);
            return false;
        }
        if (obstacle && lacksRoomBeyondSupport(mesh)) {
            search.isHopeless = true;
            return false;
        }
        if (obstacle || !setUp() || control.DesignErrorCount > 0) return true;
        if (loadsForbidDesign(control)) return false;

        judge();
        search.isHopeless = breaksOffAtSupport(context);
        if (!model.DesignPasses) {
            noteOverloadedLayout();
        } else if (!notePassingLayout()) {
            return false;
        }
        return !search.isHopeless && isWorthGoingOn();
    }

    bool setUp() {
        try {
            context.view.showGeometry();
            analyseMesh(context);
            SetUpDesign(context);
            return true;
        } catch (const platform::Error& error) {
            search.lastError = error;
            return false;
        }
    }

    void judge() {
        comment("");
        judgeTrial(context);
        search.endPanels.LogOverloadedEndPanels(context);
        const bool isHeavy = CheckOverloadPercent(context);
        if (isHeavy) ++heavyOverloads;

        if (hasShortEndPanel(End::left) || hasShortEndPanel(End::right))
            mesh.refuse(MeshObstacle::endPanelLength);
        checkTrialWebs(context);
        if (!(isHeavy && failsByRatio(control)) && !shorterPanelsMayDo()) ++countableTrials;
    }

    // Shorter panels stand up webs that are too flat, and give a cantilever other pins.
    bool shorterPanelsMayDo() const {
        const WebAngleResults& webs = mesh.webAngles;
        return model.DesignPasses && !mesh.obstacle && !webs.EndWebAngleFlag && !webs.ShortWebFlag &&
               (webs.WebOrderFlag || (webs.WebChordAngleFlag && !webs.WebPairAngleFlag));
    }

    bool hasShortEndPanel(End end) const {
        const double length = model.EndPanelLength[end];
        return length != 0 && !input[end].VerticalWeb &&
               length < context.run.properties.PanelSizes.MinimumSpecialPanelSize;
    }

    bool notePassingLayout() {
        quenmar::cListBox& overloads = context.form.lstOverLoaded;
        if (hasLayoutFailure(mesh)) {
            comment(texts.caption(textGeometryFails));
            keepStrongShape();
            return overloads.ListCount() > 0 || canBeDrilled(context) ||
                   input.Profile != TrussProfile::scissors;
        }

        context.view.showMaterials();
        overloads.Clear();
        if (input.FixedPin) search.PinMatched = FixedPinClearance(context).PinMatched();
        const bool counts = !input.FixedPin || search.PinMatched;
        comment(texts.caption(counts ? textLayoutPasses : textNoPinAtRidge) + " " +
                mesh.currentTemplate().TemplateDescription);
        if (counts) search.keepIfBest(mesh, {Reached::works});
        if (!counts) mesh.refuse(MeshObstacle::pinAtRidge);

        const bool isDrillable = canBeDrilled(context);
        if (counts) BuildPanelLayoutText(context);
        return !isDrillable && input.Profile != TrussProfile::scissors;
    }

    // A layout that only breaks a rule of its shape may keep it in the tubes of a finished design. Before any
    // that can be built and are too weak it counts as the best of them.
    void keepStrongShape() {
        if (!search.failed || search.failed->attempt.percent >= unknownRatio)
            search.keepIfBest(mesh, {Reached::isTooWeak, control.DesignCapacityLimit});
    }

    void noteOverloadedLayout() {
        search.keepIfBest(mesh, {Reached::isTooWeak, ratioOfTrial(control.controlling)});
        context.view.showMaterials();
        context.view.pauseAfterStage();
    }

    // A pass that has not ended the stage could not be drilled, and is dropped with the end.
    bool isWorthGoingOn() {
        if (mesh.request.MainPanelIncrement < lastIncrement &&
            (failsByRatio(control) || countableTrials < countableTrialLimit())) {
            return true;
        }
        model.DesignPasses = false;
        search.passed.reset();
        return false;
    }

    void comment(const std::string& line) { context.form.txtComment.Text(line); }

    const DesignContext& context;
    LayoutSearchState& search;
    const TextDatabase& texts = context.services.texts;
    const TrussInput& input = context.job.input;
    const RunControl& control = context.run.control;
    MeshRecords& mesh = context.run.mesh;
    TrussModel& model = mesh.model;

    const int lastIncrement = MainIncrementLimit();
    int countableTrials = 0;
    int heavyOverloads = 0;
};

}  // namespace

int SearchMainPanelLayouts(const DesignContext& context, LayoutSearchState& search) {
    return MainPanelSearch(context, search).run();
}

}  // namespace trelvapi
