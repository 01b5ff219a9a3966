/*
 * Turns the results of a truss analysis into candidates and answers questions about the current
 * one. DoDesign copies the engine's ranking, or the one analysed product when nothing was ranked,
 * into lists that share an index: the candidates of the base class, trusses and allDeflections.
 * ReDesign then replaces the movements of the trial by those of the analysis. The analysis holds
 * results for a single truss, so results() compares it with the candidate under the cursor, and
 * OK, hasAnswer, Notes and Messages go through it to keep one truss from showing the results of
 * another.
 */
#include "clsDesignQW.h"

#include <algorithm>
#include <cmath>

#include "clsAnalysisQW.h"
#include "member/design/ProfileRise.h"
#include "member/model/clsGeometry.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

enum TextNumber : std::int32_t { textConstraintExamples = 20042 };

// The values that Notes reads from and writes to the caller's error control.
constexpr int passes = 0, cannotBeBuilt = 2;  // as error control
constexpr platform::Text loadTablesTag = "@LoadTables:";

OptimizedItem trussOf(const mirevo::OptimizedItem& item, MemberProfile profile) {
    return {mirevo::seriesLetters(item.Series),
            profile,
            item.LeftEndDepth,
            item.RightEndDepth,
            item.RidgeDepth,
            item.Spacing,
            item.Ranking};
}

// Stands in for a ranking when the engine gave none. The rank is 0, and the tributary width of the
// product serves as the spacing.
mirevo::OptimizedItem itemOf(const mirevo::Product& product) {
    return {0,
            product.Series,
            product.LeftEndDepth,
            product.RightEndDepth,
            product.RidgeDepth,
            product.TributaryWidth};
}

// A candidate holds its sizes as singles, and its spacing in feet.
bool isSame(const OptimizedItem& truss, const mirevo::Product& product) {
    // Sizes that took a way through single precision differ in their last digits, so an exact
    // comparison could fail for the same truss. Spacings are compared in inches here, since the
    // kept item has not been converted to feet.
    const auto isNear = [](double a, double b) { return std::abs(a - b) < 0.001; };
    return truss.Series == mirevo::seriesLetters(product.Series) &&
           isNear(truss.LeftEndDepth, product.LeftEndDepth) && isNear(truss.Spacing, product.TributaryWidth);
}

// Line ends go where they stand before or behind the text.
std::string withoutLineEnds(const std::string& text) {
    constexpr const char* blanks = " \r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    // A text of blanks alone has no first character to start from, and substr would throw on npos.
    // Blanks and line ends inside the text stay.
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

bool isConstraint(const mirevo::Message& message) {
    return message.ErrorType == mirevo::errtype_Constraint;
}

}  // namespace

// The geometry has to be set before the use, because it is changed here.
void clsDesignQW::TypeUse(int index) {
    clsDesign::TypeUse(index);
    geometry->IsBeam(true, false);
}

// ---- The candidates

void clsDesignQW::ResetFind(bool preserveOne) {
    // The lists here are emptied together with the candidates, since the cursor of the base class
    // indexes them. Clearing isRanked also makes OptimizedItemCount answer 0.
    clsDesign::ResetFind(preserveOne);
    trusses.clear();
    allDeflections.clear();
    listNote.clear();
    isRanked = false;
}

// Starts no run of its own: DoAnalysis must have succeeded before, or this throws. The argument is
// not used.
void clsDesignQW::DoDesign(float) {
    const auto* bridge = dynamic_cast<const cQW_Input*>(analysis->QW());
    if (!bridge)
        throw platform::Error(platform::errObjectNotSet, "The truss was not analysed.", "clsDesignQW");
    PickList(depthList);  // for the range of depths on offer
    ResetFind();
    // The ranking, isRanked and the note are set after ResetFind, which would clear the last two.
    std::vector<mirevo::OptimizedItem> items = bridge->ranking();
    isRanked = !items.empty();
    // Without a ranking the analysed product becomes the only candidate. OptimizedItemCount still
    // answers 0 then, because isRanked stays false.
    if (!isRanked) items = {itemOf(bridge->product())};
    for (const mirevo::OptimizedItem& item : items) list(trussOf(item, Profile()), item.Deflections);
    listNote = bridge->carriedText(mirevo::incompleteRankingMessage).value_or("");
    MoveFirst();
    // Works on the current candidate, so the cursor has to be on the first one by now. If the
    // analysis holds another truss, nothing happens and the movements of the trial stay.
    ReDesign();
}

