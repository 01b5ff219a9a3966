// The frame's equations. Only the band above the diagonal is kept, so that the work grows with the number of
// panels and not with its square.
#pragma once
#include <vector>

#include "Element.h"
#include "FourCases.h"

namespace trelvapi {

class StiffnessMatrix {
public:
    // Assembles the matrix and factors it. Error 6 for a mechanism.
    StiffnessMatrix(int freedomCount, const Table<Element>& elements);

    // Turns the loads on the freedoms into their displacements. Freedom 0 stands for all restrained ones.
    // Error 6 when a displacement has no bound.
    void solve(Table<FourCases>& byFreedom) const;

private:
    void AssembleStiffness(const Table<Element>& elements);
    void FactorStiffness();

    // From the diagonal to the right
    double* row(int freedom) { return band.data() + (freedom - 1) * HalfBandwidth; }
    const double* row(int freedom) const { return band.data() + (freedom - 1) * HalfBandwidth; }
    int rowLength(int freedom) const;

    int freedomCount;
    int HalfBandwidth;  // with the diagonal
    std::vector<double> band;
};

}  // namespace trelvapi
