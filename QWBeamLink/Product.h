// One candidate product of an open-web member, and what the truss engine makes of it.
#pragma once
#include <memory>
#include <string>

#include "Enums.h"
#include "Fields.h"
#include "Lists.h"
#include "Output.h"
#include "platform/Value.h"

namespace mirevo {

// The letters of a LatticaSeries ("T"); empty for a code that has none.
std::string seriesLetters(std::int32_t series);
// The LatticaSeries of a name ("T", "Vek-T", "Zanth Vek-QW t"); 0 for letters that are not known.
std::int32_t seriesCode(platform::Text name);

// Depths, widths and heights are in inches. A side is QW_Left or QW_Right; Error 9 for any other.
class Product {
public:
    Product() = default;

    std::int32_t Series = 0;   // LatticaSeries
    std::int32_t Profile = 0;  // ProfileType
    double LeftEndDepth = 0, RightEndDepth = 0, RidgeDepth = 0;
    double TributaryWidth = 0;   // the spacing
    std::int32_t Treatment = 0;  // TreatmentType
    std::int16_t Plies = 0;
    std::int32_t Quantity = 0;
    Each<float, 2> SupportWidth;  // that the product assumes

    // The bearing clip of an end.
    std::string GetBearingDesc(std::int32_t side) const { return bearingDesc[side]; }
    void SetBearingDesc(const std::string& value, std::int32_t side) { bearingDesc[side] = value; }
    float GetBearingWidth(std::int32_t side) const { return bearingWidth[side]; }
    void SetBearingWidth(float value, std::int32_t side) { bearingWidth[side] = value; }
    float GetBearingHeight(std::int32_t side) const { return bearingHeight[side]; }
    void SetBearingHeight(float value, std::int32_t side) { bearingHeight[side] = value; }

    std::shared_ptr<mirevo::Output> Output() const { return output; }

    // A copy without the support widths, and with an output of its own.
    std::shared_ptr<Product> clone() const;

    // The support width that a series needs at an end, or the input width when that is larger. The series is
    // a name ("Vek-R") or a LatticaSeries.
    static double SupportMinWidth(platform::Text series, std::int32_t bearingLocation, double inputWidth = 0,
                                  double overhangLength = 0);

    MIREVO_FIELDS(Series, Profile, LeftEndDepth, RightEndDepth, RidgeDepth, TributaryWidth, Treatment, Plies,
                  Quantity, SupportWidth, bearingDesc, bearingWidth, bearingHeight, output)

private:
    Product(const Product&) = default;  // shares the output

    Each<std::string, 2> bearingDesc;
    Each<float, 2> bearingWidth, bearingHeight;
    std::shared_ptr<mirevo::Output> output = std::make_shared<mirevo::Output>();
};

}  // namespace mirevo
