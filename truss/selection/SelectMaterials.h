// The materials of one layout: the size of each pin, the tube of each web and the grade of each chord node.
//
// Every entry takes tables from SetDesignData, and leaves in them the materials, their routs, and the ratios
// of all webs, panels and pins.
#pragma once
#include "LayoutUse.h"
#include "SelectionContext.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/records/MaterialSelection.h"

namespace trelvapi {

// Makes the engine's own choice. Only a final layout gets cheaper grades than those that its chords start
// from, and its tables are good for holdMaterials only. The engine's error for a web that no tube suits.
void SelectMaterials(const SelectionContext& context, MemberDesignTables& tables);

// Takes the materials that the user has fixed. Answers False when they do not fit the layout, or cannot be
// checked.
[[nodiscard]] bool ApplyUserMaterials(const SelectionContext& context, MemberDesignTables& tables,
                                      const MaterialSelection& selection);

// Keeps the materials that the same layout was given under other forces.
void holdMaterials(const SelectionContext& context, MemberDesignTables& tables,
                   const MemberDesignTables& chosen);

// Takes an overloaded chord one grade back toward the one that it started from, and an overloaded web on to a
// tube that carries it. Answers False when nothing could be changed; else the tables are good for
// holdMaterials only.
bool strengthenOverloads(const SelectionContext& context, MemberDesignTables& tables, const LayoutUse& use);

}  // namespace trelvapi
