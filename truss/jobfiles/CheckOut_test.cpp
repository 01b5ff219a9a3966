// Jobs that travel between a network folder and the user's own.
#include <set>

#include "DirectorySystems.h"
#include "FileCopies.h"
#include "platform/FileLock.h"
#include "platform/UnfinishedFiles.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using namespace std::chrono_literals;
using testing::Test;
namespace fs = std::filesystem;

using Names = std::set<std::string>;

Names filesIn(const Path& folder) {
    Names names;
    // With an error code a missing folder gives an empty set instead of an exception.
    std::error_code none;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, none)) {
        if (!entry.is_directory()) names.insert(entry.path().lexically_relative(folder));
    }
    return names;
}

std::string valueIn(const Path& file, const std::string& select) {
    return textOf(Database::open(file).read({"SELECT " + select})[0]);
}

std::string workIn(const Path& file) {
    return valueIn(file, "ProjectName FROM ProjectInfo");
}

void saveWork(Database file, const std::string& work) {
    file.run({"UPDATE ProjectInfo SET ProjectName = ?", {work}});
}

void makeFile(const Path& file, Text content = "old") {
    fs::create_directories(file.parent_path());
    writeFile(file, content);
}

struct User {
    explicit User(const Path& server) { host.drives[server] = {Drive::network}; }

    void open(const Path& file) {
        cNetDrive drive;
        drive.OpenFile(services, file);
        // Replacing the job gives back one that was still out, but only after OpenFile has run for
        // the new file. The drive goes in afterwards, or this assignment would overwrite it.
        job = drive.OpenName().empty() ? JobFile() : openJobFile(drive.OpenName(), {.exclusive = true});
        job.NetDrive = std::move(drive);
    }
    void save(const std::string& work) { saveWork(job.JobDB.file(), work); }

    // The beginnings of what the user was told since the last call.
    std::string told(int characters = 30) {
        std::vector<std::string> lines;
        for (const auto& box : std::exchange(host.asked, {})) lines.push_back(cut(box.text, characters));
        return join(lines, "|");
    }

    TrussHost host;
    Services services{host};
    MessageRoutine::Shown shown{services.messages, host};
    const Path local = host.folder(Folder::documents) / "Trelvane/TEMP(Do Not Use)";
    const Path localFile = local / "12345_PN.JOB", returned = local / "12345_PN.JOB.returned1";
    JobFile job;
};

struct Server {
    TemporaryFolder network;
    const Path server = network / "jobs", file = server / "12345_PN.JOB",
               hidden = server / "12345_PN.JOB.bak";
};

// Server comes before User among the bases because the user's constructor needs the path. On the
// way down the job goes before the temporary folder does.
struct CheckOut : Test, Server, User {
    CheckOut() : User(server) {
        fs::create_directory(server);
        fs::copy_file(host.installedFile("DEFAULT_FILE_JOB.MDB"), file);
        fs::permissions(file, fs::perms::owner_write, fs::perm_options::add);
        saveWork(Database::open(file), "first");
    }

    // A positive number makes the local copy newer, a negative one older. The times are set last
    // because copying and saving change them.
    void leaveLocalCopy(std::chrono::seconds younger) {
        const auto time = fs::file_time_type::clock::now() - 24h;
        fs::create_directories(local);
        copyFile(file, localFile);
        saveWork(Database::open(localFile), "left over");
        fs::last_write_time(file, time);
        fs::last_write_time(localFile, time + younger);
    }

    // Kept in the fixture so that a lock taken by a mishap outlasts the check-in.
    std::optional<FileLock> heldByOthers;
};

