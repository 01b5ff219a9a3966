// What a finished design tells its designer and the plant.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

// Checks the chords' end pieces, and adds the warnings and cautions to the lists of the design form.
void listMessages(const DesignContext& context);

// Writes the program's notes of the job's design, with the bridging rows as they now stand.
void writeShopNotes(const DesignContext& context);

// The message of a search that has kept no layout, with what stood in the way.
MessageText noLayoutText(const DesignContext& context);

}  // namespace trelvapi
