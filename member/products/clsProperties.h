// The product data of one code family: what each product carries, its stiffness, names and sizes, and the
// search for the next one. A product index is the position of its record, from 1; Error 9 for any other.
// Inches and pounds, psi and lb-in2; moments in foot-pounds.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "CodeLists.h"
#include "PropertyData.h"
#include "member/services/DesignMethod.h"
#include "member/services/Services.h"

namespace selvara {

struct AtDepth;
class clsSystem;

// A product record and the size that is taken from its range. In a search, 0 is a size that is not fixed.
struct ProductPlace {
    std::int32_t ProductIndex = 0;
    float Width = 0, Depth = 0;
    bool operator==(const ProductPlace&) const = default;
};

// One edge of one segment of a member, as its bending is checked.
struct BendingCase {
    bool CheckBottom = false;  // the bottom edge is in compression, not the top one
    float LoadDuration = 1;
    float MemberLength = 0;
    bool Overhang = false;
    float UnbracedLength = 0;  // of the compression edge; 0 is braced all along
    bool AllowNegLoading = false;
    float RepetitiveFactor = 1;  // which the caller applies: it counts for buckling alone here
};

struct SupportCase {
    bool Vented = false;
    bool ExteriorSupport = true;
    bool ConsideredAsOH = false;  // an end support that an overhang loads like an interior one
};

// A hole in the web. Type 0 is round and its height the diameter; any other is a rectangle.
struct HoleShape {
    int Type = 0;
    float Height = 0, Width = 0;
};

// The bearing lengths that a support needs without web stiffeners, and with them.
using BearingLengths = std::array<float, 2>;
constexpr float noLengthApplies = -1;               // stays once it is set
constexpr float noLengthSuffices = 3.4028231e+38f;  // test for more than 3.4E+38

struct BearingPoint {
    float Reaction = 0, Length = 0;
};

enum QueryListOption { userSeries = 7, categoryProducts, itemWidths, itemDepths, largestDepth, largestWidth };
enum PickListOption { deflectionLimits = 5, durationNames = 6 };

class clsProperties {
public:
    // There are no products until PropFileOpen or setTables.
    clsProperties(Services& services, clsSystem& system);

    // Takes tables made elsewhere for the current code family. Their indexes and links must lead to records
    // that exist.
    void setTables(PropertyTables products, TranslationTables lists);
    const PropertyTables& tables() const { return data; }
    const TranslationTables& translations() const { return lists; }
    const AvailabilityLists& availabilityLists() const { return availability; }

    // The point load, at normal load duration, above which the web needs stiffeners.
    float PointLoadWS(std::int32_t productIndex, float depth) const;
    float RepetitiveFactor(std::int32_t productIndex) const;  // 0 when there is no such product

    // Lists of the current user, ready to stand in the parentheses of an SQL "In".
    std::string QueryList(int option, platform::Text category = {}, platform::Text item = {}) const;
    std::int16_t MaximumMultiple(platform::Text category) const;  // the most plies

    float WebDepth(std::int32_t productIndex) const;  // what the two flanges take of the depth
    const std::string& WebMaterial(std::int32_t productIndex) const;

    // For clients: the record of the next width that is offered; without one the same record, and the width
    // last tried.
    std::int32_t NextWidth(std::int32_t productIndex, float& width);
    // For clients: the next width of this record; a fixed width must be its first.
    bool GetNextWidth(std::int32_t productIndex, float fixedWidth, float& width);

    bool LimitStatesMethod() const { return limitStates; }
    // Loads the product data of the code's family. A code that only a newer program knows is refused.
    void DesignsMethod(std::int32_t code);
    std::int32_t DesignsMethod() const { return designsMethod ? designsMethod : defaultDesignsMethod; }
    // Whether this program knows the code, and products are installed for it.
    bool canDesignBy(std::int32_t code) const;
    void DefaultDesignsMethod(std::int32_t code);  // that of 2009 in the place of one that is of no use here
    std::int32_t DefaultDesignsMethod() const { return defaultDesignsMethod; }
    std::int32_t BuildingCodeID(bool ofNewProjects) const {
        return ofNewProjects ? DefaultDesignsMethod() : DesignsMethod();
    }
    float LoadDurationDL() const;            // the duration factor of dead load
    std::string PickList(int option) const;  // separated by "|"

    // Makes the product list of the system database anew from the products in memory, which should be those
    // of all families. Of a row that fails the user decides: without it, or not at all (False); then the list
    // stays as it was.
    [[nodiscard]] bool UpdateProductTable();

