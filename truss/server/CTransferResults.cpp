/*
 * Copies a finished design into the client's member. WriteResults reads the design context, which
 * must already be analysed, and the verdict on it, and fills the first product, that product's
 * output and the member's design spans. Numbers come first, then the messages, then the pricing,
 * and one result goes back into the run itself. writeChordGrades stands apart from that path: it
 * adds a single message and moves it ahead of those already filed.
 */
#include "CTransferResults.h"

#include <algorithm>

#include "CaseResults.h"
#include "platform/Numbers.h"
#include "truss/checks/PanelChecks.h"
#include "truss/costs/PricingValues.h"
#include "truss/design/FiledMessages.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/output/ChordPieces.h"
#include "truss/properties/Hardware.h"
#include "truss/properties/SeriesLists.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

void writeCriticalChecks(const Verdict& verdict, mirevo::Output& output) {
    const std::pair<mirevo::CriticalCheckType, const PartUse&> kinds[] = {
        {mirevo::ChkPin, verdict.parts.pin},
        {mirevo::ChkWeb, verdict.parts.web},
        {mirevo::ChkChord, verdict.parts.chord},
        {mirevo::ChkBrgControl, verdict.parts.bearing},
    };
    for (const auto& [type, part] : kinds) {
        mirevo::CriticalDesignCheck& check = *output.AddCriticalCheck();
        check.CheckType = type;
        // Percentages leave as ratios throughout: a web used to 85 percent is sent as 0.85.
        check.Ratio = static_cast<float>(part.percent / 100);
        check.Note = part.name;
    }
    output.CriticalComponentPercent = verdict.controlling.percent / 100;
    output.CriticalComponentName = verdict.controlling.name;
    output.BearingClipCapacity(verdict.parts.bearing.percent / 100);
}

void writeUnbracedLengths(const DesignContext& context, mirevo::Output& output) {
    // The interior length has slot 3 of the client's array, beside the slots that go by the
    // numbers of the ends.
    constexpr int betweenTheEnds = 3;
    const UnbracedLengths& lengths = context.run.tables.MaximumUnbracedLength;
    for (const End end : bothEnds) output.MaximumUnbracedLength[numberOf(end)] = lengths.AtSupport[end];
    output.MaximumUnbracedLength[betweenTheEnds] = lengths.Interior;
    // The capacity limit is a percentage too, so 100 is passed on as 1. Where no spacing is found,
    // the client gets 0.
    const double limit = context.run.control.DesignCapacityLimit / 100;
    output.BottomChordBraceSpacing =
        bottomBraceSpacing(context.checks(), context.run.tables, limit).value_or(0);
}

void writeClip(const DesignContext& context, End end, mirevo::Product& product) {
    const TrussInput& input = context.job.input;
    const BearingClipList clips =
        clipsOfEnd(context.services, context.PropertyDB, context.job.project, input, end);
    // The clip chosen for the end must be among those listed for that same end, since value()
    // throws on an empty result.
    const BearingClipRow clip = FindClip(clips, input[end].ClipIDIndex).value();
    product.SetBearingDesc(clip.Description, numberOf(end));
    product.SetBearingWidth(clip.Width, numberOf(end));
    product.SetBearingHeight(clip.Height, numberOf(end));
}

// The length of an overhang from the bearing pin to the tip.
double overhangSpan(const TrussInput& input, const ChordGeometry& chords, End end) {
    const Segment top = EndChordToCode(Chord::top, end), bottom = EndChordToCode(Chord::bottom, end);
    // The cutoff length runs along the sloping chord, and the cosine brings it to the horizontal:
    // 50 at a cosine of 0.8 gives 40. For other ends the chord that reaches farther counts.
    if (isChordOverhang(input[end])) return chords.ChordCutoffLength[top] * chords.ChordSlopeCos[top];
    return std::max(chords.CantileverChordExtension[top], chords.CantileverChordExtension[bottom]);
}

void writeDesignSpans(const JobRecords& job, mirevo::Member& member) {
    member.LeftOverhangDesignSpan = overhangSpan(job.input, job.chords, End::left);
    member.MainDesignSpan = job.chords.DesignSpan;
    member.RightOverhangDesignSpan = overhangSpan(job.input, job.chords, End::right);
}

