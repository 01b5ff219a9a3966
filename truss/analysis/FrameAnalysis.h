// The truss as a linear plane frame: webs are pin-ended bars, chords are beams, hinged at a ridge.
#pragma once
#include <cstdint>

#include "AnalysisResults.h"
#include "truss/loads/MemberLoadTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/TrussInput.h"
#include "truss/records/WebDesign.h"

namespace trelvapi {

// What the members are made of, as far as it has been chosen. Grades are rows of the chord material table.
// A member without a row keeps the section and modulus of the model.
struct AnalysisMaterials {
    Table<WebDesign> Webs;
    ByChord<int> MainGrades;
    Table<int> NodeGrades;  // of this very layout: a chord member is as soft as the softer of its two nodes

    bool operator==(const AnalysisMaterials&) const = default;
};

// The number of the error for a layout that is a mechanism. Another layout of the truss may stand.
constexpr std::int32_t errCannotStand = 70001;

// Solves every analysis case of the loads. Besides that error, error 6 for a result that is no number.
AnalysisResults RunAnalysis(const TrussModel& model, const TrussInput& input, const Properties& properties,
                            const AnalysisMaterials& materials, const MemberLoadTables& loads);

// Solves the cases that the loads have gained since, in the same materials.
void analyseFurtherCases(const TrussModel& model, const TrussInput& input, const MemberLoadTables& loads,
                         AnalysisResults& results);

// What the displacements of one case store in a member, in inch-pounds.
double strainEnergy(const TrussModel& model, const AnalysisResults& results, int loadCase, int member);

}  // namespace trelvapi
