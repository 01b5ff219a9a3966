// The words that say which check of which part a percentage belongs to.
#pragma once
#include <string>

#include "MemberDesignTables.h"
#include "truss/properties/Properties.h"
#include "truss/records/ControllingPart.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// The words are read once for a run.
struct ControlWords {
    BySense<std::string> Senses;
    FixedTable<std::string, 0, 3> PinZones;
    FixedTable<std::string, PinCheck::combinedLoad, PinCheck::parallelToGrain> PinChecks;
    ByChord<std::string> Chords;
    std::string Web;
    std::string Panel;
    std::string Shear;
    std::string Reaction;

    bool operator==(const ControlWords&) const = default;
};
ControlWords readControlWords(const TextDatabase& texts);

// The words for a pin, as "Btm Pin 07, combined load, tension, standard pin".
std::string NodeControlText(const ControlWords& words, MessageRoutine& messages, const TrussModel& model,
                            const TrussInput& input, const MemberDesignTables& tables, int node,
                            PinCheck check);

// The words for a web, as "Web 05 , compression, 1.00016 large pin".
std::string WebControlText(const ControlWords& words, const Properties& properties,
                           const MemberDesignTables& tables, int web);

// The words for a panel, as "Top chord panel 06 , combined load, compression" or "Top chord panel 06 ,
// shear", by the member's number in the model.
std::string ChordControlText(const ControlWords& words, const TrussModel& model,
                             const MemberDesignTables& tables, int member);

// The words for a support, as "Reaction at support 2", by the row of DesignReactionPercent.
std::string DesignReactionLabel(const ControlWords& words, int support);

}  // namespace trelvapi
