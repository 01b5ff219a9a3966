/*
 * Gathers the most used pin, web, chord and bearing of a finished design, sets them beside the
 * ratio that the search kept, and decides whether the truss works. judgeDesign makes the Verdict;
 * the functions that word, report and save the design read it together with the same context, so
 * the run should not change in between. Strength, vibration, load places, layout and messages are
 * kept apart, because a truss may fail by one of them while the others are in order.
 */
#include "Verdict.h"

#include <algorithm>

#include "ControllingCheck.h"
#include "FiledMessages.h"
#include "RunSteps.h"
#include "TextNumbers.h"
#include "floor/VibrationCriterion.h"
#include "platform/Numbers.h"
#include "truss/analysis/SupportReactions.h"
#include "truss/analysis/clsVibration.h"
#include "truss/checks/DesignReactions.h"
#include "truss/costs/PricingValues.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/output/FailureReasons.h"
#include "truss/records/PinNames.h"

namespace trelvapi {
namespace {

constexpr TextId textDoesNotPass{99004}, textUplift{99007};
constexpr ByEnd<TextId> textOfEnd{TextId{50030}, TextId{50031}};

constexpr char notAtWorstPlaces[] = "The truss was not checked with its loads at their worst places.";

constexpr double leastUplift = 1;  // pounds

// `nameOf` words the row that has the largest percentage.
template <class Name>
void raise(PartUse& highest, const Table<double>& percents, Name nameOf) {
    const auto largest = std::ranges::max_element(percents);
    // Only a larger percentage replaces what is held, so the first of equals keeps its name. An
    // empty table changes nothing.
    if (largest == percents.end() || *largest <= highest.percent) return;
    // The offset is added to the table's first index, since nameOf gets the table's own number:
    // offset 2 in a table that starts at 1 is row 3.
    highest = {*largest, nameOf(percents.first() + static_cast<int>(largest - percents.begin()))};
}

// The four checks compete in one PartUse, so the name tells which check controls as well as which
// pin.
PartUse criticalPin(const DesignContext& context) {
    const DesignRun& run = context.run;
    const std::pair<PinCheck, const Table<double>&> checks[] = {
        {PinCheck::combinedLoad, run.use.PinPercent},
        {PinCheck::parallelToGrain, run.use.ParallelGrainPercent},
        {PinCheck::crossGrain, run.use.CrossGrainPercent},
        {PinCheck::bearing, run.use.PinBearingPercent},
    };
    PartUse pin;
    for (const auto& check : checks) {
        raise(pin, check.second, [&](int node) {
            return wordsFor(context, {.part = TrussPart::pin, .number = node, .check = check.first});
        });
    }
    return pin;
}

// The most used part of a chord, among its panels and the pieces beyond the last pins.
PartUse criticalChord(const DesignContext& context) {
    const DesignRun& run = context.run;
    const TextDatabase& texts = context.services.texts;
    PartUse highest;
    raise(highest, run.use.PanelPercent,
          [&](int member) { return wordsFor(context, {.part = TrussPart::panel, .number = member}); });
    for (const Segment segment : allSegments) {
        const auto& piece = run.tables.ChordExtensionResults[chordOf(segment)][endOf(segment)];
        // The results are ratios, hence the factor 100: a moment ratio of 0.8 and a shear ratio of
        // 0.6 give 80. A missing piece counts as 0 and so cannot replace a panel.
        const double percent = piece ? 100 * std::max(piece->MomentRatio, piece->ShearRatio) : 0;
        if (percent <= highest.percent) continue;
        highest = {percent,
                   chordName(texts, chordOf(segment)) + ", " + texts.caption(textOfEnd[endOf(segment)])};
    }
    return highest;
}

// The uplift of an end against the hold of its clip, which the checks of the design leave out. Both pins of
// an end count together.
double upliftPercent(const DesignContext& context, End end) {
    const AnalysedLayout& analysed = context.run.analysed;
    double highest = 0;
    for (int designCase = 1; designCase <= analysed.cases.DesignCaseCount(); ++designCase) {
        // Uplift is a negative reaction, so the sign is turned: a least reaction of -250 is an
        // uplift of 250, while one of 400 gives -400, which the next line passes over.
        const double uplift = -leastReactionInCase(analysed, end, designCase);
        if (uplift < leastUplift) continue;
        // The hold is asked for anew in each case, so the worst percentage need not come from the
        // largest uplift.
        const double hold = AllowableReaction(context.checks(), end, true, designCase, ReactionKind::uplift);
        // An uplift of 250 against a hold of 500 is 50%. Without hold there is nothing to divide
        // by, and the uplift counts as largestPercent.
        highest = std::max(highest, hold > 0 ? 100 * uplift / hold : largestPercent);
    }
    return highest;
}

PartUse criticalBearing(const DesignContext& context) {
    const TextDatabase& texts = context.services.texts;
    PartUse highest;
    raise(highest, context.run.tables.DesignReactionPercent,
          [&](int support) { return DesignReactionLabel(context.run.words, support); });
    for (const End end : bothEnds) {
        const double percent = upliftPercent(context, end);
        if (percent > highest.percent)
            highest = {percent, texts.caption(textUplift) + ", " + texts.caption(textOfEnd[end])};
    }
    return highest;
}

CriticalParts criticalParts(const DesignContext& context) {
    const DesignRun& run = context.run;
    CriticalParts parts{.pin = criticalPin(context),
                        .web = {},
                        .chord = criticalChord(context),
                        .bearing = criticalBearing(context)};
    raise(parts.web, run.use.WebPercent,
          [&](int web) { return wordsFor(context, {.part = TrussPart::web, .number = web}); });
    return parts;
}

// The ratio of the search knows the vibration, but neither the bearings nor the chords' end pieces.
PartUse controllingPart(const DesignContext& context, const CriticalParts& parts) {
    const std::optional<ControllingPart> part = ControllingRatio(context.run);
    const PartUse ofSearch{ControllingPercent(context.run), part ? wordsFor(context, *part) : ""};
    // The first of equals is taken, so the wording of the search is kept when a part has the same
    // percentage.
    return std::ranges::max({ofSearch, parts.pin, parts.web, parts.chord, parts.bearing}, {},
                            &PartUse::percent);
}

// The first message that fails a truss by itself.
std::optional<std::string> standingConstraint(const DesignContext& context, const mirevo::Output& messages) {
    std::optional<std::string> constraint;
    const auto take = [&](int type, const std::string& text) {
        if (type == mirevo::errtype_Constraint && !constraint) constraint = text;
        return constraint.has_value();
    };
    // The filed messages come before the warnings, and those before the cautions; take keeps the
    // first constraint and ignores later ones.
    hasMessage(messages,
               [&](const mirevo::Message& filed) { return take(filed.ErrorType, filed.MessageString); });
    for (const auto* lines : {&context.run.findings.warnings, &context.run.findings.cautions}) {
        for (const MessageText& line : *lines) {
            if (line.kind) take(line.kind->ErrorType, line.words);
        }
    }
    return constraint;
}

// The user may have accepted panels that the drill cannot make in one set-up.
bool canBeBuilt(const DesignContext& context) {
    return !context.run.mesh.obstacle || context.options.RelaxDrillLocked;
}

bool isWithinLimit(const DesignContext& context, const PartUse& use) {
    // A use of 0 does not count as strong, since no check gave a result above it. The limit itself
    // is already too much: at a limit of 100, 99.9 passes and 100 does not.
    return use.percent > 0 && use.percent < context.run.control.DesignCapacityLimit;
}

// What controls a design may be the vibration of its floor, though every part is strong enough.
PartUse mostUsedPart(const DesignContext& context, const Verdict& verdict) {
    // With vibration at 110% and the chord as the most used part at 80%, this gives the chord, so
    // that the truss is still called strong and the vibration is worded as the reason.
    const std::optional<ControllingPart>& found = context.run.control.controlling;
    if (!found || found->part != TrussPart::vibration) return verdict.controlling;
    const CriticalParts& parts = verdict.parts;
    return std::ranges::max({parts.pin, parts.web, parts.chord, parts.bearing}, {}, &PartUse::percent);
}

std::string vibrationReason(const std::optional<FloorVibration>& vibration) {
    if (!vibration) return {};
    if (vibration->CouldNotBeChecked) return cannotCheckVibration;
    const double rating = vibration->Criterion.Rating;
    if (!flooring::failsCriterion(rating)) return {};
    return "The truss is strong enough, but its floor vibrates too much: it is at " +
           flooring::percent(rating) + " of the vibration criterion.";
}

// What fails a truss besides its failure reasons and the messages.
std::string otherReasons(const DesignContext& context, const PartUse& mostUsed) {
    const TextDatabase& texts = context.services.texts;
    // Strength decides which reasons can be given: for a truss that is not strong enough, the
    // percentage and its part take the place of the lines about vibration and load places.
    const bool isStrong = isWithinLimit(context, mostUsed);
    const std::string reasons[] = {
        isStrong ? "" : platform::format(mostUsed.percent, "0.0") + "%: " + mostUsed.name,
        isStrong ? vibrationReason(context.run.TrussVibration) : "",
        isStrong && context.run.analysed.AwaitsArrangements ? notAtWorstPlaces : "",
        context.run.mesh.webAngles.EndWebAngleFlag ? texts.caption(textEndWebAngleFails) : "",
        canBeBuilt(context) ? "" : texts.caption(textLayoutCannotBeBuilt),
    };
    std::string lines;
    // Each reason brings the line break in front of it, so the result can follow directly on the
    // heading or on the numbered failure reasons.
    for (const std::string& reason : reasons) lines += reason.empty() ? "" : lineBreak + reason;
    return lines;
}

}  // namespace

Verdict judgeDesign(const DesignContext& context, const mirevo::Output& messages) {
    Verdict verdict;
    verdict.parts = criticalParts(context);
    // The order matters: controllingPart needs the parts, and mostUsedPart below reads both from
    // the verdict.
    verdict.controlling = controllingPart(context, verdict.parts);
    verdict.withoutChordEnds = std::max(percentWithoutChordEnds(context.run), verdict.parts.bearing.percent);
    // The failure reasons get the use of the parts without the vibration, which otherReasons words
    // by itself.
    const RunVerdict ofRun{.controllingPercent = mostUsedPart(context, verdict).percent,
                           .Quillory = context.form.chkQuillory.Value == 1};
    verdict.failureReasons = DesignFailureReasons(context.layout(), ofRun).text;
    verdict.constraint = standingConstraint(context, messages);
    verdict.hasLayoutFailure = hasLayoutFailure(context.run.mesh);
    // DesignPasses is where judgeVibration leaves its failure, so a floor that vibrates too much
    // fails here even when the percentages are in order.
    verdict.works = isWithinLimit(context, verdict.controlling) && verdict.failureReasons.empty() &&
                    context.run.mesh.model.DesignPasses && !context.run.analysed.AwaitsArrangements &&
                    canBeBuilt(context) && !verdict.constraint;
    return verdict;
}

MessageText whyItFails(const DesignContext& context, const Verdict& verdict) {
    std::string reasons = verdict.failureReasons + otherReasons(context, mostUsedPart(context, verdict));
    // The constraint is worded only when nothing else explains the failure. If there is none
    // either, the heading stands alone.
    if (reasons.empty() && verdict.constraint) reasons = lineBreak + *verdict.constraint;
    return context.services.texts.sGetmessage(textDoesNotPass) + reasons;
}

void reportIfFailing(const DesignContext& context, const Verdict& verdict) {
    if (verdict.works) return;
    context.services.messages.ReportMessage(whyItFails(context, verdict), platform::boxCritical,
                                            {.messageID = textDoesNotPass.number});
}

bool saveDesign(const DesignContext& context, const Verdict& verdict, InputCopy inputCopy) {
    const JobRecords& job = context.job;
    const DesignRun& run = context.run;
    const Pricing pricing{PricingLoad(job.parameters, job.input),
                          static_cast<double>(PricingLength(job.input))};
    // A truss that fails is stored with the general caption, not with the reasons from whyItFails;
    // an empty text goes with one that works.
    const DesignOutcome outcome{
        .failureReasons = verdict.works ? "" : context.services.texts.caption(textDoesNotPass),
        .LoadGroupsChosen = run.loads.groups.LoadGroupsChosen,
        .pricing = pricing};
    return SaveMember(context.services, context.file, job,
                      {run.mesh.model, run.properties, outcome, context.form.lstOverLoaded}, inputCopy);
}

}  // namespace trelvapi
