/*
 * Runs one design on the truss engine and hands its results back as copies. Run builds a fresh
 * member, shares it with the connector, fills it in two stages around the engine's start and asks
 * for the design. What comes back is kept in member and tested by makesSense before Run returns;
 * the readers reach it through answer() and product(), which throw while member is empty. The
 * engine's lists are counted from 1, hence the loops that run up to and including the count.
 */
#include "cQW_Input.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"
#include "truss/link/ChildServer.h"

namespace selvara {
namespace {

using platform::Error;

constexpr std::int32_t currentProduct = 1;  // the engine puts the truss that it designs there

bool areFinite(std::initializer_list<double> numbers) {
    return std::ranges::all_of(numbers, [](double number) { return std::isfinite(number); });
}

// The support widths and the tributary width go into later arithmetic, where a NaN would spread
// through the sums and turn comparisons false, so they are tested once, when the answer arrives.
bool hasFiniteSizes(const mirevo::Product& truss) {
    return areFinite({truss.LeftEndDepth, truss.RightEndDepth, truss.RidgeDepth, truss.TributaryWidth}) &&
           std::ranges::all_of(std::array{mirevo::QW_Left, mirevo::QW_Right}, [&](int end) {
               return areFinite(
                   {truss.GetBearingHeight(end), truss.GetBearingWidth(end), truss.SupportWidth[end]});
           });
}

bool areFiniteReactions(const CaseReactions& each) {
    return areFinite({each.Live[1], each.Live[2], each.Total[1], each.Total[2]});
}

// A lambda object can be handed to all_of without naming a type, which a function template could
// not. It serves both the deflections of a ranked item and those of a design case.
constexpr auto areFiniteDeflections = [](const auto& each) {
    return std::ranges::all_of(
        std::array{mirevo::Loc_LeftCant, mirevo::Loc_RighCant, mirevo::Loc_MainSpan}, [&](int span) {
            return areFinite({each.LiveLoadDeflectionPos[span], each.LiveLoadDeflectionNeg[span],
                              each.TotalLoadDeflectionPos[span], each.TotalLoadDeflectionNeg[span]});
        });
};

bool isFiniteItem(const mirevo::OptimizedItem& item) {
    return areFinite({item.Ranking, item.LeftEndDepth, item.RightEndDepth, item.RidgeDepth, item.Spacing}) &&
           areFiniteDeflections(item.Deflections);
}

}  // namespace

std::int32_t cQW_Input::Run(const trelvapi::ServerSource* server, const TrussRequest& request) {
    // Cleared first, so that a run that throws cannot leave the results of an earlier one to be
    // read.
    member.reset();
    if (!server) throw trelvapi::serverNotAvailable("the program has no server");
    const auto asked = std::make_shared<mirevo::Member>();
    // A second run on the same object destroys the former connector here before the new one is
    // built.
    connector.emplace(*server);
    // The settings are written before the engine gets the member, the rest of the request after
    // PreInitialize and before RunDesign.
    writeUnitsAndApplication(request, *asked->Settings());
    connector->CombinedEngineObject(asked);
    connector->PreInitialize();
    writeMember(request, *asked);
    const std::int32_t status = connector->RunDesign();

    // Must be set before makesSense, which reads through answer() and would throw on an empty
    // member.
    member = asked;
    if (!makesSense(status)) {
        member.reset();
        throw trelvapi::serverNotAvailable("its answer makes no sense");
    }
    // Only a positive status throws. The member stays set, because stoppedBy reads the engine's
    // messages from it; a status of 0 or less goes back to the caller.
    if (status > 0) throw stoppedBy(status);
    return status;
}

// An error, such as that of a full disk, tells nothing about the truss.
Error cQW_Input::stoppedBy(std::int32_t status) const {
    // The last message meant for the user gives the reason. With none, the number has to do: a
    // status of 7 reads "The truss was not designed. Error 7."
    const std::vector<mirevo::Message> reasons = listedMessages();
    const std::string reason =
        reasons.empty() ? "Error " + platform::plain(status) + "." : reasons.back().MessageString;
    return {trelvapi::errServerNotAvailable, "The truss was not designed. " + reason, "cQW_Input"};
}

bool cQW_Input::makesSense(std::int32_t status) const {
    // The product and the settings are tested before anything else, as the calls below dereference
    // both: product() the first, durationFactor the second.
    if (member->Products_Count() < currentProduct || !member->Settings()) return false;
    const mirevo::Output& output = *product().Output();
    if (!hasFiniteSizes(product()) || !std::ranges::all_of(ranking(), isFiniteItem) ||
        !areFinite({output.CriticalComponentPercent, output.BearingClipCapacity(),
                    output.BottomChordBraceSpacing, output.NetUplift[1].Value, output.NetUplift[2].Value}))
        return false;
    const std::vector<CaseReactions> atSupports = reactions();
    const std::vector<mirevo::PatternDesignValue> inSpans = deflections();
    // A truss that was refused may come without reactions or deflections, a designed one may not.
    // deadReaction in clsAnalysisQW relies on this when it takes the first row.
    if (status == trelvapi::trussDesigned && (atSupports.empty() || inSpans.empty())) return false;
    return std::ranges::all_of(atSupports, areFiniteReactions) &&
           std::ranges::all_of(inSpans, areFiniteDeflections);
}

// The method is const but the member it returns is not, since the constness of a shared_ptr does
// not extend to what it points to.
mirevo::Member& cQW_Input::answer() const {
    if (!member) throw Error(platform::errObjectNotSet, "No truss was designed.", "cQW_Input");
    return *member;
}

const mirevo::Product& cQW_Input::product() const {
    return *answer().Products(currentProduct);
}

OpenWebResults::Output cQW_Input::DesignOutput() const {
    const mirevo::Output& output = *product().Output();
    // Stays 0 when there are no design checks. A ratio that is NaN is passed over, because max
    // keeps its first argument when the comparison is false.
    double partPercent = 0;
    for (std::int32_t i = 1; i <= output.CriticalDesignChecks_Count(); ++i)
        partPercent = std::max<double>(partPercent, output.GetCriticalDesignCheckByIndex(i)->Ratio);
    return {output.CriticalComponentPercent, output.BottomChordBraceSpacing, output.PricingLoad,
            output.PricingIndex, partPercent};
}

std::string cQW_Input::BearingInfo(int end) const {
    const mirevo::Product& truss = product();
    const auto inches = [](float size) { return platform::plain(size) + "\""; };
    const bool onTop = answer().BearingLocation[end] == mirevo::QW_Top;
    return std::string(end == mirevo::QW_Left ? "Left" : "Right") +
           " Support: " + (onTop ? "Top " : "Bottom ") + truss.GetBearingDesc(end) +
           ", Approx. clip height " + inches(truss.GetBearingHeight(end)) +
           ", Approx. clip width: " + inches(truss.GetBearingWidth(end)) +
           " Assumed bearing width: " + inches(truss.SupportWidth[end]);
}

std::vector<mirevo::OptimizedItem> cQW_Input::ranking() const {
    // The ranked list hangs on the output of the member as a whole, not on that of the product.
    // The engine's order is kept.
    const mirevo::Output& list = *answer().Output();
    std::vector<mirevo::OptimizedItem> items;
    for (std::int32_t i = 1; i <= list.Optimized_ItemCount(); ++i)
        items.push_back(*list.Optimized_GetItem(i));
    return items;
}

std::vector<CaseReactions> cQW_Input::reactions() const {
    const mirevo::Output& output = *product().Output();
    std::vector<CaseReactions> all;
    // Flattens combinations and their patterns into one list: two combinations with 3 and 2
    // patterns give five rows. The order must stay, as the first row is taken for the dead load
    // alone.
    for (std::int32_t i = 1; i <= output.LoadCombinationDesignValues_Count(); ++i) {
        const auto combination = output.GetLoadCombinationDesignValueByIndex(i);
        const float duration = durationFactor(*answer().Settings(), combination->LoadDurationClass);
        for (std::int32_t pattern = 1; pattern <= combination->SupportDesignValues_Count(); ++pattern) {
            const auto values = combination->GetSupportDesignValueByIndex(pattern);
            all.push_back({values->ReactionLive, values->ReactionTotal, duration});
        }
    }
    return all;
}

GoverningReaction cQW_Input::netUplift(int support) const {
    const mirevo::SupportUplift& uplift = product().Output()->NetUplift[support];
    return {uplift.Value, durationFactor(*answer().Settings(), uplift.LoadDurationClass)};
}

std::vector<mirevo::PatternDesignValue> cQW_Input::deflections() const {
    const mirevo::Output& output = *product().Output();
    std::vector<mirevo::PatternDesignValue> all;
    for (std::int32_t i = 1; i <= output.LoadCombinationDesignValues_Count(); ++i) {
        const auto combination = output.GetLoadCombinationDesignValueByIndex(i);
        for (std::int32_t span = 1; span <= combination->SpanDesignValues_Count(); ++span)
            all.push_back(*combination->GetSpanDesignValueByIndex(span));
    }
    return all;
}

// Includes the messages flagged Ignore. carriedText searches this list and not listedMessages, so
// that it also finds a carrier that is not meant for the user.
std::vector<mirevo::Message> cQW_Input::messages() const {
    const mirevo::Output& output = *product().Output();
    std::vector<mirevo::Message> all;
    for (std::int32_t i = 1; i <= output.Messages_Count(); ++i) all.push_back(*output.GetMessageByIndex(i));
    return all;
}

std::vector<mirevo::Message> cQW_Input::listedMessages() const {
    std::vector<mirevo::Message> listed = messages();
    std::erase_if(listed, [](const mirevo::Message& message) { return message.Ignore; });
    return listed;
}

// The first message with the number wins. No value means that there was no such message, which
// differs from one with an empty text.
std::optional<std::string> cQW_Input::carriedText(mirevo::KnownMessage carrier) const {
    for (const mirevo::Message& message : messages())
        if (message.MessageID == carrier) return message.MessageString;
    return {};
}

}  // namespace selvara
