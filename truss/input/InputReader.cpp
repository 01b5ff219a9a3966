/*
 * Takes a truss from the forms into the job records and answers what is wrong with it. The read
 * runs in stages over one shared JobRecords: header, property IDs, geometry, derived pin and load
 * values, and last the limit checks. Later stages use what earlier ones stored, so the order
 * matters, and a stage with errors ends the read with the records partly renewed. Errors gather in
 * one ErrorLines and are reported together at the end.
 */
#include "InputReader.h"

#include "ChordSlopes.h"
#include "EndInputs.h"
#include "HeaderBoxes.h"
#include "HeaderLists.h"
#include "InputChecks.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/services/Lists.h"

namespace trelvapi {
namespace {

constexpr double bottomCutoffOfTopBearing = 9.0;  // in, whatever was entered, until the clips are placed

// Goes through the whole header even after a fault, so the user sees its errors at once.
// Configuration, profile and matching are compared with the records and not taken from the boxes.
void TransferTrussHeader(const Units& units, quenmar::cMDI& gMDI, TrussInput& input, ErrorLines& errors) {
    TextDatabase& texts = units.services.texts;
    AddErrorLineIfChanged(texts, numberOf(input.BearingLocation), gMDI.cboConfiguration,
                          textConfigurationDiffers, errors);
    AddErrorLineIfChanged(texts, numberOf(input.Profile), gMDI.cboProfile, textProfileDiffers, errors);

    // Text without a usable number counts as no quantity: 0.4 becomes 0 and is refused.
    input.Quantity = platform::toInt16(platform::leadingNumber(gMDI.txtQuantity.Text()));
    if (input.Quantity <= 0) errors.add(texts.sGetmessage(textNoQuantity));

    // Zero means that no series is set yet. The list's choice is then taken first, so the
    // comparison below cannot fail for it.
    if (input.Series == 0) input.Series = ListItemData(gMDI.cboSeries);
    AddErrorLineIfChanged(texts, input.Series, gMDI.cboSeries, textSeriesDiffers, errors);
    input.SeriesText = gMDI.cboSeries.Text();

    // Only judges the spacing; readGeometry stores it, once the header is accepted.
    const MessageText spacingError = ValidateSpacing(units, gMDI.cboSpacing.Text());
    if (!spacingError.empty()) errors.add(spacingError);

    AddErrorLineIfChanged(texts, numberOf(input.Matching), gMDI.cboMatching, textMatchingDiffers, errors);
    input.MatchToTypeID = gMDI.cboMainTypes.Text();
    input.DirectCeiling = gMDI.tbrMenu.Buttons[ceilingButton].Value == 1;
    ValidateCamber(units, gMDI.cboCamber, input);
}

void readGeometry(const Units& units, quenmar::Forms& forms, TrussInput& input, ChordGeometry& chords,
                  ErrorLines& errors) {
    input.ApplicationOCSpacing = units.readLength(forms.gMDI.cboSpacing.Text()).value;
    UpdateEndGeometry(units, forms.gfrmGeneral, input, errors);
    // Without usable ends there is no span to work with, so the chords are left as they were.
    if (errors.any()) return;

    // Clears what an earlier read left. The span and the end values must stand before the slopes
    // are read from them.
    chords = {};
    chords.DesignSpan = input.ClearSpan;
    TransferEndInputs(input, chords);
    // The clip limits are judged against the slopes, so they wait until these could be read.
    if (ReadSlopeInputs(units, forms.gMDI, input, chords, errors))
        CheckClipSlopeLimits(input, chords, errors);
}

ErrorLines readAndCheck(const Units& units, quenmar::Forms& forms, const JobFile& job,
                        const QueryDatabase& PropertyDB, const RunOptions& options, JobRecords& records) {
    TrussInput& input = records.input;
    ErrorLines errors;
    records.project.PlantID = defaultPlantID;
    TransferTrussHeader(units, forms.gMDI, input, errors);
    if (errors.any()) return errors;

    ReadCodeAndSeriesIDs(PropertyDB, records.project, input);
    readGeometry(units, forms, input, records.chords, errors);
    if (errors.any()) return errors;

    // Also entered for a pin without a ridge, so that a change to a profile without one clears the
    // old pin.
    if (input.FixedPin || hasRidge(input.Profile)) SetRidgeAndFixedPinState(input);
    // Must follow the geometry, because the camber of a snow roof depends on whether the truss is
    // sloped.
    SetApplicationLoadFactors(records.chords, records.parameters, input);
    return CheckInputErrors(units, job, PropertyDB, options, records);
}

void transferEnd(End which, TrussEndInput& end, ChordGeometry& chords) {
    const Segment top = EndChordToCode(Chord::top, which), bottom = EndChordToCode(Chord::bottom, which);
    // For the sample an adjustment of -0.25 and a support of 3.5 give a cutoff of 3.25.
    const double topOverhang = end.TopChordAdjustment + end.SupportWidth;
    const double bottomOverhang = end.BtmChordAdjustment + end.SupportWidth;
    if (end.EndIsCantilevered() || end.IsTopChordBearing) end.VerticalWeb = false;

    // A cantilever takes its cutoffs as a range from the entries, and the overhang becomes the
    // chord's extension. It returns early, so its first web and minimum flag stay cleared.
    if (end.EndIsCantilevered()) {
        chords.ChordCutoff[top] = end.TopMinimumCutoff;
        chords.ChordCutoff[bottom] = end.BtmMinimumCutoff;
        chords.ChordCutoffMaximum[top] = end.TopMaximumCutoff;
        chords.ChordCutoffMaximum[bottom] = end.BtmMaximumCutoff;
        chords.CantileverChordExtension[top] = topOverhang;
        chords.CantileverChordExtension[bottom] = bottomOverhang;
        return;
    }
    chords.ChordCutoff[top] = topOverhang;
    chords.ChordCutoff[bottom] = end.IsTopChordBearing ? bottomCutoffOfTopBearing : bottomOverhang;
    chords.BottomCutoffIsMinimum[which] = end.IsBtmChordMinimum;
    // An entered first web counts only for an end that bears on its top chord; otherwise the entry
    // is ignored and the zero stays.
    if (end.IsTopChordBearing) {
        chords.FirstWebOfEnd[which] = end.MinimumFirstWeb;
        chords.FirstWebIsAngle[which] = end.IsMinimumFirstWebAngle;
    }
}

// The defaults suit the camber modes that have no factors: no live load and the dead load once.
struct CamberFactors {
    double live = 0, dead = 1;
};

// Snow roofs camber for live load: 1 for standard, halved for reduced and halved again for a
// slope, so a reduced sloped roof gets 0.25. Other applications change the dead load factor.
CamberFactors camberFactors(Application application, CamberMode mode, bool sloped) {
    const bool standard = mode == CamberMode::standard;
    if (!standard && mode != CamberMode::reduced) return {};
    if (application == Application::snowRoof) return {.live = (standard ? 1.0 : 0.5) * (sloped ? 0.5 : 1.0)};
    if (standard) return {.dead = 1.5};
    return {.dead = application == Application::roof ? 1.25 : 1.0};
}

}  // namespace

std::string ReadTrussInputs(const Units& units, quenmar::Forms& forms, const JobFile& job,
                            const QueryDatabase& PropertyDB, const RunOptions& options, JobRecords& records) {
    const ErrorLines errors = readAndCheck(units, forms, job, PropertyDB, options, records);
    // Reported once here, so the stages themselves only collect.
    if (errors.any()) units.services.messages.ReportMessage(errors.text);
    return errors.text.words;
}

void TransferEndInputs(TrussInput& input, ChordGeometry& chords) {
    // The ends fill just the fields that suit their kind, so old values of another kind must go
    // first.
    chords.ChordCutoff = chords.ChordCutoffLength = {};
    chords.ChordCutoffMaximum = chords.CantileverChordExtension = {};
    chords.FirstWebOfEnd = {};
    chords.FirstWebIsAngle = chords.BottomCutoffIsMinimum = {};
    for (const End end : bothEnds) transferEnd(end, input[end], chords);
}

// FixedPin is replaced by what the profile says, whatever it was. A pin the user asked for goes to
// the ridge if there is one and otherwise to the top chord; unless the ridge takes it, the factor
// returns to 1.
void SetRidgeAndFixedPinState(TrussInput& input) {
    input.FixedPin = hasRidge(input.Profile);
    if (input.FixedPin) input.FixedPinLocation = input.RidgeDistance;
    const bool ridgeTakesIt = input.FixedPinInput && input.FixedPin;
    input.TopChordFixedPin = input.FixedPinInput && !ridgeTakesIt;
    if (!ridgeTakesIt) input.FixedPinFactor = 1;
}

void SetApplicationLoadFactors(const ChordGeometry& chords, DesignParameterInput& parameters,
                               TrussInput& input) {
    const Application application = parameters.MemberApplication;
    const bool snow = application == Application::snowRoof, roof = application == Application::roof;
    parameters.ApplicationLoadTYPE = snow ? LoadClass::snow : roof ? LoadClass::roof : LoadClass::live;
    // Roofs take half, and so does snow unless full unbalanced snow is asked for. Floors take 100.
    input.UnbalancedLoadPercent = roof || (snow && !parameters.FullUnbalancedSnowLoad) ? 50 : 100;

    const CamberFactors factors = camberFactors(application, input.Camber, bIsSlopedTruss(input, chords));
    input.CamberLiveLoadFactor = factors.live;
    input.CamberDeadLoadFactor = factors.dead;
}

}  // namespace trelvapi
