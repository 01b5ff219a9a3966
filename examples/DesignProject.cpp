// Lists what a project file holds: DesignProject [file]. The installed sample project is the default.
#include <iomanip>
#include <iostream>

#include "Database.h"
#include "Error.h"
#include "Numbers.h"
#include "Texts.h"

using namespace platform;

namespace {

using Line = std::vector<std::string>;

std::string text(const Rows& row, Text column) {
    return textOf(row[column]);
}

std::string number(const Rows& row, Text column) {
    return plain(as<float>(row[column]));
}

std::string spans(const Rows& member) {
    Line spans;
    for (const char* column : {"Span1", "Span2", "Span3", "Span4", "Span5"})
        if (as<float>(member[column]) > 0) spans.push_back(number(member, column));
    for (const char* column : {"OHLeft", "OHRight"})
        if (as<float>(member[column]) > 0) spans.push_back("overhang " + number(member, column));
    return join(spans, ", ");
}

std::string product(const Rows& member) {
    const std::string depth = number(member, "Depth") + " ", name = text(member, "Product");
    if (as<float>(member["Width"]) == 0) return depth + text(member, "Series") + " " + name;
    return number(member, "Multiple") + " x " + number(member, "Width") + " x " + depth + name;
}

std::string loads(const Rows& member) {
    const std::string area = number(member, "LiveLoad") + " + " + number(member, "DeadLoad") + " psf";
    return as<int>(member["Added"]) == 0 ? area : area + ", " + number(member, "Added") + " more";
}

constexpr char membersOfProject[] =
    "SELECT *, (SELECT count(*) FROM Loads WHERE Loads.SpanID = Spans.SpanID) AS Added "
    "FROM Spans JOIN Application USING (AppID) JOIN Product USING (SpanID) "
    "WHERE Spans.ProjID = ? ORDER BY Mark";

std::vector<Line> readMembers(const Database& file, const Value& project) {
    std::vector<Line> lines;
    lines.push_back({"Member", "Use", "Spans (ft)", "Product", "Live + dead load"});
    for (Rows row = file.read({membersOfProject, {project}}); !row.eof(); row.next())
        lines.push_back({text(row, "Mark"), text(row, "MemUse"), spans(row), product(row), loads(row)});
    return lines;
}

void print(const std::vector<Line>& table) {
    std::vector<std::size_t> widths(table.front().size());
    for (const Line& line : table)
        for (std::size_t i = 0; i < line.size(); ++i) widths[i] = std::max(widths[i], line[i].size() + 3);
    for (const Line& line : table) {
        for (std::size_t i = 0; i + 1 < line.size(); ++i)
            std::cout << std::left << std::setw(static_cast<int>(widths[i])) << line[i];
        std::cout << line.back() << '\n';
    }
}

void listProjects(const Database& file) {
    for (Rows row = file.read({"SELECT * FROM Project ORDER BY JobNo, Project"}); !row.eof(); row.next()) {
        std::cout << trimmed(text(row, "JobNo") + "  " + text(row, "Project")) << "\n\n";
        print(readMembers(file, row["ProjID"]));
        std::cout << '\n' << text(row, "Desc") << '\n';
    }
}

}  // namespace

int main(int argc, char** argv) {
    const Path path = argc > 1 ? Path(argv[1]) : installedData() / "Vostrel/Selvara/Sample.qzd";
    try {
        const Database file = Database::open(path, {.readOnly = true});
        if (!file.hasTable("Spans")) throw Error(errNotADatabase, path.string() + " is not a project file.");
        listProjects(file);
    } catch (const Error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
