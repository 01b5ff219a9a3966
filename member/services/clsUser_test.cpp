/*
 * Writes small profile files and checks which class of user comes out of them. The fixture's
 * temporary folder holds the text table and the profile, which every call of user() overwrites
 * before reading it back.
 */
#include "clsUser.h"

#include <gtest/gtest.h>

#include "platform/Error.h"
#include "platform/TemporaryFolder.h"

namespace selvara {
namespace {

class UserTest : public testing::Test {
protected:
    // The constructor of clsUser takes text 848 for its error, so the table must have that entry
    // for the unknown profile to fail with 33616.
    UserTest() { platform::writeFile(folder / "texts.txt", "848\t\"User code modified\"\n"); }

    clsUser user(platform::Text profile) const {
        platform::writeFile(folder / "Selvara", profile);
        return {folder / "Selvara", StringTable(folder / "texts.txt")};
    }

    platform::TemporaryFolder folder;
};

TEST_F(UserTest, ProfileDecidesOnRightsAndProductLists) {
    struct Case {
        const char* profile;
        std::int32_t permissions;
        const char *extension, *userCode, *productCode;
    };
    // The fields may be quoted and may be parted by commas or line ends. The rights are sums of
    // bits: 0x10008 is residentialSales, 0x10000, with glulamOnly, 8. TOLVEK makes a difference
    // for DUNK but not for FALCATE or WINSLOPE.
    const Case cases[] = {
        // clang-format off
        {"\"\",\"DUNK\",\"TOLVEK\"",   0x2000000, "WE", "ENGR",     ""       },
        {"DODAZU, DUNK, VudAvuro\r\n", 0x2000000, "WE", "ENGR",     ""       },
        {"DODAZU\nDUNK\nOther\n",      0x1000008, "E",  "NWENGR",   "GLBONLY"},
        {"ZUZIZ,DUNK,Other",           0x1000000, "E",  "NWENGR",   ""       },
        {"DODAZU,FALCATE,TOLVEK",      0x100000,  "C",  "COMSALES", ""       },
        {"DODAZU,WINSLOPE,TOLVEK",     0x10008,   "RG", "RESSALES", "GLBONLY"},
        {"ZUZIZ,WINSLOPE,Other",       0x10000,   "RI", "RESSALES", ""       },
        {"\"\",WINSLOPE,\"\"",         0x10000,   "R",  "RESSALES", ""       },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.profile);
        const clsUser found = user(c.profile);
        EXPECT_EQ(found.Permissions(), c.permissions);
        EXPECT_EQ(found.Extension(), c.extension);
        EXPECT_EQ(found.UserCode(), c.userCode);
        EXPECT_EQ(found.ProductCode(), c.productCode);
    }
}

TEST_F(UserTest, UnknownProfileGivesNoRights) {
    struct Case {
        const char* profile;
        int error;
    };
    // "dunk" fails because case counts. The second profile ends after two fields, so reading the
    // company fails before a row is compared.
    for (const Case& c : {Case{"\"\",dunk,TOLVEK", 33616}, Case{"\"\",DUNK", platform::errReadPastEnd}}) {
        SCOPED_TRACE(c.profile);
        try {
            user(c.profile);
            // Reached when nothing was thrown. FAIL also leaves the test, so a later case would
            // not run.
            FAIL();
        } catch (const platform::Error& error) {
            EXPECT_EQ(error.number, c.error);
        }
    }
}

}  // namespace
}  // namespace selvara
