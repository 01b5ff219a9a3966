// Analyses the sample truss, prints its reactions, forces and deflections, and draws them into a folder:
// TrussForces [folder]. It works on a copy of the installed data.
#include <cstdio>
#include <filesystem>
#include <iostream>

#include "Deflections.h"
#include "LayoutAnalysis.h"
#include "LoadFactors.h"
#include "LoadGroups.h"
#include "MeshedTruss.h"
#include "QtCanvas.h"
#include "QtHost.h"
#include "TrussPictures.h"

using namespace trelvapi;

namespace {

constexpr platform::Point pictureSize{15 * 1200, 15 * 280};

// The loads and their factors are read before the analysis, which takes them together with the
// mesh's bearings and the model.
AnalysedLayout analyse(MeshedTruss& truss) {
    const JobRecords& job = truss.records;
    const RunLoads run{ReadLoadGroups(truss.services, truss.job, job),
                       ReadLoadFactors(truss.services, job.project, job.parameters)};
    return analyseLayout({truss.services, job, truss.properties, truss.mesh.bearings, truss.model}, run);
}

void printReactions(const LoadCaseTables& cases) {
    std::puts("Reactions, lb         left    right");
    // Cases and supports are both counted from 1, so the last case is included and index 0 is not
    // used.
    for (int number = 1; number <= cases.DesignCaseCount(); ++number) {
        const SupportForces& reactions = cases.DesignReactions[number];
        std::printf("  combination %-3d %8.1f %8.1f\n", cases.DesignCases[number].LoadCombinationID,
                    reactions[1].vertical, reactions[2].vertical);
    }
}

// The sample is symmetric, so the left half tells all.
void printForces(const TrussModel& model, const Table<MemberCaseResult>& members) {
    std::puts("\nUnder dead and live load   nodes   force, lb   moment, in-lb");
    const auto print = [&](const char* kind, int first, int last) {
        // The middle member is printed when the count is odd: members 1 to 21 stop at 11. With an
        // even count just the first half is: 22 to 31 stop at 26.
        for (int member = first; member <= (first + last) / 2; ++member) {
            const auto [start, end] = model.MemberNodes[member];
            // The number shown starts again at 1 for each kind, while the lookups need the
            // member's number in the whole model.
            std::printf("  %-12s %2d %11d-%-2d %11.0f", kind, member - first + 1, start, end,
                        members[member].AxialForce);
            // Web members come first in the numbering, so a higher number means a chord, and
            // chords alone get a moment here.
            if (member > model.WebMemberCount) std::printf(" %15.0f", members[member].PanelMoment);
            std::puts("");
        }
    };
    print("web", 1, model.WebMemberCount);
    print("top chord", model.firstMember(Chord::top), model.lastMember(Chord::top));
    print("bottom chord", model.firstMember(Chord::bottom), model.lastMember(Chord::bottom));
}

void printDeflection(const MeshedTruss& truss, const LoadCaseTables& cases) {
    const DeflectionResults deflections = CheckDeflection(truss.model, truss.records.input, cases);
    const int node = deflections.PeakDeflectionNode.value();
    // Downward movements are held as negative numbers, which is why the printout below turns their
    // signs.
    const DeflectionExtreme& peak = deflections.DeflectionExtremes[node].Downward;
    std::printf("\nDeflection at node %d, with the deck: %.3f in, of which %.3f live. Camber %.3f in.\n",
                node, -peak.Total, -peak.Live, cases.CamberComputed);
}

void draw(const MeshedTruss& truss, const AnalysisResults& results, const platform::Path& folder) {
    const TrussInput& input = truss.records.input;
    const platform::Path forces = folder / "forces.png", energy = folder / "energy.png";
    const platform::Path frame = folder / "frame.png", shape = folder / "deflected.png";
    std::filesystem::create_directories(folder);

    // This canvas is a temporary and ends with the statement. The next picture takes two drawings
    // on top of each other, so it is kept by name and finished explicitly.
    DrawAnalysisModel(*platform::imageCanvas(forces, pictureSize), truss.model, input, results);

    const auto picture = platform::imageCanvas(energy, pictureSize);
    DrawAnalysisModel(*picture, truss.model, input, results);
    DrawHighEnergyMembers(*picture, truss.model, input, results);
    picture->finish();

    // The animation rests longest at the full deflection.
    std::chrono::milliseconds longest{0};
    // The frames go through one file, and the callback copies it whenever a pause is longer than
    // those before. With pauses of 40, 40, 500 and 40 ms it copies the first and the third frame,
    // and the third remains as the picture. The test must leave out equal pauses, or a later frame
    // of the same length would replace the one wanted.
    AnimateDeflectedShape(*platform::imageCanvas(frame, pictureSize), truss.model, input, results,
                          [&](std::chrono::milliseconds pause) {
                              if (pause <= longest) return;
                              longest = pause;
                              platform::writeFile(shape, platform::readFile(frame));
                          });
    // The frame file served just as a stop on the way to the final picture. Its canvas ended with
    // the statement above, so it can go now.
    std::filesystem::remove(frame);
    std::printf("Under dead load: %s, %s, %s\n", forces.c_str(), energy.c_str(), shape.c_str());
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Path folder = argc > 1 ? argv[1] : ".";
    // The host is made before the try block, so it outlives the truss and the pictures that are
    // made inside.
    const auto host = platform::terminalHost(argc, argv);
    try {
        MeshedTruss truss(Fixture::sample);
        const AnalysedLayout layout = analyse(truss);
        printReactions(layout.cases);
        // The forces come from a single case, the one that the analysis has chosen for the live
        // load deflection. The index is therefore taken from the results and not fixed here.
        printForces(truss.model, layout.cases.MemberCaseResults[layout.cases.LiveDeflectionCase.value()]);
        printDeflection(truss, layout.cases);
        draw(truss, layout.results, folder);
        return 0;
    } catch (const std::exception& error) {
        // An exception from reading, analysing or drawing ends up here and becomes exit code 1.
        // What was printed before it stays on the screen.
        std::cerr << error.what() << '\n';
        return 1;
    }
}
