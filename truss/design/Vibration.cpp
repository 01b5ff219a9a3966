/*
 * Rates the vibration of a floor by describing the truss as a joist and passing it, with its
 * loads, deflection, span and layers, to clsVibration. CheckVibration only computes;
 * judgeVibration stores the result in the run, clears DesignPasses on failure and may make
 * vibration what controls. Both need a finished analysis and mesh, since the deflection and the
 * stiffness factor come from them.
 */
#include "Vibration.h"

#include <algorithm>

#include "floor/VibrationCriterion.h"
#include "platform/Numbers.h"
#include "truss/analysis/CompositeAction.h"
#include "truss/analysis/clsVibration.h"
#include "truss/services/MessageLists.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

namespace {

constexpr int floorClass = 0;
constexpr int woodBeamSupport = 3, steelBeamSupport = 4;  // SupportMaterialIndex

float baseLoadInPsf(const AreaLoads& loads) {
    // The five loads are per square inch, and 144 square inches make a square foot: a sum of 0.25
    // gives 36.
    const double psi =
        loads.TCLiveLoad + loads.TCDeadLoad + loads.TCPartLoad + loads.BCLiveLoad + loads.BCDeadLoad;
    return static_cast<float>(psi * inchesPerFoot * inchesPerFoot);
}

// The deflection under all base loads, without the help of the deck.
float bareDeflection(const DesignContext& context) {
    const DesignRun& run = context.run;
    const TrussLoadList& list = run.analysed.loadList;
    // Multiplying the analysed peak by this factor takes the help of the deck back out. It is
    // asked for at the spacing of the base load group.
    const double deckFactor =
        EffectiveStiffness(run.mesh.model, context.job.input, context.job.parameters, run.properties,
                           list.Groups[list.BaseGroupIndex].LoadGroupOCSpacing);
    return static_cast<float>(run.analysed.cases.PeakLiveDeflection * deckFactor);
}

flooring::FloorJoist trussAsJoist(const JobRecords& job, const Properties& properties) {
    const auto modulusOf = [&](Chord chord) {
        return properties.ChordMaterialTable[job.design.Materials.Chords[chord].DataMain].E;
    };
    // One modulus has to serve for the whole joist, so those of the two chords are averaged.
    const auto modulus = static_cast<float>((modulusOf(Chord::top) + modulusOf(Chord::bottom)) / 2);
    const double depth = job.input.LeftEnd.TrussDepth;
    const double thickness = properties.Series.ChordDepth, width = properties.Series.ChordWidth;
    // Two equal chords about the middle of the truss: each has width * thickness^3 / 12 of its
    // own, and width * thickness * (depth / 2)^2 for its distance. With width 3.5, thickness 1.5
    // and depth 14 that is 5.25 * (0.375 + 98), about 516.
    const double inertia = width * thickness * (thickness * thickness / 6 + depth * depth / 2);
    return {.GluedFloor = job.parameters.GluedFlooring,
            .MemberDepth = static_cast<float>(depth),
            .MOE = modulus,
            .EIy = static_cast<float>(modulus * inertia),
            .FThickness = static_cast<float>(thickness),
            .FWidth = static_cast<float>(width),
            .Plies = 0};
}

void setLayers(clsVibration& floor, const DesignParameterInput& parameters,
               const FloorMaterialProperties& layers) {
    // A description of "0" becomes an empty name, so that it is not passed on as the name of a
    // layer.
    const auto nameOf = [](const std::string& description) { return description == "0" ? "" : description; };
    floor.Sheathing(parameters.DeckMaterialIndex.value_or(0), layers.DeckDescription);
    floor.Ceiling(parameters.CeilingMaterialIndex.value_or(0), nameOf(layers.CeilingDescription));
    floor.Topping(parameters.ToppingMaterialIndex.value_or(0), nameOf(layers.ToppingDescription));
}

flooring::FloorCalculation calculationFor(const JobRecords& job) {
    // One end on a wood or steel beam is enough for the floor to count as supported by beams.
    const auto restsOnBeam = [&](End end) {
        const int material = job.input[end].SupportMaterialIndex;
        return material == woodBeamSupport || material == steelBeamSupport;
    };
    // A spacing of 24 inches gives a tributary width of 2 feet.
    return {.Tributary = static_cast<float>(job.input.ApplicationOCSpacing / inchesPerFoot),
            .Series = job.input.SeriesText,
            .BeamSupport = std::ranges::any_of(bothEnds, restsOnBeam),
            .NBC = job.project.ProjectBuildingCode == canadianBuildingCode,
            .WithPerformance = true};
}

}  // namespace

std::optional<FloorVibration> CheckVibration(const DesignContext& context) {
    const JobRecords& job = context.job;
    if (!job.parameters.isFloor()) return std::nullopt;
    const flooring::FloorCalculation calculation = calculationFor(job);
    const float deflection = bareDeflection(context);
    // Without deflection there is nothing to calculate with: the results stay empty, and the floor
    // counts as unchecked only under the Canadian code.
    if (deflection == 0) return FloorVibration{{}, {}, calculation.NBC};

    clsVibration floor(context.services, job.input.Series);
    floor.AppLoad(floorClass, baseLoadInPsf(job.parameters.BaseLoads));
    floor.AppDefl(deflection);
    floor.AppendMember(static_cast<float>(job.input.ClearSpan));
    floor.Check(trussAsJoist(job, context.run.properties));
    setLayers(floor, job.parameters, context.run.properties.FloorMaterials);
    // Calc has to come after the loads, the member and the layers are set, and before the notes
    // and ratings are read.
    const std::string answer = floor.Calc(calculation);

    return FloorVibration{.Criterion = {floor.Note(), floor.Message(), floor.Warning(), floor.Rating()},
                          .Performance = {floor.Note(true), floor.Message(true), "", floor.Rating(true)},
                          .CouldNotBeChecked = answer == cannotCheckVibration};
}

void judgeVibration(const DesignContext& context, double controllingPercent) {
    DesignRun& run = context.run;
    run.TrussVibration = CheckVibration(context);
    if (!run.TrussVibration) return;
    const auto warn = [&](const std::string& text) {
        AddToMessageList(context.services, context.lists(), MessageList::warnings, text);
    };

    if (run.TrussVibration->CouldNotBeChecked) {
        run.mesh.model.DesignPasses = false;
        warn(cannotCheckVibration);
    }
    const flooring::FloorResult& criterion = run.TrussVibration->Criterion;
    if (!flooring::failsCriterion(criterion.Rating)) return;
    run.mesh.model.DesignPasses = false;
    // A rating of 1.1 is 110%. If the parts already reach 115% they stay in control and no warning
    // is filed, though the design has just been failed; at 105% vibration takes over.
    if (controllingPercent >= 100 * criterion.Rating) return;
    run.control.controlling = {.percent = 100 * criterion.Rating, .part = TrussPart::vibration};
    warn(criterion.Warning);
}

}  // namespace trelvapi
