// The cases that govern the checks of a candidate, and whether it passes them.
#include <algorithm>
#include <cmath>

#include "EntryByNumber.h"
#include "clsProduct.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

constexpr float unlimited = 3.402823e+38f;  // answered where nothing is carried
// Just below the largest float, so that isUnlimited needs no exact equality.
constexpr float shortOfUnlimited = 3.4e+38f;

// The entries of a check, made when its first case is saved.
template <class Table>
Table& opened(std::optional<Table>& table) {
    // An empty table means that the check was never saved, which the readers tell apart from a
    // saved case.
    if (!table) table = Table();
    return *table;
}

// For readers that must not be asked before a case is saved; clsProduct::saved answers an empty
// entry instead of throwing.
template <class Table>
const StrengthControlEntry& savedEntry(const Table& table, int number) {
    if (!table) throw platform::Error(platform::errIndex, "No case of this check is saved.", "clsProduct");
    return entryOf(*table, number);
}

// With nothing allowable there is no quotient, so the caller picks the answer: 0 for the
// percentages, unlimited for the controls. Applied -900 against 1200 gives 0.75.
float shareOf(const StrengthControlEntry& entry, float whenNothingIsCarried) {
    return entry.Allowable == 0 ? whenNothingIsCarried : std::abs(entry.Applied / entry.Allowable);
}

// Uplift has a negative share, and passes.
bool passes(const StrengthControlEntry& entry) {
    // An allowable of 0 fails here, whereas OK reads such an entry as a share of 0; the passed
    // flag is what remembers the failure.
    return entry.Allowable > 0 && entry.Applied / entry.Allowable < passLimit;
}

int supportKind(bool exteriorSupport) {
    return exteriorSupport ? 1 : 2;
}

// A moment of exactly 0 counts as positive.
int momentSign(double sign) {
    return sign < 0 ? 2 : 1;
}

// Support 1 is the first end, and a higher number the second, however many spans there are.
std::size_t joistEnd(int supportNumber) {
    return supportNumber <= 1 ? 0 : 1;
}

// A joist that needs web stiffeners in one case needs them.
void keepLongest(BearingLengths& kept, const BearingLengths& lengths) {
    auto& [plain, stiffened] = kept;
    // The mark is tested by itself and not left to the maximum, so it stays once set: after 3.5,
    // the mark and 5.25, plain is still the mark.
    const bool needsStiffeners = plain == noLengthApplies || lengths[0] == noLengthApplies;
    plain = needsStiffeners ? noLengthApplies : std::max(plain, lengths[0]);
    stiffened = std::max(stiffened, lengths[1]);
}

bool isUnlimited(float length) {
    return length > shortOfUnlimited;
}

}  // namespace

// Has to precede the checks of a new candidate, since saving a case can only turn passed off. The
// deflection criteria remain as they are.
void clsProduct::ResetControls() {
    ResetBearingControl();
    reactions.reset();
    moments.reset();
    shear.reset();
    holeShear.reset();
    deflections.clear();
    passed = true;
    isBentUpward = failsWithAllLoad = false;
    basicLoad = 0;
    vibrationNote.clear();
}

// Leaves passed alone, so bearing can be worked out again without losing failures of the other
// checks.
void clsProduct::ResetBearingControl() {
    bearings.reset();
    supportBearings.clear();
}

void clsProduct::SaveReactionControl(const StrengthControlEntry& entry, bool exteriorSupport) {
    passed = passed && passes(entry);
    // The last case saved replaces the one before, but passed keeps an earlier failure.
    entryOf(opened(reactions), supportKind(exteriorSupport)) = entry;
}

void clsProduct::SaveMomentControl(const StrengthControlEntry& entry) {
    passed = passed && passes(entry);
    entryOf(opened(moments), momentSign(entry.Applied)) = entry;
}

void clsProduct::SaveShearControl(const StrengthControlEntry& entry) {
    passed = passed && passes(entry);
    opened(shear)[0] = entry;
}

