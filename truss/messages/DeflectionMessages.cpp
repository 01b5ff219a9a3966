// How the truss moves under its loads, and what its camber does to it. Inches.
#include <cmath>

#include "Builders.h"
#include "DeflectionLimits.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// The deflection is negative downward.
void addIfExceeded(const MessageContext& context, MessageLines& lines, TextId kind, double deflection,
                   double limit) {
    // An excess of up to 0.001 inch is let pass: with a limit of 0.480, 0.4805 gives no line and
    // 0.549 does. An upward movement is positive, so it stays below any limit from 0 up.
    constexpr double tolerance = 0.001;
    if (-deflection <= limit + tolerance) return;
    lines.push_back(withLength(context, kind, -deflection) + withLength(context, textExceedsLimit, limit));
}

// The reference points into the results of the context. The node must be one that the table holds.
const DeflectionExtreme& sagAt(const MessageContext& context, int node) {
    return context.deflections.DeflectionExtremes[node].Downward;
}

// Judges the tip of one cantilever by twice its length over the span's ratios: 48 inches at a
// ratio of 360 may deflect by 2 * 48 / 360 = 0.267 inch.
void addCantileverLines(const MessageContext& context, MessageLines& lines, const DeflectionLimits& limits,
                        End end) {
    const TrussModel& model = context.model;
    const std::optional<int> tip = context.deflections.CantileverTipNodes[end];
    // The sign of inward lets one test serve both ends: the tip must lie outside the support's
    // pin, or there is no cantilever to judge.
    if (!tip || inward(end) * (model.SupportNodes[end].pin - *tip) <= 0) return;
    const double length = inward(end) * (model.NodeX[innerSupportNode(model, end)] - model.NodeX[*tip]);
    if (length <= 0) return;

    const DeflectionExtreme& sag = sagAt(context, *tip);
    addIfExceeded(context, lines, textTipLiveDeflection[end], sag.Live, 2 * length / limits.Live.SpanRatio);
    addIfExceeded(context, lines, textTipTotalDeflection[end], sag.Total,
                  2 * length / limits.Total.SpanRatio);
}

// Whether the pattern leaves the whole of that piece of load on the truss.
bool bCombinationAdmitsCase(Pattern pattern, AnalysisType piece) {
    using enum AnalysisType;
    // Loads on the whole truss are not split into pieces, so no pattern takes them away.
    if (piece == wholeTruss || pattern == Pattern::full) return true;
    // The cantilever and the end piece of a side go together. With the left cantilever reduced,
    // the span and both right pieces stay, and both left pieces drop out.
    const bool onLeft = piece == leftCantilever || piece == leftEndPiece;
    const bool onRight = piece == rightCantilever || piece == rightEndPiece;
    switch (pattern) {
        case Pattern::cantileversReduced:
            return piece == span;
        case Pattern::spanReduced:
            return onLeft || onRight;
        case Pattern::leftCantileverReduced:
            return piece == span || onRight;
        case Pattern::rightCantileverReduced:
            return piece == span || onLeft;
        // Any other pattern keeps only the whole-truss piece, which has been admitted above.
        default:
            return false;
    }
}

// How far the right support moves outward under the loads without their factors.
double supportMovement(const MessageContext& context, int designCase) {
    const DesignCase& combination = context.cases.DesignCases[designCase];
    const int pin = context.model.SupportNodes[End::right].pin;
    double movement = 0;
    for (int loadCase = 1; loadCase <= context.analysed.loads.AnalysisCaseCount(); ++loadCase) {
        const AnalysisCase& part = context.analysed.loads.AnalysisCases[loadCase];
        if (part.CaseGroup != combination.GroupPosition) continue;
        // The factor decides only whether a load case takes part. It does not scale the
        // displacement, which is added as it stands.
        if (context.cases.CaseLoadFactors[designCase][part.CaseClass] == 0) continue;
        if (!bCombinationAdmitsCase(combination.PatternNumber, part.CaseType)) continue;
        movement += context.analysed.results.displacementOf(context.model, loadCase, pin, Freedom::x);
    }
    return movement;
}

}  // namespace

