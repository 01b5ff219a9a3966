// Shear, shear beside web holes, and reactions with the bearing lengths that they need.
#include <algorithm>
#include <cmath>

#include "DepthInterpolation.h"
#include "clsProperties.h"
#include "member/services/DesignMethod.h"
#include "platform/Error.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// Reactions that exceed a tabulated one by this much still count as carried.
constexpr float roundingTolerance = 1.001f, bearingTolerance = 1.005f;

// An exterior support that is considered as an overhang takes the values of an inner one.
bool isEnd(const SupportCase& support) {
    return support.ExteriorSupport && !support.ConsideredAsOH;
}

// A short and a long bearing without web stiffeners, and the same with them. A reaction of 0: no such value.
using BearingPoints = std::array<BearingPoint, 4>;

BearingPoints bearingPoints(const AtDepth& at, const SupportCase& support, float factor) {
    const auto reactions = isEnd(support) ? &ProductRecord::ExtReaction : &ProductRecord::IntReaction;
    const auto lengths = isEnd(support) ? &ProductRecord::ExtBearing : &ProductRecord::IntBearing;
    BearingPoints points;
    for (std::size_t i = 0; i < points.size(); ++i) {
        points[i].Reaction = factor * at([&](const ProductRecord& record) { return (record.*reactions)[i]; });
        points[i].Length = at([&](const ProductRecord& record) { return (record.*lengths)[i]; });
    }
    // At a vented inner support the long plain and the short stiffened bearing are given the
    // reaction of the short plain one. The long stiffened bearing, points[3], keeps its own value.
    if (support.Vented && !isEnd(support)) points[1].Reaction = points[2].Reaction = points[0].Reaction;
    return points;
}

// The length for a reaction between those of two bearings, cut to 1/100 in.
float lengthBetween(const BearingPoint& low, const BearingPoint& high, float reaction, float whenEqual) {
    // With 1000 at 1.75 in and 1400 at 3.5 in, a reaction of 1190 needs 1.75 + 190 / 400 * 1.75 =
    // 2.581, cut to 2.58. Equal reactions would divide by 0, so whenEqual stands in for them.
    float length = whenEqual;
    if (high.Reaction != low.Reaction)
        length = low.Length +
                 (reaction - low.Reaction) / (high.Reaction - low.Reaction) * (high.Length - low.Length);
    return std::trunc(std::max(length, low.Length) * 100) / 100;
}

// What the bearings of an I-joist carry of this reaction, with an extra capacity from reinforcement.
float carriedReaction(const BearingPoints& points, float reaction, float extra, BearingLengths& needed) {
    // The bearings are tried in the order short plain, long plain, short stiffened, long
    // stiffened, and the first that carries the reaction decides what is returned. The lengths in
    // needed may come from earlier cases, which is why new ones are combined with std::max.
    const auto& [shortPlain, longPlain, shortStiffened, longStiffened] = points;
    auto& [plain, stiffened] = needed;
    const auto carries = [&](const BearingPoint& point, float tolerance) {
        // A reaction of 0 marks a bearing without a value, and reinforcement alone does not make
        // it carry. The tolerance applies to the tabulated part only: 1000 with 200 extra carries
        // up to 1201 at 1.001.
        return point.Reaction != 0 && reaction <= extra + point.Reaction * tolerance;
    };
    const auto raisePlain = [&](float length) {
        // Once a case has needed stiffeners, a lighter one must not put a plain length back.
        if (plain != noLengthApplies) plain = std::max(plain, length);
    };
    const auto longStiffenedLength = [&](float whenEqual) {
        const float length = lengthBetween(shortStiffened, longStiffened, reaction - extra, whenEqual);
        // Less than half a percent above the long bearing, the line could run past its tabulated
        // length, so the length is held there: with 2000 tabulated, 2008 gets the long bearing and
        // no more.
        const bool justAbove =
            reaction > longStiffened.Reaction && reaction / longStiffened.Reaction < bearingTolerance;
        return justAbove ? std::min(length, longStiffened.Length) : length;
    };
    // Where the bearing is made as long as the reaction needs, the capacity is the reaction itself
    // plus a little, so that a comparison of the two passes.
    const float justEnough = reaction + 0.01f;

    if (carries(shortPlain, roundingTolerance)) {
        raisePlain(shortPlain.Length);
        return shortPlain.Reaction;
    }
    if (carries(longPlain, roundingTolerance)) {
        const float length = lengthBetween(shortPlain, longPlain, reaction - extra, 0);
        raisePlain(length);
        if (shortStiffened.Reaction == 0) return justEnough;
        if (carries(shortStiffened, roundingTolerance)) {
            stiffened = std::max(stiffened, shortStiffened.Length);
            return justEnough;
        }
        if (!carries(longStiffened, bearingTolerance)) return justEnough;
        stiffened = std::max(stiffened, longStiffenedLength(length));
        return std::min(justEnough, extra + longPlain.Reaction);
    }

    const float least = extra + (extra + shortPlain.Reaction != 0 ? shortPlain : shortStiffened).Reaction;
    if (shortStiffened.Reaction == 0 && reaction != 0) {
        // Without stiffened values the long plain bearing is the last resort and gets the wider
        // tolerance: with 1400 tabulated, a reaction below 1407 still takes its length, and a
        // larger one is marked as beyond what any length suffices for.
        const bool isEnough = reaction < longPlain.Reaction * bearingTolerance;
        plain = isEnough ? longPlain.Length : noLengthApplies;
        stiffened = isEnough ? noLengthApplies : noLengthSuffices;
        return longPlain.Reaction > 0 ? longPlain.Reaction : least;
    }
    if (carries(shortStiffened, roundingTolerance)) {
        plain = noLengthApplies;
        stiffened = std::max(stiffened, shortStiffened.Length);
        return extra + shortStiffened.Reaction;
    }
    if (carries(longStiffened, bearingTolerance)) {
        plain = noLengthApplies;
        stiffened = std::max(stiffened, longStiffenedLength(0));
        return std::min(justEnough, extra + longStiffened.Reaction);
    }
    // A reaction of 0 gets here only when none of the four bearings has a value, and it is not
    // marked as a failure.
    if (reaction == 0) return least;
    plain = noLengthApplies;
    stiffened = noLengthSuffices;
    return longStiffened.Reaction > 0 ? longStiffened.Reaction
                                      : std::max({longPlain.Reaction, shortStiffened.Reaction, least});
}

