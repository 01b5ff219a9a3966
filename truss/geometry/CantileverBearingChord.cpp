// The panels of the chord that carries a cantilever's bearing: main panels if they fit, else as many of them
// as can stay beside panels of another length. Those are shorter than the main panels or, where they would be
// too short, longer and one fewer.
#include <algorithm>
#include <cmath>

#include "CantileverChord.h"
#include "TextNumbers.h"

namespace trelvapi {

namespace {

// Inches
constexpr double fitTolerance = 0.0001;
constexpr double spareOfShortPanel = 0.5;  // goes to the end piece
constexpr double leastStep = 0.0625;

constexpr int stepsOverRange = 5;
constexpr int mostSteps = 128;

class BearingChordLayout {
public:
    explicit BearingChordLayout(const CantileverChord& chord)
        : chord(chord),
          run(chord.run),
          length(chord.extension / chord.cos - chord.pinAllowance),
          room(length - chord.shortestEndPiece),
          shortestPanel(chord.context.mesh.ends.MinimumEndPanelLength[chord.end]) {}

    bool layOut(const CandidateLengths& candidates) {
        const int wholeMainPanels = static_cast<int>(room / chord.mainPanel);
        if (mainPanelsFit && !run.CantileverSkipMainLayout && TryMainLengthLayout(wholeMainPanels))
            return true;

        if (room < shortestPanel) {
            const bool needsPanel = chord.context.input[chord.end].DoublePinFlag;
            run.CantileverLacksRoom = needsPanel && room < shortestOfTemplates();
            return !needsPanel;
        }
        if (isEndPieceOnly()) return true;

        run.CantileverOwnLength = room < chord.mainPanel;
        if (run.CantileverOwnLength && tryOneShortPanel()) return true;

        const int panels = mainPanelsFit ? wholeMainPanels + 1 : fewestPanels();
        return tradeAnyLength(panels, candidates) || tradeAnyLength(panels - 1, candidates);
    }

private:
    bool TryMainLengthLayout(int panels) {
        if (panels <= 0 || length - panels * chord.mainPanel > chord.longestEndPiece) return false;
        run.CantileverMainPanels = panels;
        return true;
    }

    // Where the longest end panels are shorter than the shortest, the search lowers the latter inch by inch.
    double shortestOfTemplates() const {
        constexpr double step = 1;
        const PanelSizeLimits& sizes = chord.context.properties.PanelSizes;
        return std::min({sizes.MinimumSpecialPanelSize, sizes.MinimumMainPanelSize,
                         chord.context.mesh.ends.EndPanelLengthLimit[chord.end]}) -
               step;
    }

    bool isEndPieceOnly() const {
        return chordOf(chord.segment) == Chord::bottom && chord.extension < chord.longestPanel &&
               length < chord.longestEndPiece;
    }

    bool tryOneShortPanel() {
        const double panel = room - spareOfShortPanel;
        if (panel < shortestPanel || panel > chord.longestPanel) return false;
        run.CantileverPanelCount = 1;
        run.CantileverPanelLength = panel;
        return true;
    }

    int fewestPanels() const { return static_cast<int>(std::ceil(room / chord.longestPanel)); }

    bool tradeAnyLength(int panels, const CandidateLengths& candidates) {
        return trade(panels, [&] { return TryCandidateLengths(candidates); }) ||
               trade(panels, [&] { return TryCandidateLengths(BuildStepCandidates()); });
    }

    // Gives one of the panels after the other a length of its own, until `fits` finds one.
    template <class Fits>
    bool trade(int panels, Fits fits) {
        for (int own = mainPanelsFit ? 1 : panels; own <= panels; ++own) {
            run.CantileverMainPanels = panels - own;
            run.CantileverPanelCount = own;
            if (fits()) return true;
        }
        return false;
    }

    double beyondMainPanels() const { return length - run.CantileverMainPanels * chord.mainPanel; }

    bool TryCandidateLengths(const CandidateLengths& lengths) {
        const auto found = std::ranges::find_if(lengths, [&](double panel) {
            const double endPiece = beyondMainPanels() - run.CantileverPanelCount * panel;
            return panel >= shortestPanel && panel <= chord.longestPanel &&
                   endPiece >= chord.shortestEndPiece - fitTolerance &&
                   endPiece <= chord.longestEndPiece + fitTolerance;
        });
        if (found != lengths.end()) run.CantileverPanelLength = *found;
        return found != lengths.end();
    }

    double PanelLengthForEnd(double endPiece) const {
        return (beyondMainPanels() - endPiece) / run.CantileverPanelCount;
    }

    // The lengths to try, from the longest panel that leaves an end piece down to the shortest.
    CandidateLengths BuildStepCandidates() const {
        const auto [low, high] = std::minmax(shortestPanel, chord.longestPanel);
        const double longest = std::min(PanelLengthForEnd(chord.shortestEndPiece), high);
        const double shortest = std::max(PanelLengthForEnd(chord.longestEndPiece), low);
        const double step = std::max(std::abs(longest - shortest) / stepsOverRange, leastStep);
        CandidateLengths lengths{longest};
        for (int steps = 2; steps <= mostSteps && lengths.back() > shortest; ++steps) {
            lengths.push_back(longest - steps * step);
        }
        return lengths;
    }

    const CantileverChord& chord;
    CantileverRun& run;
    const double length;  // from the outer bearing pin to the chord's end
    const double room;    // for panels
    const double shortestPanel;
    const bool mainPanelsFit = chord.mainPanel <= chord.longestPanel;
};

}  // namespace

bool LayoutBearingChordCantilever(const CantileverChord& chord, const CandidateLengths& candidates) {
    return BearingChordLayout(chord).layOut(candidates) ||
           chord.ReportCantileverFailure(textNoCantileverLayout[chord.segment]);
}

}  // namespace trelvapi
