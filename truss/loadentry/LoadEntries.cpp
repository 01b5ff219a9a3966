// What entering a value or choosing an entry does to the load in the editor.
#include <algorithm>

#include "LoadEditor.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/input/EndInputs.h"
#include "truss/projects/LoadReferences.h"
#include "truss/projects/LoadSummary.h"
#include "truss/services/KeyFilters.h"
#include "truss/startup/Engine.h"
#include "truss/units/RangeChecks.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId limitLeastAngle{3403};
constexpr TextId limitLargestAngle{3404};
constexpr TextId textNoNumber{656};
constexpr TextId textWindScreen{3501};
constexpr TextId textPressureOnBothSides{3502};
constexpr TextId textNotOnChord{3503};
constexpr TextId textAngle{3506};
constexpr TextId textNameOfBox{3600};

constexpr double largestRoamingLoad = 1000;  // in whatever unit it is shown

// Text that is no length is not told apart here, so isReadable has to refuse it before an entry
// gets this far.
double readLength(const Units& units, Text typed) {
    const int unit = units.ActiveUOM.Length.Index;
    return units.ConvertLength(typed, unit, unit).value;
}

// What is no length would put the load at the grid line, and "5 3/8" would be 53 lb.
bool isReadable(Engine& engine, const LoadField& field, Text typed) {
    // The answer of the refusing call becomes the result, so the message and the false that stops
    // LoadEditor::enter come from one expression. Lengths among the screen values take the same
    // route as locations.
    const int unit = engine.units.ActiveUOM.Length.Index;
    if (field.kind == LoadField::location ||
        (field.kind == LoadField::screenValue && field.units == lengthUnits))
        return !engine.units.ConvertLength(typed, unit, unit).refused() ||
               refuseLength(engine.services, typed);
    // CommaToDot turns a comma into a decimal point, so text whose comma may group thousands is
    // kept out first. Otherwise "1,250" could be stored as 1.25.
    const bool isNumber = !mayGroupThousands(typed) && wholeNumber(CommaToDot(typed));
    // Angles pass unchecked because enterAngle has its own rule and message. An empty box passes
    // too, so that a value can be cleared.
    return field.kind == LoadField::angle || trimmed(typed).empty() || isNumber ||
           refuseTyped(engine.services, typed, textNoNumber);
}

// Limits the magnitudes of a load. One that is within its limits keeps all its digits.
void limitMagnitudes(const Units& units, LoadGroupDetail& load) {
    // The kind comes from the edited load itself, so choosing another unit also puts the
    // magnitudes already entered under the limits of that unit.
    const Quantity quantity = LoadUnitKind(LoadUnitsText(units, load.LoadUnitsID));
    for (double* magnitude :
         {&load.StartLiveLoad, &load.EndLiveLoad, &load.StartDeadLoad, &load.EndDeadLoad}) {
        const CheckedValue checked = ValidateLoadValue(units, plain(*magnitude), quantity, true);
        if (!checked.valid()) *magnitude = leadingNumber(checked.shown);
    }
    if (load.type() != LoadType::roaming) return;
    // Both signs are limited: 1500 becomes 1000 and -1500 becomes -1000. The end magnitudes need
    // no such step, as LoadEditor::choose sets them to 0 when the type becomes roaming.
    for (double* magnitude : {&load.StartLiveLoad, &load.StartDeadLoad})
        *magnitude = std::clamp(*magnitude, -largestRoamingLoad, largestRoamingLoad);
}

}  // namespace

// The edits in this file all end here. The edit works on a copy, which is then repaired and
// limited, in that order, before it is compared with the load as it was. An entry that is limited
// back to the old value therefore stores nothing and does not count as a change.
void LoadEditor::change(const std::function<void(LoadGroupDetail&)>& edit) {
    if (loads.empty()) return;
    LoadGroupDetail edited = load();
    edit(edited);
    repairChoices(edited);
    limitMagnitudes(engine.units, edited);
    if (edited == load()) return;

    // Storing comes first, so if it throws, the load in memory and the changed flag stay as they
    // were.
    tables.storeLoad(current, edited);
    loads[current] = edited;
    changed = true;
}

void LoadEditor::enter(const LoadField& field, Text typed) {
    if (!isReadable(engine, field, typed)) return;
    switch (field.kind) {
        case LoadField::location:
            // The member pointer tells the two location boxes apart; any location other than the
            // start is handled as the end.
            return field.value == LoadFields::start.value ? enterStart(typed) : enterEnd(typed);
        case LoadField::angle:
            return enterAngle(typed);
        case LoadField::screenValue:
            return enterScreenValue(field, typed);
        case LoadField::magnitude:
            // The number is taken from the text that readLoad gives back, not from its value, so
            // the stored magnitude agrees with that text. As this declaration has no braces of its
            // own, a case added below it would not compile.
            const std::string shown = engine.units.readLoad(quantity(), typed).text;
            change([&](LoadGroupDetail& load) { load.*field.value = leadingNumber(shown); });
    }
}

