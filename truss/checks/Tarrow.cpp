// The table's arithmetic is in single precision.
#include "Tarrow.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

constexpr double tightestCamberRadius = 6000;
constexpr double pinStressIncrease = 1.3;

// The factor of safety against breaking grows with the share of dead load above this one.
constexpr float leastSafetyFactor = 1.8f;
constexpr float ordinaryDeadLoadFraction = 0.3f;

float Log10(float value) {
    return std::log(value) / 2.302585f;
}

float LogLogInterpolate(float x1, float x, float x2, float y1, float y2) {
    const float share = (Log10(x) - Log10(x1)) / (Log10(x2) - Log10(x1));
    return std::pow(10.0f, Log10(y1) + share * (Log10(y2) - Log10(y1)));
}

// The height of an arc over its chord, with the sign of the radius.
double sagitta(double radius, double span) {
    return std::copysign(std::abs(radius) - std::sqrt(4 * squared(radius) - squared(span)) / 2, radius);
}

// The two loads of a grid point at the panel's load duration; 0 where the table has none.
using GridLoad = float (*)(const PanelGrids&, std::size_t point, const TarrowPanel&);

float allowableLoad(const PanelGrids& grids, std::size_t point, const TarrowPanel& panel) {
    const int percent = platform::toInt32(panel.duration * 100);
    if (percent == 100) return grids.Allowable100[point];
    if (percent == 115) return grids.Allowable115[point];
    if (percent == 125) return grids.Allowable125[point];

    // Either pair of grids stands for the durations 1 and 1.25 here.
    const float lower = (percent < 115 ? grids.Allowable100 : grids.Allowable115)[point];
    const float upper = (percent < 115 ? grids.Allowable115 : grids.Allowable125)[point];
    return lower == 0 || upper == 0 ? 0 : LogLogInterpolate(1, panel.duration, 1.25f, lower, upper);
}

float safeBreakingLoad(const PanelGrids& grids, std::size_t point, const TarrowPanel& panel) {
    const float lasting = grids.Breaking66[point];
    const float brief = grids.Breaking115[point];
    if (lasting == 0 || brief == 0) return 0;
    const float safety =
        leastSafetyFactor + std::max(panel.deadLoadFraction - ordinaryDeadLoadFraction, 0.0f);
    return brief / ((1 + (1.15f - panel.duration) * (brief - lasting) / (lasting * 0.49f)) * safety);
}

// A value between two neighbouring points of an axis, or beyond its outermost two.
struct Bracket {
    int index = 0;  // of the lower point, from 0
    float lower = 0;
    float value = 0;
    float upper = 0;

    float logLog(float atLower, float atUpper) const {
        return atLower == 0 || atUpper == 0 ? 0 : LogLogInterpolate(lower, value, upper, atLower, atUpper);
    }
};

Bracket bracketOn(const GridAxis& axis, int points, float value) {
    const int index =
        std::clamp(platform::toInt32(std::floor((value - axis.First) / axis.Step)), 0, points - 2);
    const float lower = axis.First + static_cast<float>(index) * axis.Step;
    return {index, lower, value, lower + axis.Step};
}

struct GridCell {
    Bracket span;
    Bracket depth;
    Bracket panel;
    Bracket camber;
};

GridCell cellAround(const PanelGrids& grids, float span, float depth, float panelLength, float camber) {
    const auto arc = [&](float radius) { return static_cast<float>(sagitta(radius, span)); };
    return {bracketOn(grids.Spans, gridSpans, span), bracketOn(grids.Depths, gridDepths, depth),
            bracketOn(grids.Panels, gridPanels, panelLength),
            camber < 0 ? Bracket{0, arc(grids.SaggingRadius), camber, 0}
                       : Bracket{1, 0, camber, arc(grids.CamberedRadius)}};
}

