// The conversion of project files of version 3.07, which kept each kind of load in a table of its own.
#include "OldProject.h"
#include "ProjectFile.h"
#include "platform/Database.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Database;
using platform::Error;
using platform::Path;
using platform::Rows;
using platform::Text;

// Only a blank name is replaced, one of mere spaces included: span 12 without a mark becomes
// "(12)". The number must already have been copied into the row.
void nameByNumber(Rows& row, Text name, Text number) {
    if (platform::trimmed(textOf(row[name])).empty()) row.set(name, "(" + textOf(row[number]) + ")");
}

void adaptProject(Rows& row, const Rows&) {
    nameByNumber(row, "JobNo", "ProjID");
}

void adaptSpans(Rows& row, const Rows&) {
    nameByNumber(row, "Mark", "SpanID");
}

void adaptTapered(Rows& row, const Rows&) {
    row.set("TypeCode", "T");
}

// The old table names its loads otherwise, so copying by equal names misses them and they are
// fetched from the old row here.
void adaptUniform(Rows& row, const Rows& old) {
    row.set("TypeCode", "U");
    row.set("StLiveLoad", old["LiveLoad"]);
    row.set("StDeadLoad", old["DeadLoad"]);
}

void adaptPoint(Rows& row, const Rows& old) {
    adaptUniform(row, old);
    // This has to come after adaptUniform, which has just set the type to "U".
    row.set("TypeCode", "P");
    row.set("StartLoc", old["Location"]);
}

void adaptHole(Rows& row, const Rows& old) {
    const std::string shape = textOf(old["Shape"]);
    // These shapes have one measure, so a round hole with a height of 6 gets a width of 6. Other
    // shapes keep the width that was copied.
    if (shape == "Round" || shape == "Square") row.set("Width", old["Height"]);
}

// Stands in for tables that need no more than the copying, so that adapt can be called without a
// test for null.
void keep(Rows&, const Rows&) {}

// The tables of an old file, and those that take their rows.
struct OldTable {
    const char *Old, *New;
    void (*adapt)(Rows& row, const Rows& old);
};
constexpr OldTable oldTables[] = {
    // clang-format off
    {"Project",     "Project",     adaptProject},
    {"Application", "Application", keep        },
    {"Spans",       "Spans",       adaptSpans  },
    {"Product",     "Product",     keep        },
    {"TaperedLoad", "Loads",       adaptTapered},
    {"UniformLoad", "Loads",       adaptUniform},
    {"PointLoad",   "Loads",       adaptPoint  },
    {"HoleInfo",    "HoleInfo",    adaptHole   },
    // clang-format on
};

// Each old table of loads counted its own, so the new one counts them anew.
bool isCarriedOver(const Database& to, const OldTable& table, Text column) {
    return to.hasColumn(table.New, column) && !platform::sameText(column, "LoadID");
}

void CopyOldProjectTables(const OldTable& table, Database& from, Database& to) {
    // The condition 0 matches no row: the cursor only serves to add new ones and doesn't read what
    // the table holds.
    Rows old = from.table(table.Old),
         rows = to.edit({"SELECT * FROM " + std::string(table.New) + " WHERE 0"});
    std::vector<std::string> columns;
    for (const platform::Column& column : old.columns()) {
        if (isCarriedOver(to, table, column.name)) columns.push_back(column.name);
    }
    for (; !old.eof(); old.next()) {
        rows.add();
        for (const std::string& column : columns) {
            if (!isNull(old[column])) rows.set(column, old[column]);  // else the default
        }
        // The adapting comes after the copying, since it reads copied values and overwrites some,
        // and before the update, which stores the row.
        table.adapt(rows, old);
        rows.update();
    }
}

void convert(const Path& templateFile, const Path& oldFile, const Path& newFile) {
    Database from = Database::open(oldFile, {.readOnly = true, .exclusive = true});
    // All the old tables are looked for before the template is copied, so a file of another kind
    // is refused before anything is written.
    for (const OldTable& table : oldTables) {
        if (!from.hasTable(table.Old))
            throw Error(platform::errNotADatabase, "It is no project file of version 3.07.",
                        "ConvertOldProject");
    }
    platform::copyFile(templateFile, newFile);
    Database to = Database::open(newFile);
    to.together([&] {
        // The template may bring rows of its own, which would otherwise stand among the copied
        // ones.
        for (const char* table : {"Project", "Application", "Spans", "Product", "Loads", "HoleInfo"})
            to.run({"DELETE FROM " + std::string(table)});
        for (const OldTable& table : oldTables) CopyOldProjectTables(table, from, to);
        // The old file is asked which columns it lacked, because the new one has them from the
        // template already. This needs the rows in place, so it comes last.
        fillNewColumns(to, from);
    });
}

}  // namespace

Path ConvertOldProject(platform::Host& host, const Path& templateFile, const Path& oldFile) {
    const std::string title = oldFile.filename().string();
    // The name is cut at its first dot, not its last: "house.old.sys" gives "house.qzd". A name
    // without a dot is kept whole.
    const std::string base = (oldFile.parent_path() / title.substr(0, title.find('.'))).string();
    const Path newFile = base + ".qzd";
    // A refusal tells the user why and answers an empty path, by which the caller knows that there
    // is no new file.
    const auto refuse = [&](const std::string& why) {
        host.ask(why, platform::boxOK, "Selvara Error");
        return Path();
    };
    if (base + ".sys" == templateFile) return refuse("Default or Default.qzd are not allowed as file names.");
    if (std::filesystem::exists(newFile)) return refuse("Cannot use an existing file name for a new file.");
    try {
        // The conversion writes to the path it is handed and not to newFile itself. Only platform
        // errors become a refusal; other exceptions go on to the caller.
        platform::replaceFile(newFile, [&](const Path& fresh) { convert(templateFile, oldFile, fresh); });
    } catch (const Error& error) {
        return refuse("The file \"" + title + "\" could not be converted. " + error.what());
    }
    host.ask("Version 3.07 file has been converted to the current .qzd format", platform::boxOK,
             "Selvara Message");
    return newFile;
}

}  // namespace selvara
