// What the loads are as loads on a member: their checks, their values along it, what happens to them when its
// ends move, and how they are handed over.
#include <cmath>
#include <limits>

#include "clsGeometry.h"
#include "clsLoading.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// A zero has no sign here, so a load that falls from 100 to 0 is not mixed.
bool areOpposite(float a, float b) {
    return (a < 0 && b > 0) || (a > 0 && b < 0);
}

// The live or the dead load of a distributed row, from one place to another.
struct LoadLine {
    float StartValue, EndValue;
    float Start, End;

    // Rows without length count as level too, which keeps slope() from dividing by zero.
    bool isLevel() const { return StartValue == EndValue || Start == End; }
    double slope() const { return isLevel() ? 0 : (double{EndValue} - StartValue) / (double{End} - Start); }

    // The difference is rounded to four decimals first, so a place about 0.0001 ft outside either
    // end is still covered, while 4.9 is not covered by a line that starts at 5.
    bool covers(float place) const {
        const auto isBelow = [](float a, float b) { return platform::roundEven(a - b, 4) < -0.0001f; };
        return !isBelow(place, Start) && !isBelow(End, place);
    }

    // Nothing is clamped: outside Start and End the line simply goes on. LiveLoad and DeadLoad
    // therefore ask covers() first, while endAt relies on this to lengthen a row.
    float at(float place) const { return static_cast<float>(StartValue + slope() * (double{place} - Start)); }

    // Where it falls to 0, at its end or farther on.
    float zeroBehind() const {
        // A product above 0 means that the load grows away from 0 at its end, so it meets no zero
        // behind it. A level line has none either, even when it is 0 all along; infinity then sets
        // no limit.
        if (isLevel() || EndValue * slope() > 0) return std::numeric_limits<float>::infinity();
        // From 161 at 0 ft to 61 at 10 ft the slope is -10, so the zero lies at 10 + 6.1 = 16.1
        // ft. A line that already ends at 0 yields its own end.
        return static_cast<float>(End - EndValue / slope());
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
    // Live and dead load are compared each within itself, so an uplift as live load may stand
    // beside a positive dead load.
    if (areOpposite(load.StartingDL, load.EndingDL) || areOpposite(load.StartingLL, load.EndingLL))
        throw platform::Error(33877, "Positive and negative loading can not be mixed.");
    // A zero at one end is enough to refuse a replacement, so a triangular dead load is refused
    // too.
    if (load.AddOrReplace == 1 && (load.StartingDL == 0 || load.EndingDL == 0))
        throw platform::Error(33879, std::string(load.TypeCode == "U" ? "Uniform" : "Tapered") +
                                         " replacement dead loads cannot be zero.");
}

// On new length a row goes on along its lines until its live or its dead load is 0.
void endAt(LoadRow& load, float end) {
    // Both lines are copies taken before the row changes; the new end values have to come from the
    // old ends.
    const LoadLine live = liveLine(load), dead = deadLine(load);
    // The nearer zero wins and shortens the row for both loads. A line from 120 to 20 over 10 ft
    // that is asked to reach 14 ft stops at 12.
    for (const float zero : {live.zeroBehind(), dead.zeroBehind()})
        if (isBefore(zero, end)) end = zero;
    // At its own zero a line gets an exact 0 instead of what rounding would leave over.
    const auto valueOf = [&](const LoadLine& line) {
        return isBefore(end, line.zeroBehind()) ? line.at(end) : 0;
    };
    load.EndingLL = valueOf(live);
    load.EndingDL = valueOf(dead);
    load.EndLocation = end;
}

}  // namespace

// The first row that fails ends the check with its error; later rows are not looked at.
void clsLoading::CheckAllLoads() const {
    for (const LoadRow& load : table) checkLoad(load);
}

float clsLoading::MaximumPointLoad() const {
    float largest = 0;
    // Live and dead load are added before the sign is dropped, so they can offset each other: -500
    // and 100 count as 400.
    for (const LoadRow& load : table)
        if (load.PointLoad()) largest = std::max(largest, std::abs(load.StartingLL + load.StartingDL));
    return largest;
}

