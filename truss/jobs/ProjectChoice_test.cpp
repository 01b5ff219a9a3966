/*
 * Drives ProjectChoice without a window, on real job files in a folder of its own, and compares
 * the messages from said() with the expected wording. create() uses a new ProjectChoice for each
 * call, while open() keeps using the fixture's one, so its entries and outcome carry over from
 * call to call. The tests follow a job through creation, refusal, locking, check-out and repair,
 * and look at the folder's content as well as at the job and identity in work.
 */
#include "ProjectChoice.h"

#include "DefaultPath.h"
#include "platform/FileLock.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using namespace platform;
namespace fs = std::filesystem;

using Names = std::vector<std::string>;

class ProjectChoices : public DialogTest {
protected:
    ProjectChoices() { fs::create_directory(folder); }

    // Sets the project directly, past enterProjectNumber(), so that checkNewProject() has to find
    // the bad entries.
    ProjectOutcome create(const NewProject& project) {
        ProjectChoice choice(engine, DisplayOption::quit);
        choice.enterFolder(folder);
        choice.chooseKind(true);
        choice.entries.project = project;
        choice.cmdContinue();
        return choice.outcome();
    }

    ProjectOutcome open(const std::string& name, bool repair = false) {
        choice.enterFolder(folder);
        // Set after enterFolder(), which picks a file of its own. Once a file has been opened, the
        // outcome stays opened, so later calls must be judged by other signs.
        choice.entries.file = name;
        choice.entries.repair = repair;
        choice.cmdContinue();
        return choice.outcome();
    }

    Path addFile(const std::string& name, Text change = "SELECT 1") {
        // The rename replaces a file of the same name, so a loop can add a fresh one in each pass.
        // The default script changes nothing.
        fs::rename(host.newJobFile("new"), folder / name);
        Database::open(folder / name).runScript(change);
        return folder / name;
    }

    std::string select(const std::string& rest) {
        return textOf(job.JobDB.file().read({"SELECT " + rest})[0]);
    }

    const Path folder = host.folders / "projects";
    const JobIdentity before = records.identity;
    // Declared before choice, whose status line writes into it, so it is made earlier and
    // destroyed later.
    Names statusLines;
    ProjectChoice choice{engine, DisplayOption::cancel,
                         [this](Text line) { statusLines.emplace_back(line); }};
};

TEST_F(ProjectChoices, ANewProjectHasItsNumberInEveryRow) {
    engine.UserInformation[1] = "Ann";
    EXPECT_EQ(create({" 12345 ", "O'Hara", "Boise", 7}), ProjectOutcome::created);
    EXPECT_EQ(said(), "");
    EXPECT_EQ(entriesOf(folder), std::vector{folder / "12345_PN.JOB"});
    EXPECT_EQ(records.identity.ProjectNumber + records.identity.ProjectName, "12345O'Hara");
    EXPECT_EQ(records.identity.MemberTypeIDIndex, 0);
    // Three columns joined: code 7, methodology 2 and the city. The project with code 1 below gets
    // methodology 1.
    EXPECT_EQ(select("BuildingCode || DesignMethodology || CityState FROM ProjectInfo"), "72Boise");
    EXPECT_EQ(select("MemberTypeID || MemberTypeIDIndex FROM MasterIndex WHERE ProjectNumber = '12345'"),
              "A1");
    EXPECT_EQ(select("UnitsOfMeasure FROM Conversion"), "0");
    EXPECT_TRUE(ReadUserInformation(job, 1).starts_with("Ann"));
    // Goes through the tables that the file really has, so one added to the template later is
    // covered too.
    for (Rows tables = job.JobDB.file().read({"SELECT name FROM sqlite_schema WHERE type = 'table'"});
         tables.any(); tables.next()) {
        const std::string table = textOf(tables[0]);
        if (!job.JobDB.file().hasColumn(table, "ProjectNumber")) continue;
        EXPECT_EQ(select("count(*) FROM " + table + " WHERE ProjectNumber <> '12345'"), "0") << table;
    }
    EXPECT_EQ(ReadDefaultPath(services), folder);

    // Fifteen characters are still accepted; the next test has sixteen refused. The first project
    // is the job in work here and has to give way.
    EXPECT_EQ(create({"123456789012345", "Mill", "Boise", 1}), ProjectOutcome::created);
    EXPECT_EQ(select("DesignMethodology FROM ProjectInfo"), "1");
}

TEST_F(ProjectChoices, ANewProjectThatIsRefusedLeavesNoFile) {
    // Both files block a number: the first differs from ABCDE_PN.JOB only in case, the second is
    // what a checked-out job leaves behind. The dropped table makes creation itself fail for the
    // last case, whose entries are all valid.
    writeFile(folder / "abcde_pn.job", "mine");
    writeFile(folder / "77777_PN.JOB.bak", "checked out");
    host.change("DEFAULT_FILE_JOB.MDB", "DROP TABLE ReleaseInfo");
    const std::pair<NewProject, int> cases[] = {
        // clang-format off
        {{"1234 ", "Mill", "Boise"},            26001},
        {{"1234567890123456", "Mill", "Boise"}, 26001},
        {{"..12345", "Mill", "Boise"},          26026},
        {{"12_345", "Mill", "Boise"},           26026},
        {{"12345", " ", "Boise"},               26007},
        {{"12345", "Mill", ""},                 26008},
        {{"ABCDE", "Mill", "Boise"},            26009},
        {{"77777", "Mill", "Boise"},            26009},
        {{"12345", "Mill", "Boise"},            26010},
        // clang-format on
    };
    for (const auto& [project, text] : cases) {
        EXPECT_EQ(create(project), ProjectOutcome::none);
        EXPECT_EQ(said(), wording(text)) << project.ProjectNumber;
    }
    // Just the two files written above, so the failed creation has left nothing.
    EXPECT_EQ(entriesOf(folder).size(), 2u);
    EXPECT_EQ(readFile(folder / "abcde_pn.job"), "mine");
    EXPECT_EQ(records.identity, before);
}

