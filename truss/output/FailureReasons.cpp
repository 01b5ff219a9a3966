#include "FailureReasons.h"

#include <algorithm>
#include <cmath>

#include "ErrorLines.h"
#include "MeshQuestions.h"
#include "Services.h"
#include "TextNumbers.h"
#include "Texts.h"

namespace trelvapi {

namespace {

constexpr double unnoticedSpanError = 0.255;  // inches

// Each end may shift by half of its support.
double spanTolerance(const TrussInput& input) {
    constexpr double largestShift = 3;
    return std::min(input.LeftEnd.SupportWidth / 2, largestShift) +
           std::min(input.RightEnd.SupportWidth / 2, largestShift);
}

// A layout that the search has found was built to the span.
double spanError(const LayoutContext& context) {
    if (!context.options.FixedLayoutRequested) return 0;
    return std::abs(LayoutDesignSpan(context.mesh.model, context.input, context.mesh.bearings) -
                    context.input.ClearSpan);
}

}  // namespace

FailureReasons DesignFailureReasons(const LayoutContext& context, const RunVerdict& verdict,
                                    SpanMessage spanMessage) {
    const WebAngleResults& webs = context.mesh.webAngles;
    const double error = spanError(context);
    const bool missesSpan = error > spanTolerance(context.input);
    const std::pair<bool, TextId> findings[] = {
        {webs.WebChordAngleFlag,                                             textReasonWebChordAngle},
        {webs.ShortWebFlag,                                                  textReasonShortWeb     },
        {webs.WebPairAngleFlag,                                              textReasonWebPairAngle },
        {webs.WebOrderFlag,                                                  textReasonWebOrder     },
        {context.mesh.bearings.BearingFailureFlag,                           textReasonEndPanel     },
        {verdict.controllingPercent > context.control.OverloadCapacityLimit, textReasonOverload     },
        {verdict.Quillory,                                                   textReasonSpecialEnds  },
        {missesSpan,                                                         textReasonSpan         },
    };

    ErrorLines lines;
    const auto add = [&](const std::string& reason) { lines.addOnNewLine(". " + reason); };
    if (context.layout.NotDrillable) add("Panel layout can not be set up on the drill.");
    for (const auto& [holds, reason] : findings) {
        if (holds) add(context.services.texts.caption(reason));
    }
    const bool isValid = !lines.any();
    if (verdict.OutputIncomplete) add(context.services.texts.caption(textReasonNoOutputs));

    if (spanMessage == SpanMessage::shown && context.control.FixedLayoutDesigned && !missesSpan &&
        error > unnoticedSpanError) {
        context.services.messages.ReportMessage(
            platform::upper("A design span error has occurred. - Validate Design"), platform::boxInformation);
    }
    return {isValid, lines.text};
}

}  // namespace trelvapi
