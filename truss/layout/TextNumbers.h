// The texts of this folder.
#pragma once
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textBridgingDatabase{4512}, textBridgingNotOpened{4513};

// Names stand together by use, not by number: 5006 is here, while 5004 and 5005 follow below. Look
// through all the lines before giving out a new number.
constexpr TextId textSpanBetweenPins{5001}, textSpanDifference{5002}, textPairing{5003},
    textNotKnownYet{5006};
constexpr TextId textTopPanels{5004}, textBottomPanels{5005}, textDistinctLengths{41014};
constexpr TextId textSomeWebsPaired{5007}, textAllWebsPaired{5008};
constexpr TextId textWebButton{50011};

// From here to the end the numbers run from 50021 to 50033 without a gap.
constexpr TextId textNoRoomOnDrill{50021}, textOfRidgePanel{50022}, textOfBearingPins{50023};
constexpr TextId textMainPanelTooLong{50024}, textMainPanelTooShort{50025};
constexpr TextId textPanelTooLong{50026}, textPanelTooShort{50027};
constexpr TextId textBearingPanelTooShort{50028}, textRidgePanelTooShort{50029};
constexpr TextId textAtLeftEnd{50030}, textAtRightEnd{50031};
constexpr TextId textRightOfPin{50032}, textLeftOfPin{50033};

}  // namespace trelvapi
