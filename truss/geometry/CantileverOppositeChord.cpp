// The panels of a cantilever's other chord, whose pins must alternate with those of the chord that bears.
#include <algorithm>
#include <cmath>

#include "Angles.h"
#include "CantileverChord.h"
#include "TextNumbers.h"

namespace trelvapi {

namespace {

constexpr double leanOfVerticalWeb = 0.1;  // degrees
constexpr int mostMerges = 2;

// Inches
constexpr double nearMainPanel = 3;         // an inner panel so near a main panel becomes one
constexpr double nearOwnPanel = 0.25;       // the same for the bearing chord's own length
constexpr double webClearance = 1;          // of the inner panel, beyond the steepest web
constexpr double spareOfInnerPanel = 0.25;  // goes to the end piece
constexpr double spareWithoutPanels = 0.5;
constexpr double shortestComputedPanel = 10;
constexpr double shortestSinglePanel = 12;  // a shorter one goes to the end piece

// The tangent of the steepest web that may run outward from the bearing.
double webTangent(const CantileverChord& chord) {
    if (chordOf(chord.segment) == Chord::top) return std::tan(radiansOf(leanOfVerticalWeb));
    const bool single = chord.end == End::right && !chord.context.input.RightEnd.DoublePinFlag;
    const WebSlot slot = single ? innerSlot(chord.end) : outerSlot(chord.end);
    return std::tan(radiansOf(chord.context.mesh.bearings.StarterWebAngleLimit[slot]));
}

class OppositeChordLayout {
public:
    OppositeChordLayout(const CantileverChord& chord, const CantileverChord& bearingChord,
                        const CandidateLengths& candidates)
        : chord(chord),
          context(chord.context),
          candidates(candidates),
          run(chord.run),
          bearing(bearingChord.run),
          isBottomChord(chordOf(chord.segment) == Chord::bottom),
          spanPanel(context.mesh.model.MainPanelLength),
          toBearing(context.mesh.model.ChordEndOffset[chord.segment] / chord.cos),
          toOuterPin(toBearing + chord.pinAllowance),
          toChordEnd(toBearing + chord.extension / chord.cos),
          tangent(webTangent(chord)),
          webRun(tangent * (chord.depth - (0.5 / bearingChord.cos + 0.5 / chord.cos) *
                                              context.properties.Series.ChordDepth)),
          projection(chord.cos - tangent * chord.sin),
          toSteepestWeb(toOuterPin + webRun / projection) {}

    bool layOut() {
        if (context.input[chord.end].CantileverVerticalWebs[numberOf(chordOf(chord.segment))]) {
            return layOutToVerticalWeb();
        }
        if (!placeInnerPanel()) return false;
        const int panels = bearing.panels() - 1;
        return tryMainPanels(panels) || tryMainPanels(panels + 1) || trade(std::max(panels, 1)) ||
               (panels > 0 && trade(panels + 1)) ||
               chord.ReportCantileverFailure(textNoCantileverLayout[chord.segment]);
    }

private:
    // The last pin must stand over that of the bearing chord. Where it cannot, that chord gets a panel more.
    bool layOutToVerticalWeb() {
        for (int merges = 0;; ++merges) {
            const double endPiece =
                chord.extension / chord.cos - bearing.CantileverMainPanels * chord.mainPanel -
                bearing.CantileverPanelCount * bearing.CantileverPanelLength - chord.pinAllowance;
            if (endPiece < chord.shortestEndPiece) break;
            shortestEndPiece = longestEndPiece = endPiece;

            run.CantileverInnerPanelLength = toSteepestWeb;
            if (toSteepestWeb > chord.longestInnerPanel) {
                context.control.DesignStopFlag = true;
                return chord.ReportCantileverFailure(
                    "Can't find a panel layout in cantilever due to minimum panel length requirment opposite "
                    "bearing pin(s) - [Left|Right] Support.");
            }
            if (tryMainPanels(bearing.panels() - 1) || trade(bearing.panels() - 1)) return true;
            if (merges == mostMerges) break;
            MergeMainPanels();
        }
        return chord.ReportCantileverFailure(textNoVerticalWebInCantilever[chord.segment]);
    }

    void MergeMainPanels() {
        const int panels = bearing.panels() + 1;
        bearing.CantileverPanelLength += bearing.CantileverMainPanels * spanPanel / panels;
        bearing.CantileverPanelCount = panels;
        bearing.CantileverMainPanels = 0;
    }

    bool placeInnerPanel() {
        double& inner = run.CantileverInnerPanelLength;
        inner = InnerPanelLength();
        if (bearing.panels() == 0) {
            if (isBottomChord) {
                context.control.DesignStopFlag = true;
                return fail();
            }
            inner = std::min(inner, toChordEnd - chord.shortestEndPiece - spareWithoutPanels);
        }
        if (isBottomChord && inner < toSteepestWeb) {
            if (toSteepestWeb > chord.longestInnerPanel) return fail();
            inner = std::max(toSteepestWeb, chord.mainPanel);
        }
        return true;
    }

