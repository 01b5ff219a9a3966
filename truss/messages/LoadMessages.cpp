// Loads that need more than the truss can give them, and the checks that were made beyond the loads entered.
#include "Builders.h"
#include "truss/loads/LoadPlaces.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/PinNames.h"

namespace trelvapi {

using platform::format;

namespace {

// Groups that repeat another are searched too, unlike in bLoadListCautions. That does no harm
// here, since the answer is only yes or no.
bool holdsLoadOfType(const TrussLoadList& list, LoadType type) {
    return std::ranges::any_of(list.Groups, [&](const TrussLoadGroup& group) {
        return std::ranges::count(group.Loads, type, &TrussGroupLoad::LoadTypeID) > 0;
    });
}

// The name of a load that needs hardware at a pin. Any other load has none.
std::optional<TextId> specialLoadName(const TrussGroupLoad& load) {
    if (load.LoadTypeID == LoadType::angled) return textAngledLoad;
    if (load.LoadTypeID == windScreen) return textWindScreenLoad;
    // What a load is applied to matters only for point loads. Angled and wind screen loads have
    // already been named by their type.
    if (load.LoadTypeID != LoadType::point) return std::nullopt;
    if (load.LoadAppliedToID == appliedOnHeader) return textHeaderLoad;
    if (load.LoadAppliedToID == appliedOnInvertedClip) return textInvertedClipLoad;
    return std::nullopt;
}

MessageText loadLine(const MessageContext& context, TextId name, const TrussLoadGroup& group, int load) {
    // The load number is the position within the group, and it both finds the pin and is printed
    // with two digits, so load 3 of group 2 reads as 02 and 03.
    const std::string pin =
        NodeName(context.services.messages, context.model, context.input, group.Loads[load].PanelPointNode);
    MessageText line = context.text(name);
    line += context.text(textOfLoadGroup) + " " + format(group.LoadGroup, "00");
    line += context.text(textLoadNumber) + " " + format(load, "00");
    line += context.text(textLoadActsAt) + " " + pin;
    return line + context.text(textAfterLoadPin);
}

}  // namespace

// Gives one general line for each of the two types, however many such loads there are.
// bLoadListCautions names the single loads and their pins.
MessageLines bLoadTypeCautions(const MessageContext& context) {
    const TrussLoadList& list = context.analysed.loadList;
    MessageLines lines = lineIf(context, holdsLoadOfType(list, LoadType::angled), textAngledLoads);
    if (holdsLoadOfType(list, windScreen)) lines.push_back(context.text(textWindScreenLoads));
    return lines;
}

MessageLines bLoadListCautions(const MessageContext& context) {
    MessageLines lines;
    for (const TrussLoadGroup& group : context.analysed.loadList.Groups) {
        // The loads of a repeated group would otherwise be listed a second time.
        if (group.RepeatsAnother) continue;
        // Loads count from 1 and last() is itself a valid position, so the loop must include it.
        for (int load = 1; load <= group.Loads.last(); ++load) {
            if (const auto name = specialLoadName(group.Loads[load]))
                lines.push_back(loadLine(context, *name, group, load));
        }
    }
    return lines;
}

MessageLines extraLoadCheckCaution(const MessageContext& context) {
    return lineIf(context, bExtraLoadCheckApplies(context.parameters), textExtraLoadCheck);
}

MessageLines bConcentratedLoadMessage(const MessageContext& context) {
    const double load = context.parameters.ConcentratedLoadRequirement;
    if (load <= 0) return {};
    // A required load that cannot be checked must not pass unnoticed, so this line is sent to the
    // warnings explicitly. A requirement of zero or less has already returned without a line.
    if (!SafeLoadCaseApplies(context.input, context.job.chords, context.parameters)) {
        return {MessageLine(context.text(textConcentratedLoadNotChecked), MessageList::warnings)};
    }
    const MessageText line =
        replaceAll(withForceUnit(context, textConcentratedLoadChecked), "<####>", forceText(context, load));
    return {replaceAll(line, "<AREA>", context.units.lengthText(safeLoadSide, false, "0"))};
}

MessageLines bDeckWidthWarning(const MessageContext& context) {
    constexpr double tolerance = 0.01;  // inches
    constexpr int lastUserGroup = 9;
    // The tolerance keeps rounding from raising a warning: with a deck width of 24, a spacing of
    // 24.005 passes and 24.02 does not.
    const double widest = context.properties.FloorMaterials.DeckMaximumEffectiveWidth + tolerance;
    const std::string applicationComment = context.services.texts.caption(textApplicationGroupComment);

    bool applicationTooWide = false;
    std::vector<std::string> numbers;
    for (const TrussLoadGroup& group : context.analysed.loadList.Groups) {
        if (group.RepeatsAnother || group.LoadGroupOCSpacing <= widest) continue;
        // The application's own group is recognised by its comment, not its number. The caption
        // read here must therefore match the comment stored with the group, or the group is
        // treated as one of the user's.
        if (platform::sameText(group.LoadGroupComment, applicationComment)) {
            // This is tested before the group number, so the application group counts even when
            // its number is above 9. Other groups above 9 are left out of the line.
            applicationTooWide = true;
        } else if (group.LoadGroup <= lastUserGroup) {
            numbers.push_back(platform::plain(group.LoadGroup));
        }
    }
    if (numbers.empty() && !applicationTooWide) return {};

    MessageText line = context.text(textWiderThanDeck);
    // The line is built from up to two parts. Groups 2 and 5 are listed as "2, 5", and the joining
    // word is added only when the application loads are too wide as well.
    if (!numbers.empty()) line += " " + context.text(textWideGroups) + " " + platform::join(numbers, ", ");
    if (!numbers.empty() && applicationTooWide) line += " " + context.text(textAndWord);
    if (applicationTooWide) line += " " + context.text(textWideApplicationLoads);
    // The filter is given the line before its full stop is added, so texts to be hidden have to
    // match without it.
    if (isHiddenFromClient(context, line)) return {};
    return {line + "."};
}

}  // namespace trelvapi
