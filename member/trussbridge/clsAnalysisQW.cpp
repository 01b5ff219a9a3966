/*
 * Collects the input of one truss, has a cQW_Input design it, and answers questions about
 * messages, reactions and deflections from what the engine returned. DoAnalysis comes after the
 * input and before the questions; it also saves the slope cosine by which the reactions are
 * multiplied. Until Complete() is true, reactions and deflections come out as 0, while notes and
 * ratings need only a bridge, so a refused truss can still explain itself. EnteredReaction differs
 * from the rest: it is worked out here on a plain beam that asBeam builds from the entered loads.
 */
#include "clsAnalysisQW.h"

#include <algorithm>
#include <cmath>

#include "member/analysis/EnteredReaction.h"
#include "member/products/clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::Error;

// The message number is tested before the error type, so a clip message that is also a constraint
// sets the clip bit alone. A result of 0 adds nothing to the caller's bits.
std::int32_t statusOf(const mirevo::Message& message) {
    if (message.MessageID == mirevo::noBearingClipMessage) return clipOverloaded;
    if (message.MessageID == mirevo::specialHardwareMessage) return specialHardware;
    const bool isRefusal =
        message.MessageID == mirevo::inputRefusedMessage || message.ErrorType == mirevo::errtype_Constraint;
    return isRefusal ? geometricConstraint : 0;
}

double forItsDuration(const GoverningReaction& reaction) {
    return reaction.Value / reaction.LoadDuration;
}

}  // namespace

mirevo::DeflectionLocation locationOf(MemberKind kind) {
    return kind == leftOverhang    ? mirevo::Loc_LeftCant
           : kind == rightOverhang ? mirevo::Loc_RighCant
                                   : mirevo::Loc_MainSpan;
}

// ---- The input and the run

void clsAnalysisQW::AppendLoad(const AnalysisLoad& load) {
    // Only the kept copy is rounded; the caller's load stays as it was.
    AnalysisLoad& kept = loads.emplace_back(load);
    kept.StartLocation = platform::roundEven(load.StartLocation, 4);
    kept.EndLocation = platform::roundEven(load.EndLocation, 4);
}

// Hands over input through the public calls, but no results: the new analysis needs a run of its
// own before it can report. All candidates go along, though a run designs just the first.
void clsAnalysisQW::Clone(IAnalysis& newAnalysis, int) const {
    for (const AnalysisMember& member : beam.Members) newAnalysis.AppendMember(member.Length, member.Kind);
    for (const AnalysisLoad& load : loads) newAnalysis.AppendLoad(load);
    newAnalysis.ApplicationLoads(application);
    newAnalysis.LoadDurationDL(loadDurationDL);
    for (const OpenWebCandidate& candidate : candidates) newAnalysis.LoadObjectQW(candidate);
}

// A length of 0 doubles as the sign that the truss has no such overhang; asBeam and
// MaximumDeflectionRatio test for it.
float clsAnalysisQW::lengthOf(MemberKind kind) const {
    const auto found = std::ranges::find(beam.Members, kind, &AnalysisMember::Kind);
    return found == beam.Members.end() ? 0 : found->Length;
}

void clsAnalysisQW::DoAnalysis(const AnalysisRun& run) {
    constexpr const char* source = "IAnalysis.DoAnalysis";
    // Dropped before the checks, so that Complete() is false after any failure below.
    bridge.reset();
    if (supportCount() != 2)
        throw Error(platform::errInvalidArgument, "An open-web truss must have one span.", source);
    if (candidates.empty()) throw Error(platform::errInvalidArgument, "There is no truss to design.", source);

    // Held in a local until the run has succeeded. If Run throws, bridge stays empty and no
    // half-made answer can be read.
    auto call = std::make_unique<cQW_Input>();
    status = call->Run(server.get(), {.LeftOverhang = lengthOf(leftOverhang),
                                      .Span = lengthOf(spanMember),
                                      .RightOverhang = lengthOf(rightOverhang),
                                      .Application = application,
                                      .Loads = loads,
                                      .Candidate = candidates.front(),
                                      .DesignMethod = designMethod,
                                      .Run = run});
    // A slope of 5 on a base of 12 gives 12/13, about 0.923, so a vertical reaction of 1000 is
    // reported as 923.
    slopeCosine = std::cos(std::atan(run.RoofSlope / run.BaseUnits));
    clearSpan = run.ClearSpan;
    bridge = std::move(call);
}

