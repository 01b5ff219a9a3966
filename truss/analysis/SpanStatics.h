// The truss as one simply supported span under a downward load of 1 lb, by statics alone. Positions are x of
// the model, in inches.
#pragma once
#include "truss/loads/LoadContext.h"

namespace trelvapi {

// The forces in a section through a web between the supports. They are tension where the load stands to the
// right of it, else compression.
struct SectionForces {
    double fromStart = 0;  // in the chord member that leaves the web's start
    double toEnd = 0;      // in the one that arrives at its end
    double web = 0;
};

class SpanStatics {
public:
    // `modulus` is that of the chords.
    SpanStatics(const LoadContext& context, double modulus);

    double supportX(End end) const { return supports[end]; }

    // The end at which x lies on an overhang. There is none between the supports, and where the truss ends on
    // one.
    std::optional<End> overhangAt(double x) const;

    double UnitReaction(End end, double x) const;
    SectionForces sectionThrough(std::optional<int> web, double x) const;  // all 0 without a web
    double UnitChordForce(int member, double x) const;                     // tension is positive

    // The deflection of a point, negative downward; 0 where the load or the point lies on an overhang.
    double UnitDeflection(double load, double point) const;

    // The moment in one chord, as it follows the curve of the truss.
    double CurvatureMoment(double x) const;

    double xOf(int member, End end) const;
    double MemberMidpoint(int member) const { return (xOf(member, End::left) + xOf(member, End::right)) / 2; }

private:
    double LeverArm(int member, End support) const;

    const TrussModel& model;
    const ByEnd<bool> overhangs;
    ByEnd<double> supports;
    double span;
    double chordStiffness;  // EI of one chord, and of the truss
    double trussStiffness;
    double shearStiffness;             // lb
    Table<ByEnd<double>> leverArms{};  // by member, about each support
};

}  // namespace trelvapi
