/*
 * Places the starter webs first and measures the webs afterwards, so the angles belong to the pins
 * where they finally stand. The groups of checks share the flags and the table in the mesh's
 * WebAngleResults, and under firstFailure a raised flag keeps the later groups from running. An
 * obstacle from SetStarterWebs does not stop the checks; it is handed back at the end.
 */
#include "WebAngles.h"

#include <cmath>

#include "Angles.h"
#include "MeshQuestions.h"
#include "WebAngleChecks.h"

namespace trelvapi {

namespace {

constexpr double levelTolerance = 0.001;  // inches of rise

}  // namespace

std::optional<MeshObstacle> CheckWebAngles(const MeshContext& context, ByEnd<bool> endWebMode,
                                           WebChecks checks) {
    WebAngleResults& results = context.mesh.webAngles;
    const std::optional<MeshObstacle> obstacle = SetStarterWebs(context);
    results.EndWebMode = endWebMode;
    if (checks == WebChecks::skip) return obstacle;
    results.clearAngleFlags();
    if (context.mesh.request.PinProbe) return obstacle;

    results.WebAngleTable = Table<NodeAngles>::withBounds(3, context.mesh.model.NodeCount);
    const auto goesOn = [&] { return checks == WebChecks::all || !results.anyAngleFails(); };
    CheckEndWebs(context, checks);
    if (goesOn()) CheckWebChordAngles(context, checks);
    if (goesOn()) CheckWebPairAngles(context, checks);
    if (goesOn()) CheckWebOrder(context);
    return obstacle;
}

bool WebsTooShort(const TrussModel& model, const TrussInput& input, const SeriesProperties& series) {
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        if (WebClearLength(model, input, series, web) < series.MinimumWebLength) return true;
    }
    return false;
}

double AngleBetweenPoints(double x1, double y1, double x2, double y2) {
    // A level line would divide by zero below. A run of 12 over a rise of 14.5 gives atan(0.828),
    // or 39.6 degrees.
    if (std::abs(y1 - y2) <= levelTolerance) return 90;
    return degreesOf(std::atan(std::abs((x2 - x1) / (y1 - y2))));
}

double MemberAngle(const TrussModel& model, int from, int to) {
    return AngleBetweenPoints(model.NodeX[from], model.NodeY[from], model.NodeX[to], model.NodeY[to]);
}

}  // namespace trelvapi
