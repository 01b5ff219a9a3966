// The sheets that the page of formulas works through by hand, against those that the program prints.
#include <sstream>

#include "member/app/DocumentTest.h"
#include "platform/Files.h"
#include "platform/Texts.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

using WorkedSheets = DocumentTest;

// A sheet puts each number in its column; here one blank follows each word.
std::string inOneLine(const std::string& text) {
    std::istringstream words(text);
    std::string line;
    for (std::string word; words >> word;) line += word + " ";
    return line;
}

TEST_F(WorkedSheets, EndInWhatTheProgramPrints) {
    document.DataSource({});
    platform::copyFile(templateFile.parent_path() / "Sample.qzd", path);
    document.DataSource(path);
    const std::string page = platform::readFile(platform::Path(SOURCES) / "doc/member-formulas.md");
    for (const auto& [heading, member] : {std::pair{"### B1 ", 4}, {"### J2 ", 5}}) {
        document.MarkID(member);
        document.design();
        platform::RecordingCanvas sheet({11520, 15120}, platform::Surface::printer);
        document.OutputData().PrintCalc(sheet, {0, 1 / 15.0f, 5});
        const std::string printed = inOneLine(sheet.words());

        const std::string results = platform::split(page.substr(page.find(heading)), "```").at(1);
        for (const std::string& line : platform::split(results, "\n"))
            EXPECT_TRUE(platform::contains(printed, inOneLine(line))) << heading << line << "\n" << printed;
    }
}

}  // namespace
}  // namespace selvara
