#include "FrameAnalysis.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "StiffnessMatrix.h"
#include "platform/Error.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

constexpr double roundingNoise = 1e-9;  // pounds and inch-pounds

// The stiffness of each member in the materials that are known for it.
struct Sections {
    const TrussModel& model;
    const Properties& properties;
    const AnalysisMaterials& materials;
    int series;

    std::optional<double> modulusOf(int grade) const {
        if (!properties.ChordMaterialTable.has(grade)) return std::nullopt;
        const ChordMaterialRow& row = properties.ChordMaterialTable[grade];
        return row.E * row.k_moe;
    }

    std::optional<double> modulusAt(int node) const {
        return materials.NodeGrades.has(node) ? modulusOf(materials.NodeGrades[node]) : std::nullopt;
    }

    double ChordModulus(int member) const {
        const auto atStart = modulusAt(model.MemberNodes[member].start);
        const auto atEnd = modulusAt(model.MemberNodes[member].end);
        if (atStart && atEnd) return std::min(*atStart, *atEnd);
        if (atStart || atEnd) return atStart ? *atStart : *atEnd;

        const Chord chord = member > model.lastMember(Chord::top) ? Chord::bottom : Chord::top;
        return modulusOf(materials.MainGrades[chord]).value_or(model.MemberModulus[member]);
    }

    double BarAxialStiffness(int member) const {
        const bool isDesigned = member <= model.WebMemberCount && materials.Webs.has(member);
        const int row = isDesigned ? materials.Webs[member].MaterialRow : 0;
        const auto& tubes = properties.WebMaterialTable;
        const double area = tubes.has(row) ? tubes[row].Area : model.MemberArea[member];

        const double spring = hasTwinChords(series) ? 0 : properties.Series.SpringFactor;
        return model.MemberModulus[member] * area / (model.MemberLength[member] + spring);
    }
};

void setStiffness(const Sections& sections, AnalysisResults& results) {
    const TrussModel& model = sections.model;
    results.Stiffness.resize(model.MemberCount);
    results.LowestChordModulus = std::numeric_limits<double>::max();
    for (int member = 1; member <= model.MemberCount; ++member) {
        if (model.MemberKind[member] == MemberType::bar) {
            results.Stiffness[member].axial = sections.BarAxialStiffness(member);
            continue;
        }
        const double modulus = sections.ChordModulus(member);
        results.Stiffness[member] = {modulus * model.MemberArea[member] / model.MemberLength[member],
                                     modulus * model.MemberInertia[member] / model.MemberLength[member]};
        results.LowestChordModulus = std::min(results.LowestChordModulus, modulus);
    }
}

// The two nodes below the ridge of a scissors truss are one pin, but only a level bar joins them.
void joinApexNodes(const TrussModel& model, Table<double>& displacements) {
    const int left = model.NodeDofTable[model.RidgeNode - 1][Freedom::y];
    const int right = model.NodeDofTable[model.RidgeNode + 1][Freedom::y];
    displacements[left] = displacements[right] = std::midpoint(displacements[left], displacements[right]);
}

void addFixedEndAction(ForceAtEnd& force, const EndAction& action, double cosine, double sine) {
    force.x += cosine * action.Axial - sine * action.Transverse;
    force.y += sine * action.Axial + cosine * action.Transverse;
    force.moment += action.Moment;
    if (!std::isfinite(force.x + force.y + force.moment))
        throw platform::Error(platform::errOverflow, "A force in the truss is no number.", "RunAnalysis");
}

