// Designs a floor truss of the installed series, prints its layout, ratios, messages and shop notes, and
// draws it: DesignTruss [picture.png [span in feet [depth in inches [live load in psf]]]]. It works on a copy
// of the installed data.
#include <algorithm>
#include <cstdio>
#include <iostream>

#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/qt/QtCanvas.h"
#include "platform/qt/QtHost.h"
#include "truss/drawing/DesignPicture.h"
#include "truss/testing/DesignedTruss.h"

using namespace trelvapi;

namespace {

constexpr platform::Point pictureSize{15 * 1400, 15 * 280};

// An empty list prints nothing, not even its title, so a run without warnings shows no such
// section.
void printLines(const char* title, const std::vector<std::string>& lines) {
    if (!lines.empty()) std::printf("\n%s\n", title);
    for (const std::string& line : lines) std::printf("  %s\n", line.c_str());
}

// Copies the rows, counted from 0, so that a list box goes through the same printing as plain
// lines.
void printList(const char* title, const quenmar::cListBox& list) {
    std::vector<std::string> lines;
    for (int line = 0; line < list.ListCount(); ++line) lines.push_back(list.List(line));
    printLines(title, lines);
}

// Reads the result tables of the run, so it may be called only after the run has finished.
void printRatios(DesignedTruss& truss) {
    const LayoutUse& use = truss.run.use;
    // The pairs refer to the tables in the run and do not copy them.
    const std::pair<const char*, const Table<double>&> checks[] = {
        {"webs", use.WebPercent},
        {"chords between pins", use.PanelPercent},
        {"chords at pins", use.PinPercent},
        {"pin bearing", use.PinBearingPercent},
        {"splitting", use.ParallelGrainPercent},
        {"across the grain", use.CrossGrainPercent},
        {"supports", truss.run.tables.DesignReactionPercent},
    };
    std::puts("\nLargest use, in percent of the capacity");
    // One row for each check, with the largest entry of its table: 62.5, 91.3 and 40 print as
    // 91.3.
    for (const auto& [name, percents] : checks)
        std::printf("  %-20s %6.1f\n", name, std::ranges::max(percents));
    std::printf("  controlling: %s\n", controlText(truss.context(), truss.controlling()).c_str());
    // The sign is turned, so a stored peak of -0.35 prints as 0.350.
    std::printf("\nDeflection %.3f in, camber %.3f in\n", -truss.run.deflections.PeakDeflection,
                truss.records.design.CamberComputed);
}

}  // namespace

int main(int argc, char** argv) {
    // An argument that is not given takes its default: a picture name alone designs a span of 24
    // ft, 16 in deep, under 40 psf. The lambda is called inside the try block, so an exception
    // from reading a number is reported there.
    const auto argument = [&](int place, double otherwise) {
        return argc > place ? platform::strictNumber(argv[place]) : otherwise;
    };
    const platform::Path picture = argc > 1 ? argv[1] : "design.png";
    try {
        const auto host = platform::terminalHost(argc, argv);
        const EndShape end{.depth = argument(3, 16)};
        DesignedTruss truss(Fixture::installed);
        truss.load(Application::residentialFloor, argument(4, 40));
        // The span is passed in inches, so 24 ft becomes 288. The result is empty unless the run
        // was stopped, and then it carries the reason.
        const std::optional<RunStop> stop =
            truss.design({.left = end, .right = end, .span = 12 * argument(2, 24)});

        const quenmar::cfrmDesign& form = truss.forms.gfrmDesign;
        // Printed before the check for a finished run, so that a design that comes to nothing
        // still shows its messages, the reason for the stop and the form's comment.
        std::cout << truss.takeMessages() << (stop ? stop->message : "") << form.txtComment.Text()
                  << std::endl;
        // Everything below reads the results of a finished run, so an unfinished one ends here
        // without a picture.
        if (!truss.run.isFinished) return 1;

        printList("Layout", form.lstPanels);
        printRatios(truss);
        printList("Overloads", form.lstOverLoaded);
        printLines("Warnings", wordsOf(truss.run.findings.warnings));
        printLines("Cautions", wordsOf(truss.run.findings.cautions));
        // The canvas is a temporary of this statement and is gone before the next one names the
        // picture.
        DrawDesignResult(*platform::imageCanvas(picture, pictureSize), truss.records.input, truss.run);
        std::cout << "\nPicture: " << picture.string() << '\n'
                  << platform::readFile(platform::installedData() / "Vostrel/Selvara/Notice.txt");
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
