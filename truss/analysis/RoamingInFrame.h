// Roaming loads at one place of their chord after the other, where the frame itself tells what they do.
#pragma once
#include "PanelPoints.h"

namespace trelvapi {

// The least and the most that a value comes to; 0 is always between them.
struct Extent {
    double least = 0, most = 0;

    void reach(double value);
    double furthest() const { return -least > most ? least : most; }  // from 0
    double otherWay() const { return -least > most ? most : least; }
};

// What the frame does under the loads of some analysis cases.
struct FrameAnswer {
    Table<double> axial;           // by member, as the next
    Table<ByEnd<double>> bending;  // at its pins, and straight between them
    std::vector<PanelPointForces> points;

    void add(const FrameAnswer& more, double factored, double unfactored);
};

// The closed formulas for a roaming load know neither the bending of the chords nor all that happens beside
// the support of a cantilever. So no value may stay below that of a load that stands still.
class RoamingInFrame {
public:
    // As long as the design cases hold no roaming loads.
    RoamingInFrame(const LoadContext& context, const CaseMultipliers& multipliers,
                   const AnalysedLayout& layout);

    // Once they do.
    void widen(LoadCaseTables& cases) const;

private:
    struct Place {
        double x;
        FrameAnswer answer;  // to 1 lb on it
    };
    struct Part {
        LoadRange range;
        double factored, unfactored;
    };
    struct PointExtents {
        Extent force, difference, moment, shear, deflection;
    };
    struct CaseExtents {
        int designCase;
        Table<Extent> axial, bending;
        std::vector<PointExtents> points;
    };

    void findPlaces();
    FrameAnswer answerAt(int analysisCase) const;
    void bendUnderLoad(const MemberLoad& load, FrameAnswer& answer) const;
    std::vector<Part> partsIn(const std::vector<CaseMultiplier>& multipliers) const;
    FrameAnswer answerWithout(const std::vector<CaseMultiplier>& multipliers, int designCase) const;
    CaseExtents extentsOf(const std::vector<Part>& parts, const FrameAnswer& others, int designCase) const;
    std::vector<double> placesOn(Chord chord, const std::vector<Part>& parts) const;
    void stand(const Part& part, Chord chord, double x, FrameAnswer& sum) const;

    const LoadContext& context;
    const TrussModel& model;
    const AnalysedLayout& layout;
    std::vector<PanelPoint> points;
    ByChord<std::vector<Place>> analysed;  // from the left
    std::vector<CaseExtents> extents;
};

}  // namespace trelvapi
