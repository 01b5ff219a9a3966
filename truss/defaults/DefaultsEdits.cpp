/*
 * Edits the default settings behind a form of text boxes and lists. A box is described by a row of
 * boxRules, which gives its limits and the value it belongs to; text shows that value, and enter
 * checks what was typed before store writes it. For lists, codeOf reads the setting, choices
 * builds the entries and pick writes the chosen code. Settings that depend on others are brought
 * in line at once, while the checks of the whole form are separate calls.
 */
#include "DefaultsEdits.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "truss/input/GeneralForm.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/RangeChecks.h"
#include "truss/workspace/Prompts.h"
#include "truss/workspace/StructureClasses.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textCheckTitle{1900};
constexpr TextId textLimitStatesNeedCode{21515}, textCodeNeedsAnalysis{21516}, textWoodNeedsAnalysis{21517};
constexpr TextId textResetQuestion{24510}, textResetTitle{24511};

// Boxes with a load or a duration are handled in general through these pointers and classes. The
// concentrated load and the capacity limit have neither, so text and store name them.
struct BoxRule {
    DefaultsBox box;
    ValueRule rule;
    TextId name;
    double AreaLoads::*load = nullptr;     // of a base load; the one that stays 0 has none
    LoadClass duration = LoadClass::none;  // of a duration factor
};

// A null load makes a box that is still checked against limits but shows 0 and stores nothing.
BoxRule baseLoad(DefaultsBox box, TextId name, double AreaLoads::*load) {
    const ValueRule rule{ValueKind::areaLoad, TextId{21401}, TextId{21402}, true};
    return {box, rule, name, load};
}

BoxRule duration(DefaultsBox box, TextId minimum, TextId maximum, TextId name, LoadClass load) {
    const ValueRule rule{ValueKind::percent, minimum, maximum};
    return {box, rule, name, nullptr, load};
}

// clang-format off
const BoxRule boxRules[] = {
    baseLoad(DefaultsBox::topLive,    TextId{21501}, &AreaLoads::TCLiveLoad),
    baseLoad(DefaultsBox::bottomLive, TextId{21504}, nullptr),
    baseLoad(DefaultsBox::topDead,    TextId{21502}, &AreaLoads::TCDeadLoad),
    baseLoad(DefaultsBox::bottomDead, TextId{21505}, &AreaLoads::BCDeadLoad),
    baseLoad(DefaultsBox::partition,  TextId{21503}, &AreaLoads::TCPartLoad),
    {DefaultsBox::concentrated, {ValueKind::force, TextId{21403}, TextId{21404}, true}, TextId{21506}},
    duration(DefaultsBox::floorDuration, TextId{22401}, TextId{22402}, TextId{22502}, LoadClass::live),
    duration(DefaultsBox::snowDuration,  TextId{22403}, TextId{22404}, TextId{22503}, LoadClass::snow),
    duration(DefaultsBox::roofDuration,  TextId{22405}, TextId{22406}, TextId{22504}, LoadClass::roof),
    duration(DefaultsBox::windDuration,  TextId{22407}, TextId{22408}, TextId{22505}, LoadClass::wind),
    duration(DefaultsBox::quakeDuration, TextId{22409}, TextId{22410}, TextId{22506}, LoadClass::earthquake),
    {DefaultsBox::capacityLimit, {ValueKind::percent2, TextId{21405}, TextId{21406}, true}, TextId{21525}},
};
// clang-format on

const BoxRule& ruleOf(DefaultsBox box) {
    // The search result is used as it stands, so a new box needs its row in boxRules.
    return *std::ranges::find(boxRules, box, &BoxRule::box);
}

// The tables of the lists, by DefaultsList.
constexpr const char* listTables[] = {
    "BuildingCodesForCBO",
    "DesignMethodologyForCBO",
    "StructureClassificationForCBO",
    "CompressionChordAnalysisForCBO",
    "WoodReductionFactorsForCBO",
    "DeflectionsForCBO",
    "DeckMaterialForCBO",
    "CeilingMaterialForCBO",
    "ToppingMaterialForCBO",
};

constexpr double percent = 100;

// The codes of the analyses that building code 4 does not accept.
constexpr int tableAnalyses[] = {0, 3};

}  // namespace

std::string DefaultsEdits::text(DefaultsBox box) const {
    const BoxRule& rule = ruleOf(box);
    if (rule.load) return engine.units.loadText(Quantity::areaLoad, parameters.BaseLoads.*rule.load);
    if (rule.duration != LoadClass::none) {
        const float factor = durations.Project[project.DesignMethodologyID][rule.duration];
        // The stored float 1.15 times 100 is 114.9999976, and the rounding makes it 115%. Under
        // another method the factor itself is shown, without a percent sign.
        return durationsEditable() ? plain(roundEven(factor * percent, 2)) + "%" : plain(factor);
    }
    if (box == DefaultsBox::capacityLimit) return plain(project.ProjectMFRCapacityLimit) + "%";
    if (box == DefaultsBox::concentrated)
        return engine.units.loadText(Quantity::force, parameters.ConcentratedLoadRequirement);
    // Reached by the bottom live load, the one box without a value.
    return "0";
}

