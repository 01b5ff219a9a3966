// One candidate product of an open-web member.
#include "Product.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace mirevo {
namespace {

using platform::Text;

struct SeriesCode {
    std::int32_t code;
    Text letters;
};
// Searched in both directions, by code and by letters, and the first match wins, so neither may
// occur twice.
constexpr SeriesCode seriesCodes[] = {
    // clang-format off
    {QW_B,  "B" },
    {QW_N,  "N" },
    {QW_NP, "NP"},
    {QW_NQ, "NQ"},
    {QW_R,  "R" },
    {QW_T,  "T" },
    {QW_V,  "V" },
    {QW_NZ, "NZ"},
    {QW_VZ, "VZ"},
    // clang-format on
};

// The least support widths in inches, for an end that bears on its top chord or on another part.
struct MinimumWidth {
    Text letters;
    double overhangTop, overhangOther, top, other;
};
constexpr MinimumWidth minimumWidths[] = {
    // clang-format off
    {"N",  3.5,   3.5,   3.5, 3.5  },
    {"NP", 3.5,   3.5,   3.5, 3.5  },
    {"NQ", 3.5,   3.5,   3.5, 3.5  },
    {"NZ", 3.5,   3.5,   3.5, 3.5  },
    {"V",  3.5,   3.5,   3.5, 3.5  },
    {"VZ", 3.5,   3.5,   3.5, 3.5  },
    {"T",  5.5,   3.875, 3.5, 3.875},
    {"R",  5.625, 5.5,   3.5, 5.5  },
    {"B",  7,     6.625, 5.5, 6.625},
    // clang-format on
};
// For letters without a row above, the empty ones included.
constexpr MinimumWidth otherSeries = {"", 7, 7, 6.625, 6.625};

std::string lettersInName(Text name) {
    std::string letters(name);
    // The longer "Vek-QW" must go before "Vek-", or "Vek-QW t" would end as "QWT" instead of "T".
    // Case still counts here, as upper comes last: "vek-R" keeps its prefix and finds no row.
    for (const Text other : {"Zanth", "Vek-QW", "Vek-", " "})
        letters = platform::replaceAll(letters, other, "");
    return platform::upper(letters);
}

// A number is looked up as a series code, anything else is cut down to its letters. An unknown
// code such as 14 is taken as B, while an unknown name goes on and gets the widths of otherSeries.
std::string lettersOf(Text series) {
    if (!platform::isNumeric(series)) return lettersInName(series);
    const auto known = std::ranges::find(seriesCodes, platform::strictNumber(series), &SeriesCode::code);
    return std::string(known == std::end(seriesCodes) ? "B" : known->letters);
}

const MinimumWidth& widthsOf(Text letters) {
    for (const MinimumWidth& row : minimumWidths) {
        if (row.letters == letters) return row;
    }
    return otherSeries;
}

}  // namespace

std::string seriesLetters(std::int32_t series) {
    const auto known = std::ranges::find(seriesCodes, series, &SeriesCode::code);
    return known == std::end(seriesCodes) ? "" : std::string(known->letters);
}

std::int32_t seriesCode(Text name) {
    const std::string letters = lettersInName(name);
    const auto known = std::ranges::find(seriesCodes, Text(letters), &SeriesCode::letters);
    return known == std::end(seriesCodes) ? 0 : known->code;
}

std::shared_ptr<Product> Product::clone() const {
    // The private copy constructor is out of make_shared's reach. It shares the output, which is
    // replaced below so that results of the copy don't land in the original.
    const std::shared_ptr<Product> copy(new Product(*this));
    copy->SupportWidth = {};
    copy->output = std::make_shared<mirevo::Output>();
    return copy;
}

double Product::SupportMinWidth(Text series, std::int32_t bearingLocation, double inputWidth,
                                double overhangLength) {
    const MinimumWidth& widths = widthsOf(lettersOf(series));
    const bool onTop = bearingLocation == QW_Top;
    // An overhang of 0 or less counts as none. Series R on its top chord needs 5.625 with an
    // overhang of 12, but 3.5 without.
    const double least = overhangLength > 0 ? (onTop ? widths.overhangTop : widths.overhangOther)
                                            : (onTop ? widths.top : widths.other);
    return std::max(least, inputWidth);
}

}  // namespace mirevo
