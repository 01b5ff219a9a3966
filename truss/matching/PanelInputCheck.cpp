/*
 * Takes a panel layout from the Panels dialog and checks that its panels, bearing pins and webs
 * fit each other and the supports. ApplyPanelInputs reads the dialog, adds the stored groups that
 * the grids cannot hold, and only then checks, so that the counts cover the whole layout. A pin
 * number or grid that cannot be read ends the reading with a message of its own, while the checks
 * gather their complaints in one text. PanelGroupsIncomplete is a separate question, which reports
 * by itself.
 */
#include "PanelInputCheck.h"

#include <algorithm>

#include "FixedLayoutTexts.h"
#include "Tell.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/layout/PanelGroups.h"
#include "truss/layout/PanelInputs.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

// Inches
constexpr double leastEndToFirstPin = 1.45;
// Allows for a typed distance that was rounded: where the support leaves 1.2 inches, 1.1995 is
// taken and 1.19 is not.
constexpr double roundingOfEndToFirstPin = 0.001;

class PanelChecks {
public:
    PanelChecks(const Units& units, const FixedPanelLayout& layout, const PanelSetting& setting)
        : units(units), layout(layout), setting(setting) {}

    ErrorLines run() {
        if (std::ranges::any_of(layout.Groups, hasIncompleteGroup)) add(textGroupIncomplete);
        checkPins();
        const bool countsFit = checkCountsAgainstWebs();
        checkEndToFirstPin();
        // This compares the same two counts as the check against the webs, so it waits until those
        // fit; one wrong count then brings one complaint.
        if (countsFit) checkCountsAgainstBearings();
        return problems;
    }

private:
    static bool hasIncompleteGroup(const PanelGroups& groups) {
        // Quantity and length go together: 4 panels of no length are incomplete, and so is a
        // length without panels, but a group with neither passes.
        return std::ranges::any_of(
            groups, [](const PanelGroup& group) { return (group.Quantity > 0) != (group.Length > 0); });
    }

    void checkPins() {
        const TrussEndInput& right = input.RightEnd;
        // A chord of 12 panels has 13 panel points, so 13 is the highest pin it can have.
        if (lastPin(End::right) > panelCount(layout.Groups[right.bearingChord()]) + 1) {
            add((right.DoublePinFlag ? " " : "") + texts.sGetmessage(textRightPinBeyondChord));
        }
        // An empty pin box is read as 0, which therefore means that the pin is missing.
        if (firstPin(End::left) == 0 || lastPin(End::left) == 0) add(textLeftPinMissing);
        // At least one panel point lies between the supports: with the last left pin at 2, the
        // right one may be 4 but not 3.
        if (lastPin(End::left) + 2 > firstPin(End::right)) add(textPinsOutOfOrder);
        if (!DoublePinsAdjacent()) add(textDoublePinsApart);
    }

    bool DoublePinsAdjacent() const {
        return std::ranges::all_of(bothEnds, [&](End end) {
            // The second pin must be the very next one: 3 and 4 pass, but 3 and 5 or 4 and 3 do
            // not.
            return !input[end].DoublePinFlag || lastPin(end) - firstPin(end) == 1;
        });
    }

    // The chord that has the first pin has as many panels as the other, or one more.
    bool checkCountsAgainstWebs() {
        const Chord leading = layout.NumberWebs == 1 ? Chord::top : Chord::bottom;
        // With one web the top leads, so top 12 and bottom 11 or 12 pass, while bottom 13 gives -1
        // and a complaint. With two webs the bottom leads, and top 12 with bottom 11 gives -1.
        const std::int64_t lead = webbedPanels(leading) - webbedPanels(other(leading));
        if (lead == 0 || lead == 1) return true;

        MessageText line = texts.sGetmessage(textCountsDoNotFitWebs);
        line += " " + texts.caption(textTopCount) + std::to_string(webbedPanels(Chord::top));
        line += ", " + texts.caption(textBottomCount) + std::to_string(webbedPanels(Chord::bottom));
        add(line);
        return false;
    }

    // The pin of a vertical web stands over the bearing pin, however little chord a skewed cut leaves there.
    // The design checks that length against the series.
    void checkEndToFirstPin() {
        const double distance = layout.EndToLeftFirstPin;
        if (bIsClipEndConfiguration(input, End::left) || distance >= leastEndToFirstPin) return;
        if (input.LeftEnd.VerticalWeb && distance + roundingOfEndToFirstPin >= setting.topChordBeyondPin)
            return;
        // This line goes in without a number in front, unlike those of add, but it is counted all
        // the same.
        ++problems.count;
        problems.text += texts.sGetmessage(textFirstPinTooNearEnd) + " " +
                         FormatPanelLength(units, leastEndToFirstPin, 2) + ".";
    }

