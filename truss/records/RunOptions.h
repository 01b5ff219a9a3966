// How a design run is to go about its work. Whoever starts the run sets them.
#pragma once
#include "Table.h"

namespace trelvapi {

struct RunOptions {
    bool FixedLayoutRequested = false;  // design the user's layout, and search none
    bool IsTrial = false;               // nobody sees the design of a truss that fails
    int TemplateNumber = 999;           // the last layout template to try, as far as there are any
    int SearchTimeLimit = 0;            // seconds; 0 when none was set
    bool SearchAllLayouts = false;      // the client's option bit 16: go on after a layout has passed
    bool SearchTurnedRound = true;      // when none has passed, search from the other end too

    bool OldDesignFlag = false;  // the truss in the window was designed by an earlier version

    bool WebForceOption = true;     // web selection works out the webs' forces
    bool PropertyCapOption = true;  // when off, the strengths of the large pin are capped
    bool LoadCaseOption = true;     // when off, every load case counts
    bool LoadFactorOption = true;   // which of the two load factor files is read
    int CodeEdition = 0;            // the year of the building code; 0 for the largest factors of all

    // With this option, panels that the drill cannot make in one pass are let through.
    bool RelaxDrillSearch = false;
    bool RelaxDrillLocked = false;

    // The short cuts of the layout search
    bool AcceleratorsOn = true;  // every run sets all switches to this
    FixedTable<bool, 0, 6> AcceleratorSwitches{true, true, true, true, true, true, true};
    bool EndPatternSwitch = true;  // end patterns that have failed are not tried again
    int MaxVariablePanels = 2;     // in a template

    bool operator==(const RunOptions&) const = default;
};

}  // namespace trelvapi