// The load by interpolation; 0 when a corner of the cell has no value.
float loadInCell(const PanelGrids& grids, const GridCell& cell, const TarrowPanel& panel, GridLoad loadAt) {
    const auto alongSpan = [&](int depth, int length, int camber) {
        const auto point = static_cast<std::size_t>(
            cell.span.index + gridSpans * (depth + gridDepths * (length + gridPanels * camber)));
        return cell.span.logLog(loadAt(grids, point, panel), loadAt(grids, point + 1, panel));
    };
    const auto alongDepth = [&](int length, int camber) {
        return cell.depth.logLog(alongSpan(cell.depth.index, length, camber),
                                 alongSpan(cell.depth.index + 1, length, camber));
    };
    const auto alongPanel = [&](int camber) {
        return cell.panel.logLog(alongDepth(cell.panel.index, camber),
                                 alongDepth(cell.panel.index + 1, camber));
    };
    const Bracket& camber = cell.camber;
    const float lower = alongPanel(camber.index);
    const float upper = alongPanel(camber.index + 1);
    if (lower == 0 || upper == 0) return 0;
    return lower + (upper - lower) * (camber.value - camber.lower) / (camber.upper - camber.lower);
}

// The table is looked up for a simple span of some depth that gives the panel its force. Where that has no
// value, the next depths of the grid are tried.
std::optional<float> tabulatedLoad(const PanelGrids& grids, const TarrowPanel& panel) {
    const GridAxis& depths = grids.Depths;
    const double greatestCamber = sagitta(tightestCamberRadius, panel.designSpan);
    float depth = std::max(static_cast<float>(panel.depth), depths.First);
    const float gridDepth = depths.First + depths.Step * std::floor((depth - depths.First) / depths.Step);

    for (int attempt = 0; depth <= depths.Last;
         depth = gridDepth + depths.Step * static_cast<float>(++attempt)) {
        const float span =
            std::sqrt(8 * static_cast<float>(panel.force) * depth / static_cast<float>(panel.uniformLoad));
        if (span < grids.Spans.First) break;
        const double camber = attempt == 0 ? panel.camber : panel.camber * squared(span / panel.designSpan);
        if (span > grids.Spans.Last || std::abs(camber) > greatestCamber) continue;

        const GridCell cell = cellAround(grids, span, depth, static_cast<float>(panel.horizontalLength),
                                         static_cast<float>(camber));
        const float allowable = loadInCell(grids, cell, panel, allowableLoad);
        const float safe = loadInCell(grids, cell, panel, safeBreakingLoad);
        if (allowable != 0 && safe != 0) return std::min(finiteValue(allowable), finiteValue(safe));
    }
    return std::nullopt;
}

// Takes a load from the table's grade to this one.
float TarrowPowerLaw(const TarrowConstantRow& grade, float load) {
    const float exponent = static_cast<float>(grade.C2) + static_cast<float>(grade.C1) * Log10(load);
    return static_cast<float>(grade.C3) * std::pow(10.0f, exponent);
}

}  // namespace

std::optional<double> CheckPanelTarrowTable(const PanelGrids& grids, const TarrowConstantRow& grade,
                                            const TarrowPanel& panel) {
    if (panel.uniformLoad <= 0) return std::nullopt;
    const std::optional<float> load = tabulatedLoad(grids, panel);
    if (!load) return std::nullopt;
    return ratioOf(panel.uniformLoad, TarrowPowerLaw(grade, *load) / inchesPerFoot * panel.strengthFactor);
}

double CheckPinTarrowTable(const TarrowConstantRow& grade, const ChordSection& net, ForceAndMoment load,
                           const StrengthFactors& factors) {
    const double bending = ratioOf(load.moment, net.SectionModulus);
    const double stress = bending + ratioOf(pinStressIncrease * load.force, net.Area);
    if (stress <= 0) return 0;
    const double allowable = grade.A + grade.B * bending / stress;
    return ratioOf(stress, allowable * factors.duration * factors.repetitive);
}

}  // namespace trelvapi
