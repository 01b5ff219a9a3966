/*
 * Solves the frame for its analysis cases and fills in displacements, end forces, axial forces and
 * support reactions. RunAnalysis() first works out the member stiffnesses, then hands over to
 * analyseFurtherCases(), which can also be called later to append cases and relies on the
 * stiffnesses kept in the results. There, cases with equal loads are solved once and copied, and
 * the different ones go through a Frame up to four at a time. The Frame loads the nodes, solves
 * for their displacements, and adds the elastic forces to the fixed-end actions of the loads.
 */
#include "FrameAnalysis.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <span>

#include "StiffnessMatrix.h"
#include "platform/Error.h"
#include "truss/loads/FixedEndActions.h"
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

    // Empty when the table has no row for the grade, which lets the callers fall back on another
    // source.
    std::optional<double> modulusOf(int grade) const {
        if (!properties.ChordMaterialTable.has(grade)) return std::nullopt;
        const ChordMaterialRow& row = properties.ChordMaterialTable[grade];
        return row.E * row.k_moe;
    }

    std::optional<double> modulusAt(int node) const {
        return materials.NodeGrades.has(node) ? modulusOf(materials.NodeGrades[node]) : std::nullopt;
    }

    // The grades at the member's two nodes come first, and the weaker governs: 1.6 and 1.4 million
    // give 1.4 million. If one is known it serves alone. Otherwise the main grade of the chord is
    // used, and last the modulus in the model.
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
        // Row 0 stands for a bar without a designed web. Where the table has no such row, the area
        // comes from the model.
        const int row = isDesigned ? materials.Webs[member].MaterialRow : 0;
        const auto& tubes = properties.WebMaterialTable;
        const double area = tubes.has(row) ? tubes[row].Area : model.MemberArea[member];

        // The spring makes a bar softer by lengthening it in this quotient only. With a modulus of
        // 10,000,000, an area of 0.5, a length of 48 and a spring of 2, the stiffness is 100,000
        // instead of about 104,167.
        const double spring = hasTwinChords(series) ? 0 : properties.Series.SpringFactor;
        return model.MemberModulus[member] * area / (model.MemberLength[member] + spring);
    }
};

void setStiffness(const Sections& sections, AnalysisResults& results) {
    const TrussModel& model = sections.model;
    results.Stiffness.resize(model.MemberCount);
    // Bars leave the loop before the minimum is taken, so this start value remains if the model
    // has no chord member.
    results.LowestChordModulus = std::numeric_limits<double>::max();
    for (int member = 1; member <= model.MemberCount; ++member) {
        if (model.MemberKind[member] == MemberType::bar) {
            results.Stiffness[member].axial = sections.BarAxialStiffness(member);
            continue;
        }
        const double modulus = sections.ChordModulus(member);
        // Both values are already divided by the length, as Element::forces() multiplies them by a
        // stretch and by turns in units of EI / L.
        results.Stiffness[member] = {modulus * model.MemberArea[member] / model.MemberLength[member],
                                     modulus * model.MemberInertia[member] / model.MemberLength[member]};
        results.LowestChordModulus = std::min(results.LowestChordModulus, modulus);
    }
}

// The two nodes below the ridge of a scissors truss are one pin, but only a level bar joins them.
void joinApexNodes(const TrussModel& model, Table<FourCases>& displacements) {
    // These are freedom numbers, not nodes. Heights of -0.30 and -0.34 both become -0.32 in each
    // case; the horizontal displacements stay apart.
    const int left = model.NodeDofTable[model.RidgeNode - 1][Freedom::y];
    const int right = model.NodeDofTable[model.RidgeNode + 1][Freedom::y];
    for (std::size_t place = 0; place < FourCases::count; ++place)
        displacements[left][place] = displacements[right][place] =
            std::midpoint(displacements[left][place], displacements[right][place]);
}

void addFixedEndAction(ForceAtEnd& force, const EndAction& action, double cosine, double sine) {
    // Turns the action from the member's axes into x and y. The moment needs no turning.
    force.x += cosine * action.Axial - sine * action.Transverse;
    force.y += sine * action.Axial + cosine * action.Transverse;
    force.moment += action.Moment;
    // One infinite value or NaN makes the sum non-finite as well, so a single test covers all
    // three components.
    if (!std::isfinite(force.x + force.y + force.moment))
        throw platform::Error(platform::errOverflow, "A force in the truss is no number.", "RunAnalysis");
}