// The part of the shear capacity that is left beside a hole in the web: the maker's rule. A hole that is
// longer than the web is deep leaves no more than one of that length.
float shareBesideHole(float depth, float webDepth, const HoleShape& hole) {
    if (hole.Type == 0) return (depth - hole.Height) / depth;
    // Behind this share of the web the formula would give some of the capacity back.
    constexpr float leastCapacityAt = 0.9486833f;  // the root of 0.72 / 0.8
    const float ratio = std::min(std::max(hole.Height, hole.Width) / webDepth, leastCapacityAt);
    // With a web of 8 in a depth of 10, a hole of 4 gives a ratio of 0.5. The formula yields 0.64,
    // which is raised to 0.67, and (10 - 4 / 0.67) / 10 leaves about 0.40.
    const float reduction = std::max(0.8f * ratio * ratio - 0.56f * ratio + 0.72f, 0.67f);
    return (depth - ratio * webDepth / reduction) / depth;
}

}  // namespace

// Solid sections are tabulated without the resistance factors of limit states design (CSA O86).
float clsProperties::strengthFactor(std::int32_t productIndex) const {
    return limitStates && !ICrossSection(productIndex) ? 0.9f : 1;
}

float clsProperties::bearingFactor(std::int32_t productIndex) const {
    return limitStates && !ICrossSection(productIndex) ? 0.8f : 1;
}

float clsProperties::PointLoadWS(std::int32_t productIndex, float depth) const {
    const float reaction =
        atDepth(productIndex, depth)([](const ProductRecord& record) { return record.ExtReaction[1]; });
    return reaction == 0 ? 1000 : reaction;
}

float clsProperties::RepetitiveFactor(std::int32_t productIndex) const {
    return hasProduct(productIndex) ? data.Products[productIndex].RepetitiveFactor : 0;
}

float clsProperties::AllowableShear(std::int32_t productIndex, float width, float depth, float loadDuration,
                                    int reinforcement, float overallLength) const {
    if (!ICrossSection(productIndex))
        return AllowableShearTypeR(productIndex, width, depth, loadDuration, overallLength);
    return AllowableShearTypeI(productIndex, depth, loadDuration) +
           loadDuration * static_cast<float>(reinforcement * record(productIndex).ShearReinforcement);
}

float clsProperties::AllowableShearTypeI(std::int32_t productIndex, float depth, float loadDuration) const {
    return atDepth(productIndex, depth)(&ProductRecord::Shear) * loadDuration * strengthFactor(productIndex);
}

float clsProperties::AllowableShearTypeR(std::int32_t productIndex, float width, float depth,
                                         float loadDuration, float memberLength) const {
    constexpr float cubicMetresInInch = 0.000016387064f;
    const float perStress = loadDuration * depth * width * physical(productIndex).Fv;
    // In a rectangular section the peak shear stress is 1.5 times the mean, hence the 2 / 3: 3 by
    // 10 at a stress of 300 carries 6000 for a duration of 1.
    if (!limitStates) return perStress * 2 / 3;  // NDS 3.4.2

    // Large glued-laminated beams lose strength with their volume. The form is that of CSA O86, the constant
    // the maker's.
    const float volume = depth * width * memberLength * cubicMetresInInch;
    // The capacity steps down at 2 cubic metres, where the share is 0.883 * 0.6122 = 0.54 in place
    // of 0.667. The length must be in inches, like depth and width, for the conversion to hold.
    const bool large = volume >= 2 && IsGluLam(productIndex);
    return strengthFactor(productIndex) * perStress *
           (large ? static_cast<float>(std::pow(volume, -0.18)) * 0.6122f : 2.0f / 3);
}

