// Stiffness with the share of a floor deck, sizes and costs, and how a product is called.
#include <algorithm>
#include <array>

#include "DepthInterpolation.h"
#include "clsProperties.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr float million = 1e6f;

// What each inch of a deck's width adds, in millions of lb and of lb-in2.
struct Deck {
    float EA = 0, EI = 0;
    float thickness = 0;  // inches
};

// The decks are numbered by the code of their material.
constexpr std::array<Deck, 8> unitedStatesDecks = {{
    {0, 0, 0},
    {0, 0, 0},
    {0, 0, 0},
    {4.5f / 12, 0.0405f / 12, 0.594f},
    {4.5f / 12, 0.0805f / 12, 0.719f},
    {0, 0, 0},
    {5.85f / 12, 0.235f / 12, 0.875f},
    {7.3f / 12, 0.495f / 12, 1.125f},
}};
// Read with the same code as the table above. The range check in DeflectionEI uses the size of
// that table for both, so the two must stay equally long. A code whose row is 0 adds no stiffness.
constexpr std::array<Deck, 8> canadianDecks = {{
    {0, 0, 0},
    {0, 0, 0},
    {0, 0, 0},
    {2.12f / 12, 0.0382f / 12, 0.591f},
    {2.54f / 12, 0.0765f / 12, 0.709f},
    {0, 0, 0},
    {3.01f / 12, 0.223f / 12, 0.866f},
    {3.49f / 12, 0.467f / 12, 1.122f},
}};
constexpr float widestDeck = 24;  // inches that act together with one joist

// Puts a value in the place of the first such token.
void fill(std::string& name, platform::Text token, const std::string& value) {
    const std::size_t at = platform::findText(name, token);
    if (at != std::string::npos) name.replace(at, token.size(), value);
}

}  // namespace

// Gives both flanges together, the same length that DeflectionEI takes off the depth to get the
// height between them.
float clsProperties::WebDepth(std::int32_t productIndex) const {
    return 2 * physical(productIndex).FlangeThickness;
}

const std::string& clsProperties::WebMaterial(std::int32_t productIndex) const {
    return physical(productIndex).WebMaterial;
}

float clsProperties::DeflectionEI(std::int32_t productIndex, float depth, int plies, float spacing,
                                  bool glued, int deckMaterial) const {
    const PhysicalProductRecord& product = physical(productIndex);
    const float modulus = product.MOE * million;
    // A product without this cross section gives its modulus alone, not multiplied by a moment of
    // inertia, so the unit of the result depends on the product.
    if (!ICrossSection(productIndex)) return modulus;
    const AtDepth at = atDepth(productIndex, depth);
    const bool isBetweenSizes = IsBetween(depth, at.before.Depth, at.record.Depth);
    const float ownEI = isBetweenSizes ? at.between(at.before.EI[0], at.record.EI[0]) : at.record.EI[0];
    const float joistEI = ownEI * million * plies;
    // A spacing of 0 asks for the joists alone, and the deck code is not looked at.
    if (spacing == 0) return joistEI;

    if (deckMaterial < 0 || deckMaterial >= static_cast<int>(unitedStatesDecks.size()))
        throw platform::Error(platform::errIndex,
                              "There is no floor deck " + std::to_string(deckMaterial) + ".");
    const Deck& deck = (codeFamily == 1 ? canadianDecks : unitedStatesDecks)[deckMaterial];
    // The million of the deck tables is put in here, once, so deckEA and the deck's own EI get it
    // through the width. With a base unit of 12, a spacing of 1.6 gives 19.2 inches and one of 2.5
    // gives 24, not 30.
    const float deckWidth = std::min(spacing * User().BaseUnit(), widestDeck) * million;
    const float deckEA = deckWidth * deck.EA;
    const float joistEA =
        modulus * plies *
        (2 * product.FlangeWidth * product.FlangeThickness + 0.25f * (depth - 2 * product.FlangeThickness));

    // These heights count from the bottom of the joist: the axes of joist and deck, and the neutral one.
    const float joistAxis = depth / 2, deckAxis = depth + deck.thickness / 2;
    // The neutral axis is the mean of the two axes, weighted by EA. Joist and deck then add their
    // own EI and their EA times the square of the distance to it. With a deck of zeros it falls on
    // the axis of the joist, and the composite EI is that of the joists.
    const float neutral = (joistAxis * joistEA + deckAxis * deckEA) / (joistEA + deckEA);
    const float toJoist = joistAxis - neutral, toDeck = deckAxis - neutral;
    const float compositeEI =
        joistEI + deckWidth * deck.EI + joistEA * toJoist * toJoist + deckEA * toDeck * toDeck;
    const float share = glued ? 0.45f : 0.25f;  // of the full composite action: the maker's
    // For 400 million lb-in2 alone and 600 composite, a glued deck gives 0.55 * 400 + 0.45 * 600 =
    // 490 million, one that is not glued 450.
    return (1 - share) * joistEI + share * compositeEI;
}

