/*
 * Builds the texts by which hangers are shown, sorted and found again. The row text joins model
 * and fasteners and is also the name kept in projects, so a change of its wording would cut off
 * the names already stored. A kept name is therefore compared with the present wording and with
 * the older one, and in a looser test with the stiffener marks taken out. Sorting reads the same
 * cells that are shown, which keeps order and display in step.
 */
#include "HangerTexts.h"

#include <algorithm>
#include <charconv>
#include <numeric>

#include "member/hangers/CHangerVAZ.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;
using platform::trimmed;

// Just below the largest float, about 3.4028e38, so that a length of that size passes the test for
// it.
constexpr float noBearingSuffices = 3.4e38f;

// The names are replaced in this order.
constexpr std::pair<const char*, const char*> oldNames[] = {
    // clang-format off
    {"0.131x1.5", "8dx1.5\"" },
    {"0.131x2.5", "8d"       },
    {"0.148x1.5", "10dx1.5\""},
    {"0.148x2.5", "10dx2.5\""},
    {"0.148x3",   "10d"      },
    {"0.162x2.5", "16dx2.5\""},
    {"0.162x3.5", "16d"      },
    {"(",         ""         },
    {") ",        "-"        },
    // clang-format on
};

constexpr std::pair<std::int32_t, const char*> joistTypes[] = {
    {otherIJoist, "I Joist (1.500)"},
    {residentialIJoist, "I Joist (1.375)"},
    {13, "LVL DF/SP"},
    {9, "Glulam DF/SP"},
    {1, "Sawn DF"},
    {2, "Sawn HF"},
    {3, "Sawn SP"},
    {4, "Sawn SPF"},
};

// The index is the number of plies, which has to lie between 0 and 4: 0 and 1 add nothing, 2 gives
// DBL.
constexpr const char* plyWords[] = {"", "", " DBL", " TPL", " QUAD"};

std::string sizeText(double inches) {
    return platform::format(inches, "0.000");
}

// Fasteners begin with their quantity, in brackets.
std::pair<double, std::string> sortKey(const CsstHgrOut& hanger, int column) {
    const std::string cell = hangerCells(hanger).at(column);
    double number = 0;
    // The bracket is skipped, so "(10) 0.148x3" counts as 10. An empty cell stays at 0, and so
    // does the model in column 0, which leaves its order to the text.
    if (column > 0) std::from_chars(cell.data() + cell.starts_with('('), cell.data() + cell.size(), number);
    return {number, platform::lower(cell)};
}

}  // namespace

std::vector<std::string> hangerCells(const CsstHgrOut& hanger) {
    // Compared as text, so a flange of 0.0004, which reads 0.000, is left blank too.
    const std::string flange = sizeText(hanger.tfSize);
    return {modelText(hanger),
            sizeText(hanger.wSize),
            sizeText(hanger.hSize),
            sizeText(hanger.bSize),
            flange == sizeText(0) ? "" : flange,
            hanger.TFFastener(),
            hanger.FaceFastener(),
            hanger.JoistFastener(),
            plain(hanger.Load),
            plain(hanger.Uplift),
            plain(hanger.ici)};
}

std::string modelText(const CsstHgrOut& hanger) {
    return hanger.model + trimmed(hanger.spec);
}

std::vector<int> hangerOrder(const HangerList& hangers, int column, bool descending) {
    std::vector<int> order(hangers.size());
    std::iota(order.begin(), order.end(), 0);
    if (column < 0) return order;
    std::vector<std::pair<double, std::string>> keys;
    for (const CsstHgrOut& hanger : hangers) keys.push_back(sortKey(hanger, column));
    // Descending swaps the operands instead of turning the result round, so hangers with equal
    // keys keep the order of the offer both ways.
    std::ranges::stable_sort(
        order, [&](int a, int b) { return descending ? keys[b] < keys[a] : keys[a] < keys[b]; });
    return order;
}

std::string HangerRowText(const CsstHgrOut& hanger) {
    return HangerRowText(modelText(hanger), hanger.TFFastener(), hanger.FaceFastener(),
                         hanger.JoistFastener());
}

std::string HangerRowText(Text model, Text top, Text face, Text joist) {
    const auto at = [](const char* place, Text fasteners) {
        // Without fasteners the label goes too, so no " Top:" stands alone.
        return fasteners.empty() ? "" : place + trimmed(fasteners);
    };
    return std::string(model) + at(" Top:", top) + at(" Face:", face) + at(" Joist:", joist);
}

std::string OldFastenerNames(std::string rowText) {
    // "Face:(10) 0.148x3" becomes "Face:(10) 10d", then loses its "(", and ends as "Face:10-10d".
    for (const auto& [name, oldName] : oldNames) rowText = platform::replaceAll(rowText, name, oldName);
    return rowText;
}

bool isCalled(const std::string& rowText, Text keptName) {
    return platform::sameText(keptName, rowText) || platform::sameText(keptName, OldFastenerNames(rowText));
}

bool isCalledButForStiffeners(const std::string& rowText, Text keptName) {
    const auto isStiffened = [](Text name) { return name.find('*') != Text::npos; };
    const auto nailed = [](Text name) {
        return platform::replaceAll(platform::replaceAll(name, "*", ""), "Strong-Grip", "0.148x1.5");
    };
    // Exactly one name must have the "*". "HX-1* Face:(10) Strong-Grip" and "HX-1 Face:(10)
    // 0.148x1.5" both reduce to the second and match.
    return isStiffened(rowText) != isStiffened(keptName) && isCalled(nailed(rowText), nailed(keptName));
}

std::string joistTypeText(const CHangerVAZ& query) {
    for (const auto& [code, text] : joistTypes)
        if (code == query.jType(0)) return text;
    // A code that the table lacks gives an empty text.
    return {};
}

std::string joistSizeText(const CHangerVAZ& query) {
    return plain(static_cast<float>(query.jWidth(0))) + "x" + plain(static_cast<float>(query.jHeight(0))) +
           plyWords[query.jPly(0)];
}

std::string BearingLengthText(double inches) {
    const auto length = static_cast<float>(inches);
    // 2.126 reads 2.13, and the largest float reads OVER.
    return length >= noBearingSuffices ? "OVER" : plain(platform::roundEven(length, 2));
}

}  // namespace selvara
