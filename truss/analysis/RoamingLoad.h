// A concentrated load that may stand anywhere in a range: the most that it adds to each result.
#pragma once
#include <vector>

#include "SpanStatics.h"
#include "TrussLoadList.h"

namespace trelvapi {

struct LoadRange {
    LoadedChord chord = LoadedChord::top;
    double start = 0;  // x of the model
    double end = 0;
};

// Each function answers what to add. Where one takes the result so far, the position wins that takes it
// furthest from 0.
class RoamingLoad {
public:
    // `magnitude` is factored, and positive downward.
    RoamingLoad(const LoadContext& context, const SpanStatics& statics, LoadRange range, double magnitude);

    bool IsCheckedChordMember(int member) const { return panelClass(member) != Panel::none; }
    bool LoadReachesMember(int member) const;
    bool LoadReachesPanelPoint(int node) const;

    double ChordMemberForce(int member, double soFar) const;
    double WebForce(int web, double soFar) const;
    double PanelPointChordForce(int node, double soFar) const;
    double PanelPointForceDifference(int node, double soFar) const;
    double PanelPointDeflection(int node, double compositeFactor, double soFar) const;

    // For what the load reaches.
    double ChordMemberMoment(int member) const;
    double PanelPointMoment(int node) const;
    double PanelPointShear(int node) const;

private:
    enum class Panel { none, end, inner };

    // A place on a chord, as the two pins that share a load there.
    struct Lever {
        double left, right;  // their x
        double share;        // of the right one
    };

    Lever leverAt(Chord chord, double x) const;
    Panel panelClass(int member) const;
    bool standsOn(Chord chord) const;
    bool overlaps(int member) const;
    double clamped(double x) const;
    std::optional<int> checkedPanel(int node, End side) const;
    std::optional<int> firstReached(int node, End side) const;
    double nearestTo(int node, End side) const;

    template <class Effect>
    double worstEffect(int member, int oppositeNode, int otherNode, double soFar, Effect effectAt) const;
    template <class Effect>
    double orAtEndsOfRange(double found, double soFar, Effect effectAt) const;
    double pinForceFrom(int node, End side) const;

    ByEnd<double> loadInPanel(int member) const;
    double FixedEndShear(int member, End end) const;

    const LoadContext& context;
    const TrussModel& model;
    const SpanStatics& statics;
    LoadRange range;
    double magnitude;
    std::vector<Lever> endsOfRange;  // on each chord that it stands on
};

}  // namespace trelvapi
