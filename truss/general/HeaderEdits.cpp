/*
 * Turns each choice or entry in the main window's header into changes of the truss input and of
 * the controls that depend on it. Typed entries are read and checked before anything is stored,
 * and a text that amounts to the present value is accepted without reporting a change. Choices
 * that alter the truss's shape end in changedShape(), which also releases the panels; the others
 * just call inputChanged(). Camber passes through takeCamber(), which hands the header's box to
 * ValidateCamber, so that box has to be right beforehand.
 */
#include "HeaderEdits.h"

#include <utility>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/HeaderBoxes.h"
#include "truss/input/HeaderLists.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"
#include "truss/units/RangeChecks.h"
#include "truss/workspace/EndBoxes.h"
#include "truss/workspace/JobLists.h"
#include "truss/workspace/Lumber.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textBadQuantity{508}, textCamberIsMatched{574}, textMatchedCamber{581}, textNoLength{653},
    textNoSlope{655};
constexpr TextId textSeriesWithoutLumber{654};

// In ZipvaneMode 1 and 2 are refused as quantities; otherwise 1 is the least. The upper limit
// holds in both cases.
constexpr int leastQuickQuantity = 3, largestQuantity = 9999;
// Places in the camber list, not values of CamberMode.
constexpr int standardCamberPlace = 0, reducedCamberPlace = 1;

// Selects the place and returns the number stored with that entry, which callers turn into their
// enum; the place itself is not that number.
std::int32_t choose(quenmar::cListBox& list, int place) {
    list.ListIndex(place);
    return ListItemData(list);
}

}  // namespace

bool HeaderEdits::enterQuantity(Text typed) {
    const std::optional<int> quantity = typedCount(typed);
    if (!quantity || *quantity < (services.flags.ZipvaneMode ? leastQuickQuantity : 1) ||
        *quantity > largestQuantity)
        return refuse(services,
                      services.texts.caption(textBadQuantity) + " " + std::string(trimmed(typed)) + ".");
    if (*quantity == input.Quantity) return true;
    input.Quantity = *quantity;
    gMDI.txtQuantity.Text(plain(*quantity));
    workspace.inputChanged();
    return true;
}

void HeaderEdits::chooseParameterSet(int place) {
    JobRecords& records = workspace.records;
    JobFile& job = workspace.engine.job;
    const std::string name = gMDI.cboDesignParameter.List(place);
    // Stops before anything is changed if the set cannot be used.
    if (!requireParameterSet(workspace.engine, name)) return;
    ReadDesignParameters(job, {records.identity.ProjectNumber, name}, records.parameters);
    FillDesignParameterList(workspace.engine, name, gMDI.cboDesignParameter);
    input.DesignParameterID = name;
    UpdateCeilingButton(input, records.parameters, gMDI);
    // UpdateCeilingButton has the new parameters to go by, so the input takes its ceiling from the
    // button afterwards, and only then is the camber taken.
    input.DirectCeiling = gMDI.tbrMenu.Buttons[ceilingButton].Value != 0;
    takeCamber();
    changedShape();
    SetMemberDesignParameter(job, keysOf(records.identity), name);  // also of a truss without supports
}

void HeaderEdits::chooseConfiguration(int place) {
    const BearingChords before = input.BearingLocation;
    input.BearingLocation = BearingChords{choose(gMDI.cboConfiguration, place)};
    for (const End end : bothEnds) {
        // Just the ends that move to the other chord lose their support. If only the left end
        // passes from top to bottom, the right one keeps its clip and cutoffs.
        if (bearsOnTopChord(before, end) == bearsOnTopChord(input.BearingLocation, end)) continue;
        forgetSupport(end, input, general);
        // A cantilevered end keeps its cutoffs though its support is forgotten.
        if (!input[end].EndIsCantilevered()) SetEndCutoffDefaults(units, input, end, general);
    }
    changedShape();
}

