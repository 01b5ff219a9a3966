/*
 * Holds the support of one end as a draft while the user makes choices, and writes it to the truss
 * input only when confirmed. Each choice refreshes what depends on it: bearing type settles the
 * reinforcement and the ticks, these settle the list of clips, and the clip settles minimum
 * bearing and skew. A change must therefore enter at its own step and run down from there.
 * confirm() builds a complete new input from the draft, fits the cutoffs and only then replaces
 * the record.
 */
#include "SupportChoice.h"

#include <algorithm>

#include "GeneralBoxes.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/drawing/DetailImage.h"
#include "truss/properties/Hardware.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/Lists.h"
#include "truss/workspace/EndBoxes.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;
using quenmar::cListBox;

namespace {

constexpr TextId textAddVerticalWeb{9501}, titleVerticalWeb{9502}, textNeedsReinforcement{9507};
constexpr TextId textNoClip{1539}, labelLeftSkew{1536}, labelRightSkew{1537};
const ValueRule skewRange{ValueKind::slope, TextId{1125}, TextId{1126}, true};
// A clip with text 1200 is listed under text 1300 when lists are metric.
constexpr int metricNames = 100;  // added to the number of a clip's text

// Number stored with the cantilever entry of the bearing types, not its place in the list.
constexpr int cantileverType = 2;
constexpr int plainBottomClip = 111;

bool isMasonry(int reinforcement) {
    return reinforcement == 11 || reinforcement == 12;
}

// A flush clip without a second flush kind; such a clip takes no skew.
bool standsSquare(const BearingClipRow& clip) {
    return clip.Style == ClipStyle::flush && !clip.flushKind.hasSecond;
}

// A tick is lost once its box is disallowed and does not come back when the box is allowed again.
void allow(SupportChoice::Switch& box, bool allowed) {
    box = {box.ticked && allowed, allowed};
}

}  // namespace

SupportChoice::SupportChoice(TrussWorkspace& workspace, End end) : end(end), workspace(workspace) {
    const TrussEndInput& support = stored[end];
    FillListFromTable(services, chosen.bearingType, support.EndIsCantilevered() ? cantileverType : noItem,
                      "BearingTypeForCBO");
    chosen.bearingType.Enabled = !services.flags.ZipvaneMode;
    FillListFromTable(services, chosen.reinforcement, support.ReinforcementIndex, "ReinforcementForCBO");
    FilterReinforcementList();
    // The stored ticks have to be loaded before RefreshSupportControls(), which can only take them
    // away, apart from the double pins it sets itself.
    chosen.verticalWeb.ticked = support.VerticalWeb;
    chosen.doublePins.ticked = support.DoublePinFlag;
    chosen.treated.ticked = support.PreservativeTreatment;
    chosen.minimumBearing.ticked = support.MinimumPinBearing;
    chosen.skew = support.SkewAngle;
    RefreshSupportControls();
}

bool SupportChoice::bearsOnTop() const {
    return bearsOnTopChord(stored.BearingLocation, end);
}

bool SupportChoice::isCantilevered() const {
    return ListItemData(chosen.bearingType) == cantileverType;
}

void SupportChoice::FilterReinforcementList() {
    cListBox& list = chosen.reinforcement;
    const int code = ListItemData(list);
    // Runs from the end because removing an entry moves the later ones down. With 10 as the last
    // support type, 11 and 12 would go.
    for (int place = list.ListCount() - 1; place >= 0; --place) {
        if (list.ItemData(place) > seriesRules(stored.Series).lastSupportType) list.RemoveItem(place);
    }
    // The stored reinforcement may be among those removed; the first entry then takes its place.
    if (!selectItemData(list, code)) list.ListIndex(0);
}

void SupportChoice::RefreshSupportControls() {
    const bool cantilevered = isCantilevered();
    // Reinforcement belongs to a top chord bearing that is not cantilevered; elsewhere the first
    // entry is forced.
    chosen.reinforcement.Enabled = bearsOnTop() && !cantilevered;
    if (!chosen.reinforcement.Enabled) chosen.reinforcement.ListIndex(0);
    allow(chosen.verticalWeb, !bearsOnTop() && !cantilevered);
    allow(chosen.doublePins, !bearsOnTop() && cantilevered);
    // On the top chord a cantilever has double pins without a choice: the box is disabled but
    // ticked. This must follow allow(), which has just cleared the tick.
    if (bearsOnTop() && cantilevered) chosen.doublePins.ticked = true;
    RefreshBearingOptions();
}

