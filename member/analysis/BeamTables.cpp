/*
 * Builds up the geometry of a beam piece by piece and answers what lies at a position. Members are
 * laid end to end, so each append starts where TotalLength stands, and spans add supports as they
 * come. Loads are split into a dead and a live record with downward intensities negative. The
 * lookups compare within nearPosition and count from 1; the one for holes relies on the edges that
 * spreadHoles set last.
 */
#include "BeamTables.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"

namespace selvara {

using platform::roundEven;

// Rounding to four decimals takes off the noise of single precision before lengths add up. A left
// overhang moves the last support instead of adding one, so it has to come first: an overhang of
// 24 and a span of 120 give supports at 24 and 144, numbered 1 and 2. An end without support gets
// 0.
void BeamTables::appendMember(float length, MemberKind kind) {
    if (Members.empty()) Supports = {0};
    const double rounded = roundEven(static_cast<double>(length), 4);
    const auto last = static_cast<std::int16_t>(Supports.size());
    AnalysisMember member{TotalLength, static_cast<float>(rounded), kind, {}};
    TotalLength += rounded;
    if (kind == spanMember) {
        member.EndSupport = {last, static_cast<std::int16_t>(last + 1)};
        Supports.push_back(TotalLength);
    } else if (kind == leftOverhang) {
        member.EndSupport = {0, last};
        Supports.back() = TotalLength;
    } else {
        member.EndSupport = {last, 0};
    }
    Members.push_back(member);
}

void BeamTables::appendLoad(const AnalysisLoad& load) {
    if (load.LoadDurationIndex < 0 || load.LoadDurationIndex >= loadTypeCount)
        throw platform::Error(platform::errIndex, "Subscript out of range", "IAnalysis.AppendLoad");
    LoadRecord record;
    record.StartPosition = roundEven(static_cast<double>(load.StartLocation), 4);
    record.EndPosition =
        load.PointLoad ? record.StartPosition : roundEven(static_cast<double>(load.EndLocation), 4);
    record.IsPointLoad = load.PointLoad;
    record.PerSpacing = load.UseOC;
    record.Replace = load.Replace;
    record.ApplicationLoad = load.ApplicationLoad;
    const float endDL = load.PointLoad ? 0 : load.EndDL, endLL = load.PointLoad ? 0 : load.EndLL;
    if (load.StartDL != 0 || endDL != 0) {
        record.StartIntensity = -load.StartDL;
        record.EndIntensity = -endDL;
        Loads.push_back(record);
    }
    // The same record is used again, so the live fields may be set only after the dead part was
    // stored with its defaults.
    if (load.StartLL != 0 || endLL != 0) {
        record.StartIntensity = -load.StartLL;
        record.EndIntensity = -endLL;
        record.DurationFactor = load.LoadDuration;
        record.DurationIndex = load.LoadDurationIndex;
        record.Category = livePart;
        Loads.push_back(record);
    }
}

void BeamTables::appendHole(HoleRecord hole) {
    Holes.push_back(hole);
    spreadHoles({});
}

// Edges start anew for every hole, so only the loads of the last call count. A round hole of 8 at
// 50 reaches from 46 to 54: a long load that begins at 52 moves its right edge from 50 to 52,
// while a wall from 40 to 60 gives 46 and 54.
void BeamTables::spreadHoles(const std::vector<LoadRecord>& loads) {
    for (HoleRecord& hole : Holes) {
        const bool isRound = hole.Diameter != 0;
        const double reach = (isRound ? hole.Diameter : hole.Width) / 2.0, checked = isRound ? 0 : reach;
        hole.LeftEdge = roundEven(hole.Location - checked, 4);
        hole.RightEdge = roundEven(hole.Location + checked, 4);
        for (const LoadRecord& load : loads) {
            const double from = std::max(load.StartPosition, hole.Location - reach),
                         to = std::min(load.EndPosition, hole.Location + reach);
            if (from > to + nearPosition) continue;
            for (const double place : {from, to}) {
                if (!load.isWall() && place != load.StartPosition && place != load.EndPosition) continue;
                hole.LeftEdge = std::min(hole.LeftEdge, place);
                hole.RightEdge = std::max(hole.RightEdge, place);
            }
        }
    }
}

int BeamTables::memberNumber(int side, double location) const {
    auto number = static_cast<int>(Members.size());
    while (number > 1 && location < Members[number - 1].Start - nearPosition) --number;
    // Where two members meet, side 2 means the one that ends there, any other side the one that
    // begins.
    const bool atStart = number > 1 && location < Members[number - 1].Start + nearPosition;
    return side == 2 && atStart ? number - 1 : number;
}

int BeamTables::supportNumber(double location) const {
    if (Members.empty()) return 0;
    for (std::size_t i = 0; i < Supports.size(); ++i)
        if (std::abs(location - Supports[i]) < nearPosition) return static_cast<int>(i) + 1;
    return 0;
}

int BeamTables::holeNumber(double location) const {
    int found = 0;
    for (std::size_t i = 0; i < Holes.size(); ++i) {
        const HoleRecord& hole = Holes[i];
        if (location < hole.LeftEdge - nearPosition || location > hole.RightEdge + nearPosition) continue;
        // The left one counts where two holes meet.
        if (found == 0 || hole.Location < Holes[found - 1].Location) found = static_cast<int>(i) + 1;
    }
    return found;
}

}  // namespace selvara
