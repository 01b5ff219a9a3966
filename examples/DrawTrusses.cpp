// Meshes a truss of every profile on every kind of bearing, and draws each with its panels: DrawTrusses
// [folder]
#include <filesystem>
#include <iostream>

#include "platform/qt/QtCanvas.h"
#include "platform/qt/QtHost.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/layout/LayoutTexts.h"
#include "truss/testing/MeshedTruss.h"

using namespace trelvapi;

namespace {

// A shape with its part of the picture's title. It serves both tables: whole trusses for the
// profiles, and pairs of ends for the bearings.
template <class Shape>
struct Named {
    std::string name;
    Shape shape;
};

using enum TrussProfile;

// None of these ends sets a depth, since onBearings() takes it from the profile.
constexpr EndShape top{};
constexpr EndShape bottom{.bearing = Chord::bottom};
constexpr EndShape verticalWeb{.bearing = Chord::bottom, .verticalWeb = true};
constexpr EndShape topCantilever{.cantilever = 48};
constexpr EndShape bottomCantilever{.bearing = Chord::bottom, .cantilever = 36};
constexpr EndShape twoPins{.bearing = Chord::bottom, .cantilever = 36, .doublePins = true};

// clang-format off
const Named<TrussShape> profiles[] = {
    {"Parallel",       {}},
    {"Sloped",         {.slope = 1}},
    {"Tapered",        {.profile = tapered, .right = {.depth = 24}}},
    {"Pitched",        {.profile = pitched, .ridgeDepth = 28}},
    {"Radius pitched", {.profile = radiusPitched, .ridgeDepth = 16.5}},
    {"Scissors",       {.profile = scissors, .slope = 1.5, .ridgeDepth = 24}},
};

// The left end comes first, in the names as in the pairs.
const Named<ByEnd<EndShape>> bearings[] = {
    {"top and top",                   {top, top}},
    {"top and bottom",                {top, bottom}},
    {"bottom and top",                {bottom, top}},
    {"bottom and bottom",             {bottom, bottom}},
    {"top and vertical web",          {top, verticalWeb}},
    {"vertical web and bottom",       {verticalWeb, bottom}},
    {"two vertical webs",             {verticalWeb, verticalWeb}},
    {"top cantilevers",               {topCantilever, topCantilever}},
    {"vertical web and cantilever",   {verticalWeb, bottomCantilever}},
    {"cantilever on two pins and top", {twoPins, top}},
};
// clang-format on

TrussShape onBearings(TrussShape shape, ByEnd<EndShape> ends) {
    // The depths belong to the profile and everything else about an end to the bearing. Without
    // these two lines the tapered truss would lose its right depth of 24 to the default of the
    // bearing. The ends are a copy, so the table stays as it is.
    ends[End::left].depth = shape.left.depth;
    ends[End::right].depth = shape.right.depth;
    shape.left = ends[End::left];
    shape.right = ends[End::right];
    return shape;
}

// Needs a truss that is already meshed. The layout is written into the list box of the form, and
// its rows are read back from there as text.
std::vector<std::string> panelLines(MeshedTruss& truss) {
    // Needed for the call but dropped afterwards; just the rows are kept.
    LayoutRecords layout;
    const LayoutDisplay display(truss.forms.gfrmDesign);
    listPanelLayout({truss.services, truss.units, truss.records.input, truss.records.chords, truss.properties,
                     truss.control, truss.options, truss.mesh, layout},
                    display, 1);
    std::vector<std::string> lines;
    for (int line = 0; line < display.lstPanels.ListCount(); ++line)
        lines.push_back(display.lstPanels.List(line));
    return lines;
}

void draw(MeshedTruss& truss, const std::string& title, const platform::Path& folder) {
    constexpr double margin = 240;  // twips
    // The title is also the file name, as in "Tapered, top and top.png", so two equal titles would
    // overwrite each other.
    const auto picture = platform::imageCanvas(folder / (title + ".png"), {14400, 5400});
    DrawTrussGeometry(*picture, truss.model, truss.records.input);

    // Set once, because printLine() moves down by itself. The left margin is set again for each
    // line.
    picture->at.y = margin;
    // Sends a line to the picture and to the terminal alike. There the panel lines are indented by
    // four spaces, so that each title stands out above its own.
    const auto write = [&](const std::string& line, bool bold) {
        picture->at.x = margin;
        picture->font.bold = bold;
        picture->printLine(line);
        std::cout << (bold ? "" : "    ") << line << '\n';
    };
    write(title, true);
    for (const std::string& line : panelLines(truss)) write(line, false);
    picture->finish();
}

}  // namespace

// Draws 6 profiles on 10 bearings, so a full run leaves 60 pictures.
int main(int argc, char** argv) {
    const platform::Path folder = argc > 1 ? argv[1] : "Trusses";
    try {
        const auto host = platform::terminalHost(argc, argv);
        std::filesystem::create_directories(folder);
        // One truss is used for all the combinations; beginRun() gives it the next shape.
        MeshedTruss truss(Fixture::trussA);
        for (const auto& profile : profiles) {
            for (const auto& ends : bearings) {
                const std::string title = profile.name + ", " + ends.name;
                truss.beginRun(onBearings(profile.shape, ends.shape));
                // beginRun() must come before the mesh, and the mesh before draw(), which reads
                // the model. A combination without a layout ends the whole run: the pictures drawn
                // so far stay, and the message names the one that failed.
                if (!truss.meshFewestPanels())
                    throw std::runtime_error(title + " has no layout of main panels.");
                draw(truss, title, folder);
            }
        }
        std::cout << "The pictures are in " << folder.string() << ".\n";
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