// ---- Messages

std::int32_t clsAnalysisQW::DesignNotesStatus() const {
    if (!bridge) return 0;
    std::int32_t bits = Complete() ? 0 : designUnfinished;
    // Read for an unfinished truss too. A clip message below may set the same bit again, which the
    // OR leaves unchanged.
    if (bridge->product().Output()->BearingClipCapacity() >= passLimit) bits |= clipOverloaded;
    for (const mirevo::Message& message : bridge->listedMessages()) bits |= statusOf(message);
    return bits;
}

clsAnalysisQW::FloorResult clsAnalysisQW::carried(mirevo::KnownMessage carrier) const {
    const std::optional<std::string> text = bridge ? bridge->carriedText(carrier) : std::nullopt;
    if (!text) return {};
    // The text is a number, a bar and a note: "45|Good" gives 45 and "Good". Without a bar, find
    // returns npos, which is cut to the size, so the whole text is read as the number. The second
    // min keeps substr from starting past the end, where it would throw, and the note is empty.
    const std::size_t bar = std::min(text->find('|'), text->size());
    return {platform::leadingNumber(text->substr(0, bar)), text->substr(std::min(bar + 1, text->size()))};
}

// ---- Reactions

// The reactions of every design case, behind one of 0.
std::vector<GoverningReaction> clsAnalysisQW::reactionsAt(int support, AnalysisLoadType loadType) const {
    // The row of 0 keeps the list from being empty, so that max has something to return, and holds
    // the maximum at 0 when the reactions are all negative. Its duration of 1 keeps the division
    // in forItsDuration defined.
    std::vector<GoverningReaction> all = {{0, 1}};
    if (!Complete() || support < 1 || support > supportCount()) return all;
    for (const CaseReactions& each : bridge->reactions())
        all.push_back(
            {(loadType == liveLoad ? each.Live : each.Total)[support] * slopeCosine, each.LoadDuration});
    return all;
}

// The dead load counts as it was entered: it may lift, and other cases may hold only a part of it.
GoverningReaction clsAnalysisQW::deadReaction(int support) const {
    if (!Complete() || support < 1 || support > supportCount()) return {0, 1};
    // Complete() implies a first row, since makesSense refuses a designed truss without reactions.
    const CaseReactions first = bridge->reactions().front();
    return {(first.Total[support] - first.Live[support]) * slopeCosine, first.LoadDuration};
}

GoverningReaction clsAnalysisQW::MaxVerticalReaction(int support, AnalysisLoadType loadType, float, float,
                                                     bool critical, bool) {
    if (loadType == deadLoad) return deadReaction(support);
    const std::vector<GoverningReaction> all = reactionsAt(support, loadType);
    // Critical compares by value over duration but returns the value undivided. Of 1150 at 1.15
    // and 1100 at 1.0, critical picks 1100, as the other counts as 1000; otherwise 1150 is picked.
    return critical ? std::ranges::max(all, {}, forItsDuration)
                    : std::ranges::max(all, {}, &GoverningReaction::Value);
}

GoverningReaction clsAnalysisQW::NetUplift(int support, AnalysisLoadType, float, float, bool, bool) {
    if (!Complete() || support < 1 || support > supportCount()) return {0, 1};
    const GoverningReaction uplift = bridge->netUplift(support);
    return {uplift.Value * slopeCosine, uplift.LoadDuration};
}

// How far the top chord runs on behind the place from which a span is measured: to just before the outside
// face of the support.
float clsAnalysisQW::chordOnSupport(int end) const {
    constexpr float beforeFace = 0.25f;
    // A support 3.5 wide gives 3.25 when the span is clear, measured from the inside face, and 1.5
    // when it is measured from the middle.
    return bridge->product().SupportWidth[end] * (clearSpan ? 1 : 0.5f) - beforeFace;
}

