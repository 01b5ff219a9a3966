// clsInputData: what is refused before a design begins. Every design passes through here.
#include <cmath>

#include "clsInputData.h"
#include "member/design/ProfileRise.h"
#include "member/services/clsErrorHandle.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::int32_t noSearchWithHoles = 1547;

[[noreturn]] void refuseDesign(const std::string& reason) {
    throw platform::Error(informationError, reason, designRefusalSource);
}

[[noreturn]] void refuseErrors(const std::string& reason) {
    refuseDesign("Cannot design with errors: " + reason);
}

// The rows of loads follow either choice. Beside the application load of a roof none is offered as snow.
[[noreturn]] void refuseMixture(const MemberValues& member) {
    refuseDesign(std::string("Cannot mix snow and roof load durations. ") +
                 (member.AppLoadDurIndex == Roof ? "Choose a snow roof as the occupancy."
                                                 : "Choose Snow as the duration of the roof loads."));
}

// In the place of a product or size that is not offered, or not any more, the candidate stands on another.
void checkProduct(const IDesign& design) {
    const bool taperMayFitLater = design.IsTapered() && design.EndDepth(1) == 0;
    if (const std::string reason = design.whyNotOffered(); !reason.empty() && !taperMayFitLater)
        refuseDesign(reason);
}

void checkPlies(const IDesign& design, int mostPlies) {
    if (design.Multiple() > mostPlies)
        refuseDesign("This product is not offered in " + platform::plain(design.Multiple()) + " plies.");
}

// No beam is designed without a width, though its loads may need none.
void checkTributary(const clsInputData& input, const IDesign& design) {
    if (!design.IsBeam() || input.InputDetail().Tributary != 0) return;
    const bool hasAreaLoads = input.NeedOC() || design.AppLiveLoad != 0 || design.AppDeadLoad != 0;
    const std::string reason = "Tributary width must be input for beams";
    refuseDesign(!hasAreaLoads
                     ? reason + "."
                     : reason + " when any uniform load is input as PSF or any point load is input as PLF.");
}

void checkSlope(const IDesign& design, float slope) {
    if (design.Profile() == parallelProfile || std::abs(slope) >= leastProfileSlope) return;
    refuseErrors(std::string(design.Profile() == pitchedProfile ? "A pitched" : "A tapered") +
                 (design.IsLattica() ? " truss needs a top chord slope." : " member needs a slope."));
}

// The rules for holes need the product and its place in the floor.
[[noreturn]] void refuseSearch(const MemberValues& member, const StringTable& texts) {
    std::vector<std::string> missing;
    if (member.Product.empty()) missing.push_back("one series");
    if (member.Depth == 0) missing.push_back("one depth");
    if (member.Tributary == 0) missing.push_back("one spacing");
    std::string choices = platform::join(missing, ", ");
    if (missing.size() > 1) choices.replace(choices.rfind(", "), 2, " and ");
    refuseDesign(texts[noSearchWithHoles] + " Choose " + choices + " on the Design page.");
}

// With a shorter duration a floor would seem stronger, and as Dead the load would count in no live load
// deflection.
bool fitsUse(std::int16_t duration, const IDesign& design) {
    return design.IsFloor() ? duration == Floor : duration != Dead;
}

}  // namespace

void clsInputData::checkRecord() const {
    const clsInput& member = InputDetail();
    for (int span = member.Span.First; span < member.Span.Last; ++span)
        if (member.Span[span] == 0 && member.Span[span + 1] != 0)
            refuseErrors("Span " + platform::plain(span) + " has no length, though another one follows it.");
    if (design().Profile() == pitchedProfile && member.Slope < 0)
        refuseErrors("A pitched member cannot have a negative slope.");
    if ((member.AppLiveLoad != 0 || member.AppPartitionLoad != 0) &&
        !fitsUse(member.AppLoadDurIndex, design()))
        refuseErrors(
            "The duration of the live load does not fit the use of the member. Choose its occupancy.");
    for (const LoadRow& load : member.Loading.rows())
        if (load.LoadDurationIndex == Dead && load.hasLiveLoad())
            refuseErrors("A load has a live part, but the duration Dead.");
}

void clsInputData::checkInput(TaperedSearch taperedSearch) {
    IDesign& member = design();
    member.ResetFind(true);
    if (InputDetail().MixedLoadDurations()) refuseMixture(InputDetail());
    if (taperedSearch == TaperedSearch::refused && !openWeb && member.IsTapered() && member.DesignBest())
        refuseDesign("Cannot optimize with tapered profiles.");
    if (member.DesignBest() && !member.AllowBest()) refuseSearch(InputDetail(), services.texts);
    try {
        CheckAllLoads();
        if (!openWeb) checkPlies(member, properties.MaximumMultiple(member.Category()));
        member.LookupItem();  // the rules for holes ask for its size too
        checkProduct(member);
        CheckHoleErrors();
    } catch (const platform::Error& error) {
        refuseErrors(error.what());
    }
    checkSlope(member, InputDetail().Slope);
    checkTributary(*this, member);
}

}  // namespace selvara
