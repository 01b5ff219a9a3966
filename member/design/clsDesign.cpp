/*
 * Takes the inputs of a design, checks them, keeps what was asked for and passes sizes and
 * settings on to the present candidate product. An impossible use or tributary throws, whereas a
 * negative size is told through the host and leaves the old value standing. Depths are worked out
 * from the profile and from the slope and length in the geometry, so these have to be set before a
 * depth is. Clone replays the stored inputs through the setters of another design and therefore
 * keeps to such an order.
 */
#include "clsDesign.h"

#include <cmath>

#include "ProfileRise.h"
#include "member/hangers/CHangerVAZ.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"
#include "member/performance/clsVibration.h"
#include "member/services/BuildingCodes.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

enum TextNumber : std::int32_t {
    textInvalidUse = 1540,
    textNegativeTributary = 1541,
    textNegativeWidth = 1543,
    textDepthLimited = 1544,
    textNegativeDepth = 1545,
};

constexpr float mostSlender = 10.3f;  // depth to width of a solid section: the maker's rule

}  // namespace

clsDesign::clsDesign(Services& services, clsProperties& properties)
    : services(services), properties(properties), vibration(std::make_unique<clsVibration>(services)) {
    // The setters write to the candidate as well as to the design, so there has to be one before
    // the first run.
    addCandidate();
}
clsDesign::~clsDesign() = default;

// Hands over inputs, not results: the new design has to look up its product and run by itself. The
// order matters where a setter reads what an earlier one has stored. The geometry goes first
// because TypeUse and the depths of a sloped profile need it, and the profile goes before the
// depths because it decides which of them EndDepth sets. Analysis, geometry and holes are lent to
// both designs, not copied.
void clsDesign::Clone(IDesign& newDesign) const {
    newDesign.Analysis(analysis.get());
    newDesign.Geometry(geometry.get());
    newDesign.Holes(holes.get());
    // The ratios go over as they were asked for, so that the new design holds them to the limits
    // of its own use.
    newDesign.DeflectionCriteriaLL(ratioLL);
    newDesign.DeflectionCriteriaTL(ratioTL);
    newDesign.DesignMethod(*this, designMethod);
    newDesign.Label = Label;
    newDesign.Category(category);
    newDesign.Series(series);
    newDesign.ProductType(lastItem);
    newDesign.Grade(grade);
    newDesign.Width(width);
    newDesign.Profile(profile);
    newDesign.EndDepth(1, depths[1]);
    newDesign.EndDepth(2, depths[2]);
    if (newDesign.IsLattica()) newDesign.RidgeDepth(depths[3]);
    newDesign.Multiple(plies);
    newDesign.ReinforcedOH(reinforcedSides);
    newDesign.Repetitive(repetitive);
    newDesign.Slope(slope);
    newDesign.Tributary(tributary);
    newDesign.TypeUse(typeUse);
    newDesign.Vented = Vented;
    newDesign.AppLiveLoad = AppLiveLoad;
    newDesign.AppDeadLoad = AppDeadLoad;
    newDesign.AppPartitionLoad = AppPartitionLoad;
    newDesign.AppRoamingLoad = AppRoamingLoad;
    newDesign.AppLoadDuration(appLoadDuration);
    for (const int edge : {topEdge, bottomEdge})
        for (int member = unbracedLengths[edge].First; member <= unbracedLengths[edge].Last; ++member)
            newDesign.UnbracedLength(edge, member, 0, unbracedLengths[edge][member]);
}

void clsDesign::DesignMethod(const DesignOwner&, std::int32_t code) {
    designMethod = code;
    for (const int end : {1, 2}) candidate().Hanger(end)->LimitStatesMethod = isLimitStates(code);
}

std::string clsDesign::DesignMethodName(std::optional<std::int32_t> code) const {
    return designMethodName(services.texts, code.value_or(designMethod));
}

bool clsDesign::DesignMethodCanada() const {
    return isCanadian(designMethod);
}

// ---- The use of the member

