/*
 * Turns a truss as it was entered into the member that the truss engine designs. Loads entered by
 * the foot or the square foot are divided on the way, so that they leave in pounds and inches. The
 * steps of writeMember build on each other: the first product takes the first depth and spacing,
 * the supports may take their widths from that product, the lengths are corrected by those widths,
 * and the loads reach as far as the lengths do. The settings come from the request alone.
 */
#include "TrussRequest.h"

#include <algorithm>
#include <cmath>

#include "member/design/ProfileRise.h"
#include "member/model/TypeUseIndex.h"
#include "member/services/BuildingCodes.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using mirevo::QW_Left;
using mirevo::QW_Right;
using mirevo::Settings;
using platform::inchesPerFoot;
using platform::widened;

constexpr double squareInchesPerFoot = inchesPerFoot * inchesPerFoot;
constexpr double shallowestEnd = 12, deepestEnd = 144;  // inches
constexpr std::int32_t trussQuantity = 1000;
// The panel ID packs two numbers: topping 2 on deck 5 gives 2 * 4096 + 5 = 8197. A deck number of
// 4096 or more would run into the topping.
constexpr std::int32_t toppingStep = 4096;  // in SheathingPanelID
constexpr std::int32_t otherRoof = 0;       // as ApplicationType; SysT_Roof is one under snow
constexpr std::int32_t betweenCentreLines = 0;

// Ties a load's class to the setting that holds its duration factor, so that writeSettings and
// durationFactor share one table.
struct LoadType {
    mirevo::LoadClass Class;
    float Settings::*Factor;
};
// The types stand in the order of LoadDurationIndex.
constexpr auto loadTypes = std::to_array<LoadType>({
    {mirevo::LC_Dead, &Settings::LoadDurationFactorDead},
    {mirevo::LC_Floor, &Settings::LoadDurationFactorFloor},
    {mirevo::LC_Snow, &Settings::LoadDurationFactorSnow},
    {mirevo::LC_Roof, &Settings::LoadDurationFactorRoof},
    {mirevo::LC_Wind, &Settings::LoadDurationFactorWind},
    {mirevo::LC_Seismic, &Settings::LoadDurationFactorSeismic},
});
// A load type without its row here stops the build, since the loop in writeSettings would run past
// the end of the table.
static_assert(loadTypes.size() == loadTypeCount);

mirevo::LoadClass classOf(std::int16_t loadType) {
    return mirevo::itemAt(loadTypes, loadType + 1).Class;
}

// ---- Settings

// The type that the engine gives the application load: it goes by the member's use.
LoadDurationIndex applicationLoadType(const TrussRequest& request) {
    // The use settles floors before the entered type is looked at. A roof joist entered with a
    // Floor load still counts as Roof.
    const std::int32_t use = request.Candidate.Application;
    if (isFloor(use)) return Floor;
    return use == snowRoofJoist || request.Application.LoadDurationIndex == Snow ? Snow : Roof;
}

// The engine has one factor for each type of load, so none may be above one that was entered for that type.
DurationFactors durationFactors(const TrussRequest& request) {
    DurationFactors factors =
        isCanadian(request.DesignMethod) ? limitStatesDurations : allowableStressDurations;
    const auto limit = [&](std::int16_t loadType, float entered) {
        float& factor = mirevo::itemAt(factors, loadType + 1);
        // Zero changes nothing, nor does an entry above the factor so far, so the order of the
        // rows does not matter. Snow that is lowered at all goes to 1 or below: 1.1 against 1.15
        // gives 1.
        if (entered > 0 && entered < factor) factor = loadType == Snow ? std::min(entered, 1.0f) : entered;
    };
    // The entry bounds the type that the engine will use, not the one entered: a roof joist with a
    // Floor load of duration 1 brings the Roof factor from 1.25 down to 1.
    limit(applicationLoadType(request), request.Application.LoadDuration);
    for (const AnalysisLoad& load : request.Loads) limit(load.LoadDurationIndex, load.LoadDuration);
    return factors;
}

