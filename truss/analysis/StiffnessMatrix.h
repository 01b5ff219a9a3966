// The frame's equations. Only the band above the diagonal is kept, so that the work grows with the number of
// panels and not with its square.
#pragma once
#include <vector>

#include "Element.h"

namespace trelvapi {

class StiffnessMatrix {
public:
    // Assembles the matrix and factors it. Error 6 for a mechanism.
    StiffnessMatrix(int freedomCount, const Table<Element>& elements);

    // The displacements in each load case by freedom from 0, for its loads by freedom from 1. Error 6 when
    // one of them has no bound.
    Table<Table<double>> displacementsUnder(const Table<Table<double>>& loads) const;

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
