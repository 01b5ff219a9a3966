// What a designer reads about a candidate: notes on its supports and plies, and the checks that it fails.
#include <algorithm>
#include <cmath>

#include "EntryByNumber.h"
#include "clsProduct.h"
#include "member/services/modTools.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// Positions in the string table of the properties. 1796 serves twice: as textReinforce + 3 it
// names both ends, and as textBothCantilevers it is the base for the side texts 1797 and 1798.
enum TextNumber : std::int32_t {
    textEndReaction = 161,
    textIntermediateReaction = 162,
    textShear = 163,
    textPositiveMoment = 164,
    textNegativeMoment = 165,
    textHoleShear = 167,
    textReinforcedCapacities = 1792,
    textReinforce = 1793,        // the next three name the ends
    textBothCantilevers = 1796,  // the next two name the sides
    textInstallationDetail = 1799,
};

constexpr float levelEnough = 0.25f;  // inches in a foot; a steeper member needs care at its supports

std::string percentLine(const std::string& check, float share) {
    return check + " " + platform::plain(platform::toInt32(share * 100)) + "%\r\n";
}

}  // namespace

std::string clsProduct::BasicLoadNotes() const {
    if (basicLoad == 0) return {};
    return "Joist design includes consideration for a " + platform::plain(basicLoad) +
           " lb load distributed over a 30\" square area and all live loads removed." +
           (halvesBasicLoad ? " One joist carries half of it." : "");
}

std::string clsProduct::ControlReactionNotes(float slope) const {
    std::string notes;
    // Without a saved bearing case there is nothing to report, not even the slope.
    if (!bearings) return notes;
    const auto add = [&](platform::Text note) { notes = AppendNote(notes, note, "  "); };
    for (const int support : {1, 2}) {
        const std::string name = support == 1 ? "End" : "Intermediate";
        // The failure note takes the place of the length, since no bearing length helps a support
        // that cannot bear.
        if (cannotBear(support))
            add(name + " reaction capacity exceeded");
        else if (const std::string bearing = countedBearing(support); !bearing.empty())
            add(name + " bearing length required is " + bearing);
    }
    if (std::abs(slope) > levelEnough)
        add(ICrossSection() ? "Birdsmouth and beveled plate conditions require additional consideration."
                            : "Sloped connections require additional consideration.");
    if (reinforcedSides > 0) {
        const StringTable& texts = properties->texts();
        // Ends 3 and sides 2 join the texts 1793, 1796, 1798 and 1799. An end number outside 1 to
        // 3 only drops the name of the ends, which leaves a sentence that speaks of the sides
        // alone.
        const bool knowsEnd = reinforcedEnds >= 1 && reinforcedEnds <= 3;
        add(texts[textReinforcedCapacities]);
        add(texts[textReinforce] + (knowsEnd ? texts[textReinforce + reinforcedEnds] : "") +
            texts[textBothCantilevers + reinforcedSides] + texts[textInstallationDetail]);
    }
    if (!ICrossSection()) add("Support bearing length requirements must be checked separately.");
    return notes;
}

// What an I-joist's capacities count on at such supports; empty where the member has none.
std::string clsProduct::countedBearing(int support) const {
    if (!ICrossSection()) return {};
    const auto [plain, stiffened] = entryOf(bearings->Longest, support);
    // The plain length is noLengthApplies once a case needed stiffeners, so this test has to come
    // before the one for a length above 0, and the stiffened length is the one to name.
    if (plain == noLengthApplies) return platform::plain(stiffened) + " in with web stiffeners";
    return plain > 0 ? platform::plain(plain) + " in" : "";
}

std::string clsProduct::MultipleNote() const {
    return plies < 2 ? "" : "Connect multiple ply members per Vostrel™ Installation Guidelines.";
}

std::string clsProduct::noFeasibleDesign(platform::Text memberKind) {
    return "A feasible " + std::string(memberKind) +
           " design meeting the selected criteria could not be found. Please consider different series, "
           "depth, and/or spacing. Contact your local Vostrel™ technical representative for further "
           "assistance.";
}

// 1 and -1 ask for the positive and the negative moment, true and false for the end and the inner
// reaction. The 0 after the switch answers for a value that is no enumerator.
float clsProduct::shareUsed(StrengthCheck check) const {
    switch (check) {
        case StrengthCheck::endReaction:
            return PercentReactionControl(true);
        case StrengthCheck::innerReaction:
            return PercentReactionControl(false);
        case StrengthCheck::shear:
            return PercentShearControl();
        case StrengthCheck::positiveMoment:
            return PercentMomentControl(1);
        case StrengthCheck::negativeMoment:
            return PercentMomentControl(-1);
        case StrengthCheck::holeShear:
            return PercentHoleShearControl();
    }
    return 0;
}

// Reactions fail by their bearing and not by their share, so one with a share below passLimit can
// be listed too. The order of the pushes is the order of the lines in OverStressedMsg.
std::vector<StrengthCheck> clsProduct::failedChecks() const {
    using enum StrengthCheck;
    std::vector<StrengthCheck> failed;
    if (cannotBear(1)) failed.push_back(endReaction);
    if (cannotBear(2)) failed.push_back(innerReaction);
    for (const StrengthCheck check : {shear, positiveMoment, negativeMoment, holeShear})
        if (shareUsed(check) >= passLimit) failed.push_back(check);
    return failed;
}

std::string clsProduct::OverStressedMsg() const {
    if (DesignOrAnalysisDidNotRun()) return noFeasibleDesign(ICrossSection() ? "joist" : "beam");

    // The value of the enumerator is the index here, so the names have to stand in the order of
    // the StrengthCheck values.
    constexpr TextNumber names[] = {textEndReaction,    textIntermediateReaction, textShear,
                                    textPositiveMoment, textNegativeMoment,       textHoleShear};
    std::string message;
    for (const StrengthCheck check : failedChecks()) {
        const std::string& name = properties->texts()[names[static_cast<int>(check)]];
        const float share = shareUsed(check);
        // A share of 0.98 with a failed bearing gets the wording without a percentage, as 98%
        // would read like a pass. A share of 1.5 gives 150%.
        message += share < passLimit ? name + " capacity exceeded.\r\n" : percentLine(name, share);
    }
    return message;
}

}  // namespace selvara
