// What a candidate is made of and what it carries: the values of one ply for all of its plies, and the joist
// that its hangers must hold.
#include <algorithm>
#include <array>

#include "EntryByNumber.h"
#include "clsProduct.h"
#include "member/hangers/CHangerVAZ.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

constexpr float shareOfVaryingDepth = 0.9f;  // of the bending values: the maker's rule

}  // namespace

// Product numbers start at 1, and an index outside the catalogue means that nothing is chosen. The
// getters that ask this first then answer false, an empty text or 0.
bool clsProduct::hasProduct() const {
    return index[0] >= 1 && index[0] <= properties->ProductCount();
}

bool clsProduct::ICrossSection() const {
    return hasProduct() && properties->ICrossSection(index[0]);
}

bool clsProduct::IsLattica() const {
    return hasProduct() && properties->IsLattica(index[0]);
}

std::string clsProduct::WebMaterial() const {
    return hasProduct() ? properties->WebMaterial(index[0]) : std::string();
}

float clsProduct::WebDepth() const {
    return hasProduct() ? DepthAtX() - properties->WebDepth(index[0]) : 0;
}

float clsProduct::Weight() const {
    if (!hasProduct()) return 0;
    // An I-joist's tabulated weight is taken as it is, so its area counts as 1, while a solid
    // section's is multiplied by width and depth.
    const float area = ICrossSection() ? 1 : width * depths[0];
    return properties->Weight(index[0]) * area * Multiple();
}

double clsProduct::MOEI(bool glued, bool isFloor, int deckMaterial) const {
    double stiffness = 0;
    if (ICrossSection()) {
        // The plies go into the lookup for an I-joist and are not multiplied again here. The
        // tributary value, glue and deck count on a floor only.
        stiffness = properties->DeflectionEI(index[1], MomentDepth(), plies, isFloor ? tributary : 0,
                                             isFloor && glued, isFloor ? deckMaterial : 0);
    } else {
        const double depth = MomentDepth();
        // The bending stiffness of a rectangle: with a width of 3, a depth of 10 and 2 plies, the
        // modulus is multiplied by 3 * 1000 / 12 * 2 = 500.
        stiffness = properties->MOE(index[1]) * width * (depth * depth * depth / 12) * plies;
    }
    return hasVaryingDepth() ? stiffness * shareOfVaryingDepth : stiffness;
}

double clsProduct::MOE() const {
    return properties->MOE(index[1]);
}

double clsProduct::MORK() const {
    const double stiffness = properties->DeflectionK(index[1], MomentDepth()) * plies;
    return hasVaryingDepth() ? stiffness * shareOfVaryingDepth : stiffness;
}

double clsProduct::FlangeThickness() const {
    return ICrossSection() ? properties->FlangeThickness(index[1]) : 0;
}

double clsProduct::FlangeWidth() const {
    return ICrossSection() ? platform::roundEven(double{properties->FlangeWidth(index[1])}, 4) : width;
}

float clsProduct::RepetitiveFactor() const {
    return Repetitive() ? properties->RepetitiveFactor(index[0]) : 1;
}

// Reinforcement counts for a single ply only; with more plies the sides set on the candidate are
// ignored.
int clsProduct::reinforcement(bool reinforcedOH) const {
    return reinforcedOH && plies == 1 ? reinforcedSides : 0;
}

double clsProduct::AllowableMoment(BendingCase bending, bool reinforcedOH) const {
    const int sides = reinforcement(reinforcedOH);
    // The bending case is a copy, so the caller's own factor stays as it was.
    bending.RepetitiveFactor = RepetitiveFactor();
    double moment = properties->AllowableMoment(index[1], width, MomentDepth(), bending, sides, plies);
    // Without reinforcement the value is for one ply: 1000 with 2 plies and a factor of 1.04
    // becomes 2080. With reinforcement the plies and the factor are left to the lookup, which gets
    // both.
    if (sides == 0) moment *= plies * bending.RepetitiveFactor;
    return hasVaryingDepth() ? moment * shareOfVaryingDepth : moment;
}