mirevo::enmCeilingType ceilingType(std::int16_t ceiling) {
    return ceiling == 1   ? mirevo::CT_HalfInchGypsum
           : ceiling == 2 ? mirevo::CT_FiveEightsGypsum
                          : mirevo::CT_Suspended;
}

void writeSettings(const TrussRequest& request, Settings& settings) {
    const OpenWebCandidate& truss = request.Candidate;
    writeUnitsAndApplication(request, settings);
    settings.BuildCode = isCanadian(request.DesignMethod) ? mirevo::BuildCode_NBCC : mirevo::BuildCode_UBC;
    settings.CodeEdition = buildingCode(request.DesignMethod).Year;
    settings.DesignMeth = isLimitStates(request.DesignMethod) ? mirevo::DM_LSD : mirevo::DM_ASD;
    settings.MembType = mirevo::MT_Joist;
    settings.StructuralClass = truss.Residential ? mirevo::SC_Residential : mirevo::SC_Commercial;
    settings.CeilingType = ceilingType(truss.CeilingMaterial);
    settings.SheathingPanelID = truss.ToppingMaterial * toppingStep + truss.DeckMaterial;
    settings.UseGlueNailedDecking = truss.Glued;
    settings.AllowMemberIncrease = truss.Repetitive;
    settings.AllowUnbalancedSnowLoading = applicationLoadType(request) == Snow;
    settings.ConcentratedLoadRequirement = request.Run.BasicLoad;
    // Tapered and pitched trusses carry their rise in the depths from depthsOf, so their slope is
    // told as 0.
    settings.MemberSlope = truss.Profile == parallelProfile ? widened(request.Run.RoofSlope) : 0;

    const DurationFactors factors = durationFactors(request);
    for (int loadType = Dead; loadType < loadTypeCount; ++loadType)
        settings.*loadTypes[loadType].Factor = factors[loadType];
    settings.Action = mirevo::apiDesignOnly;  // with several choices the engine ranks them by itself
}

// ---- The choices: series, depths and spacings

template <class Value>
std::vector<Value> listOr(const std::vector<Value>& list, const Value& single) {
    // The result has at least one element, so the first depth, spacing and product can be counted
    // on later.
    return list.empty() ? std::vector{single} : list;
}

// The profile decides where the rise goes. From 14.5 in, a rise of 5.8 in gives a tapered truss
// 20.3 in at its right end; a rise of 2.9 in gives a pitched one 17.4 in at the ridge and leaves
// both ends at 14.5.
mirevo::DepthSet depthsOf(const TrussRequest& request, double left) {
    const auto profile = static_cast<MemberProfile>(request.Candidate.Profile);
    const float rise = profileRise(profile, request.Run.RoofSlope, request.Application.OverallLength);
    const double deepest = platform::roundEven(left + widened(rise), 4);
    return {left, profile == taperedProfile ? deepest : left, profile == pitchedProfile ? deepest : 0};
}

void writeSizes(const TrussRequest& request, mirevo::Member& member) {
    // The single spacing is entered in feet, 2 for 24 in, while OCList is in inches already.
    const double spacing = platform::roundEven(request.Run.OC * inchesPerFoot, 4);
    for (const double inches : listOr(request.Run.OCList, spacing)) member.AddTributaryWidth(inches);
    for (const double depth : listOr(request.Run.DepthList, widened(request.Candidate.Depth)))
        member.AddDepths(depthsOf(request, depth));
    member.MinimumEndDepth(shallowestEnd);
    member.MaximumEndDepth = deepestEnd;
}

float overhangAt(const TrussRequest& request, int end) {
    return end == QW_Left ? request.LeftOverhang : request.RightOverhang;
}

