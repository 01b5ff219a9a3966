/*
 * Fills the header of the main form from the records of a truss, and adjusts the records where the
 * header cannot show them as they are. LoadHeaderLists runs the whole fill: it settles the
 * matching, or prepares a redesign, and then shows slopes, lists, spacing and camber.
 * SetSlopeHeader decides which slope controls are visible, writes their texts and reads them back
 * through HeaderBoxes. FillMatchingMemberList takes its candidates from the job database and may
 * switch the matching off.
 */
#include "HeaderLists.h"

#include <cmath>

#include "HeaderBoxes.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/Titles.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;
using quenmar::cMDI;

namespace {

constexpr int imageWithoutCeiling = 27, imageWithCeiling = 28;

struct SlopeMenuEntry {
    SlopeMeasure measure;
    TextId text;
    const char* suffix;  // of the button's caption while it is chosen
};
// The order is that of the button's menu items, since showSlopeMenu pairs them by position. A new
// or moved entry needs the same change in the menu.
constexpr SlopeMenuEntry slopeMenu[] = {
    {SlopeMeasure::slopes, textSlopeAsRiseOverRun, "-R/R"},
    {SlopeMeasure::endHeights, textSlopeAsElevations, "-Elev"},
    {SlopeMeasure::rise, textSlopeAsRise, "-Rise"},
};

void showSlopeMenu(const TextDatabase& texts, const TrussInput& input, quenmar::cButton& button) {
    const bool parallel = input.Profile == TrussProfile::parallel;
    // Only a parallel profile has a choice of measure. For the others the slopes entry alone is
    // visible, and it is the one marked, whatever SlopeMeasured holds.
    const SlopeMeasure chosen = parallel ? input.SlopeMeasured : SlopeMeasure::slopes;
    int position = 0;
    for (const SlopeMenuEntry& entry : slopeMenu) {
        // Menu items are counted from 1, hence the increment before use.
        quenmar::cListBox& menu = button.ButtonMenus(++position);
        menu.Visible = parallel || entry.measure == SlopeMeasure::slopes;
        menu.Text((entry.measure == chosen ? "X- " : "") + texts.caption(entry.text));
        if (entry.measure == chosen) button.Caption = texts.caption(textSlopeButton) + entry.suffix;
    }
}

void showSlopeControls(Services& services, TrussInput& input, cMDI& gMDI) {
    // An unknown profile is reported, and the slope controls then stay as they were.
    if (input.Profile < TrussProfile::parallel || input.Profile > TrussProfile::scissors) {
        services.messages.ReportMessage(services.texts.sGetmessage(textUnknownProfile) + " " +
                                        plain(numberOf(input.Profile)) +
                                        services.texts.caption(textAfterUnknownProfile));
        return;
    }
    showSlopeMenu(services.texts, input, gMDI.tbrMenu.Buttons[slopeButton]);

    const bool parallel = input.Profile == TrussProfile::parallel;
    const bool byHeights = input.SlopeMeasured == SlopeMeasure::endHeights;
    quenmar::cListBox& right = gMDI.txtRightBottomChordSlope;
    gMDI.cmdSlopeDirection.Visible = parallel && !byHeights;
    // A parallel truss needs the second box for two end heights or two slopes, and any other
    // profile only if it is scissors. A parallel one measured by rise with a given slope shows one
    // box and the direction button.
    right.Visible = parallel ? byHeights || input.SlopeDirection == SlopeSource::fromTwoSlopes
                             : input.Profile == TrussProfile::scissors;
    // The hidden right value of a parallel truss is set to 0, so that an earlier entry does not
    // live on unseen.
    if (parallel && !right.Visible) input.BottomChordSlopeInput[End::right] = 0;
}

std::string slopeBoxText(const Units& units, const TrussInput& input, End end) {
    const double value = input.BottomChordSlopeInput[end];
    // The inverse of ReadChordSlope: a stored 0.25 is a tangent, and atan makes it the angle of
    // about 14.04 degrees that slopeText expects.
    if (input.SlopeMeasured == SlopeMeasure::slopes) return units.slopeText(std::atan(value));
    return units.lengthText(value, input.SlopeMeasured == SlopeMeasure::endHeights);
}

void showMatching(Services& services, const JobFile& job, JobRecords& records, cMDI& gMDI) {
    TrussInput& input = records.input;
    FillListFromTable(services, gMDI.cboMatching, numberOf(input.Matching), "MatchingForCBO");
    // Comes before the index of cboMatching is read below, because it sets the matching back to
    // independent when there is nothing to match.
    FillMatchingMemberList(job, records.identity, input, gMDI);
    // A mode below independent is replaced by that of the first entry, in the list and in the
    // record alike.
    if (input.Matching < MatchingMode::independent) {
        gMDI.cboMatching.ListIndex(0);
        input.Matching = MatchingMode{ListItemData(gMDI.cboMatching)};
    }
    // Any entry but the first means matching. Then the other truss can be chosen and the camber
    // cannot; otherwise it is the reverse.
    const bool matches = gMDI.cboMatching.ListIndex() > 0;
    gMDI.cboMainTypes.Enabled = matches;
    gMDI.cboCamber.Enabled = !matches;
}

// Reads the mode from the first entry of cboMatching, which must come from an earlier fill, as
// showMatching is not run for a redesign. It has to precede showCamber, which displays the camber
// set here.
void prepareRedesign(double camber, TrussInput& input, cMDI& gMDI) {
    if (gMDI.cboMainTypes.ListCount() > 0) gMDI.cboMainTypes.ListIndex(0);
    gMDI.cboMatching.ListIndex(0);
    input.Matching = MatchingMode{ListItemData(gMDI.cboMatching)};
    input.Camber = CamberMode::amount;
    input.CamberAmount = camber;
}

void showSpacing(const Units& units, double spacing, quenmar::cListBox& box) {
    FillListFromTable(units.services, box, noItem, "SpacingsForCBO");
    KeepListField(units.services, box, units.ListUnitSystem);
    // A spacing of 0 counts as not entered, so no text is written for it.
    if (spacing > 0) box.Text(units.lengthText(spacing));
}

void showCamber(const Units& units, TrussInput& input, quenmar::cListBox& box) {
    FillListFromTable(units.services, box, numberOf(input.Camber), "CambersForCBO");
    if (input.Camber == CamberMode::amount) {
        box.Text(units.lengthText(input.CamberAmount));
    } else if (input.Camber == CamberMode::percent) {
        box.Text(format(input.CamberAmount, "#0") + "%");
    } else {
        // The remaining modes have no amount, and an old one must not stay behind them in the
        // record.
        input.CamberAmount = 0;
    }
}

}  // namespace

