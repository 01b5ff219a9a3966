// Designs every member of a project file and writes its calculation sheet: DesignProject [file [folder]]. The
// installed sample project is the default, and so is the folder "Sheets".
#include <cmath>
#include <filesystem>
#include <iomanip>
#include <iostream>
#include <set>

#include "ProjectMembers.h"
#include "QtCanvas.h"
#include "QtHost.h"
#include "Texts.h"

using namespace selvara;
using platform::Error;

namespace {

// The product is the one that was entered. What was left open is searched.
void design(clsInputData& input) {
    input.applyInput();
    IDesign& design = input.OutputData().Design();
    if (input.InputDetail().MixedLoadDurations())
        throw Error(platform::errInvalidArgument, "Cannot mix snow and roof load durations.");
    input.CheckAllLoads();
    if (!design.DesignBest()) design.LookupItem();
    input.CheckHoleErrors();
    input.DoDesign(design.IsFloor() ? design.AppSafeLoad : 0);
}

void writeSheet(clsInputData& input, const platform::Path& file) {
    const ProjectHeader& project = *input.InputProject();
    const clsInput& member = input.InputDetail();
    const auto sheet = platform::pdfCanvas(file);
    const bool isWhole = input.OutputData().PrintCalc(*sheet, {.Height = 1 / 15.0f, .Margin = 5},
                                                      {.Project = project.Project,
                                                       .Location = project.Location,
                                                       .Designer = project.Designer,
                                                       .JobNo = project.JobNo,
                                                       .Mark = member.Mark,
                                                       .Desc = member.AppDesc});
    if (!isWhole) throw Error(platform::errPrinter, "There is no calculation sheet.");
}

// Prints how the member does, or why there is no design of it.
bool report(clsInputData& input, const platform::Path& sheet) {
    std::cout << std::left << std::setw(26) << input.InputDetail().Mark;
    try {
        design(input);
        writeSheet(input, sheet);
        const IDesign& design = input.OutputData().Design();
        const Control control = governing(design);
        std::cout << std::setw(28) << productText(design) << (design.OK() ? "works" : "FAILS") << std::right
                  << std::setw(5) << std::lround(control.Share * 100) << " % of its " << control.Name << '\n';
        return true;
    } catch (const Error& error) {
        std::cout << error.what() << '\n';
        return false;
    }
}

// Members may have the same name, and names may hold what a file's must not.
std::string fileName(const std::string& mark, std::set<std::string>& taken) {
    const std::string name = platform::replaceAll(mark, "/", "-");
    std::string free = name;
    for (int number = 2; !taken.insert(free).second; ++number) free = name + " " + std::to_string(number);
    return free + ".pdf";
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Path project =
        argc > 1 ? platform::Path(argv[1]) : platform::installedData() / "Vostrel/Selvara/Sample.qzd";
    const platform::Path folder = argc > 2 ? argv[2] : "Sheets";
    const auto host = platform::terminalHost(argc, argv);
    std::set<std::string> names;
    bool allDone = true;
    try {
        std::filesystem::create_directories(folder);
        forEachMember(*host, project, [&](clsInputData& input) {
            allDone &= report(input, folder / fileName(input.InputDetail().Mark, names));
        });
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    std::cout << "The calculation sheets are in " << folder.string() << ".\n";
    return allDone ? 0 : 1;
}
