/*
 * Drives the naming, making and deleting of output files against real folders. The fixture works
 * on one stored truss, "A" of project "00000" and delivery "1". Asking for a name also makes its
 * folder, so tests write empty files under such names, delete by truss or type, and compare the
 * names that are left. The tests of refused names and of links check the disk as well as the
 * answers.
 */
#include "DirectorySystems.h"

#include <gtest/gtest.h>

#include <set>

#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

using namespace platform;
using enum OutputType;
namespace fs = std::filesystem;
using Names = std::set<std::string>;

class OutputFiles : public testing::Test, public StoredTruss {
protected:
    Path nameOf(OutputType type, Text member = currentMember) {
        return OutputFileName(outputs, type, member, OutputFileExtension(type));
    }

    // "BA" ends like the fixture's own truss "A", so its files hold "A_R1_" within their names and
    // must still survive a deletion meant for "A".
    void write(std::initializer_list<OutputType> types) {
        for (const OutputType type : types) {
            for (const char* member : {"A", "BA"}) writeFile(nameOf(type, member), "");
        }
    }

    Names files() const {
        Names names;
        for (const auto& file : fs::recursive_directory_iterator(delivery)) {
            // is_directory() follows links, so a link to a folder is left out like a folder, while
            // a link to a file would be listed.
            if (!file.is_directory()) names.insert(file.path().lexically_relative(delivery));
        }
        return names;
    }

    // Both this and outputs refer to the stored records, so a test that changes the identity
    // changes what the outputs are named by.
    JobIdentity& identity = records.identity;
    const JobOutputs outputs{services, job, identity};
    const Path jobFolder = host.folder(Folder::documents);
    const Path delivery = jobFolder / "00000" / "R1";
};

TEST_F(OutputFiles, AreNamedByTrussDeliveryAndType) {
    const std::tuple<OutputType, const char*, const char*> cases[] = {
        {manufacturing, "Not Used", "A_R1_Manufacturing.txt"},
        {engineeringReport, "B 2", "B 2_R1_Engineering Report.pdf"},
        {profile, "Not Used", "A_R1_Profile.qwp"},
        {manufacturingPickup, "B", "MfgPickup/B_R1_Manufacturing.txt"},
        {billOfMaterialsPickup, "B", "BOMPickup/00000_B_R1_BOM.csv"},
    };
    for (const auto& [type, member, name] : cases) {
        EXPECT_EQ(nameOf(type, member), delivery / name);
        EXPECT_TRUE(fs::is_directory((delivery / name).parent_path())) << name;
    }
    EXPECT_EQ(OutputFileName(outputs, "Notes", "B", "txt"), delivery / "B_R1_Notes.txt");
    EXPECT_EQ(job.NetDrive.OutputFilePath().string(), delivery.string() + "/");
}

TEST_F(OutputFiles, ANameThatCouldLeadElsewhereCreatesAndDeletesNothing) {
    write({manufacturing});
    // Folders count too, so a folder made for a refused name would show as well as a lost file.
    const auto entries = [&] { return std::distance(fs::recursive_directory_iterator(jobFolder), {}); };
    const auto before = entries();
    for (std::string* part : {&identity.MemberTypeID, &identity.ReleaseNumber, &job.JobFileName}) {
        for (const char* name : {"", ".", "..", "../A", "/A", "A\\B", "C:", "*", "A?", "A\n"}) {
            SCOPED_TRACE(name);
            const std::string kept = std::exchange(*part, name);
            // The project's folder is named by what stands before the first underscore: "../A"
            // becomes "../A_PN.JOB", which leads back to "../A".
            if (part == &job.JobFileName) *part += "_PN.JOB";
            EXPECT_EQ(nameOf(manufacturingPickup), "");
            EXPECT_TRUE(takeMessages().starts_with("The output folder could not be made.\r\nCheck"));
            EXPECT_FALSE(DeleteManufacturingOutputs(outputs, Whose::current));
            *part = kept;
        }
    }
    EXPECT_EQ(entries(), before);
}

TEST_F(OutputFiles, ThoseOfOneTrussOrOneTypeAreDeleted) {
    write({manufacturing, manufacturingPickup, manufacturingReport});
    // A file that may only be read has to go as well.
    fs::permissions(nameOf(manufacturing), fs::perms::owner_read);

    EXPECT_TRUE(DeleteManufacturingOutputs(outputs, Whose::current));
    EXPECT_EQ(files(), (Names{"BA_R1_Manufacturing.txt", "MfgPickup/BA_R1_Manufacturing.txt",
                              "A_R1_Manufacturing Report.pdf", "BA_R1_Manufacturing Report.pdf"}));
    EXPECT_TRUE(DeleteManufacturingOutputs(outputs, Whose::all));
    EXPECT_EQ(files(), (Names{"A_R1_Manufacturing Report.pdf", "BA_R1_Manufacturing Report.pdf"}));
    write({engineeringReport, profile, billOfMaterialsPickup});
    EXPECT_TRUE(DeleteAllOutputs(outputs, Whose::current));
    EXPECT_EQ(files(), (Names{"BA_R1_Engineering Report.pdf", "BA_R1_Manufacturing Report.pdf",
                              "BA_R1_Profile.qwp", "BOMPickup/00000_BA_R1_BOM.csv"}));
    EXPECT_TRUE(DeleteAllOutputs(outputs, Whose::all));
    EXPECT_EQ(files(), Names{});
    // Where there is no folder no old file is left, so the answer is true.
    EXPECT_TRUE(DeleteOldOutputs(outputs, jobFolder / "missing", profile, Whose::all));
}

TEST_F(OutputFiles, NoLinkIsFollowed) {
    const Path elsewhere = host.folder(Folder::temporary);
    const Path foreign = elsewhere / "A_R1_Manufacturing.txt";
    writeFile(foreign, "");
    // Asking for the name makes the delivery's folder, which the link on the next line needs too.
    fs::create_symlink(foreign, nameOf(manufacturing));
    fs::create_directory_symlink(elsewhere, delivery / "MfgPickup");

    // The linked pickup folder makes the answer false, yet the link to a file in the delivery's
    // own folder is removed, and its target stays.
    EXPECT_FALSE(DeleteManufacturingOutputs(outputs, Whose::all));
    EXPECT_EQ(files(), Names{});
    EXPECT_TRUE(FileExists(foreign));
    EXPECT_EQ(nameOf(manufacturingPickup), "");
}

}  // namespace
}  // namespace trelvapi
