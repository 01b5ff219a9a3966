#include "RoamingLoad.h"

#include <algorithm>
#include <cmath>

#include "LoadCaseSteps.h"
#include "platform/Numbers.h"

namespace trelvapi {

namespace {

// A load P in the middle of a panel L gives this share of PL: with fixed ends, and in a real chord.
constexpr double fixedEndCoefficient = 0.125;
constexpr double endPanelMoment = 0.2;
constexpr double innerPanelMoment = 0.17;
constexpr double endPanelPinMoment = -0.1;
constexpr double innerPanelPinMoment = -0.08;

constexpr double besideVerticalWeb = 0.1;  // inches: on the web itself the load has no side
constexpr int decimals = 4;                // to which places and slopes are compared

// Picks the second of the two, unless the first takes the result further from 0.
double further(double soFar, double first, double second) {
    return std::abs(soFar + second) >= std::abs(soFar + first) ? second : first;
}

// Between two compressed panels the pin holds only the smaller force.
double PickGoverning(double left, double right) {
    if (left < 0 && right < 0) return std::max(left, right);
    return std::abs(left) >= std::abs(right) ? left : right;
}

std::optional<int> toward(End side, const MembersAtNode& members) {
    return side == End::left ? members.ending : members.starting;
}

double CommonChordAngle(const TrussModel& model, int left, int right) {
    const auto angleOf = [&](int member) {
        return platform::roundEven(std::atan(model.MemberSin[member] / model.MemberCos[member]), decimals);
    };
    const double angle = angleOf(left);
    return angle == angleOf(right) ? angle : 0;
}

}  // namespace

RoamingLoad::RoamingLoad(const LoadContext& context, const SpanStatics& statics, LoadRange range,
                         double magnitude)
    : context(context), model(context.model), statics(statics), range(range), magnitude(magnitude) {}

RoamingLoad::Panel RoamingLoad::panelClass(int member) const {
    const Chord chord = chordOfMember(model, member);
    const int fromEnd = std::min(member - model.firstMember(chord), model.lastMember(chord) - member);
    if (fromEnd == 0) return Panel::none;
    if (fromEnd == 1) return Panel::end;
    if (member == model.ScissorsApexMember) return Panel::none;

    const MemberEnds& nodes = model.MemberNodes[member];
    const bool atRidge = nodes.start == model.RidgeHinge || nodes.end == model.RidgeHinge;
    const bool atApex = member - 1 == model.ScissorsApexMember || member + 1 == model.ScissorsApexMember;
    return atRidge || atApex ? Panel::end : Panel::inner;
}

bool RoamingLoad::overlaps(int member) const {
    return range.overlaps(statics.xOf(member, End::left), statics.xOf(member, End::right));
}

double RoamingLoad::clamped(double x) const {
    return range.nearestTo(x);
}

std::optional<int> RoamingLoad::checkedPanel(int node, End side) const {
    const std::optional<int> member = toward(side, model.NodeChordMembers[node]);
    return member && IsCheckedChordMember(*member) ? member : std::nullopt;
}

bool RoamingLoad::LoadReachesMember(int member) const {
    return range.isOn(chordOfMember(model, member)) && overlaps(member);
}

bool RoamingLoad::LoadReachesPanelPoint(int node) const {
    return model.NodeWebMembers[node] != MembersAtNode{} && std::ranges::any_of(bothEnds, [&](End side) {
               const std::optional<int> panel = checkedPanel(node, side);
               return panel && LoadReachesMember(*panel);
           });
}

// The first node that the load reaches, from this one toward one end of the truss.
std::optional<int> RoamingLoad::firstReached(int node, End side) const {
    for (; node >= 2 && node <= model.NodeCount - 2; node -= inward(side)) {
        if (LoadReachesPanelPoint(node)) return node;
    }
    return std::nullopt;
}

// Where the load stands when it comes up to a node from that side.
double RoamingLoad::nearestTo(int node, End side) const {
    return side == End::left ? std::min(range.end, model.NodeX[node])
                             : std::max(range.start, model.NodeX[node]);
}

// A load that reaches the panel stands in its middle, or over the pin of the other chord. Any other load
// stands as near as it gets.
template <class Effect>
double RoamingLoad::worstEffect(int member, int oppositeNode, int otherNode, double soFar,
                                Effect effectAt) const {
    const double inMiddle = effectAt(clamped(statics.MemberMidpoint(member)));
    if (LoadReachesMember(member)) return further(0, inMiddle, effectAt(clamped(model.NodeX[oppositeNode])));
    const auto [least, most] = std::minmax({0.0, inMiddle, effectAt(clamped(model.NodeX[otherNode]))});
    return further(soFar, least, most);
}

double RoamingLoad::ChordMemberForce(int member, double soFar) const {
    const int opposite = model.MemberNodes[member].start + 1;
    const auto forceAt = [&](double x) { return magnitude * statics.UnitChordForce(member, x); };
    return worstEffect(member, opposite, opposite, soFar, forceAt);
}

double RoamingLoad::PanelPointChordForce(int node, double soFar) const {
    const ByEnd<std::optional<int>> panels{checkedPanel(node, End::left), checkedPanel(node, End::right)};
    const auto forceAt = [&](double x) {
        const auto in = [&](End side) {
            return panels[side] ? magnitude * statics.UnitChordForce(*panels[side], x) : 0;
        };
        return PickGoverning(in(End::left), in(End::right));
    };
    const auto worstOn = [&](End side) {
        if (!panels[side]) return 0.0;
        const MemberEnds& nodes = model.MemberNodes[*panels[side]];
        return worstEffect(*panels[side], side == End::left ? nodes.start + 1 : nodes.end - 1, node, soFar,
                           forceAt);
    };
    return further(soFar, worstOn(End::left), worstOn(End::right));
}

double RoamingLoad::WebForce(int web, double soFar) const {
    const auto rounded = [&](End end) { return platform::roundEven(statics.xOf(web, end), decimals); };
    const bool vertical = rounded(End::left) == rounded(End::right);
    const auto from = [&](End side, int webNode) {
        const std::optional<int> node = firstReached(webNode, side);
        if (!node) return 0.0;
        const double x =
            nearestTo(*node, side) - (vertical && node == webNode ? besideVerticalWeb * inward(side) : 0);
        return -inward(side) * magnitude * statics.sectionThrough(web, x).web;
    };
    const MemberEnds& nodes = model.MemberNodes[web];
    return further(soFar, from(End::left, nodes.start), from(End::right, nodes.end));
}

// The force at a pin with the load on the nearest pin to one side, or else on this one.
double RoamingLoad::pinForceFrom(int node, End side) const {
    const std::optional<int> neighbour = firstReached(node - inward(side), side);
    if (!neighbour && !LoadReachesPanelPoint(node)) return 0;
    const int loaded = neighbour.value_or(node);
    if (side == End::left ? model.NodeX[loaded] < range.start : model.NodeX[loaded] > range.end) return 0;

    const double x = nearestTo(loaded, side);
    const MembersAtNode& webs = model.NodeWebMembers[node];
    const ByEnd<double> forces{statics.sectionThrough(webs.ending, x).toEnd,
                               statics.sectionThrough(webs.starting, x).fromStart};
    return magnitude * (forces[other(side)] - (neighbour ? forces[side] : 0));
}

double RoamingLoad::PanelPointForceDifference(int node, double soFar) const {
    const Chord chord = isTopChord(context.input, node) ? Chord::top : Chord::bottom;
    const int sign = node == model.MemberNodes[model.firstMember(chord)].end ? -1 : 1;
    return further(soFar, sign * pinForceFrom(node, End::left), sign * pinForceFrom(node, End::right));
}

double RoamingLoad::PanelPointDeflection(int node, double compositeFactor, double soFar) const {
    const double x = model.NodeX[node];
    return further(soFar, magnitude * statics.UnitDeflection(clamped(x), x) / compositeFactor, 0);
}

// The distances from the load to the ends of a panel, where it stands nearest to the middle. A load that does
// not reach the panel stands at its start.
ByEnd<double> RoamingLoad::loadInPanel(int member) const {
    const double start = statics.xOf(member, End::left);
    const double x = overlaps(member) ? clamped(statics.MemberMidpoint(member)) : start;
    return {x - start, statics.xOf(member, End::right) - x};
}

double RoamingLoad::ChordMemberMoment(int member) const {
    const auto [a, b] = loadInPanel(member).entries;
    const double underLoad = 2 * a * a * b * b / std::pow(a + b, 3);
    const double coefficient = panelClass(member) == Panel::end ? endPanelMoment : innerPanelMoment;
    return magnitude * (statics.CurvatureMoment(statics.MemberMidpoint(member)) +
                        underLoad * coefficient / fixedEndCoefficient);
}

double RoamingLoad::PanelPointMoment(int node) const {
    const auto fromPanel = [&](End side) {
        const int member = toward(side, model.NodeChordMembers[node]).value_or(0);
        const ByEnd<double> to = loadInPanel(member);
        const double fixedEnd =
            to[side] * to[side] * to[other(side)] / std::pow(to[side] + to[other(side)], 2);
        return fixedEnd * (panelClass(member) == Panel::end ? endPanelPinMoment : innerPanelPinMoment) /
               fixedEndCoefficient;
    };
    const bool isOutermost =
        std::ranges::any_of(allSegments, [&](Segment end) { return node == ChordEndPanelPoint(model, end); });
    const double local = isOutermost ? 0 : std::min(fromPanel(End::left), fromPanel(End::right));
    return magnitude * (statics.CurvatureMoment(model.NodeX[node]) + local);
}

// The shear at one end of a panel with fixed ends, with the load as near to it as it gets.
double RoamingLoad::FixedEndShear(int member, End end) const {
    if (!overlaps(member)) return 0;
    const double here = statics.xOf(member, end), length = std::abs(statics.xOf(member, other(end)) - here);
    const double near = std::abs(clamped(here) - here) / length, far = 1 - near;
    return far * far * (3 * near + far);
}

double RoamingLoad::PanelPointShear(int node) const {
    const int left = model.NodeChordMembers[node].ending.value_or(0);
    const int right = model.NodeChordMembers[node].starting.value_or(0);
    return std::max(FixedEndShear(left, End::right), FixedEndShear(right, End::left)) * magnitude *
           std::cos(CommonChordAngle(model, left, right));
}

}  // namespace trelvapi