void LoadEditor::choose(const LoadList& list, int code) {
    const bool isReference =
        list.code == LoadFields::referenceEnd.code || list.code == LoadFields::referencePoint.code;
    change([&](LoadGroupDetail& load) {
        // The new code must be in place before the lines below, which read the type and the
        // references from the load.
        load.*list.code = code;
        if (list.code == LoadFields::type.code && load.type() != LoadType::tapered)
            load.EndLiveLoad = load.EndDeadLoad = 0;  // unseen, they would still count in pictures and checks
        if (!isReference) return;
        // An offset of 0 gives the position of the reference point itself. Both ends go there, so
        // a distributed load loses its length and needs its locations entered again.
        load.LoadStartLocation = load.LoadEndLocation =
            LocationFromReference(engine.records.input, 0, load.ReferenceLocationID, load.ReferencePointID);
    });
}

void LoadEditor::enterComment(Text typed) {
    const int longest = layout().screen ? longestScreenComment : longestComment;
    change([&](LoadGroupDetail& load) { load.LoadComment = LimitTextLength(typed, longest); });
}

void LoadEditor::setFlag(bool LoadGroupDetail::*flag, bool on) {
    change([&](LoadGroupDetail& load) { load.*flag = on; });
}

// Stores the position as it is given, neither clamped nor counted from the reference; enterStart
// does both beforehand.
void LoadEditor::place(const LoadField& location, double position) {
    change([&](LoadGroupDetail& load) { load.*location.value = position; });
}

// The typed length counts from the load's chosen reference, and the result is the position in the
// form in which the load stores it.
double LoadEditor::typedPosition(Text typed) const {
    return LocationFromReference(engine.records.input, readLength(engine.units, typed),
                                 load().ReferenceLocationID, load().ReferencePointID);
}

void LoadEditor::enterStart(Text typed) {
    if (!layoutOf(load().type())) return;
    const double position = typedPosition(typed), margin = layout().distributed ? 0 : pointLoadMargin;
    // A stretch with equal ends stands for the single start position. The margin keeps a point
    // load off the ends of the chord; a distributed load may start right at them.
    const std::optional<Stretch> onChord =
        bClampLoadToChord(engine.records.input, load().chord(), {position, position}, margin);
    // A position that cannot be brought onto the chord is still stored, and the message follows.
    // enterEnd differs: it stores nothing in that case.
    place(LoadFields::start, onChord ? onChord->start : position);
    if (!onChord) prompt(engine.services, engine.services.texts.caption(textNotOnChord), boxOK, caption);
}

void LoadEditor::enterEnd(Text typed) {
    if (layout().locations < 2) return;
    // Start and end are clamped as a pair, so entering the end can also move the start.
    const std::optional<Stretch> onChord = bClampLoadToChord(
        engine.records.input, load().chord(), {load().LoadStartLocation, typedPosition(typed)}, 0);
    if (!onChord) {
        prompt(engine.services, engine.services.texts.caption(textNotOnChord), boxInformation, caption);
        return;
    }
    // Both ends go into one change, so the load is never stored with only one of them moved.
    change([&](LoadGroupDetail& load) {
        load.LoadStartLocation = onChord->start;
        load.LoadEndLocation = onChord->end;
    });
}

void LoadEditor::enterAngle(Text typed) {
    const ValueRule rule{ValueKind::slope, limitLeastAngle, limitLargestAngle, true};
    const CheckedValue angle = ValidateTextBoxValue(engine.units, typed, rule, textNameOfBox);
    // The message and the early return apply only to a load whose layout shows an angle. For
    // others the checked value is stored silently, or 0 if there is none.
    if (layout().angle && !angle.valid()) {
        const std::string name = engine.services.texts.caption(textAngle);
        prompt(engine.services, replaceAll(angle.error, "<Text Box Name>", name), boxInformation, caption);
        return;
    }
    change([&](LoadGroupDetail& load) { load.AnglefromHorizontal = angle.value.value_or(0); });
}

void LoadEditor::enterScreenValue(const LoadField& field, Text typed) {
    const Units& units = engine.units;
    // A field's units are either lengthUnits or the number of a Quantity, which is why the cast
    // back is possible here.
    const double value = field.units == lengthUnits ? readLength(units, typed)
                                                    : units.readLoad(Quantity{field.units}, typed).value;
    change([&](LoadGroupDetail& load) { load.*field.value = value; });

    const bool isPressure = field.units == LoadFields::areaLoad;
    // This runs after the change, so it sees the pressure just entered along with the opposite
    // one. It only tells the user; both pressures stay stored.
    if (isPressure && load().WsHorizontalWindPressure != 0 && load().WsHorizontalWindPressureOpp != 0) {
        const TextDatabase& texts = engine.services.texts;
        prompt(engine.services, texts.caption(textPressureOnBothSides), boxOK, texts.caption(textWindScreen));
    }
}

}  // namespace trelvapi