void LoadHeaderLists(const Units& units, const JobFile& job, JobRecords& records, cMDI& gMDI,
                     std::optional<double> redesignCamber) {
    Services& services = units.services;
    const ControlEventsOff filling(services.flags);
    TrussInput& input = records.input;

    gMDI.txtQuantity.Text(plain(input.Quantity));
    gMDI.tbrMenu.Buttons[symmetryButton].Value = input.SymmetricalLayouts;
    gMDI.tbrMenu.Buttons[ceilingButton].Value = IsDirectCeiling(input, records.parameters);
    SetCeilingButtonImage(input, records.parameters, gMDI);
    if (redesignCamber) {
        prepareRedesign(*redesignCamber, input, gMDI);
    } else {
        showMatching(services, job, records, gMDI);
    }
    FillListFromTable(services, gMDI.cboConfiguration, numberOf(input.BearingLocation),
                      "SupportsConf_ForCBO");
    SetSlopeHeader(units, input, gMDI);
    FillListFromTable(services, gMDI.cboProfile, numberOf(input.Profile), "ProfilesForCBO");
    FillListFromTable(services, gMDI.cboSeries, input.Series, "SeriesForCBO");
    showSpacing(units, input.ApplicationOCSpacing, gMDI.cboSpacing);
    showCamber(units, input, gMDI.cboCamber);
    gMDI.Caption = MemberTitleText(records.identity);
    // Cleared last, so that the flag still stands while the controls are being filled.
    services.flags.LoadingFromJob = false;
}