TypeUseIndex clsDesign::firstUse() const {
    return services.user.ProductCode() == "GLBONLY" ? floorBeam : gluedFloorJoist;
}

namespace {

// A user who is offered beams alone gets the beam of the same use.
int offeredUse(int index, TypeUseIndex firstUse) {
    // One entry for each use below floorBeam. For a user who starts with floorBeam, 3 becomes
    // snowRoofBeam and 5 stays as it is; for one who starts with use 0 the table is not read.
    constexpr TypeUseIndex beams[] = {floorBeam, floorBeam, roofBeam, snowRoofBeam};
    return index >= 0 && index < firstUse ? beams[index] : index;
}

}  // namespace

void clsDesign::TypeUse(int index) {
    const int offered = offeredUse(index, firstUse());
    const bool exists = offered >= firstUse() && offered <= snowRoofBeam;
    if (exists) typeUse = static_cast<TypeUseIndex>(offered);
    // This is done before the throw too; a refused index has left typeUse as it was.
    geometry->IsBeam(false, IsBeam());
    if (!exists) throw platform::Error(34308, services.texts[textInvalidUse]);
}

void clsDesign::TypeUse(platform::Text name) {
    // A name that is not found ends one past snowRoofBeam, which the call below refuses with error
    // 34308.
    int index = firstUse();
    while (index <= snowRoofBeam && !platform::sameText(name, TypeUseName(index))) ++index;
    TypeUse(index);
}

std::string clsDesign::TypeUse() const {
    // The use a design starts with is a joist, so a user of beams alone sees no name until a beam
    // is chosen.
    return typeUse < firstUse() ? "" : TypeUseName(typeUse);
}

std::string clsDesign::TypeUseName(int index) const {
    constexpr std::int32_t textFirstUse = 1621;
    if (index < 0 || index > snowRoofBeam)
        throw platform::Error(platform::errIndex, "Subscript out of range", "IDesign.TypeUseName");
    // The texts of the uses follow one another in the order of the indices.
    return services.texts[textFirstUse + offeredUse(index, firstUse())];
}

// ---- Spacing, loads and limits

void clsDesign::UnbracedLength(int side, int member, int, float value) {
    Numbered<float, 1, 7>& lengths = unbracedLengths[side];
    // A member outside 1 to 7 is passed over without an error.
    if (member >= lengths.First && member <= lengths.Last) lengths[member] = platform::roundEven(value, 4);
}

void clsDesign::Tributary(float feet) {
    // Written this way round, the test refuses a NaN as well; so do those of Width and EndDepth.
    if (!(feet >= 0)) throw platform::Error(34309, services.texts[textNegativeTributary]);
    tributary = feet;
    if (!candidate().ReadOnly()) candidate().Tributary(feet);  // what a run has found keeps its own
}

void clsDesign::DeflectionCriteriaLL(float ratio) {
    // Raised to 0 before the conversion, so a large negative ratio never reaches the 16 bits. At 0
    // the least ratio of the use decides in the getter.
    ratioLL = platform::toInt16(std::max(ratio, 0.0f));
}

void clsDesign::DeflectionCriteriaTL(float ratio) {
    ratioTL = platform::toInt16(std::max(ratio, 0.0f));
}

void clsDesign::Residential(bool value) {
    residential = value;
    candidate().Residential(value);
}

void clsDesign::Repetitive(bool value) {
    repetitive = value && !IsBeam() && tributary <= 24;
    candidate().Repetitive(repetitive);
}

// ---- The size of the product. The limit of slenderness is for solid sections; the number of plies is held
// to it for I-joists too. A user of the engineering class may exceed it.

bool clsDesign::isTooSlender(float depth, int multiple) const {
    // An open width or number of plies, 0, cannot be too slender, and is kept out of the division.
    // A depth of 20 on a width of 1.75 gives 11.43, with two plies 5.71.
    return width > 0 && multiple > 0 && depth / (static_cast<float>(multiple) * width) > mostSlender;
}

