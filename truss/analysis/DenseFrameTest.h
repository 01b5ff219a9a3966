// For tests: the textbook's frame solver, which shares nothing with the engine. It numbers its own unknowns,
// takes loads through the beam's shape functions and eliminates a full matrix.
#pragma once
#include <array>
#include <cmath>
#include <numeric>
#include <span>
#include <vector>

#include "truss/loads/MemberLoadTables.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// A force on a member, in the member's axes.
struct PointForce {
    // The distance `at` runs along the member from its start, so spread() can divide it by the
    // member's length.
    double at, axial, transverse;
};

// Gauss's three points stand for a spread load exactly, in sums, moments and shape functions.
inline std::vector<PointForce> asPointForces(const MemberLoad& load) {
    if (load.isConcentrated()) return {{load.StartPos, load.AxialLoad, load.TransverseLoad}};
    // The points lie sqrt(0.15), or 0.387, of the extent to either side of its middle and weigh 5,
    // 8 and 5 eighteenths. A uniform load of 2 over 36 becomes 20, 32 and 20, which add up to 72.
    const double offset = std::sqrt(0.15), extent = load.EndPos - load.StartPos;
    std::vector<PointForce> forces;
    for (const double place : {0.5 - offset, 0.5, 0.5 + offset}) {
        double weight = extent * (place == 0.5 ? 8 : 5) / 18;
        // A rising load is nothing at StartPos and full at EndPos, so each point takes its own
        // place as its share.
        if (load.LoadShape == Shape::rising) weight *= place;
        if (load.LoadShape == Shape::falling) weight *= 1 - place;
        forces.push_back(
            {load.StartPos + place * extent, weight * load.AxialLoad, weight * load.TransverseLoad});
    }
    return forces;
}

// The constructor assembles and eliminates the matrix once; solve() then only substitutes, so one
// frame serves many sets of loads.
class DenseFrame {
public:
    using Six = std::array<double, 6>;  // along, across and turning: at the start, then at the end

    struct Solution {
        std::vector<double> moves;  // x, y and rotation of node n from 3 n on
        Table<Six> memberForces;
    };

    // In this frame the webs count as `spring` inches longer.
    DenseFrame(const TrussModel& model, double spring)
        : model(model),
          spring(spring),
          size(3 * model.NodeCount + 3),
          matrix(size, std::vector<double>(size)) {
        for (int member = 1; member <= model.MemberCount; ++member) assemble(member);
        for (int unknown = 0; unknown < size; ++unknown) {
            // This must follow the assembly. A zero on the diagonal means that no member resists
            // the unknown, such as the rotation of a node where only bars meet or the spare places
            // of node 0, and it would be a zero pivot.
            if (!isHeld(unknown) && matrix[unknown][unknown] != 0) free.push_back(unknown);
        }
        eliminate();
    }

    Solution solve(std::span<const MemberLoad> loads) const {
        auto nodal = Table<Six>::withRows(model.MemberCount);
        for (const MemberLoad& load : loads) {
            for (const PointForce& force : asPointForces(load))
                spread(force, load.LoadMember, nodal[load.LoadMember]);
        }
        Solution solution{std::vector<double>(size), {}};
        std::vector<double>& moves = solution.moves;
        for (int member = 1; member <= model.MemberCount; ++member) {
            // The shares of the loads are in each member's axes and have to be turned into x and y
            // before members that meet at a node can be summed.
            const Six global = turned(nodal[member], member, -1);
            for (int i = 0; i < 6; ++i) moves[unknowns(member)[i]] += global[i];
        }
        // The vector holds loads on entry and displacements on return. Held unknowns come back as
        // zero, whatever load was added to them.
        substitute(moves);
        if (model.ScissorsApexMember) {
            const auto [left, right] = model.MemberNodes[*model.ScissorsApexMember];
            moves[3 * left + 1] = moves[3 * right + 1] = (moves[3 * left + 1] + moves[3 * right + 1]) / 2;
        }

        for (int member = 1; member <= model.MemberCount; ++member) {
            Six ends;
            for (int i = 0; i < 6; ++i) ends[i] = moves[unknowns(member)[i]];
            Six forces = localForces(turned(ends, member, 1), member);
            // The nodes were loaded with these shares in place of the real loads, so they come off
            // again here. A member whose ends do not move keeps just the reverse of its shares.
            for (int i = 0; i < 6; ++i) forces[i] -= nodal[member][i];
            solution.memberForces.add(forces);
        }
        return solution;
    }

private:
    // The member that starts at a hinge turns by itself, in the place of a node 0.
    std::array<int, 6> unknowns(int member) const {
        const auto [start, end] = model.MemberNodes[member];
        return {3 * start, 3 * start + 1, model.RidgeHinge == start ? 2 : 3 * start + 2,
                3 * end,   3 * end + 1,   3 * end + 2};
    }