// Tapered rows count as well. Their sum runs in a straight line, so its largest magnitude is at
// one of the two ends. Without distributed rows the result is 0.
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

// What was measured from the left end is measured from the right one.
void clsLoading::turnAround() {
    // Two turns at the same overallLength cancel out; AdjustLeftEnd changes the length between
    // them.
    for (LoadRow& load : table) {
        load.StartLocation = overallLength - load.StartLocation;
        if (load.PointLoad()) continue;
        load.EndLocation = overallLength - load.EndLocation;
        // Mirrored ends come out in reverse: 3 to 5 of 10 ft becomes 7 to 5. Places and values are
        // swapped together so that the start stays in front, at 5 to 7.
        std::swap(load.StartLocation, load.EndLocation);
        std::swap(load.StartingLL, load.EndingLL);
        std::swap(load.StartingDL, load.EndingDL);
    }
}

// A positive change shortens the member at the left. The second turn already uses the new length,
// and that shifts the loads: with 10 ft and a change of 2, a load at 3 to 5 turns to 5 to 7, then
// with 8 ft to 1 to 3.
void clsLoading::AdjustLeftEnd(float change, float besideTip) {
    turnAround();
    AdjustRightEnd(overallLength - change, besideTip);
    turnAround();
}

// The order matters: point loads near the tip move along first, or the removal below would take
// them as cut off.
void clsLoading::AdjustRightEnd(float newLength, float besideTip) {
    for (LoadRow& load : table) {
        if (!load.PointLoad()) continue;
        const float toTip = overallLength - load.StartLocation;
        // Only loads on the old member and closer to its tip than besideTip keep their distance:
        // 9.75 of 10 ft goes to 11.75 of 12. With besideTip 0 none moves.
        if (!isBefore(toTip, 0) && isBefore(toTip, besideTip)) load.StartLocation = newLength - toTip;
        // A sum of lengths misses it by a little.
        if (coincide(load.StartLocation, newLength)) load.StartLocation = newLength;
    }
    removeRows([&](const LoadRow& load) {
        // A point load exactly at the new end stays, but a distributed one that starts there has
        // no length left. Rows of application loads go in every case.
        const bool cutOff = load.PointLoad() ? isBefore(newLength, load.StartLocation)
                                             : !isBefore(load.StartLocation, newLength);
        return load.ApplicationLoad || cutOff;
    });
    // The nearer of the old and new ends decides which rows are ended anew. From 10 to 12 ft, a
    // row up to 10 is lengthened and one up to 9 is left alone; when shortening, each row past the
    // new end is cut.
    const float reached = std::min(newLength, overallLength);
    for (LoadRow& load : table)
        if (!load.PointLoad() && load.EndLocation > load.StartLocation &&
            !isBefore(load.EndLocation, reached))
            endAt(load, newLength);
    // This comes last because the steps above measure from the old length.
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
    // An application load of any type but Roof makes the shared index Snow.
    const std::int16_t snowOrRoof = applicationLoadType == Roof ? Roof : Snow;
    for (const LoadRow& load : table) {
        const bool actsWithRoof = limitStates && isSnowOrRoof(load.LoadDurationIndex);
        // Pounds per foot along the horizontal become pounds per inch along the slope.
        const double unit = openWeb || load.PointLoad() ? 1 : baseUnit;
        // Distributed live load takes the slope twice, once for its direction and once because it
        // spreads over the longer sloped length. At 6 in 12, 30 plf gives 30 / 12 * 0.8 = 2, while
        // 15 plf dead gives 15 / 12 * 0.8944 = 1.118.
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
    // The first pass hands over the entered loads, the second the application loads. Index stays
    // the row number in the table, so it need not rise in the order of handing over.
    for (const bool applicationLoads : {false, true}) {
        for (int number = 1; number <= size(); ++number) {
            const LoadRow& load = row(number);
            if (load.ApplicationLoad != applicationLoads) continue;
            // A tributary width of 0 counts as 1, or it would wipe out the loads given per
            // spacing.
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
