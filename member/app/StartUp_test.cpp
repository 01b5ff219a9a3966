#include "StartUp.h"

#include <gtest/gtest.h>

#include "member/products/clsSystem.h"
#include "platform/Database.h"
#include "platform/FileLock.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

namespace fs = std::filesystem;
using platform::Path;

TEST(StartUp, OnlyItsOwnOptionEndsTheProgram) {
    for (const char* line : {"/t", "/T", "/f:a.qzd /t"}) EXPECT_TRUE(endsAtOnce(line)) << line;
    for (const char* line : {"", "/f:/home/tom/My plans/a.qzd", "/f:/tmp/a.qzd", "/test"})
        EXPECT_FALSE(endsAtOnce(line)) << line;
}

class StartFile : public testing::Test {
protected:
    Path file(const char* name) {
        platform::writeFile(host.folders / name, "");
        return host.folders / name;
    }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    const Path own = host.folder(platform::Folder::documents) / "Selvara/Project1.qzd";
};

TEST_F(StartFile, IsTheOneAskedForElseTheLastOne) {
    const Path asked = file("My plans.qzd"), last = file("last.qzd");
    host.settings["LASTDATABASEV4"] = last;
    EXPECT_EQ(startFile(services, properties), last);
    const std::string name = asked.string();
    for (const std::string& line : {"/f:\"" + name + "\" ", name, fs::relative(asked).string()}) {
        host.arguments = line;
        EXPECT_TRUE(fs::equivalent(startFile(services, properties), asked)) << line;
        EXPECT_TRUE(startFile(services, properties).is_absolute()) << line;  // the next start finds it, too
    }
    EXPECT_FALSE(fs::exists(own));
}

TEST_F(StartFile, IsNeverAnotherOneWithoutAWord) {
    host.settings["LASTDATABASEV4"] = "/jobs/House 16 oc.qzd";  // its drive may be gone
    for (const std::string line : {"/f:/jobs/House 16\" oc.qzd", "/jobs/House 16\" oc.qzd", ""}) {
        host.arguments = line;
        EXPECT_EQ(startFile(services, properties), own);
        EXPECT_TRUE(host.asked.back().text.starts_with("There is no file \"/jobs/House 16 oc.qzd\"."))
            << host.asked.back().text;
    }
    ASSERT_EQ(host.asked.size(), 3u);
    EXPECT_NE(host.asked[0].text.find(" A new Project1.qzd"), std::string::npos);
    EXPECT_EQ(host.asked[1].text.find(" A new "), std::string::npos);
}

TEST_F(StartFile, IsMadeFromTheTemplateAtTheFirstStart) {
    const Path templateFile = host.folder(platform::Folder::commonData) / "Vostrel/Selvara/Default.sys";
    fs::permissions(templateFile, fs::perms::owner_read);
    host.settings["LASTDATABASEV4"] = "/gone.qzd";
    properties.DefaultDesignsMethod(IBC2021);
    EXPECT_EQ(startFile(services, properties), own);
    platform::Database project = platform::Database::open(own);
    EXPECT_EQ(project.run({"UPDATE Project SET JobNo = '1' WHERE BuildingCode = ?", {IBC2021}}), 1);

    fs::remove(templateFile);
    EXPECT_EQ(startFile(services, properties), own);
    fs::remove_all(own.parent_path());
    EXPECT_EQ(platform::errorOf([&] { startFile(services, properties); }), platform::errFileNotFound);
}

TEST_F(StartFile, IsTheNameItselfBeforeItsQuotesGo) {
    const Path asked = file("House 16\" oc.qzd");
    host.arguments = "/f:" + asked.string();
    EXPECT_EQ(startFile(services, properties), asked);
    EXPECT_TRUE(host.asked.empty());
}

TEST_F(StartFile, IsNamedToWhoHasTheProgramOpenAlready) {
    const std::string running = "Use Alt-Tab to activate the Selvara™ session that is already loaded.";
    const std::string house = file("House.qzd");
    for (const std::string& line : {house, "/f:" + house}) {
        host.arguments = line;
        EXPECT_EQ(secondStartMessage(host), running + " File > Open there opens \"House.qzd\".");
    }
    for (const std::string& line : {std::string(), house + "x", host.folders.path().string()}) {
        host.arguments = line;
        EXPECT_EQ(secondStartMessage(host), running) << line;
    }
}

TEST_F(StartFile, IsNeverMadeInPlaceOfAProjectThatIsOpen) {
    const Path used = file("used.qzd");
    platform::FileLock colleague(used);
    colleague.take(false);
    EXPECT_EQ(platform::errorOf([&] { makeProjectFile(used, services, properties); }),
              platform::errDatabaseInUse);
    EXPECT_EQ(platform::readFile(used), "");
}

TEST_F(StartFile, IsTheUsersOwnCopyOfTheSample) {
    host.arguments = "/f:" + (templateFile(services).parent_path() / "Sample.qzd").string();
    const Path copy = startFile(services, properties);
    EXPECT_EQ(copy, own.parent_path() / "Sample.qzd");
    platform::writeFile(copy, "the user's work");
    EXPECT_EQ(platform::readFile(startFile(services, properties)), "the user's work");
}

TEST_F(StartFile, OpensOrIsNamedToTheUser) {
    clsArdeno document(services, properties);
    const auto opens = [&](const Path& file) {
        return openAtStart(file, host, [&] {
            document.DataSource(file);
            return true;
        });
    };
    EXPECT_TRUE(opens(startFile(services, properties)));
    const platform::Grid folders = document.Project().PickList(projectRecord);
    ASSERT_EQ(folders.at(0).size(), 1u);
    EXPECT_EQ(document.Project().PickList(spansRecord, 1).at(0).size(), 1u);

    EXPECT_FALSE(opens(host.folders / "gone.qzd"));
    const std::string told = host.asked.back().text;
    EXPECT_NE(told.find("gone.qzd. An error was encountered."), std::string::npos);
    EXPECT_TRUE(told.ends_with("gone.qzd\" was not found.")) << told;  // and nobody is told to delete it
}

TEST_F(StartFile, IsNoneWhenItMayNotBeWritten) {
    const Path last = file("last.qzd");
    fs::permissions(last, fs::perms::owner_read);
    host.settings["LASTDATABASEV4"] = last;
    EXPECT_EQ(startFile(services, properties), Path());
    EXPECT_TRUE(host.asked.empty());
    host.arguments = last.string();
    EXPECT_EQ(startFile(services, properties), Path());
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_NE(host.asked[0].text.find("last.qzd\" is read-only"), std::string::npos) << host.asked[0].text;
}

}  // namespace
}  // namespace selvara
