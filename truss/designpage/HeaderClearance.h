// The room for a header that hangs in a clip from a pin of the top chord. Inches.
#pragma once
#include "truss/design/DesignRun.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

struct HeaderPlace {
    int node = 0;
    double topToTop = 0;  // from the top of the top chord down to the top of the header
    double depth = 0;
    double plyThickness = 0;
};

class HeaderClearance {
public:
    static constexpr double leastAboveBottomChord = 1.5, leastBesideWeb = 0.25;

    HeaderClearance(const JobRecords& records, const DesignRun& run, const HeaderPlace& header)
        : input(records.input), chords(records.chords), run(run), header(header) {}

    // These two lengths are measured plumb, and rounded to hundredths.
    double topChordHalfDepth() const;
    double aboveBottomChord() const;

    double pinToHeader() const { return header.topToTop - topChordHalfDepth(); }

    // The room beside a web, level with the top of the header. There is none without a web on that side of
    // the pin. The right one is rounded.
    std::optional<double> besideWeb(End side) const;

    // The distance from top to top that takes the header clear of the webs at its pin; none when it is clear.
    // Error 11 beside a vertical web, which it never clears.
    std::optional<double> topToTopForWebs() const;

private:
    struct Web {
        double tangent;     // of its angle from the vertical
        double widthTaken;  // by half of the header, the clip and half of the tube
    };

    bool isRightOfRidge() const { return hasRidge(input.Profile) && header.node > model.RidgeNode; }
    std::optional<Web> webAt(End side) const;

    const TrussInput& input;
    const ChordGeometry& chords;
    const DesignRun& run;
    const TrussModel& model = run.mesh.model;
    const HeaderPlace header;
};

}  // namespace trelvapi
