// The moments at the supports of a continuous member.
#pragma once
#include <vector>

#include "ResultHolders.h"

namespace selvara {

// The three-moment equations of one row of spans. The moments at the two outer supports are known: overhangs
// put them there.
class ThreeMomentEquations {
public:
    explicit ThreeMomentEquations(std::vector<double> spanLengths);
    std::size_t supportCount() const { return spans.size() + 1; }
    // Finds the moments at the inner supports, for one spacing part and load type, from the E-theta terms.
    void solve(std::vector<clsMoment>& supports, int spacingPart, int durationIndex) const;

private:
    std::vector<double> spans;
    std::vector<double> pivots;  // of each inner support, once those before it are eliminated
};

}  // namespace selvara
