/*
 * Writes the stored inputs of a truss into the boxes, ticks and lists of the general form, with
 * Units turning inches and degrees into text. A full fill goes through FillGeneralDialog, which
 * shows the two ends first and then the ridge; showDepth and showRidgeLocation serve it and can
 * also refresh one box alone. ApplyRidgeConnectorState and ResetSupportConfiguration work in both
 * directions: they change the form and correct the record with it, so that the two keep telling
 * the same.
 */
#include "GeneralForm.h"

#include "platform/Numbers.h"
#include "truss/properties/SeriesLists.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using quenmar::cfrmGeneral;

namespace {

constexpr int lengthDecimals = 3, cutoffLimitDecimals = 1;

// MinimumFirstWeb holds an angle in degrees or a length in inches, and IsMinimumFirstWebAngle
// tells which. Only a length of 0 reads "Any"; an angle of 0 is still written as an angle.
std::string firstWebText(const Units& units, const TrussEndInput& end) {
    if (end.IsMinimumFirstWebAngle) {
        const std::string angle = platform::plain(end.MinimumFirstWeb);
        return units.ConvertSlope(angle, slopeDegrees, slopeDegrees).text;
    }
    return end.MinimumFirstWeb == 0 ? "Any" : units.FormatLength(end.MinimumFirstWeb, false, lengthDecimals);
}

void showSupport(const Units& units, const TrussEndInput& end, int index, cfrmGeneral& form) {
    Services& services = units.services;
    FillListFromTable(services, form.cboSupportReference[index], numberOf(end.OffsetLocationIndex),
                      "SupportOffsetsForCBO");
    FillListFromTable(services, form.cboSupportMaterial[index], end.SupportMaterialIndex,
                      "SupportTypesForCBO");
    // No item is chosen here, because the record keeps the width as a length and not as a key of
    // the table. Its text is written after both list steps, so that neither of them can replace
    // it.
    FillListFromTable(services, form.cboSupportWidth[index], noItem, "SupportWidthsForCBO");
    KeepListField(services, form.cboSupportWidth[index], units.ListUnitSystem);
    form.cboSupportWidth[index].Text(units.lengthText(end.SupportWidth));
}

void showEnd(const Units& units, const TrussEndInput& end, int index, cfrmGeneral& form) {
    // Takes the whole control array and picks the box of this end. Lengths get three decimals
    // unless the call says otherwise, as the cutoff limits do with one.
    const auto show = [&](auto& boxes, double inches, int decimals = lengthDecimals) {
        boxes[index].Text(units.FormatLength(inches, false, decimals));
    };
    form.txtReferenceLabel[index].Text(end.ReferenceLabel);
    show(form.txtGridOffset, end.OffsetDistance);
    showSupport(units, end, index, form);
    show(form.txtTopChordCutoff, end.TopChordAdjustment);
    show(form.txtBottomChordCutoff, end.BtmChordAdjustment);
    show(form.txtTopChordCutoffMin, end.TopMinimumCutoff, cutoffLimitDecimals);
    show(form.txtTopChordCutoffMax, end.TopMaximumCutoff, cutoffLimitDecimals);
    show(form.txtBottomChordCutoffMin, end.BtmMinimumCutoff, cutoffLimitDecimals);
    show(form.txtBottomChordCutoffMax, end.BtmMaximumCutoff, cutoffLimitDecimals);
    form.txtFirstWeb[index].Text(firstWebText(units, end));
    form.chkTopMin[index].Value = end.IsTopChordMinimum;
    form.chkBottomMin[index].Value = end.IsBtmChordMinimum;
}

void emptyRidgeBoxes(cfrmGeneral& form) {
    form.txtDepth[ridgeDepthBox].Text("");
    form.txtRidgeLocation.Text("");
}

void dropRidge(TrussInput& input, cfrmGeneral& form) {
    emptyRidgeBoxes(form);
    input.RidgeDepth = input.RidgeDistance = 0;
}

// Chooses the first connector of the list, where there is a ridge.
void resetConnector(const TextDatabase& texts, TrussInput& input, quenmar::cListBox& connectors) {
    // Cleared before the test, so that a profile without a ridge, or an empty list, does not keep
    // the connector chosen earlier.
    input.RidgeConnectorID.reset();
    input.RidgeConnectorName = "NA";
    if (!hasRidge(input.Profile) || connectors.ListCount() == 0) return;
    connectors.ListIndex(0);
    input.RidgeConnectorID = ListItemData(connectors);
    input.RidgeConnectorName = RidgeConnectorLabel(texts, *input.RidgeConnectorID);
}

}  // namespace

void FillGeneralDialog(const Units& units, TrussInput& input, cfrmGeneral& form) {
    // Lasts until the function returns, so all the writes below are made with control events off.
    const ControlEventsOff filling(units.services.flags);
    for (const End end : bothEnds) {
        showDepth(units, input, end, form);
        showEnd(units, input[end], numberOf(end), form);
    }
    form.txtReferenceDimension.Text(units.lengthText(input.ReferenceSpan, true, "0.000"));
    ApplyRidgeConnectorState(units.services.texts, RidgeInputs::keep, input, form);
    // Has to follow ApplyRidgeConnectorState, which may have cleared the flag; ticked earlier, the
    // box could show a connector that the record no longer has.
    form.chkSpliceTensionConnector.Value = input.SpliceTensionConnector;
    emptyRidgeBoxes(form);  // what is 0 has not been entered yet
    if (input.RidgeLocation != 0) showRidgeLocation(units, input, form);
    if (input.RidgeDepth != 0)
        form.txtDepth[ridgeDepthBox].Text(units.FormatLength(input.RidgeDepth, false, lengthDecimals));
}

void showDepth(const Units& units, const TrussInput& input, End end, cfrmGeneral& form) {
    form.txtDepth[numberOf(end)].Text(units.FormatLength(input[end].TrussDepth, false, lengthDecimals));
}

void showRidgeLocation(const Units& units, const TrussInput& input, cfrmGeneral& form) {
    form.txtRidgeLocation.Text(units.lengthText(input.RidgeLocation, true, "0.0000"));
}

// With `keep`, the ridge values and the connector stay and only the visibility and the splice flag
// are brought into line. With `reset`, the connector is chosen anew as well, and a profile without
// a ridge loses its depth and distance.
void ApplyRidgeConnectorState(const TextDatabase& texts, RidgeInputs inputs, TrussInput& input,
                              cfrmGeneral& form) {
    form.fra[ridgeFrame].Visible = hasRidge(input.Profile);
    if (inputs == RidgeInputs::reset) {
        if (!hasRidge(input.Profile)) dropRidge(input, form);
        resetConnector(texts, input, form.cboRidgeConnector);
    }
    form.chkSpliceTensionConnector.Visible = bSpliceConnectorApplies(input);
    // Done for `keep` too: a hidden tick must not leave a splice connector switched on in the
    // record.
    if (!bSpliceConnectorApplies(input)) input.SpliceTensionConnector = false;
}

// Sets the clip IDs of both the bearing and the design records to 0, since either would otherwise
// still name the clip of the former support. The button's colour then shows that a choice is due.
void ResetSupportConfiguration(End end, TrussInput& input, cfrmGeneral& form) {
    form.cmdConfiguration[numberOf(end)].BackColor = colourNotConfigured;
    input.BearingClipRecords[end].ClipID = 0;
    input.ClipDesignRecords[end].ClipID = 0;
    input[end].ReinforcementIndex = 0;
    input[end].EndConfiguration = SupportGroup::plain;
}

}  // namespace trelvapi