// Adds one entry to each of the parallel lists. Anything that adds a candidate by another way
// would leave the cursor pointing at the wrong truss.
void clsDesignQW::list(const OptimizedItem& truss, const mirevo::TrussDeflections& ofTrial) {
    trusses.push_back(truss);
    allDeflections.push_back(ofTrial);
    addCandidate();
    clsProduct& product = candidate();
    product.Profile(Profile());
    product.Category(Category());
    product.Item(truss.Series);
    product.Depth(1, static_cast<float>(truss.LeftEndDepth));
    product.Depth(2, static_cast<float>(truss.RightEndDepth));
    // Only a pitched truss has a ridge, so the third depth stays untouched for the other profiles.
    if (Profile() == pitchedProfile) product.Depth(3, static_cast<float>(truss.RidgeDepth));
    // With a base unit of 12 a spacing of 19.2 in becomes 1.6 ft.
    product.Tributary(static_cast<float>(truss.Spacing / services.user.BaseUnit()));
    product.Multiple(1);
    product.Repetitive(repetitive);
    product.TryFirstCategory();
    product.OtimizedRating(truss.Ranking);
    product.ReadOnly(true);
    product.SaveDeflectionControl(movements());
}

// Runs nothing anew. It copies what the analysis knows into the candidate, provided that the two
// are the same truss.
void clsDesignQW::ReDesign() {
    if (!results()) return;
    clsProduct& product = candidate();
    product.ResetControls();
    // Has to come before movements are saved, or the candidate would keep those of its trial.
    keepDeflections();
    product.SaveDeflectionControl(movements());
    product.VibrationRating(analysis->VibrationRating());
    product.VibrationNote(analysis->VibrationNote());
    product.PerformanceRating(analysis->PerformanceRating());
    product.PerformanceNote(analysis->PerformanceNote());
}

void clsDesignQW::keepDeflections() {
    // The cursor counts from 0, and at() throws when it is out of range. ReDesign has checked it
    // through results().
    mirevo::TrussDeflections& kept = allDeflections.at(cursor);
    for (int member = 1; member <= analysis->memberCount(); ++member) {
        // Values are filed by place and not by member number. A place for which there is no member
        // keeps what the trial gave.
        const mirevo::DeflectionLocation at = locationOf(analysis->Member(member).Kind);
        const DeflectionCase live{.MemberIndex = member, .LoadType = liveLoad};
        const DeflectionCase total{.MemberIndex = member, .LoadType = totalLoad};
        kept.LiveLoadDeflectionPos[at] = analysis->MaximumDeflection(live).Value;
        kept.LiveLoadDeflectionNeg[at] = analysis->MinimumDeflection(live).Value;
        kept.TotalLoadDeflectionPos[at] = analysis->MaximumDeflection(total).Value;
        kept.TotalLoadDeflectionNeg[at] = analysis->MinimumDeflection(total).Value;
    }
}

// Counts from 1. A number out of range, or a list that was never ranked, gives an empty item.
OptimizedItem clsDesignQW::OptimizedGetItem(int number) const {
    return isRanked ? mirevo::itemIfAny(trusses, number).value_or(OptimizedItem{}) : OptimizedItem{};
}

// Null when there is no analysis, when it holds no truss, when the cursor is off the list, or when
// the analysed truss differs from the candidate. The cursor counts from 0 and itemIfAny from 1,
// hence the added 1.
const cQW_Input* clsDesignQW::results() const {
    const auto* bridge = analysis ? dynamic_cast<const cQW_Input*>(analysis->QW()) : nullptr;
    const std::optional<OptimizedItem> truss = mirevo::itemIfAny(trusses, cursor + 1);
    return bridge && truss && isSame(*truss, bridge->product()) ? bridge : nullptr;
}

std::string clsDesignQW::ProductName() const {
    const float least = MinimumDepthAllowed(), most = MaximumDepthAllowed();
    const auto isOffered = [&](int end) { return staysInRange(candidate().Depth(end), least, most); };
    // Two limits of 0 mean that no range is known, and then no truss is marked. Otherwise one end
    // outside the range is enough for the mark.
    const bool hasLimits = least != 0 || most != 0;
    return clsDesign::ProductName() + (hasLimits && !(isOffered(1) && isOffered(2)) ? DepthMark() : "");
}

std::string clsDesignQW::ProductDepths() const {
    const auto depth = [&](int end) { return platform::plain(candidate().Depth(end)); };
    if (Profile() == parallelProfile) return depth(1);
    // The ridge is depth 3 but stands in the middle, as it does on the truss: left, ridge, right.
    return depth(1) + (Profile() == pitchedProfile ? " - " + depth(3) : "") + " - " + depth(2);
}

// ---- The results

bool clsDesignQW::OK() const {
    const cQW_Input* bridge = results();
    if (!bridge || !analysis->Complete()) return false;
    const double used = bridge->DesignOutput().CriticalComponentPercent;
    // A ratio of 0 means that nothing was computed, so it does not pass. A constraint fails the
    // truss even when its ratio is fine.
    return used > 0 && used < passLimit && std::ranges::none_of(bridge->listedMessages(), isConstraint);
}

// A truss that was refused also has an answer, as long as there are messages to say why.
bool clsDesignQW::hasAnswer() const {
    const cQW_Input* bridge = results();
    return bridge && (analysis->Complete() || !bridge->listedMessages().empty());
}