// Looks at the span first, total before live, and then at the cantilevers. Without a peak node
// nothing is said, not even of the tips.
MessageLines bDeflectionCautions(const MessageContext& context) {
    if (!context.deflections.PeakDeflectionNode) return {};
    const DeflectionLimits limits =
        GetDeflectionLimits(context.job.chords.DesignSpan, context.parameters.MemberApplication,
                            context.isSlopedTruss, context.job.project.ProjectBuildingCode);
    const DeflectionExtreme& sag = sagAt(context, *context.deflections.PeakDeflectionNode);
    MessageLines lines;
    addIfExceeded(context, lines, textTotalDeflection, sag.Total, limits.Total.Limit);
    addIfExceeded(context, lines, textLiveDeflection, sag.Live, limits.Live.Limit);
    for (End end : bothEnds) addCantileverLines(context, lines, limits, end);
    return lines;
}

// The camber, which lifts the span, lowers the tip of a cantilever; the dead load adds to that.
MessageLines bEndDropCaution(const MessageContext& context, End end) {
    constexpr double unnoticedDrop = 0.25, unnoticedLengthRatio = 180;
    const std::optional<int> tip = context.deflections.CantileverTipNodes[end];
    if (!tip) return {};
    const double length = BearingEndDistance(
        context.input, end, context.input[end].TopChordAdjustment + context.input[end].SupportWidth,
        context.bearings.BearingOffset[end]);
    const DeflectionExtreme& sag = sagAt(context, *tip);
    // A parabolic bow of that height over the span has an end slope of 4 * camber / span, which
    // the cantilever follows as a straight line. A camber of 0.5 inch on a span of 384 lowers a
    // tip 48 inches out by 0.25.
    const double byCamber = 4 * context.job.design.CamberComputed * length / context.job.chords.DesignSpan;
    // Both sags are negative, so live less total is the dead load's share as a positive drop: -1.9
    // + 2 = 0.1 inch. The length sets the limit from 45 inches up, where length / 180 passes 0.25.
    if (byCamber + sag.Live - sag.Total <= std::max(unnoticedDrop, length / unnoticedLengthRatio)) return {};
    return {replaceAll(context.text(textTipOutOfLevel), "<TrussEnd>", end == End::left ? "Left" : "Right")};
}

// A scissors truss gets this line even if nothing moves outward, as both extremes start at 0. The
// inward part follows only beyond a sixteenth of an inch, and its value is passed on with the
// minus sign.
MessageLines bScissorsSupportMovementCaution(const MessageContext& context) {
    constexpr double unnoticedInward = -0.0625;
    if (context.input.Profile != TrussProfile::scissors) return {};
    double largest = 0, smallest = 0;
    for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
        const double movement = supportMovement(context, designCase);
        largest = std::max(largest, movement);
        smallest = std::min(smallest, movement);
    }
    MessageText line = withLength(context, textSupportMovesOutward, largest);
    if (smallest < unnoticedInward) line += "; " + withLength(context, textSupportMovesInward, smallest);
    return {line};
}

MessageLines bCamberCaution(const MessageContext& context) {
    return lineIf(context, isCamberTooLarge(context.job, context.deflections), textCamberAboveDeflection);
}

// The length put into the text is the limit of 0.25 inch, not the camber of the truss.
MessageLines bScissorsCamberWarning(const MessageContext& context) {
    constexpr double largestCamber = 0.25;
    if (context.input.Profile != TrussProfile::scissors || context.job.design.CamberComputed <= largestCamber)
        return {};
    return {withLength(context, textScissorsCamber, largestCamber, context.units.DecimalMask(2))};
}

// One builder serves two lists: from 0.0625 inch the line is a caution, from 0.25 a warning. The
// line names its list itself, which overrides the one in the table of steps. The sign does not
// matter, so -0.0625 is a caution too.
MessageLines bCamberLengthDifferenceWarning(const MessageContext& context) {
    constexpr double forCaution = 0.0625, forWarning = 0.25;
    const double difference = std::abs(context.layout.camber.CamberChordDifference);
    if (difference < forCaution) return {};
    return {MessageLine(
        withLength(context, textChordLengthsDiffer, difference) + " " + context.text(textAfterCambering),
        difference < forWarning ? MessageList::cautions : MessageList::warnings)};
}

}  // namespace trelvapi