void SupportChoice::RefreshBearingOptions() {
    const std::string query =
        BearingQueryName(ListItemData(chosen.reinforcement), bearsOnTop(), isCantilevered());
    clips = ReadBearingClipList(services, engine.PropertyDB, engine.records.project, stored.Series, query,
                                isCantilevered());
    // If the reinforcement leaves no clips, the first entry is tried instead. That call comes back
    // here with place 0, so it cannot repeat endlessly; with no clips even then, the list stays
    // empty.
    if (clips.empty() && chosen.reinforcement.ListIndex() > 0) return chooseReinforcement(0);
    allow(chosen.treated, isMasonry(ListItemData(chosen.reinforcement)));

    // Starts from an empty box, so entries of the previous list cannot remain.
    cListBox& list = chosen.clip = cListBox();
    for (const BearingClipRow& clip : clips) {
        const bool metric = engine.units.ListUnitSystem == metricLists;
        list.AddItem(services.texts.caption(TextId(clip.TextDBID + (metric ? metricNames : 0))));
        list.ItemData(list.ListCount() - 1, clip.DIndex);
    }
    // An end not yet configured that bears on the bottom chord is offered the usual clip of its
    // series. Otherwise, or if the series has none (0), the stored clip is looked for.
    const int usual =
        workspace.isConfigured(end) || bearsOnTop() ? 0 : seriesRules(stored.Series).usualBottomClip;
    selectItemData(list, usual != 0 ? usual : stored[end].ClipIDIndex);
    followClip();
}

void SupportChoice::followClip() {
    const BearingClipRow* clip = chosenClip();
    allow(chosen.minimumBearing,
          !bearsOnTop() && !isCantilevered() && clip && clip->Style == ClipStyle::centredPin);
    // The skew is set to zero for good: changing back to a clip that allows skew does not restore
    // the earlier angle.
    if (clip && standsSquare(*clip)) chosen.skew = 0;
}

const BearingClipRow* SupportChoice::chosenClip() const {
    return clips.empty() ? nullptr : &clips[chosen.clip.ListIndex() + 1];
}

void SupportChoice::chooseBearingType(int place) {
    chosen.bearingType.ListIndex(place);
    RefreshSupportControls();
}

void SupportChoice::chooseReinforcement(int place) {
    chosen.reinforcement.ListIndex(place);
    // The bearing type is unchanged, so only the clips and what follows from them need refreshing.
    RefreshBearingOptions();
}

void SupportChoice::chooseClip(int place) {
    chosen.clip.ListIndex(place);
    followClip();
}

bool SupportChoice::takesSkew() const {
    const BearingClipRow* clip = chosenClip();
    // Without a clip there is nothing to forbid the skew, so outside ZipvaneMode it may still be
    // entered.
    return !services.flags.ZipvaneMode && !(clip && standsSquare(*clip));
}

std::string SupportChoice::skewText() const {
    return engine.units.ConvertSlope(plain(chosen.skew), slopeRadians, slopeDegrees).text;
}

bool SupportChoice::enterSkew(Text typed) {
    // An emptied box means no skew. The angle is typed in degrees but kept in radians: "10" is
    // stored as 0.17453, and skewText() converts it back.
    const CheckedValue angle = checkAngle(engine.units, trimmed(typed).empty() ? "0" : typed, "", skewRange,
                                          end == End::left ? labelLeftSkew : labelRightSkew);
    if (!angle.valid()) return refuse(services, angle.error, boxInformation);
    chosen.skew = *angle.value;
    return true;
}