bool DefaultsEdits::enter(DefaultsBox box, Text typed) {
    const BoxRule& rule = ruleOf(box);
    const CheckedValue checked = ValidateTextBoxValue(engine.units, typed, rule.rule, rule.name);
    // Text that fails the check leaves the old value in place. A valid text that holds no value is
    // stored as 0.
    if (checked.valid())
        store(box, checked.value.value_or(0));
    else
        prompt(engine.services, checked.error, boxInformation, engine.services.texts.caption(textCheckTitle));
    return checked.valid();
}

void DefaultsEdits::store(DefaultsBox box, double value) {
    const BoxRule& rule = ruleOf(box);
    if (rule.load) parameters.BaseLoads.*rule.load = value;
    if (box == DefaultsBox::concentrated) parameters.ConcentratedLoadRequirement = value;
    if (box == DefaultsBox::capacityLimit) project.ProjectMFRCapacityLimit = value;
    // The factor is written to the allowable stress column only, as a fraction: 115 becomes 1.15.
    // The parameters are brought in line after that, since the call works from the table.
    if (rule.duration != LoadClass::none && durationsEditable()) {
        durations.Project[DesignMethod::allowableStress][rule.duration] = static_cast<float>(value / percent);
        followLoadDurations(project, durations, parameters);
    }
}

// Decides three things together: whether a factor is shown in percent, whether store accepts one,
// and whether the form's check looks at it.
bool DefaultsEdits::durationsEditable() const {
    return project.DesignMethodologyID == DesignMethod::allowableStress;
}

std::optional<int> DefaultsEdits::codeOf(DefaultsList list) const {
    switch (list) {
        case DefaultsList::code:
            return project.ProjectBuildingCode;
        case DefaultsList::methodology:
            return numberOf(project.DesignMethodologyID);
        case DefaultsList::structureClass:
            return numberOf(parameters.MemberApplication);
        case DefaultsList::chordAnalysis:
            return parameters.CompressionChordAnalysis;
        case DefaultsList::woodReduction:
            // The list counts the percent taken off, while the setting is the part that remains:
            // 0.85 is code 15, and pick turns 15 back into 0.85.
            return toInt32((1 - parameters.WoodReductionFactor) * percent);
        case DefaultsList::deflection:
            return parameters.DeflectionIndex;
        case DefaultsList::deck:
            return parameters.DeckMaterialIndex;
        case DefaultsList::ceiling:
            return parameters.CeilingMaterialIndex;
        case DefaultsList::topping:
            break;
    }
    return parameters.ToppingMaterialIndex;
}

// Whether the list offers a code. In Canada every roof has snow.
bool DefaultsEdits::isOffered(DefaultsList list, int code) const {
    // Looks at the present building code, so a new one must be stored before this is asked.
    return list != DefaultsList::structureClass || code != numberOf(Application::roof) ||
           project.ProjectBuildingCode != canadianBuildingCode;
}

DefaultsEdits::Choices DefaultsEdits::choices(DefaultsList list) const {
    const std::optional<int> code = codeOf(list);
    std::vector<TableEntry> entries = engine.services.texts.entries(listTables[numberOf(list)]);
    std::erase_if(entries, [&](const TableEntry& entry) {
        // The code in use stays in the list even when it is no longer offered, so that opening the
        // list does not change the setting.
        return entry.DIndex != code && !isOffered(list, entry.DIndex);
    });

    // The table's default entry is looked for only when there is no code at all.
    const auto found = std::ranges::find_if(
        entries, [&](const TableEntry& entry) { return code ? entry.DIndex == code : entry.Default; });
    // The position is taken before anything is appended, as push_back would make the iterator
    // invalid. With 4 entries and an unknown code, it is 4, just where the added entry lands. With
    // neither a code nor a default, nothing is added, 4 is not below 4, and the answer is -1 for
    // no choice.
    const auto chosen = static_cast<int>(found - entries.begin());
    if (found == entries.end() && code) entries.push_back({*code, false, plain(*code)});
    return {entries, chosen < std::ssize(entries) ? chosen : -1};
}

