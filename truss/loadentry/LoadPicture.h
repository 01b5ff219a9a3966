// The truss from the side, with the symbol of one of its additional loads.
#pragma once
#include "truss/drawing/SideView.h"
#include "truss/projects/LoadRows.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

class LoadPicture {
public:
    LoadPicture(platform::Canvas& canvas, const Units& units, const JobRecords& records);  // draws the truss

    // Draws the load in the place of the one before, which stays when this one has nothing to show.
    void draw(const LoadGroupDetail& load);

private:
    SideView view;
};

// The direction from which a load at an angle comes, in radians from the right and counter-clockwise.
double drawingAngle(const LoadGroupDetail& load);

}  // namespace trelvapi