// Tension is positive: the force on the start is projected on the member's axis and its sign
// reversed. With a cosine of 0.6, a sine of 0.8 and a start force of (-60, -80), the tension is
// 100. On a member loaded along its axis this is the value at its start.
void findAxialForces(const TrussModel& model, CaseRows<const EndForces> forces, CaseRows<double> tensions) {
    for (int member = 1; member <= model.MemberCount; ++member) {
        const ForceAtEnd& start = forces[member].start;
        tensions[member] = -(model.MemberCos[member] * start.x + model.MemberSin[member] * start.y);
    }
}

// A member's end that rests on a support.
struct SupportedEnd {
    int support;
    int member;
    // Selects the start or the end within EndForces, so that SupportReactions() can read both
    // kinds alike.
    ForceAtEnd EndForces::*end;
};

// Supports are numbered from 1 in the order of their nodes, and a node counts as one if its
// vertical freedom is restrained. The list depends on the model alone, so a Frame builds it once
// for all cases.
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
SupportForces SupportReactions(const std::vector<SupportedEnd>& ends, CaseRows<const EndForces> forces) {
    SupportForces reactions;
    for (const auto& [support, member, end] : ends) {
        reactions[support].horizontal += (forces[member].*end).x;
        reactions[support].vertical += (forces[member].*end).y;
    }
    return reactions;
}

// The frame in its materials.
class Frame {
public:
    Frame(const TrussModel& model, const TrussInput& input, const Table<MemberStiffness>& stiffness)
        : model(model),
          hasApexPin(input.Profile == TrussProfile::scissors),
          elements(elementsOf(model, stiffness)),
          matrix(model.DofCount, elements),
          onSupports(supportedEnds(model)) {}

    // Finds the results of up to four cases.
    void solve(const MemberLoadTables& loads, std::span<const int> cases, AnalysisResults& results) const {
        // The rows begin at 0 so that Element::displacements() finds one for restrained freedoms
        // too.
        auto byFreedom = Table<FourCases>::withBounds(0, model.DofCount);
        std::array<std::vector<LoadedMember>, FourCases::count> loaded;
        for (std::size_t place = 0; place < cases.size(); ++place) {
            loaded[place] = fixedEndActions(model, loads.loadsOf(cases[place]));
            for (const LoadedMember& member : loaded[place]) {
                for (const auto& [freedom, load] : loadsOnNodes(model, member))
                    if (freedom > restrainedFreedom) byFreedom[freedom][place] += load;
            }
        }
        // The table goes in as loads and comes out as displacements.
        matrix.solve(byFreedom);
        // This has to come before the elastic forces are worked out, or they would belong to apex
        // nodes at different heights.
        if (hasApexPin) joinApexNodes(model, byFreedom);

        const Table<EndValues<FourCases>> elastic = elasticForces(byFreedom);
        for (std::size_t place = 0; place < cases.size(); ++place) {
            Table<double>& displacements = results.Displacement[cases[place]];
            displacements = Table<double>::withBounds(0, model.DofCount);
            for (int freedom = 1; freedom <= model.DofCount; ++freedom)
                displacements[freedom] = byFreedom[freedom][place];

            const CaseRows<EndForces> forces = results.EndForce[cases[place]];
            // The axial forces and reactions below read the end forces, so these must be complete
            // first.
            addUp(place, elastic, loaded[place], forces);
            findAxialForces(model, forces, results.AxialForce[cases[place]]);
            results.Reaction[cases[place]] = SupportReactions(onSupports, forces);
        }
    }

private:
    static Table<Element> elementsOf(const TrussModel& model, const Table<MemberStiffness>& stiffness) {
        Table<Element> elements;
        for (int member = 1; member <= model.MemberCount; ++member)
            elements.add({model, member, stiffness[member]});
        return elements;
    }

    // What the moved nodes exert on the members.
    Table<EndValues<FourCases>> elasticForces(const Table<FourCases>& displacements) const {
        auto forces = Table<EndValues<FourCases>>::withRows(model.MemberCount);
        for (int member = 1; member <= model.MemberCount; ++member)
            forces[member] = elements[member].forces(elements[member].displacements(displacements));
        for (EndValues<FourCases>& ends : forces) {
            for (FourCases& ofCases : ends) {
                // Remainders of the solution are cleared before the loads' own forces are added:
                // 5e-10 becomes 0, while 2e-9 stays. A NaN passes unchanged, because its
                // comparison is false.
                for (double& force : ofCases.values) force = std::abs(force) < roundingNoise ? 0 : force;
            }
        }
        return forces;
    }