void clsProduct::SaveHoleShearControl(const StrengthControlEntry& entry) {
    // Judged before the choice below, so that a case which is not kept can still fail the
    // candidate.
    passed = passed && passes(entry);
    StrengthControlEntry& saved = opened(holeShear)[0];
    // A load duration of 0 marks an entry just opened, with nothing to compare; the new case is
    // then stored at once. The test also keeps the divisions below from dividing by 0.
    if (saved.LoadDuration != 0 && entry.LoadDuration != 0) {
        const auto load = [](const StrengthControlEntry& e) { return std::abs(e.Applied / e.LoadDuration); };
        const bool keep =
            entry.Allowable == 0 ? load(entry) > load(saved) : shareOf(entry, 0) < shareOf(saved, 0);
        if (keep) return;
    }
    saved = entry;
}

// Replaces the whole list and does not touch passed; OK judges deflection from the list itself.
void clsProduct::SaveDeflectionControl(std::vector<DeflectionControlEntry> entries) {
    deflections = std::move(entries);
}

bool clsProduct::hasFailingTip() const {
    return std::ranges::any_of(deflections, [](const DeflectionControlEntry& entry) {
        return entry.IsTip && entry.Share > passLimit;
    });
}

void clsProduct::SaveBearingControl(const BearingLengths& lengths, int supportNumber, bool exteriorSupport) {
    // Supports count from 1. A negative number is raised to 0 first, as its conversion to an
    // unsigned size would be huge.
    const auto supports = static_cast<std::size_t>(std::max(supportNumber, 0));
    // Only ever grows, so supports may come in any order: starting with support 3 makes room for 1
    // and 2 as well.
    if (supportBearings.size() < supports) supportBearings.resize(supports);
    keepLongest(entryOf(supportBearings, supportNumber), lengths);

    auto& [longest, atEnds] = opened(bearings);
    keepLongest(entryOf(longest, supportKind(exteriorSupport)), lengths);
    // Interior supports have no place among the ends.
    if (exteriorSupport) keepLongest(atEnds[joistEnd(supportNumber)], lengths);
}

void clsProduct::DeflectionCriteria(std::int32_t live, std::int32_t recommendedLive, std::int32_t total) {
    // A ratio of 0 means not given and takes the live one: 360, 480 and 0 set the total to 360.
    const auto orLive = [&](std::int32_t ratio) { return static_cast<float>(ratio == 0 ? live : ratio); };
    ratioLL = orLive(live);
    ratioRecLL = orLive(recommendedLive);
    ratioTL = orLive(total);
}

void clsProduct::SaveReinforcedControl(int end) {
    // Ends are collected as bits, so 1 and then 2 make 3; 0 or less discards what was collected.
    reinforcedEnds = end > 0 ? reinforcedEnds | end : end;
}

void clsProduct::ReinforcedOH(int sides) {
    // A candidate that calls for reinforcement does not pass as it stands.
    passed = false;
    reinforcedSides = std::clamp(sides, 0, 2);
}

// A strength check without saved cases does not stand in the way, but an empty deflection list
// does. Strength shares must lie below the limit, while deflection may reach it.
bool clsProduct::OK() const {
    const auto carries = [](const auto& table) {
        return !table || std::ranges::all_of(*table, [](const StrengthControlEntry& entry) {
            return shareOf(entry, 0) < passLimit;
        });
    };
    return passed && !cannotBear(1) && !cannotBear(2) && carries(shear) && carries(moments) &&
           carries(holeShear) && ControlDeflection();
}

bool clsProduct::cannotBear(int support) const {
    // Either length, plain or stiffened, is enough to rule out the support kind.
    return bearings && std::ranges::any_of(entryOf(bearings->Longest, support), isUnlimited);
}

// The reference points into the list, so it must not be kept past the next save or reset. An empty
// list answers a lasting blank entry.
const DeflectionControlEntry& clsProduct::governingDeflection() const {
    static const DeflectionControlEntry none;
    return deflections.empty() ? none
                               : *std::ranges::max_element(deflections, {}, &DeflectionControlEntry::Share);
}