    // The capacity of one ply; of an I-joist with this many units of overhang reinforcement.
    float AllowableMoment(std::int32_t productIndex, float width, float depth, const BendingCase& bending,
                          int reinforcement, int plies) const;

    bool ICrossSection(std::int32_t productIndex) const;
    bool IsLattica(std::int32_t productIndex) const;  // an open-web truss

    // For clients: a value between two tabulated depths, where it grows with the cube of the depth. The low
    // value is that of the record before this one.
    float InterpolateCubedDepth(std::int32_t productIndex, float depth, float low, float high) const;

    // The first product of a selection, of which an empty text and a size of 0 leave any. Without a match the
    // search goes on from the last series or category.
    ProductPlace FindFirstSeries(platform::Text series, platform::Text product, platform::Text grade,
                                 float width, float depth);
    ProductPlace FindFirstCategory(platform::Text category, platform::Text item, float width, float depth);
    ProductPlace FindNextSeries(ProductPlace from, platform::Text series, platform::Text product,
                                platform::Text grade);  // for clients
    // Moves on by depth, then width, then item. False leaves the place as it was.
    bool FindNextCategory(ProductPlace& place, platform::Text category, platform::Text item, float fixedWidth,
                          float fixedDepth);
    // These two are for clients.
    std::int32_t NextItem(std::int32_t productIndex, std::string& item);
    ProductPlace FindNextItem(ProductPlace from, float fixedDepth);  // its index is 0 or less at the end
    // The record of the same item that holds this depth, or else the nearest one.
    std::int32_t recordOfDepth(std::int32_t productIndex, float depth) const;
    bool offersItem(const ProductPlace& place);   // in this width, whatever the depth
    bool offersDepth(const ProductPlace& place);  // also a custom one between two that are listed

    static bool IsBetween(float value, float bound, float otherBound);  // the bounds included, in any order

    float AllowableShear(std::int32_t productIndex, float width, float depth, float loadDuration,
                         int reinforcement, float overallLength) const;
    // The capacity is 1 beside a hole that is too large.
    float AllowableHoleShear(std::int32_t productIndex, float depth, float loadDuration,
                             const HoleShape& hole) const;
    float AllowableShearTypeI(std::int32_t productIndex, float depth, float loadDuration) const;
    float AllowableShearTypeR(std::int32_t productIndex, float width, float depth, float loadDuration,
                              float memberLength) const;

    // What the support can carry, and in "bearing" the lengths that this reaction needs: they only grow.
    float AllowableReaction(std::int32_t productIndex, const SupportCase& support, float width, float depth,
                            double reaction, float loadDuration, float accumulatedBearingLoad,
                            BearingLengths& bearing, int reinforcement) const;
    float AllowableReactionTypeI(std::int32_t productIndex, const SupportCase& support, float depth,
                                 float reaction, float loadDuration, BearingLengths& bearing,
                                 float reinforcement) const;
    float AllowableReactionTypeR(std::int32_t productIndex, const SupportCase& support, float width,
                                 float reaction, float loadDuration, float accumulatedBearingLoad,
                                 BearingLengths& bearing) const;
    // Point 1 is the short bearing and 3 the long one without web stiffeners, 2 and 4 the same with them.
    BearingPoint BearingPropertiesI(int point, std::int32_t productIndex, const SupportCase& support,
                                    float depth) const;
    bool AllowReinforcedOH(std::int32_t productIndex) const;

    // The stiffness of an I-joist, with the share of a floor deck when a spacing (feet) is given. For other
    // sections it is the modulus of elasticity.
    float DeflectionEI(std::int32_t productIndex, float depth, int plies, float spacing, bool glued,
                       int deckMaterial) const;
    float MOE(std::int32_t productIndex) const;
    float FlangeWidth(std::int32_t productIndex) const;
    float FlangeThickness(std::int32_t productIndex) const;
    float DeflectionK(std::int32_t productIndex, float depth) const;  // shear deflection is 8 M / K
    float CostFactor(std::int32_t productIndex, float spacing) const;
    float Depth(std::int32_t productIndex) const;
    // The names are empty when there is no such product.
    const std::string& Grade(std::int32_t productIndex) const;
    const std::string& Series(std::int32_t productIndex) const;
    const std::string& Category(std::int32_t productIndex) const;
    const std::string& Product(std::int32_t productIndex) const;
    const std::string& Item(std::int32_t productIndex) const;
    std::string ProductName(std::int32_t productIndex, float width, float depth,
                            platform::Text taperedDepths) const;
    std::int32_t ProductCount() const { return data.productCount(); }

