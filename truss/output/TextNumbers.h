// The texts of this folder.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// Why a design is not valid
constexpr TextId textReasonWebChordAngle{565}, textReasonShortWeb{567}, textReasonWebPairAngle{568};
constexpr TextId textReasonWebOrder{569}, textReasonEndPanel{570}, textReasonOverload{593};
constexpr TextId textReasonNoOutputs{596}, textReasonSpecialEnds{608}, textReasonSpan{609};
constexpr TextId textReasonLeftSupport{5549}, textReasonLeaningWeb{5550};

// Words for the outputs
constexpr FixedTable<TextId, TrussProfile::parallel, TrussProfile::scissors> textProfileName{
    TextId{60023}, TextId{60024}, TextId{60025}, TextId{60026}, TextId{60027}};
// Picked by Chord, so the entries must stand in the order of that enum.
constexpr ByChord<TextId> textBearsOnChord{TextId{60032}, TextId{60033}};
// A skew above zero takes the right text, any other the left one; the degree text stands between
// the figure and the direction.
constexpr TextId textDegreeSkew{60034}, textSkewToTheRight{60035}, textSkewToTheLeft{60036};
constexpr TextId textNoLumberProperties{8005};

// Shop notes: the whole truss
constexpr TextId textHeavyBridgingBesidePins{60117}, textBridgingBesidePins{60118}, textBridgingOnPins{60119};
constexpr TextId textTrussWord{60020}, textDrillRelaxed{61089};
// Picked by End, as are the other ByEnd tables here: swapping two entries would send a note to the
// wrong end.
constexpr ByEnd<TextId> textPaintEnd{TextId{60098}, TextId{60099}};
constexpr TextId textSpecialGradeChord{61125}, textOwnChordStock{61126};

// Pins
constexpr TextId textNoTopChordTension{7512};
constexpr TextId textSpecialTensionAtAllPins{61072}, textTensionAtAllPins{61073};
// The numbers do not follow the names: 61075 is the text for the last pin and lies between the two
// for the first pin.
constexpr TextId textSpecialTensionFromPin{61074}, textTensionFromPin{61076}, textTensionToPin{61075};
constexpr ByChord<TextId> textHeaderPins{TextId{61077}, TextId{61078}};
constexpr ByChord<TextId> textInvertedClipPins{TextId{61079}, TextId{61080}};
constexpr TextId textSmallPins{61081};

// Clips and connectors, by their ids
constexpr TextId textNoClipReaction{7513}, textClipCarriesReaction{61082};
constexpr ByEnd<TextId> textChordLengthsAtBearing{TextId{61127}, TextId{61128}};
constexpr ByEnd<TextId> textChordLengthsByDrawing{TextId{61129}, TextId{61130}};

// One row of a lookup by part number, as partText does it. A part without a row gives an empty
// text, and so no note.
struct PartText {
    int part = 0;
    TextId text;
};

// The rows are sorted by part, but their text numbers are not in that order, so a text number
// cannot be worked out from the position.
constexpr PartText textSpecialClips[] = {
    // clang-format off
    {105, TextId{61136}},
    {106, TextId{61131}},
    {603, TextId{61133}},
    {608, TextId{61132}},
    {609, TextId{61135}},
    {610, TextId{61134}}
    // clang-format on
};
// A connector whose part is not listed here gets no note; listing it is all that is needed to give
// it one.
constexpr PartText textRidgeConnectors[] = {
    // clang-format off
    {10, TextId{61137}},
    {26, TextId{61138}},
    {27, TextId{61139}},
    {36, TextId{61140}},
    {60, TextId{61141}},
    {66, TextId{61142}},
    {67, TextId{61143}},
    {70, TextId{61144}}
    // clang-format on
};

// Reinforcements
struct WidthTexts {
    // The standard chord comes first in each braced pair below, and nothing but this order tells
    // the two apart.
    TextId standardChord, wideChord;
};

struct MasonryPartNumbers {
    // Four texts in a row: for type 12 they are 61109 untreated standard, 61110 untreated wide,
    // 61111 treated standard and 61112 treated wide.
    WidthTexts untreated, treated;
};

// The two ends are not neighbours in numbering, so the right end's text is not the left one's plus
// 1.
constexpr ByEnd<TextId> textHoldReinforcementBack{TextId{61091}, TextId{61093}};
constexpr ByEnd<TextId> textReinforcedEndWord{TextId{61099}, TextId{61100}};
// These captions hold the tags that the class Reinforcement fills. A tag renamed in a caption must
// be renamed there too, or it is printed as it stands.
constexpr TextId textMasonryReinforcement{61094}, textBlockReinforcement{61095},
    textOutriggerReinforcement{61096};
// Here the higher number is the standard chord, as in textOutriggerKind; in textBlockPart and the
// part numbers it is the wide one.
constexpr WidthTexts textChordKind{TextId{61098}, TextId{61097}};
constexpr TextId textTreated{61101}, textNetLength{61108};
constexpr MasonryPartNumbers textPartsOfType11{{TextId{61103}, TextId{61104}},
                                               {TextId{61105}, TextId{61106}}};
constexpr MasonryPartNumbers textPartsOfType12{{TextId{61109}, TextId{61110}},
                                               {TextId{61111}, TextId{61112}}};
constexpr TextId textBlockKind{61113};
constexpr WidthTexts textBlockPart{TextId{61114}, TextId{61115}};
// The key is the ReinforcementIndex itself, so 31 gives the words for 3.5 IN.
constexpr PartText textOutriggerDepths[] = {{31, TextId{61116}}, {32, TextId{61117}}, {33, TextId{61118}}};
constexpr WidthTexts textOutriggerKind{TextId{61120}, TextId{61119}};
// Used for the standard chord only. The rounded figure and the inch mark are appended to it, so
// the caption must end where the figure starts.
constexpr TextId textOutriggerGain{61121};

}  // namespace trelvapi
