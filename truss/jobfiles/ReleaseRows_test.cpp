/*
 * Checks the order of deliveries and trusses, and that a description is read and stored for the
 * delivery named and no other.
 */
#include "ReleaseRows.h"

#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using Texts = std::vector<std::string>;

TEST_F(JobFileTest, DeliveriesAreListedByNumberAndTheirTrussesByAge) {
    run("INSERT INTO ReleaseInfo VALUES ('00000', '10', NULL), ('00000', '2', 'Roof')");
    addMember("0");
    // The order is by number, as text would put 10 before 2. The blanks around the project number
    // do no harm.
    EXPECT_EQ(releaseNumbers(job, " 00000 "), (Texts{"1", "2", "10"}));
    // "0" was added after A and so follows it, though it would sort first as text.
    EXPECT_EQ(memberTypeIDs(job, keys), (Texts{"A", "0"}));
    EXPECT_EQ(FirstMemberTypeID(job, keys), "A");
    EXPECT_EQ(FirstMemberTypeID(job, {"00000", "2"}), "");
}

TEST_F(JobFileTest, ADescriptionBelongsToOneDelivery) {
    run("INSERT INTO ReleaseInfo VALUES ('00000', '2', NULL)");
    const auto description = [&](const char* release) {
        return ReleaseDescription(services.texts, job, {"00000", release});
    };
    EXPECT_TRUE(SaveReleaseDescription(job, keys, "Floor"));
    // The failed save adds no row, which is why delivery 3 is still not found below.
    EXPECT_FALSE(SaveReleaseDescription(job, {"00000", "3"}, "Roof"));
    EXPECT_EQ(description("1"), "Floor");
    EXPECT_EQ(description("2"), "(no description)");
    EXPECT_EQ(description("3"), "(delivery not found)");
}

}  // namespace
}  // namespace trelvapi
