// The angles of all webs to the chords and to each other. The webs run from node to node, by their numbers.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Angles.h"
#include "WebAngleChecks.h"

namespace trelvapi {

namespace {

// Inches of run
constexpr double verticalTolerance = 0.001;
constexpr double orderTolerance = 0.005;

constexpr double rightAngle = std::numbers::pi / 2;

// Values of ScissorsPanelCode: the web at the apex that is measured against the chord beyond it.
constexpr int rightWebAcrossApex = 1;
constexpr int leftWebAcrossApex = 2;

bool hasCentredPin(const TrussModel& model, int firstNode, int lastNode) {
    return std::ranges::any_of(model.CentrePinTable, [&](const std::optional<int>& node) {
        return node && *node >= firstNode && *node <= lastNode;
    });
}

// The top node of a scissors truss; the nodes before and after it both stand at the apex below.
std::optional<int> scissorsPeak(const MeshContext& context) {
    return context.input.Profile == TrussProfile::scissors ? context.mesh.model.RidgeHinge : std::nullopt;
}

// The first and the last node that has a web.
std::pair<int, int> webNodes(const TrussModel& model) {
    const int last = model.NodeCount - 2;
    return {model.isVirtualNode(3) ? 4 : 3, model.isVirtualNode(last) ? last - 1 : last};
}

// The steepness of the web from a node to the next, in radians from the horizontal. Only a web at a peak may
// lean backward.
std::optional<double> steepness(const TrussModel& model, int from, bool atPeak) {
    const double run = model.NodeX[from + 1] - model.NodeX[from];
    const double rise = std::abs(model.NodeY[from + 1] - model.NodeY[from]);
    if (run > verticalTolerance) return std::atan(rise / run);
    if (run >= -verticalTolerance) return rightAngle;
    if (atPeak) return rightAngle + std::atan2(-run, rise);
    return std::nullopt;
}

// Compares an angle with its limit. Answers false, and marks it, when it is too small.
bool meetsChord(const MeshContext& context, CheckedAngle& angle, double measured) {
    const double required = context.properties.WebAngles.MinimumWebChordAngle;
    angle.Measured = measured;
    if (!fallsShort(measured, required)) return true;
    angle.Required = required;
    context.mesh.webAngles.WebChordAngleFlag = true;
    return false;
}

void checkWebAtChords(const MeshContext& context, int from, double steep, ByChord<double> slopes) {
    WebAngleResults& results = context.mesh.webAngles;
    const bool descends = context.mesh.model.NodeY[from + 1] < context.mesh.model.NodeY[from];
    const ByChord<int> nodes = descends ? ByChord<int>{from, from + 1} : ByChord<int>{from + 1, from};
    for (Chord chord : bothChords) {
        const double measured = degreesOf(descends ? steep + slopes[chord] : steep - slopes[chord]);
        const AnglePosition side = nodes[chord] == from ? AnglePosition::rightWeb : AnglePosition::leftWeb;
        if (meetsChord(context, results.WebAngleTable[nodes[chord]][side], measured)) continue;
        results.WebChordFailureAngle = measured;
        results.WebChordFailureNode = nodes[Chord::bottom];
    }
}

double RidgeWebMinimumAngle(const MeshContext& context, std::optional<int> web, WebChecks checks) {
    const SeriesWebAngles& angles = context.properties.WebAngles;
    const WebMaterialRow* tube =
        web && checks == WebChecks::all ? tubeOf(context.designed.Webs, *web, context.properties) : nullptr;
    const bool hasOwnAngle = tube && angles.RidgeTube && tube->Diameter == angles.RidgeTube->Diameter;
    return hasOwnAngle ? angles.RidgeTube->Angle : angles.RidgeWebAngleDefault;
}

// The connector at a hinged ridge needs its room in full: there is no allowance.
void CheckRidgeWebAngles(const MeshContext& context, WebChecks checks) {
    const TrussModel& model = context.mesh.model;
    const TrussProfile profile = context.input.Profile;
    if (!model.RidgeHinge || (profile != TrussProfile::pitched && profile != TrussProfile::scissors)) return;

    const auto check = [&](AnglePosition side, std::optional<int> web) {
        CheckedAngle& angle = context.mesh.webAngles.WebAngleTable[*model.RidgeHinge][side];
        const double required = RidgeWebMinimumAngle(context, web, checks);
        if (angle.Measured >= required) return;
        angle.Required = required;
        context.mesh.webAngles.WebChordAngleFlag = true;
    };
    check(AnglePosition::leftWeb, model.NodeWebMembers[*model.RidgeHinge].ending);
    check(AnglePosition::rightWeb, model.NodeWebMembers[*model.RidgeHinge].starting);
}

// The two nodes at the apex are one pin, whose angles are told under the first.
void CheckScissorsPeakAngles(const MeshContext& context) {
    const std::optional<int> peak = scissorsPeak(context);
    if (!peak || !(context.control.FixedLayoutDesigned || context.options.FixedLayoutRequested)) return;

    Table<NodeAngles>& table = context.mesh.webAngles.WebAngleTable;
    CheckedAngle& left = table[*peak - 1][AnglePosition::leftWeb];
    CheckedAngle& right = table[*peak - 1][AnglePosition::rightWeb];
    right.Measured = table[*peak + 1][AnglePosition::rightWeb].Measured;

    const int code = context.designed.ScissorsPanelCode;
    if (code != leftWebAcrossApex && code != rightWebAcrossApex) return;
    const double kink = degreesOf(endSlope(context.chords, Chord::bottom, End::left) -
                                  endSlope(context.chords, Chord::bottom, End::right));
    CheckedAngle& across = code == leftWebAcrossApex ? left : right;
    meetsChord(context, across, across.Measured - kink);
    (code == leftWebAcrossApex ? right : left).Required = 0;
}

// What the data asks between the tubes of a web and the next.
std::optional<double> angleBetweenTubes(const MeshContext& context, int web) {
    const Table<WebDesign>& webs = context.designed.Webs;
    const WebMaterialRow* left = tubeOf(webs, web, context.properties);
    const WebMaterialRow* right = tubeOf(webs, web + 1, context.properties);
    if (!left || !right) return std::nullopt;

    const bool forked = webs[web].SideFlag[End::right] + webs[web + 1].SideFlag[End::left] != 0;
    for (const WebToWebAngle& row : context.properties.WebToWebAngles) {
        if (row.LeftWeb == left->WebMaterialID && row.RightWeb == right->WebMaterialID &&
            (row.SplitFork != 0) == forked) {
            return row.Minimum;
        }
    }
    return std::nullopt;
}

// The required angles by the node at which two webs meet. The function also records EndPairAngle.
Table<double> RequiredPairAngles(const MeshContext& context, WebChecks checks) {
    const TrussModel& model = context.mesh.model;
    auto required = Table<double>::withRows(model.NodeCount, context.properties.WebAngles.SeriesWebAngle);
    if (checks != WebChecks::all) return required;

    for (int web = 1; web < model.WebMemberCount; ++web) {
        const int node = model.MemberNodes[web].end;
        if (node != model.MemberNodes[web + 1].start) continue;  // each has one of two bearing pins
        const std::optional<double> angle = angleBetweenTubes(context, web);
        if (!angle) continue;
        required[node] = *angle;
        if (web == 1 || web == model.WebMemberCount - 1) {
            context.mesh.webAngles.EndPairAngle[web == 1 ? End::left : End::right] = *angle;
        }
    }
    return required;
}

// The angle of the web from a node to the next, from the vertical; negative when it leans backward.
double signedAngle(const TrussModel& model, int from) {
    const double angle = MemberAngle(model, from, from + 1);
    return model.NodeX[from + 1] < model.NodeX[from] ? -angle : angle;
}

void checkPairAtApex(const MeshContext& context, int peak, double required) {
    const TrussModel& model = context.mesh.model;
    WebAngleResults& results = context.mesh.webAngles;
    CheckedAngle& pair = results.WebAngleTable[peak - 1][AnglePosition::betweenWebs];
    pair.Measured = MemberAngle(model, peak - 2, peak - 1) + MemberAngle(model, peak + 1, peak + 2);
    if (fallsShort(pair.Measured, required)) {
        pair.Required = required;
        results.WebPairAngleFlag = true;
    }
    results.WebAngleTable[peak + 1] = {};
}

}  // namespace

void CheckWebChordAngles(const MeshContext& context, WebChecks checks) {
    const TrussModel& model = context.mesh.model;
    const WebAngleResults& results = context.mesh.webAngles;
    const bool scissors = context.input.Profile == TrussProfile::scissors;
    const std::optional<int> peak = scissorsPeak(context);
    const int ridge = scissors ? peak.value_or(0) : hasRidge(context.input.Profile) ? model.RidgeNode : 0;

    const int first = results.EndWebMode[End::left] ? 4 : 3;
    const int last = model.NodeCount - (results.EndWebMode[End::right] ? 4 : 3);
    for (int from = first; from <= last; ++from) {
        if (hasCentredPin(model, from, from + 1)) continue;
        const std::optional<double> steep = steepness(model, from, peak == from || peak == from + 1);
        if (!steep) continue;
        const End half = ridge > 0 && from >= ridge ? End::right : End::left;
        checkWebAtChords(context, from, *steep,
                         {endSlope(context.chords, Chord::top, half),
                          endSlope(context.chords, Chord::bottom, scissors ? half : End::left)});
        if (results.WebChordAngleFlag && checks != WebChecks::all) return;
    }
    CheckRidgeWebAngles(context, checks);
    CheckScissorsPeakAngles(context);
}

void CheckWebPairAngles(const MeshContext& context, WebChecks checks) {
    const TrussModel& model = context.mesh.model;
    WebAngleResults& results = context.mesh.webAngles;
    const Table<double> required = RequiredPairAngles(context, checks);
    const std::optional<int> peak = scissorsPeak(context);

    const auto [first, last] = webNodes(model);
    double next = signedAngle(model, first);
    for (int node = first + 1; node < last; ++node) {
        const double before = std::exchange(next, signedAngle(model, node));
        if (hasCentredPin(model, node - 1, node + 1)) continue;
        CheckedAngle& pair = results.WebAngleTable[node][AnglePosition::betweenWebs];
        pair.Measured = before + next;
        if (!fallsShort(pair.Measured, required[node]) || (peak && std::abs(node - *peak) <= 1)) continue;

        pair.Required = required[node];
        results.WebPairAngleFlag = true;
        results.WebPairFailureAngle = pair.Measured;
        results.WebPairFailureNode = node;
        if (checks != WebChecks::all) return;
    }
    if (peak) checkPairAtApex(context, *peak, required[*peak - 1]);
}

void CheckWebOrder(const MeshContext& context) {
    const TrussModel& model = context.mesh.model;
    const std::optional<int> peak = scissorsPeak(context);
    const auto [first, last] = webNodes(model);
    for (int from = first; from < last; ++from) {
        if (hasCentredPin(model, from, from + 1) || peak == from || peak == from + 1) continue;
        if (model.NodeX[from] - orderTolerance > model.NodeX[from + 1]) {
            context.mesh.webAngles.WebOrderFlag = true;
        }
    }
}

}  // namespace trelvapi
