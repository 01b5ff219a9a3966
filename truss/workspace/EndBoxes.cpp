/*
 * Decides from an end's support which cutoff boxes it has, and fills or clears them to match.
 * ShowEndControls works this out from the truss alone, and the two functions that write cutoffs
 * both start from its answer, so the input must already hold the new support when they are called.
 * Lengths are kept here in inches and turned into the user's units as they are written.
 */
#include "EndBoxes.h"

#include "truss/input/GeneralForm.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {
namespace {

// Inches
struct Cutoffs {
    double top, bottom;
    double minimum = 0, topMaximum = 0, bottomMaximum = 0;
};
// In the order of the fields: top, bottom, minimum, topMaximum, bottomMaximum. The two below leave
// the last three at 0.
constexpr Cutoffs ofCantilever{48, 48, 5, 18, 20};
constexpr Cutoffs onTopChord{-0.25, -0.75}, onBottomChord{-0.25, -0.25};

constexpr int limitDecimals = 1;

}  // namespace

// A cantilever never counts as hanging, even where the truss bears on its top chord. An end that
// hangs from a flush clip keeps firstWeb but loses topCutoff and bottomMinimum.
EndControls ShowEndControls(const TrussInput& input, End end) {
    const bool cantilevered = input[end].EndIsCantilevered();
    const bool hangs = bearsOnTopChord(input.BearingLocation, end) && !cantilevered;
    const bool flush = bIsClipEndConfiguration(input, end);
    return {.topCutoff = !flush,
            .cutoffLimits = cantilevered,
            .bottomMinimum = hangs && !flush,
            .firstWeb = hangs};
}

void SetEndCutoffDefaults(const Units& units, const TrussInput& input, End end, quenmar::cfrmGeneral& form) {
    const int index = numberOf(end);
    const EndControls shown = ShowEndControls(input, end);
    // Neither flag depends on the clip, so a top cutoff is written for a flush clip as well;
    // blanking it is left to fitCutoffsToClip.
    const Cutoffs& cutoffs = shown.cutoffLimits ? ofCantilever : shown.firstWeb ? onTopChord : onBottomChord;
    const auto limit = [&](double inches) { return units.FormatLength(inches, false, limitDecimals); };

    form.txtTopChordCutoff[index].Text(units.lengthText(cutoffs.top));
    form.txtBottomChordCutoff[index].Text(units.lengthText(cutoffs.bottom));
    form.txtTopChordCutoffMin[index].Text(limit(cutoffs.minimum));
    form.txtTopChordCutoffMax[index].Text(limit(cutoffs.topMaximum));
    form.txtBottomChordCutoffMin[index].Text(limit(cutoffs.minimum));
    form.txtBottomChordCutoffMax[index].Text(limit(cutoffs.bottomMaximum));
    form.chkBottomMin[index].Clear();
    form.txtFirstWeb[index].Text("Any");
}

void fitCutoffsToClip(const Units& units, const TrussInput& input, End end, ClipStyle before,
                      quenmar::cfrmGeneral& form) {
    const int index = numberOf(end);
    const EndControls shown = ShowEndControls(input, end);
    quenmar::cListBox& cutoff = form.txtTopChordCutoff[index];
    if (!shown.topCutoff) {
        cutoff.Text("");
    } else if (before == ClipStyle::flush && units.readLength(cutoff.Text()).value == 0) {
        // -0.25 is the top cutoff for either chord, so the bearing need not be asked for here.
        cutoff.Text(units.lengthText(onTopChord.top));
    }
    // Keeps no tick behind in a box that the end no longer has.
    if (!shown.bottomMinimum) form.chkBottomMin[index].Clear();
}

void forgetSupport(End end, TrussInput& input, quenmar::cfrmGeneral& form) {
    // Must be read before the reset, which works on the same input.
    const bool cantilevered = input[end].EndIsCantilevered();
    ResetSupportConfiguration(end, input, form);
    if (cantilevered) input[end].EndConfiguration = SupportGroup::cantilever;
}

std::vector<std::string> offeredLengths(const Units& units, platform::Text table) {
    // A list of its own, on no form, used to turn the table's rows into entries that can be read
    // back as text.
    quenmar::cListBox list;
    FillListFromTable(units.services, list, noItem, table);
    KeepListField(units.services, list, units.ListUnitSystem);
    std::vector<std::string> lengths;
    for (int place = 0; place < list.ListCount(); ++place) lengths.push_back(list.List(place));
    return lengths;
}

}  // namespace trelvapi
