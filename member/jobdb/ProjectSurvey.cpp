// What is looked up in all rows of a project file when it is opened.
#include "ProjectFile.h"

namespace selvara {
namespace {

// Rows of Table belong to the row of Owner that has the same value in Key; the column has the same
// name in both tables.
struct Link {
    const char* What;  // as the user knows these rows
    const char *Table, *Key, *Owner;
};
constexpr Link links[] = {
    {"Types without a folder", "Spans", "ProjID", "Project"},
    {"Products without a type", "Product", "SpanID", "Spans"},
    {"Loads without a type", "Loads", "SpanID", "Spans"},
    {"Holes without a type", "HoleInfo", "SpanID", "Spans"},
};

// Each query puts the member's id in front of the row, and all go through Spans, so stray rows
// count for no member.
constexpr const char* rowsByMember[] = {
    "SELECT SpanID, * FROM Spans",
    "SELECT SpanID, Application.* FROM Spans JOIN Application USING (AppID)",
    "SELECT Spans.SpanID, Product.* FROM Product JOIN Spans USING (SpanID)",
    "SELECT Spans.SpanID, Loads.* FROM Loads JOIN Spans USING (SpanID)",
    "SELECT Spans.SpanID, HoleInfo.* FROM HoleInfo JOIN Spans USING (SpanID)",
};

}  // namespace

std::vector<std::string> strayRows(const platform::Database& file) {
    std::vector<std::string> lines;
    for (const Link& link : links) {
        const std::string table = link.Table, key = link.Key, owner = link.Owner;
        // A row whose key is null is counted too, since null equals no owner's key.
        const platform::Value count =
            file.read({"SELECT count(*) FROM " + table + " AS t WHERE NOT EXISTS (SELECT 1 FROM " + owner +
                       " AS o WHERE o." + key + " = t." + key + ")"})[0];
        if (platform::as<bool>(count)) lines.push_back(link.What + (": " + textOf(count)));
    }
    return lines;
}

MemberFingerprints memberFingerprints(const platform::Database& file) {
    MemberFingerprints members;
    // Sums do not depend on the order of the rows, and two equal rows do not cancel out. Members
    // that share a row of Application both change with it.
    for (const char* rows : rowsByMember)
        for (const auto& [member, row] : file.fingerprints({rows})) members[member] += row;
    return members;
}

}  // namespace selvara
