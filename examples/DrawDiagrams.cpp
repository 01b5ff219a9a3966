// Analyses a beam and draws its loads, shears and moments: DrawDiagrams [file.pdf or file.png]
#include <iostream>

#include "Error.h"
#include "QtCanvas.h"
#include "QtHost.h"
#include "clsAnalysis.h"
#include "clsGraph.h"

using namespace selvara;
using namespace platform;

namespace {

// An overhang and two spans, in feet.
struct Part {
    float length;
    MemberKind kind;
};
// Places are counted from the free end of the overhang. The supports are thus at 3, 17 and 27 ft,
// and the drifted snow from 17 to 27 covers the last span.
constexpr Part parts[] = {
    {3,  leftOverhang},
    {14, spanMember  },
    {10, spanMember  }
};

// Pounds per foot, from one place to another; pounds where both are the same.
struct Load {
    const char* name;
    float start, end, from, to;
};
// The railing sits at 0, the tip of the overhang, and the post at 10.5 ft, inside the first span.
constexpr Load loads[] = {
    {"floor",        440,  440,  0,     27   },
    {"partition",    200,  200,  5,     9    },
    {"drifted snow", 0,    300,  17,    27   },
    {"railing",      250,  250,  0,     0    },
    {"post",         1600, 1600, 10.5f, 10.5f},
};

// Gives the same members and loads to both objects, to the analysis in inches and to the graph in
// feet, then runs the analysis and passes its results to the graph. A change to one half needs its
// match in the other.
void fill(clsAnalysis& analysis, clsGraph& graph) {
    constexpr float inches = 12;
    for (const Part& part : parts) {
        analysis.AppendMember(part.length * inches, part.kind);
        graph.AppendMember(part.length, part.kind);
    }
    for (const Load& load : loads) {
        // An exact comparison is enough, because both places are constants from the table and are
        // not calculated.
        const bool point = load.from == load.to;
        // 440 lb/ft becomes 36.7 lb/in, while the post stays at 1600 lb.
        const float perInch = point ? 1 : 1 / inches;
        analysis.AppendLoad({.StartLL = load.start * perInch,
                             .EndLL = load.end * perInch,
                             .StartLocation = load.from * inches,
                             .EndLocation = load.to * inches,
                             .LoadDurationIndex = Floor,
                             .PointLoad = point});
        // Keeps the table's own figures, so that the diagram works in feet and pounds per foot.
        DiagramLoad drawn;
        drawn.StartLL = load.start;
        drawn.EndLL = load.end;
        drawn.StartLocation = load.from;
        drawn.EndLocation = load.to;
        drawn.PointLoad = point;
        graph.AppendLoad(drawn);
        if (!point) graph.AppendLabels();
        graph.MoveNext();
    }
    LoadCombinationValues combination;
    combination.LoadDurationID = Floor;
    // The combination must be set before the analysis, and the analysis must be done before the
    // graph takes its results.
    analysis.LoadCombination(combination);
    analysis.DoAnalysis({});
    analysis.LoadObject(graph, 1, inches, 0);
    graph.AppendHole(4, 4, 4, 6);   // round
    graph.AppendHole(0, 4, 8, 21);  // rectangular
}

}  // namespace

int main(int argc, char** argv) {
    const Path file = argc > 1 ? argv[1] : "Diagrams.pdf";
    const auto host = terminalHost(argc, argv);
    try {
        const StringTable texts(installedData() / "Vostrel/Selvara/texts.txt");
        clsAnalysis analysis(texts);
        clsGraph graph(texts);
        fill(analysis, graph);
        // The comparison is exact: a name ending in anything but ".png" gets a PDF.
        const bool picture = file.extension() == ".png";
        const auto canvas = picture ? imageCanvas(file, {11520, 4800}) : pdfCanvas(file);
        graph.ShowGraphs(*canvas, {.Height = picture ? 0.25f : 1 / 15.0f, .Margin = 5});
        // Finished before the message, so the file is not announced too early.
        canvas->finish();
        std::cout << "The diagrams are in " << file.string() << ".\n";
    } catch (const Error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
