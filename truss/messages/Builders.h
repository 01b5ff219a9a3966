// The builders of the messages, by the file that holds them. None changes the design.
#pragma once
#include "MessageLines.h"

namespace trelvapi {

// InputMessages.cpp
MessageLines oldDesignMessage(const MessageContext& context);
// The builders get a const context and answer their lines by value, so showing and ordering them
// is left to the caller.
MessageLines bTopBearingCantileverCaution(const MessageContext& context);
MessageLines bCantileverEndCaution(const MessageContext& context);
// The caller picks the end, so a truss is covered only after one call for each end.
MessageLines bCantileverLengthCaution(const MessageContext& context, End end);
MessageLines bCamberSettingCaution(const MessageContext& context);
MessageLines bWetUseCaution(const MessageContext& context);
MessageLines bWoodReductionCaution(const MessageContext& context);
MessageLines bSkewedEndCautions(const MessageContext& context);
MessageLines bChordSlopeCaution(const MessageContext& context);

// LoadMessages.cpp
MessageLines bLoadTypeCautions(const MessageContext& context);
MessageLines bLoadListCautions(const MessageContext& context);
MessageLines extraLoadCheckCaution(const MessageContext& context);
MessageLines bConcentratedLoadMessage(const MessageContext& context);
MessageLines bDeckWidthWarning(const MessageContext& context);

// ChordMessages.cpp
MessageLines bLightTrussWarning(const MessageContext& context);
MessageLines bRidgeConnectionCaution(const MessageContext& context);
MessageLines bChordPanelRatioCaution(const MessageContext& context);
MessageLines bBottomChordForceCaution(const MessageContext& context);
MessageLines bBridgingPinCaution(const MessageContext& context);
MessageLines bSeries10ChordMaterialCaution(const MessageContext& context);
// This one also needs a call for each end, while the other chord builders take the truss as a
// whole.
MessageLines bEndChordMaterialCaution(const MessageContext& context, End end);

// ChordEndMessages.cpp
MessageLines bCutoffLengthWarning(const MessageContext& context, Segment segment);
// A segment is one end of one chord. The answer is empty where the chord has no extension results;
// otherwise shear and bending are each judged against the limit, and those that exceed it share a
// single line with their percentages.
MessageLines bChordExtensionWarning(const MessageContext& context, Segment segment);
// Judges how far the same extension deflects, apart from its strength, so a segment can get this
// line as well as the warning above. It answers nothing for a top chord overhang.
MessageLines bChordExtensionCaution(const MessageContext& context, Segment segment);
// Takes no segment because it asks both ends itself. It depends on the kind of end alone and not
// on a ratio, so it speaks even when the overhang is strong enough.
MessageLines bChordOverhangCaution(const MessageContext& context);

// DeflectionMessages.cpp
MessageLines bDeflectionCautions(const MessageContext& context);
// Needs a call for each end, unlike the other deflection builders.
MessageLines bEndDropCaution(const MessageContext& context, End end);
MessageLines bScissorsSupportMovementCaution(const MessageContext& context);
MessageLines bCamberCaution(const MessageContext& context);
MessageLines bScissorsCamberWarning(const MessageContext& context);
MessageLines bCamberLengthDifferenceWarning(const MessageContext& context);

// SupportMessages.cpp
MessageLines bSupportReactionWarning(const MessageContext& context);
MessageLines bUpliftWarning(const MessageContext& context);
MessageLines bReinforcedEndWarnings(const MessageContext& context);
MessageLines bReinforcedEndCautions(const MessageContext& context);
MessageLines bWetUseReinforcementWarning(const MessageContext& context);
MessageLines bSlopedClipCautions(const MessageContext& context);
// Takes the whole truss, so the caller has no end to pass, as with the other support builders.
MessageLines flushClipMessage(const MessageContext& context);
MessageLines doubleClipCaution(const MessageContext& context);
MessageLines bCode4ClipCaution(const MessageContext& context);
MessageLines bDetailEndWarning(const MessageContext& context);

// SupportWebMessages.cpp
MessageLines bStarterWebWarnings(const MessageContext& context);
MessageLines bDoublePinWebWarnings(const MessageContext& context);
MessageLines bVerticalWebEndWarning(const MessageContext& context);
MessageLines bEndWebDetailWarnings(const MessageContext& context);

// WebMessages.cpp
MessageLines bWebAngleMessages(const MessageContext& context);
MessageLines bWebSlopeAndLengthMessages(const MessageContext& context);
MessageLines bWebMaterialWarning(const MessageContext& context);
MessageLines bWebPairingWarning(const MessageContext& context);

// LayoutMessages.cpp
MessageLines bPanelCountWarning(const MessageContext& context);
MessageLines bDesignSpanWarning(const MessageContext& context);
MessageLines bSpliceNearRidgeWarning(const MessageContext& context);
MessageLines bLeftBearingSpanWarning(const MessageContext& context);
MessageLines bTopChordEndMismatchWarning(const MessageContext& context);
MessageLines bRidgeGeometryWarnings(const MessageContext& context);
MessageLines bAsymmetricLayoutCaution(const MessageContext& context);

}  // namespace trelvapi
