// For tests of this folder: a new project file, open, with its one project and its one member.
#pragma once
#include <gtest/gtest.h>

#include "clsMember.h"
#include "clsProject.h"
#include "member/products/clsSystem.h"
#include "member/services/Services.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

class ProjectFileTest : public testing::Test, public DocumentController {
protected:
    ProjectFileTest() {
        platform::copyFile(templateFile, path);
        file.dbConnect(path);
    }
    const clsMember* currentMember() const override { return selected; }

    clsMember member(std::int32_t id, std::int32_t projectID = 1) {
        clsMember cursor;
        cursor.DataSource(&file);
        cursor.ProjectID(projectID);
        cursor.MarkID(*this, id);
        return cursor;
    }
    clsProject project(std::int32_t id) {
        clsProject cursor(properties);
        cursor.DataSource(&file);
        cursor.ProjectID(*this, id);
        return cursor;
    }

    platform::Database& db() { return file.dbConnection(); }
    // The rows of a query, with "," between columns and a blank behind each row.
    std::string rows(const std::string& sql) {
        std::string all;
        for (platform::Rows row = db().read({sql}); !row.eof(); row.next()) {
            for (std::size_t i = 0; i < row.columns().size(); ++i)
                all += (i ? "," : "") + platform::textOf(row[static_cast<int>(i)]);
            all += " ";
        }
        return all;
    }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    const platform::Path templateFile =
        services.application.Path(platform::Folder::commonData) / "Default.sys";
    const platform::Path path = host.folders / "Job.qzd";
    cJetODBC file{host};
    const clsMember* selected = nullptr;
};

}  // namespace selvara