    // Loads the product data of a family when it is not in memory: 0 United States, 1 Canada, -1 the current
    // one, -2 all of them. When a file is missing or damaged, memory stays as it was.
    void PropFileOpen(int family);
    const clsUser& User() const { return services.user; }
    clsSystem& System() const { return system; }
    const StringTable& texts() const { return services.texts; }
    const std::string& Version() const { return data.Version; }
    platform::Date VersionDate() const { return lists.VersionDate; }
    float Width(std::int32_t productIndex) const;
    float Weight(std::int32_t productIndex) const;  // lb/ft of an I-joist; of others for each square inch too
    bool IsMaterialLVL(std::int32_t productIndex) const;
    bool IsMaterialSP(std::int32_t productIndex) const;
    bool IsMaterialDF(std::int32_t productIndex) const;
    bool IsMaterialHF(std::int32_t productIndex) const;
    bool IsMaterialSPF(std::int32_t productIndex) const;
    bool IsGluLam(std::int32_t productIndex) const;

private:
    enum class Run { series, category };  // records that a search may go through

    // What the product list offers of a product. Each list is read when it is first asked for.
    struct DepthsOfWidth {
        float width = 0;
        std::vector<float> depths;
    };
    struct Offers {
        std::optional<std::vector<std::string>> items;  // all of its category
        std::optional<std::vector<float>> widths;
        std::vector<DepthsOfWidth> depths;
    };

    bool hasProduct(std::int32_t productIndex) const {
        return productIndex > 0 && productIndex <= data.productCount();
    }
    const ProductRecord& record(std::int32_t productIndex) const;  // Error 9
    const PhysicalProductRecord& physical(std::int32_t productIndex) const {
        return data.Physical[record(productIndex).PhysicalIndex];
    }
    const std::string& name(std::int32_t productIndex, NameColumn column) const;
    AtDepth atDepth(std::int32_t productIndex, float depth) const;

    float ISectionMoment(std::int32_t productIndex, float depth, const BendingCase& bending, int plies) const;
    float SolidSectionMoment(std::int32_t productIndex, float width, float depth, const BendingCase& bending,
                             int plies) const;
    float strengthFactor(std::int32_t productIndex) const;
    float bearingFactor(std::int32_t productIndex) const;

    Offers& offersOf(std::int32_t productIndex);
    bool IsWidthAvailable(std::int32_t productIndex, float width);
    bool IsDepthAvailable(std::int32_t productIndex, float width, float depth);
    bool IsItemAvailable(std::int32_t productIndex, platform::Text item);
    float FitWidth(std::int32_t productIndex, float width, bool toStep = false);
    float FitDepth(std::int32_t productIndex, float depth, bool toStep = false) const;
    std::int32_t NextAvailableDepth(std::int32_t productIndex, float width, float& depth);
    const std::vector<float>& offeredDepths(std::int32_t productIndex, float width);
    bool IsOffered(const ProductPlace& place);
    bool toNextSize(ProductPlace& place) const;
    bool sameItem(std::int32_t productIndex, std::int32_t other) const;

    std::int32_t linkedProduct(std::int32_t productIndex) const;  // the next item, or 0
    std::int32_t following(std::int32_t productIndex, Run run) const;
    bool hasLeft(std::int32_t productIndex, std::int32_t start, Run run) const;
    std::int32_t skipToWidth(std::int32_t productIndex, float width, Run run) const;
    std::int32_t skipToDepth(std::int32_t productIndex, float width, float depth, Run run);
    ProductPlace fitSize(ProductPlace place, Run run);

    Services& services;
    clsSystem& system;
    PropertyTables data;
    TranslationTables lists;
    std::vector<Offers> offers;  // by physical product
    int offersVersion = 0;       // of the product list that they were read from
    AvailabilityLists availability;
    int codeFamily = 0;  // 0 United States ("ICBO"), 1 Canada ("NBC")
    std::optional<int> loadedFamily;
    std::int32_t designsMethod = 0, defaultDesignsMethod = IBC2009;
    bool limitStates = false;
};

// A product's name with an inch mark in the place of " INCH".
std::string withInchMark(std::string productName);

}  // namespace selvara