TEST_F(ProjectChoices, ARefusedFileGoesBackAtOnceAndTheJobInWorkStays) {
    host.drives[folder] = {Drive::network};
    // Each damage stops a different step: the version check, the reading of the project number in
    // makeCurrent(), and the opening of the database.
    const std::pair<const char*, int> cases[] = {
        {"UPDATE Conversion SET UpRevVersion = 3", 26011},
        {"DELETE FROM MasterIndex", 26023},
        {"DROP TABLE MasterIndex", 26022},
    };
    for (const auto& [damage, text] : cases) {
        const Path file = addFile("12345_PN.JOB", damage);
        EXPECT_EQ(open("12345_PN.JOB"), ProjectOutcome::none);
        const std::string boxes = said();
        EXPECT_TRUE(boxes.starts_with(wording(text)) && boxes.ends_with(wording(27039))) << boxes;
        // The file is back under its own name, with no other entry beside it.
        EXPECT_EQ(entriesOf(folder), std::vector{file});
        EXPECT_EQ(choice.entries.folder / choice.entries.file, job.JobDB.file().path());
    }
    EXPECT_FALSE(choice.isOver());
    choice.cmdQuit();
    EXPECT_FALSE(services.flags.ShuttingDown);
    EXPECT_EQ(records.identity, before);
    EXPECT_EQ(ReadDefaultPath(services), std::nullopt);
}

TEST_F(ProjectChoices, AFileThatAnotherHasOpenIsRefusedWithOneMessage) {
    // With no job in work ReselectPreviousJob() stays silent, so the single message counted below
    // is about the lock.
    CloseJobDatabase(job);
    FileLock other(addFile("12345_PN.JOB"));
    other.take(true);
    // On either kind of drive the user must be told once, by the check-out or by
    // bTestSecuredOpen(), but not by both.
    for (const Drive::Kind kind : {Drive::fixed, Drive::network}) {
        host.drives[folder] = {kind};
        EXPECT_EQ(open("12345_PN.JOB"), ProjectOutcome::none);
        EXPECT_EQ(host.asked.size(), 1u);
        EXPECT_TRUE(said().ends_with("exclusively by another program."));
    }
}

TEST_F(ProjectChoices, AJobStaysCheckedOutThroughItsRepairAndUntilTheNextOneIsOpen) {
    host.drives[folder] = {Drive::network};
    const Path first = addFile("11111_PN.JOB", "UPDATE MasterIndex SET ProjectNumber = '11111'");
    addFile("22222_pn.job");
    EXPECT_EQ(open("11111_PN.JOB", true), ProjectOutcome::opened);
    EXPECT_EQ(records.identity.ProjectNumber, "11111");
    EXPECT_TRUE(statusLines.at(0).ends_with("Please wait...") && statusLines.at(1).empty());
    // Written to the checked-out file. Finding it again below shows that the repair kept this file
    // and that it was given back at the end.
    job.JobDB.file().run({"UPDATE ProjectInfo SET CityState = 'Boise'"});

    choice.start();
    // The first name is listed although its file is not in the folder, because showFolder() adds
    // the job in work.
    EXPECT_EQ(choice.jobFiles(), (Names{"11111_PN.JOB", "22222_pn.job"}));
    // The job in work is picked again, so it is closed, repaired and reopened in place. The
    // outcome was opened before, hence the checks on the file.
    open("11111_PN.JOB", true);
    EXPECT_FALSE(fs::exists(first));
    EXPECT_EQ(select("CityState FROM ProjectInfo"), "Boise");

    open("22222_pn.job");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(job.JobFileName, "22222_pn.job");
    EXPECT_EQ(textOf(Database::open(first).read({"SELECT CityState FROM ProjectInfo"})[0]), "Boise");
}

TEST_F(ProjectChoices, WithoutAJobItStartsInTheDefaultFolder) {
    const Path documents = host.folder(Folder::documents), projects = services.DataFolder() / "Projects";
    job.NetDrive = {};
    // The path is still set but no database is open, and start() must go by the latter.
    job.NetDrive.DefaultFilePath(folder);  // that of a job that is gone
    CloseJobDatabase(job);
    choice.start();
    EXPECT_EQ(choice.entries.folder / choice.entries.file, documents / "00000_PN.JOB");

    // An existing but empty folder is kept with a message, and going on then fails for want of a
    // file.
    fs::create_directory(projects);
    choice.start();
    EXPECT_EQ(said(), wording(26003) + "   " + projects.string());
    choice.cmdContinue();
    EXPECT_EQ(said(), wording(26004));

    // A stored folder that is missing is named in the message, and Projects is shown in its place.
    StoreDefaultPath(services, folder / "gone");
    choice.start();
    EXPECT_TRUE(said().ends_with("gone"));
    EXPECT_EQ(choice.entries.folder, projects);

    EXPECT_FALSE(choice.enterFolder("nowhere"));
    EXPECT_TRUE(said().starts_with(wording(26002)));
    choice.enterFolder("/");
    choice.cmdContinue();
    EXPECT_EQ(said(), wording(26027));
}

}  // namespace
}  // namespace trelvapi
