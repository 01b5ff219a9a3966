// For tests of the document controller: the program with one window, as one process has it.
#pragma once
#include <gtest/gtest.h>

#include "clsArdeno.h"
#include "member/products/clsSystem.h"
#include "platform/Database.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

struct Program {
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsArdeno document{services, properties};
};

// A new project file with a folder that holds one type. Both have the id 1.
class DocumentTest : public testing::Test, protected Program {
protected:
    DocumentTest() {
        platform::copyFile(templateFile, path);
        document.DataSource(path);
    }

    clsInput& input() { return document.InputData().InputDetail(); }
    std::int32_t addMember(const char* name) {
        document.MarkID(document.AddMark(name));
        return document.MarkID();
    }

    // The rows of a query, with "," between columns and a blank behind each row.
    std::string rows(const std::string& sql) const {
        const platform::Database file = platform::Database::open(path);
        std::string all;
        for (platform::Rows row = file.read({sql}); !row.eof(); row.next()) {
            for (std::size_t i = 0; i < row.columns().size(); ++i)
                all += (i ? "," : "") + platform::textOf(row[static_cast<int>(i)]);
            all += " ";
        }
        return all;
    }
    void change(const std::string& sql) const { platform::Database::open(path).run({sql}); }

    const platform::Path templateFile =
        services.application.Path(platform::Folder::commonData) / "Default.sys";
    const platform::Path path = host.folders / "Job.qzd";
};

}  // namespace selvara
