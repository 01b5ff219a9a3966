/*
 * Copies the load tables of truss A between trusses and compares the groups that are read back.
 */
#include "RowCopies.h"

#include <gtest/gtest.h>

#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

struct CopiedLoads : testing::Test, StoredTruss {
    CopiedLoads() : StoredTruss(Fixture::trussA) {}
};

TEST_F(CopiedLoads, AreThoseOfTheSourceTruss) {
    const Table<TrussLoadGroup> groups = ReadLoadGroupRows(job, 1);
    for (const char* query : {"qryLoadGroups", "qryLoadGroupLoads_ALL"}) {
        CopyMemberRows(job, 1, 2, query);
        // A source without rows adds nothing, and leaves the copies made just before in place.
        CopyMemberRows(job, 3, 2, query);  // has none
    }
    EXPECT_EQ(ReadLoadGroupRows(job, 2), groups);
    EXPECT_EQ(ReadLoadGroupRows(job, 1), groups);
}

TEST_F(CopiedLoads, AreNotCopiedAgain) {
    CopyMemberRows(job, 1, 1, "qryLoadGroupLoads_ALL");
    // Two loads become four: the rows being added are not themselves picked up and copied.
    EXPECT_EQ(ReadLoadGroupRows(job, 1)[1].Loads.size(), 4);
}

}  // namespace
}  // namespace trelvapi
