// How a joist works together with the floor on it, and how much of a point load its neighbours take. Inches
// and pounds.
#pragma once
#include "FloorCheck.h"
#include "FloorTables.h"

namespace flooring {

constexpr float webThickness = 0.25f;  // of I-joists
constexpr float pointLoad = 225;       // 1 kN
constexpr double leastRatio = 0.001;   // of a deflection to its limit; an upward one counts as this too

enum class SeriesKind { openWeb, iJoist, solid };
enum class BridgingKind { none, cross, blocking };

// What a joist and its floor come to in one span. The names are those of the trace.
struct FloorSpan {
    float Length = 0, Kspan = 1;
    float EIjoist = 0, EIu = 0;  // the joist alone; with layers that are not connected
    float EA1 = 0, EA2 = 0, EA = 0, TransformedArea = 0;  // of the deck, the ceiling, the joist; the sum
    float H1 = 0, H2 = 0, Y = 0;                        // from the joist's middle to the layers and the axis
    float EIeff = 0;                                    // with the layers as they are connected
    float Kc = 0, Ksp = 0, Kgp = 0, EIst = 0, Kst = 0;  // what bends across the joists
    float BridgingArea = 0, Kv = 0;                     // what keeps the joists upright
    float Kb = 0, Kj = 0, Kdf1 = 0, Kdf2 = 0;           // the parts of both, next to the joist
    float DFb = 0, DFv = 0;                             // the joist's part of a point load is DFb - DFv
    float FittedDFv = 0;                                // DFv before a negative one counts as 0
    double Deflection = 0;                              // under 1 kN
    double PR = 0;                                      // that to the one that a check allows
};

class FloorModel {
public:
    // Error when the floor has no values to compute with. The input must outlive the model.
    FloorModel(const FloorInput& input, const FloorCalculation& calculation, SeriesKind series);

    // "continuity" is how much stiffer the span is than one without neighbours.
    FloorSpan Span(float length, float continuity) const;

    const FloorInput& input;
    const FloorJoist& joist;
    const SheathingType& sheathing;
    const ToppingType& topping;
    const CeilingType& ceiling;
    const BridgingType& bridging;
    const SeriesKind series;
    const BridgingKind bridgingKind;
    const bool strapped;
    const float spacing, deckWidth;  // between the joists, and what of it works with one

private:
    bool ceilingIsConnected() const { return ceiling.Code != 0 && !strapped; }
    double joistStiffness(double length) const;
    double joistArea() const;
    void connectLayers(FloorSpan& span) const;
    void stiffenAcross(FloorSpan& span) const;
    void holdUpright(FloorSpan& span) const;
    void shareLoad(FloorSpan& span) const;
};

}  // namespace flooring
