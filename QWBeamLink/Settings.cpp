// Reading the packed floor deck.
#include "Settings.h"

namespace mirevo {

QW_DeckMaterial Settings::deck() const {
    // The low 12 bits hold the deck and the bits above them the topping: 8213 is 2 * 4096 + 21,
    // which leaves 21.
    const std::int32_t code = SheathingPanelID & 0xFFF;
    switch (code) {
        case dm071875_0750_Panels:
        case DM_071875_0750_Panels:
            return dm071875_0750_Panels;
        case dm071875_0750_Dornvale:
        case DM_071875_0750_Dornvale:
            return dm071875_0750_Dornvale;
        case dm087500_1000_Panels:
        case DM_087500_1000_Panels:
        case DM_087500_1000_Panels_Alt:
            return dm087500_1000_Panels;
        case dm112500_Panels:
        case DM_112500_Panels:
            return dm112500_Panels;
        // An ID of 0 ends here too, so settings without a deck get this one.
        default:
            return dm059375_0625_Panels;
    }
}

}  // namespace mirevo
