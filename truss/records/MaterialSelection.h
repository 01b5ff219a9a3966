// The webs and chord grades of a design.
#pragma once
#include "Enums.h"
#include "WebDesign.h"

namespace trelvapi {

// The grades of one chord. A chord of one grade has the same row twice and no transition pins. All is 0
// before a design.
struct ChordGradeRecord {
    bool MultiGradeChord = false;
    int DataEnd = 0;  // rows of the chord material table: at the ends, and between them
    int DataMain = 0;
    int ChordTransitionPinLeft = 0;  // the first and the last panel point of the main grade
    int ChordTransitionPinRight = 0;

    bool operator==(const ChordGradeRecord&) const = default;
};

struct MaterialSelection {
    Table<WebDesign> Webs;
    ByChord<ChordGradeRecord> Chords;
    bool UserFixedMaterials = false;  // the lock as it stood when they were chosen

    bool operator==(const MaterialSelection&) const = default;
};

}  // namespace trelvapi