TEST_F(CheckOut, AJobGoesOutAndComesBackWithItsWorkAndOutputs) {
    makeFile(server / "12345/R1/A.pdf");
    makeFile(server / "12345/R1/B.pdf");
    makeFile(server / "12345/R1/C.pdf");
    // The blanks, the small letters and the apostrophe are there for the lock, which must read
    // O'BRIEN.
    host.user = " o'brien ";
    open(file);
    EXPECT_EQ(job.NetDrive.DrivePath(), server);
    EXPECT_EQ(job.NetDrive.DefaultFilePath(), local);
    EXPECT_FALSE(fs::exists(file));
    for (const Path& copy : {hidden, localFile})
        EXPECT_EQ(valueIn(copy, "LockBy || ' ' || LockDate FROM Conversion"),
                  "O'BRIEN 01/15/2025 12:00:00 PM");

    User second(server);
    const std::string before = readFile(hidden);
    second.open(file);
    EXPECT_EQ(second.job.NetDrive.OpenName(), "");
    EXPECT_EQ(readFile(hidden), before);

    job.NetDrive.OutputFilePath(server / "12345/R1");
    EXPECT_EQ(job.NetDrive.OutputFilePath(), local / "12345/R1/");
    // A.pdf is deleted twice and must be listed once. C* counts as a plain name, not as a pattern,
    // so C.pdf stays on the server.
    for (const char* name : {"A.pdf", "A.pdf", "B.pdf", "C*"}) job.NetDrive.Delete(local / "12345/R1" / name);
    makeFile(local / "12345/R1/B.pdf", "new");
    save("second");
    CloseJobDatabase(job);

    EXPECT_EQ(told(), "");
    EXPECT_EQ(filesIn(server), (Names{"12345_PN.JOB", "12345/R1/B.pdf", "12345/R1/C.pdf"}));
    EXPECT_EQ(readFile(server / "12345/R1/B.pdf"), "new");
    EXPECT_EQ(workIn(file), "second");
    EXPECT_EQ(valueIn(file, "count(LockBy) + count(LockDate) FROM Conversion"), "0");
    EXPECT_EQ(valueIn(file, "count(*) FROM Recovery"), "0");
    EXPECT_EQ(filesIn(local), Names{returned.filename()});
    // Three different names, each listed for the local folder and for the server's, make 6 rows.
    // Local is -1 in the 3 local ones, hence the minus sign.
    EXPECT_EQ(valueIn(returned, "count(*) || ' ' || -sum(Local) FROM Recovery"), "6 3");
}

TEST_F(CheckOut, OnlyAFileOnANetworkDriveWithRoomForItIsTaken) {
    // The room has to reach two copies: one byte less is refused, exactly twice the size is
    // enough.
    const std::uintmax_t twice = 2 * fs::file_size(file);
    const struct {
        Drive::Kind kind;
        const char* arguments;
        std::uintmax_t room;
        bool taken;
        const char* message;
    } cases[] = {
        {Drive::fixed, "/t", twice, false, ""},
        {Drive::removable, "", twice, false, ""},
        {Drive::network, "", twice - 1, false, "Insufficient disk space"},
        {Drive::network, "", twice, true, ""},
        {Drive::removable, "/T", 2 * twice, true, ""},
    };
    for (const auto& c : cases) {
        host.drives = {{server, {c.kind}}, {local, {Drive::fixed, c.room}}};
        host.arguments = c.arguments;
        open(file);
        EXPECT_EQ(job.NetDrive.OpenName(), c.taken ? localFile : file);
        EXPECT_EQ(fs::exists(file), !c.taken);
        EXPECT_EQ(told(23), c.message);
        job = {};  // a check-in that was forgotten
        EXPECT_EQ(filesIn(server), Names{"12345_PN.JOB"});
    }
}

TEST_F(CheckOut, AnOlderFileGetsWhatTheLockNeeds) {
    Database::open(file).runScript(
        "ALTER TABLE Conversion DROP COLUMN LockBy; ALTER TABLE Conversion DROP COLUMN LockDate; DROP TABLE "
        "Recovery");
    open(file);
    EXPECT_EQ(valueIn(hidden, "LockBy FROM Conversion"), "TESTER");
    EXPECT_EQ(valueIn(localFile, "count(*) FROM Recovery"), "0");
}

// The question comes before the lock and before anything is set aside, so Cancel must leave the
// bytes and the time of the server's file as they were. With a newer local copy the second button,
// No, is the default, and it keeps that copy.
TEST_F(CheckOut, TheNewerOfTwoCopiesIsProposedAndNeitherIsOpenedWithoutAnAnswer) {
    for (const auto& [younger, question, style] :
         {std::tuple{60s, "and is newer than", boxYesNoCancel | boxCritical | boxSecondIsDefault},
          {-60s, "and is older than", boxYesNoCancel | boxCritical}}) {
        leaveLocalCopy(younger);
        const std::string before = readFile(file);
        const auto time = fs::last_write_time(file);
        host.answers = {answerCancel};
        open(file);
        // Has to come before told, which empties the list.
        EXPECT_EQ(host.asked.at(0).style, style);
        EXPECT_NE(told(999).find(question), std::string::npos);
        EXPECT_EQ(job.NetDrive.OpenName(), "");
        EXPECT_TRUE(readFile(file) == before && fs::last_write_time(file) == time);
        EXPECT_EQ(workIn(localFile), "left over");
    }
}

