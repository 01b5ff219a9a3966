/*
 * Puts a hanger into words and weeds out repeated ones. The fastener texts join a quantity with a
 * name from a fixed table. HangerRecordID builds the identifying text but does not store it, while
 * withoutDoubles compares the stored ID fields. The IDs therefore have to be filled in before
 * doubles are removed.
 */
#include "CsstHgrOut.h"

#include <algorithm>
#include <unordered_set>

#include "platform/Texts.h"

namespace selvara {
namespace {

using std::to_string;

struct Fastener {
    std::int32_t code;
    const char* name;
};

// The hanger maker gives fasteners these numbers and names.
// clang-format off
constexpr Fastener fasteners[] = {
    {1, "0.148x3"},                  {2, "0.148x1.5"},                {3, "0.162x3.5"},
    {4, "0.162x2.5"},                {5, "16d duplex"},               {6, "0.131x2.5"},
    {7, "N20A"},                     {8, "N20AN"},                    {9, "N54A"},
    {10, "Prongs"},                  {11, "Tapcon 1/4\""},            {12, "Tapcon 3/16\""},
    {13, "Strong-Grip"},             {14, "3/4\" machine bolt"},      {15, "SDS 1/4\"x3\""},
    {16, "See catalog"},             {17, "SDS 1/4\"x4.5\""},         {18, "SDS 1/4\"x6\""},
    {19, "Titen 1/4\""},             {20, "1/2\" machine bolt"},      {21, "5/8\" machine bolt"},
    {22, "SDS 1/4\"x2\""},           {23, "RFB#4x5"},                 {24, "RFB#4x5"},
    {25, "RFB#5x8"},                 {26, "SDS 1/4\"x2.5\""},         {27, "SSTB16"},
    {28, "SSTB20"},                  {29, "SSTB24"},                  {30, "SSTB28"},
    {31, "7/8\" machine bolt"},      {32, "1\" machine bolt"},        {33, "0.131x1.5"},
    {34, "Titen 3/16\"x2.25\""},     {35, "SDS 1/4\"x1.5\""},         {36, "16d sinker"},
    {37, "5/8\" anchor"},            {38, "Titen 1/4\"x2.25\""},      {39, "Special"},
    {40, "Titen 1/4\"x1.75\""},      {41, "#8x1.5\""},                {42, "SDS 1/4\"x1.75\""},
    {43, "TTN25214H"},               {44, "TTN38X5HD"},               {45, "3/4\" anchor"},
    {46, "SSTB14"},                  {47, "THDBP"},                   {48, "THD37400H"},
    {49, "THD62500H"},               {50, "TTN38X4HD"},               {51, "375X30"},
    {52, "375X75"},                  {53, "4X75"},                    {54, "4X90"},
    {55, "SDS62X63"},                {56, "SB1X30"},                  {57, "SB78X24"},
    {58, "SSTB34"},                  {59, "SSTB36"},                  {60, "RFB5X8SET"},
    {61, "RFB5X12SET"},              {62, "#8x1.25\""},               {63, "16DCL"},
    {64, "10DCL"},                   {65, "1/8\" WELD"},              {66, "3/16\" WELD"},
    {67, "1/4\" WELD"},              {68, "SD #9x1.5\""},             {69, "SD #9x2.5\""},
    {70, "SD #10x1.5\""},            {71, "SD #10x2.5\""},            {72, "THD75500H"},
    {74, "TTN25134H"},               {75, "TTN25234H"},               {76, "TTN25314H"},
    {80, "TTN25114H"},               {81, "SDS 1/4\"x3.5\""},         {82, "0.148x2.5"},
    {84, "PDPAT-62KP"},              {88, "SDS 1/4\"x2.5\""},         {91, "SDS 1/4\"x1.75\""},
    {93, "SDS 1/4\"x3\""},           {94, "SDS 1/4\"x3.5\""},         {204, "TNT25114H"},
    {205, "TNT25134H"},              {206, "TNT18214H"},              {207, "TNT25214H"},
    {208, "TNT25234H"},
};
// clang-format on

std::string FastenerName(std::int32_t code) {
    // Code 0 gives an empty name and not the text "0".
    if (code == 0) return {};
    // The codes have gaps, so a code is searched for and not used as an index. Several codes share
    // a name, as 23 and 24 do, so a name cannot be turned back into its code.
    const Fastener* known = std::ranges::find(fasteners, code, &Fastener::code);
    // A code that the table lacks is shown as its number: 73 gives "73".
    return known == std::end(fasteners) ? to_string(code) : known->name;
}

// The quantity alone decides whether there is a text. Four of code 2 give "(4) 0.148x1.5", and
// none of code 2 give an empty text.
std::string fastening(std::int32_t quantity, std::int32_t code) {
    return quantity == 0 ? "" : "(" + to_string(quantity) + ") " + FastenerName(code);
}

}  // namespace

std::string CsstHgrOut::TFFastener() const {
    return fastening(tfNailQty, tfNailType);
}

// Of the two face entries only the first is shown, the same one that goes into HangerRecordID.
std::string CsstHgrOut::FaceFastener() const {
    return fastening(hNailQty[0], hNailType[0]);
}

std::string CsstHgrOut::JoistFastener() const {
    return fastening(jNailQty, jNailType);
}

// The model includes its stiffener mark, so mark() changes what this returns, while an ID stored
// earlier stays as it was.
std::string HangerRecordID(const CsstHgrOut& hanger) {
    std::string id = hanger.model + "|";
    // The six fastener numbers run together between two bars. Model "M" with 10 of code 1 in the
    // face, 6 of code 2 in the joist, none on top, load 900, uplift 500 and index 20 gives
    // "M|1016200|900|500|20".
    for (const std::int32_t number : {hanger.hNailQty[0], hanger.hNailType[0], hanger.jNailQty,
                                      hanger.jNailType, hanger.tfNailQty, hanger.tfNailType})
        id += to_string(number);
    for (const std::int32_t number : {hanger.Load, hanger.Uplift, hanger.ici}) id += "|" + to_string(number);
    return id;
}

// Takes the list by value so that the kept hangers can be moved out of it; a caller that needs its
// own list must pass a copy. The order of those kept does not change.
HangerList withoutDoubles(HangerList hangers) {
    HangerList kept;
    // Holds the IDs in lower case, and insert reports whether one is new. Empty IDs count as equal
    // too, so of the hangers without an ID just the first would stay.
    std::unordered_set<std::string> ids;
    for (CsstHgrOut& hanger : hangers)
        if (ids.insert(platform::lower(hanger.ID)).second) kept.push_back(std::move(hanger));
    return kept;
}

}  // namespace selvara
