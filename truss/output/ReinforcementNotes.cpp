// Shop notes about the wood that is added at an end. Inches and radians.
#include <cmath>

#include "NoteKinds.h"
#include "truss/geometry/Angles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/selection/EndWebs.h"

namespace trelvapi {

namespace {

// Values of ReinforcementIndex
constexpr int masonry = 11, masonryNetLength = 12, bearingBlocks = 21;

// A length of 20.25 gives 21, while 21 stays 21.
std::string roundedUp(double inches) {
    return platform::plain(std::ceil(inches));
}

// The length from the bearing pin along the chord to where the first web has passed the reinforcement.
double lengthToPassWeb(const ShopNoteContext& context, End end, int web) {
    // This inch is part of the sum before the caller rounds up, so it can push the printed length
    // to the next whole inch.
    constexpr double clearance = 1;
    const TrussModel& model = context.model;
    const double diameter =
        context.properties.WebMaterialTable[context.tables.Webs[web].MaterialRow].Diameter;
    // The distance square to the chord from the pin to the underside of the reinforcement: with
    // half a chord of 0.875 and a depth of 1.5 it is 2.375.
    const double belowPin =
        context.properties.Series.ChordDepth / 2 + context.properties.ChordReinforcementSections[end].Depth;
    const auto [from, to] = model.MemberNodes[web];
    // The absolute differences make the angle independent of which node the member starts at. The
    // slope of the top chord then turns the angle to level into the angle to the chord.
    const double toChord = std::atan2(std::abs(model.NodeY[to] - model.NodeY[from]),
                                      std::abs(model.NodeX[to] - model.NodeX[from])) +
                           inward(end) * endSlope(context.job.chords, Chord::top, end);
    // The first term is what half the tube's width takes up along the chord, the second the run of
    // the web's axis down through belowPin. A web without a pressed width counts as a line. At
    // 50.1 degrees, a half width of 0.77 and a belowPin of 2.375 give 0.64 + 3.10 + 1 = 4.74. Both
    // terms grow without limit as the web nears the direction of the chord.
    return pressedTubeWidth(diameter).value_or(0) / 2 / std::tan(toChord) + belowPin / std::sin(toChord) +
           clearance;
}

// The note of one reinforced end.
class Reinforcement {
public:
    // Keeps references to the context and to its input, so the object must not outlive them. The
    // first panel is the inner support member in its cut length, with the camber.
    Reinforcement(const ShopNoteContext& context, End end)
        : context(context),
          end(end),
          support(context.input[end]),
          pinToEnd(context.tables.EndPinRecord[Chord::top][end].PinToEndDistance),
          firstPanel(context.memberLengths[context.index.SupportMembers[end].inner]) {}

    // Type 21 is told apart by its number; every other type with added wood is written as an
    // outrigger, so a new type of that sort needs its own branch here.
    std::string note() const {
        if (!support.hasAddedWood()) return onMasonry();
        return support.ReinforcementIndex == bearingBlocks ? withBlocks() : withOutriggers();
    }

private:
    std::string onMasonry() const {
        constexpr double pastPin = 16;
        const int type = support.ReinforcementIndex;
        // Each type but 11 picks the texts of type 12 here, but the number tag below is filled for
        // 11 and 12 only.
        const MasonryPartNumbers& parts = type == masonry ? textPartsOfType11 : textPartsOfType12;
        const std::string part = byWidth(support.PreservativeTreatment ? parts.treated : parts.untreated);
        // A tag that does not apply is filled with an empty text, so that it vanishes from the
        // note. The treated word brings its own leading space, which leaves no gap when it is
        // absent. With the pin at 4.25 the length is 20.25, written as 21.
        return noteText(
            context, textMasonryReinforcement,
            {{"<SERIES>", byWidth(textChordKind)},
             {"<NET>", type == masonryNetLength ? noteText(context, textNetLength) : ""},
             endWord(),
             {"<LEN>", roundedUp(pinToEnd + pastPin)},
             {"<PTE>", inInches(pinToEnd)},
             {"<TREAT>", support.PreservativeTreatment ? " " + noteText(context, textTreated) : ""},
             {"<NUMBER>", type == masonry || type == masonryNetLength ? part : ""}});
    }

    std::string withBlocks() const {
        constexpr double shortOfNextPin = 5;
        // The next pin lies firstPanel + pinToEnd from the chord end. Rounding down keeps the
        // piece at least 5 short of it: 23.83 + 4.25 - 5 = 23.08 gives 23, where rounding up would
        // eat into that distance.
        return noteText(context, textBlockReinforcement,
                        {{"<ID>", noteText(context, textBlockKind)},
                         {"<SERIES>", byWidth(textChordKind)},
                         endWord(),
                         {"<LEN>", platform::plain(std::floor(firstPanel + pinToEnd - shortOfNextPin))},
                         {"<PTE>", inInches(pinToEnd)},
                         {"<NUMBER>", byWidth(textBlockPart)}});
    }

