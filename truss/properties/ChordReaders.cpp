// Reads the chords: net sections, the capacities of each grade by pin and rout, and the reinforcements.
#include <algorithm>
#include <cmath>
#include <limits>

#include "PropertyReader.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// Stands for "no cap": std::min with infinity returns the stored force unchanged.
constexpr double noCap = std::numeric_limits<double>::infinity();

// A double chord of LVL changes to no other lumber.
bool isUsable(const DataRow& grade, const TrussInput& input) {
    // Without LVL pairs each grade passes, with them only LVL does. ReadChordMaterialIDs and
    // ReadChordData share this test, so the list of IDs and the table of grades follow the same
    // choice.
    return !hasLvlPairs(input) || lumberOf(grade) == Lumber::lvl;
}

BucklingConstants bucklingConstants(const DataRow& row, const std::string& edition) {
    return {row.number("Kce " + edition), row.number("Kc " + edition), row.number("Ki " + edition),
            row.number("Ke " + edition)};
}

// From this length on a panel buckles before it is crushed.
double criticalPanelLength(const ChordMaterialRow& grade, int analysis, double chordDepth) {
    // FcPanel is a divisor below, so a grade without panel compression strength gets the length 0
    // here.
    if (grade.FcPanel <= 0) return 0;
    // An analysis other than the two named here takes the 2005 constants.
    const double Kce = analysis == interactionAnalysis ? grade.Kce
                       : analysis == nds2001Analysis   ? grade.NDS2001.Kce
                                                       : grade.NDS2005.Kce;
    // This is Kce * E / (k * L / d)² = FcPanel solved for L. With Kce 0.3, E 1,800,000, FcPanel
    // 1,500, depth 1.5 and k 1, the root of 360 is 18.97 and the length about 28.5.
    return std::sqrt(Kce * grade.E / grade.FcPanel) * chordDepth / grade.k;
}

// The grade with the values that no factor changes.
ChordMaterialRow gradeAsStored(const DataRow& row) {
    ChordMaterialRow grade;
    grade.ChordMaterialID = row.whole("Chord Material ID");
    grade.RepetitiveMemberID = lumberOf(row);
    grade.Label = row.text("Label");
    grade.Description = row.text("Description");
    grade.k_moe = row.number("k_moe");

    // The two blanks after "Panel" belong to the column name that is looked up, so don't tidy
    // them.
    grade.MinimumPanelLengthForFullFt = row.number("Minimum Panel  Length for Full Ft");
    grade.FtReductionFactorForShortPanels = row.number("Ft Reduction Factor for Short Panels");
    grade.MinimumCenterLength = row.number("Minimum Center Length");
    // An empty or zero maximum means that none is stored. The record then keeps its own initial
    // value instead of a limit of 0.
    if (const double longest = row.numberOrZero("Maximum Center Length"); longest > 0) {
        grade.MaximumCenterLength = longest;
    }

    grade.Kce = row.number("Kce");
    // Read with positive() because criticalPanelLength divides by k.
    grade.k = row.positive("k");
    grade.NDS2001 = bucklingConstants(row, "NDS 2001");
    grade.NDS2005 = bucklingConstants(row, "NDS 2005");

    grade.LenEffKb = row.number("LenEffKb");
    grade.LenEffKp = row.number("LenEffKp");
    grade.LenEffKw = row.number("LenEffKw");
    grade.LenEffGage = row.number("LenEffGage");
    grade.LenEffZ = row.number("LenEffZ");
    return grade;
}

}  // namespace

// Fills the table by pin and rout from which addPinCapacities takes its net sections, so it has to
// run before ReadChordData. The range of routs must be known by then.
void PropertyReader::ReadChordSections() {
    FixedTable<double, noPin, largePin> holeShare;
    if (const DataRow pins = query("qryPinAreaCompressionFactors", Missing::methodCodeAndSeries);
        pins.any()) {
        // Without a pin there is no hole, so its share is 0.
        holeShare = {0, pins.number("Pin 1"), pins.number("Pin 2")};
    }
    for (DataRow row = query("qryChordSectionProperties", Missing::series); row.any(); row.next()) {
        const int pin = row.code("Pin Code ID", noPin, largePin);
        // Both codes index the table in the next step. A code outside it raises Error 9 here
        // instead of writing past the end.
        const int rout = row.code("Rout ID", 0, properties.Routs.LastRout);
        // In compression the pin gives back part of the hole. A pin area of 1.5 with a share of
        // 0.5 adds 0.75 to a net area of 4, so compression counts on 4.75 while tension keeps 4.
        properties.ChordSectionTable[pin][rout] = {
            .Area = row.number("Area"),
            .CompressionArea = row.number("Pin Area Compression") * holeShare[pin] + row.number("Area"),
            .SectionModulus = row.number("Section Modulus"),
            .MomentOfInertia = row.number("Moment of Inertia"),
        };
    }
}

