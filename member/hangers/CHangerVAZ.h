// The hanger query of one hung joist end: the joist, the header and the hanger that is looked for, in the
// codes of the hanger maker's service. Lengths in inches, angles in degrees, loads in pounds, durations in
// per cent.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "CsstHgrOut.h"

namespace selvara {

struct Services;

constexpr std::int32_t residentialIJoist = 38, otherIJoist = 39;  // of the joists' materials

// What one request tells the service. A hanger may carry three joists; the system asks for the first alone.
struct HangerRequestRecord {
    std::int32_t LoadDurationType = 0, UpliftDurationType = 0;
    std::int32_t hType = 0;  // the header's material
    double hWidth = 0, hHeight = 0;
    std::int32_t hPly = 0;
    std::array<std::int32_t, 3> jType{};  // the joists' material
    std::array<double, 3> jWidth{}, jHeight{};
    std::array<std::int32_t, 3> jPly{};
    std::array<std::int32_t, 3> Load{}, Uplift{};
    std::array<double, 3> Skew{};
    std::array<std::int32_t, 3> SkewType{};  // 0 none, 1 left, 2 right
    std::array<double, 3> Slope{};
    std::array<std::int32_t, 3> SlopeType{};  // 0 none, 1 up, 2 down
    double tfoc = 0;                          // the top flange opened or closed
    std::int32_t tfocType = 0;                // 0 none, 1 closed, 2 open
    double tfsl = 0;                          // the top flange sloped down
    std::int32_t tfslType = 0;                // 0 none, 1 left, 2 right
    std::int32_t tfosType = 0;                // the top flange offset: 0 none, 1 left, 2 right
    std::int32_t ansiTpi = 0;
    std::int32_t Style = 0;  // 0 any, 1 face mount, 2 top flange
    std::int32_t Sort = 11;
    double kingWidth = 0, kingHeight = 0;
    std::int32_t ledgerType = 0;  // 1 when the header is a ledger
    bool operator==(const HangerRequestRecord&) const = default;
};

// An entry of a choice list: the code to write into the property, and the text to show.
struct HangerOption {
    std::int32_t Code = 0;
    std::string Text;
    bool operator==(const HangerOption&) const = default;
};

class CHangerVAZ {
public:
    // What the service is asked for twice, with the largest reactions and with the critical ones, and what a
    // hanger that it offers must suit.
    std::int32_t MaximumLoad = 0, MaximumLoadDuration = 0, MaximumUpLift = 0, MaximumUpLiftDuration = 0;
    std::int32_t CriticalLoad = 0, CriticalLoadDuration = 0, CriticalUpLift = 0, CriticalUpLiftDuration = 0;
    double BearingLengthWithWS = 0, BearingLengthWithOutWS = 0;  // that the joist needs; WS: web stiffeners
    double FlangeLength = 9999;                                  // that the header has room for
    bool LimitStatesMethod = false;
    std::string ProductName;  // of the joist

    // Values and slots (0 to 2) out of range are refused and change nothing. (The right side of an assignment
    // comes first, so a wrong value is told before a wrong slot.)
    std::int32_t LoadType() const { return request.LoadDurationType; }
    void LoadType(std::int32_t code) { request.LoadDurationType = code; }
    std::int32_t UpliftType() const { return request.UpliftDurationType; }
    void UpliftType(std::int32_t code) { request.UpliftDurationType = code; }

    std::int32_t hType() const { return request.hType; }
    std::int32_t ledgerType() const { return request.ledgerType; }
    void hType(std::int32_t listCode);  // a code of HeaderTypeList, which tells ledgers too
    double hWidth() const { return request.hWidth; }
    void hWidth(double width) { request.hWidth = width; }
    double hHeight() const { return request.hHeight; }
    void hHeight(double height) { request.hHeight = height; }
    std::int32_t hPly() const { return request.hPly; }
    void hPly(std::int32_t plies) { request.hPly = inRange("hPly", plies, 1, 4); }

