// The lists of the Design page: series, depth and spacing, with the width and the plies of the product.
#pragma once
#include <string>
#include <vector>

#include "Choices.h"
#include "MemberKind.h"

namespace selvara {

struct ProductChoices {
    std::vector<cItem> Entries;    // depths and spacings have their inches times 1000 as code
    bool HasSelectAll = false;     // entry 0 leaves the choice to the design
    std::vector<int> Picked = {};  // several for a truss; none when the record's value is not on offer
    std::string Custom = {};       // the text of the box for a value that is not listed
};

// ---- Entries

struct ProductKey {
    std::string Series, Product, Grade;
    bool operator==(const ProductKey&) const = default;
};
cItem productEntry(platform::Text itemString);  // "Vek-I|VI 60|SS.." is shown as "VI 60 Sawn Lumber"
ProductKey productOf(const cItem& entry);
float inchesOf(const cItem& entry);  // of a depth or a spacing

// The depths of a truss whose top chord has this slope, each with the depth that it comes to: "12 - 22" for
// a tapered one, "12 - 17 - 12" for a pitched one. Those that would leave the listed range are left out.
std::vector<cItem> BuildProfileDepthList(const std::vector<cItem>& depths, MemberProfile profile,
                                         float inchesPerFoot, float overallLength);

// ---- The lists

std::vector<cItem> productsOnOffer(Editing member, Kind kind, std::int32_t designMethod);
ProductChoices seriesChoices(Editing member);
ProductChoices depthChoices(Editing member);
ProductChoices spacingChoices(Editing member);

Choices widthChoices(Editing member);
bool hasWidthChoice(const Choices& widths);
Choices plyChoices(Editing member);  // an empty text leaves the number to the design
bool hasPlyChoice(Editing member);   // a beam has one in its narrowest width alone

// ---- Several picks. The record cannot hold them: they live in the output data.

// The texts of the picked entries, joined by "|"; all of them for "(Select All)", and empty for a single
// pick. Each is cut where the mark stands in it.
std::string SelectedList(const ProductChoices& list, platform::Text mark = {});
inline constexpr char depthMark[] = "-";  // behind the depth at the left end
// Hands all that the three lists show as picked to the output data, before a design.
void listPicks(Editing member);

}  // namespace selvara
