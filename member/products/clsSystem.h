// The system database: load combinations, the list of products on offer, application classes, header sizes.
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "member/services/DesignMethod.h"
#include "platform/Database.h"

namespace selvara {

struct Services;

// Factors by load type, as the load combinations hold them.
using LoadFactors = std::array<double, loadTypeCount>;

struct LoadCombinationRow {
    std::int32_t ID = 0;
    std::int32_t ElementID = 0;  // shared by a strength combination and its service combination
    CombinationKind Kind = CombinationKind::ofCode;
    std::string Elements;  // "D+L", "Safe" or "Un-factored"
    std::string Description;
    std::string Use;  // "Strength" or "Service"
    float LoadDuration = 1;
    LoadFactors Factors{};     // 0 for a type that takes no part
    LoadFactors FactorsATE{};  // weigh live loads when the duration of a mixture is found

    bool isStrength() const { return Use == "Strength"; }
};

// The largest and the smallest dead load factor of a code's strength combinations; 0 without any.
struct DeadLoadFactors {
    float DeadOnlyFactor = 0, UpliftFactor = 0;
    bool operator==(const DeadLoadFactors&) const = default;
};

// An occupancy with its design loads: psf, and lb for the safe load.
struct ApplicationClass {
    float LiveLoad = 0, DeadLoad = 15, PartitionLoad = 0, SafeLoad = 0, RoamingLoad = 0;
    float LoadDuration = 100;  // per cent
    std::int16_t LoadDurationIndex = 0;
    bool Residential = false;
};

struct HeaderSize {
    std::string Description;
    float Width = 0, Height = 0;
    std::int16_t Plies = 0;
};

enum class SystemList : int {
    seriesProductGrade = -1,  // one column, the three joined by "|"
    series = 0,
    products = 1,
    grades = 2,
    widths = 3,
    depths = 4,              // id, depth
    applicationClasses = 5,  // id, description
    headerSizes = 6,         // id, description, width, height
    safeLoads = 7,
    buildingCodes = 8,  // code, name
};

// What a list is asked for. Lists of entries are texts: 'a','b' or a,b.
struct ListFilter {
    std::int32_t BuildingCode = IBC2009;
    bool Beam = false;          // products for beams, else for joists
    std::string Category = {};  // one, or for the first two lists several
    std::string Item = {};      // one, or for the products several
    std::string Widths = {};    // several
    float Width = 0;            // for the depths; 0 for any
    std::string Depths = {};    // several
    bool ScaledID = true;       // a depth's id is the depth times 1000, else the depth itself
    std::string Use = {};       // of application classes: "Floor", "Roof Joist"
    std::int32_t HeaderType = 0;
};

using StatusValues = std::array<std::string, 5>;

class clsSystem {
public:
    explicit clsSystem(Services& services);

    // For clients: the element of the first safe load combination of the code that was set up last.
    std::int16_t SafeLoadElement() const { return safeLoadElement; }
    // All combinations of a building code, in the order of the table. A code without any is refused.
    std::vector<LoadCombinationRow> combinationsOf(std::int32_t designMethod) const;
    // Keeps those of this code for all who share the system database.
    DeadLoadFactors SetupLoadCombinations(std::int32_t designMethod);
    // The strength combinations for 0, else the service combinations, in the order of the table.
    const std::vector<LoadCombinationRow>& LoadCombinations(int index) const;
    // 0x10000 for the United States, else 0x20000. For code 0 the name decides: "2015", "Allowable Stress
    // Design 2015".
    std::int32_t BuildingCodeRegion(std::int32_t designMethod, platform::Text name = {}) const;

    // The products that pass the filters, for switching them on and off. Empty filters let all pass.
    platform::Rows CustomTable(platform::Text categories, platform::Text items, platform::Text depthLimit,
                               platform::Text widthLimit) const;
    void ClearTable();  // for clients: switches all products on
    // Switches off or on: all of a product, else all of a series, else the one row.
    void Update(bool inactive, platform::Text product, platform::Text series, std::int32_t productID);
    // The grid has its columns first, and is empty without rows.
    platform::Grid PickList(SystemList list, const ListFilter& filter = {}) const;
    void DataSource(platform::Database source);
    platform::Rows RegenerateProductList();  // emptied, and open to be filled
    // Grows with each change of the list, so that what was read from it can be read again.
    int productListVersion() const { return listVersion; }
    bool IsValidProductList(platform::Date propertyData) const;
    // All steps or none: for filling the product list.
    void together(const std::function<void()>& steps) { database.together(steps); }

    platform::Rows HoleChart() const;

    std::string AppClassDesc(std::int32_t id) const;
    // The code that the class belongs to: 0x10001 or 0x20002; 0 without such a class.
    std::int32_t AppClassBuildingCode(std::int32_t id) const;
    // A building code asks for the class of its own region that corresponds to this one.
    std::optional<ApplicationClass> AppClassInfo(std::int32_t id, std::int32_t designMethod = 0) const;
    std::int32_t AppClassTranslate(std::int32_t id) const;  // its counterpart in the other region, or 0

    std::string HangerHeaderDesc(std::int32_t id) const;  // for clients
    std::optional<HeaderSize> HangerHeaderSize(std::int32_t id) const;

    // Status 1 holds in its second value the day of the property data that the product list was made from.
    // Empty values are left as they are stored.
    void SaveStatus(std::int32_t code, const StatusValues& values);
    StatusValues GetStatus(std::int32_t code) const;

private:
    struct ClassRow {
        std::int32_t ID = 0, Counterpart = 0;
        std::string Description, BuildingCode;
        ApplicationClass Loads;
    };
    struct HeaderRow {
        std::int32_t ID = 0;
        HeaderSize Size;
    };

    Services& services;
    platform::Database database;
    std::vector<ClassRow> classes;
    std::vector<HeaderRow> headers;
    std::vector<LoadCombinationRow> strength, service;
    std::optional<std::int32_t> codeInMemory;  // whose combinations these are
    DeadLoadFactors deadFactors;
    std::int16_t safeLoadElement = 0;
    int listVersion = 0;
};

}  // namespace selvara
