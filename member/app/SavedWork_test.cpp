// What is left of a designer's work when a program dies while it saves, or when two save into one file.
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::Path;

class SavedWork : public testing::Test {
protected:
    void makeFile() { platform::copyFile(platform::installedData() / "Vostrel/Selvara/Default.sys", path); }

    // No process has the file open when this begins: an open database must not go through a fork.
    template <class Steps>
    pid_t inAnotherProcess(Steps steps) {
        const pid_t process = fork();
        if (process != 0) return process;
        setenv("TMPDIR", folder.path().c_str(), 1);  // what it leaves behind goes with the folder
        try {
            Program program;
            program.document.DataSource(path);
            steps(program.document);
            _exit(0);
        } catch (const std::exception& error) {
            std::fputs(error.what(), stderr);
            _exit(1);
        }
    }
    static int endOf(pid_t process) {
        int status = 0;
        waitpid(process, &status, 0);
        return status;
    }

    static void edit(clsArdeno& document, float span) {
        const std::int32_t id = document.MarkID();
        clsInput& member = document.InputData().InputDetail();
        member.Span[1] = span;
        member.SpanDesc = std::string(6000, '-');  // so that the file grows with each member
        document.UpdateLoads({{1, 500, 100, 6, "lb", Floor, 0, 0, id, ""}}, "P");
        document.UpdateHoles({{1, "Round", 4, 0, 3, 0, id, ""}});
    }
    // Each member is told by its first span and the numbers of its loads and holes.
    std::vector<std::string> members() const {
        std::vector<std::string> found;
        const platform::Database file = platform::Database::open(path);
        constexpr const char* all = R"(
            SELECT Span1 || ' ' || (SELECT count(*) FROM Loads WHERE Loads.SpanID = Spans.SpanID)
                         || ' ' || (SELECT count(*) FROM HoleInfo WHERE HoleInfo.SpanID = Spans.SpanID)
            FROM Spans JOIN Application USING (AppID) JOIN Product USING (SpanID) ORDER BY SpanID)";
        for (platform::Rows row = file.read({all}); !row.eof(); row.next())
            found.push_back(platform::textOf(row[0]));
        return found;
    }

    platform::TemporaryFolder folder;
    const Path path = folder / "Job.qzd";
};

TEST_F(SavedWork, IsAllOldOrAllNewWhenTheProgramDies) {
    constexpr int added = 4;
    const std::vector<std::string> before = {"20 0 0"}, after(added, "12 1 1");
    int deaths = 0;
    int status = -1;
    for (rlim_t bytes = 8192; status != 0; bytes += 8192) {
        SCOPED_TRACE(bytes);
        makeFile();
        status = endOf(inAnotherProcess([&](clsArdeno& document) {
            document.MarkID(1);
            edit(document, 12);
            for (int i = 0; i < added; ++i) document.CopyMark("Copy");
            document.Member().Deleted(true);
            // The system ends the process when it writes beyond this place of any file.
            const rlimit noCore{0, 0}, place{bytes, bytes};
            setrlimit(RLIMIT_CORE, &noCore);
            setrlimit(RLIMIT_FSIZE, &place);
            document.save();
        }));
        ASSERT_TRUE(status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGXFSZ)) << status;
        EXPECT_EQ(members(), status == 0 ? after : before);
        deaths += status != 0;
    }
    EXPECT_GE(deaths, 3);
}

TEST_F(SavedWork, StaysUnsavedAndUnderItsOwnIdsWhenTheDiskIsFull) {
    makeFile();
    Program program;
    clsArdeno& document = program.document;
    document.DataSource(path);
    document.MarkID(1);
    document.InputData().InputDetail().Span[1] = 13;
    document.ProjectID(document.AddProject("Attic"));
    document.MarkID(document.AddMark("Large"));
    edit(document, 12);
    const std::pair ids{document.ProjectID(), document.MarkID()};

    const platform::Database file = platform::Database::open(path);
    file.read({"PRAGMA max_page_count = 1"});  // no more than it has
    EXPECT_EQ(platform::errorOf([&] { document.save(); }), platform::errDisk);
    EXPECT_EQ(members(), std::vector<std::string>{"20 0 0"});
    EXPECT_EQ(std::pair(document.ProjectID(), document.MarkID()), ids);

    file.read({"PRAGMA max_page_count = 10000"});
    document.save();
    EXPECT_EQ(members(), (std::vector<std::string>{"13 0 0", "12 1 1"}));
    EXPECT_EQ(document.Project().MarkCount(), 1);
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(SavedWork, OfTwoProgramsIsAllInTheFile) {
    constexpr int rounds = 15;
    makeFile();
    const auto work = [](std::int32_t id) {
        return [id](clsArdeno& document) {
            document.MarkID(id);
            for (int round = 1; round <= rounds; ++round) {
                edit(document, 100.0f * id + round);
                document.CopyMark("Copy");
                document.save();
            }
        };
    };
    ASSERT_EQ(endOf(inAnotherProcess([](clsArdeno& document) {
                  document.MarkID(1);
                  document.CopyMark("Second");
                  document.save();
              })),
              0);
    const pid_t first = inAnotherProcess(work(1)), second = inAnotherProcess(work(2));
    EXPECT_EQ(endOf(first), 0);
    EXPECT_EQ(endOf(second), 0);
    const std::vector<std::string> found = members();
    ASSERT_EQ(found.size(), 2u + 2 * rounds);
    EXPECT_EQ(found[0], "115 1 1");
    EXPECT_EQ(found[1], "215 1 1");
}

TEST_F(SavedWork, CanBeSelectedWhileAnotherProgramHasTheFileToItself) {
    makeFile();
    int opened[2], taken[2];
    ASSERT_TRUE(pipe(opened) == 0 && pipe(taken) == 0);
    char byte = 0;
    const pid_t other = inAnotherProcess([&](clsArdeno&) {
        close(opened[1]);
        if (read(opened[0], &byte, 1) != 1) return;
        platform::Database file = platform::Database::open(path);
        file.read({"PRAGMA locking_mode = exclusive"});
        file.run({"UPDATE Spans SET Span1 = 12"});
        [[maybe_unused]] const bool parentIsDone =
            write(taken[1], &byte, 1) == 1 && read(opened[0], &byte, 1) == 0;
    });
    close(taken[1]);
    Program program;
    clsArdeno& document = program.document;
    document.DataSource(path);
    document.MarkID(1);
    platform::Database::open(path).read({"PRAGMA busy_timeout = 0"});
    ASSERT_TRUE(write(opened[1], &byte, 1) == 1 && read(taken[0], &byte, 1) == 1);
    EXPECT_FALSE(document.look());
    document.MarkID(1);
    EXPECT_EQ(document.InputData().InputDetail().Span[1], 20);

    close(opened[1]);  // which ends the other one
    EXPECT_EQ(endOf(other), 0);
    EXPECT_TRUE(document.look());
    document.MarkID(1);
    EXPECT_EQ(document.InputData().InputDetail().Span[1], 12);
}

}  // namespace
}  // namespace selvara
