// The product data of one code family as it is held in memory. Tables count from 1, as their indexes do in
// the data files: element 0 of each vector is there and unused.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Value.h"

namespace selvara {

struct CodeRecord {
    std::string CodeFamily;  // "ICBO" or "NBC"
    std::string CodeName;    // "NBC", "IBC" or "ICBO"
};

enum SectionCode : std::int16_t { openWebSection, iSection, solidSection, solidLVL, solidSouthernPine };

// One series, product and grade. Inches and psi; moduli in millions of psi.
struct PhysicalProductRecord {
    std::string CodeFamily = {};
    std::int16_t Tapered = 0;
    std::int16_t SectionCode = openWebSection;
    std::string WebMaterial = {};  // of a solid section its own: "LVL", "SP", "DF", "HF", "SPF"
    float FlangeWidth = 0, FlangeThickness = 0;
    float Fb = 0, FbBottom = 0;  // bending, and bending with the bottom edge in compression
    float Fc = 0, Fcp = 0;       // compression along and across the grain
    float Ft = 0, Fv = 0;
    float MOE = 0;
    float StabilityMOE = 0;
    float LongHoleMaxLength = 0, LongHoleShear = 0;  // web holes longer than the web is deep
    std::int32_t FirstProductIndex = 0;
    // The next group of each kind, -1 when there is none.
    std::int32_t NextSeries = -1, NextCategory = -1, NextProduct = -1, NextGrade = -1, NextItemLink = -1;
    bool operator==(const PhysicalProductRecord&) const = default;
};

// One size, or one range of sizes, of a physical product.
struct ProductRecord {
    std::int32_t PhysicalIndex = 0;
    float Width = 0, Depth = 0;                                      // inches; the smallest ones of a range
    float MaxWidth = 0, WidthStep = 0, MaxDepth = 0, DepthStep = 0;  // 0 for a single size
    // Reactions (lb) at four bearing lengths (in): short and long without web stiffeners, then with them.
    std::array<std::int32_t, 4> ExtReaction{}, IntReaction{};
    std::array<float, 4> ExtBearing{}, IntBearing{};
    std::int32_t Moment = 0;    // ft-lb
    std::int32_t Shear = 0;     // lb
    float K = 0;                // shear deflection, millions
    std::array<float, 5> EI{};  // millions of lb-in2; 0 the bare joist, 4 with a glued deck
    float RepetitiveFactor = 1;
    float Weight = 0;  // lb/ft of an I-section, lb/ft3 of a solid one
    float CostValue = 0;
    std::int32_t MomentReinforcement = 0, ShearReinforcement = 0, ReactionReinforcement = 0;  // for each unit
};

// Columns of the names of a physical product.
enum NameColumn { nameSeries, nameProduct, nameGrade, nameCategory, nameItem, nameTemplate, nameColumnCount };
using ProductNames = std::array<std::string, nameColumnCount>;

struct PropertyTables {
    std::string Version;
    std::vector<CodeRecord> Codes{1};
    std::vector<PhysicalProductRecord> Physical{1};
    std::vector<ProductRecord> Products{1};
    std::vector<ProductNames> Names{1};                  // one for each physical product
    std::vector<std::array<double, 11>> HoleFactors{1};  // one for each product record

    int physicalCount() const { return static_cast<int>(Physical.size()) - 1; }
    int productCount() const { return static_cast<int>(Products.size()) - 1; }
};

// Which products a user is offered, and the date of the data.
struct TranslationTables {
    struct KeyValue {
        std::string Key, Value;  // the value's entries are separated by "|"
    };
    struct CategoryRow {
        std::string Category, ProductCode, MaximumMultiple;
    };
    struct ItemRow {
        std::string Category, Item, WidthCode, DepthCode, Code5, Code6;
    };

    std::string SeriesLine;  // key of the user's series list
    std::vector<CategoryRow> ProductTable;
    std::vector<ItemRow> WidthTable;
    std::vector<KeyValue> SeriesCodeTable, ProductCodeTable, WidthCodeTable, DepthCodeTable, KeyTableE,
        KeyTableG;
    std::string BeamList = "||", TaperList, RoundList, DeflectionList, LimitStatesList, AllowableStressList;
    platform::Date VersionDate;
    float MaxListWidth = 0, MaxListDepth = 0;
};

}  // namespace selvara