void SetSlopeHeader(const Units& units, TrussInput& input, cMDI& gMDI) {
    input.SlopeToBeFound = input.SlopeDirection == SlopeSource::leftToDesign;
    const bool twoSlopes = input.SlopeDirection == SlopeSource::fromTwoSlopes;
    gMDI.cmdSlopeDirection.Caption = input.SlopeToBeFound ? "P" : twoSlopes ? "<" : "=";
    // Must come before the texts are written and read: it sets the hidden right slope to 0, and
    // readSlopeBoxes goes by the visibility set here.
    showSlopeControls(units.services, input, gMDI);
    SetSlopeCaptions(units.services.texts, input, gMDI);
    gMDI.txtLeftBottomChordSlope.Text(slopeBoxText(units, input, End::left));
    gMDI.txtRightBottomChordSlope.Text(slopeBoxText(units, input, End::right));
    // The texts carry fewer digits than the record may hold. Reading them back now means that a
    // later reading of untouched boxes does not shift the slopes.
    readSlopeBoxes(units, gMDI, input);
}

void FillMatchingMemberList(const JobFile& job, const JobIdentity& identity, TrussInput& input, cMDI& gMDI) {
    const QueryParameters keys = {
        {"sProjectNumber", identity.ProjectNumber},
        {"sReleaseNumber", identity.ReleaseNumber},
        {"sAreaName", identity.AreaName},
        {"sMemberTypeID", identity.MemberTypeID},
    };
    quenmar::cListBox& list = gMDI.cboMainTypes;
    list.Clear();
    // Preselects the first item before there is one; this stands unless a mark below equals
    // MatchToTypeID.
    list.ListIndex(0);
    for (Rows rows = job.JobDB.read("qryTrussMemberIDsForMatching", keys); rows.any(); rows.next()) {
        const std::string mark = textOf(rows["MemberTypeID"]);
        // ListCount is the index that the next item will get, so the choice is made just before
        // the item is added: with two items present, index 2 is the third. Should equal marks
        // occur, the last one is chosen.
        if (sameText(mark, input.MatchToTypeID)) list.ListIndex(list.ListCount());
        list.AddItem(mark);
    }
    // A truss that is not designed any more must not be replaced by another without a word.
    const bool isNamed = !input.MatchToTypeID.empty() && input.MatchToTypeID != std::to_string(noValue);
    // If the matched truss was not found, the first item is still selected and its text differs.
    // With A and B listed and C matched, C is added as the third item and selected. An empty name,
    // or the text of noValue, names no truss and adds nothing.
    if (input.Matching > MatchingMode::independent && isNamed &&
        !sameText(list.Text(), input.MatchToTypeID)) {
        list.ListIndex(list.ListCount());
        list.AddItem(input.MatchToTypeID);
    }
    // The record follows the selection, so a truss that had no name to match takes that of the
    // first item.
    input.MatchToTypeID = trimmed(list.Text());
    // With nothing to match, both lists are disabled, and the mode returns to independent so that
    // it does not refer to a missing truss.
    list.Enabled = gMDI.cboMatching.Enabled = list.ListCount() > 0;
    if (list.Enabled) return;
    input.Matching = MatchingMode::independent;
    gMDI.cboMatching.ListIndex(0);
}

// Sets the picture alone; LoadHeaderLists sets the button's pressed state from the same question.
void SetCeilingButtonImage(const TrussInput& input, const DesignParameterInput& parameters, cMDI& gMDI) {
    gMDI.tbrMenu.Buttons[ceilingButton].Image =
        IsDirectCeiling(input, parameters) ? imageWithCeiling : imageWithoutCeiling;
}

}  // namespace trelvapi
