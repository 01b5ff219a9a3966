/*
 * Decides whether a truss can have a profile drawing and passes the work to a writer that the
 * context makes for each request. The checks weigh the bottom chord's slope against the truss
 * length and ask the printer about the paper. Printing and the dialog settle the output file
 * before they make the writer, while the transfer makes the writer and the panels, hands the
 * panels over and then writes. An Error thrown inside reporting becomes a message; PrintProfile
 * swallows it and answers false.
 */
#include "ProfileDrawerModule.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "TextNumbers.h"
#include "TextOutputs.h"
#include "platform/Error.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char programmerNote[] = "Programmer Note";
// Infinity closes both tables below, so a search by length finds a row however long the truss is.
constexpr double anyLength = std::numeric_limits<double>::infinity();

struct SlopeLimit {
    double longestTruss;  // inches
    double tangent;
    const char *lengths, *slope;
};
// Rows must stay in rising order of length, since checkSlope runs a binary search on them. Where a
// slope has no short decimal, its tangent is rounded slightly up, so a chord at the named slope
// passes: 7/12 is 0.58333 and its limit 0.5834.
constexpr SlopeLimit slopeLimits[] = {
    // clang-format off
    {360,       0.66667, "up to 30",           "8/12"},
    {420,       0.5834,  "between 30 and 35",  "7/12"},
    {504,       0.5,     "between 35 and 42",  "6/12"},
    {600,       0.41667, "between 42 and 50",  "5/12"},
    {840,       0.3334,  "between 50 and 70",  "4/12"},
    {1200,      0.25,    "between 70 and 100", "3/12"},
    {anyLength, 0.16667, "greater than 100",   "2/12"},
    // clang-format on
};

// Smallest first, because PrintProfile takes the first paper that profilePapers keeps.
constexpr std::pair<Paper, double> longestTrussOn[] = {
    {Paper::letter, 840},
    {Paper::legal, 1200},
    {Paper::tabloid, anyLength},
};

void checkSlope(const ProfileContext& context, ErrorLines& problems) {
    const double length = TrussLength(context.run.mesh.model);
    // The sign is dropped, so a falling chord is held to the same limit as a rising one.
    const double tangent = std::abs(std::tan(context.job.chords.TrussChordSlope[Segment::bottomLeft]));
    // Finds the first row whose length is not below the truss's, so a bound belongs to the shorter
    // class: 420 inches gets 7/12, 420.01 gets 6/12.
    const SlopeLimit& limit = *std::ranges::lower_bound(slopeLimits, length, {}, &SlopeLimit::longestTruss);
    if (tangent <= limit.tangent) return;
    problems.add(std::string("For truss lengths ") + limit.lengths +
                 " feet, the maximum bottom chord slope for the profile drawer is " + limit.slope + ".");
}

// Throws when there is no output path, so callers must run it where Error is caught.
ProfileRequest requestOf(const ProfileContext& context) {
    Services& services = context.services;
    const Path file = outputPath({services, context.file, context.job.identity}, OutputType::profile);
    if (file.empty()) throw Error(errFileNotFound, "The profile has no folder.", "ProfileDrawerModule");
    return {file, services.texts, ScreenLanguage, context.UnitsMode, services.flags.ZipvaneMode};
}

// Reads the paper size at the time of the call, so PrintProfile has to choose the paper first.
ProfilePaper paperOf(const ProfileContext& context) {
    return {.PaperSize = context.ProfilePaperSize, .DrawDetails = context.services.flags.ZipvaneMode};
}

void inform(Services& services, const MessageText& message, const char* title) {
    services.messages.ReportMessage(message, boxInformation, {.title = title});
}

// Runs the steps. Answers false when they have failed.
bool reporting(Services& services, const char* title, const std::function<void()>& steps) {
    // Only Error is caught here; any other exception passes on to the caller.
    try {
        steps();
        return true;
    } catch (const Error& error) {
        // A missing writer gets its own text, and none at all under APIMode while no main window
        // is open. Other errors are told in every mode.
        if (error.number != errNoComponent) {
            inform(services,
                   std::string("Unexpected error occured: ") + lineBreak + std::to_string(error.number) +
                       lineBreak + "Description: " + error.what(),
                   title);
        } else if (!services.flags.APIMode || services.flags.MainWindowOpen) {
            inform(services,
                   "The QWProfiler project must be added to your Program Group File (*.vbg) to make the "
                   "connection to QWProfiler.",
                   programmerNote);
        }
        return false;
    }
}

}  // namespace

