/*
 * Chooses among the offered hangers and settles their fasteners. Matching the two runs comes
 * first, because it compares fasteners as they were offered, before any exchange. For a joist that
 * is no I-joist only seat and flange are then checked. For an I-joist, IJoistFilter judges one
 * hanger after another against the keys of all the others; doubles are dropped from its result,
 * and skew, slope and spec are looked at last.
 */
#include "HangerFilter.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "HangerRequest.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::contains;

// Fastener codes. The nails are 0.148 in thick.
constexpr std::int32_t nail3Inch = 1, nail1AndAHalfInch = 2, nail2AndAHalfInch = 82;
constexpr std::int32_t strongGrip = 13, screw1AndAHalfInch = 68;

constexpr double widthForLongNails = 3;  // inches of header
constexpr double shortNailsFactor = 0.77;
constexpr double largestAngleWithoutStiffeners = 5;  // degrees of skew or slope

// Capacities and cost stay out of the key, since they may differ between the runs. Of the face
// fasteners only the first pair counts.
auto HangerMatchKey(const CsstHgrOut& hanger) {
    return std::tuple(hanger.model, std::array{hanger.hNailQty[0], hanger.hNailType[0], hanger.jNailQty,
                                               hanger.jNailType, hanger.tfNailQty, hanger.tfNailType});
}
using MatchKeys = std::multiset<decltype(HangerMatchKey({}))>;

// Keys may repeat, as two offered hangers can differ in load alone. A plain set would lose the
// second when the first is taken out.
MatchKeys keysOf(const HangerList& hangers) {
    MatchKeys keys;
    for (const CsstHgrOut& hanger : hangers) keys.insert(HangerMatchKey(hanger));
    return keys;
}

// Equal sizes fit. With lengths of 2.25 bare and 1.75 stiffened, a seat of 2 fits only a joist
// with stiffeners.
bool fits(const CsstHgrOut& hanger, const CHangerVAZ& query, double bearingLength) {
    return hanger.bSize >= bearingLength && hanger.tfSize <= query.FlangeLength;
}

// A joist with stiffeners is nailed to its hanger.
void stiffen(CsstHgrOut& hanger) {
    hanger.mark();
    if (hanger.jNailType == strongGrip) hanger.jNailType = nail1AndAHalfInch;
}

// The constructor does all the work and leaves the result in accepted. Query and critical list are
// held by reference and must outlive the filter.
class IJoistFilter {
public:
    IJoistFilter(const HangerList& offered, const HangerList& forCritical, const CHangerVAZ& query)
        : query(query), forCritical(forCritical), others(keysOf(offered)) {
        for (CsstHgrOut hanger : offered) {
            // Erasing by iterator takes out one key, where erasing by value would take all equal
            // ones. The key is sure to be found, because a hanger's offered key stays in the set
            // until its turn.
            others.erase(others.find(HangerMatchKey(hanger)));
            judge(hanger);
            others.insert(HangerMatchKey(hanger));
        }
    }

    HangerList accepted;

private:
    void judge(CsstHgrOut& hanger);
    void judgeLSSR(CsstHgrOut& hanger);
    void offerWithShortNails(const CsstHgrOut& hanger);
    void acceptStiffened(CsstHgrOut& hanger);

    bool takesLongNails() const { return query.hWidth() >= widthForLongNails; }
    bool IsDuplicateHanger(const CsstHgrOut& hanger) const { return others.contains(HangerMatchKey(hanger)); }
    // Fasteners may have changed since the ID was made, so it is made anew.
    void accept(CsstHgrOut hanger) {
        hanger.ID = HangerRecordID(hanger);
        accepted.push_back(std::move(hanger));
    }

    const CHangerVAZ& query;
    const HangerList& forCritical;
    MatchKeys others;  // all but the one that is being judged; those before it as they were changed
};

void IJoistFilter::judge(CsstHgrOut& hanger) {
    const std::string& model = hanger.model;
    const bool fitsStiffened = fits(hanger, query, query.BearingLengthWithWS);
    const bool fitsBare = fits(hanger, query, query.BearingLengthWithOutWS);
    // For this product these models are not accepted bare, even on a long enough seat; they go on
    // to acceptStiffened.
    const bool holdsOnlyStiffened =
        (contains(model, "IUS") || contains(model, "ITS")) && contains(query.ProductName, "Vek-K57M");

    if (model.starts_with("WP") && hanger.tfNailType == nail2AndAHalfInch) return;
    const bool isDGT = contains(model, "DGT") || contains(model, "DGHT");
    // On a header of 3 inches or more, 82/2/82 becomes 1/2/1; on a narrower one the hanger is
    // dropped.
    if (isDGT && hanger.hNailType[0] == nail2AndAHalfInch) {
        if (!takesLongNails()) return;
        hanger.hNailType[0] = hanger.tfNailType = nail3Inch;
    }
    // These need stiffeners anyway, so the shorter length is enough, and they are handled before
    // the bare fit is tried.
    if (fitsStiffened && hanger.needsStiffenersByNote())
        return contains(model, "LSSR") ? judgeLSSR(hanger) : accept(hanger);
    if (fitsBare && !holdsOnlyStiffened) return accept(hanger);
    if (fitsBare || fitsStiffened) acceptStiffened(hanger);
}

