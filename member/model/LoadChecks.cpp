// What the loads are as loads on a member: their checks, their values along it, what happens to them when its
// ends move, and how they are handed over.
#include <cmath>

#include "clsGeometry.h"
#include "clsLoading.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

bool areOpposite(float a, float b) {
    return (a < 0 && b > 0) || (a > 0 && b < 0);
}

bool isSamePlace(float a, float b) {
    return !isBefore(a, b) && !isBefore(b, a);
}

// The live or the dead load of a distributed row, from one place to another.
struct LoadLine {
    float StartValue, EndValue;
    float Start, End;

    bool isLevel() const { return StartValue == EndValue || Start == End; }

    bool covers(float place) const {
        const auto isBelow = [](float a, float b) { return platform::roundEven(a - b, 4) < -0.0001f; };
        return !isBelow(place, Start) && !isBelow(End, place);
    }

    float at(float place) const {
        if (isLevel()) return StartValue;
        return StartValue + (EndValue - StartValue) / (End - Start) * (place - Start);
    }

    // The value for a load that is cut or stretched to this place: it never changes its sign.
    float trimmedAt(float place) const {
        if (isLevel()) return StartValue;
        const float value = platform::roundEven(at(place), 1);
        return areOpposite(value, StartValue) ? 0 : value;
    }

    float zeroCrossing() const {
        if (isLevel() || StartValue == 0) return Start;
        return Start - (End - Start) / (EndValue - StartValue) * StartValue;
    }
};

LoadLine liveLine(const LoadRow& load) {
    return {load.StartingLL, load.EndingLL, load.StartLocation, load.EndLocation};
}

LoadLine deadLine(const LoadRow& load) {
    return {load.StartingDL, load.EndingDL, load.StartLocation, load.EndLocation};
}

void checkLoad(const LoadRow& load) {
    if (load.PointLoad()) return;  // what it holds for an end does not count
    if (load.EndLocation <= load.StartLocation)
        throw platform::Error(33875,
                              "The load ending location can not be less than the load starting location.");
    if (areOpposite(load.StartingDL, load.EndingDL) || areOpposite(load.StartingLL, load.EndingLL))
        throw platform::Error(33877, "Positive and negative loading can not be mixed.");
    if (load.AddOrReplace == 1 && (load.StartingDL == 0 || load.EndingDL == 0))
        throw platform::Error(33879, std::string(load.TypeCode == "U" ? "Uniform" : "Tapered") +
                                         " replacement dead loads cannot be zero.");
}

// Cuts off what lies left of the new end, and with it what has the other sign.
void cutLeft(LoadRow& load, float end) {
    const LoadLine live = liveLine(load), dead = deadLine(load);
    float cut = end;
    for (const float crossing : {live.zeroCrossing(), dead.zeroCrossing()})
        if (crossing > cut && crossing < load.EndLocation) cut = crossing;
    load.StartingLL = live.trimmedAt(cut);
    load.StartingDL = dead.trimmedAt(cut);
    load.StartLocation = cut;
}

void endAt(LoadRow& load, float end) {
    const LoadLine live = liveLine(load), dead = deadLine(load);
    for (const float crossing : {live.zeroCrossing(), dead.zeroCrossing()})
        if (crossing > load.StartLocation && crossing < end) end = crossing;
    load.EndingLL = live.trimmedAt(end);
    load.EndingDL = dead.trimmedAt(end);
    load.EndLocation = end;
}

}  // namespace

void clsLoading::CheckAllLoads() const {
    for (const LoadRow& load : table) checkLoad(load);
}

float clsLoading::MaximumPointLoad() const {
    float largest = 0;
    for (const LoadRow& load : table)
        if (load.PointLoad()) largest = std::max(largest, std::abs(load.StartingLL + load.StartingDL));
    return largest;
}

float clsLoading::MaximumUniformLoad() const {
    float largest = 0;
    for (const LoadRow& load : table) {
        if (load.PointLoad()) continue;
        largest = std::max(
            {largest, std::abs(load.StartingLL + load.StartingDL), std::abs(load.EndingLL + load.EndingDL)});
    }
    return largest;
}

// ---- Loads along the member

float clsLoading::LiveLoad(float location) const {
    const LoadLine line = liveLine(row());
    return line.covers(location) ? line.at(location) : 0;
}

