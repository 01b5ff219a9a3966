// What is entered for the hanger of one end, and its way from the record to the query of that end.
#pragma once
#include <vector>

#include "clsInputData.h"
#include "member/hangers/CHangerVAZ.h"

namespace selvara {

enum HangerInput : int {
    hangerStyle,
    hangerSkew,
    hangerSlope,
    headerType,
    headerSize,
    flangeOpen,
    flangeSloped,
    flangeOffset,
};
constexpr int hangerInputCount = flangeOffset + 1;

// The slope of a hanger that a designer wants level. A 0 in the record says that nobody has chosen, and the
// hanger slopes as the member does. The list does not have this code, and so shows its first entry, "0 None".
constexpr std::int32_t chosenLevel = 0x10000;

// Where the record holds nothing yet, or what is not on offer, a default is shown and asked for. The record
// gets it only by storeDefaults(), so that a design alone changes no member.
class HungEnd {
public:
    // End 1 is the left one, and 2 the right one.
    HungEnd(clsInputData& input, const clsProperties& properties, int end)
        : input(input), properties(properties), end(end) {}

    std::vector<HangerOption> options(HangerInput which) const;
    std::int32_t code(HangerInput which) const;  // the header size is 0 while none is chosen
    float flangeLength() const;                  // inches; by default the width of the header
    bool hasOtherHeader() const;                 // as this building code lacks that of the record

    // The slope of the member as it meets the header at this end, as a code of the list.
    std::int32_t memberSlope() const;

    std::int32_t& stored(HangerInput which) const;
    void storeDefaults() const;
    void apply() const;  // to the query

private:
    std::int32_t listed(HangerInput which, std::int32_t wanted) const;
    bool isReplaced(HangerInput which) const;  // as what the record holds is not on offer

    clsInputData& input;
    const clsProperties& properties;
    const int end;
};

}  // namespace selvara
