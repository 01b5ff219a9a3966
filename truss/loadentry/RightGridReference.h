// Finds the place of a load from its distance to the right grid line.
#pragma once
#include <string>

#include "truss/input/EndInputs.h"

namespace trelvapi {

constexpr double pointLoadMargin = 0.125;  // inches that it keeps from its chord's ends
constexpr int longestLocation = 13;        // characters

class RightGridReference {
public:
    // The location begins at the right grid line, or as near to it as the chord allows.
    RightGridReference(const Units& units, const TrussInput& input, LoadedChord chord, bool isPointLoad);

    // The location, counted from the left grid line.
    double location() const { return found; }
    std::string locationText() const { return lengthText(found); }
    std::string minimumText() const { return lengthText(range.start); }
    std::string maximumText() const { return lengthText(range.end); }

    std::string distanceText() const { return lengthText(distance); }
    bool reachesPastGrid() const { return range.end > span; }
    bool isPastGrid() const { return pastGrid; }

    // Whether the location may be handed over. Typing, a new distance and a change of sides forbid it until
    // calculate() has found the location good.
    bool canTransfer() const { return isGood; }
    void typing() { isGood = false; }
    bool enterDistance(platform::Text typed);
    void setPastGrid(bool on);
    void calculate();

private:
    std::string lengthText(double inches) const { return units.lengthText(inches, true); }

    const Units& units;
    double span;
    Stretch range;
    double found, distance;
    bool pastGrid = false, isGood = true;
};

}  // namespace trelvapi
