/*
 * Puts a panel layout into words and colours for two forms. `listPanelLayout` rebuilds the plain
 * groups and then fills the design form from them, so its count and its lines describe the mesh as
 * it stands. `ReportPanelLayout` needs no groups: it reads the mesh, the bearings and the input,
 * and writes three status texts, colouring the second and third. Both take their captions from the
 * text database.
 */
#include "LayoutTexts.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "PanelGroups.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

// The lowest byte is the red one and the next is green, so 0x00FFFF is red and green together.
constexpr std::int32_t red = 0x0000FF, yellow = 0x00FFFF;

// The panels of a chord in a line, as "Top panels: 2@ 20.5 10@ 24".
std::string panelLine(const LayoutContext& context, Chord chord) {
    std::string line = context.services.texts.caption(chord == Chord::top ? textTopPanels : textBottomPanels);
    // `innerPanels` has taken off the end pieces, so the quantities count panels between pins.
    for (const PanelGroup& group : innerPanels(context.layout.groups.Plain[chord])) {
        line +=
            " " + std::to_string(group.Quantity) + "@ " + context.units.FormatLength(group.Length, false, 4);
    }
    return line;
}

// From 90 percent on, the text names no figure. Below that the percentage is rounded to a whole
// number: 66.7 gives 67.
std::string pairingText(const TextDatabase& texts, double percent) {
    constexpr double nearlyAll = 90;
    if (percent >= nearlyAll) return texts.caption(textAllWebsPaired);
    return platform::replaceAll(texts.caption(textSomeWebsPaired), "<Web Pairing Percentage>",
                                platform::format(percent, "##0"));
}

}  // namespace

void listPanelLayout(const LayoutContext& context, const LayoutDisplay& display, int layoutNumber) {
    // Must come first, for the count and both lines below read the plain groups.
    BuildPanelGroups(context);
    display.txtPreviousLayoutNbr.Text(std::to_string(layoutNumber));
    // The two members taken off are the end pieces beyond the first and last pin: 14 top members
    // show as 12 panels.
    display.txtPreviousNbrTopPanels.Text(std::to_string(context.mesh.model.TopChordMemberCount - 2));

    const int lengths = CountDistinctPanelLengths(context.layout.groups, context.chords);
    display.lstPanels.Clear();
    display.lstPanels.AddItem(context.services.texts.caption(textDistinctLengths) + " " +
                              std::to_string(lengths));
    for (Chord chord : bothChords) display.lstPanels.AddItem(panelLine(context, chord));
}

int CountDistinctPanelLengths(const PanelGroupTables& groups, const ChordGeometry& chords) {
    // The left end's cosine relates the chords throughout. With a cosine of 0.96, a bottom panel
    // of 24 matches a top panel of 25 already known, and adds nothing to the count.
    const double cosine = chords.ChordSlopeDifferenceCos[End::left];
    std::vector<double> distinct;
    for (Chord chord : bothChords) {
        for (const PanelGroup& group : innerPanels(groups.Plain[chord])) {
            const auto matches = [&](double known) {
                return isSameLength(group.Length, known) || isSameLength(group.Length, known / cosine) ||
                       isSameLength(group.Length, known * cosine);
            };
            if (std::ranges::none_of(distinct, matches)) distinct.push_back(group.Length);
        }
    }
    return static_cast<int>(distinct.size());
}

double WebPairingPercentage(const TrussModel& model) {
    constexpr double sameWebLength = 0.01;
    const int webs = model.WebMemberCount;
    // The bound keeps the last web from being compared with whatever member follows the webs.
    const auto areAlike = [&](int web, int other) {
        return other <= webs &&
               std::abs(model.MemberLength[web] - model.MemberLength[other]) <= sameWebLength;
    };
    int pairs = 0;
    // A web found to be paired uses up its neighbour too, hence the second step. Lengths 30, 40,
    // 40, 52, 52.005, 61 give a pair at web 2 and one at web 4: 4 of 6 webs, or 66.7 percent.
    for (int web = 2; web <= webs; ++web) {
        if (areAlike(web, web - 1) || areAlike(web, web + 1)) {
            ++pairs;
            ++web;
        }
    }
    // A model without webs has no pairs either, so this case also avoids dividing by zero.
    return pairs == 0 ? 0 : 100.0 * 2 * pairs / webs;
}

void ReportPanelLayout(const LayoutContext& context, quenmar::cfrmPanels& form) {
    constexpr double doubtfulMiss = 0.02, wrongMiss = 0.25;  // inches
    constexpr double poorPairing = 75;                       // percent
    const TextDatabase& texts = context.services.texts;
    const BearingState& bearings = context.mesh.bearings;
    auto& status = form.txtStatusBarPanel;

    const double span = LayoutDesignSpan(context.mesh.model, context.input, bearings);
    const double betweenPins = span - bearings.BearingOffset[End::left] - bearings.BearingOffset[End::right];
    status[0].Text(texts.caption(textSpanBetweenPins) + context.units.lengthText(betweenPins));

    // Positive when the mesh came out longer than the clear span; the text keeps the sign, the
    // colour ignores it.
    const double miss = span - context.input.ClearSpan;
    status[1].Text(texts.caption(textSpanDifference) + context.units.lengthText(miss));
    // A miss of 0.3 is red, 0.1 yellow and 0.01 keeps the form's own colour. Exactly 0.25 is still
    // yellow.
    status[1].BackColor = std::abs(miss) > wrongMiss       ? red
                          : std::abs(miss) >= doubtfulMiss ? yellow
                                                           : form.BackColor;

    const double pairing = WebPairingPercentage(context.mesh.model);
    status[2].Text(pairingText(texts, pairing));
    status[2].BackColor = pairing < poorPairing ? yellow : form.BackColor;
}

}  // namespace trelvapi
