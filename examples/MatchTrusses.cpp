// Designs a floor truss, matches another one to it in every way, and draws each pair with a line through the
// pins that both have: MatchTrusses [picture.png [first span in feet [second span]]]. It works on a copy of
// the installed data.
#include <cmath>
#include <cstdio>
#include <iostream>

#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/qt/QtCanvas.h"
#include "platform/qt/QtHost.h"
#include "truss/records/ModelQuestions.h"
#include "truss/testing/MatchedTruss.h"

using namespace trelvapi;
using platform::Point;

namespace {

// Twips
constexpr double pictureWidth = 21000, pairHeight = 3600, margin = 500, trussPitch = 1450;
constexpr std::int32_t black = 0, blue = 0xD07000;
// joinCommonPins() multiplies this by the scale, because it compares places on the picture.
constexpr double samePlace = 0.002;  // inches

// One pair is drawn for each mode, from top to bottom in this order.
constexpr MatchingMode modes[] = {MatchingMode::leftEnd, MatchingMode::rightEnd, MatchingMode::centrePanels,
                                  MatchingMode::camber};

// A truss with the bearing pin of one end at a given place.
struct Placed {
    const TrussModel& model;
    End end;
    Point pin;
    double scale;

    Point at(int node) const {
        // The support node of the chosen end falls exactly on the pin, and other nodes are placed
        // relative to it. The height is subtracted because the picture counts downwards: at 50
        // twips to the inch, a node 24 in to the right and 18 in up lands 1200 to the right and
        // 900 higher.
        const int origin = innerSupportNode(model, end);
        return {pin.x + scale * (model.NodeX[node] - model.NodeX[origin]),
                pin.y - scale * (model.NodeY[node] - model.NodeY[origin])};
    }
};

void drawTruss(platform::Canvas& picture, const Placed& truss) {
    for (int member = 1; member <= truss.model.MemberCount; ++member) {
        // Members count from 1 with the webs first; those after the webs get the thicker pen.
        picture.pen = {black, member > truss.model.WebMemberCount ? 3 : 1};
        picture.line(truss.at(truss.model.MemberNodes[member].start),
                     truss.at(truss.model.MemberNodes[member].end));
    }
}

void joinCommonPins(platform::Canvas& picture, const Placed& upper, const Placed& lower) {
    picture.pen = {blue, 1, platform::PenStyle::dashed};
    // Leaves out the first two and the last two nodes: with 20 nodes, 3 to 18 are compared.
    for (int one = 3; one <= upper.model.NodeCount - 2; ++one) {
        for (int two = 3; two <= lower.model.NodeCount - 2; ++two) {
            // Only the horizontal place counts. Both trusses hang from pins with the same x and
            // share a scale, so equal places mean equal distances from the matched end.
            if (std::abs(upper.at(one).x - lower.at(two).x) < samePlace * upper.scale)
                picture.line(upper.at(one), lower.at(two));
        }
    }
}

void drawPair(platform::Canvas& picture, MatchedTruss& truss, double top, double scale) {
    const MatchingMode mode = truss.records.input.Matching;
    // A mode that matches no particular end is drawn from the left.
    const End end = matchedEnd(mode).value_or(End::left);
    // Matched at the right end, the trusses have their pins at the right margin and extend to the
    // left, so a difference in span shows at the other side.
    const double x = end == End::left ? margin : pictureWidth - margin;
    const Placed upper{truss.other.model, end, {x, top + margin}, scale};
    const Placed lower{truss.model, end, {x, top + margin + trussPitch}, scale};
    // The dashed lines come first, so that the trusses are drawn over them.
    joinCommonPins(picture, upper, lower);
    drawTruss(picture, upper);
    drawTruss(picture, lower);

    const auto camberOf = [](const JobRecords& job) {
        return platform::format(job.design.CamberComputed, "0.000") + " in";
    };
    const std::string caption = truss.services.texts.sGetTableText("MatchingForCBO", numberOf(mode)) +
                                ": camber " + camberOf(truss.other.records) + " and " +
                                camberOf(truss.records);
    // Replaces the pen that drawTruss() left behind.
    picture.pen = {};
    picture.at = {margin, top + margin / 4};
    picture.print(caption);
    std::printf("%s, %s\n", caption.c_str(), truss.passes() ? "passes" : "fails");
}

}  // namespace

int main(int argc, char** argv) {
    // Turns feet into inches, for the defaults too: 24 becomes 288.
    const auto span = [&](int place, double otherwise) {
        return 12 * (argc > place ? platform::strictNumber(argv[place]) : otherwise);
    };
    const platform::Path file = argc > 1 ? argv[1] : "matching.png";
    try {
        const auto host = platform::terminalHost(argc, argv);
        const EndShape end{.depth = 18};
        const TrussShape first{.left = end, .right = end, .span = span(2, 24)},
            second{.left = end, .right = end, .span = span(3, 26)};
        MatchedTruss truss;
        truss.load(Application::residentialFloor, 40);
        // Designed once and kept as the other truss, which each mode below is matched to. There is
        // nothing to match if it does not pass.
        if (!truss.designOther(first)) throw std::runtime_error("The first truss does not pass.");

        // Four modes at 3600 make the picture 14400 high.
        const auto picture = platform::imageCanvas(file, {pictureWidth, std::size(modes) * pairHeight});
        picture->font.size = 12;
        double top = 0;
        for (MatchingMode mode : modes) {
            if (const std::optional<RunStop> stop = truss.designMatched(mode, second))
                std::cout << stop->message;
            // A mode that does not finish prints its messages and leaves its strip of the picture
            // empty, and the loop goes on with the next one.
            if (truss.run.isFinished) {
                // The longer span sets the scale for both, so each fits between the margins: 26 ft
                // is 312 in, and 20000 / 312 gives about 64 twips to the inch.
                drawPair(*picture, truss, top,
                         (pictureWidth - 2 * margin) / std::max(first.span, second.span));
            } else {
                std::cout << truss.takeMessages() << truss.forms.gfrmDesign.txtComment.Text() << '\n';
            }
            // Moves on after a failed mode too, so each mode keeps its own strip.
            top += pairHeight;
        }
        picture->finish();
        std::cout << "\nPicture: " << file.string() << '\n'
                  << platform::readFile(platform::installedData() / "Vostrel/Selvara/Notice.txt");
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
