/*
 * Carries a panel layout between the mesh, the `FixedPanelLayout` record and the controls of the
 * Panels dialog. `ShowPanelLayout` runs the full circle: it measures the outermost webs, rebuilds
 * the plain groups, loads the form and reads the record back from it. What it returns is therefore
 * rounded as the form shows it, plus the groups that the grid had no room for. `LoadPanelInputs`
 * and `ReadPanelInputs` mirror each other, so a change to how one writes a cell or a box needs the
 * same change in the other.
 */
#include "PanelInputs.h"

#include <algorithm>
#include <cmath>

#include "PanelGroups.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/ModelQuestions.h"
#include "truss/units/Units.h"

namespace trelvapi {

using quenmar::cfrmPanels;
using quenmar::cGrid;
using quenmar::cListBox;

namespace {

// The boxes count from 1: left first, left second, right first, right second. The even ones are
// second pins.
bool isSecondPin(int box) {
    return box % 2 == 0;
}

int wholeNumberOf(const std::string& text) {
    return platform::toInt32(platform::strictNumber(text));
}

void showGroups(const Units& units, const PanelGroups& groups, cGrid& grid) {
    // Goes through every column of the grid, so columns without a group are blanked. Groups beyond
    // the last column do not show.
    for (int column = 1; column <= panelGridColumns; ++column) {
        const bool isUsed = groups.has(column);
        grid.SetText(column, quantityRow, isUsed ? std::to_string(groups[column].Quantity) : "");
        grid.SetText(column, lengthRow, isUsed ? FormatPanelLength(units, groups[column].Length) : "");
        grid.Item(column, mainRow).Value = isUsed && groups[column].Main;
    }
    grid.Row = grid.Col = 1;
    grid.Action(0);
}

// The outermost web seen along the bottom chord. One that falls from the end counts positive, unless the
// chord's slope outweighs its lean.
double firstWebRun(const LayoutContext& context, End end) {
    const TrussModel& model = context.mesh.model;
    // Web 1 is the outermost at the left and the last web at the right.
    const auto [start, finish] = model.MemberNodes[end == End::left ? 1 : model.WebMemberCount];
    const double run = model.NodeX[finish] - model.NodeX[start],
                 rise = model.NodeY[finish] - model.NodeY[start];
    // Whichever node is not on the top chord is the web's foot, and the panel that starts there
    // gives the chord's direction.
    const int foot = isTopChord(context.input, start) ? finish : start;
    const int panel = model.NodeChordMembers[foot].starting.value_or(0);
    // Projects the web onto that direction. On a level chord the cosine is 1 and the sine 0, so a
    // web with a run of 12 and a rise of 20 measures 12.
    const double along = std::abs(run * model.MemberCos[panel] + rise * model.MemberSin[panel]);

    const double lean = radiansOf(MemberAngle(model, start, finish));
    const double slope = endSlope(context.chords, Chord::bottom, end);
    const bool fallsToTheRight = rise >= 0 ? lean + slope < 0 : lean - slope >= 0;
    // Falling to the right leads away from the left end, but towards the right one, so the sign
    // turns with the end.
    return fallsToTheRight == (end == End::left) ? along : -along;
}

int websAtOutermostTopPin(const TrussModel& model, End end) {
    const MembersAtNode& webs =
        model.NodeWebMembers[ChordEndPanelPoint(model, EndChordToCode(Chord::top, end))];
    // Exactly one web, whether it starts or ends at the pin, counts as 1.
    return webs.starting.has_value() != webs.ending.has_value() ? 1 : 2;
}

// Reads the plain groups and the first web values as they stand, so both have to be brought up to
// date before the call.
FixedPanelLayout layoutOfMesh(const LayoutContext& context) {
    const TrussModel& model = context.mesh.model;
    FixedPanelLayout layout;
    for (Chord chord : bothChords) layout.Groups[chord] = innerPanels(context.layout.groups.Plain[chord]);
    // The first top member is the end piece that `innerPanels` took off, so its length is kept
    // separately.
    layout.EndToLeftFirstPin = model.MemberLength[model.firstMember(Chord::top)];
    layout.FirstWeb = context.layout.FirstWebValues[End::left].Run;
    layout.NumberWebs = context.layout.FirstWebValues[End::left].NumberWebs;

    // Raised before each use, so the pins fill places 1 to 4 in the order of the form's boxes.
    int box = 0;
    for (End end : bothEnds) {
        const SupportPins& pins = model.SupportNodes[end];
        const int first =
            PanelPointNumber(model, context.input, context.input[end].bearingChord(), pins.pin).value_or(0);
        layout.BearingPins[++box] = first;
        // A second pin sits at the next panel point, and 0 stands for none: a left cantilever may
        // give 3 and 4, then 14 and 0.
        layout.BearingPins[++box] = pins.secondPin ? first + 1 : 0;
    }
    return layout;
}

}  // namespace

cGrid& gridOf(cfrmPanels& form, Chord chord) {
    return chord == Chord::top ? form.grdTopPanels : form.grdBtmPanels;
}

// The order matches `BearingPins`, so one number addresses both a box and its pin.
FixedTable<cListBox*, 1, 4> pinBoxes(cfrmPanels& form) {
    return {&form.txtLeftBrgPin1, &form.txtLeftBrgPin2, &form.txtRightBrgPin1, &form.txtRightBrgPin2};
}

std::string FormatPanelLength(const Units& units, double length, int decimals) {
    return units.FormatLength(length, false, decimals);
}

double ParsePanelLength(const Units& units, const std::string& text) {
    return units.readLength(text).value;
}

void ResetStatusTexts(const TextDatabase& texts, cfrmPanels& form) {
    // The subjects stand in the order in which `ReportPanelLayout` fills the same three boxes.
    for (int place = 0; TextId subject : {textSpanBetweenPins, textSpanDifference, textPairing}) {
        cListBox& status = form.txtStatusBarPanel[place++];
        status.Text(texts.caption(subject) + " " + texts.caption(textNotKnownYet));
        status.BackColor = form.BackColor;
    }
}

void showNumberOfWebs(const Units& units, int webs, cfrmPanels& form) {
    // `ReadPanelInputs` takes the number from this value; the caption is for display.
    form.cmdNumberWeb.Value = webs;
    form.cmdNumberWeb.Caption = units.services.texts.caption(textWebButton) + " = " + std::to_string(webs);
}

void ClearPanelInputs(const Units& units, cfrmPanels& form) {
    ResetStatusTexts(units.services.texts, form);
    // An empty set of groups blanks every column.
    for (Chord chord : bothChords) showGroups(units, {}, gridOf(form, chord));
    for (cListBox* box : pinBoxes(form)) box->Text("");
    form.txtFirstWeb.Text("");
    form.txtTopLeftCutoff.Text("");
    showNumberOfWebs(units, 1, form);
}

void LoadPanelInputs(const Units& units, const FixedPanelLayout& layout, cfrmPanels& form) {
    for (Chord chord : bothChords) showGroups(units, layout.Groups[chord], gridOf(form, chord));
    for (int box = 1; box <= 4; ++box) {
        const int pin = layout.BearingPins[box];
        // A missing second pin shows as a blank box, while a first pin of 0 is written out as 0.
        pinBoxes(form)[box]->Text(isSecondPin(box) && pin <= 0 ? "" : std::to_string(pin));
    }
    form.txtFirstWeb.Text(FormatPanelLength(units, layout.FirstWeb));
    form.txtTopLeftCutoff.Text(FormatPanelLength(units, layout.EndToLeftFirstPin, 3));
    showNumberOfWebs(units, layout.NumberWebs, form);
}

FixedTable<int, 1, 4> readBearingPins(cfrmPanels& form) {
    FixedTable<int, 1, 4> pins;
    for (int box = 1; box <= 4; ++box) {
        const std::string text = pinBoxes(form)[box]->Text();
        // The reverse of loading: a blank second pin reads as 0, but the box of a first pin has to
        // hold a number.
        pins[box] = isSecondPin(box) && text.empty() ? 0 : wholeNumberOf(text);
    }
    return pins;
}

PanelGroups readGroups(const Units& units, cGrid& grid, int decidingRow) {
    PanelGroups groups;
    for (int column = 1; column <= panelGridColumns; ++column) {
        const std::string deciding = grid.GetText(column, decidingRow);
        // The first column whose deciding cell is blank or zero ends the chord, and any columns to
        // its right are ignored.
        if (deciding.empty() || platform::wholeNumber(deciding) == 0.0) break;
        groups.add({wholeNumberOf(grid.GetText(column, quantityRow)),
                    ParsePanelLength(units, grid.GetText(column, lengthRow)),
                    grid.Item(column, mainRow).Value == 1});
    }
    return groups;
}

std::optional<FixedPanelLayout> ReadPanelInputs(const Units& units, cfrmPanels& form, bool PanelsLocked) {
    const auto isNoNumber = [](const cListBox* box) {
        return !box->Text().empty() && !platform::isNumeric(box->Text());
    };
    // Text that is no number in a pin box gives no layout at all. Blank boxes pass this check, as
    // a second pin may be absent.
    if (std::ranges::any_of(pinBoxes(form), isNoNumber)) return std::nullopt;

    FixedPanelLayout layout;
    layout.BearingPins = readBearingPins(form);
    layout.NumberWebs = form.cmdNumberWeb.Value;
    layout.PanelsLocked = PanelsLocked;
    // The top grid ends where a quantity is missing, the bottom grid where a length is.
    layout.Groups = {readGroups(units, form.grdTopPanels, quantityRow),
                     readGroups(units, form.grdBtmPanels, lengthRow)};
    layout.FirstWeb = ParsePanelLength(units, form.txtFirstWeb.Text());
    layout.EndToLeftFirstPin = ParsePanelLength(units, form.txtTopLeftCutoff.Text());
    return layout;
}

void addGroupsBeyondGrid(const Units& units, const FixedPanelLayout& whole, FixedPanelLayout& read) {
    // Lengths are compared as text, because the ones read back have lost the decimals that the
    // form does not show.
    const auto lookAlike = [&](const PanelGroup& one, const PanelGroup& other) {
        return one.Quantity == other.Quantity && one.Main == other.Main &&
               FormatPanelLength(units, one.Length) == FormatPanelLength(units, other.Length);
    };
    for (Chord chord : bothChords) {
        const PanelGroups& all = whole.Groups[chord];
        PanelGroups& groups = read.Groups[chord];
        // Nothing is added if the grid could hold all groups, or if those read differ in number or
        // content from the first ones of the whole layout; the rest would then no longer belong to
        // them.
        if (all.last() <= panelGridColumns ||
            !std::equal(groups.begin(), groups.end(), all.begin(), all.begin() + panelGridColumns, lookAlike))
            continue;
        for (int group = panelGridColumns + 1; group <= all.last(); ++group) groups.add(all[group]);
    }
}

FixedPanelLayout ShowPanelLayout(const LayoutContext& context, cfrmPanels& form, bool PanelsLocked) {
    for (int panel = 0; panel <= 2; ++panel) form.txtStatusBarPanel[panel].Text("");
    for (End end : bothEnds) {
        // Stored before `layoutOfMesh`, which takes the left end's values from here.
        context.layout.FirstWebValues[end] = {firstWebRun(context, end),
                                              websAtOutermostTopPin(context.mesh.model, end)};
    }
    BuildPanelGroups(context);

    const FixedPanelLayout whole = layoutOfMesh(context);
    LoadPanelInputs(context.units, whole, form);
    // Always holds a value, since the pin boxes were just filled with numbers or blanks.
    FixedPanelLayout shown = ReadPanelInputs(context.units, form, PanelsLocked).value();
    addGroupsBeyondGrid(context.units, whole, shown);
    return shown;
}

}  // namespace trelvapi