    std::string withOutriggers() const {
        constexpr double capShortOfPin = 9;
        const double length = std::ceil(outriggerLength());
        // Starts from the rounded length, so that the gain fits the piece as it is written in the
        // note. A length of 76, a pin at 40.5, a panel of 23.83, a depth of 3.5 and half a chord
        // of 0.875 give 76 - 40.5 - 23.83 + 5.25 + 0.875 = 17.79, written as 18.
        const double gain = length - pinToEnd - firstPanel +
                            1.5 * context.properties.ChordReinforcementSections[end].Depth +
                            context.properties.Series.ChordDepth / 2;
        // A type that is missing from textOutriggerDepths leaves the depth empty. A wide chord has
        // no gain, so its whole phrase is left out, not just the figure.
        return noteText(
            context, textOutriggerReinforcement,
            {{"<DEPTH>", partText(context, textOutriggerDepths, support.ReinforcementIndex)},
             {"<SERIES>", byWidth(textOutriggerKind)},
             endWord(),
             {"<LEN>", platform::plain(length)},
             {"<CAP>", inInches(pinToEnd - capShortOfPin)},
             {"<GAIN>", isWide() ? "" : noteText(context, textOutriggerGain) + roundedUp(gain) + "\""}});
    }

    // An outrigger runs as far into the span as it overhangs, and at least past the first panel.
    double outriggerLength() const {
        constexpr double pastFirstPanel = 6;
        const double skew = support.SkewAngle, overhang = support.TopChordAdjustment;
        const double slope = endSlope(context.job.chords, Chord::top, end);
        // Dividing by the cosine of the skew and then of the slope turns the support width and
        // overhang into a length along the chord; half the skew cut comes off.
        const double outside = (support.SupportWidth + overhang) / std::cos(skew) / std::cos(slope) -
                               skewCut(context.input, end) / 2;
        // Without skew or slope, a width of 3.5 and an overhang of 36 give 39.5 + max(36, 23.83 +
        // 6) = 75.5. With an overhang of 10 the panel would decide, and the inner part would be
        // 29.83.
        return outside + std::max(overhang / std::cos(std::cos(skew) * slope), firstPanel + pastFirstPanel);
    }

    bool isWide() const { return seriesRules(context.input.Series).hasWideChord; }
    std::string byWidth(const WidthTexts& texts) const {
        return noteText(context, isWide() ? texts.wideChord : texts.standardChord);
    }
    Filling endWord() const { return {"<END>", noteText(context, textReinforcedEndWord[end])}; }

    // Keeps two decimals, unlike the whole inches of roundedUp, because the pin and cap distances
    // are given exactly.
    std::string inInches(double length) const {
        return context.units
            .ConvertLength(platform::plain(length), baseUnit, lengthInches, context.units.DecimalMask(2))
            .text;
    }

    const ShopNoteContext& context;
    const End end;
    const TrussEndInput& support;
    const double pinToEnd;
    const double firstPanel;
};

}  // namespace

void AddReinforcementLengthNotes(const ShopNoteContext& context, ShopNotes& notes) {
    // It is compared with a length already rounded up, so the note appears from 5 on: 4.74 becomes
    // 5 and is noted, 3.76 becomes 4 and is not.
    constexpr double usualLength = 4.75;
    for (End end : bothEnds) {
        const TrussEndInput& support = context.input[end];
        // Only the pair of wide chord and outriggers is left out; a wide chord with another
        // reinforcement still gets the note.
        if (support.ReinforcementIndex == 0 ||
            (seriesRules(context.input.Series).hasWideChord && support.hasOutriggers()))
            continue;
        const std::optional<int> web =
            FirstWebAtEndNode(context.model, context.input, context.index, end, EndWeb::inner);
        // Without an inner web at the end node there is nothing to hold back from, but the other
        // end is still looked at.
        if (!web) continue;
        const double length = std::ceil(lengthToPassWeb(context, end, *web));
        if (length <= usualLength) continue;
        AddShopNote(notes, noteText(context, textHoldReinforcementBack[end],
                                    {{"<LENGTH>", platform::plain(length)}}));
    }
}

// Index 0 means no reinforcement and must be stopped here, as the class would take it for one of
// its types. The object lives just long enough to give its note.
void AddReinforcementNotes(const ShopNoteContext& context, ShopNotes& notes) {
    for (End end : bothEnds) {
        if (context.input[end].ReinforcementIndex != 0)
            AddShopNote(notes, Reinforcement(context, end).note());
    }
}

}  // namespace trelvapi