    std::int32_t jType(int slot) const { return request.jType[toRead(slot)]; }
    void jType(int slot, std::int32_t code) {
        request.jType[toWrite("jType", slot)] = inRange("jType", code, 0, 58);
    }
    double jWidth(int slot) const { return request.jWidth[toRead(slot)]; }
    void jWidth(int slot, double width) { request.jWidth[toWrite("jWidth", slot)] = width; }
    double jHeight(int slot) const { return request.jHeight[toRead(slot)]; }
    void jHeight(int slot, double height) { request.jHeight[toWrite("jHeight", slot)] = height; }
    std::int32_t jPly(int slot) const { return request.jPly[toRead(slot)]; }
    void jPly(int slot, std::int32_t plies) {
        request.jPly[toWrite("jPly", slot)] = inRange("jPly", plies, 1, 4);
    }
    std::int32_t Load(int slot) const { return request.Load[toRead(slot)]; }
    void Load(int slot, std::int32_t load) { request.Load[toWrite("load", slot)] = load; }
    std::int32_t Uplift(int slot) const { return request.Uplift[toRead(slot)]; }
    void Uplift(int slot, std::int32_t uplift) { request.Uplift[toWrite("uplift", slot)] = uplift; }

    // Angles are written as a code of their list, which tells the direction too, and read without it.
    double Skew(int slot) const { return request.Skew[toRead(slot)]; }
    std::int32_t SkewType(int slot) const { return request.SkewType[toRead(slot)]; }
    void Skew(int slot, double listCode);
    double Slope(int slot) const { return request.Slope[toRead(slot)]; }
    std::int32_t SlopeType(int slot) const { return request.SlopeType[toRead(slot)]; }
    void Slope(int slot, double listCode);
    double tfoc() const { return request.tfoc; }
    std::int32_t tfocType() const { return request.tfocType; }
    void tfoc(double listCode);
    double tfsl() const { return request.tfsl; }
    std::int32_t tfslType() const { return request.tfslType; }
    void tfsl(double listCode);
    std::int32_t tfosType() const { return request.tfosType; }
    void tfosType(std::int32_t code) { request.tfosType = inRange("tfosType", code, 0, 2); }

    std::int32_t ansiTpi() const { return request.ansiTpi; }
    void ansiTpi(std::int32_t code) { request.ansiTpi = inRange("ansiTpi", code, 0, 4); }
    std::int32_t Style() const { return request.Style; }
    void Style(std::int32_t code) { request.Style = inRange("style", code, 0, 7); }
    std::int32_t Sort() const { return request.Sort; }
    void Sort(std::int32_t code) { request.Sort = inRange("sort", code, 0, 11); }
    double kingWidth() const { return request.kingWidth; }
    void kingWidth(double width) { request.kingWidth = width; }
    double kingHeight() const { return request.kingHeight; }
    void kingHeight(double height) { request.kingHeight = height; }

    // The inputs as they stand, for one request to change and send.
    HangerRequestRecord FillHangerRequestRecord() const { return request; }

    // Asks the service for the critical and for the maximum loads, and keeps the hangers that it offers for
    // both and that suit. After an Error (HangerErrors.h) the list is as before.
    void GetHangers(Services& services);
    const HangerList& HangersCollection() const { return hangers; }

    static std::vector<HangerOption> HangerStyleList();
    static std::vector<HangerOption> JoistSkewList();
    static std::vector<HangerOption> JoistSlopeList();
    static std::int32_t slopeCode(int degreesUp);
    static std::vector<HangerOption> TopFlangeOpenClosedList();
    static std::vector<HangerOption> TopFlangeSlopedDownList();
    static std::vector<HangerOption> TopFlangeOffsetList();
    std::vector<HangerOption> HeaderTypeList() const;  // a limit-states design has fewer

private:
    static int toRead(int slot);
    static int toWrite(const std::string& property, int slot);
    static std::int32_t inRange(const std::string& property, std::int32_t value, std::int32_t lowest,
                                std::int32_t highest);

    HangerRequestRecord request;
    HangerList hangers;
};

}  // namespace selvara