// Bit 1 tells that the left end bears on its bottom chord, bit 2 the right one.
mirevo::LatticaChord bearingChord(const TrussRequest& request, int end) {
    // The end itself serves as the mask: 3 puts both ends on the bottom chord, 0 both on the top
    // one.
    return (request.Run.BearingLocation & end) != 0 ? mirevo::QW_Bottom : mirevo::QW_Top;
}

void addFirstProduct(const TrussRequest& request, mirevo::Member& member) {
    mirevo::Product& product = *member.AddProduct();
    const mirevo::DepthSet depths = member.Depths(1).value_or(mirevo::DepthSet{});
    product.Profile = request.Candidate.Profile + 1;
    product.LeftEndDepth = depths.LeftEndDepth;
    product.RightEndDepth = depths.RightEndDepth;
    product.RidgeDepth = depths.RidgeDepth;
    product.TributaryWidth = member.TributaryWidth(1);
    product.Treatment = mirevo::Untreated;
    product.Plies = 1;
    product.Quantity = trussQuantity;
}

void writeProducts(const TrussRequest& request, mirevo::Member& member) {
    const std::vector<std::string> names = listOr(request.Run.ProductList, request.Candidate.Series);
    addFirstProduct(request, member);
    for (std::int32_t number = 1; number <= std::ssize(names); ++number) {
        const std::string& name = names[number - 1];
        // A clone keeps the profile that addFirstProduct set, so what is left to write is the
        // series and its support widths.
        mirevo::Product& product = number == 1 ? *member.Products(1) : *member.CloneProduct();
        product.Series = mirevo::seriesCode(name);
        for (const int end : {QW_Left, QW_Right})
            product.SupportWidth[end] = static_cast<float>(mirevo::Product::SupportMinWidth(
                name, bearingChord(request, end), 0, overhangAt(request, end)));
    }
}

// ---- Supports and lengths

std::int32_t supportMaterial(std::int32_t entered) {
    constexpr mirevo::SupportMaterial offered[] = {mirevo::GlulamOrSolidSawnLumberBeam,
                                                   mirevo::VerticalLedgerOnMasonryWall,
                                                   mirevo::PocketInMasonryWall, mirevo::SteelSupport};
    return std::ranges::count(offered, entered) > 0 ? entered : mirevo::StudWall;
}

// The first letter decides, in either case. An empty name gives an empty letter and so the default
// clip.
mirevo::BearingClipType clipType(const std::string& name) {
    const std::string letter = platform::upper(name.substr(0, 1));
    return letter == "Z"   ? mirevo::CL_ZClip
           : letter == "P" ? mirevo::CL_PClip
           : letter == "T" ? mirevo::CL_TClip
                           : mirevo::CL_Default;
}

void writeSupports(const TrussRequest& request, mirevo::Member& member) {
    const OpenWebCandidate& truss = request.Candidate;
    for (const int end : {QW_Left, QW_Right}) {
        const bool isLeft = end == QW_Left;
        const float width = isLeft ? truss.BearingWidthLeft : truss.BearingWidthRight;
        // A width left at zero becomes the least width of the first product, so the products must
        // be written before. Further series do not change it.
        member.SupportWidth[end] = width > 0 ? width : member.Products(1)->SupportWidth[end];
        member.SupportMaterial[end] =
            supportMaterial(isLeft ? truss.SupportMaterialLeft : truss.SupportMaterialRight);
        member.BearingLocation[end] = bearingChord(request, end);
        member.SpanReference[end] = request.Run.ClearSpan ? mirevo::QW_OutsideFace : betweenCentreLines;
    }
    member.LeftBearingClip = clipType(truss.BearingClipLeft);
    member.RightBearingClip = clipType(truss.BearingClipRight);
}

