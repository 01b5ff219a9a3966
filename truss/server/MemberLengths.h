// From the client's lengths to the engine's, which count from the left grid line. Inches.
//
// The client made its lengths with the member's support widths, and a series may need others. What stays in
// its place is the support point of each end, from which the designer measures: the inside face of the
// support, or its centre line when the member names no span reference.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/records/Enums.h"

namespace trelvapi {

// An overhang as the client gives it: without the width of the support.
double overhangOf(const mirevo::Member& member, End end);

// The support width of the product, or the member's when the product has none.
double widthInForce(const mirevo::Member& member, const mirevo::Product& product, End end);

class MemberLengths {
public:
    MemberLengths(const mirevo::Member& member, const mirevo::Product& product);

    double ReferenceSpan() const { return referenceSpan; }
    SupportFace referenceFace(End end) const { return ends[end].face; }

    // How far an overhang runs past the outside face of its support.
    double cutoff(End end) const { return ends[end].cutoff; }

    // The middle between the two ends of the member; an end without an overhang counts at its grid line.
    double middle() const;

    // Where an end bears, as a share of the whole length. It hangs on what the designer entered alone, and
    // not on the width of any support.
    double shareAtSupport(End end) const;

    // From a load's place as the client counts it, which runs from 0 to totalLength(), to the engine's.
    double fromGridLine(double location) const { return location - ends[End::left].beyondGridLine; }
    double totalLength() const { return total; }

private:
    struct EndLengths {
        SupportFace face = SupportFace::centreLine;
        bool overhangs = false;
        double spanGain = 0;        // by the product's wider support
        double toTip = 0;           // of an overhang, from the support point
        double beyondGridLine = 0;  // to the end of the member as the client sees it
        double cutoff = 0;
    };
    static EndLengths measure(const mirevo::Member& member, const mirevo::Product& product, End end);

    ByEnd<EndLengths> ends;
    double referenceSpan, total;
    double betweenSupportPoints;
};

}  // namespace trelvapi