void HeaderEdits::chooseSeries(int place) {
    // The series is tried on copies of the input and the General form, because selectDefaultLumber
    // can fail halfway. Until the copies are moved back, a refusal leaves both as they were, and
    // the list still shows the old series.
    TrussInput changed = input;
    changed.Series = gMDI.cboSeries.ItemData(place);
    changed.SeriesText = gMDI.cboSeries.List(place);
    quenmar::cfrmGeneral form = general;
    try {
        selectDefaultLumber(services.texts, changed, form);
    } catch (const Error& error) {
        // Only a missing row means that the series has no lumber; other errors go on to the
        // caller.
        if (error.number != errNoCurrentRow) throw;
        refuse(services, changed.SeriesText + services.texts.caption(textSeriesWithoutLumber));
        return;
    }
    ApplyRidgeConnectorState(services.texts, RidgeInputs::keep, changed, form);
    for (const End end : bothEnds) forgetSupport(end, changed, form);

    input = std::move(changed);
    general = std::move(form);
    gMDI.cboSeries.ListIndex(place);
    BridgingState& bridging = workspace.records.design.Bridging;
    // The present bridging settings are handed in again under the new series, which may not keep
    // them: pin bearing can go off with double chords.
    SetBridgingOption(bridging, input.Series, bridging.PinBearing, bridging.BridgingOptions);
    changedShape();
}

void HeaderEdits::chooseProfile(int place) {
    input.Profile = TrussProfile{choose(gMDI.cboProfile, place)};
    // Parallel chords take the left depth for both ends. Other profiles start with cleared bottom
    // chord slopes, measured as slopes, since entries made for the old shape would mislead.
    if (input.Profile == TrussProfile::parallel) {
        general.txtDepth[numberOf(End::right)].Text(general.txtDepth[numberOf(End::left)].Text());
        SetSlopeHeader(units, input, gMDI);
    } else {
        levelChords(SlopeMeasure::slopes, SlopeSource::given);
    }
    // The connector's controls are reset before takeRidgeConnector reads them into the input; the
    // other way round the input would keep the old connector.
    ApplyRidgeConnectorState(services.texts, RidgeInputs::reset, input, general);
    takeRidgeConnector(services.texts, general, input);
    if (!bSpliceConnectorApplies(input)) general.chkSpliceTensionConnector.Clear();
    changedShape();
}

bool HeaderEdits::enterSpacing(Text typed) {
    const Converted spacing = units.readLength(typed);
    if (spacing.refused()) return refuseLength(services, typed);
    if (const std::string wrong = ValidateSpacing(units, spacing.text).words; !wrong.empty())
        return refuse(services, wrong);
    // Comparing texts rather than numbers means that a spacing which would be shown the same is no
    // change.
    if (spacing.text == units.lengthText(input.ApplicationOCSpacing)) return true;
    gMDI.cboSpacing.Text(spacing.text);
    input.ApplicationOCSpacing = spacing.value;
    workspace.inputChanged();
    return true;
}

bool HeaderEdits::enterCamber(Text typed) {
    if (typed == services.texts.caption(textMatchedCamber))
        return refuse(services, textCamberIsMatched, boxInformation);

    // The entry is built in a box of its own, so a refusal leaves the header's camber untouched.
    quenmar::cListBox box;
    FillListFromTable(services, box, noItem, "CambersForCBO");
    // FindItem counts from 1 and gives 0 for no match, while ListIndex counts from 0; hence the
    // step down by one.
    if (const int listed = box.FindItem(typed); listed > 0) {
        // The entries for a value stand for none yet.
        const CamberMode mode{choose(box, listed - 1)};
        // Relies on the modes that need a value standing last in CamberMode, from amount onwards.
        // Choosing such an entry by name starts it at "0" or "100%".
        if (mode >= CamberMode::amount) box.Text(mode == CamberMode::amount ? "0" : "100%");
    } else {
        std::string value = trimmed(typed);
        if (value.starts_with('-')) value.erase(0, 1);  // a camber is never negative
        const bool percent = value.find('%') != Text::npos;
        // A percentage must be a whole number: "-50%" loses its sign and passes as 50, "12.5%" is
        // refused. Without the mark the text has to read as a length.
        if (percent ? !wholeNumber(replaceAll(value, "%", "")) : units.readLength(value).refused())
            return refuseLength(services, typed);
        selectItemData(box, numberOf(percent ? CamberMode::percent : CamberMode::amount));
        box.Text(value);
    }
    // The new box replaces the old one entirely, so it must take over whether the camber may be
    // edited.
    box.Enabled = gMDI.cboCamber.Enabled;
    const std::string before = std::exchange(gMDI.cboCamber, box).Text();
    takeCamber();
    // Compared after takeCamber(), so what counts is the text left in the box, not what was typed.
    if (gMDI.cboCamber.Text() != before) workspace.inputChanged();
    return true;
}

void HeaderEdits::chooseMatching(int place) {
    input.Matching = MatchingMode{choose(gMDI.cboMatching, place)};
    gMDI.cboMainTypes.Enabled = place > 0;
    SyncCamberWithMatching();
    // Matching one end affects the shape and so releases the panels; other modes only store the
    // choice.
    if (input.Matching == MatchingMode::leftEnd || input.Matching == MatchingMode::rightEnd)
        return changedShape();
    workspace.inputChanged();
}