Table<int> ReadChordMaterialIDs(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                                const TrussInput& input) {
    Table<int> ids;
    for (DataRow row(PropertyDB, "qryChordData", selectionKeys(project, input.Series)); row.any();
         row.next()) {
        if (isUsable(row, input)) ids.add(row.whole("Chord Material ID"));
    }
    return ids;
}

void PropertyReader::ReadChordData() {
    for (DataRow row = query("qryChordData"); row.any(); row.next()) {
        if (isUsable(row, input)) properties.ChordMaterialTable.add(chordMaterial(row));
    }
    // Tested after the filter, because a query that has rows can still leave no usable grade.
    if (properties.ChordMaterialTable.empty()) addLine(Missing::methodCodeAndSeries);
}

// The order of steps matters: E and FcPanel need their factors before criticalPanelLength uses
// them, and FcPanel and Fb before the capacities are multiplied out. Wet use factors, parameters
// and chord sections must all be read by then.
ChordMaterialRow PropertyReader::chordMaterial(const DataRow& row) const {
    ChordMaterialRow grade = gradeAsStored(row);
    const WetUseFactor& wet = properties.WetUseFactors[grade.RepetitiveMemberID];
    const double wood = parameters.WoodReductionFactor;
    // Stiffness takes the wet use factor alone; the wood reduction goes only on the strengths.
    grade.E = row.number("e") * wet.E;
    grade.Emin = row.number("Emin") * wet.E;
    grade.Fb = row.number("Fb") * wet.Fb * wood;
    grade.FcPanel = row.number("Fc Panel") * wet.Fc * wood;
    grade.AllowableShear = row.number("Allowable Shear") * wet.Fv * wood;
    grade.CriticalPanelLength =
        criticalPanelLength(grade, parameters.CompressionChordAnalysis, properties.Series.ChordDepth);

    const ChordSection& whole = properties.wholeChordSection();
    // The chord without a pin has no routs, so only rout 0 is filled. An FcPanel of 1,500 on an
    // area of 5.25 gives 7,875.
    grade.CompressionCapacity[noPin][0] = grade.FcPanel * whole.Area;
    grade.TensionCapacity[noPin][0] = row.number("Ft Panel") * wet.Ft * whole.Area * wood;
    grade.BendingCapacity[noPin][0] = grade.Fb * whole.SectionModulus;
    addPinCapacities(grade, row, standardPin);
    addPinCapacities(grade, row, largePin);

    const DataRow cost = query("qryChordCost", {{"Enter Chord Material ID", grade.ChordMaterialID}});
    // The cost row is optional: without one, Cost stays as the record starts out.
    if (cost.any()) grade.Cost = cost.number("Cost");
    return grade;
}

