// Panel layouts that miss the input, or that a plant would not expect. Inches.
#include <algorithm>
#include <cmath>

#include "Builders.h"
#include "truss/checks/PaintedEnd.h"
#include "truss/geometry/EndGeometry.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/layout/PanelGroups.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// A difference equal to the tolerance still passes. The line shows the size of the miss without
// its sign, so callers may subtract either way round.
MessageLines lineIfMissed(const MessageContext& context, TextId text, double difference, double tolerance) {
    if (std::abs(difference) <= tolerance) return {};
    return {withLength(context, text, std::abs(difference), context.units.DecimalMask(4))};
}

// How many top panels lie between the supports, beyond those that the span alone takes.
int extraTopPanels(const MessageContext& context) {
    // The 1 makes the count take in both bearing members. With members 3 and 12 there are 10 top
    // panels, and if the span alone takes 8, the result is 2. It is negative when the layout has
    // fewer panels than the span takes.
    const ByEnd<int> members = context.index.BearingMember;
    return members[End::right] - members[End::left] + 1 -
           MainPanelCount(context.input, context.job.chords.DesignSpan,
                          context.properties.PanelSizes.MaxTopPanelLength);
}

// How many main panels a chord has in their longest row: a cantilever may have a few of its own.
int mainPanelsOf(const MessageContext& context, Chord chord) {
    const PanelGroups& groups = context.layout.groups.Plain[chord];
    int count = 0;
    for (const PanelGroup& group : groups) {
        // Rows of the main length are compared and not added up: rows of 6 and 2 such panels give
        // 6. A chord without groups gives 0.
        if (isSameLength(group.Length, mainLength(groups))) count = std::max(count, group.Quantity);
    }
    return count;
}

// The pairs of a top and a bottom main length, of which one must fit. A double chord may have two.
std::vector<ByChord<double>> mainLengthPairs(const MessageContext& context) {
    const MainLengths& top = context.layout.camber.MainPanelLengths[Chord::top];
    const MainLengths& bottom = context.layout.camber.MainPanelLengths[Chord::bottom];
    // A second length on one chord is enough to take both pairs from the camber lengths. Otherwise
    // the single pair comes from the plain panel groups.
    if (context.properties.Series.DoubleChord && (top.Second != 0 || bottom.Second != 0)) {
        return {{top.First, bottom.First}, {top.Second, bottom.Second}};
    }
    const ByChord<PanelGroups>& groups = context.layout.groups.Plain;
    return {ByChord<double>{mainLength(groups[Chord::top]), mainLength(groups[Chord::bottom])}};
}

bool mainLengthsFit(const MessageContext& context) {
    const double tolerance = context.input.Profile == TrussProfile::parallel ? 0.01 : 0.02;
    // One pair that fits at one end is enough. The lengths miss only when every pair fails at both
    // ends.
    return std::ranges::any_of(mainLengthPairs(context), [&](const ByChord<double>& lengths) {
        return atEitherEnd([&](End end) {
            // The top length is measured along its own slope, so it is projected onto the bottom
            // chord before they are compared. A top panel of 24 at a cosine of 0.995 covers 23.88.
            // A bottom panel of 23.87 then fits within 0.02, while one of 24 does not.
            const double beneathTop = lengths[Chord::top] * cosineBetweenChords(context.job.chords, end);
            return std::abs(beneathTop - lengths[Chord::bottom]) <= tolerance;
        });
    });
}

}  // namespace

MessageLines bPanelCountWarning(const MessageContext& context) {
    constexpr int noticeablePanels = 2, panelsForHeavyLoad = 2;
    constexpr double heavyConcentratedLoad = 1500;  // lb
    const DesignParameterInput& parameters = context.parameters;
    const bool isCommercial = parameters.MemberApplication == Application::commercialFloor;

    int extra = extraTopPanels(context);
    // Groups that repeat another are left out, so a repeated group cannot push the count up to the
    // limit for many groups.
    const auto groups =
        std::ranges::count(context.analysed.loadList.Groups, false, &TrussLoadGroup::RepeatsAnother);
    bool manyGroups = groups >= (isCommercial ? 4 : 3);
    if (isCommercial && parameters.ConcentratedLoadRequirement >= heavyConcentratedLoad) {
        // With a heavy concentrated load on a commercial floor, a routed series is allowed two
        // more panels, and other series get the wording that blames the loads. The allowance also
        // lowers the number shown: 5 extra panels are reported as 3.
        if (isRoutedSeries(context.input.Series)) {
            extra -= panelsForHeavyLoad;
        } else {
            manyGroups = true;
        }
    }
    // Only the number of panels decides whether there is a line. The load groups just choose its
    // wording.
    if (extra < noticeablePanels) return {};
    const MessageText line = context.text(manyGroups ? textMorePanelsForLoads : textMorePanels);
    return {replaceAll(line, "<DIFFERENCE>", platform::plain(extra))};
}