    // Only x and y can be held. Node 0 is no row of the model's table, so its unknowns are
    // answered before the lookup.
    bool isHeld(int unknown) const {
        if (unknown % 3 == 2 || unknown < 3) return false;
        return model.NodeDofTable[unknown / 3][unknown % 3 == 0 ? Freedom::x : Freedom::y] ==
               restrainedFreedom;
    }

    // Turns the values into the member's axes, or with -1 out of them.
    Six turned(const Six& v, int member, int sense) const {
        // Changing the sign of the sine reverses the rotation, so the sense -1 undoes the sense 1.
        // Rotations are the same in both axes.
        const double c = model.MemberCos[member], s = sense * model.MemberSin[member];
        return {c * v[0] + s * v[1], c * v[1] - s * v[0], v[2],
                c * v[3] + s * v[4], c * v[4] - s * v[3], v[5]};
    }

    Six localForces(const Six& u, int member) const {
        const bool isBar = model.MemberKind[member] == MemberType::bar;
        const double l = model.MemberLength[member], e = model.MemberModulus[member];
        const double a = e * model.MemberArea[member] / (isBar ? l + spring : l);
        // This is EI / L^3. A start rotation of 1 therefore gives a moment of b * l * 4 * l = 4 EI
        // / L there and half of it at the other end.
        const double b = isBar ? 0 : e * model.MemberInertia[member] / (l * l * l);
        const double shear = b * (12 * (u[1] - u[4]) + 6 * l * (u[2] + u[5]));
        return {a * (u[0] - u[3]), shear,  b * l * (6 * (u[1] - u[4]) + 4 * l * u[2] + 2 * l * u[5]),
                a * (u[3] - u[0]), -shear, b * l * (6 * (u[1] - u[4]) + 2 * l * u[2] + 4 * l * u[5])};
    }

    void spread(const PointForce& force, int member, Six& nodal) const {
        const double l = model.MemberLength[member], t = force.at / l, r = 1 - t, p = force.transverse;
        // The end shares are those of a beam with both ends fixed. A transverse force p at
        // mid-length has t = r = 0.5 and gives p / 2 to each end, with moments of p * l / 8 and -p
        // * l / 8.
        const Six shares{force.axial * r, p * r * r * (1 + 2 * t), p * l * t * r * r,
                         force.axial * t, p * t * t * (1 + 2 * r), -p * l * t * t * r};
        for (int i = 0; i < 6; ++i) nodal[i] += shares[i];
    }

    void assemble(int member) {
        for (int column = 0; column < 6; ++column) {
            // Moving one end freedom by 1 and holding the others yields one column of the member's
            // stiffness, so the matrix follows from localForces() and cannot disagree with it.
            Six unit{};
            unit[column] = 1;
            const Six forces = turned(localForces(turned(unit, member, 1), member), member, -1);
            for (int row = 0; row < 6; ++row)
                matrix[unknowns(member)[row]][unknowns(member)[column]] += forces[row];
        }
    }

    // Eliminates the matrix, and leaves the multipliers below the diagonal.
    void eliminate() {
        // No rows are exchanged, so each pivot has to be nonzero when its turn comes; a frame that
        // can move freely would break this.
        for (auto pivot = free.begin(); pivot != free.end(); ++pivot) {
            for (auto row = pivot + 1; row != free.end(); ++row) {
                const double multiplier = matrix[*row][*pivot] /= matrix[*pivot][*pivot];
                if (multiplier == 0) continue;
                for (auto column = pivot + 1; column != free.end(); ++column)
                    matrix[*row][*column] -= multiplier * matrix[*pivot][*column];
            }
        }
    }

    void substitute(std::vector<double>& values) const {
        std::vector<double> reduced(size), solved(size);
        // The whole row can be used, because `reduced` is still zero at this and later unknowns
        // and stays zero at held ones. Only the multipliers below the diagonal count.
        for (const int row : free) reduced[row] = values[row] - dot(matrix[row], reduced);
        // Going backwards, `solved` is zero at the unknowns not yet reached, which leaves out the
        // multipliers.
        for (auto row = free.rbegin(); row != free.rend(); ++row)
            solved[*row] = (reduced[*row] - dot(matrix[*row], solved)) / matrix[*row][*row];
        values = solved;
    }

    static double dot(const std::vector<double>& a, const std::vector<double>& b) {
        return std::inner_product(a.data(), a.data() + a.size(), b.data(), 0.0);
    }

    const TrussModel& model;
    double spring;
    int size;
    std::vector<std::vector<double>> matrix;
    // Elimination and substitution must run through these unknowns in the same order, here
    // ascending.
    std::vector<int> free;
};

}  // namespace trelvapi