bool clsProduct::ControlDeflection(int option) const {
    const DeflectionControlEntry& entry = governingDeflection();
    // Rounded first, so 359.6 meets a criterion of 360; ControlDeflectionRecommended compares
    // unrounded values, where it would not.
    if (option == 1) return platform::roundEven(entry.LLDesignValue) >= ratioLL;
    if (option == 2) return platform::roundEven(entry.TLDesignValue) >= ratioTL;
    return !deflections.empty() && entry.Share <= passLimit;
}

bool clsProduct::ControlDeflectionRecommended() const {
    return !deflections.empty() && std::ranges::all_of(deflections, [&](const DeflectionControlEntry& entry) {
        // Cantilever tips are exempt, but a list of tips alone still passes.
        return entry.IsTip || entry.LLDesignValue >= ratioRecLL;
    });
}

const StrengthControlEntry& clsProduct::saved(ControlKind check, int entry) const {
    static const StrengthControlEntry none;
    // The return type has to be spelled out: a deduced one would copy the entry, and the function
    // would answer a reference to a temporary.
    const auto of = [&](const auto& table) -> const StrengthControlEntry& {
        return table ? entryOf(*table, entry) : none;
    };
    switch (check) {
        case reactionControl:
            return of(reactions);
        case momentControl:
            return of(moments);
        case shearControl:
            return of(shear);
        case holeShearControl:
            return of(holeShear);
        case deflectionControl:
            break;
    }
    // Deflections have entries of another type, so they end here with the blank one;
    // ControlLoadCombinationID handles them separately.
    return none;
}

std::int32_t clsProduct::ControlLoadCombinationID(ControlKind check, int entry) const {
    return check == deflectionControl ? governingDeflection().LoadCombinationID
                                      : saved(check, entry).LoadCombinationID;
}

float clsProduct::PercentReactionControl(bool exteriorSupport) const {
    // A share, not a number in percent: 0.75 for three quarters. Nothing saved is no error here,
    // unlike in ReactionControl.
    return shareOf(saved(reactionControl, supportKind(exteriorSupport)), 0);
}

float clsProduct::PercentMomentControl(int sign) const {
    return shareOf(saved(momentControl, momentSign(sign)), 0);
}

float clsProduct::PercentShearControl() const {
    return shareOf(saved(shearControl), 0);
}

float clsProduct::PercentHoleShearControl() const {
    return shareOf(saved(holeShearControl), 0);
}

float clsProduct::ReactionControl(bool exteriorSupport) const {
    return shareOf(savedEntry(reactions, supportKind(exteriorSupport)), unlimited);
}

float clsProduct::MomentControl(int sign) const {
    return shareOf(savedEntry(moments, momentSign(sign)), unlimited);
}

float clsProduct::ShearControl() const {
    // Goes through saved and so does not throw when no shear case exists, unlike the reaction and
    // moment versions.
    return shareOf(saved(shearControl), unlimited);
}

float clsProduct::BearingLength(int support) const {
    return entryOf(supportBearings, support)[1];
}

std::string clsProduct::RequiredBearingLengths(int option) const {
    std::string list;
    if (option != 1 && option != 2) return list;
    for (const auto& [plain, stiffened] : supportBearings) {
        // With stiffeners, a length is listed only if it helps: plain 3.5 and stiffened 1.75 give
        // |1.75, but stiffened 4 gives |-. The dash keeps the place of the support in the list.
        const bool isLeftOut =
            option == 1 ? plain == noLengthApplies
                        : stiffened == 0 || isUnlimited(stiffened) || (plain > 0 && stiffened > plain);
        list += isLeftOut
                    ? "|-"
                    : "|" + platform::format(platform::widened(option == 1 ? plain : stiffened), "#0.00");
    }
    return list;
}

float clsProduct::MinBrgLength(int end, bool withWS) const {
    if (!bearings)
        throw platform::Error(platform::errIndex, "No bearing of this product is saved.", "clsProduct");
    const float length = entryOf(bearings->AtEnds, end)[withWS ? 1 : 0];
    // An end without a positive length answers a huge one, so no real bearing can seem long
    // enough.
    return length > 0 ? length : shortOfUnlimited;
}

}  // namespace selvara
