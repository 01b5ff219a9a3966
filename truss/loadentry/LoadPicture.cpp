/*
 * Turns one stored load into a symbol on the side view of the truss. The type of the load picks
 * the symbol, and live and dead load are drawn as one sum. The symbols that take one magnitude use
 * the start value, except the angled and axial ones, which add the end value too.
 */
#include "LoadPicture.h"

#include <numbers>

#include "truss/workspace/LoadLayouts.h"

namespace trelvapi {

LoadPicture::LoadPicture(platform::Canvas& canvas, const Units& units, const JobRecords& records)
    : view(canvas, records.input, records.parameters.BaseLoads, units) {
    view.DrawTrussSideView();
}

void LoadPicture::draw(const LoadGroupDetail& load) {
    const double start = load.LoadStartLocation, end = load.LoadEndLocation;
    const double atStart = load.StartLiveLoad + load.StartDeadLoad,
                 atEnd = load.EndLiveLoad + load.EndDeadLoad;
    const LoadedChord chord = load.chord();
    const bool adds = load.AddReplaceID == inAddition;

    switch (const LoadType type = load.type()) {
        case LoadType::uniform:
            return view.DrawLinearLoad(start, end, atStart, chord, adds);
        case LoadType::tapered:
            return view.DrawDistributedLoad(start, end, atStart, atEnd, chord, adds);
        case LoadType::roaming:
            return view.DrawPartialLoad(start, end, atStart, chord);
        case LoadType::angled:
            return view.DrawConcentratedLoad(start, atStart + atEnd, chord, drawingAngle(load));
        case LoadType::axial:
            return view.DrawHeaderLoad(End{load.ReferenceLocationID}, atStart + atEnd, chord);
        default:
            if (type == windScreen) {
                view.DrawWindScreenLoad(start, load.WsBottomPinFlag, load.WsScreenHeight,
                                        load.WsCenterLineHeight);
            } else if (layoutOf(type)) {
                view.DrawPointLoad(start, atStart, chord);
            }
    }
}

// An angle of 30 degrees, held as pi / 6, gives 30 for a load down to the left, which comes from
// the upper right, 150 for down to the right, -30 for up to the left and 210 for up to the right.
// Other values of LoadAppliedToID give 0.
double drawingAngle(const LoadGroupDetail& load) {
    const double angle = load.AnglefromHorizontal;
    switch (load.LoadAppliedToID) {
        case appliedDownLeft:
            return angle;
        case appliedDownRight:
            return std::numbers::pi - angle;
        case appliedUpLeft:
            return -angle;
        case appliedUpRight:
            return std::numbers::pi + angle;
    }
    return 0;
}

}  // namespace trelvapi
