// For tests of the main window's rules: a workspace on the fixture's truss.
#pragma once
#include "AutomatedAnalysis.h"
#include "DialogTest.h"
#include "JobItemRecords.h"
#include "MemberSave.h"
#include "TrussWorkspace.h"

namespace trelvapi {

class WorkspaceTest : public DialogTest {
protected:
    explicit WorkspaceTest(Fixture fixture = Fixture::sample) : DialogTest(fixture) { workspace.readTruss(); }

    // A plain search, which stores nothing.
    void design() {
        DesignView nobody;
        EXPECT_EQ(AutomatedAnalysis(workspace.context(nobody)), "");
        EXPECT_TRUE(workspace.isDesigned());
        said();
    }

    DesignStatus status() const { return MemberStatus(job, keysOf(records.identity)); }

    TrussWorkspace workspace{engine};
};

}  // namespace trelvapi
