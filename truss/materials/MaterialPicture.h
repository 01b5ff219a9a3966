// The pictures of a layout by its materials, and with its rows of bridging. They change no record, and finish
// the picture. False when there is no such picture: the canvas then keeps what it shows.
#pragma once
#include "platform/Canvas.h"
#include "truss/design/DesignRun.h"
#include "truss/records/JobRecords.h"

namespace trelvapi {

struct MaterialsForm;

enum class Overloads { hidden, red };  // what the run has found to be used beyond its limit

// Draws chords in the colours of their grades, webs in the colour and with the symbol of their tubes, and
// pins by their size. A layout that has no materials yet is drawn grey.
bool DrawTrussPicture(platform::Canvas& picture, const JobRecords& job, const DesignRun& run,
                      Overloads overloads = Overloads::red);

// Draws the same with the materials that the form holds in place of those of the design.
bool DrawTrussPicture(platform::Canvas& picture, const MaterialsForm& form);

// Draws the first of these pictures, with a crossed box for each row. Answers False also while there is no
// bridging information.
bool BridgingPictureDraw(platform::Canvas& picture, const JobRecords& job, const DesignRun& run);

}  // namespace trelvapi
