#include "StiffnessMatrix.h"

#include <algorithm>
#include <cmath>

#include "FrameAnalysis.h"
#include "platform/Error.h"

namespace trelvapi {
namespace {

// A mechanism's pivot is what rounding leaves of 0. The smallest of a sound truss, some 1e-8 of its diagonal
// entry, lies behind the apex member of a scissors truss.
constexpr double vanishedPivotShare = 1e-10;

// The apex member can also leave a mechanism a larger pivot, which then moves by miles.
constexpr double unboundedDisplacement = 1e5;  // inches

// The pivot of a freedom that nothing stiffens, as the rotation of a ridge: it stays at 0 unless it is
// loaded.
constexpr double raisedPivot = 1e-300;

[[noreturn]] void throwCannotStand() {
    throw platform::Error(errCannotStand, "The truss cannot stand: its displacements have no bound.",
                          "RunAnalysis");
}

int ComputeBandwidth(int freedomCount, const Table<Element>& elements) {
    int width = 1;
    for (const Element& element : elements) {
        int lowest = freedomCount;
        int highest = 0;
        for (const int freedom : element.freedoms()) {
            if (freedom == restrainedFreedom) continue;
            if (freedom < 1 || freedom > freedomCount) throwOutOfBounds(freedom, 1, freedomCount);
            lowest = std::min(lowest, freedom);
            highest = std::max(highest, freedom);
        }
        width = std::max(width, highest - lowest + 1);
    }
    return width;
}

}  // namespace

StiffnessMatrix::StiffnessMatrix(int freedomCount, const Table<Element>& elements)
    : freedomCount(freedomCount),
      HalfBandwidth(ComputeBandwidth(freedomCount, elements)),
      band(static_cast<std::size_t>(freedomCount * HalfBandwidth)) {
    AssembleStiffness(elements);
    FactorStiffness();
}

int StiffnessMatrix::rowLength(int freedom) const {
    return std::min(HalfBandwidth, freedomCount - freedom + 1);
}

void StiffnessMatrix::AssembleStiffness(const Table<Element>& elements) {
    for (const Element& element : elements) {
        const auto& freedoms = element.freedoms();
        for (std::size_t moved = 0; moved < freedoms.size(); ++moved) {
            if (freedoms[moved] == restrainedFreedom) continue;
            EndValues<double> unitDisplacement{};
            unitDisplacement[moved] = 1;
            const EndValues<double> forces = element.forces(unitDisplacement);
            for (std::size_t held = 0; held < freedoms.size(); ++held) {
                const int offset = freedoms[held] - freedoms[moved];
                if (offset >= 0) row(freedoms[moved])[offset] += forces[held];
            }
        }
    }
}

// Cholesky's method, in place: the band becomes the upper factor.
void StiffnessMatrix::FactorStiffness() {
    auto diagonal = Table<double>::withRows(freedomCount);
    for (int freedom = 1; freedom <= freedomCount; ++freedom) diagonal[freedom] = row(freedom)[0];

    for (int freedom = 1; freedom <= freedomCount; ++freedom) {
        double* const pivotRow = row(freedom);
        if (diagonal[freedom] == 0) {
            pivotRow[0] = raisedPivot;
            continue;
        }
        if (!(pivotRow[0] > vanishedPivotShare * diagonal[freedom])) throwCannotStand();

        const int length = rowLength(freedom);
        pivotRow[0] = std::sqrt(pivotRow[0]);
        for (int column = 1; column < length; ++column) pivotRow[column] /= pivotRow[0];
        for (int below = 1; below < length; ++below) {
            double* const target = row(freedom + below);
            for (int column = below; column < length; ++column)
                target[column - below] -= pivotRow[below] * pivotRow[column];
        }
    }
}

// The reduction begins at the first loaded freedom: before it all is 0, as mostly under a load at one place.
void StiffnessMatrix::solve(Table<FourCases>& byFreedom) const {
    int first = 1;
    while (first <= freedomCount && byFreedom[first] == FourCases{}) ++first;

    for (int freedom = first; freedom <= freedomCount; ++freedom) {
        FourCases sum;
        for (int before = std::max(first, freedom - HalfBandwidth + 1); before < freedom; ++before)
            sum -= row(before)[freedom - before] * byFreedom[before];
        byFreedom[freedom] = (sum + byFreedom[freedom]) / row(freedom)[0];
    }
    for (int freedom = freedomCount; freedom >= 1; --freedom) {
        const double* const factor = row(freedom);
        FourCases sum = byFreedom[freedom];
        for (int column = rowLength(freedom) - 1; column > 0; --column)
            sum -= factor[column] * byFreedom[freedom + column];
        byFreedom[freedom] = sum / factor[0];
        for (const double displacement : byFreedom[freedom].values) {
            if (!(std::abs(displacement) < unboundedDisplacement)) throwCannotStand();
        }
    }
}

}  // namespace trelvapi
