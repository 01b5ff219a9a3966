/*
 * Compares the ends of the chords before and after a change, and shifts the loads in the job file
 * that stood at a moved end or now lie beyond it. For a row, moveLoad gets the movement of each
 * end from moveOf, lets followRange or followPoint change a copy of the load's place, and writes
 * the row if the copy differs. Since inward(end) gives the direction into the chord as a sign, the
 * same formulas serve the left and the right end.
 */
#include "LoadRelocation.h"

#include <cmath>

#include "LoadLayouts.h"
#include "truss/jobfiles/Columns.h"

namespace trelvapi {

using namespace platform;

namespace {

// Inches
constexpr double atTheEnd = 0.125;  // a load this near counts as standing there; a point load is put there
constexpr double leastLoadLength = 1;

bool isPointLoad(LoadType type) {
    return type == LoadType::point || type == secondPointLoad || type == LoadType::angled;
}

// One end of what carries a load.
struct EndMove {
    End end;
    double before, now;
    bool changed = before != now;

    // With a left end going from 0 to 2, a load at 0.1 goes along because it stood at the old end,
    // and one at 1 because it is now outside; one at 3 stays.
    bool takesAlong(double place) const {
        return changed && (std::abs(place - before) <= atTheEnd || (place - now) * inward(end) < 0);
    }
};

double& placeAt(Stretch& stretch, End end) {
    return end == End::left ? stretch.start : stretch.end;
}

EndMove moveOf(ChordEnds before, ChordEnds now, LoadedChord loaded, End end) {
    const auto of = [&](Chord chord) {
        return EndMove{end, placeAt(before[chord], end), placeAt(now[chord], end)};
    };
    const EndMove top = of(Chord::top), bottom = of(Chord::bottom);
    if (loaded != LoadedChord::both) return loaded == LoadedChord::top ? top : bottom;
    // For a load on both chords the end that now lies farther out counts, and a change of either
    // chord is enough. With right ends at 290 (top) and 292 (bottom), (290 - 292) * -1 is
    // positive, so the bottom chord is taken.
    EndMove outer = (top.now - bottom.now) * inward(end) > 0 ? bottom : top;
    outer.changed = top.changed || bottom.changed;
    return outer;
}

void followRange(const EndMove& move, Stretch& load) {
    if (!move.takesAlong(placeAt(load, move.end))) return;
    placeAt(load, move.end) = move.now;
    // The far end gives way when less than an inch would remain: a load from 0.1 to 0.5 whose left
    // end goes to 2 becomes 2 to 3.
    double& far = placeAt(load, other(move.end));
    if ((far - move.now) * inward(move.end) < leastLoadLength)
        far = move.now + inward(move.end) * leastLoadLength;
}

void followPoint(const EndMove& move, Stretch& load) {
    if (move.takesAlong(load.start)) load.start = move.now + inward(move.end) * atTheEnd;
}

bool moveLoad(Rows& row, const ChordEnds& before, const ChordEnds& now) {
    // Chord ends can be compared with places that count from the left grid line; a row with
    // another reference is left as it is.
    if (End{as<int>(row["ReferenceLocationID"])} != End::left ||
        as<int>(row["ReferencePointID"]) != fromGridLine)
        return false;
    const LoadType type{as<int>(row["LoadTypeID"])};
    const LoadedChord chord{as<int>(row["LoadingChordID"])};
    const bool onOneChord = chord == LoadedChord::top || chord == LoadedChord::bottom;
    if (!onOneChord && !(chord == LoadedChord::both && type == LoadType::roaming)) return false;

    const Stretch stored{as<double>(row["LoadStartLocation"]), as<double>(row["LoadEndLocation"])};
    Stretch load = stored;
    for (const End end : bothEnds) {
        if (isStretch(type)) followRange(moveOf(before, now, chord, end), load);
        if (isPointLoad(type)) followPoint(moveOf(before, now, chord, end), load);
    }
    // A load that keeps its place is not written, and does not put its group into the message.
    if (load == stored) return false;
    row.edit();
    row.set("LoadStartLocation", load.start);
    if (isStretch(type)) row.set("LoadEndLocation", load.end);
    row.update();
    return true;
}

}  // namespace

ChordEnds chordEndsOf(const TrussInput& input) {
    return {chordExtent(input, LoadedChord::top), chordExtent(input, LoadedChord::bottom)};
}

std::set<int> MoveLoadsAfterChordChange(JobFile& job, int member, const ChordEnds& before,
                                        const ChordEnds& now) {
    std::set<int> moved;
    if (before == now) return moved;
    job.JobDB.file().together([&] {
        QueryParameters keys = {{"Enter MemberTypeIDIndex", member}, {"Enter LoadGroup", 0}};
        int position = 1;
        // The position counts the groups as the query returns them, whatever their LoadGroup
        // numbers are; the number itself goes into the second key and selects the loads of the
        // group.
        for (Rows groups = job.JobDB.read("qryLoadGroups", keys); groups.any(); groups.next(), ++position) {
            keys.back().second = groups["LoadGroup"];
            for (Rows loads = job.JobDB.edit("qryLoadGroupLoads", keys); loads.any(); loads.next()) {
                if (moveLoad(loads, before, now)) moved.insert(position);
            }
        }
    });
    return moved;
}

std::string LoadsMovedMessage(const std::set<int>& groups) {
    std::string message =
        "Due to change in chord length, loads in the following load groups have been moved. Please review "
        "design for correct loading.";
    // This break and the one that leads the first group leave a blank line between the text and
    // the list.
    message += lineBreak;
    for (const int group : groups) message += lineBreak + ("- Load Group " + std::to_string(group));
    return message;
}

}  // namespace trelvapi