// No lets the local work replace the server's at the check-in. Before that, the server's version
// is copied beside it under a free number, 12345_PN1.JOB.bak.
TEST_F(CheckOut, ALocalCopyCanBeKept) {
    leaveLocalCopy(60s);
    host.answers = {answerNo};
    open(file);
    CloseJobDatabase(job);
    EXPECT_EQ(workIn(file), "left over");
    EXPECT_EQ(workIn(server / "12345_PN1.JOB.bak"), "first");
}

TEST_F(CheckOut, WhatIsOverwrittenIsSetAsideWithItsOutputs) {
    leaveLocalCopy(-60s);
    makeFile(local / "12345/R1/A.pdf");
    makeFile(server / "12345/R1/A.pdf", "new");
    host.answers = {answerYes};
    open(file);
    EXPECT_NE(told(999).find("and is older than"), std::string::npos);
    CloseJobDatabase(job);
    EXPECT_EQ(workIn(file), "first");
    EXPECT_EQ(readFile(server / "12345/R1/A.pdf"), "new");
    EXPECT_EQ(workIn(local / "12345_PN1.JOB"), "left over");

    // One second apart counts as the same time, so nobody is asked although the work differs.
    leaveLocalCopy(1s);
    open(file);
    EXPECT_EQ(told(), "");
    EXPECT_EQ(workIn(localFile), "first");
}

TEST_F(CheckOut, ACopyThatDiffersInItsLockAloneIsSetAsideUnasked) {
    leaveLocalCopy(60s);
    saveWork(Database::open(localFile), "first");
    Database::open(localFile).runScript(
        "UPDATE Conversion SET LockBy = 'ANN'; INSERT INTO Recovery VALUES "
        "('A.pdf', 0)");
    // Writing has changed the time. With the copy 60 seconds newer again, equal times cannot be
    // what spares the user the question: the comparison of the contents has to do it.
    fs::last_write_time(localFile, fs::last_write_time(file) + 60s);
    open(file);
    EXPECT_EQ(told(), "");
    EXPECT_EQ(valueIn(local / "12345_PN1.JOB", "LockBy FROM Conversion"), "ANN");
}

TEST_F(CheckOut, OfTheCopiesThatWereGivenBackTheNewestThreeStay) {
    // A copy set aside is not one given back, so it neither counts among the three nor is removed.
    makeFile(local / "12345_PN1.JOB", "set aside");
    for (const char* work : {"1", "2", "3", "4", "5"}) {
        open(file);
        save(work);
        CloseJobDatabase(job);
    }
    EXPECT_EQ(filesIn(local), (Names{"12345_PN1.JOB", "12345_PN.JOB.returned3", "12345_PN.JOB.returned4",
                                     "12345_PN.JOB.returned5"}));
    EXPECT_EQ(workIn(local / "12345_PN.JOB.returned5"), "5");
}

// Both files want the same local name. The first job still uses it, so the second is opened in
// place, and its file must stay as it was.
TEST_F(CheckOut, ItNeverTakesThePlaceOfAnotherCheckOut) {
    open(file);
    save("mine");
    const Path namesake = server / "other/12345_PN.JOB";
    fs::create_directory(namesake.parent_path());
    copyFile(hidden, namesake);
    cNetDrive second;
    second.OpenFile(services, namesake);
    EXPECT_EQ(told(19), "Error copying files");
    EXPECT_EQ(second.OpenName(), namesake);
    EXPECT_TRUE(isSameCopy(namesake, hidden));

    // Somebody has put a file beside the hidden one: neither may replace the other.
    copyFile(namesake, file);
    // Here the lock can be written but the rename is refused, because the hidden name is taken.
    // The lock is then cleared again and the file is used in place.
    User other(server);
    other.open(file);
    EXPECT_EQ(other.told(19), "Error copying files");
    other.save("theirs");
    other.job = {};
    EXPECT_EQ(valueIn(file, "count(LockBy) FROM Conversion"), "0");
    CloseJobDatabase(job);
    EXPECT_EQ(told(19), "Error copying files");
    EXPECT_EQ(workIn(file) + workIn(hidden) + workIn(localFile), "theirsfirstmine");
}

