/*
 * Builds a member from a designer's entries, for tests that need a client's input. The order in
 * clientMember matters: the products come first because setLengths takes the support widths from
 * the first of them, and the loads come last because they reach over the lengths set there.
 * addLoad and addRoamingLoad then put further loads on the finished member.
 */
#include "ClientMember.h"

namespace trelvapi {

using namespace mirevo;

namespace {

constexpr double squareInchesPerSquareFoot = 144;

double totalLength(const Member& member) {
    return member.LeftOverhangLength + member.MainSpanLength + member.RightOverhangLength;
}

// With a depth of 16 and a rise of 4, left, right and ridge are 16, 20, 0 when tapered, 16, 16, 20
// when pitched, and 16, 16, 0 when parallel.
DepthSet depthsOf(const ClientTruss& truss, double depth) {
    return {depth, truss.profile == Tapered ? depth + truss.rise : depth,
            truss.profile == Pitched ? depth + truss.rise : 0};
}

void addProduct(const ClientTruss& truss, LatticaSeries series, Member& member) {
    Product& product = *member.AddProduct();
    // A product carries the first depth and spacing; clientMember offers the whole lists on the
    // member. None of the lists may be empty.
    const DepthSet depths = depthsOf(truss, truss.depths.front());
    product.Series = series;
    product.Profile = truss.profile;
    product.LeftEndDepth = depths.LeftEndDepth;
    product.RightEndDepth = depths.RightEndDepth;
    product.RidgeDepth = depths.RidgeDepth;
    product.TributaryWidth = truss.spacings.front();
    product.Treatment = Untreated;
    product.Quantity = 1000;
    for (const LatticaTrussEnd end : {QW_Left, QW_Right}) {
        const double overhang = end == QW_Left ? truss.leftOverhang : truss.rightOverhang;
        product.SupportWidth[end] =
            static_cast<float>(Product::SupportMinWidth(seriesLetters(series), truss.bearing, 0, overhang));
    }
}

void setLengths(const ClientTruss& truss, Member& member) {
    member.SupportWidth = member.Products(1)->SupportWidth;
    const double left = member.SupportWidth[QW_Left], right = member.SupportWidth[QW_Right];
    // A clear span lies between the supports, so their widths are added: 240 with two supports of
    // 3.5 becomes 247.
    member.MainSpanLength = truss.span + (truss.clearSpan ? left + right : 0);
    // An entered overhang includes the support's width: 24 over a support of 3.5 leaves 20.5. Zero
    // stays zero and does not turn negative.
    member.LeftOverhangLength = truss.leftOverhang > 0 ? truss.leftOverhang - left : 0;
    member.RightOverhangLength = truss.rightOverhang > 0 ? truss.rightOverhang - right : 0;
    for (const LatticaTrussEnd end : {QW_Left, QW_Right}) {
        member.SpanReference[end] = truss.clearSpan ? QW_OutsideFace : 0;
        member.BearingLocation[end] = truss.bearing;
        member.SupportMaterial[end] = StudWall;
    }
    member.LeftBearingClip = member.RightBearingClip = CL_Default;
}

Load& addOverWholeLength(Member& member, LoadType type) {
    Load& load = *member.AddLoad();
    load.TypeOfLoad = type;
    // Every type but the distributed one gets the concentrated style, the roaming load included.
    load.StyleOfLoad = type == LT_Distributed ? LdStyleDistributed : LdStyleConcentrated;
    load.LoadGroupID = LT_Primary;
    // Taken from the lengths as they are now; a later change of the span does not move the end.
    load.EndLocation(totalLength(member));
    return load;
}

void addApplicationLoad(Member& member, double deadPsf, double livePsf) {
    Load& load = addOverWholeLength(member, LT_Distributed);
    load.IsApplicationLoad = load.IsSpacingSensitiveLoad = true;
    // From psf to pounds per square inch: 40 becomes about 0.278.
    load.StartMagnitudeDead = load.EndMagnitudeDead = deadPsf / squareInchesPerSquareFoot;
    load.StartMagnitudeLive = load.EndMagnitudeLive = livePsf / squareInchesPerSquareFoot;
}

}  // namespace

std::shared_ptr<Member> clientMember(const ClientTruss& truss) {
    const auto member = std::make_shared<Member>();
    Settings& settings = *member->Settings();
    settings.BuildCode = BuildCode_UBC;
    settings.DesignMeth = DM_ASD;
    settings.ApplicationType = truss.application;
    settings.StructuralClass = SC_Residential;
    settings.CeilingType = CT_Suspended;
    settings.SheathingPanelID = dm071875_0750_Panels;
    settings.UseGlueNailedDecking = settings.AllowMemberIncrease = settings.AllowUnbalancedSnowLoading = true;

    for (const LatticaSeries series : truss.series) addProduct(truss, series, *member);
    for (const double depth : truss.depths) member->AddDepths(depthsOf(truss, depth));
    for (const double spacing : truss.spacings) member->AddTributaryWidth(spacing);
    setLengths(truss, *member);

    addApplicationLoad(*member, truss.dead, truss.live);
    // An empty second load, so that the additional index below has one to name. The indexes follow
    // the order of adding, from 1.
    addApplicationLoad(*member, 0, 0);
    member->BaseLoadIndex(1);
    member->BaseAdditionalLoadIndex(2);
    return member;
}

Load& addLoad(Member& member, const ClientLoad& given) {
    // Without a left overhang the designer counts from the support point, and the support's width
    // is added: 60 becomes 63.5 with a support of 3.5. With one, places already count from the
    // tip.
    const double shift = member.LeftOverhangLength > 0 ? 0 : member.SupportWidth[QW_Left];
    Load& load = addOverWholeLength(member, given.type);
    load.StartLocation(given.from + shift);
    // Replaces the end at the full length that addOverWholeLength has set.
    load.EndLocation(given.to + shift);
    load.StartMagnitudeDead = load.EndMagnitudeDead = given.dead;
    load.StartMagnitudeLive = load.EndMagnitudeLive = given.live;
    load.LiveLoadClassification = given.loadClass;
    return load;
}

Load& addRoamingLoad(Member& member, double pounds) {
    Load& load = addOverWholeLength(member, LT_Anywhere);
    // The end stays at the member's full length, as the load may stand anywhere up to there.
    load.StartMagnitudeDead = load.EndMagnitudeDead = pounds;
    return load;
}

}  // namespace trelvapi
