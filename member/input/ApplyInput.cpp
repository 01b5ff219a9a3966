// clsInputData: tells new spans and a new design what was entered for the member.
#include <algorithm>

#include "ApplyHangers.h"
#include "FloorMaterials.h"
#include "Refusals.h"
#include "clsInputData.h"
#include "member/products/clsSystem.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

MemberProfile profileOf(const std::string& name) {
    if (name.empty()) return parallelProfile;
    if (const auto profile = profileNamed(name)) return *profile;
    throw platform::Error(platform::errObjectBase, "\"" + name + "\" is no profile.", "clsInputData");
}

std::string nameIn(const platform::Grid& choices, std::int32_t code) {
    for (std::size_t i = 0; i < choices[0].size(); ++i)
        if (platform::as<std::int32_t>(choices[0][i]) == code) return platform::textOf(choices[1][i]);
    return {};
}

}  // namespace

void clsInputData::forgetLastDesign() {
    design().forgetProduct();
    AppendAppLoads(0, 0, 0, 0, 0, Dead);  // the next design makes their rows anew
    durations = {allowableStressDurations, limitStatesDurations};
    useDurations();
}

// Every value goes the way of one that is being entered, with its checks. Those that others need come first.
void clsInputData::applyInput() {
    const MemberValues member = InputDetail();
    forgetLastDesign();
    IsLattica(IsLatticaSeries(member.Series));
    TypeUse(member.AppMemUse);
    Category(member.Series);
    ProductType(member.Product);
    Grade(member.Grade);

    RedimSpans();
    for (int span = 1; span <= member.Span.Last; ++span) Span(span, member.Span[span]);
    OHLeft(member.OHLeft);
    OHRight(member.OHRight);
    if (const auto refusal = slopeRefusal(member.Slope))  // an entry would be set to 0
        refuse(*refusal, services.texts);
    Slope(member.Slope);
    ClearSpan(member.ClearSpan);
    UnbracedLengthTop(member.UnBracedTop);
    UnbracedLengthBottom(member.UnBracedBottom);
    BearingLocation(member.BearingLocation);
    UpdateLoadingOverallLength();

    Width(member.Width);
    Profile(profileOf(member.Profile));
    InputDetail().Profile = member.Profile;  // also an empty name, so that the member has not changed
    EndDepth(1, member.Depth);
    Multiple(member.Multiple);
    Tributary(member.Tributary);
    Repetitive(member.Repetitive);
    Vented(member.Vented);
    CheckPerformance(member.CheckPerformance);
    DeflectionCriteriaLL(member.LLDefl);
    DeflectionCriteriaTL(member.TLDefl);
    for (const FloorMaterial& material : floorMaterials) {
        const std::int32_t code = member.*material.Code;
        (this->*material.Choose)(static_cast<std::int16_t>(code),
                                 nameIn(Vibration().PickList(material.Choices), code));
    }

    AppClassID(member.AppClassID);
    const auto occupancy = properties.System().AppClassInfo(member.AppClassID);
    Residential(occupancy && occupancy->Residential);
    AppLiveLoad(member.AppLiveLoad);
    AppDeadLoad(member.AppDeadLoad);
    AppPartitionLoad(member.AppPartitionLoad);
    AppRoamingLoad(member.AppRoamingLoad);
    AppSafeLoad(member.AppSafeLoad);
    AppLoadDurationIndex(member.AppLoadDurIndex);
    AppLoadDuration(member.AppLoadDur);

    for (const int end : {1, 2}) HungEnd(*this, properties, end).apply();
}

}  // namespace selvara