// Every truss sinks under its total load.
const mirevo::TrussDeflections* clsDesignQW::deflections() const {
    if (cursor < 0 || cursor >= std::ssize(allDeflections)) return nullptr;
    const mirevo::TrussDeflections& known = allDeflections[cursor];
    // For a candidate that was only tried, a total deflection of 0 at the span therefore means
    // that the trial gave none. For the analysed one results() settles it, even when that value is
    // 0.
    return results() || known.TotalLoadDeflectionPos[mirevo::Loc_MainSpan] != 0 ? &known : nullptr;
}

LargestDeflection clsDesignQW::MaximumDeflectionLL(const DeflectionSearch& search) const {
    return deflectionOf(search, liveLoad, DeflectionCriteriaLL());
}

LargestDeflection clsDesignQW::MaximumDeflectionTL(const DeflectionSearch& search) const {
    return deflectionOf(search, totalLoad, DeflectionCriteriaTL());
}

// The overhang that is nearer to what it is allowed answers for both.
LargestDeflection clsDesignQW::deflectionOf(const DeflectionSearch& search, AnalysisLoadType loadType,
                                            float criterion) const {
    LargestDeflection largest;
    const mirevo::TrussDeflections* known = deflections();
    if (!known) return largest;
    const bool upward = search.Direction == upwardDeflection, live = loadType == liveLoad;
    const auto& values = upward ? (live ? known->LiveLoadDeflectionNeg : known->TotalLoadDeflectionNeg)
                                : (live ? known->LiveLoadDeflectionPos : known->TotalLoadDeflectionPos);
    // Below any real share, so that a member without movement is still taken and gives its number
    // and its allowance.
    double largestShare = -1;
    for (int number = 1; number <= analysis->memberCount(); ++number) {
        const AnalysisMember& member = analysis->Member(number);
        const bool isOverhang = member.Kind != spanMember;
        // A member number takes precedence over the kind. Without one, either the overhangs or the
        // spans are searched.
        const bool isAsked = search.MemberNumber > 0 ? number == search.MemberNumber
                                                     : isOverhang == (search.MemberKind == overhangMembers);
        if (!isAsked) continue;

        const double value = values[locationOf(member.Kind)];
        // An overhang counts with twice its length. Tips that move 0.3 in at 48 in and 0.12 in at
        // 12 in have shares of 0.3 / 96 = 1/320 and 0.12 / 24 = 1/200, so the shorter one governs
        // although it moves less.
        const double length = member.Length * (isOverhang ? 2 : 1), share = std::abs(value) / length;
        if (share <= largestShare) continue;
        largestShare = share;
        // Without movement there is no share to divide by: downward that gives the ratio for no
        // deflection, upward 0. Tiny movements are capped at the same ratio.
        const double ratio = value != 0 ? std::min<double>(1 / share, noDeflection)
                             : upward   ? 0
                                        : noDeflection;
        largest = {.Value = value,
                   .Ratio = platform::toInt32(ratio),
                   .MemberNumber = number,
                   .Allowable = criterion == 0 ? 0 : length / criterion};
    }
    return largest;
}

// The error control is optional and goes both ways: what the caller already knows decides which
// notes appear, and a constraint sets it to cannotBeBuilt.
std::string clsDesignQW::Notes(int* errorControl) const {
    const cQW_Input* bridge = results();
    if (!bridge) return {};
    const std::vector<mirevo::Message> messages = bridge->listedMessages();
    const bool isConstrained = std::ranges::any_of(messages, isConstraint);
    const bool isRefused = isConstrained || (errorControl && *errorControl != passes);
    std::vector<std::string> notes;
    for (const mirevo::Message& message : messages) {
        // DoDesign has put this text into listNote, which is added further down; without the skip
        // it would appear twice.
        if (message.MessageID == mirevo::incompleteRankingMessage) continue;
        // Advice on a lighter truss is of no use when this one is refused, be it by the engine or
        // by the caller's own check.
        if (message.MessageID == mirevo::lightTrussMessage && isRefused) continue;
        const std::string text = withoutLineEnds(message.MessageString);
        // The tag is replaced in the first note that is kept, and in no later one.
        notes.push_back(notes.empty() ? platform::replaceAll(text, loadTablesTag, "Chords: ") : text);
    }
    // Must be asked before the control is set below. A caller that already knows the truss cannot
    // be built does not get the examples again.
    if (isConstrained && (!errorControl || *errorControl != cannotBeBuilt))
        notes.push_back(services.texts[textConstraintExamples]);
    if (!listNote.empty()) notes.push_back(listNote);
    if (const std::string sheathing = sheathingNote(); !sheathing.empty()) notes.push_back(sheathing);
    if (errorControl && isConstrained) *errorControl = cannotBeBuilt;
    return RewriteBrandNames(platform::join(notes, Delimiter()));
}

std::string clsDesignQW::Messages(bool all) const {
    // The uplift belongs to the analysed truss, so another candidate gets an empty text.
    return all && results() ? UpliftDetectedMsg(1) : "";
}

}  // namespace selvara