// Both names lead to the output folder 12345. Were the second job let in, it would set that folder
// aside while the first is still using it.
TEST_F(CheckOut, TheOutputsOfTheJobInWorkAreNotTakenForLeftovers) {
    const Path sibling = server / "12345_PN copy.JOB";
    copyFile(file, sibling);
    open(file);
    makeFile(local / "12345/R1/A.pdf");
    // OpenFile refuses the sibling while the first job is out; the assignment in open then gives
    // the first one back with its output.
    open(sibling);
    EXPECT_EQ(told(19), "Error copying files");
    EXPECT_EQ(filesIn(server), (Names{"12345_PN.JOB", "12345_PN copy.JOB", "12345/R1/A.pdf"}));
}

TEST_F(CheckOut, TheSlowerOfTwoUsersIsToldWhoHasTheJob) {
    User quicker(server);
    quicker.host.user = "ann";
    cNetDrive drive;
    // The quicker user takes the file while the slower one's OpenFile is already running, so the
    // slower finds the name gone and reads the lock in the hidden file.
    drive.OpenFile(services, file, [&](Text line) {
        if (!line.empty()) quicker.open(file);
    });
    EXPECT_EQ(told(25), "Job file locked by ANN at");
    EXPECT_EQ(drive.OpenName(), "");
    quicker.job = {};
    EXPECT_EQ(quicker.told(), "");
}

TEST_F(CheckOut, ADamagedOrLinkedLocalCopyIsSetAsideUnasked) {
    leaveLocalCopy(60s);
    fs::resize_file(localFile, fs::file_size(localFile) / 2);
    open(file);
    EXPECT_EQ(workIn(localFile), "first");
    EXPECT_TRUE(fs::exists(local / "12345_PN1.JOB"));
    job = {};

    makeFile(network / "letter.txt");
    // The link itself has to be moved away. Writing through it would change the letter.
    fs::create_symlink(network / "letter.txt", localFile);
    open(file);
    job = {};
    EXPECT_EQ(told(), "");
    EXPECT_TRUE(readFile(network / "letter.txt") == "old");
}

TEST_F(CheckOut, WhatAKilledProgramLeftHalfWrittenIsClearedAway) {
    // These look similar but lack the number before .new or belong to job 12346.
    const Names kept{"12345_PN.JOB.old.new", "12346_PN.JOB.bak.77.new", "12345/R1/notes.new"};
    for (const std::string& name : kept) makeFile(server / name);
    for (const char* name : {"12345_PN.JOB.bak.77.new", "12345_PN.JOB.77.new.77.new-journal",
                             "12345_PN1.JOB.bak.77.new", "12345/R1/A.pdf.77.new"})
        makeFile(server / name);
    makeFile(local / "12345_PN.JOB.77.new");
    open(file);
    // Made after the check-out, so the check-in has to keep it from the server and clear it away
    // here.
    makeFile(local / "12345/R1/B.pdf.77.new");
    job = {};

    Names left = filesIn(server);
    left.erase("12345_PN.JOB");
    EXPECT_EQ(left, kept);
    EXPECT_EQ(filesIn(local), Names{returned.filename()});
}

TEST_F(CheckOut, AFileInUseOrWithoutALockIsLeft) {
    {
        FileLock other(file);
        other.take(false);
        open(file);
    }
    EXPECT_TRUE(told(999).ends_with("is in use by another program."));
    EXPECT_EQ(job.NetDrive.OpenName(), "");

    // Without the table no lock can be written or read. The message then falls back on Unknown and
    // 01/01/1900, and the file is opened in place.
    Database::open(file).run({"DROP TABLE Conversion"});
    open(file);
    EXPECT_EQ(told(40), "Job file locked by Unknown at 01/01/1900");
    EXPECT_EQ(job.NetDrive.OpenName(), file);
}

TEST_F(CheckOut, AJobThatCannotBeFetchedGetsItsNameBack) {
    // A folder that is not empty sits where the unfinished copy would be written. The copy fails
    // after the file was hidden, so the way back has to clear the lock and restore the name.
    makeFile(unfinishedName(localFile) / "in the way");
    open(file);
    EXPECT_EQ(told(19), "Error copying files");
    EXPECT_EQ(job.NetDrive.OpenName(), file);
    EXPECT_EQ(valueIn(file, "count(LockBy) FROM Conversion"), "0");
}