double clsProduct::AllowableShear(float loadDuration, bool reinforcedOH, float overallLength) const {
    return double{properties->AllowableShear(index[2], width, DepthAtX(), loadDuration,
                                             reinforcement(reinforcedOH), overallLength)} *
           plies;
}

double clsProduct::AllowableShear(float loadDuration, const HoleShape& hole) const {
    return double{properties->AllowableHoleShear(index[2], DepthAtX(), loadDuration, hole)} * plies;
}

// The lookup is for one ply, so the loads are divided and the result is multiplied: 3000 on 2
// plies is looked up as 1500. The lengths in bearing need no such step, as the plies share the
// same length of support. They are updated in place, so the caller chooses what they start from.
double clsProduct::AllowableReaction(const SupportCase& support, double reaction, float loadDuration,
                                     float accumulatedBearingLoad, BearingLengths& bearing,
                                     bool reinforcedOH) const {
    return double{properties->AllowableReaction(index[2], support, width, DepthAtX(), reaction / plies,
                                                loadDuration, accumulatedBearingLoad / plies, bearing,
                                                reinforcement(reinforcedOH))} *
           plies;
}

BearingPoint clsProduct::BearingProperties(int point, const SupportCase& support) const {
    return properties->BearingPropertiesI(point, index[2], support, DepthAtX());
}

bool clsProduct::AllowReinforcedOH() const {
    return plies == 1 && properties->AllowReinforcedOH(index[0]);
}

float clsProduct::PointLoadWS() const {
    return properties->PointLoadWS(index[2], DepthAtX());
}

// An open-web truss is designed elsewhere. Any other product carries something at its end.
bool clsProduct::DesignOrAnalysisDidNotRun() const {
    if (!hasProduct()) return true;
    BearingLengths bearing{};
    // A trial reaction of 100 at a default support: 0 means that an I-joist has no reaction values
    // at this depth. A solid section hands the reaction back and so does not answer 0.
    return !IsLattica() && AllowableReaction({}, 100, 1, 0, bearing) == 0;
}

void clsProduct::Hanger(int end, std::shared_ptr<CHangerVAZ> request) {
    // The request is filled at once, so it must point to a hanger. A product, depth or ply count
    // that changes later reaches it only through another assignment.
    entryOf(hangers, end) = std::move(request);
    AssignProductToHanger(end);
}

const std::shared_ptr<CHangerVAZ>& clsProduct::Hanger(int end) const {
    return entryOf(hangers, end);
}

void clsProduct::AssignProductToHanger(int end) {
    struct Material {
        bool (clsProperties::*isMadeOf)(std::int32_t) const;
        std::int32_t code;  // of the hanger maker
    };
    // The first material that fits is taken, so the order decides for a product that answers to
    // more than one of these tests.
    static constexpr std::array<Material, 6> materials = {{
        {&clsProperties::IsMaterialLVL, 13},
        {&clsProperties::IsGluLam, 9},
        {&clsProperties::IsMaterialSP, 3},
        {&clsProperties::IsMaterialDF, 1},
        {&clsProperties::IsMaterialHF, 2},
        {&clsProperties::IsMaterialSPF, 4},
    }};

    CHangerVAZ& hanger = *entryOf(hangers, end);
    // Ends 1 and 2 read the entries 0 and 1 of index.
    const std::int32_t joist = index[end - 1];
    hanger.LimitStatesMethod = properties->LimitStatesMethod();
    hanger.jType(0, 0);  // for a material that the service does not know
    if (properties->ICrossSection(joist)) {
        const bool residential = properties->Category(joist).find(residentialSeries) != std::string::npos;
        hanger.jType(0, residential ? residentialIJoist : otherIJoist);
    } else if (const auto material = std::ranges::find_if(
                   materials, [&](const Material& m) { return (properties->*m.isMadeOf)(joist); });
               material != materials.end()) {
        hanger.jType(0, material->code);
    }
    hanger.jWidth(0, FlangeWidth());
    hanger.jHeight(0, Depth(end));
    hanger.jPly(0, Multiple());
}

}  // namespace selvara