// An overhang is told without the width of its support, and a clear span with the widths of both.
void writeLengths(const TrussRequest& request, mirevo::Member& member) {
    const auto overhang = [&](int end) {
        const double entered = widened(overhangAt(request, end));
        // 24 in over a support of 5.5 in are told as 18.5. Without the test, an end that has no
        // overhang would get a negative length.
        return entered > 0 ? entered - member.SupportWidth[end] : 0;
    };
    const double supports = member.SupportWidth[QW_Left] + member.SupportWidth[QW_Right];
    member.LeftOverhangLength = overhang(QW_Left);
    // A clear span of 240 in between supports of 3.5 and 3.875 in becomes 247.375, to match the
    // outside faces that writeSupports names as its reference.
    member.MainSpanLength = widened(request.Span) + (request.Run.ClearSpan ? supports : 0);
    member.RightOverhangLength = overhang(QW_Right);
}

// ---- Loads

mirevo::Load& addLoad(mirevo::Member& member, mirevo::LoadType type, mirevo::enmLoadStyle style) {
    // A new load ends where the truss ends, overhangs included, so the lengths must be written
    // first. addRow then sets the places of its own row.
    mirevo::Load& load = *member.AddLoad();
    load.TypeOfLoad = type;
    load.StyleOfLoad = style;
    load.LoadGroupID = mirevo::LT_Primary;
    load.EndLocation(member.LeftOverhangLength + member.MainSpanLength + member.RightOverhangLength);
    return load;
}

// Dead load is entered for each foot along the slope, and the engine takes it for each foot of the
// horizontal.
double alongSlope(const AnalysisRun& run) {
    // A slope of 9 in 12 has a cosine of 0.8, which makes the factor 1.25; a flat truss gets 1.
    return 1 / std::cos(std::atan(widened(run.RoofSlope) / run.BaseUnits));
}

// The engine takes snow at the level of service, and wind at that of strength under American codes.
double liveLoadScale(std::int16_t loadType, std::int32_t designMethod) {
    constexpr double serviceWind = 0.6;
    const BuildingCode& code = buildingCode(designMethod);
    if (loadType == Snow) return code.ServiceSnow();
    // Under a code whose own wind factor is 0.6 the scale is 1. Where that factor is 1, a wind of
    // -3 pounds per inch is raised to -3 / 0.6 = -5.
    return loadType == Wind && !isLimitStates(designMethod) ? code.ServiceWind() / serviceWind : 1;
}

void addApplicationLoad(mirevo::Member& member, double deadPsf, double livePsf, mirevo::LoadClass liveClass) {
    mirevo::Load& load = addLoad(member, mirevo::LT_Distributed, mirevo::LdStyleDistributed);
    load.IsApplicationLoad = load.IsSpacingSensitiveLoad = true;
    load.StartMagnitudeDead = load.EndMagnitudeDead = deadPsf / squareInchesPerFoot;
    load.StartMagnitudeLive = load.EndMagnitudeLive = livePsf / squareInchesPerFoot;
    load.LiveLoadClassification = liveClass;
}