TEST_F(CheckOut, ALinkLeadsToTheJobItself) {
    fs::create_symlink(file, network / "link.JOB");
    open(network / "link.JOB");
    EXPECT_EQ(filesIn(server), Names{"12345_PN.JOB.bak"});
}

// ---- The check-in

struct Mishap {
    const char* name;
    // Called when the work is saved and the job's database closed, right before the check-in.
    void (*happen)(CheckOut&);
    // Taken in order; a question beyond the last answer gets OK, as CopyFailsAndOK shows.
    std::deque<int> answers;
    const char* messages;
    // Empty when no file has that name; "mine" also means that the local copy has gone.
    const char* underItsName;  // the work that others then find
    bool outputsStay;
};

struct CheckIn : CheckOut, testing::WithParamInterface<Mishap> {};

// Takes the hidden name away, which is enough for isUnchangedOnServer to say no, though the lock
// in the file is the same.
void recoverByHand(CheckOut& c) {
    fs::rename(c.hidden, c.file);
}

// Reading still works, so the lock is recognised and the failure comes only with the copy.
void blockCopy(CheckOut& c) {
    fs::permissions(c.hidden, fs::perms::owner_read);
}

// A plain file under the folder's name keeps the outputs out, while the job itself can go back.
void blockOutputs(CheckOut& c) {
    makeFile(c.server / "12345");
}

// The file still opens.
void damageLastPage(CheckOut& c) {
    std::string bytes = readFile(c.localFile);
    std::fill(bytes.end() - 4096, bytes.end(), '\xFF');
    writeFile(c.localFile, bytes);
}

void useLocalCopy(CheckOut& c) {
    c.heldByOthers.emplace(c.localFile).take(false);
}

// The user agrees to overlay, but the server's file cannot be locked for hiding and keeps its name
// and content.
void recoverAndUse(CheckOut& c) {
    recoverByHand(c);
    c.heldByOthers.emplace(c.file).take(false);
}

// Where one mishap appears twice, the answer makes the difference. After a failed copy OK goes on
// to the outputs, and then a second message ends the check-in whatever the answer. After failed
// outputs alone OK gives the job back without them.
const Mishap mishaps[] = {
    {"NetworkGone", [](CheckOut& c) { fs::remove_all(c.server); }, {}, "Cannot find network path", "", true},
    {"InCapitals",
     [](CheckOut& c) { fs::rename(c.hidden, c.server / "12345_PN.JOB.BAK"); },
     {},
     "",
     "mine",
     false},
    {"OthersOverlaid", recoverByHand, {answerOK}, "The network copy of the ", "mine", false},
    {"OthersKept", recoverByHand, {answerCancel}, "The network copy of the ", "first", true},
    {"OthersHaveItOut",
     [](CheckOut& c) { Database::open(c.hidden).run({"UPDATE Conversion SET LockBy = 'B'"}); },
     {answerCancel},
     "The network copy of the ",
     "",
     true},
    {"LocalCopyDamaged",
     [](CheckOut& c) { fs::resize_file(c.localFile, fs::file_size(c.localFile) / 2); },
     {},
     "Cannot find network path",
     "",
     true},
    {"LocalCopyDamagedWithin", damageLastPage, {}, "Cannot find network path", "", true},
    {"LocalCopyInUse", useLocalCopy, {}, "Error copying files. The", "", true},
    {"OthersAtWork",
     recoverAndUse,
     {answerOK},
     "The network copy of the |Error copying files. The",
     "first",
     true},
    {"CopyFails", blockCopy, {answerCancel}, "The network copy restore", "", true},
    {"CopyFailsAndOK", blockCopy, {}, "The network copy restore|The network copy restore", "", true},
    {"OutputsFail", blockOutputs, {answerCancel}, "The network copy restore", "", true},
    {"OutputsFailAndOK", blockOutputs, {answerOK}, "The network copy restore", "mine", true},
};

TEST_P(CheckIn, LosesNothingAndShowsOthersNoHalfJob) {
    const Mishap& mishap = GetParam();
    open(file);
    save("mine");
    makeFile(local / "12345/R1/A.pdf");
    job.JobDB.close();
    mishap.happen(*this);
    host.answers = mishap.answers;
    CloseJobDatabase(job);
    job = {};

    EXPECT_EQ(told(24), mishap.messages);
    EXPECT_EQ(fs::exists(file) ? workIn(file) : "", mishap.underItsName);
    EXPECT_EQ(fs::exists(localFile), Text(mishap.underItsName) != "mine");
    EXPECT_EQ(fs::exists(local / "12345/R1/A.pdf"), mishap.outputsStay);
}