float clsProperties::MOE(std::int32_t productIndex) const {
    return physical(productIndex).MOE * million;
}

float clsProperties::FlangeWidth(std::int32_t productIndex) const {
    return physical(productIndex).FlangeWidth;
}

float clsProperties::FlangeThickness(std::int32_t productIndex) const {
    return physical(productIndex).FlangeThickness;
}

float clsProperties::DeflectionK(std::int32_t productIndex, float depth) const {
    if (!ICrossSection(productIndex)) return record(productIndex).K * million;
    return atDepth(productIndex, depth)(&ProductRecord::K) * million;
}

float clsProperties::CostFactor(std::int32_t productIndex, float spacing) const {
    // A spacing of 0 counts as 1, which avoids a division by 0 and gives the plain cost value.
    return record(productIndex).CostValue / (spacing == 0 ? 1 : spacing);
}

float clsProperties::Depth(std::int32_t productIndex) const {
    return record(productIndex).Depth;
}

const std::string& clsProperties::name(std::int32_t productIndex, NameColumn column) const {
    // The result is a reference, so the empty text for an index without a product has to outlive
    // the call.
    static const std::string none;
    return hasProduct(productIndex) ? data.Names[data.Products[productIndex].PhysicalIndex][column] : none;
}

const std::string& clsProperties::Grade(std::int32_t productIndex) const {
    return name(productIndex, nameGrade);
}

const std::string& clsProperties::Series(std::int32_t productIndex) const {
    return name(productIndex, nameSeries);
}

const std::string& clsProperties::Category(std::int32_t productIndex) const {
    return name(productIndex, nameCategory);
}

const std::string& clsProperties::Product(std::int32_t productIndex) const {
    return name(productIndex, nameProduct);
}

const std::string& clsProperties::Item(std::int32_t productIndex) const {
    return name(productIndex, nameItem);
}

std::string clsProperties::ProductName(std::int32_t productIndex, float width, float depth,
                                       platform::Text taperedDepths) const {
    const ProductRecord& product = record(productIndex);
    if (width == 0) width = product.Width;
    if (depth == 0) depth = product.Depth;
    // Tapered depths take the place of the depth in %d alone; %nd still gets the number.
    std::string depths = platform::trimmed(taperedDepths);
    if (depths.empty()) depths = platform::plain(depth);

    // A depth of 11.875 goes into %nd as 11.9 when IsLattica holds and as 11.875 otherwise.
    const int decimals = IsLattica(productIndex) ? 1 : 3;
    std::string text = name(productIndex, nameTemplate);
    fill(text, "%w", platform::plain(width));
    fill(text, "%d", depths + " INCH");
    fill(text, "%nw", platform::plain(platform::roundEven(width, decimals)));
    fill(text, "%nd", platform::plain(platform::roundEven(depth, decimals)));
    fill(text, "%g", Grade(productIndex));
    return text;
}

std::string withInchMark(std::string productName) {
    constexpr platform::Text inch = " INCH";
    // This is the text that ProductName puts after the depth, so the two must be changed together.
    // The first one is replaced: 11.875 INCH turns into 11.875 with a double quote, and a name
    // without it comes back as it was.
    const std::size_t unit = productName.find(inch);
    return unit == std::string::npos ? productName : productName.replace(unit, inch.size(), "\"");
}

}  // namespace selvara