void DefaultsEdits::pick(DefaultsList list, int code) {
    switch (list) {
        case DefaultsList::code:
            return chooseBuildingCode(code);
        case DefaultsList::methodology:
            // The load durations depend on the method, so they follow at once.
            project.DesignMethodologyID = static_cast<DesignMethod>(code);
            return followLoadDurations(project, durations, parameters);
        case DefaultsList::structureClass:
            return chooseStructureClass(static_cast<Application>(code));
        case DefaultsList::chordAnalysis:
            parameters.CompressionChordAnalysis = code;
            return;
        case DefaultsList::woodReduction:
            // The inverse of codeOf: code 0 gives the factor 1, which CheckCodeRules takes as wood
            // that is not weakened.
            parameters.WoodReductionFactor = (percent - code) / percent;
            return;
        case DefaultsList::deflection:
            parameters.DeflectionIndex = code;
            return;
        case DefaultsList::deck:
            parameters.DeckMaterialIndex = code;
            return;
        case DefaultsList::ceiling:
            parameters.CeilingMaterialIndex = code;
            return;
        case DefaultsList::topping:
            parameters.ToppingMaterialIndex = code;
            return;
    }
}

// The clips that a support may have depend on the code.
void DefaultsEdits::chooseBuildingCode(int code) {
    project.ProjectBuildingCode = code;
    const bool classStays = isOffered(DefaultsList::structureClass, numberOf(parameters.MemberApplication));
    // A roof under the Canadian code becomes a residential floor. The class is applied again even
    // when it stays, now with the new code in the project.
    chooseStructureClass(classStays ? parameters.MemberApplication : Application::residentialFloor);
    for (const End end : bothEnds)
        ResetSupportConfiguration(end, engine.records.input, engine.forms.gfrmGeneral);
}

void DefaultsEdits::chooseStructureClass(Application application) {
    applyStructureClass(engine.services, application, project, durations, parameters);
}

// The text of a load is rounded, in other units perhaps beyond the limit that the load itself keeps.
bool DefaultsEdits::isLoadWithinLimits(DefaultsBox box) const {
    const BoxRule& rule = ruleOf(box);
    // Boxes that hold no load answer false, which lets their error stand in ValidateDefaultsInput.
    if (!rule.load && box != DefaultsBox::concentrated) return false;
    const double load = rule.load ? parameters.BaseLoads.*rule.load : parameters.ConcentratedLoadRequirement;
    const TextDatabase& texts = engine.services.texts;
    // The stored load is compared with the limits as numbers, without the detour through rounded
    // text.
    return load >= texts.number(rule.rule.minimum) && load <= texts.number(rule.rule.maximum);
}

bool DefaultsEdits::ValidateDefaultsInput() {
    ErrorLines errors;
    for (const BoxRule& rule : boxRules) {
        // Under another method the user cannot change these factors, so an error about them could
        // not be put right in the form.
        if (rule.duration != LoadClass::none && !durationsEditable()) continue;
        // Checks the text that the form would show, by the same rule as typed text. An error
        // counts only if the stored load breaks the limits as well.
        const CheckedValue checked = ValidateTextBoxValue(engine.units, text(rule.box), rule.rule, rule.name);
        if (!checked.valid() && !isLoadWithinLimits(rule.box)) errors.add(checked.error);
    }
    // The errors are collected first, so the user gets one message with all of them.
    if (errors.any())
        prompt(engine.services, errors.text.words, boxInformation,
               engine.services.texts.caption(textCheckTitle));
    return !errors.any();
}

bool DefaultsEdits::CheckCodeRules() {
    // A rule that holds passes without a word; otherwise the refusal is shown and its answer
    // becomes the result.
    const auto holds = [&](bool rule, TextId otherwise) {
        return rule || refuse(engine.services, otherwise, boxInformation);
    };
    const int code = project.ProjectBuildingCode, analysis = parameters.CompressionChordAnalysis;
    // Limit states design goes with the Canadian code alone. A failure ends the checks here, so
    // the two rules below are not reported on top of it.
    if (!holds(code == canadianBuildingCode || project.DesignMethodologyID != DesignMethod::limitStates,
               textLimitStatesNeedCode))
        return false;

    // Kept for later instead of returned, so that the wood rule is still tested.
    const bool suitsCode =
        holds(code != clipReducingBuildingCode || std::ranges::count(tableAnalyses, analysis) == 0,
              textCodeNeedsAnalysis);
    const bool takesWeakerWood =
        analysis == interactionAnalysis || analysis == nds2001Analysis || analysis == nds2005Analysis;
    // Either wet use or a factor below 1, such as 0.85, makes the wood weaker. Only three of the
    // analyses accept that.
    const bool woodIsWeaker = parameters.WetUse || parameters.WoodReductionFactor < 1;
    // The call stands before suitsCode because && stops at the first false. The other way round, a
    // failed code rule would hide the message about the wood.
    return holds(takesWeakerWood || !woodIsWeaker, textWoodNeedsAnalysis) && suitsCode;
}

void DefaultsEdits::resetToFactory() {
    const TextDatabase& texts = engine.services.texts;
    prompt(engine.services, texts.caption(textResetQuestion), boxYesNo | boxQuestion,
           texts.caption(textResetTitle));
}

}  // namespace trelvapi