    // The inner panel runs about to the middle of the bearing chord's first panel; where it can, it has a
    // length that the truss has.
    double InnerPanelLength() const {
        const double start = isBottomChord ? toOuterPin : toBearing;
        double inner = std::min(start + innerPanelBeyond(start), chord.longestInnerPanel);
        if (std::abs(inner - spanPanel) < nearMainPanel) inner = chord.mainPanel;
        inner = isBottomChord || inner <= chord.mainPanel
                    ? std::max(inner, toOuterPin + webRun + webClearance)
                    : chord.mainPanel;
        inner = std::max(inner, context.properties.PanelSizes.MinimumMainPanelSize);

        const double room = chord.extension / projection + toBearing - chord.shortestEndPiece;
        if (inner > room) inner = room - spareOfInnerPanel;
        const bool nearOwn = std::abs(bearing.CantileverPanelLength - inner) < nearOwnPanel;
        return nearOwn ? bearing.CantileverPanelLength / projection : inner;
    }

    double innerPanelBeyond(double start) const {
        if (bearing.CantileverMainPanels != 0) return chord.mainPanel / 2;
        if (std::abs(start - chord.mainPanel / 2) < nearMainPanel) return chord.mainPanel - start;
        if (bearing.CantileverPanelCount >= 1) return bearing.CantileverPanelLength / 2;
        return std::min(start, chord.extension / projection - context.mesh.bearings.BearingOffset[chord.end] -
                                   chord.shortestEndPiece);
    }

    // The length for the panels of the chord's own length and its end piece.
    double beyondMainPanels() const {
        return toChordEnd - run.CantileverInnerPanelLength - run.CantileverMainPanels * spanPanel;
    }

    bool fitsWith(double panel) {
        run.CantileverPanelLength = panel;
        const double endPiece = beyondMainPanels() - run.CantileverPanelCount * panel;
        return endPiece >= shortestEndPiece && endPiece <= longestEndPiece;
    }

    bool tryMainPanels(int panels) {
        run.CantileverMainPanels = panels;
        run.CantileverPanelCount = 0;
        return panels >= 0 && (panels == 0 || chord.mainPanel <= chord.longestPanel) && fitsWith(0);
    }

    // Gives one of the panels after the other a length of its own, until one is found.
    bool trade(int panels) {
        for (int own = 1; own <= panels; ++own) {
            run.CantileverMainPanels = panels - own;
            run.CantileverPanelCount = own;
            if (std::ranges::any_of(candidates, [&](double panel) { return fitsWith(panel); })) return true;
            if (bearing.CantileverOwnLength && fitsWith(bearing.CantileverPanelLength)) return true;
            if (tryComputedLength()) return true;
        }
        return false;
    }

    bool tryComputedLength() {
        const auto lengthFor = [&](double endPiece) {
            return (beyondMainPanels() - endPiece) / run.CantileverPanelCount;
        };
        double panel = lengthFor(shortestEndPiece);
        if (panel < shortestComputedPanel || panel > chord.longestPanel) panel = lengthFor(longestEndPiece);
        if (panel <= 0 || panel < context.mesh.ends.MinimumEndPanelLength[End::left] ||
            panel > chord.longestPanel) {
            return false;
        }
        run.CantileverPanelLength = panel;
        run.CantileverOwnLength = true;
        if (run.CantileverPanelCount == 1 && panel < shortestSinglePanel) {
            run.CantileverPanelCount = 0;
            run.CantileverPanelLength = 0;
            bearing.CantileverOwnLength = false;
        }
        return true;
    }

    bool fail() {
        run.CantileverLayoutFailed = true;
        return false;
    }

    const CantileverChord& chord;
    const MeshContext& context;
    const CandidateLengths& candidates;
    CantileverRun& run;
    CantileverRun& bearing;
    const bool isBottomChord;
    const double spanPanel;  // the main panel, not projected

    // These distances count outward from the chord's first pin in the span: to the inner bearing pin, the
    // outer one, its own end.
    const double toBearing, toOuterPin, toChordEnd;

    // The steepest web from the outer bearing pin
    const double tangent;
    const double webRun;      // on a level chord
    const double projection;  // such a run over the length that it takes of this chord
    const double toSteepestWeb;

    double shortestEndPiece = chord.shortestEndPiece;
    double longestEndPiece = chord.longestEndPiece;
};

}  // namespace

bool LayoutOppositeChordCantilever(const CantileverChord& chord, const CantileverChord& bearing,
                                   const CandidateLengths& candidates) {
    return OppositeChordLayout(chord, bearing, candidates).layOut();
}

}  // namespace trelvapi
