// The holes as rows of a grid and as records of the project file.
#include "RowExchange.h"
#include "clsHoles.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// These are the columns that a project file stores. They serve when there is no file.
constexpr platform::Text fileColumns = "HoleID SpanID Shape Height Width Location InputSeq Desc";

constexpr const char* shapeNames[] = {"Round", "Square", "Rectangular"};  // by HoleShapeCode

// A code other than round or square is named Rectangular, which also keeps the index inside the
// array.
const char* shapeName(const HoleRow& hole) {
    return shapeNames[hole.Shape == roundHole || hole.Shape == squareHole ? hole.Shape : +rectangularHole];
}

HoleRow holeIn(const RecordReader& record) {
    HoleRow hole;
    // The shape is read first because the flag for the width depends on it.
    hole.Shape = holeShapeNamed(record.text("Shape"));
    hole.Height = record.number<float>("Height", true);
    hole.Width = record.number<float>("Width", hole.Shape != roundHole);
    hole.Location = record.number<float>("Location", true);
    hole.HoleID = record.number<std::int32_t>("HoleID");
    hole.SpanID = record.number<std::int32_t>("SpanID");
    hole.Notes = record.text("Desc");
    return hole;
}

}  // namespace

// The inverse of shapeName() for the three known names. Another name throws a type mismatch, so a
// record with an unknown shape is not taken for a rectangular hole.
HoleShapeCode holeShapeNamed(platform::Text name) {
    for (const HoleShapeCode shape : {roundHole, squareHole, rectangularHole})
        if (platform::sameText(name, shapeNames[shape])) return shape;
    throw platform::Error(platform::errTypeMismatch, "\"" + std::string(name) + "\" is no shape of a hole.");
}

// The base gets the stored column names, split at the blanks, so that GetRows() has its columns
// before a file is read.
clsHoles::clsHoles() : RowTable(platform::split(fileColumns, " ")) {}

platform::Values clsHoles::GetRow(int number) const {
    using platform::widened;
    const HoleRow& hole = row(number);
    // The marker for the current row is replaced by its real number, or by 0 when the table is
    // empty, so callers do not get the marker back.
    if (number == currentRow) number = table.empty() ? 0 : cursor;
    // The order is fixed, and the shape goes out as its code, unlike in GetRows().
    return {number,
            hole.Shape,
            widened(hole.Height),
            widened(hole.Width),
            widened(hole.Location),
            hole.HoleID,
            hole.SpanID,
            hole.Notes};
}

// Gives the shape by name, the form that holeIn() reads back. Each value carries the name of its
// column.
platform::Grid clsHoles::GetRows() const {
    std::vector<RowValues> rows;
    for (const HoleRow& hole : table) {
        rows.push_back({
            {"HoleID", hole.HoleID},
            {"SpanID", hole.SpanID},
            {"Shape", shapeName(hole)},
            {"Height", platform::widened(hole.Height)},
            {"Width", platform::widened(hole.Width)},
            {"Location", platform::widened(hole.Location)},
            {"Desc", hole.Notes},
        });
    }
    return rowArray(columns, rows);
}

// Takes the rows from the project file and does not look at the holes in this table.
platform::Grid clsHoles::GetRows(const MemberRecords& file) {
    return recordsOf(file, holeRecords);
}

void clsHoles::SetRows(const platform::Grid& rows) {
    // All rows go into a copy, which replaces the table only at the end. If one row has an unknown
    // shape, the exception leaves the table as it was. Holes already in the table are part of the
    // copy, and the new ones are appended to them.
    clsHoles filled = *this;
    RecordReader record(rows);
    record.each("Hole", [&] { filled.Append(holeIn(record)); });
    *this = std::move(filled);
}

}  // namespace selvara
