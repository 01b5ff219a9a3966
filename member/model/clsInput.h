// Everything that a designer entered for one member.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "RecordCopy.h"
#include "clsHoles.h"
#include "clsLoading.h"
#include "member/services/StringTable.h"
#include "platform/Value.h"

namespace selvara {

class clsGeometry;

// Values that are numbered from `first` on; Error 9 for any other number.
template <class T, int first, int count>
class Numbered {
public:
    T& operator[](int number) { return values[place(number)]; }
    const T& operator[](int number) const { return values[place(number)]; }
    static constexpr int First = first, Last = first + count - 1;
    bool operator==(const Numbered&) const = default;

private:
    static int place(int number) {
        if (number < First || number > Last)
            throw platform::Error(platform::errIndex, "Subscript out of range");
        return number - First;
    }
    std::array<T, count> values{};
};

template <class T>
using PerEnd = Numbered<T, 0, 2>;  // 0 is the left end, 1 the right one

// What copies of a record share. A field that is added here is copied and compared without further ado.
struct MemberValues {
    // The use of the member: loads in psf, the concentrated ones in pounds.
    std::int32_t AppID = 0, AppClassID = 0;
    float AppLiveLoad = 0, AppDeadLoad = 0, AppPartitionLoad = 0, AppTotalLoad = 0;
    std::int16_t AppSafeLoad = 0;
    float AppRoamingLoad = 0;
    std::int16_t AppLoadDur = 0;  // per cent
    std::int16_t AppLoadDurIndex = 0;
    std::string AppMemUse, AppDesc;
    bool InputComplete = false;  // filled from the project file

    // The product, with sizes in inches.
    std::int32_t ProductID = 0;
    std::string Series, Product, Profile;
    float Depth = 0, MDepth = 0;
    std::string DepthDesc;
    float OC = 0;
    std::int16_t Multiple = 0;
    float Width = 0;
    std::string Grade;
    float LLDeflection = 0, TLDeflection = 0;
    std::string SectionType, MemType;
    bool Glued = false, Repetitive = false;
    std::int16_t LLDefl = 0, TLDefl = 0;  // n of the limit L/n
    bool ImpDesignOK = false;             // the stored design still holds
    std::string ProductDesc;
    bool Vented = false;

    PerEnd<std::string> HangerName;
    PerEnd<std::int32_t> HangerStyle, HangerSkew, HangerSlope, HeaderType, HeaderSize;
    PerEnd<std::int32_t> FlangeOpen, FlangeSloped, FlangeOffset;
    PerEnd<float> FlangeLength;

    std::int32_t Bridging = 0, Ceiling = 0, Sheathing = 0, Topping = 0;  // places in their pick lists

    // Spans and overhangs, in feet.
    std::string Mark;
    Numbered<float, 1, 5> Span;
    Numbered<std::int32_t, 1, 6> SType;  // of the left support, the right one, and those between
    float OHLeft = 0, OHRight = 0;
    float Slope = 0;  // inches of rise for each foot
    bool ClearSpan = false;
    float Tributary = 0;
    std::int16_t Qty = 0;
    float UnBracedTop = 0, UnBracedBottom = 0;  // inches; 0 is braced all along, -1 at the supports only
    std::string SpanDesc;
    std::int16_t BearingLocation = 0;
    bool CheckPerformance = false;

    bool operator==(const MemberValues&) const = default;
};

bool IsFloorUse(const MemberValues& member);

// Spans follow each other from the first one on, and all lengths are feet.
int spanCount(const MemberValues& member);
float overallLength(const MemberValues& member);
// The numbers of the supports, of which 1 and 2 stand at the ends.
std::vector<int> supportsFromLeft(const MemberValues& member);

// What the checks of a member's holes need to know besides its record.
struct HoleSurroundings {
    const clsGeometry& Geometry;
    const StringTable& Texts;
    std::int32_t Permissions = 0;      // of the user
    float WebDepth = 0, EndDepth = 0;  // of the product, in inches; without a web depth any height passes
};

// A member in the United States and in Canada.
using InBothCountries = std::array<MemberValues, 2>;

// A member, in one of its copies.
class clsInput : public MemberValues {
public:
    clsInput() : clsInput(0) {}
    explicit clsInput(std::int32_t copyID, bool limitStatesDesign = false);

    clsLoading Loading;
    clsHoles Holes;
    // For clients: new and empty ones, prepared like these.
    clsLoading LoadingClone() const { return clsInput(copyID, Loading.LimitStatesDesign()).Loading; }
    clsHoles HolesClone() const { return clsInput(copyID).Holes; }

    // These tell who has the member locked, and which cell of the grid of holes is being edited. Copies go
    // without them.
    bool Locked = false;
    std::string UserName;
    platform::Date LockDate;
    std::int16_t CurrentHoleRow = 0, CurrentHoleCol = 0;

    // An edit leaves these behind for one that goes back. They are copied, but never stored, and are no
    // change of the member.
    std::shared_ptr<const clsInput> beforeMove;  // before the ends of the member moved
    // As it was after the last change of its use or country, when it came to its present use as a floor or a
    // roof, and when it left the other one (ClassLoads.h).
    std::shared_ptr<const InBothCountries> inCountries, cameToUse, leftOtherUse;
    // As it was when it last had an input that only some members have, for each of those in KindEdits.cpp.
    std::vector<std::shared_ptr<const MemberValues>> lastWithInput;

    std::int32_t CopyID() const { return copyID; }
    void CopyID(std::int32_t value);
    // The id of the member in the project file; below zero until it is stored. Its loads and holes follow.
    std::int32_t SpanID() const { return spanID; }
    void SpanID(std::int32_t value);
    float& Overhang(int end) { return end == 0 ? OHLeft : OHRight; }

    // What the loads and holes do when the left end moves right by this many feet, or when the member has
    // this overall length now.
    void AdjustLeftEnd(float change, float besideTip);
    void AdjustRightEnd(float overallLength, float besideTip);

    clsInput Clone(std::int32_t copyID) const;
    bool HasChanged(const clsInput& other) const;

    // Which durations the member's loads may have: the answer is the wanted one, or what takes its place. No
    // load combination holds both snow and the live load of a roof, so beside an application load that is the
    // one no other load is the other. Limit states take both alike: what is entered there is snow.
    std::int16_t durationOnOffer(std::int16_t wanted) const;
    bool MixedLoadDurations() const;            // snow and roof loads that would not act together
    bool carries(std::int16_t loadType) const;  // as a live load

    // Refuses by name what a design would take for something lighter: a load or hole outside the member, a
    // length or application load below zero, a value that is no number.
    void checkForDesign() const;

    // These refuse holes that the product or the rules do not allow: Errors 33802, 33872, 34640. The first
    // one checks them all, and leaves the current cell on the one that failed; the other one checks what is
    // being typed into the current cell.
    void CheckHoleErrors(const HoleSurroundings& around);
    void CheckHoleErrors(const HoleSurroundings& around, const platform::Value& typed);

private:
    void checkHoleCell(const HoleSurroundings& around, float value);

    std::int32_t copyID = 0, spanID = 0;
};

}  // namespace selvara
