/*
 * Turns the codes of the choice lists into the separate values of a hanger request, and collects
 * the hangers that suit both load cases. The lists and the setters share the same offsets: a list
 * adds a direction or ledger offset to a small number, and the setter takes it off again. Slots
 * and limited values pass through checks that throw before the request is written. GetHangers then
 * sends the filled request once per distinct set of loads and filters the answers into the kept
 * list.
 */
#include "CHangerVAZ.h"

#include "HangerFilter.h"
#include "HangerRequest.h"
#include "HangerService.h"
#include "platform/Error.h"

namespace selvara {
namespace {

// The codes of the choice lists: an angle's direction, or a ledger, and below it the angle or the material.
constexpr std::int32_t firstDirection = 0x10000, secondDirection = 0x20000, ledger = 0x10000;

// Takes an angle and its direction from a code of their list; what is none changes nothing.
void readAngle(double listCode, double& angle, std::int32_t& direction) {
    // Negative codes, codes from 1 to 65536 and exactly 131072 hold no angle with a direction, so
    // both targets stay as they were. Zero passes, because it clears them.
    if (listCode != 0 && (listCode <= firstDirection || listCode == secondDirection)) return;
    // For 65581 the direction is 1 and the angle 65581 - 65536 = 45; for 131117 it is 2 and 131117
    // - 131072 = 45. The direction must be set first, since the angle is worked out from it.
    direction = listCode == 0 ? 0 : listCode < secondDirection ? 1 : 2;
    angle = listCode - direction * firstDirection;
}

struct Direction {
    std::int32_t code;
    const char* name;
};

// Each angle up to the largest, in both directions.
std::vector<HangerOption> angles(int largest, Direction a, Direction b) {
    // The None row comes first, then two rows for each angle, so a list up to 85 has 1 + 2 * 85 =
    // 171 rows.
    std::vector<HangerOption> list = {{0, "0 None"}};
    for (int angle = 1; angle <= largest; ++angle)
        for (const Direction& direction : {a, b})
            list.push_back({direction.code + angle, std::to_string(angle) + "\u00BA " + direction.name});
    return list;
}

struct HeaderType {
    std::int32_t code;
    const char* text;
    bool limitStates;  // offered there too
};
// Rows are shown in this order. The ledger offset keeps a ledger apart from a plain header of the
// same material: 13 is an LVL header, ledger + 13 an LVL ledger.
constexpr HeaderType headerTypes[] = {
    {1, "Sawn DF", true},
    {3, "Sawn SP", false},
    {4, "Sawn SPF", true},
    {2, "Sawn HF", false},
    {9, "Glulam DF/SP", true},
    {44, "I Joist DF (1.500)", true},
    {43, "I Joist DF (1.375)", false},
    {12, "LSL", true},
    {13, "LVL DF/SP", true},
    {14, "PSL", true},
    {15, "Masonry", true},
    {24, "Concrete", true},
    {ledger + 1, "Ledger DF", true},
    {ledger + 3, "Ledger SP", false},
    {ledger + 4, "Ledger SPF", true},
    {ledger + 12, "Ledger LSL", true},
    {ledger + 13, "Ledger LVL DF/SP", true},
    {ledger + 14, "Ledger PSL", true},
    {55, "Wall DF, Sheathed Flush", false},
    {51, "Wall DF, Sheathed Gap", false},
    {57, "Wall DF, Drywall Flush", false},
    {59, "Wall DF, Drywall Flush Stud", false},
    {53, "Wall DF, Drywall Gap", false},
    {56, "Wall SPF, Sheathed Flush", false},
    {52, "Wall SPF, Sheathed Gap", false},
    {58, "Wall SPF, Drywall Flush", false},
    {60, "Wall SPF, Drywall Flush Stud", false},
    {54, "Wall SPF, Drywall Gap", false},
    {50, "Structural Steel", false},
};
// Fourteen rows are marked for limit states, so three blank ones follow them. With more than 17
// marked, the resize would drop the last.
constexpr std::size_t limitStatesRows = 17;

}  // namespace

// Hands the slot back so that the check can stand inside an index expression. The Skew and Slope
// setters use it too, so a wrong slot there gives errIndex and not the error of toWrite.
int CHangerVAZ::toRead(int slot) {
    if (slot < 0 || slot > 2)
        throw platform::Error(platform::errIndex, "A hanger has the joists 0 to 2.", "CHangerVAZ");
    return slot;
}

int CHangerVAZ::toWrite(const std::string& property, int slot) {
    if (slot < 0 || slot > 2)
        throw platform::Error(platform::errObjectBase + 515,
                              property + "(" + std::to_string(slot) + ") index is out of range",
                              "CHangerVAZ." + property);
    return slot;
}

// Throws before the caller's assignment takes place, so a refused value leaves the stored one
// alone. Both bounds are themselves allowed.
std::int32_t CHangerVAZ::inRange(const std::string& property, std::int32_t value, std::int32_t lowest,
                                 std::int32_t highest) {
    if (value < lowest || value > highest)
        throw platform::Error(platform::errObjectBase + 514, property + " value is out of range",
                              "CHangerVAZ." + property);
    return value;
}

// The ledger flag is set first because the next line multiplies by it. Code 65537 gives flag 1 and
// material 1; code 9 gives flag 0 and material 9, which also clears an earlier ledger.
void CHangerVAZ::hType(std::int32_t listCode) {
    request.ledgerType = listCode >= ledger;
    request.hType = listCode - request.ledgerType * ledger;
}

void CHangerVAZ::Skew(int slot, double listCode) {
    readAngle(listCode, request.Skew[toRead(slot)], request.SkewType[slot]);
}

void CHangerVAZ::Slope(int slot, double listCode) {
    readAngle(listCode, request.Slope[toRead(slot)], request.SlopeType[slot]);
}

void CHangerVAZ::tfoc(double listCode) {
    readAngle(listCode, request.tfoc, request.tfocType);
}

void CHangerVAZ::tfsl(double listCode) {
    readAngle(listCode, request.tfsl, request.tfslType);
}

// Every result is built in a local list and the member is assigned last, so an exception from
// either query leaves the earlier hangers in place.
void CHangerVAZ::GetHangers(Services& services) {
    const auto hangersFor = [&](const AskedLoads& loads) {
        HangerList offered = QueryHangers(services, BuildHangerRequest(*this, loads));
        // What the service offers is tested again with the same loads that were asked for.
        std::erase_if(offered, [&](const CsstHgrOut& hanger) { return !carries(hanger, loads); });
        return offered;
    };
    const AskedLoads critical = criticalLoads(*this), maximum = maximumLoads(*this);
    const HangerList forCritical = hangersFor(critical);
    // Equal loads would bring the same question, so the first answer is used for both and the
    // service is asked once.
    const HangerList forMaximum = maximum == critical ? forCritical : hangersFor(maximum);
    hangers = FilterHangers(forMaximum, forCritical, *this);
}

std::vector<HangerOption> CHangerVAZ::HangerStyleList() {
    return {{0, "Any"}, {1, "Face Mount"}, {2, "Top Flange"}};
}

std::vector<HangerOption> CHangerVAZ::JoistSkewList() {
    return angles(85, {firstDirection, "Left"}, {secondDirection, "Right"});
}

std::vector<HangerOption> CHangerVAZ::JoistSlopeList() {
    return angles(45, {firstDirection, "Up"}, {secondDirection, "Down"});
}

// Takes a signed angle, upward positive, to a code of JoistSlopeList: 5 gives 65541, and -5 gives
// 131072 + 5 = 131077.
std::int32_t CHangerVAZ::slopeCode(int degreesUp) {
    if (degreesUp == 0) return 0;
    return degreesUp > 0 ? firstDirection + degreesUp : secondDirection - degreesUp;
}

// Open is listed first although it has the second direction code, because tfocType counts closed
// as 1 and open as 2.
std::vector<HangerOption> CHangerVAZ::TopFlangeOpenClosedList() {
    return angles(30, {secondDirection, "Open"}, {firstDirection, "Closed"});
}

std::vector<HangerOption> CHangerVAZ::TopFlangeSlopedDownList() {
    return angles(35, {firstDirection, "Left"}, {secondDirection, "Right"});
}

// These codes carry no offset; tfosType stores them as they are.
std::vector<HangerOption> CHangerVAZ::TopFlangeOffsetList() {
    return {{0, "None"}, {1, "Left"}, {2, "Right"}};
}

// The result follows LimitStatesMethod at the time of the call, so a list fetched before the flag
// changes no longer fits.
std::vector<HangerOption> CHangerVAZ::HeaderTypeList() const {
    std::vector<HangerOption> list;
    for (const HeaderType& type : headerTypes)
        if (type.limitStates || !LimitStatesMethod) list.push_back({type.code, type.text});
    if (LimitStatesMethod) list.resize(limitStatesRows);  // its last rows are empty
    return list;
}

}  // namespace selvara
