// Shop notes about the bearing clips.
#include <map>

#include "ChordPieces.h"
#include "NoteKinds.h"
#include "truss/properties/DataRow.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

Filling trussEnd(End end) {
    return {"<TRUSSEND>", end == End::left ? "LEFT" : "RIGHT"};
}

// The reactions for the note in pounds at normal load duration, by clip. There are none, which is reported,
// when one of them has no equation.
std::map<int, double> reactionsForNote(const ShopNoteContext& context) {
    constexpr double shareOfShortestCutoff = 0.8;
    // The rules go by the series itself, the query by the series under which its clips are listed.
    const int series = context.input.Series, listed = dataSeries(series, &SharedData::clips);
    std::map<int, double> allowed;
    for (int clip : seriesRules(series).clipsWithReactionNote) {
        // A 0 names no clip. Were it looked up and not found, the notes for the other clips would
        // be lost with it.
        if (clip == 0) continue;
        const QueryParameters keys{
            {"Enter Series ID", listed},
            {"Enter Bearing Clip ID", clip},
            {"Enter Design Methodology", numberOf(context.job.project.DesignMethodologyID)}};
        const DataRow row(context.PropertyDB, "qryAllowableReactionCutoffEquation", keys);
        // The first clip without a row ends the loop, so the user gets one message, and what was
        // gathered before is dropped too.
        if (!row.any()) {
            context.services.messages.ReportMessage(context.services.texts.sGetmessage(textNoClipReaction),
                                                    platform::boxOK);
            return {};
        }
        // An equation value of 5000 allows 4000 here.
        allowed[clip] = shareOfShortestCutoff * row.number("ADUREQ");
    }
    return allowed;
}

// Whether the supports at this end stay within the allowed reaction in the design cases. Where the
// end has two pins, each support is held against the full value; their reactions are not added up.
bool carriesReaction(const ShopNoteContext& context, End end, double allowed) {
    const int first = firstSupport(context.model, end);
    const int last = first + (context.model.SupportNodes[end].secondPin ? 1 : 0);
    for (int support = first; support <= last; ++support) {
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
            const double reaction = context.cases.DesignReactions[designCase][support].vertical;
            // The limit is for normal duration and is raised by the factor of the case: 4000 at a
            // factor of 1.15 lets 4600 pass. A reaction equal to the limit passes.
            if (reaction > allowed * context.cases.uncappedDurationFactor(designCase)) return false;
        }
    }
    return true;
}

// Adds up the members from one to the other, both included; step is 1 or -1. If the first already
// lies past the last, the length is 0.
double lengthOfMembers(const ShopNoteContext& context, int from, int to, int step) {
    double length = 0;
    // Multiplying by step lets one comparison serve both directions: from 5 to 3 by -1 it compares
    // -5, -4 and -3 with -3, and stops at -2.
    for (int member = from; member * step <= to * step; member += step)
        length += context.memberLengths[member];
    return length;
}

// What a flush clip takes of the top chord's members.
double lengthInFlushClip(const ShopNoteContext& context, End end) {
    if (!bIsClipEndConfiguration(context.input, end)) return 0;
    // The end member is taken off whole because lengthsBesideBearing has counted it: with a flush
    // clip farthestMember goes as far as that one.
    return context.input.ClipDesignRecords[end].SupportPinToChordEnd +
           context.memberLengths[EndMember(context.model, Chord::top, end)] +
           ChordEndOffset(context.input, context.properties.Series, end);
}

// The farthest member that is measured toward an end. The top chord is measured to its end, but toward a left
// end that rests on it only to the bearing pin.
int farthestMember(const ShopNoteContext& context, End toward) {
    const TrussModel& model = context.model;
    if (toward == End::right || !context.input.LeftEnd.IsTopChordBearing ||
        bIsClipEndConfiguration(context.input, toward)) {
        return EndMember(model, Chord::top, toward);
    }
    // The member that starts at the bearing pin is the last one counted on the way left, so one
    // must start there.
    return model.NodeChordMembers[model.SupportNodes[End::left].pin].starting.value();
}

// The top chord to the left and to the right of the bearing at one end, in inches.
ByEnd<double> lengthsBesideBearing(const ShopNoteContext& context, End end) {
    const TrussModel& model = context.model;
    const int atSupport = context.index.SupportMembers[end].inner;
    // With two pins the member between them belongs to neither side. At a left end whose inner
    // member is 27, the outer part starts at 25 then, and at 26 with a single pin.
    const int beyondSupport = atSupport - inward(end) * (model.SupportNodes[end].secondPin ? 2 : 1);
    ByEnd<double> lengths;
    lengths[end] = lengthOfMembers(context, beyondSupport, EndMember(model, Chord::top, end), -inward(end));
    // Runs from the bearing across the span, less what a flush clip at the far end takes.
    lengths[other(end)] =
        lengthOfMembers(context, atSupport, farthestMember(context, other(end)), inward(end)) -
        lengthInFlushClip(context, other(end));
    return lengths;
}

std::string inFeet(double inches) {
    // 126 inches become 10.500'.
    return platform::format(inches / inchesPerFoot, "#0.000") + "'";
}

}  // namespace

// Clips that the series does not list for this note are passed over. The allowed reactions are
// fetched before the ends are looked at, so a missing equation is reported even if neither end has
// that clip.
void AddClipReactionNotes(const ShopNoteContext& context, ShopNotes& notes) {
    const std::map<int, double> allowed = reactionsForNote(context);
    for (End end : bothEnds) {
        const auto clip = allowed.find(context.input.BearingClipRecords[end].ClipID);
        if (clip == allowed.end() || !carriesReaction(context, end, clip->second)) continue;
        AddShopNote(notes, noteText(context, textClipCarriesReaction, {trussEnd(end)}));
    }
}

void AddEndLengthNotes(const ShopNoteContext& context, ShopNotes& notes) {
    if (!hasLowTwinChords(context.input.Series)) return;
    for (End end : bothEnds) {
        const BearingClipRecord& clip = context.input.BearingClipRecords[end];
        if (!context.input[end].IsTopChordBearing || clip.Style != ClipStyle::rotated) continue;
        // For these two clips the text is complete without lengths, so none are worked out.
        if (clip.ClipID == 606 || clip.ClipID == 607) {
            AddShopNote(notes, noteText(context, textChordLengthsByDrawing[end]));
            continue;
        }
        const ByEnd<double> lengths = lengthsBesideBearing(context, end);
        // The lengths are keyed by the side of the bearing, not by the end of the truss: at a
        // right end the part across the span is the left one.
        AddShopNote(notes, noteText(context, textChordLengthsAtBearing[end],
                                    {{"<Left>", inFeet(lengths[End::left])},
                                     {"<Right>", inFeet(lengths[End::right])}}));
    }
}

void AddBearingClipNotes(const ShopNoteContext& context, ShopNotes& notes) {
    constexpr int clipOfPlainChords = 105;
    for (End end : bothEnds) {
        const int clip = context.input.BearingClipRecords[end].ClipID;
        // In a series without a plain chord this clip gets no note, even if there is a text for
        // it.
        if (clip == clipOfPlainChords && !hasPlainChord(context.input.Series)) continue;
        // A clip without a text gives an empty one, which AddShopNote drops.
        AddShopNote(notes, partText(context, textSpecialClips, clip, {trussEnd(end)}));
    }
}

}  // namespace trelvapi