float clsLoading::DeadLoad(float location) const {
    const LoadLine line = deadLine(row());
    return line.covers(location) ? line.at(location) : 0;
}

// ---- Moved ends

// Loads that begin at the left end stay there.
void clsLoading::AdjustLeftEnd(float change) {
    removeRows([&](const LoadRow& load) {
        const bool cutOff =
            load.PointLoad() ? isBefore(load.StartLocation, change) : !isBefore(change, load.EndLocation);
        return load.ApplicationLoad || cutOff;
    });
    for (LoadRow& load : table) {
        if (!load.PointLoad()) {
            if (isBefore(load.StartLocation, change)) cutLeft(load, change);
            load.EndLocation -= change;
        }
        if (load.StartLocation != 0)
            load.StartLocation = isBefore(change, load.StartLocation) ? load.StartLocation - change : 0;
    }
}

// Loads that ended at the right end still do.
void clsLoading::AdjustRightEnd(float newLength) {
    removeRows([&](const LoadRow& load) {
        const bool cutOff = load.PointLoad() ? isBefore(newLength, load.StartLocation)
                                             : !isBefore(load.StartLocation, newLength);
        return load.ApplicationLoad || cutOff;
    });
    for (LoadRow& load : table) {
        if (load.PointLoad() || isSamePlace(load.EndLocation, newLength)) continue;
        const bool endedThere =
            isSamePlace(load.EndLocation, overallLength) && load.EndLocation > load.StartLocation;
        if (isBefore(newLength, load.EndLocation) || endedThere) endAt(load, newLength);
    }
    overallLength = newLength;
}

// ---- Handing over

void clsLoading::LoadObject(AnalysisReceiver& analysis, const clsGeometry& geometry, double slopeCorrection,
                            std::int16_t applicationLoadType) const {
    const bool openWeb = analysis.IsLattica();
    const double slope = openWeb ? 1 : slopeCorrection;
    const auto position = [&](float feet) {
        return static_cast<float>(geometry.ClearSpanAdjustment(feet * baseUnit) / slope);
    };
    const std::int16_t snowOrRoof = applicationLoadType == Roof ? Roof : Snow;
    for (const LoadRow& load : table) {
        const bool actsWithRoof = limitStates && isSnowOrRoof(load.LoadDurationIndex);
        // Pounds per foot along the horizontal become pounds per inch along the slope.
        const double unit = openWeb || load.PointLoad() ? 1 : baseUnit;
        const double liveSlope = load.PointLoad() ? slope : slope * slope;
        const auto live = [&](float value) { return static_cast<float>(value / unit * liveSlope); };
        const auto dead = [&](float value) { return static_cast<float>(value / unit * slope); };
        analysis.AppendLoad({
            .StartLL = live(load.StartingLL),
            .EndLL = live(load.EndingLL),
            .StartDL = dead(load.StartingDL),
            .EndDL = dead(load.EndingDL),
            .StartLocation = position(load.StartLocation),
            .EndLocation = position(load.EndLocation),
            .LoadDurationIndex = actsWithRoof ? snowOrRoof : load.LoadDurationIndex,
            .LoadDuration = durationOf(load),
            .PointLoad = load.PointLoad(),
            .UseOC = load.UseOC,
            .Replace = load.AddOrReplace == 1,
            .ApplicationLoad = load.ApplicationLoad ? -1 : 0,
        });
    }
}

void clsLoading::LoadObject(DiagramReceiver& diagram, float tributary) const {
    for (const bool applicationLoads : {false, true}) {
        for (int number = 1; number <= size(); ++number) {
            const LoadRow& load = row(number);
            if (load.ApplicationLoad != applicationLoads) continue;
            const float width = load.UseOC && tributary != 0 ? tributary : 1;
            diagram.AppendLoad({
                .Index = number,
                .StartLL = load.StartingLL * width,
                .EndLL = load.EndingLL * width,
                .StartDL = load.StartingDL * width,
                .EndDL = load.EndingDL * width,
                .StartLocation = load.StartLocation,
                .EndLocation = load.EndLocation,
                .LoadDurationIndex = load.LoadDurationIndex,
                .PointLoad = load.PointLoad(),
                .AddOrReplace = load.AddOrReplace,
                .ApplicationLoad = load.ApplicationLoad ? -1 : 0,
                .Comment = load.Notes,
            });
        }
    }
}

}  // namespace selvara