// A narrow header takes short nails, which carry less, or screws, which cost more.
void IJoistFilter::judgeLSSR(CsstHgrOut& hanger) {
    if (hanger.hNailType[0] != nail2AndAHalfInch) return accept(hanger);
    if (takesLongNails()) {
        hanger.hNailType[0] = nail3Inch;
    } else {
        // This must come before the two changes below: it looks up the critical partner by the
        // fasteners as offered.
        offerWithShortNails(hanger);
        hanger.hNailType[0] = screw1AndAHalfInch;
        // Each screw of the first face pair adds 1 to the cost: 14 of them raise 60 to 74. The sum
        // is made in double, so that toInt32 meets the full value.
        hanger.ici = platform::toInt32(static_cast<double>(hanger.ici) + hanger.hNailQty[0]);
    }
    if (!IsDuplicateHanger(hanger)) accept(hanger);
}

// A load of 1500 becomes 1155 and an uplift of 600 becomes 462. The second face pair is emptied.
CsstHgrOut withShortNails(CsstHgrOut hanger) {
    hanger.hNailType = {nail1AndAHalfInch, 0};
    hanger.hNailQty[1] = 0;
    for (std::int32_t* capacity : {&hanger.Load, &hanger.Uplift})
        *capacity = platform::toInt32(*capacity * shortNailsFactor);
    return hanger;
}

void IJoistFilter::offerWithShortNails(const CsstHgrOut& hanger) {
    const CsstHgrOut nailed = withShortNails(hanger);
    const bool isStrongEnough = carries(nailed, maximumLoads(query)) &&
                                std::ranges::all_of(forCritical, [&](const CsstHgrOut& other) {
                                    // Hangers with another key have no say. The partner is reduced
                                    // in the same way and held against the critical loads: 1155
                                    // fails a load of 1200.
                                    return HangerMatchKey(other) != HangerMatchKey(hanger) ||
                                           carries(withShortNails(other), criticalLoads(query));
                                });
    if (isStrongEnough && !IsDuplicateHanger(nailed)) accept(nailed);
}

void IJoistFilter::acceptStiffened(CsstHgrOut& hanger) {
    stiffen(hanger);
    if (!IsDuplicateHanger(hanger)) accept(hanger);
}

void MarkStiffenedHangers(HangerList& hangers, const CHangerVAZ& query) {
    if (query.SkewType(0) == 0 && query.SlopeType(0) == 0) return;
    // The limit itself is still allowed: a slope of 5 marks nothing, a skew of 6 does. A spec with
    // SL or SK marks at a smaller angle too.
    const bool isSteep = std::max(query.Skew(0), query.Slope(0)) > largestAngleWithoutStiffeners;
    for (CsstHgrOut& hanger : hangers) {
        const bool isBent = contains(hanger.spec, "SL") || contains(hanger.spec, "SK");
        if (!hanger.isMarked() && (isSteep || isBent)) stiffen(hanger);
    }
}

// What is kept comes from the maximum run, with its capacities and cost; the critical run only
// decides whether it stays.
HangerList offeredInBoth(HangerList maximum, const HangerList& critical) {
    const MatchKeys partners = keysOf(critical);
    std::erase_if(maximum,
                  [&](const CsstHgrOut& hanger) { return !partners.contains(HangerMatchKey(hanger)); });
    return maximum;
}

}  // namespace

HangerList FilterHangers(const HangerList& forMaximum, const HangerList& forCritical,
                         const CHangerVAZ& query) {
    HangerList offered = offeredInBoth(forMaximum, forCritical);
    if (query.jType(0) == residentialIJoist || query.jType(0) == otherIJoist) {
        HangerList accepted = withoutDoubles(IJoistFilter(offered, forCritical, query).accepted);
        MarkStiffenedHangers(accepted, query);
        return accepted;
    }
    // No stiffeners come into question here, so the bare length counts, and the fasteners stay as
    // offered.
    std::erase_if(offered,
                  [&](const auto& hanger) { return !fits(hanger, query, query.BearingLengthWithOutWS); });
    return offered;
}

}  // namespace selvara
