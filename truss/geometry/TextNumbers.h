// The texts that this folder uses.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

constexpr TextId textNoBearingLocation{50505};
constexpr TextId textNoWebMaterial{50506};
// Left end first, as in the other tables by end.
constexpr ByEnd<TextId> textNoRoomForVerticalWeb{TextId{34551}, TextId{34552}};

// Clips
constexpr ByEnd<TextId> textEndLabel{TextId{25079}, TextId{25080}};
// The entries follow the order of the segments, not of their numbers. Sorting 1534 and 1533 would
// give two segments each other's text.
constexpr BySegment<TextId> textCutoffTooShort{TextId{1532}, TextId{1534}, TextId{1533}, TextId{1535}};
constexpr TextId textClipNotPossible{1593};
constexpr TextId textSmallestStarterAngleUsed{1594};
constexpr TextId textSupportTooNarrowForTwoPins{1607};
constexpr TextId textPinTooNearChordEnd{1609};
constexpr TextId textBearingPinsTooClose{1611};
constexpr TextId textNoCutoffEquation{50513};
constexpr TextId textNoStarterWebAngle{50514};

// Cantilevers
constexpr BySegment<TextId> textNoCantileverLayout{TextId{41001}, TextId{41002}, TextId{41003},
                                                   TextId{41004}};
// Uses the same segment order as the table above, with each number four higher than its
// counterpart there, so the two tables must be kept in step.
constexpr BySegment<TextId> textNoVerticalWebInCantilever{TextId{41005}, TextId{41006}, TextId{41007},
                                                          TextId{41008}};

}  // namespace trelvapi