    // Without cantilevers the webs run from bearing pin to bearing pin.
    void checkCountsAgainstBearings() {
        if (input.LeftEnd.EndIsCantilevered() || input.RightEnd.EndIsCantilevered()) return;
        const int topBearings = input.LeftEnd.IsTopChordBearing + input.RightEnd.IsTopChordBearing;
        // Two top bearings ask for one top panel more than bottom ones, one top bearing for equal
        // counts, and none for one fewer.
        if (webbedPanels(Chord::top) - webbedPanels(Chord::bottom) != topBearings - 1)
            add(textCountsDoNotFitBearings);
    }

    // No pin of the other chord stands across from the panel between two bearing pins, and a scissors truss
    // has one top panel more at its ridge.
    std::int64_t webbedPanels(Chord chord) const {
        const auto hasDoublePins = [&](End end) {
            return input[end].DoublePinFlag && input[end].bearingChord() == chord;
        };
        const bool hasApex = chord == Chord::top && input.Profile == TrussProfile::scissors;
        // Of 13 top panels in a scissors truss with double pins at one top bearing, 13 - 1 - 1 =
        // 11 count.
        return panelCount(layout.Groups[chord]) - std::ranges::count_if(bothEnds, hasDoublePins) - hasApex;
    }

    std::int64_t firstPin(End end) const { return layout.BearingPins[firstPinPlace(end)]; }
    std::int64_t lastPin(End end) const {
        // The flag adds 0 or 1 to the place, so at a single pin the last pin is also the first.
        return layout.BearingPins[firstPinPlace(end) + input[end].DoublePinFlag];
    }

    void add(TextId line) { add(texts.sGetmessage(line)); }
    void add(const MessageText& line) { problems.addOnNewLine(". " + line); }

    // Members are initialised in this order: units and setting must stay above texts and input,
    // which are taken from them.
    const Units& units;
    const FixedPanelLayout& layout;
    const PanelSetting& setting;
    const TrussInput& input = setting.input;
    TextDatabase& texts = units.services.texts;
    ErrorLines problems;
};

// Reads the dialog, and answers what cannot be read; empty when all can.
std::string readDialog(const Units& units, quenmar::cfrmPanels& form, FixedPanelLayout& layout) {
    const auto boxes = pinBoxes(form);
    // Names the part being read at the moment, so that the catch below can tell which one failed.
    std::string reading = "bearing pin number";
    try {
        for (End end : bothEnds) {
            quenmar::cListBox& box = *boxes[firstPinPlace(end)];
            if (platform::trimmed(box.Text()).empty()) box.Text("0");
        }
        layout.BearingPins = readBearingPins(form);
        for (Chord chord : bothChords) {
            reading = chord == Chord::top ? "top panels" : "bottom panels";
            layout.Groups[chord] = readGroups(units, gridOf(form, chord), quantityRow);
        }
    } catch (const platform::Error&) {
        return reading;
    }
    layout.EndToLeftFirstPin = ParsePanelLength(units, form.txtTopLeftCutoff.Text());
    layout.FirstWeb = ParsePanelLength(units, form.txtFirstWeb.Text());
    layout.NumberWebs = form.cmdNumberWeb.Value == 1 ? 1 : 2;
    return {};
}

}  // namespace

std::optional<FixedPanelLayout> ApplyPanelInputs(const Units& units, quenmar::cfrmPanels& form,
                                                 const PanelSetting& setting) {
    Services& services = units.services;
    FixedPanelLayout layout;
    if (const std::string unreadable = readDialog(units, form, layout); !unreadable.empty()) {
        services.messages.ReportMessage("Problem with " + unreadable + " on Panels input dialog.");
        return std::nullopt;
    }
    addGroupsBeyondGrid(units, setting.stored, layout);
    const ErrorLines problems = CheckPanelInputs(units, layout, setting);
    if (!problems.any()) return layout;
    services.messages.ReportMessage(problems.text, platform::boxCritical,
                                    {.title = services.texts.caption(textPanelInputTitle)});
    return std::nullopt;
}

ErrorLines CheckPanelInputs(const Units& units, const FixedPanelLayout& layout, const PanelSetting& setting) {
    return PanelChecks(units, layout, setting).run();
}

bool PanelGroupsIncomplete(Services& services, const FixedPanelLayout& layout) {
    const auto report = [&](TextId missing) {
        tell(services, missing);
        return true;
    };
    for (Chord chord : bothChords) {
        if (layout.Groups[chord].empty()) return report(textNoPanels[chord]);
    }
    // Empty chords have to be dealt with before this loop, since a chord without panels also has
    // no main one and would get the wrong message.
    for (Chord chord : bothChords) {
        if (std::ranges::none_of(layout.Groups[chord], &PanelGroup::Main))
            return report(textNoMainPanels[chord]);
    }
    return false;
}

}  // namespace trelvapi