float clsProperties::AllowableHoleShear(std::int32_t productIndex, float depth, float loadDuration,
                                        const HoleShape& hole) const {
    if (depth <= 0) return 0;
    const PhysicalProductRecord& product = physical(productIndex);
    const float webDepth = depth - 2 * product.FlangeThickness;
    // A hole that is taller than the web or too long leaves the shear at 0, which the last line
    // turns into 1. A hole of type 0 is not judged by its width.
    const bool fits = hole.Height <= webDepth;
    const bool isLong = hole.Type != 0 && hole.Width > webDepth;
    const bool isTooLong =
        isLong && (depth > 20 || hole.Width > 1.5f * depth || hole.Width > product.LongHoleMaxLength);

    float shear = 0;
    if (fits && !isTooLong)
        shear =
            AllowableShearTypeI(productIndex, depth, loadDuration) * shareBesideHole(depth, webDepth, hole);
    if (shear > 0 && isLong) {
        float longHoleShear =
            (product.LongHoleShear - 11.6f * hole.Width) * loadDuration * strengthFactor(productIndex);
        if (limitStates) longHoleShear *= 2.37f * 0.74f * 0.9f;
        shear = std::min(shear, longHoleShear);
    }

    // Less than this is no capacity to rely on: the maker's rule. 1 keeps the ratio to it finite.
    const float least = 200 * (loadDuration == LoadDurationDL() ? loadDuration : 1);
    return shear < least ? 1 : shear;
}

float clsProperties::AllowableReaction(std::int32_t productIndex, const SupportCase& support, float width,
                                       float depth, double reaction, float loadDuration,
                                       float accumulatedBearingLoad, BearingLengths& bearing,
                                       int reinforcement) const {
    const auto load = static_cast<float>(reaction);
    if (!ICrossSection(productIndex))
        return AllowableReactionTypeR(productIndex, support, width, load, loadDuration,
                                      accumulatedBearingLoad, bearing);
    const auto extra = static_cast<float>(reinforcement * record(productIndex).ReactionReinforcement);
    return AllowableReactionTypeI(productIndex, support, depth, load, loadDuration, bearing, extra);
}

float clsProperties::AllowableReactionTypeI(std::int32_t productIndex, const SupportCase& support,
                                            float depth, float reaction, float loadDuration,
                                            BearingLengths& bearing, float reinforcement) const {
    const float duration = loadDuration == 0 ? 1 : loadDuration;
    const float factor = strengthFactor(productIndex);
    const BearingPoints points = bearingPoints(atDepth(productIndex, depth), support, factor);
    // The tabulated reactions hold for a duration of 1, so the reaction is divided before the
    // lookup and the result multiplied after it: 1150 at 1.15 is looked up as 1000. A negative
    // reaction is looked up by its size.
    return duration * carriedReaction(points, std::abs(reaction) / duration, reinforcement * factor, bearing);
}

// A solid section carries what its bearing is long enough for, so the reaction itself comes back.
float clsProperties::AllowableReactionTypeR(std::int32_t productIndex, const SupportCase& support,
                                            float width, float reaction, float loadDuration,
                                            float accumulatedBearingLoad, BearingLengths& bearing) const {
    const ProductRecord& product = record(productIndex);
    const float shortest = (isEnd(support) ? product.ExtBearing : product.IntBearing)[0];
    const float stress = physical(productIndex).Fcp * bearingFactor(productIndex);
    const float duration = limitStates && loadDuration != 0 ? loadDuration : 1;
    const float perInch = stress * duration * width;
    if (perInch == 0)
        throw platform::Error(platform::errDivisionByZero, "A bearing needs a width and a strength.");

    float length = std::max(reaction / perInch, shortest);
    // The accumulated load may use only half of the strength: at 2625 per inch, 4000 needs 4000 /
    // 1312.5 = 3.05 in, where a reaction of 4000 alone would need 1.52.
    if (limitStates) length = std::max(length, accumulatedBearingLoad / (0.5f * perInch));
    bearing[0] = std::max(bearing[0], platform::roundEven(length, 2));
    // A reaction of 0 gets the capacity of the shortest bearing instead of 0. The added 0.01 keeps
    // the answer above the reaction.
    return (reaction == 0 ? perInch * shortest : std::abs(reaction)) + 0.01f;
}

BearingPoint clsProperties::BearingPropertiesI(int point, std::int32_t productIndex,
                                               const SupportCase& support, float depth) const {
    // Callers count the points as short plain, short stiffened, long plain, long stiffened, while
    // the array holds both plain ones first: point 2 is entry 2 and point 3 is entry 1. A number
    // outside 1 to 4 gives an empty point.
    static constexpr std::array<int, 4> order = {0, 2, 1, 3};
    if (point < 1 || point > 4) return {};
    return bearingPoints(atDepth(productIndex, depth), support,
                         strengthFactor(productIndex))[order[point - 1]];
}

bool clsProperties::AllowReinforcedOH(std::int32_t productIndex) const {
    const ProductRecord& product = record(productIndex);
    return product.MomentReinforcement > 0 || product.ShearReinforcement > 0 ||
           product.ReactionReinforcement > 0;
}

}  // namespace selvara
