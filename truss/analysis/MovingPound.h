// What 1 lb does to the frame while it moves along a chord.
#pragma once
#include <map>

#include "PanelPoints.h"
#include "truss/loads/LoadPlaces.h"

namespace trelvapi {

// The least and the most that a value comes to.
struct Extent {
    double least = 0, most = 0;

    void reach(double value);
    void add(const Extent& ofPound, double pounds);
};

struct PointEffect {
    ByEnd<double> chordForces;
    double difference = 0, moment = 0, shear = 0;  // as in PanelPointResult
    double deflection = 0;                         // without the help of the deck
};

// What the frame does with the pound at one place.
struct FrameEffect {
    Table<double> axial;           // by member, as the next
    Table<ByEnd<double>> bending;  // at its pins, and straight between them
    std::vector<PointEffect> points;

    void add(const FrameEffect& more, double share);
};

struct PointExtents {
    Extent difference, moment, deflection;
    ShearAtPoint leastShear, mostShear;
    std::vector<PointEffect> places;  // from place to place
};

// The moment of the panel that the pound stands in, right below it.
struct BendingUnderPound {
    int member;
    double place, moment;  // inches along the member
};

// What the frame does with the pound anywhere in a range, or nowhere.
struct RangeEffect {
    Table<Extent> axial, bending;
    std::vector<BendingUnderPound> underPound;  // from place to place
    std::vector<PointExtents> points;
};

class MovingPound {
public:
    MovingPound(const TrussModel& model, const AnalysedLayout& layout, const std::vector<PanelPoint>& points);

    // The effect within a range, which is worked out once.
    const RangeEffect& within(const LoadRange& range);

private:
    // A panel of a chord; the pound has been analysed at its thirds.
    struct Panel {
        int member;
        double start, end;
        std::vector<FrameEffect> atThirds;

        double nearestTo(double x) const { return std::clamp(x, start, end); }
    };

    FrameEffect analysedEffect(int analysisCase) const;
    FrameEffect effectAt(const Panel& panel, double x) const;
    std::vector<const Panel*> panelsUnder(const LoadRange& range, Chord chord) const;
    RangeEffect effectWithin(const LoadRange& range) const;

    const TrussModel& model;
    const AnalysedLayout& layout;
    const std::vector<PanelPoint>& points;
    ByChord<std::vector<Panel>> panels;  // from the left
    std::map<LoadRange, RangeEffect> known;
};

}  // namespace trelvapi