void SupportChoice::DrawSupportDetail(Canvas& picture) const {
    picture.clear();
    // With no clip the picture is still cleared and finished, so an old drawing does not remain.
    if (const BearingClipRow* clip = chosenClip()) {
        // Minimum bearing is drawn as a clip style of its own, whatever style the clip has.
        const ClipStyle style = chosen.minimumBearing.ticked ? ClipStyle::rotated : clip->Style;
        DetailValues given{.reinforcementStyle = plain(ListItemData(chosen.reinforcement)),
                           .clipStyle = plain(numberOf(style)),
                           .cantilevered = plain(isCantilevered())};
        const bool sameType = isCantilevered() == stored[end].EndIsCantilevered();
        // When the bearing type differs from the stored one, fixed adjustments stand in: "30" for
        // both chords of a cantilever, otherwise "0" at the top and "-1" at the bottom.
        if (!sameType) {  // the cutoffs of the other type would make no sense
            given.topChordAdjustment = isCantilevered() ? "30" : "0";
            given.bottomChordAdjustment = isCantilevered() ? "30" : "-1";
        }
        DrawSupportDetailImage(picture, engine.units, stored, engine.records.chords, end, given, sameType);
    }
    picture.finish();
}

bool SupportChoice::confirm() {
    // Both refusals come before the input is copied, so a False leaves the record as it was. From
    // here on a clip is certain, which ApplyConfigurationInput() relies on.
    if (!chosenClip()) return refuse(services, textNoClip);
    if (services.flags.ZipvaneMode && isRoutedSeries(stored.Series) &&
        ListItemData(chosen.clip) == plainBottomClip && ListItemData(chosen.reinforcement) == 0)
        return refuse(services, textNeedsReinforcement);
    // Asked only where a vertical web is possible and not ticked. The answer no does not stop the
    // confirmation; the support is stored without the web.
    if (chosen.verticalWeb.enabled && !chosen.verticalWeb.ticked) {
        const TextDatabase& texts = services.texts;
        chosen.verticalWeb.ticked = prompt(services, texts.caption(textAddVerticalWeb), boxYesNo,
                                           texts.caption(titleVerticalWeb)) == answerYes;
    }

    TrussInput input = stored;
    ApplyConfigurationInput(input);
    ReadBearingClipInfo(services, engine.PropertyDB, input);  // whole once both ends have their clips
    quenmar::cfrmGeneral& form = engine.forms.gfrmGeneral;
    // A new bearing type needs default cutoffs before they are fitted to the clip. Both steps look
    // at the stored support for the old type and style, so they come before the record is
    // replaced.
    if (isCantilevered() != stored[end].EndIsCantilevered())
        SetEndCutoffDefaults(engine.units, input, end, form);
    fitCutoffsToClip(engine.units, input, end, stored.BearingClipRecords[end].Style, form);
    form.cmdConfiguration[numberOf(end)].BackColor = 0;
    // The record is replaced in one step, before the lock is released and the change reported.
    engine.records.input = std::move(input);
    workspace.SetLockButton(Lock::panels, false);
    workspace.inputChanged();
    return true;
}

void SupportChoice::ApplyConfigurationInput(TrussInput& input) const {
    TrussEndInput& support = input[end];
    support.ReinforcementIndex = ListItemData(chosen.reinforcement);
    support.EndConfiguration =
        isCantilevered() ? SupportGroup::cantilever : ConfigurationGroup(support.ReinforcementIndex);
    support.VerticalWeb = chosen.verticalWeb.ticked;
    // Webs set for an earlier cantilever are dropped at every confirmation.
    support.CantileverVerticalWebs = {};
    support.DoublePinFlag = chosen.doublePins.ticked;
    support.PreservativeTreatment = chosen.treated.ticked;
    support.MinimumPinBearing = chosen.minimumBearing.ticked;
    support.SkewAngle = chosen.skew;
    // The clip comes last, so that takeClipOfSupport receives an input that already holds the rest
    // of the support.
    applyClip(*chosenClip(), input);
}

void SupportChoice::applyClip(const BearingClipRow& clip, TrussInput& input) const {
    TrussEndInput& support = input[end];
    support.ClipIDIndex = clip.DIndex;
    support.BearingClipID = clip.TextDBID;
    support.BearingClipName = services.texts.caption(TextId(clip.TextDBID));
    takeClipOfSupport(engine.PropertyDB, engine.records.project, clip, end, input);

    // The option goes into one of two records and the other gets 0, so an earlier clip leaves no
    // number behind. Text 1200 on a flush clip gives 0 in the bearing record and 1200 in the
    // design record.
    const bool flush = clip.Style == ClipStyle::flush;
    input.BearingClipRecords[end].BearingOptionID = flush ? 0 : clip.TextDBID;
    input.ClipDesignRecords[end].BearingOptionID = flush ? clip.TextDBID : 0;
}

}  // namespace trelvapi