// A product that is too slender, lower than a hole or not offered is no solution whatever the
// loads are.
bool clsDesign::isPossible() const {
    // This asks the candidate itself and no permission, so a depth that an engineer may enter can
    // still be no solution. Holes are optional and are tested first, as using a missing loan
    // throws.
    return candidate().DepthWithRatio() <= mostSlender && candidate().offer() == clsProduct::Offer::asAsked &&
           (!holes || holes->MaxHeight() <= WebDepth());
}

// Depths that are already stored are not worked out anew, so EndDepth has to follow a change of
// profile.
void clsDesign::Profile(MemberProfile value) {
    candidate().Profile(value);
    profile = value;
}

// A batch tells at its end why a design is refused.
void clsDesign::tell(std::int32_t text) const {
    if (!services.application.BatchPrintingInProgress) services.host.ask(services.texts[text]);
}

void clsDesign::Width(float value) {
    if (!(value >= 0)) {
        tell(textNegativeWidth);
        return;
    }
    width = value;
    candidate().Width(value);
}

void clsDesign::EndDepth(int end, float value) {
    if (!(value >= 0)) {
        tell(textNegativeDepth);
        return;
    }
    const bool tooSlender = !ICrossSection() && isTooSlender(value, plies);
    if (!tooSlender || (services.user.Permissions() & engineer) != 0) storeEndDepth(end, value);
    if (tooSlender) {
        // The flag is set here and cleared by the next depth that fits, so a value sent repeatedly
        // is told once.
        if (!std::exchange(depthMessageShown, true)) tell(textDepthLimited);
        return;
    }
    depthMessageShown = false;
    candidate().Depth(end, value);
    // storeEndDepth may have moved the other end or the ridge along, and the candidate has to
    // follow.
    if (profile == taperedProfile) candidate().Depth(2, depths[2]);
    if (profile == pitchedProfile) candidate().Depth(3, depths[3]);
}

// A parallel member has one depth. A tapered one rises to its right end, a pitched one to the ridge in its
// middle.
void clsDesign::storeEndDepth(int end, float value) {
    depths[end] = value;
    if (profile == parallelProfile) {
        depths[1] = depths[2] = depths[3] = value;
        return;
    }
    // Only sloped profiles get here, so a parallel member can take a depth before a geometry is
    // lent.
    const float rise = profileRise(profile, geometry->Slope(), geometry->OverallLength());
    if (profile == taperedProfile) {
        // The left end carries the right one along; a depth given for the right end stands alone.
        if (end == 1) depths[2] = value + rise;
    } else if (end != 3) {
        // Either end sets both, and the ridge follows. A ridge given as end 3 has been stored
        // above and moves nothing.
        depths[1] = depths[2] = value;
        depths[3] = value + rise;
    }
}

void clsDesign::Multiple(int value) {
    const bool tooSlender = isTooSlender(depths[1], value);
    if (!tooSlender || (services.user.Permissions() & engineer) != 0) plies = value;
    if (tooSlender) {
        if (!std::exchange(pliesMessageShown, true)) tell(textDepthLimited);
        return;
    }
    pliesMessageShown = false;
    candidate().Multiple(value);
}

float clsDesign::UniformWeight(bool slopeCorrect) const {
    if (ICrossSection()) return 0;
    const float baseUnit = services.user.BaseUnit();
    // The slope is the rise per base unit: 6 on a base unit of 12 gives a cosine of 0.894.
    const double share = slopeCorrect ? std::cos(std::atan(double{slope} / baseUnit)) : 1;
    return static_cast<float>(candidate().Weight() / baseUnit * share);
}

float clsDesign::placeOf(float feet) const {
    const float inches = geometry->ClearSpanAdjustment(feet * services.user.BaseUnit());
    return static_cast<float>(inches / geometry->SlopeCorrection());
}

std::string clsDesign::ControlLoadCombinationElementName(ControlKind check, int entry,
                                                         AnalysisIndexKind combinations) const {
    // The candidate supplies the ID and the analysis its text, so a missing analysis ends in error
    // 91.
    return analysis->LoadCombinationElementsName(candidate().ControlLoadCombinationID(check, entry),
                                                 combinations);
}

}  // namespace selvara
