// One hanger that the maker's service offers. Sizes in inches, loads in pounds.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace selvara {

struct CsstHgrOut {
    std::string ID = {};       // what HangerRecordID gave when it was last asked
    std::string model = {};    // up to 25 characters; a "*" behind them asks for web stiffeners
    std::string catalog = {};  // up to 25 characters
    double wSize = 0, hSize = 0;
    double bSize = 0, tfSize = 0;  // the lengths of seat and top flange
    std::int32_t Note = 0;         // 1 when it always needs web stiffeners
    // The fasteners into the header's face, into the joist and through the top flange.
    std::array<std::int32_t, 2> hNailType{}, hNailQty{};
    std::int32_t jNailType = 0, jNailQty = 0;
    std::int32_t tfNailType = 0, tfNailQty = 0;
    std::int32_t Load = 0, Uplift = 0;  // that it carries
    std::int32_t ici = 0;               // the index of its installed cost
    std::string spec = {};

    // "(3) 0.148x3"; empty when there are none.
    std::string TFFastener() const;
    std::string FaceFastener() const;
    std::string JoistFastener() const;

    bool needsStiffenersByNote() const { return Note == 1; }
    bool isMarked() const { return model.find('*') != std::string::npos; }
    void mark() {
        if (!isMarked()) model += '*';
    }

    bool operator==(const CsstHgrOut&) const = default;
};

using HangerList = std::vector<CsstHgrOut>;

// Its model, fasteners, capacities and cost in one text.
std::string HangerRecordID(const CsstHgrOut& hanger);
// Of the hangers with one ID, in whatever letter case, the first stays.
HangerList withoutDoubles(HangerList hangers);

}  // namespace selvara
