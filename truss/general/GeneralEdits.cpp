/*
 * Takes what the user enters on the General page into the controls of the virtual form, or
 * straight into the truss input for lumber, and then calls workspace.inputChanged(). A box with
 * limits is checked first, and a refused entry leaves form and input alone. Leaving the page runs
 * generalInputsPass, which evens out parallel depths and then checks the page as a whole; as a
 * free function it needs only a workspace and a title for its message.
 */
#include "GeneralEdits.h"

#include <cmath>

#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/Lists.h"
#include "truss/workspace/Lumber.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textDepthsMadeEqual{579}, textSmallMinimum{1590}, titleInputCheck{1900};

constexpr double usualLeastCutoff = 3, usualLeastDoubleChordCutoff = 5;  // in
// Slopes at the two ends count as cancelling when their sum is this near to zero.
constexpr double slopeTolerance = 0.00005;

}  // namespace

bool GeneralEdits::enter(GeneralBox box, End end, Text typed) {
    const GeneralBoxRule& rule = ruleOf(box);
    const CheckedValue checked = checkGeneralBox(units, box, end, typed);
    if (!checked.valid()) {
        prompt(services, checked.error, boxInformation,
               rule.ownTitle ? services.texts.caption(titleInputCheck) : productName);
        return false;
    }
    quenmar::cListBox& twin = rule.twin(form, numberOf(end));
    // The comparison is with the text as the box would show it, so the same value typed in another
    // notation changes nothing and keeps the panels locked.
    if (twin.Text() == checked.shown) return true;

    twin.Text(checked.shown);
    // Parallel chords have one depth: 30 entered at the right end also puts 30 in the left box,
    // before inputChanged runs.
    if (box == GeneralBox::depth && input.Profile == TrussProfile::parallel)
        form.txtDepth[numberOf(other(end))].Text(checked.shown);
    if (box == GeneralBox::span) workspace.SetLockButton(Lock::panels, false);
    workspace.inputChanged();
    // The minimum is already taken here; the warning does not withdraw it.
    if (box == GeneralBox::topMinimum || box == GeneralBox::bottomMinimum)
        WarnSmallCutoffMinimum(*checked.value);
    return true;
}

void GeneralEdits::WarnSmallCutoffMinimum(double minimum) {
    const double usual = isDoubleChordSeries(input.Series) ? usualLeastDoubleChordCutoff : usualLeastCutoff;
    if (minimum < usual)
        prompt(services, services.texts.caption(textSmallMinimum) + " " + units.lengthText(usual),
               boxExclamation);
}

void GeneralEdits::enterReferenceLabel(End end, Text typed) {
    form.txtReferenceLabel[numberOf(end)].Text(typed);
    workspace.inputChanged();
}

void GeneralEdits::chooseSupportReference(End end, int place) {
    form.cboSupportReference[numberOf(end)].ListIndex(place);
    workspace.inputChanged();
}

void GeneralEdits::chooseSupportMaterial(End end, int place) {
    form.cboSupportMaterial[numberOf(end)].ListIndex(place);
    quenmar::cListBox& widths = form.cboSupportWidth[numberOf(end)];
    FillListFromTable(services, widths, noItem, "SupportWidthsForCBO");
    // The new list must be filled before a width is picked for the unit system, and that width
    // then goes through readLength to look like a typed length.
    KeepListField(services, widths, units.ListUnitSystem);
    widths.Text(units.readLength(widths.Text()).text);
    workspace.inputChanged();
}

void GeneralEdits::tickMinimum(Chord chord, End end, bool ticked) {
    (chord == Chord::top ? form.chkTopMin : form.chkBottomMin)[numberOf(end)].Value = ticked;
    workspace.inputChanged();
}

void GeneralEdits::chooseLumber(Chord chord, int place) {
    // Without the qualifier the name would find this method instead of the free function.
    trelvapi::chooseLumber(services.texts, chord, place, input);
    workspace.inputChanged();
}

void GeneralEdits::chooseRidgeConnector(int place) {
    form.cboRidgeConnector.ListIndex(place);
    // Carries the choice from the form into the input, so the list has to be set first.
    takeRidgeConnector(services.texts, form, input);
    workspace.inputChanged();
}

void GeneralEdits::tickSpliceConnector(bool ticked) {
    // A tick is dropped when the connector does not apply to the present input.
    form.chkSpliceTensionConnector.Value = ticked && bSpliceConnectorApplies(input);
    workspace.inputChanged();
}

void GeneralEdits::centreRidge() {
    // The location counts from the grid line, not from the support's inside face: a clear span of
    // 240 and a distance of 4 give 116.
    const double fromGridLine = input.ClearSpan / 2 - gridToInsideFace(input.LeftEnd);
    form.txtRidgeLocation.Text(units.lengthText(fromGridLine, true, "0.0000"));
    workspace.inputChanged();
}

bool GeneralEdits::areDepthsSuspect() const {
    using enum Segment;
    const auto& slope = records.chords.TrussChordSlope;
    const bool topIsUneven = std::abs(slope[topLeft] + slope[topRight]) > slopeTolerance;
    const double bottomUnevenness = slope[bottomLeft] + slope[bottomRight];
    // Tapered chords are judged by their depths alone, which must differ; the slope sums play no
    // part.
    if (input.Profile == TrussProfile::tapered) return input.LeftEnd.TrussDepth == input.RightEnd.TrussDepth;
    // Top slopes of 0.05 and -0.04 sum to 0.01, so with a level bottom chord a pitched profile is
    // suspect.
    if (isPitched(input.Profile))
        return std::abs(slope[topLeft] + slope[topRight] - bottomUnevenness) > slopeTolerance;
    return input.Profile == TrussProfile::scissors && std::abs(bottomUnevenness) < slopeTolerance &&
           topIsUneven;
}

bool GeneralEdits::mayLeave() {
    return generalInputsPass(workspace);
}

bool generalInputsPass(TrussWorkspace& workspace, Text title) {
    quenmar::cfrmGeneral& form = workspace.forms.gfrmGeneral;
    const TrussInput& input = workspace.records.input;
    const std::string leftDepth = form.txtDepth[numberOf(End::left)].Text();
    quenmar::cListBox& rightDepth = form.txtDepth[numberOf(End::right)];
    // The left depth wins, and the correction comes before the check so that the page is judged
    // with equal depths.
    if (input.Profile == TrussProfile::parallel && rightDepth.Text() != leftDepth) {
        rightDepth.Text(leftDepth);
        workspace.inputChanged();
        prompt(workspace.services, textDepthsMadeEqual);
    }
    const std::string errors = ValidateGeneralInputs(workspace.engine.units, form, input);
    if (!errors.empty()) prompt(workspace.services, errors, boxCritical, title);
    return errors.empty();
}

}  // namespace trelvapi
