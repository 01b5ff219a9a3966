// The program with a project file of many members, which is not open yet.
#pragma once
#include "member/products/clsProperties.h"
#include "member/products/clsSystem.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

// Builds a project file by plain SQL, so that a benchmark can have thousands of members without
// saving each through the program. The constructor copies Default.sys, which brings member 1, and
// adds the rest as rows of four tables. The services objects are ready by then, but the file is
// left to the user of the struct to open through path.
struct LargeProject {
    explicit LargeProject(std::int64_t members) {
        platform::copyFile(services.application.Path(platform::Folder::commonData) / "Default.sys", path);
        platform::Database file = platform::Database::open(path);
        // Gives the numbers from 2 up to members: 2, 3, 4 and 5 for 5. ID 1 is left out because
        // the copied file has it.
        const std::string numbers =
            "WITH RECURSIVE n(i) AS (SELECT 2 UNION ALL SELECT i + 1 FROM n WHERE i < " +
            std::to_string(members) + ") ";
        // Application comes before Spans, whose rows refer to it by AppID. Both use the same
        // number i; member 10 gets a Span1 of 12 + 10 % 9 = 13.
        file.together([&] {
            for (const char* rows :
                 {"INSERT INTO Application (AppID, ProjID, MemUse) SELECT i, 1, 'Floor Joist' FROM n",
                  "INSERT INTO Spans (SpanID, ProjID, AppID, Mark, Span1, Tributary) SELECT i, 1, i, i, 12 + "
                  "i % 9, 1 FROM n",
                  "INSERT INTO Product (SpanID) SELECT i FROM n",
                  "INSERT INTO Loads (SpanID, TypeCode, Units) SELECT i, 'P', 'lb' FROM n"})
                file.run({numbers + rows});
        });
    }

    // The order of these fields matters: each is built from those above it, and path needs the
    // folders of the host.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    const platform::Path path = host.folders / "Job.qzd";
};

}  // namespace selvara
