/*
 * Runs the DesignProject program as a separate process on a saved project and checks which sheets
 * it leaves in the folder. The fixture's run() saves the document, lets go of the file, waits for
 * the program, then opens the file again with member 1 current. The test calls it twice on one
 * folder, so the second run meets the sheets of the first.
 */
#include <cstdlib>
#include <set>

#include "member/app/DocumentTest.h"

namespace selvara {
namespace {

class DesignProject : public DocumentTest {
protected:
    // Answers whether every member has a design.
    bool run() {
        document.save();
        document.DataSource({});
        // The program is expected beside the test's own executable, which Linux gives through
        // /proc/self/exe.
        const platform::Path program =
            std::filesystem::read_symlink("/proc/self/exe").parent_path() / "DesignProject";
        const std::string command =
            "'" + program.string() + "' '" + path.string() + "' '" + sheets.string() + "' > /dev/null";
        const bool allDesigned = std::system(command.c_str()) == 0;
        document.DataSource(path);
        document.MarkID(1);
        return allDesigned;
    }
    std::set<std::string> files() const {
        std::set<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(sheets))
            names.insert(file.path().filename());
        return names;
    }

    const platform::Path sheets = host.folders / "Sheets";
};

TEST_F(DesignProject, LeavesNoOlderSheetOfAMemberThatHasNoDesignAnyMore) {
    document.MarkID(1);
    input().Mark = "B1";
    document.CopyMark("B1");
    EXPECT_TRUE(run());
    EXPECT_EQ(files(), (std::set<std::string>{"B1.pdf", "B1 2.pdf"}));

    // Member 1 now has no design, so its sheet is renamed. Its copy still gets "B1 2.pdf", because
    // the failed member claims "B1.pdf" first.
    input().Span[1] = 900;  // ft
    EXPECT_FALSE(run());
    EXPECT_EQ(files(), (std::set<std::string>{"B1 (older).pdf", "B1 2.pdf"}));
}

}  // namespace
}  // namespace selvara