void HeaderEdits::SyncCamberWithMatching() {
    quenmar::cListBox& box = gMDI.cboCamber;
    // A matched truss takes its camber from the other truss, so the box is locked on that entry.
    // Back at independent, a place past the first two gives way to reduced camber under a direct
    // ceiling, else to standard.
    box.Enabled = input.Matching == MatchingMode::independent;
    if (!box.Enabled) {
        selectItemData(box, numberOf(CamberMode::matched));
    } else if (box.ListIndex() > reducedCamberPlace) {
        box.ListIndex(gMDI.tbrMenu.Buttons[ceilingButton].Value ? reducedCamberPlace : standardCamberPlace);
    }
    takeCamber();
}

void HeaderEdits::chooseMatchedTruss(int place) {
    gMDI.cboMainTypes.ListIndex(place);
    input.MatchToTypeID = gMDI.cboMainTypes.Text();
    workspace.inputChanged();
}

void HeaderEdits::switchCeiling() {
    if (!workspace.RequireGeneralDialog()) return;
    input.DirectCeiling = !input.DirectCeiling;
    gMDI.tbrMenu.Buttons[ceilingButton].Value = input.DirectCeiling;
    SetCeilingButtonImage(input, workspace.records.parameters, gMDI);

    quenmar::cListBox& camber = gMDI.cboCamber;
    // A ceiling turns standard camber into reduced. Without the ceiling, the way back is taken
    // only in ZipvaneMode; elsewhere reduced camber stays until the user changes it. A typed
    // amount is left alone in both directions.
    if (input.DirectCeiling && camber.ListIndex() == standardCamberPlace)
        camber.ListIndex(reducedCamberPlace);
    if (!input.DirectCeiling && services.flags.ZipvaneMode && camber.ListIndex() == reducedCamberPlace)
        camber.ListIndex(standardCamberPlace);
    takeCamber();
    workspace.inputChanged();
}

bool HeaderEdits::enterSlope(End end, Text typed) {
    const quenmar::cListBox& box =
        end == End::left ? gMDI.txtLeftBottomChordSlope : gMDI.txtRightBottomChordSlope;
    // ReadChordSlope may write to the input it is given, so it gets a copy, which is kept only if
    // the entry is accepted.
    TrussInput changed = input;
    const Converted slope{ReadChordSlope(units, typed, end, changed)};
    if (slope.text.empty() || slope.text == box.Text()) return true;  // the box shows again what holds
    if (slope.refused())
        return refuseTyped(services, typed,
                           input.SlopeMeasured == SlopeMeasure::slopes ? textNoSlope : textNoLength);
    input = std::move(changed);
    SetSlopeHeader(units, input, gMDI);  // what was taken, which an angle beyond the vertical is not
    workspace.inputChanged();
    return true;
}

// Steps from given to two slopes, then to left-to-design, then back to given. Measured other than
// as slopes, the third step is left out and the button alternates between the first two.
void HeaderEdits::nextSlopeDirection() {
    SlopeSource next = SlopeSource::given;
    if (input.SlopeDirection == SlopeSource::given) next = SlopeSource::fromTwoSlopes;
    if (input.SlopeDirection == SlopeSource::fromTwoSlopes && input.SlopeMeasured == SlopeMeasure::slopes)
        next = SlopeSource::leftToDesign;
    levelChords(input.SlopeMeasured, next);
    workspace.inputChanged();
}

void HeaderEdits::chooseSlopeMeasure(SlopeMeasure measure) {
    if (!workspace.RequireGeneralDialog()) return;
    levelChords(measure, SlopeSource::given);
    workspace.inputChanged();
}

void HeaderEdits::levelChords(SlopeMeasure measure, SlopeSource direction) {
    input.SlopeMeasured = measure;
    input.SlopeDirection = direction;
    // Cleared for both ends, because the numbers depend on the measure: a rise of 6 would
    // otherwise be read as a slope of 6. This precedes SetSlopeHeader, which shows the input.
    input.BottomChordSlopeInput = {};
    SetSlopeHeader(units, input, gMDI);
}

void HeaderEdits::takeCamber() {
    ValidateCamber(units, gMDI.cboCamber, input);
}

void HeaderEdits::changedShape() {
    // The lock is released first, so it is already off when inputChanged() runs.
    workspace.SetLockButton(Lock::panels, false);
    workspace.inputChanged();
}

}  // namespace trelvapi
