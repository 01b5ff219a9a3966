/*
 * Turns the client's bearing, support and overhang data into the engine's record of each truss
 * end. transferEnds goes through both ends: it fills in the bearing chord and the support, lets
 * cutAtSupport or makeCantilever set the chord cutoffs, and has chooseClip pick a clip last. The
 * order matters, as both cutoff helpers read IsTopChordBearing from the record, and the clip
 * search is given the whole input. The pair of bearing chords depends on both ends and is derived
 * after the loop. All results go into engine.records.input.
 */
#include "EndTransfer.h"

#include <algorithm>

#include "MemberLengths.h"
#include "Refusal.h"
#include "TextNumbers.h"
#include "truss/properties/Hardware.h"

namespace trelvapi {
namespace {

// Inches
constexpr double cutoffOnSupport = -0.25;                     // from its outside face
constexpr double cutoffBeforeSupport = -0.75;                 // of a bottom chord, from the inside face
constexpr double shortestEndPiece = 4, longestEndPiece = 14;  // of a cantilever's chords
constexpr double longestFreeTopPiece = 24;                    // where no web reaches the tip
constexpr double longestFreeBottomPiece = 48;                 // which holds nothing but its ceiling

// The codes of the list of support materials.
enum SupportKind : int { wall = 1, masonry = 2, woodBeam = 3, steel = 4 };

// Materials that no case names count as a wall, so a new code for a beam or a hanger needs a case
// here, or IsSupportSteel stays false for it.
SupportKind supportKindOf(int material) {
    using namespace mirevo;
    switch (material) {
        case PlateOnSteelBeam:
        case SteelBeamWithWeldedHanger:
        case ThreadedRod:
        case SteelColumn:
        case SteelSupport:
            return steel;
        case VekIBeam:
        case LVLBeam:
        case GlulamOrSolidSawnLumberBeam:
        case WoodColumn:
        case PSLBeam:
        case LSLBeam:
            return woodBeam;
        case VerticalLedgerOnMasonryWall:
        case PlateOnMasonryWall:
        case MasonryWallWithEmbeddedHanger:
        case PocketInMasonryWall:
        case ConcreteFloor:
            return masonry;
        default:
            return wall;
    }
}

// The names give the left end first: a left end on its top chord with a right end on its bottom
// chord is topBottom.
BearingChords bearingChordsOf(const TrussInput& input) {
    const bool rightOnTop = input.RightEnd.IsTopChordBearing;
    if (input.LeftEnd.IsTopChordBearing) return rightOnTop ? BearingChords::topTop : BearingChords::topBottom;
    return rightOnTop ? BearingChords::bottomTop : BearingChords::bottomBottom;
}

// Only the top cutoff differs between the callers. Where the end bears on its top chord, the
// bottom chord stops 0.75 inch before the support and is flagged as minimum; otherwise it runs
// over the support to 0.25 inch from the outside face.
void cutAtSupport(double topCutoff, TrussEndInput& end) {
    end.TopChordAdjustment = topCutoff;
    end.BtmChordAdjustment = end.IsTopChordBearing ? cutoffBeforeSupport : cutoffOnSupport;
    end.IsBtmChordMinimum = end.IsTopChordBearing;
}

// A cantilever hangs on two pins where it bears on the top chord.
void makeCantilever(double cutoff, OverhangKind kind, TrussEndInput& end) {
    end.EndConfiguration = SupportGroup::cantilever;
    end.DoublePinFlag = end.IsTopChordBearing;
    end.TopChordAdjustment = end.BtmChordAdjustment = cutoff;
    // Half the cutoff keeps the least piece shorter than a short overhang: a cutoff of 6 allows 3,
    // while one of 10 would give 5 and is held at 4.
    end.TopMinimumCutoff = end.BtmMinimumCutoff = std::min(shortestEndPiece, cutoff / 2);
    const bool isFree = kind == OverhangKind::longEndPieces;
    end.TopMaximumCutoff = isFree ? longestFreeTopPiece : longestEndPiece;
    end.BtmMaximumCutoff = isFree ? longestFreeBottomPiece : longestEndPiece;
}

ClipStyle styleOf(int clipType) {
    switch (clipType) {
        case mirevo::CL_ZClip:
            return ClipStyle::rotated;
        case mirevo::CL_PClip:
            return ClipStyle::centredPin;
        case mirevo::CL_TClip:
            return ClipStyle::pedestal;
        default:
            return ClipStyle::notSet;
    }
}

// Chooses the first clip of the style that is asked for, else the default of the series.
void chooseClip(int clipType, End end, Engine& engine) {
    Services& services = engine.services;
    TrussInput& input = engine.records.input;
    const BearingClipList clips = clipsOfEnd(services, engine.PropertyDB, engine.records.project, input, end);
    if (clips.empty()) {
        fileText(services, textNoClipSuits, {.Series = input.SeriesText, .end = end});
        stop(services);
    }
    const auto asked = std::ranges::find(clips, styleOf(clipType), &BearingClipRow::Style);
    // A clip type without a style of its own searches for notSet. The fallback needs a list with
    // entries, which is why an empty one is dealt with first.
    const BearingClipRow& clip = asked != clips.end() ? *asked : clips[1];
    input[end].ClipIDIndex = clip.DIndex;
    input[end].BearingClipID = clip.TextDBID;
    input[end].BearingClipName = services.texts.caption(TextId{clip.TextDBID});
    takeClip(clip, end, input);
}

}  // namespace

void transferEnds(const mirevo::Member& member, const mirevo::Product& product,
                  const ByEnd<OverhangKind>& overhangs, Engine& engine) {
    const MemberLengths lengths(member, product);
    TrussInput& input = engine.records.input;
    for (const End which : bothEnds) {
        const int side = numberOf(which);
        TrussEndInput& end = input[which];
        end.IsTopChordBearing = member.BearingLocation[side] == mirevo::QW_Top;
        end.OffsetLocationIndex = lengths.referenceFace(which);
        end.OffsetDistance = member.SpanReferenceOffset[side];
        end.SupportMaterialIndex = supportKindOf(member.SupportMaterial[side]);
        end.IsSupportSteel = end.SupportMaterialIndex == steel;
        end.SupportWidth = widthInForce(member, product, which);
        end.UsersSupportSize = engine.units.lengthText(end.SupportWidth);
        end.PreservativeTreatment = product.Treatment != mirevo::Untreated;
        // Without an overhang the requested kind has no effect. With topChordAlone the top chord
        // gets the overhang's cutoff, while the bottom chord is still cut at the support.
        if (overhangOf(member, which) == 0) {
            cutAtSupport(cutoffOnSupport, end);
        } else if (overhangs[which] == OverhangKind::topChordAlone) {
            cutAtSupport(lengths.cutoff(which), end);
        } else {
            makeCantilever(lengths.cutoff(which), overhangs[which], end);
        }
        chooseClip(which == End::left ? member.LeftBearingClip : member.RightBearingClip, which, engine);
    }
    // Reads IsTopChordBearing of both ends, so it has to wait until the loop is done.
    input.BearingLocation = bearingChordsOf(input);
}

}  // namespace trelvapi