MessageLines bDesignSpanWarning(const MessageContext& context) {
    constexpr double tolerance = 0.0625;
    const double error =
        std::abs(LayoutDesignSpan(context.model, context.input, context.bearings) - context.input.ClearSpan);
    if (error <= tolerance) return {};
    // The text quotes the tolerance, and the actual error follows it as a separate figure without
    // direction.
    return {withLength(context, textSpanMissed, tolerance, context.units.DecimalMask(4)) +
            ", Horizontal Error = " + context.units.FormatLength(error, false, 4)};
}

MessageLines bSpliceNearRidgeWarning(const MessageContext& context) {
    const TrussInput& input = context.input;
    if (!input.SpliceTensionConnector || !bSpliceConnectorApplies(input)) return {};
    // The limit is looked up only after the test above, so a truss to which no splice connector
    // applies never asks its series for one.
    const double shortest =
        context.services.texts.number(seriesRules(input.Series).frame.limits->shortestSplicePanel.value());
    const std::optional<int> member = RidgeBottomNode(context.model);
    // The number found for the ridge node is used directly as an index into the member lengths, so
    // the two numberings must agree here. Without such a node there is no line, and a panel of
    // exactly the shortest length passes.
    if (!member || context.model.MemberLength[*member] >= shortest) return {};
    return {withLength(context, textSplicePanelTooShort, shortest, "0")};
}

MessageLines bLeftBearingSpanWarning(const MessageContext& context) {
    const double miss = leftBearingMiss(context.model, context.input, context.job.chords, context.bearings);
    return lineIfMissed(context, textFirstPanelMissesBearing, miss, leftBearingTolerance);
}

MessageLines bTopChordEndMismatchWarning(const MessageContext& context) {
    constexpr double atChordEnd = 0.25, beyondFlushClipPin = 0.05;
    const TrussInput& input = context.input;
    const ByEnd<int> ends = context.index.ChordEndNodes[Chord::top];
    // Distances between the two ends are compared, not positions, so a chord that is shifted as a
    // whole causes no warning.
    const double built = context.model.NodeX[ends[End::right]] - context.model.NodeX[ends[End::left]];
    const double entered = input.RightEnd.TopChordEnd - input.LeftEnd.TopChordEnd;
    // Only the right end is asked for a clip. The clip tolerance replaces the usual quarter inch
    // and is not added to it: a pin offset of 1.5 allows 1.55.
    const double tolerance = bIsClipEndConfiguration(input, End::right)
                                 ? PinOffsetBySeries(input) + beyondFlushClipPin
                                 : atChordEnd;
    return lineIfMissed(context, textTopChordEndsMissed, built - entered, tolerance);
}

MessageLines bRidgeGeometryWarnings(const MessageContext& context) {
    constexpr int fewPanels = 2;
    MessageLines lines;
    // The filter sees the finding together with its closing advice, so a change to either text can
    // change what the client is shown.
    const auto add = [&](const MessageText& finding) {
        const MessageText line = finding + context.text(textCheckLayout);
        if (!isHiddenFromClient(context, line)) lines.push_back(line);
    };
    if (!mainLengthsFit(context)) add(context.text(textMainPanelsDiffer));
    for (Chord chord : bothChords) {
        const int count = mainPanelsOf(context, chord);
        // A count of exactly 2 is still reported, and so is 0 for a chord without groups. Each
        // chord is judged alone, so both may add a line.
        if (count <= fewPanels) add(context.text(textFewMainPanels[chord]) + " " + platform::plain(count));
    }
    return lines;
}

MessageLines bAsymmetricLayoutCaution(const MessageContext& context) {
    // It is enough that a painted end was found. Which end it is makes no difference to the line.
    return lineIf(context, paintedEnd(context, context.tables).has_value(), textAsymmetricLayout);
}

}  // namespace trelvapi