// Lines go by their words, not by their text's number: one text may serve both ends, or several pins.
void writeLines(const std::vector<MessageText>& lines, mirevo::Output& output) {
    for (const MessageText& text : lines) {
        // A text without a kind is still filed, with the defaults of TextKind.
        const TextKind kind = text.kind.value_or(TextKind());
        const mirevo::Message line{.MessageID = kind.MessageID,
                                   .MessageSourceID = kind.MessageID,
                                   .MessageString = text.words,
                                   .MessageLocationOnOutput = kind.Location,
                                   .ErrorType = kind.ErrorType,
                                   .Ignore = kind.Ignore};
        // The search covers the messages filed during the design as well as those added here.
        // Equal words with a different Ignore flag count as another message, so both are kept.
        const auto repeats = [&](const mirevo::Message& filed) {
            return filed.MessageString == line.MessageString && filed.Ignore == line.Ignore;
        };
        if (!hasMessage(output, repeats)) *output.AddMessage() = line;
    }
}

// Packs a rating and its note into one string, with a bar between them. The note comes last, so a
// reader that splits at the first bar gets it whole even if it contains a bar. The message is
// marked Ignore.
void writeCarrier(mirevo::KnownMessage carrier, const flooring::FloorResult& result, mirevo::Output& output) {
    *output.AddMessage() = {.MessageID = carrier,
                            .MessageString = platform::plain(result.Rating) + "|" + result.Note,
                            .ErrorType = mirevo::errtype_AdditionalInfo,
                            .Ignore = true};
}

// The index is the load at a duration factor of 1.
void writePricing(const JobRecords& job, mirevo::Output& output) {
    const float duration = job.durations.LoadDurationFactorValue(job.project.DesignMethodologyID,
                                                                 job.parameters.MemberApplication, false);
    output.PricingLoad = platform::toInt32(PricingLoad(job.parameters, job.input));
    // Divides the whole number just stored, not the load before its conversion, so the two fields
    // agree: a load of 460 at a factor of 1.15 gives an index of 400.
    output.PricingIndex = platform::toInt32(output.PricingLoad / static_cast<double>(duration));
}

}  // namespace

// Checks and design cases are added to the output rather than replaced, so a second call on the
// same output would list them twice.
void WriteResults(const DesignContext& context, const Verdict& verdict, mirevo::Member& member) {
    DesignRun& run = context.run;
    mirevo::Product& product = *member.Products(1);
    mirevo::Output& output = *product.Output();

    writeDesignCases(context, output);
    writeCriticalChecks(verdict, output);
    writeUnbracedLengths(context, output);
    // Without this setting the field keeps the value it came with.
    if (member.Settings()->DoAlternateDeflectionCheck)
        output.AlternateDeflection_MainSpan = alternateDeflection(context);
    for (const End end : bothEnds) writeClip(context, end, product);
    writeDesignSpans(context.job, member);

    // Warnings go before cautions, and the order matters: where both have the same words and
    // Ignore flag, the warning is filed with its kind and the caution is dropped.
    writeLines(run.findings.warnings, output);
    writeLines(run.findings.cautions, output);
    // A run without a vibration result files neither carrier.
    if (run.TrussVibration) {
        writeCarrier(mirevo::vibrationCarrier, run.TrussVibration->Criterion, output);
        writeCarrier(mirevo::performanceCarrier, run.TrussVibration->Performance, output);
    }
    // Kept in the run and not in the output; it is taken from the model as designed.
    run.ChordLengths = CostChords(run.mesh.model, context.job.input);
    writePricing(context.job, output);
}

void writeChordGrades(const DesignContext& context, mirevo::Output& output) {
    const auto gradeOf = [&](Chord chord) {
        // DataMain is a row of the run's material table, so the run must have read its properties
        // before this is called.
        const int row = context.job.design.Materials.Chords[chord].DataMain;
        return ChordLabel(context.services.texts,
                          context.run.properties.ChordMaterialTable[row].ChordMaterialID);
    };
    *output.AddMessage() = {
        .MessageString = "@LoadTables:" + gradeOf(Chord::top) + ", " + gradeOf(Chord::bottom),
        .MessageLocationOnOutput = mirevo::MO_DesignControls,
        .ErrorType = mirevo::errtype_AdditionalInfo};
    // The new message is last and moves up one place at a time, which keeps the order of the
    // others: A, B, C and the new G become G, A, B, C. The contents are swapped, so a pointer
    // taken earlier to one of these messages will show another one's text.
    for (int index = output.Messages_Count(); index > 1; --index)
        std::swap(*output.GetMessageByIndex(index), *output.GetMessageByIndex(index - 1));
}

}  // namespace trelvapi
