// The support detail of an end of the truss in work, on a picture, a printer or a preview.
#pragma once
#include <optional>
#include <string>

#include "platform/Canvas.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

class Units;

// The values to be shown in place of the end's stored input. All but the label are numbers: inches, or codes.
struct DetailValues {
    using Given = std::optional<std::string>;

    Given referenceLocation = {};
    Given topChordAdjustment = {};
    Given bottomChordAdjustment = {};
    Given supportWidth = {};
    Given gridOffset = {};
    Given supportType = {};
    Given supportChord = {};
    Given reinforcementStyle = {};
    Given clipStyle = {};
    Given gridLabel = {};
    Given cantilevered = {};  // all but 0 is yes
};

// Draws the detail of one end. The left end stands at the left of the device and the right end at its right,
// so both fit on a wide one. The caller clears the device before, and finishes it. A value that has no
// picture is reported; one that is no number, or a picture below 1.8 by 1.5 inches, just draws nothing.
void DrawSupportDetailImage(platform::Canvas& device, const Units& units, const TrussInput& input,
                            const ChordGeometry& chords, End end, const DetailValues& given = {},
                            bool drawDimensions = true);

}  // namespace trelvapi
