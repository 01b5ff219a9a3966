// The lines that tell the plant how to build a designed truss.
#pragma once
#include "truss/checks/CheckContext.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/records/RunOptions.h"
#include "truss/services/QueryDatabase.h"
#include "truss/units/Units.h"

namespace trelvapi {

// The context is made for one call. The job's design has its bridging rows and chord grades.
struct ShopNoteContext : CheckContext {
    const Units& units;
    const QueryDatabase& PropertyDB;
    const RunOptions& options;
    const MemberDesignTables& tables;
    const Table<double>& memberLengths;  // as the members are cut: with the camber
};

// Makes the program's notes anew, in capitals; the first two are always the bridging and the matching. After
// an error the notes before it are there.
void BuildShopNotes(const ShopNoteContext& context, Table<std::string>& ProgramNotes);

// The first note, before it is put in capitals. The pins follow "AT: ".
std::string BridgingShopNoteLine(const TextDatabase& texts, const TrussModel& model, const TrussInput& input,
                                 const BridgingState& bridging);

// The nodes of that chord, each once, that take a point load in that way.
std::vector<int> CollectLoadPins(const TrussLoadList& loads, AppliedTo way, Chord chord);

}  // namespace trelvapi