// Works out each strength once for the pin, then multiplies compression, tension and bending by
// the net section of each rout. The four grain forces are stored as whole forces, so each rout
// gets the same value.
void PropertyReader::addPinCapacities(ChordMaterialRow& grade, const DataRow& row, int pin) const {
    // A strength of 1 fails every check, which keeps that pin out of the grade.
    const bool barred = pin == standardPin && (request.Quillory || request.EndChordGrade) &&
                        IsChordIndexGroup50(grade.ChordMaterialID);
    // Only the large pin is ever capped. PropertyCapOption lifts the cap, except under Quillory,
    // where it holds regardless. A series without a cap of its own falls back to noCap.
    const bool capped = pin == largePin && (request.Quillory || !request.PropertyCapOption);
    const double capAlongGrain = capped ? seriesRules(input.Series).largePinCap.value_or(noCap) : noCap;
    const auto strength = [&](const std::string& column, double wetUse, double cap = noCap) {
        // The cap cuts the stored value before the factors apply: 3,000 capped at 2,500, with
        // factors 0.8 and 0.9, gives 1,800. Capping afterwards would leave 2,160. For a barred pin
        // the column is not read at all.
        return (barred ? 1 : std::min(row.number(column), cap)) * wetUse * parameters.WoodReductionFactor;
    };
    const bool pitched =
        input.Profile == TrussProfile::pitched || input.Profile == TrussProfile::radiusPitched;

    const WetUseFactor& wet = properties.WetUseFactors[grade.RepetitiveMemberID];
    const std::string atPin = " Pin " + std::to_string(pin);
    const double Fc = strength("Fc" + atPin, wet.Fc);
    const double Ft = strength("Ft" + atPin, wet.Ft) *
                      (pitched ? row.number("Ft Reduction Factor for Pitched Profiles") : 1);
    // Bending strength has no column per pin; the pin tells only through the net section modulus.
    const double Fb = strength("Fb", wet.Fb);
    // Parallel force and end split share the cap and the FgPara factor. The two forces across the
    // grain take FgPerp and no cap.
    const double parallel = strength("Force Parallel to Grain" + atPin, wet.FgPara, capAlongGrain);
    const double endSplit = strength("Force End Split" + atPin, wet.FgPara, capAlongGrain);
    const double perpendicular = strength("Force Perpendicular to Grain" + atPin, wet.FgPerp);
    const double crossGrain = strength("Force Cross Grain Bending" + atPin, wet.FgPerp);

    for (int rout = properties.Routs.FirstRout; rout <= properties.Routs.LastRout; ++rout) {
        const ChordSection& net = properties.ChordSectionTable[pin][rout];
        grade.CompressionCapacity[pin][rout] = Fc * net.CompressionArea;
        grade.TensionCapacity[pin][rout] = Ft * net.Area;
        grade.BendingCapacity[pin][rout] = Fb * net.SectionModulus;
        grade.ParallelToGrainForce[pin][rout] = parallel;
        grade.EndSplitForce[pin][rout] = endSplit;
        grade.PerpendicularToGrainForce[pin][rout] = perpendicular;
        grade.CrossGrainBendingForce[pin][rout] = crossGrain;
    }
}

void PropertyReader::ReadTarrowConstants() {
    if (input.TarrowSeriesID == 0) return;
    for (DataRow row = query("qryTarrowConst", Missing::methodAndSeries); row.any(); row.next()) {
        properties.TarrowConstantTable.add({row.whole("Order"), row.number("A"), row.number("B"),
                                            row.number("C1"), row.number("C2"), row.number("C3"),
                                            row.whole("Chord Material ID")});
    }
    // The sort is stable, so constants with the same Order stay in the sequence of the query.
    std::ranges::stable_sort(properties.TarrowConstantTable, {}, &TarrowConstantRow::Order);
}

void PropertyReader::ReadChordReinforcementData() {
    for (End end : bothEnds) {
        const int type = input[end].ReinforcementIndex;
        if (!input[end].hasAddedWood()) continue;
        const DataRow row = query("qryChordReinforcementData", Missing::methodCodeAndSeries,
                                  {{"Enter Chord Reinforcement ID", type}});
        // An end without a row is passed over, and the other end is still read.
        if (!row.any()) continue;
        // The factor is that of the reinforcement's own lumber, which may differ from the chord's.
        const WetUseFactor& wet = properties.WetUseFactors[lumberOf(row)];
        properties.ChordReinforcementTable[end] = {
            .E = row.number("e") * wet.E,
            .Fb = row.number("Fb") * wet.Fb * parameters.WoodReductionFactor,
            .AllowableShear = row.number("Allowable Shear") * wet.Fv * parameters.WoodReductionFactor,
            .RepetitiveMemberID = lumberOf(row),
        };
    }
}

void PropertyReader::ReadChordReinforcementSections() {
    // One reinforced end is enough to go on, and then both ends are looked up.
    if (input.LeftEnd.ReinforcementIndex <= 0 && input.RightEnd.ReinforcementIndex <= 0) return;
    for (End end : bothEnds) {
        const DataRow row = query("qryChordReinforcementSectionProperties", Missing::series,
                                  {{"Enter Chord Reinforcement ID", input[end].ReinforcementIndex}});
        if (!row.any()) continue;
        properties.ChordReinforcementSections[end] = {row.number("Area"), row.number("Section Modulus"),
                                                      row.number("Moment of Inertia"), row.number("depth"),
                                                      row.number("Width")};
    }
}

}  // namespace trelvapi