INSTANTIATE_TEST_SUITE_P(, CheckIn, testing::ValuesIn(mishaps), [](const auto& c) { return c.param.name; });

TEST_F(CheckOut, OldOutputsGoFromTheServerThoughTheyWereNeverHere) {
    OpenTextDatabase(services);
    const JobIdentity identity{"12345", "", "", "1", unusedAreaName, "A", 1, {}};
    const JobOutputs outputs{services, job, identity};
    open(file);
    // Puts a file on the server where the local name would lead, without making the local one.
    const auto onServer = [&](OutputType type, Text member) {
        const Path name = OutputFileName(outputs, type, member, OutputFileExtension(type));
        makeFile(server / name.lexically_relative(local));
        return name.lexically_relative(local).string();
    };
    onServer(OutputType::manufacturingPickup, "B");
    onServer(OutputType::engineeringReport, "A");
    const std::string others = onServer(OutputType::engineeringReport, "BA");

    EXPECT_TRUE(DeleteManufacturingOutputs(outputs, Whose::all));
    EXPECT_TRUE(DeleteAllOutputs(outputs, Whose::current));
    makeFile(local / "12345/new.txt");
    // Carries out the recorded deletions and copies the outputs while the job stays checked out,
    // as the .bak left on the server shows.
    job.NetDrive.ForceOutputCopy(job.JobDB.file());
    EXPECT_EQ(filesIn(server), (Names{"12345_PN.JOB.bak", "12345/new.txt", others}));
}

TEST_F(CheckOut, AJobInPlaceGetsNoLeftovers) {
    host.drives.clear();
    makeFile(local / "12345/R1/A.pdf");
    open(file);
    job.NetDrive.ForceOutputCopy(job.JobDB.file());
    CloseJobDatabase(job);
    EXPECT_EQ(filesIn(server), Names{"12345_PN.JOB"});
    EXPECT_EQ(filesIn(local), Names{"12345/R1/A.pdf"});
}

TEST_F(CheckOut, NothingOutsideItsFoldersIsTouched) {
    // The name jobs2 begins with the same letters as jobs, and documents gets such a neighbour
    // too; a comparison of plain text would take them for inside.
    const Path outside = network / "jobs2", documents = host.folder(Folder::documents);
    makeFile(outside / "A.pdf");
    makeFile(documents / "letters/a.txt");
    makeFile(documents.string() + "2/a.txt");
    fs::create_directories(server / "12345/R1");
    // The check-in must replace this link, not write through it. Through the linked folder below
    // nothing may be deleted.
    fs::create_symlink(outside / "A.pdf", server / "12345/R1/A.pdf");
    fs::create_directory_symlink(outside, server / "12345/R2");

    open(file);
    makeFile(local / "12345/R1/A.pdf", "new");
    job.NetDrive.Delete(local / "12345/R2/A.pdf");
    // In turn: a neighbour, a path that climbs out through "..", the whole documents folder, and a
    // folder on the server. Each brings one message.
    const Path refused[] = {documents.string() + "2", documents / outside.lexically_relative(documents),
                            documents, server / "12345"};
    for (const Path& folder : refused) job.NetDrive.DeleteMe(folder);
    job = {};

    EXPECT_EQ(readFile(outside / "A.pdf"), "old");
    EXPECT_EQ(readFile(server / "12345/R1/A.pdf"), "new");
    EXPECT_TRUE(fs::exists(documents / "letters/a.txt") && fs::exists(refused[0] / "a.txt"));
    EXPECT_EQ(told(9), "The local|The local|The local|The local");

    // Joined to the local folder, an empty name or ".." would make that whole folder or its parent
    // the outputs, and the returned copy could travel to the server.
    for (const char* name : {"_PN.JOB", ".._PN.JOB"}) {  // these name no folder of outputs
        copyFile(file, server / name);
        open(server / name);
        job = {};
        EXPECT_EQ(told(), "");
        EXPECT_TRUE(fs::exists(returned));
        EXPECT_FALSE(fs::exists(server / returned.filename()));
    }
}

}  // namespace
}  // namespace trelvapi
