/*
 * Derives least forces for the webs between the supports from one shear at midspan. halfLoadedSpan
 * gathers the span, its loads and the chord force of the full load case, WebDesignShear makes a
 * shear of them, and webDemands turns that into forces by the web's lean and its own axial force.
 * The members at the supports bound both the panels that are counted and the webs that get a
 * demand.
 */
#include "WebDemands.h"

#include <algorithm>
#include <cmath>

#include "HalfSpanShear.h"
#include "truss/geometry/Angles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Half the difference between the top chord's end slopes: 0.04 and -0.04 give 0.04. It is 0 unless
// the ridge, measured from the left bearing, lies in the middle third: for a design span of 300,
// from 100 to 200 with both included.
double ridgeSlope(const CheckContext& context) {
    const ChordGeometry& chords = context.job.chords;
    const double ridge = RidgeDistance(context.input) - context.bearings.BearingOffset[End::left];
    const bool inMiddleThird = ridge >= chords.DesignSpan / 3 && ridge <= 2 * chords.DesignSpan / 3;
    if (!hasRidge(context.input.Profile) || !inMiddleThird) return 0;
    return (endSlope(chords, Chord::top, End::left) - endSlope(chords, Chord::top, End::right)) / 2;
}

// A support that none is found at gives the number 0, which no table has.
int memberAtSupport(const CheckContext& context, MemberGroup group, End end) {
    const Chord chord = group == MemberGroup::chord ? Chord::top : context.input[end].bearingChord();
    return FindMemberAtSupport(context.model, context.input, group, chord, end).value_or(0);
}

HalfLoadedSpan halfLoadedSpan(const CheckContext& context, int fullLoadCase) {
    const int first = memberAtSupport(context, MemberGroup::chord, End::left);
    const int panelCount = memberAtSupport(context, MemberGroup::chord, End::right) - first + 1;
    // Panels 2 to 8 are 7, and 2 + 7 / 2 gives 5. Of an even count this is the right one of the
    // middle two.
    const int middle = first + panelCount / 2;

    const AreaLoads& loads = context.parameters.BaseLoads;
    const ByLoadClass<double>& factors = context.cases.CaseLoadFactors[fullLoadCase];
    const double spacing = context.input.ApplicationOCSpacing;
    return {
        .span = context.job.chords.DesignSpan,
        .panelCount = panelCount,
        .panelLength = std::max(context.model.MainPanelLength, horizontalLength(context.model, middle)),
        .liveLoad = loads.TCLiveLoad * factors[context.parameters.ApplicationLoadTYPE] * spacing,
        .deadLoad = (loads.TCDeadLoad + loads.BCDeadLoad) * factors[LoadClass::dead] * spacing,
        .ridgeSlope = ridgeSlope(context),
        .chordForce = context.cases.ChordAxialTable[fullLoadCase][middle][Sense::compression],
    };
}

}  // namespace

Table<BySense<double>> CalcWebAxialForces(const SelectionContext& context) {
    auto demands = Table<BySense<double>>::withRows(context.model.WebMemberCount);
    const std::optional<int> fullLoadCase = context.cases.LiveDeflectionCase;
    if (!context.options.WebForceOption || !bExtraLoadCheckApplies(context.parameters) || !fullLoadCase) {
        return demands;
    }

    const double shear = WebDesignShear(halfLoadedSpan(context, *fullLoadCase));
    const int last = memberAtSupport(context, MemberGroup::webs, End::right);
    for (int web = memberAtSupport(context, MemberGroup::webs, End::left); web <= last; ++web) {
        // The sine of a web's angle from the horizontal is its cosine from the vertical. Webs lean
        // both ways, so the sign is dropped.
        const double cosineFromVertical = std::abs(context.model.MemberSin[web]);
        demands[web] = webDemands(shear, cosineFromVertical, context.cases.WebAxialTable[*fullLoadCase][web]);
    }
    return demands;
}

}  // namespace trelvapi
