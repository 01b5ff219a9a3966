// Draws the support detail of one truss end: a side view to a fixed scale, with its dimensions.
#pragma once
#include "CGraphic.h"
#include "SupportSettings.h"

namespace trelvapi {

class Units;

class clsQWSupport {
public:
    explicit clsQWSupport(const Units& units) : units(units) {}

    SupportSettings settings;

    // Scales the output to the drawing's size; on paper the drawing stands in the upper part of the page. A
    // series, reinforcement or support that has no picture is reported, and the rest is drawn.
    void Draw(CGraphic& Output) const;

private:
    DrawnSeries series() const;
    DrawnReinforcement reinforcement() const;
    void report(platform::Text problem, std::string title) const;

    const Units& units;
};

}  // namespace trelvapi
