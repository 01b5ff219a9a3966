/*
 * Refuses a client's member whose codes, lengths or loads cannot be turned into a truss.
 * checkMember builds one MemberCheck over the member, its product and its settings, and runs the
 * checks in a fixed order, which decides what is reported when several values are bad. Nearly all
 * tests go through require, which turns the bad value into text for the refusal. Later steps cast
 * some of these codes straight to enumerations and rely on the ranges kept here.
 */
#include "MemberChecks.h"

#include <cmath>

#include "MemberLengths.h"
#include "Refusal.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"

namespace trelvapi {
namespace {

constexpr int largestQuantity = 32767;

// Infinity passes a plain comparison with zero, so finiteness is asked as well; NaN fails both.
bool isAboveZero(double value) {
    return std::isfinite(value) && value > 0;
}

bool isWithin(int code, int first, int last) {
    return code >= first && code <= last;
}

// Holds references only, so the member, product and services must outlive it. The settings are
// reached through the member's pointer, which must not be null.
class MemberCheck {
public:
    MemberCheck(Services& services, const mirevo::Member& member, const mirevo::Product& product)
        : services(services), member(member), product(product), settings(*member.Settings()) {}

    void checkSettings() const {
        require(isWithin(settings.BuildCode, mirevo::BuildCode_BOCA, mirevo::BuildCode_NBCC),
                reasonBuildingCode, settings.BuildCode);
        require(isWithin(settings.DesignMeth, mirevo::DM_ASD, mirevo::DM_LSD), reasonDesignMethod,
                settings.DesignMeth);
        // Zero and negative slopes pass; only NaN and infinity are refused.
        if (!std::isfinite(settings.MemberSlope)) refuse(services, reasonSlope);
    }

    void checkSupport(End end) const {
        const int side = numberOf(end);
        const int chord = member.BearingLocation[side], reference = member.SpanReference[side];
        require(isWithin(chord, mirevo::QW_Top, mirevo::QW_Bottom), reasonBearingChord, chord, end);
        // Both widths are needed: the lengths are worked out from the member's own width even
        // where the product brings another. With 3.5 in the member and 0 in the product, 3.5 is
        // tested twice; with 0 and 5.5 the member is refused for its 0.
        for (const double width :
             {platform::widened(member.SupportWidth[side]), widthInForce(member, product, end)})
            require(isAboveZero(width), reasonSupportWidth, width, end);
        // 0 stands for no named face, which means the centre line, and is allowed.
        require(isWithin(reference, 0, mirevo::QW_InsideFace), reasonSpanReference, reference, end);
    }

    void checkLengths() const {
        require(isAboveZero(member.MainSpanLength), reasonSpan, member.MainSpanLength);
        for (const End end : bothEnds) {
            const double overhang = overhangOf(member, end);
            // No overhang is exactly 0. A negative one fails both halves, and so does NaN, which
            // equals nothing.
            require(overhang == 0 || isAboveZero(overhang), reasonOverhang, overhang, end);
        }
    }

    void checkProfile() const {
        require(isWithin(product.Profile, mirevo::Parallel, mirevo::Pitched), reasonProfile, product.Profile);
        if (settings.ApplicationType != mirevo::SysT_Floor) return;
        const double load = settings.ConcentratedLoadRequirement;
        if (!std::isfinite(load)) refuse(services, reasonLoadIsNoNumber, {.Value = "on the floor"});
        // A floor with a concentrated load must be parallel and level. A load of zero or less asks
        // for nothing and passes.
        if (load > 0 && (product.Profile != mirevo::Parallel || settings.MemberSlope != 0))
            refuse(services, reasonConcentratedLoad);
    }

    void checkDepths() const {
        require(isAboveZero(product.LeftEndDepth), reasonEndDepth, product.LeftEndDepth, End::left);
        // The right depth and the ridge depth are tested just for the profiles named here, so
        // other profiles may leave them at zero.
        if (product.Profile == mirevo::Tapered)
            require(isAboveZero(product.RightEndDepth), reasonEndDepth, product.RightEndDepth, End::right);
        if (product.Profile == mirevo::Pitched)
            require(isAboveZero(product.RidgeDepth), reasonRidgeDepth, product.RidgeDepth);
    }

    void checkProduct() const {
        require(!mirevo::seriesLetters(product.Series).empty(), reasonSeries, product.Series);
        require(isAboveZero(product.TributaryWidth), reasonSpacing, product.TributaryWidth);
        require(isWithin(product.Quantity, 1, largestQuantity), reasonQuantity, product.Quantity);
    }

    // Positions count from 1. Magnitudes and places may be zero or negative, but must be finite;
    // the refusal names the load's position, not the bad value.
    void checkLoad(int position) const {
        const mirevo::Load& load = *member.Loads(position);
        for (const double value : {load.StartMagnitudeDead, load.EndMagnitudeDead, load.StartMagnitudeLive,
                                   load.EndMagnitudeLive, load.StartLocation(), load.EndLocation()})
            require(std::isfinite(value), reasonLoadIsNoNumber, position);
    }

private:
    // Codes arrive here as doubles too. NaN and infinity are reported as "no number"; the end is
    // given only where the value belongs to one.
    void require(bool holds, TextId reason, double value, std::optional<End> end = {}) const {
        if (holds) return;
        refuse(services, reason,
               {.Value = std::isfinite(value) ? platform::plain(value) : "no number", .end = end});
    }

    Services& services;
    const mirevo::Member& member;
    const mirevo::Product& product;
    const mirevo::Settings& settings;
};

}  // namespace

void checkMember(Services& services, const mirevo::Member& member, const mirevo::Product& product) {
    const MemberCheck check(services, member, product);
    check.checkSettings();
    for (const End end : bothEnds) check.checkSupport(end);
    check.checkLengths();
    check.checkProfile();
    check.checkDepths();
    check.checkProduct();
    for (int position = 1; position <= member.Loads_Count(); ++position) check.checkLoad(position);
}

}  // namespace trelvapi
