// For tests of what changes a job file: the sample in its file, and a look at the rows.
#pragma once
#include <gtest/gtest.h>

#include "StoredTruss.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"
#include "truss/jobfiles/MemberIndex.h"

namespace trelvapi {

// Reads the rows of "SELECT " and the rest, with blanks between the values and commas between the rows.
inline std::string selected(const platform::Database& file, const std::string& rest) {
    std::vector<std::string> lines;
    for (platform::Rows rows = file.read({"SELECT " + rest}); rows.any(); rows.next()) {
        std::vector<std::string> values;
        for (const platform::Column& column : rows.columns())
            values.push_back(platform::textOf(rows[column.name]));
        lines.push_back(platform::join(values, " "));
    }
    return platform::join(lines, ", ");
}

struct SampleJob : StoredTruss {
    static constexpr int member = 1;
    const MemberKeys keys = keysOf(records.identity);

    void run(platform::Text script) { job.JobDB.file().runScript(script); }

    std::string select(const std::string& rest) const { return selected(job.JobDB.file(), rest); }

    std::string statuses() const { return select("MemberStatus FROM MasterIndex ORDER BY rowid"); }

    // Adds a truss to the sample's delivery, whose input is that of an empty row.
    void addMember(const std::string& mark, int status = 1, const std::string& set = "DEFAULTS") {
        platform::Database& file = job.JobDB.file();
        file.run(
            {"INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID, MemberStatus) "
             "VALUES ('00000', '1', '** UNUSED **', ?, ?)",
             {mark, status}});
        file.run({"INSERT INTO TrussIDInfo (MemberTypeIDIndex, DesignParameterID) VALUES (?, ?)",
                  {file.lastKey(), set}});
    }

    // From now on the table takes no row that meets the condition.
    void refuseRows(const std::string& table, const std::string& condition = "1") {
        run("CREATE TEMP TRIGGER Refuse" + table + " BEFORE INSERT ON " + table + " WHEN " + condition +
            " BEGIN SELECT RAISE(ABORT, 'refused'); END");
    }

    std::string line(int text) const { return services.texts.caption(TextId(text)) + "\n"; }
};

struct JobFileTest : testing::Test, SampleJob {};

}  // namespace trelvapi
