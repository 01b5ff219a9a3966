// For tests of the main window's rules: a workspace on the fixture's truss.
#pragma once
#include "DialogTest.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class WorkspaceTest : public DialogTest {
protected:
    explicit WorkspaceTest(Fixture fixture = Fixture::sample) : DialogTest(fixture) { workspace.readTruss(); }

    // Does a plain search, which stores nothing.
    void design() {
        DesignView nobody;
        EXPECT_EQ(AutomatedAnalysis(workspace.context(nobody)), std::nullopt);
        EXPECT_TRUE(workspace.isDesigned());
        said();
    }

    // Designs the truss and leaves it in the job file as the Design page does.
    void designAndSave() {
        design();
        const FinishedDesign design{workspace.run.mesh.model,
                                    workspace.run.properties,
                                    {.failureReasons = ""},
                                    engine.forms.gfrmDesign.lstOverLoaded};
        EXPECT_TRUE(SaveMember(services, job, records, design, InputCopy::saveFirst));
    }

    // Adds a copy of the truss in hand, which stays in hand.
    void addTruss(const std::string& mark) {
        MemberKeys keys = keysOf(records.identity);
        keys.MemberTypeID = mark;
        AddJobRecords(services, job, {.keys = keys, .source = records.identity.MemberTypeIDIndex}, {});
        workspace.readTruss();
    }

    DesignStatus status() const { return MemberStatus(job, keysOf(records.identity)); }

    TrussWorkspace workspace{engine};
};

}  // namespace trelvapi