void addRow(const TrussRequest& request, AnalysisLoad row, mirevo::Member& member) {
    // Must come before the test for an empty row: a point load may have end values left over, and
    // they would make a load out of nothing. The row is a copy, so the request stays as it was.
    if (row.PointLoad) {
        row.EndLL = row.StartLL;
        row.EndDL = row.StartDL;
        row.EndLocation = row.StartLocation;
    }
    if (row.StartLL == 0 && row.EndLL == 0 && row.StartDL == 0 && row.EndDL == 0) return;

    const bool isUniform = row.StartLL == row.EndLL && row.StartDL == row.EndDL;
    mirevo::Load& load = row.PointLoad
                             ? addLoad(member, mirevo::LT_Concentrated, mirevo::LdStyleConcentrated)
                             : addLoad(member, mirevo::LT_Distributed,
                                       isUniform ? mirevo::LdStyleDistributed : mirevo::LdStyleBoth);
    // Pounds pass as they are, plf are divided by 12 and psf by 144. A point load with UseOC is
    // entered for each foot across, so 120 becomes 10.
    const double perInch = 1 / ((row.PointLoad ? 1 : inchesPerFoot) * (row.UseOC ? inchesPerFoot : 1));
    const double live = perInch * liveLoadScale(row.LoadDurationIndex, request.DesignMethod);
    // A point load is not spread along the slope: on 9 in 12, 24 lb stay 24, while 24 plf become 2
    // * 1.25 = 2.5 pounds per inch.
    const double dead = perInch * (row.PointLoad ? 1 : alongSlope(request.Run));
    load.StartMagnitudeDead = widened(row.StartDL) * dead;
    load.EndMagnitudeDead = widened(row.EndDL) * dead;
    load.StartMagnitudeLive = widened(row.StartLL) * live;
    load.EndMagnitudeLive = widened(row.EndLL) * live;
    load.LiveLoadClassification = classOf(row.LoadDurationIndex);
    load.IsSpacingSensitiveLoad = row.UseOC;
    load.ReplacesApplicationLoad = row.Replace;

    // With a left overhang 60 in stay 60, as its entered length takes in the support. Without one
    // they move by the support's width, to 63.5 for 3.5 in.
    const double shift = request.LeftOverhang > 0 ? 0 : member.SupportWidth[QW_Left];
    load.StartLocation(widened(row.StartLocation) + shift);
    load.EndLocation(widened(row.EndLocation) + shift);
}

// The application load, the partitions and the roaming load are written even when they are zero,
// so the rows start at number 4.
void writeLoads(const TrussRequest& request, mirevo::Member& member) {
    const ApplicationLoadValues& application = request.Application;
    const std::int16_t liveType = application.LoadDurationIndex;
    addApplicationLoad(member, widened(application.DeadLoad) * alongSlope(request.Run),
                       widened(application.LiveLoad) * liveLoadScale(liveType, request.DesignMethod),
                       classOf(liveType));
    // The index is the count at this moment, so it must be set before another load is added.
    member.BaseLoadIndex(member.Loads_Count());
    // Partitions travel as the live magnitude of a load whose class is LC_Dead, and its dead part
    // stays 0.
    addApplicationLoad(member, 0, widened(application.PartitionLoad), mirevo::LC_Dead);
    member.BaseAdditionalLoadIndex(member.Loads_Count());

    mirevo::Load& roaming = addLoad(member, mirevo::LT_Anywhere, mirevo::LdStyleConcentrated);
    roaming.StartMagnitudeDead = roaming.EndMagnitudeDead = widened(application.RoamingLoad);

    // Rows marked as application loads are left out, since the application values above tell that
    // load already.
    for (const AnalysisLoad& row : request.Loads)
        if (row.ApplicationLoad == 0) addRow(request, row, member);
}

}  // namespace

void writeUnitsAndApplication(const TrussRequest& request, Settings& settings) {
    const LoadDurationIndex loadType = applicationLoadType(request);
    settings.UOMLength = 0;
    settings.ApplicationType = loadType == Floor  ? mirevo::SysT_Floor
                               : loadType == Snow ? mirevo::SysT_Roof
                                                  : otherRoof;
}

// The member must be new. Several steps append, and on a member with older contents number 1 would
// be an older product or depth.
void writeMember(const TrussRequest& request, mirevo::Member& member) {
    member.MemberTypeID = request.Run.Mark;
    writeSizes(request, member);
    writeProducts(request, member);
    writeSupports(request, member);
    writeLengths(request, member);
    writeLoads(request, member);
    writeSettings(request, *member.Settings());
}

// Takes a class, not a LoadDurationIndex, and gives the factor after the entered durations have
// lowered it.
float durationFactor(const Settings& settings, std::int32_t loadClass) {
    for (const auto& loadType : loadTypes)
        if (loadType.Class == loadClass) return settings.*loadType.Factor;
    return 1;
}

}  // namespace selvara