Table<EndForces> MemberEndForces(const TrussModel& model, const Table<Element>& elements,
                                 const Table<double>& displacements,
                                 const Table<EndActions>& fixedEndActions) {
    auto forces = Table<EndForces>::withRows(model.MemberCount);
    for (int member = 1; member <= model.MemberCount; ++member) {
        EndValues elastic = elements[member].forces(elements[member].displacements(displacements));
        for (double& value : elastic) value = std::abs(value) < roundingNoise ? 0 : value;

        auto& [start, end] = forces[member];
        start = {elastic[0], elastic[1], elastic[2]};
        end = {elastic[3], elastic[4], elastic[5]};
        if (member <= model.WebMemberCount) continue;

        const EndActions& actions = fixedEndActions[member];
        addFixedEndAction(start, actions[End::left], model.MemberCos[member], model.MemberSin[member]);
        addFixedEndAction(end, actions[End::right], model.MemberCos[member], model.MemberSin[member]);
        start.moment = -start.moment;  // counterclockwise is hogging there
    }
    return forces;
}

Table<double> axialForces(const TrussModel& model, const Table<EndForces>& forces) {
    auto tensions = Table<double>::withRows(model.MemberCount);
    for (int member = 1; member <= model.MemberCount; ++member) {
        const ForceAtEnd& start = forces[member].start;
        tensions[member] = -(model.MemberCos[member] * start.x + model.MemberSin[member] * start.y);
    }
    return tensions;
}

// A member's end that rests on a support.
struct SupportedEnd {
    int support;
    int member;
    ForceAtEnd EndForces::*end;
};

std::vector<SupportedEnd> supportedEnds(const TrussModel& model) {
    std::vector<SupportedEnd> ends;
    int support = 0;
    for (int node = 1; node <= model.NodeCount; ++node) {
        if (model.NodeDofTable[node][Freedom::y] != restrainedFreedom) continue;
        ++support;
        for (int member = 1; member <= model.MemberCount; ++member) {
            if (model.MemberNodes[member].start == node) ends.push_back({support, member, &EndForces::start});
            if (model.MemberNodes[member].end == node) ends.push_back({support, member, &EndForces::end});
        }
    }
    return ends;
}

// All loads stand on members, so a support exerts what its node hands to them.
SupportForces SupportReactions(const std::vector<SupportedEnd>& ends, const Table<EndForces>& forces) {
    SupportForces reactions;
    for (const auto& [support, member, end] : ends) {
        reactions[support].horizontal += (forces[member].*end).x;
        reactions[support].vertical += (forces[member].*end).y;
    }
    return reactions;
}

}  // namespace

AnalysisResults RunAnalysis(const TrussModel& model, const TrussInput& input, const Properties& properties,
                            const AnalysisMaterials& materials, const MemberLoadTables& loads) {
    AnalysisResults results;
    results.LoadCaseCount = loads.AnalysisCaseCount();
    setStiffness({model, properties, materials, input.Series}, results);

    Table<Element> elements;
    for (int member = 1; member <= model.MemberCount; ++member)
        elements.add({model, member, results.Stiffness[member]});
    results.Displacement = StiffnessMatrix(model.DofCount, elements).displacementsUnder(loads.LoadVector);
    const std::vector<SupportedEnd> onSupports = supportedEnds(model);

    for (int loadCase = 1; loadCase <= results.LoadCaseCount; ++loadCase) {
        Table<double>& displacements = results.Displacement[loadCase];
        if (input.Profile == TrussProfile::scissors) joinApexNodes(model, displacements);
        Table<EndForces> forces =
            MemberEndForces(model, elements, displacements, loads.FixedEndActions[loadCase]);

        results.AxialForce.add(axialForces(model, forces));
        results.Reaction.add(SupportReactions(onSupports, forces));
        results.EndForce.add(std::move(forces));
    }
    return results;
}

double strainEnergy(const TrussModel& model, const AnalysisResults& results, int loadCase, int member) {
    const Element element(model, member, results.Stiffness[member]);
    const EndValues displacements = element.displacements(results.Displacement[loadCase]);
    const EndValues forces = element.forces(displacements);
    return std::inner_product(forces.begin(), forces.end(), displacements.begin(), 0.0) / 2;
}

}  // namespace trelvapi