double TrussLength(const TrussModel& model) {
    // Only x positions are subtracted, so a sloped chord counts by its plan length. Going from the
    // first member's start to the last member's end takes in the end panels.
    const auto extent = [&](Chord chord) {
        return model.NodeX[model.MemberNodes[model.lastMember(chord)].end] -
               model.NodeX[model.MemberNodes[model.firstMember(chord)].start];
    };
    return std::max(extent(Chord::top), extent(Chord::bottom));
}

std::vector<Paper> profilePapers(double trussLength) {
    std::vector<Paper> papers;
    for (const auto& [paper, longest] : longestTrussOn) {
        if (trussLength <= longest) papers.push_back(paper);
    }
    return papers;
}

ErrorLines CheckProfileAvailable(const ProfileContext& context,
                                 const std::function<bool(Paper)>& takesPaper) {
    ErrorLines problems;
    // A what-if design skips the slope test, but the paper is still tested, so at most two lines
    // come back.
    if (context.run.loads.groups.LoadGroupsChosen) {
        problems.add("Profile is not available for \"What If\" designs.");
    } else {
        checkSlope(context, problems);
    }
    const Paper paper = context.ProfilePaperSize;  // some printers have another name for tabloid
    // Without a test function the paper is not looked at.
    if (takesPaper && !takesPaper(paper) &&
        !(paper == Paper::tabloid && takesPaper(Paper::elevenBySeventeen)))
        problems.add(
            "An error occurred setting up the paper size for Profile output.Try different printer or paper.");
    return problems;
}

bool PrintProfile(const ProfileContext& context) {
    try {
        const ProfileRequest request = requestOf(context);
        // The paper is a reference, so the choice reaches the caller's variable although the
        // context is const. It comes after requestOf, so a missing folder leaves that variable as
        // it was.
        context.ProfilePaperSize = profilePapers(TrussLength(context.run.mesh.model)).at(0);
        context.makeWriter()->ProfileVPrint(request, paperOf(context));
        return true;
    } catch (const Error&) {
        return false;
    }
}

void WriteProfileTransfer(const ProfileContext& context, const Path& ProfileFileName) {
    Services& services = context.services;
    // Declared outside the steps because the writer and the panels made there are used again
    // below.
    std::unique_ptr<CWriter> writer;
    PanelArrays panels;
    const bool isReady = reporting(services, productName, [&] {
        writer = context.makeWriter();
        panels = BuildPanelArrays(context.run.mesh.model, context.job.input.Profile,
                                  context.run.layout.groups.Plain);
    });
    if (!isReady) return;
    // Refused panels get a message of their own, so this call stays outside reporting. The
    // function then ends before a transfer file is written.
    try {
        writer->takePanels(panels);
    } catch (const Error&) {
        return inform(services, services.texts.sGetmessage(textPanelsNotTaken), productName);
    }
    const ProfileTransfer truss = profileTransfer(context, ProfileFileName);
    reporting(services, productName, [&] { writer->WriteLatticaProfileTransferFile(truss); });
}

void PrintProfileOnPrinter(const ProfileContext& context, const PrinterList& printers,
                           const ProfilePrinter& printer) {
    const ErrorLines problems = CheckProfileAvailable(
        context, [&](Paper paper) { return printers.takes(printer.TextPrinterName, paper); });
    // Any problem ends the request here, before the path is worked out or a writer is made.
    if (problems.any()) return inform(context.services, problems.text, productName);
    reporting(context.services, programmerNote, [&] {
        const ProfileRequest request = requestOf(context);
        context.makeWriter()->ProfilePrint(request, paperOf(context), printer);
    });
}

void ShowProfileDialog(const ProfileContext& context, const ProfileCaller& caller) {
    reporting(context.services, programmerNote, [&] {
        // The path is settled before makeWriter is called, so if both would fail, the person is
        // told about the folder.
        const ProfileRequest request = requestOf(context);
        context.makeWriter()->ProfileDialog(request, caller);
    });
}

}  // namespace trelvapi
