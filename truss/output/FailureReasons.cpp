#include "FailureReasons.h"

#include <algorithm>
#include <cmath>

#include "ClipRoom.h"
#include "TextNumbers.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/geometry/VerticalWebs.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorLines.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr double unnoticedSpanError = 0.255;  // inches

// By how much the layout is too long. One that the search has found was built to the span.
double spanError(const LayoutContext& context) {
    if (!context.options.FixedLayoutRequested) return 0;
    return LayoutDesignSpan(context.mesh.model, context.input, context.mesh.bearings) -
           context.input.ClearSpan;
}

// A truss that is too short or too long is laid so that both of its clips rest, if that is possible.
bool missesSupports(const LayoutContext& context) {
    const double error = spanError(context);
    const auto shift = error < 0 ? &ClipRoom::intoSpan : &ClipRoom::outward;
    double room = 0;
    for (End end : bothEnds) room += clipRoom(context.input, context.mesh.bearings, end).*shift;
    return std::abs(error) > std::max(room, unnoticedSpanError);
}

// The loads are measured from the left end as it was entered: with another length before the bearing pin they
// all stand elsewhere in the span. A flush clip and a minimum cutoff set that length themselves.
bool missesLeftSupport(const LayoutContext& context) {
    const TrussModel& model = context.mesh.model;
    const TrussEndInput& left = context.input.LeftEnd;
    if (!context.options.FixedLayoutRequested) return false;

    double miss = 0;
    if (left.EndIsCantilevered()) {
        miss = model.NodeX[innerSupportNode(model, End::left)] - model.NodeX[1] -
               context.chords.CantileverChordExtension[EndChordToCode(left.bearingChord(), End::left)];
    } else if (!left.IsTopChordMinimum && !bIsClipEndConfiguration(context.input, End::left)) {
        miss = leftBearingMiss(model, context.input, context.chords, context.mesh.bearings);
    }
    const ClipRoom room = clipRoom(context.input, context.mesh.bearings, End::left);
    return miss > std::max(room.longerEnd, unnoticedSpanError) ||
           -miss > std::max(room.shorterEnd, unnoticedSpanError);
}

// The checks spare a vertical web what they ask of a diagonal at its clip. Camber pulls it upright.
bool verticalWebLeans(const LayoutContext& context, End end) {
    const TrussEndInput& input = context.input[end];
    if (!context.options.FixedLayoutRequested || !input.VerticalWeb || input.EndIsCantilevered())
        return false;
    const TrussModel& model = context.mesh.model;
    const double lean = horizontalLength(model, end == End::left ? 1 : model.WebMemberCount);
    return std::abs(lean) > mostOutOfPlumb + std::abs(context.mesh.request.CamberEndShift[end]);
}

}  // namespace

FailureReasons DesignFailureReasons(const LayoutContext& context, const RunVerdict& verdict) {
    const WebAngleResults& webs = context.mesh.webAngles;
    const bool hasLeaningWeb = verticalWebLeans(context, End::left) || verticalWebLeans(context, End::right);
    const std::pair<bool, TextId> findings[] = {
        {webs.WebChordAngleFlag, textReasonWebChordAngle},
        {webs.ShortWebFlag, textReasonShortWeb},
        {webs.WebPairAngleFlag, textReasonWebPairAngle},
        {webs.WebOrderFlag, textReasonWebOrder},
        {context.mesh.bearings.BearingFailureFlag, textReasonEndPanel},
        {verdict.controllingPercent > context.control.OverloadCapacityLimit, textReasonOverload},
        {verdict.Quillory, textReasonSpecialEnds},
        {missesSupports(context), textReasonSpan},
        {missesLeftSupport(context), textReasonLeftSupport},
        {hasLeaningWeb, textReasonLeaningWeb},
    };

    ErrorLines lines;
    const auto add = [&](const std::string& reason) { lines.addOnNewLine(". " + reason); };
    if (context.layout.NotDrillable) add("Panel layout can not be set up on the drill.");
    for (const auto& [holds, reason] : findings) {
        if (holds) add(context.services.texts.caption(reason));
    }
    const bool isValid = !lines.any();
    if (verdict.OutputIncomplete) add(context.services.texts.caption(textReasonNoOutputs));
    return {isValid, lines.text.words};
}

void reportSpanError(const LayoutContext& context) {
    if (std::abs(spanError(context)) <= unnoticedSpanError || missesSupports(context)) return;
    context.services.messages.ReportMessage("A DESIGN SPAN ERROR HAS OCCURRED. - VALIDATE DESIGN",
                                            platform::boxInformation, {.title = "Design Span Error"});
}

}  // namespace trelvapi
