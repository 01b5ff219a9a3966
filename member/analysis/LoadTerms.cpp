#include "LoadTerms.h"

#include <utility>

namespace selvara {

namespace {

constexpr double million = 1e6;
constexpr double shearShape = 8;  // shear deflection is 8 M / K

// A load integrated from a member's left end to a place, once to four times over. With what holds the member
// they give its shear, moment, slope and deflection there.
struct Integrals {
    double Force = 0, Moment = 0, Slope = 0, Deflection = 0;

    // A load that begins "t" before the place and changes by "slope" for each inch.
    void addLine(double t, double intensity, double slope) {
        if (t <= 0) return;
        Force += t * (intensity + slope * t / 2);
        Moment += t * t * (intensity / 2 + slope * t / 6);
        Slope += t * t * t * (intensity / 6 + slope * t / 24);
        Deflection += t * t * t * t * (intensity / 24 + slope * t / 120);
    }
    void addPoint(double t, double force) {
        if (t < 0) return;
        Force += force;
        Moment += t * force;
        Slope += t * t * force / 2;
        Deflection += t * t * t * force / 6;
    }
};

Integrals integrals(const LineLoad& load, double place) {
    Integrals sums;
    if (load.IsPointLoad) {
        sums.addPoint(place - load.StartPosition, load.StartIntensity);
    } else {
        const double slope =
            (load.EndIntensity - load.StartIntensity) / (load.EndPosition - load.StartPosition);
        sums.addLine(place - load.StartPosition, load.StartIntensity, slope);
        sums.addLine(place - load.EndPosition, -load.EndIntensity, -slope);
    }
    return sums;
}

LoadTerms spanTerms(const BeamMember& span, const LineLoad& load) {
    const double L = span.Length;
    const Integrals all = integrals(load, L);
    const double reaction = -all.Moment / L;
    const double rotation = -(reaction * L * L / 6 + all.Deflection / L);

    LoadTerms terms;
    terms.Reactions = {reaction, -all.Force - reaction};
    terms.Ends = {6 * rotation, -6 * (rotation + reaction * L * L / 2 + all.Slope)};
    for (int i = 0; i < deflectionStations; ++i) {
        const double x = span.DeflectionAt[i];
        const Integrals sums = integrals(load, x);
        terms.Bending[i] = (rotation * x + reaction * x * x * x / 6 + sums.Deflection) / million;
        terms.Shear[i] = -shearShape * (reaction * x + sums.Moment) / million;
    }
    return terms;
}

// A right overhang is a left one seen from behind.
LoadTerms overhangTerms(const BeamMember& overhang, LineLoad load) {
    const double L = overhang.Length;
    const bool left = overhang.Kind == leftOverhang;
    if (!left) {
        load.StartPosition = L - std::exchange(load.EndPosition, L - load.StartPosition);
        if (!load.IsPointLoad) std::swap(load.StartIntensity, load.EndIntensity);
    }
    const Integrals all = integrals(load, L);

    LoadTerms terms;
    const int support = left ? 1 : 0;
    terms.Ends[support] = all.Moment;
    terms.Reactions[support] = -all.Force;
    for (int i = 0; i < deflectionStations; ++i) {
        const double x = left ? overhang.DeflectionAt[i] : L - overhang.DeflectionAt[i];
        const Integrals sums = integrals(load, x);
        terms.Bending[i] = (sums.Deflection - all.Deflection + all.Slope * (L - x)) / million;
        terms.Shear[i] = shearShape * (all.Moment - sums.Moment) / million;
    }
    return terms;
}

}  // namespace

BeamMember::BeamMember(MemberKind kind, double start, double length, std::array<int, 2> supports)
    : Kind(kind), Start(start), Length(length), Supports(supports) {
    // A span is looked at around its middle, and an overhang at its free end and on the way to the support.
    constexpr AtDeflectionStations span = {0.3, 0.4, 0.5, 0.6, 0.7};
    constexpr AtDeflectionStations left = {0, 0.2, 0.4, 0.6, 0.8};
    constexpr AtDeflectionStations right = {0.2, 0.4, 0.6, 0.8, 1};
    const AtDeflectionStations& shares = kind == spanMember ? span : kind == leftOverhang ? left : right;
    for (int i = 0; i < deflectionStations; ++i) DeflectionAt[i] = shares[i] * length;
}

LoadTerms& LoadTerms::operator+=(const LoadTerms& other) {
    for (int i = 0; i < 2; ++i) {
        Ends[i] += other.Ends[i];
        Reactions[i] += other.Reactions[i];
    }
    for (int i = 0; i < deflectionStations; ++i) {
        Bending[i] += other.Bending[i];
        Shear[i] += other.Shear[i];
    }
    return *this;
}

LoadTerms loadTerms(const BeamMember& member, const LineLoad& load) {
    LineLoad own = load;
    own.StartPosition -= member.Start;
    own.EndPosition -= member.Start;
    return member.Kind == spanMember ? spanTerms(member, own) : overhangTerms(member, own);
}

}  // namespace selvara