// The truss with its live loads as they were entered. They rest on two supports alone, so that no stiffness
// counts.
BeamTables clsAnalysisQW::asBeam() const {
    const float left = lengthOf(leftOverhang), right = lengthOf(rightOverhang);
    // Without a left overhang the beam starts with the piece of chord on the support, so entered
    // positions move right by it: with a piece of 1.5, a load at 24 goes to 25.5.
    const float shift = left > 0 ? 0 : chordOnSupport(mirevo::QW_Left);
    BeamTables truss;
    truss.appendMember(left + shift, leftOverhang);
    truss.appendMember(lengthOf(spanMember), spanMember);
    truss.appendMember(right > 0 ? right : chordOnSupport(mirevo::QW_Right), rightOverhang);

    // Takes the load by value, so that clearing the dead part and turning loads per foot into
    // loads per inch leaves the entered ones alone. Point loads are not divided.
    const auto add = [&](AnalysisLoad load) {
        load.StartDL = load.EndDL = 0;
        if (!load.PointLoad) {
            load.StartLL /= platform::inchesPerFoot;
            load.EndLL /= platform::inchesPerFoot;
        }
        truss.appendLoad(load);
    };
    // Covers the full length, chord pieces included, so it needs no shift. It must run after the
    // three members are appended, or TotalLength would be short.
    const auto addApplicationLoad = [&](float psf, std::int16_t loadType) {
        add({.StartLL = psf,
             .EndLL = psf,
             .EndLocation = static_cast<float>(truss.TotalLength),
             .LoadDurationIndex = loadType,
             .UseOC = true,
             .ApplicationLoad = -1});
    };
    addApplicationLoad(application.LiveLoad, application.LoadDurationIndex);
    if (!isCanadian(designMethod)) addApplicationLoad(application.PartitionLoad, Floor);
    for (AnalysisLoad row : loads) {
        // Application loads were added whole above, so rows marked as such would count twice.
        if (row.ApplicationLoad != 0) continue;
        row.StartLocation += shift;
        row.EndLocation += shift;
        add(row);
    }
    return truss;
}

double clsAnalysisQW::EnteredReaction(int support, LoadDurationIndex loadType, bool upward, float) const {
    if (!Complete() || support < 1 || support > supportCount()) return 0;
    // The spacing is that of the designed truss, not the caller's argument, and is turned into
    // feet: 24 becomes 2.
    const double spacing = bridge->product().TributaryWidth / platform::inchesPerFoot;
    return enteredReaction(asBeam(), support, loadType, upward, spacing) * slopeCosine;
}

// ---- Deflections

// The extremes of every design case, and 0.
std::vector<double> clsAnalysisQW::deflectionsOf(const DeflectionCase& asked) const {
    // The 0 keeps the maximum from falling below 0 and the minimum from rising above it, and
    // stands alone for an unfinished design.
    std::vector<double> all = {0};
    if (!Complete()) return all;
    const mirevo::DeflectionLocation at = locationOf(Member(asked.MemberIndex).Kind);
    const bool live = asked.LoadType == liveLoad;
    for (const mirevo::PatternDesignValue& each : bridge->deflections()) {
        all.push_back((live ? each.LiveLoadDeflectionPos : each.TotalLoadDeflectionPos)[at]);
        all.push_back((live ? each.LiveLoadDeflectionNeg : each.TotalLoadDeflectionNeg)[at]);
    }
    return all;
}

Deflection clsAnalysisQW::MaximumDeflection(const DeflectionCase& asked) const {
    return {std::ranges::max(deflectionsOf(asked))};
}

Deflection clsAnalysisQW::MinimumDeflection(const DeflectionCase& asked) const {
    return {std::ranges::min(deflectionsOf(asked))};
}

DeflectionRatio clsAnalysisQW::MaximumDeflectionRatio(AnalysisLoadType loadType, float, float, float,
                                                      float) const {
    // Members are numbered from 1 in the order they were appended, so a left overhang pushes the
    // span to 2.
    const int span = lengthOf(leftOverhang) > 0 ? 2 : 1;
    const double largest = MaximumDeflection({.MemberIndex = span, .LoadType = loadType}).Value;
    // A span of 240 with a deflection of 0.5 gives 480. Without deflection there is nothing to
    // divide by, and unlimited stands in.
    return {largest == 0 ? unlimited : lengthOf(spanMember) / largest, largest};
}

}  // namespace selvara