    // The forces in one of the four cases, with what the loads on the chord members add to them. A moment
    // that is counterclockwise at the start of a chord member is hogging.
    void addUp(std::size_t place, const Table<EndValues<FourCases>>& elastic,
               const std::vector<LoadedMember>& loaded, CaseRows<EndForces> forces) const {
        for (int member = 1; member <= model.MemberCount; ++member) {
            const auto& [x, y, moment, endX, endY, endMoment] = elastic[member];
            // Reversing the start moment gives both ends one sign convention, with hogging
            // positive.
            forces[member] = {{x[place], y[place], -moment[place]},
                              {endX[place], endY[place], endMoment[place]}};
        }
        for (const auto& [member, actions] : loaded) {
            // Web members keep their elastic forces alone; their loads have reached the frame
            // through the nodes only.
            if (member <= model.WebMemberCount) continue;
            const double cosine = model.MemberCos[member], sine = model.MemberSin[member];
            const auto& [moment, axial, transverse] = actions[End::left];
            // The start moment is reversed here as well, to match the elastic part. The right end
            // already has the sign wanted.
            addFixedEndAction(forces[member].start, {-moment, axial, transverse}, cosine, sine);
            addFixedEndAction(forces[member].end, actions[End::right], cosine, sine);
        }
    }

    const TrussModel& model;
    const bool hasApexPin;
    // The matrix is built from the elements, so they must stay declared before it: members are
    // initialised in the order of declaration.
    const Table<Element> elements;
    const StiffnessMatrix matrix;
    const std::vector<SupportedEnd> onSupports;
};

// The first of the cases that carries the same as this one. Groups mostly repeat the loads of the truss
// itself.
int firstLike(const MemberLoadTables& loads, int number, std::span<const int> cases) {
    // Cases of group 0 are solved in their own right, and later groups can then be matched to
    // them. The loads are compared in sequence, so equal loads in another order count as
    // different.
    if (loads.AnalysisCases[number].CaseGroup == 0) return number;
    const auto found = std::ranges::find_if(
        cases, [&](int other) { return std::ranges::equal(loads.loadsOf(other), loads.loadsOf(number)); });
    return found == cases.end() ? number : *found;
}

// The rows for the target case must exist already, as end and axial forces are copied into place.
void copyCase(int from, int to, AnalysisResults& results) {
    results.Displacement[to] = results.Displacement[from];
    std::ranges::copy(results.EndForce[from], results.EndForce[to].begin());
    std::ranges::copy(results.AxialForce[from], results.AxialForce[to].begin());
    results.Reaction[to] = results.Reaction[from];
}

}  // namespace

AnalysisResults RunAnalysis(const TrussModel& model, const TrussInput& input, const Properties& properties,
                            const AnalysisMaterials& materials, const MemberLoadTables& loads) {
    AnalysisResults results;
    // The stiffnesses must be set first, because the Frame is built from them.
    setStiffness({model, properties, materials, input.Series}, results);
    analyseFurtherCases(model, input, loads, results);
    return results;
}

void analyseFurtherCases(const TrussModel& model, const TrussInput& input, const MemberLoadTables& loads,
                         AnalysisResults& results) {
    // The number of solved cases has to be read before the tables grow; the new cases are numbered
    // on from it.
    const int solved = results.LoadCaseCount(), count = loads.AnalysisCaseCount();
    results.Displacement.resize(count);
    results.EndForce.addCases(count - solved, model.MemberCount);
    results.AxialForce.addCases(count - solved, model.MemberCount);
    results.Reaction.resize(count);

    // Cases that were solved before are no pattern: the steps since have changed some of their results.
    std::vector<int> different;
    std::vector<std::pair<int, int>> alike;
    for (int number = solved + 1; number <= count; ++number) {
        const int first = firstLike(loads, number, different);
        if (first == number)
            different.push_back(number);
        else
            alike.emplace_back(first, number);
    }
    // One Frame serves all the new cases, so the stiffness matrix is set up once per call.
    const Frame frame(model, input, results.Stiffness);
    for (std::span<const int> left = different; !left.empty();) {
        // Ten different cases are solved as four, four and two.
        const std::size_t next = std::min(FourCases::count, left.size());
        frame.solve(loads, left.first(next), results);
        left = left.subspan(next);
    }
    // Copying waits until the loop has ended, when every case that serves as a pattern has its
    // results.
    for (const auto& [first, number] : alike) copyCase(first, number, results);
}

// Half the sum of end forces times end displacements. A bar of axial stiffness 100 stretched by
// 0.2 holds 20 * 0.2 / 2 = 2. Only the elastic forces of the moved ends count, without the
// fixed-end actions of loads on the member.
double strainEnergy(const TrussModel& model, const AnalysisResults& results, int loadCase, int member) {
    const Element element(model, member, results.Stiffness[member]);
    const EndValues<double> displacements = element.displacements(results.Displacement[loadCase]);
    const EndValues<double> forces = element.forces(displacements);
    return std::inner_product(forces.begin(), forces.end(), displacements.begin(), 0.0) / 2;
}

}  // namespace trelvapi
