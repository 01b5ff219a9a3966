// A concentrated load that may stand anywhere in a range: the most that it adds to each result.
#pragma once
#include "SpanStatics.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// Each function answers what to add. Where one takes the result so far, the position wins that takes it
// furthest from 0.
class RoamingLoad {
public:
    // `magnitude` is factored, and positive downward.
    RoamingLoad(const LoadContext& context, const SpanStatics& statics, LoadRange range, double magnitude);

    bool IsCheckedChordMember(int member) const { return panelClass(member) != Panel::none; }
    bool LoadReachesMember(int member) const;
    bool LoadReachesPanelPoint(int node) const;

    // These functions go by the statics of a span without cantilevers.
    double ChordMemberForce(int member, double soFar) const;
    double WebForce(int web, double soFar) const;
    double PanelPointChordForce(int node, double soFar) const;
    double PanelPointForceDifference(int node, double soFar) const;

    double PanelPointDeflection(int node, double compositeFactor, double soFar) const;

    // These functions are only for members and pins that the load reaches.
    double ChordMemberMoment(int member) const;
    double PanelPointMoment(int node) const;
    double PanelPointShear(int node) const;

private:
    enum class Panel { none, end, inner };

    Panel panelClass(int member) const;
    bool overlaps(int member) const;
    double clamped(double x) const;
    std::optional<int> checkedPanel(int node, End side) const;
    std::optional<int> firstReached(int node, End side) const;
    double nearestTo(int node, End side) const;

    template <class Effect>
    double worstEffect(int member, int oppositeNode, int otherNode, double soFar, Effect effectAt) const;
    double pinForceFrom(int node, End side) const;

    ByEnd<double> loadInPanel(int member) const;
    double FixedEndShear(int member, End end) const;

    const LoadContext& context;
    const TrussModel& model;
    const SpanStatics& statics;
    LoadRange range;
    double magnitude;
};

}  // namespace trelvapi
