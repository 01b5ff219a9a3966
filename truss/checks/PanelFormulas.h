// The ratios of one chord panel under axial force and bending, by the NDS. Inches, pounds and psi.
#pragma once
#include <limits>

#include "Ratios.h"
#include "truss/properties/Properties.h"

namespace trelvapi {

// Which of the two effective length factors hold for a panel.
enum class Restraint { inner, end, weakerOfBoth };

constexpr double deckFastenerSpacing = 24;  // inches

struct ChordPanel {
    const Properties& properties;
    const ChordMaterialRow& grade;
    double length = 0;
    Restraint restraint = Restraint::inner;
    double woodReduction = 1;                   // which the grade's moduli do not hold
    double braceSpacing = deckFastenerSpacing;  // between what keeps it from buckling sideways
};

// The ratios of a compressed panel. The last two rules give noCapacityRatio from the panel's Euler load on.
double CheckPanelNDS68(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors);
double CheckPanelNDS2001(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors);
double CheckPanelNDS2001Alt(const ChordPanel& panel, ForceAndMoment load, const StrengthFactors& factors);

// The largest distance between braces that slenderness allows a chord, whatever compresses it.
double longestColumn(const SeriesProperties& series, double designSpan);

// The largest distance between braces, from that of the deck's fasteners on, at which the panel passes one of
// these two rules: its ratio is within the limit.
using ColumnCheck = double (*)(const ChordPanel&, ForceAndMoment, const StrengthFactors&);
double LargestBraceSpacing(ChordPanel panel, ForceAndMoment load, const StrengthFactors& factors,
                           ColumnCheck check, double limit, double designSpan);

// What a finger joint or a connector in the panel carries: in the wood, to which the factors apply, and in
// steel.
struct TensionLimits {
    double wood = std::numeric_limits<double>::infinity();
    double steel = std::numeric_limits<double>::infinity();
};

double CheckTensionPanel(const ChordMaterialRow& grade, ForceAndMoment load, const StrengthFactors& factors,
                         TensionLimits limits = {});

// The distance between the braces that keep the compressed chord from buckling sideways.
double MaximumUnbracedLength(const ChordPanel& panel, double force, const StrengthFactors& factors,
                             DesignMethod method, double designSpan);

}  // namespace trelvapi
