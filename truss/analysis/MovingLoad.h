// A load of 1 lb that may stand anywhere on a chord, told by the cases that have been analysed for it.
#pragma once
#include <span>
#include <vector>

#include "AnalysedLayout.h"

namespace trelvapi {

class MovingLoad {
public:
    // The load shears a panel most where it stands as far from the pin as the chord is deep, and bends it
    // most beside another load: these places are among those below.
    MovingLoad(const TrussModel& model, const AnalysedLayout& layout, double chordDepth);

    // The places within a range, along each chord.
    std::vector<LoadPlace> placesIn(const LoadRange& range) const;

    // The places on the top chord of a load that is spread over a length, as far as it lies on panels.
    std::vector<LoadPlace> placesOfSpread(double length) const;
    LoadPlace spreadAt(double x, double length) const;

    // Adds the couples that the reactions of such cases cause in eccentric clips.
    void addCouples(std::vector<CaseShare>& cases) const;

private:
    // A panel of a chord; the pound has been analysed at its thirds.
    struct Panel {
        int member;
        double start, end;
        int firstCase;
        std::vector<double> entered = {};  // where other concentrated loads stand
    };

    void noteEnteredLoads();
    LoadPlace pointAt(const Panel& panel, double x) const;
    LoadPlace spreadAround(double x, double length) const;
    void finish(LoadPlace& place, int step) const;
    void addShares(const Panel& panel, double x, double pounds, std::span<CaseShare, 4> shares) const;

    const TrussModel& model;
    const AnalysedLayout& layout;
    const double chordDepth;
    ByChord<std::vector<Panel>> panels;  // from the left
    std::vector<int> couples;            // the cases of eccentric clips
};

}  // namespace trelvapi
