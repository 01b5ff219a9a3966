/*
 * Checks the webs named on the Materials form against the table of tubes, and turns the form into
 * the rows that a design works with. A web's label is split into diameter and gauge, and each row
 * of the table then runs through a list of rules on holes, forks and bearings until one row suits.
 * When none does, the row of the design still counts if the web is as the design left it. The
 * error list and the storing of webs both go through this one check, so they agree on what is
 * sound. Chord grades take a shorter way, from the chosen entries and the two transition pins
 * straight to a record.
 */
#include "MaterialRules.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/checks/SharedPins.h"
#include "truss/geometry/ChordIndexTables.h"
#include "truss/records/SeriesRules.h"
#include "truss/selection/EndWebs.h"
#include "truss/selection/SelectWebs.h"
#include "truss/services/MessageRoutine.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textNoSuchSize{6503}, textWrongHoles{6504}, textForkDoesNotSuit{6508};
constexpr TextId textNotChecked{6512}, textSupportBetweenTransitions{6513}, textForkForClip{6514};
constexpr TextId textForkBetweenTransitions{6515}, textNoMaterial{6519}, textWrongKind{6520};
// Pairs by end hold the text for the left end first, then the one for the right.
constexpr ByEnd<TextId> textNoStarterWeb{TextId{6506}, TextId{6507}};
constexpr ByEnd<TextId> textNeighbourNotForked{TextId{6509}, TextId{6510}};

constexpr TextId textWeb{6517}, titleWebMaterials{6518};
constexpr TextId textSecondWebNotForked{6525}, textWebNumber{6526}, textNeedsForkAtEnd{6527};
constexpr TextId textTransitionsOutOfOrder{6528}, textRidgeWebsDiffer{6531};

// "1.00016" is read as the diameter "1.000" and the gauge "16".
constexpr std::size_t diameterCharacters = 5, gaugeCharacters = 2;  // of a tube's label
// A tube with 0 there has plain ends.
constexpr int forkedTube = 1, splitTube = 2;                        // SplitOrForkTensionWeb

// Spaces alone count as blank too.
bool isBlank(const quenmar::cListBox& box) {
    return trimmed(box.Text()).empty();
}

bool isForked(const MaterialsForm& form, int web, End webEnd) {
    return forksOf(chosenPlace(form, WebColumn::endOption, web))[webEnd];
}

// One web as the form has it, against one tube after the other.
class WebInput {
public:
    WebInput(const MaterialsForm& form, int web, TransitionWebs transitions, double diameter, double gauge)
        : form(form), web(web), transitions(transitions), diameter(diameter), gauge(gauge) {}

    // The first row without a fault wins, so the order of the table is an order of preference.
    // When no row suits, the reason is that of the last row, which may be of quite another size:
    // it is then textNoSuchSize, even if an earlier row failed for its forks.
    WebCheck findRow() const {
        TextId reason = textNoSuchSize;
        for (int row = 1; row <= tubes.last(); ++row) {
            const Fault fault = firstFault(tubes[row]);
            if (!fault) return {specialRowFor(row), textWebIsSound, endOption, zone};
            reason = *fault;
        }
        return {.reason = reason};
    }

private:
    using Tube = WebMaterialRow;
    using Fault = std::optional<TextId>;

    static Fault unless(bool holds, TextId fault) { return holds ? Fault() : fault; }

    Fault firstFault(const Tube& tube) const {
        // The order decides which reason is given, as the first fault ends the check. Size comes
        // first, so the later reasons are found only for tubes of the size that was named.
        static constexpr Fault (WebInput::*rules[])(const Tube&) const = {
            &WebInput::hasSize,
            &WebInput::hasHoles,
            &WebInput::forksAtLargePins,
            &WebInput::isKindOfEnds,
            &WebInput::suitsSupport<End::left>,
            &WebInput::suitsEndOfTruss<End::left>,
            &WebInput::suitsSupport<End::right>,
            &WebInput::suitsEndOfTruss<End::right>,
            &WebInput::takesEndOption,
            &WebInput::liesBetweenForks,
        };
        for (const auto rule : rules) {
            if (const Fault fault = (this->*rule)(tube)) return fault;
        }
        return std::nullopt;
    }

    Fault hasSize(const Tube& tube) const {
        // The comparison is exact, so the number in the table must be the very one that the
        // label's text gives.
        return unless(tube.Diameter == diameter && tube.Gauge == gauge, textNoSuchSize);
    }

    Fault hasHoles(const Tube& tube) const {
        // In the standard zone TransitionWeb is not looked at. A large pin takes no transition
        // tube, and a transition web needs a tube with the standard code that is also marked for
        // transition holes.
        const bool suits = zone == standardPin ? tube.PinCodeID == standardPin
                           : zone == largePin
                               ? tube.PinCodeID == largePin && tube.TransitionWeb == 0
                               : tube.PinCodeID == standardPin && tube.TransitionWeb == transitionHoles;
        return unless(suits, textWrongHoles);
    }

    Fault forksAtLargePins(const Tube&) const {
        // A transition web has its large pin at the outer end, and a fork may sit there alone.
        // With transitions at 3 and 22, web 3 may be forked at its left and web 22 at its right,
        // but neither at the other end or at both.
        const auto isOuterEndOfTransition = [&](End side) {
            return web == (*transitions)[side] && forksOf(endOption)[side] &&
                   !forksOf(endOption)[other(side)];
        };
        // The transitions may be absent, so they are read only once the zone is known to be
        // transitionHoles.
        return unless(endOption == 0 || zone == largePin ||
                          (zone == transitionHoles && std::ranges::any_of(bothEnds, isOuterEndOfTransition)),
                      textForkBetweenTransitions);
    }

    Fault isKindOfEnds(const Tube& tube) const {
        // Forked ends need a tube made for them, and plain ends need one that is not.
        return unless((endOption > 0) == (tube.SplitOrForkTensionWeb > 0), textWrongKind);
    }

    template <End webEnd>
    Fault suitsSupport(const Tube& tube) const {
        // Two ends are in play: `webEnd` is the end of the web, and `support` the side of the
        // truss whose bearing is there. An end without a bearing passes.
        const std::optional<End> support = supportAt(webEnd);
        if (!support) return std::nullopt;
        // The web must lie outside the transition on its side. With a left transition at 3, web 1
        // gives (3 - 1) * 1 = 2 and passes. With the transition at 1 the product is 0, and the web
        // is refused.
        if (transitions && ((*transitions)[*support] - web) * inward(*support) <= 0)
            return textSupportBetweenTransitions;
        const bool isUnderCantilever =
            form.job.chords.CantileverChordExtension[EndChordToCode(Chord::top, *support)] > 0;
        if (!isUnderCantilever && !tube.StarterAllowed[*support]) return textNoStarterWeb[webEnd];
        // A cantilevered end asks for no fork at its bearing.
        if (input[webEnd].EndIsCantilevered()) return std::nullopt;
        return hasForks(WebEndNode(model, input, pairs, web, webEnd, input.BearingClipRecords[*support]));
    }

    template <End end>
    Fault suitsEndOfTruss(const Tube& tube) const {
        // Concerns the end web and its neighbour inward, such as webs 1 and 2 at the left. Any
        // other web passes, and so does every web when no end web is found.
        const std::optional<int> endWeb = FirstWebAtEndNode(model, input, index, end, EndWeb::inner);
        const bool isSecond = endWeb == web - inward(end);
        if (endWeb != web && !isSecond) return std::nullopt;
        return hasForks(AdjacentEndWeb(model, input, pairs, web, end, tube, isSecond));
    }

    Fault takesEndOption(const Tube& tube) const {
        const int kind = tube.SplitOrForkTensionWeb;
        // After isKindOfEnds this can refuse only a kind that is neither 0, forked nor split. A
        // forked end takes either of the last two.
        return unless(kind == forkedTube || kind == (endOption == 0 ? 0 : splitTube), textForkDoesNotSuit);
    }

    Fault liesBetweenForks(const Tube& tube) const {
        if (!isSpecialCompressionWeb(tube)) return std::nullopt;
        for (const End webEnd : bothEnds) {
            // The neighbour has to be forked at the end that faces this web. Where there is no
            // neighbour, as at the end of the truss, nothing is asked.
            if (pairs.has(web - inward(webEnd)) && !liesInFork(webEnd)) return textNeighbourNotForked[webEnd];
        }
        return std::nullopt;
    }

    std::optional<End> supportAt(End webEnd) const {
        return model.supportAt(model.MemberNodes[web].at(webEnd));
    }

    bool liesInFork(End webEnd) const {
        const int neighbour = web - inward(webEnd);
        return pairs.has(neighbour) && isForked(form, neighbour, other(webEnd));
    }

    Fault hasForks(const std::optional<ForkedEnds>& asked) const {
        // The answer may concern another web than this one, and then nothing is needed here. The
        // options are bits, so forks beyond those needed do no harm: if 2 is needed, 3 passes and
        // 1 does not.
        const int needed = asked && asked->web == web ? endOptionOf(asked->marked) : 0;
        return unless((endOption & needed) == needed, textForkForClip);
    }

    // Between two forks a double chord takes the stronger kind of the same tube.
    int specialRowFor(int row) const {
        // Both ends must be held, each by a bearing or by the fork of the neighbour. A web with
        // forks of its own, or a tube that is already special, keeps its row.
        const auto isHeld = [&](End webEnd) { return supportAt(webEnd) || liesInFork(webEnd); };
        if (!isDoubleChordSeries(input.Series) || endOption != 0 || tubes[row].SpecialCompressionWeb != 0 ||
            !std::ranges::all_of(bothEnds, isHeld))
            return row;
        // The first special row after this one decides. If it has another label or the wrong
        // holes, the search ends there and the plain row stays.
        for (int later = row + 1; later <= tubes.last(); ++later) {
            const Tube& tube = tubes[later];
            if (isSpecialCompressionWeb(tube))
                return sameText(tube.Label, tubes[row].Label) && !hasHoles(tube) ? later : row;
        }
        return row;
    }

    // The order of these members matters: the later ones are initialised from `form`, `web` and
    // `transitions`, which must therefore stand before them.
    const MaterialsForm& form;
    const int web;
    const TransitionWebs transitions;
    const double diameter, gauge;

    const TrussModel& model = form.model;
    const TrussInput& input = form.input;
    const Table<Tube>& tubes = form.properties.WebMaterialTable;
    const Table<WebDesign>& pairs = form.run.tables.Webs;  // for their places in the pairs
    const ChordIndexTables& index = form.run.analysed.index;
    const int endOption = chosenPlace(form, WebColumn::endOption, web);
    const int zone = pinZonesWith(transitions, model, input).Webs[web].PinZones;
};

// Whether the design left the ends of this web and of those beside it as they are. It knows more ways to end
// a web than the rules of this page, as under a vertical web at a bottom bearing.
bool endsAsDesigned(const MaterialsForm& form, int web) {
    const Table<WebDesign>& designed = form.run.tables.Webs;
    for (const int other : {web - 1, web, web + 1}) {
        // The first and the last web lack a neighbour on one side.
        if (!designed.has(other)) continue;
        const auto& [left, right] = designed[other].SideFlag.entries;
        if (chosenPlace(form, WebColumn::endOption, other) != endOptionOf({left > 0, right > 0}))
            return false;
    }
    // A web that the design does not know cannot be as designed. Callers rely on this before they
    // look it up.
    return designed.has(web);
}

// The row of a web that is as the design left it; else 0.
int rowOfDesign(const MaterialsForm& form, int web, Text label, TransitionWebs transitions) {
    const Table<WebDesign>& designed = form.run.tables.Webs;
    const Table<WebMaterialRow>& tubes = form.properties.WebMaterialTable;
    // The order of the tests matters: endsAsDesigned makes sure that the web exists in the design
    // before its row is read. Label and pin zone must agree as well, since new transitions can
    // change the holes of a web whose boxes were not touched.
    const bool isSame =
        endsAsDesigned(form, web) && tubes.has(designed[web].MaterialRow) &&
        sameText(tubes[designed[web].MaterialRow].Label, label) &&
        pinZonesWith(transitions, form.model, form.input).Webs[web].PinZones == designed[web].PinZones;
    return isSame ? designed[web].MaterialRow : 0;
}

std::vector<std::string> transitionErrors(const MaterialsForm& form) {
    const quenmar::cListBox &first = transitionBox(form, End::left),
                            &second = transitionBox(form, End::right);
    // A blank second box reads as less than a number in the first, so "4" and "" are reported as
    // out of order, and "" and "4" as half blank. Equal numbers pass here and are refused by
    // CheckMaterialInputs.
    if (leadingNumber(second.Text()) < leadingNumber(first.Text()))
        return {form.texts.caption(textTransitionsOutOfOrder)};
    if (isBlank(first) != isBlank(second))
        return {"Both web transition locations must be blank or have values."};
    return {};
}

// Twin chords that bear on the bottom one need a fork at the pin that the first two webs share.
std::vector<std::string> endWebErrors(const MaterialsForm& form) {
    // Looks at the outer end of the second web, where it meets the first. Ends that are still as
    // designed are excused.
    const auto lacksFork = [&](End end, int web) {
        const TrussEndInput& support = form.input[end];
        return hasTwinChords(form.input.Series) && !support.IsTopChordBearing &&
               !support.EndIsCantilevered() && !isForked(form, web, end) && !endsAsDesigned(form, web);
    };
    const TextDatabase& texts = form.texts;
    const int lastButOne = form.model.WebMemberCount - 1;
    std::vector<std::string> lines;
    if (lacksFork(End::left, 2)) lines.push_back(texts.caption(textSecondWebNotForked));
    if (lacksFork(End::right, lastButOne))
        lines.push_back(texts.caption(textWebNumber) + plain(lastButOne) + " " +
                        texts.caption(textNeedsForkAtEnd));
    return lines;
}

bool ridgeWebsDiffer(const MaterialsForm& form) {
    if (form.input.Profile != TrussProfile::scissors) return false;
    // Starts at the last web but one, so that there is always a web to the right to compare with.
    // The two that meet at the ridge must name the same tube.
    for (int web = form.model.WebMemberCount - 1; web >= 1; --web) {
        if (form.model.MemberNodes[web].end == form.model.RidgeNode)
            return chosenEntry(form, WebColumn::material, web) !=
                   chosenEntry(form, WebColumn::material, web + 1);
    }
    return false;
}

}  // namespace

WebCheck CheckMaterialInputs(const MaterialsForm& form, int web) {
    // One web cannot lead both to the standard pins and back.
    const TransitionWebs transitions = ReadWebTransitions(form);
    // Without transitions both boxes must be blank. Text that cannot be read as transitions is
    // thus refused, and not taken for a truss that has none.
    const bool areValid =
        transitions ? (*transitions)[End::left] < (*transitions)[End::right]
                    : isBlank(transitionBox(form, End::left)) && isBlank(transitionBox(form, End::right));
    if (!areValid) return {.reason = textTransitionsNotValid};

    const std::string label = chosenEntry(form, WebColumn::material, web);
    // The length is checked before the label is cut. Six or eight characters give textNoMaterial,
    // while seven that are no numbers, such as "1.000xx", give textNotChecked.
    if (label.size() != diameterCharacters + gaugeCharacters) return {.reason = textNoMaterial};
    const std::optional<double> diameter = wholeNumber(label.substr(0, diameterCharacters));
    const std::optional<double> gauge = wholeNumber(label.substr(diameterCharacters));
    if (!diameter || !gauge) return {.reason = textNotChecked};
    const WebCheck check = WebInput(form, web, transitions, *diameter, *gauge).findRow();
    // The design is asked only after the rules have found no row, so a row that they accept comes
    // before the designed one.
    const int row = check.MaterialRow > 0 ? 0 : rowOfDesign(form, web, label, transitions);
    if (row == 0) return check;
    return {row, textWebIsSound, chosenPlace(form, WebColumn::endOption, web),
            form.run.tables.Webs[web].PinZones};
}

std::vector<std::string> webErrors(const MaterialsForm& form, TextId webPrefix) {
    std::vector<std::string> lines = transitionErrors(form);
    if (lines.empty()) lines = endWebErrors(form);
    if (!lines.empty()) return lines;

    for (int web = 1; web <= form.model.WebMemberCount; ++web) {
        const WebCheck check = CheckMaterialInputs(form, web);
        if (check.MaterialRow > 0) continue;
        lines.push_back(form.texts.caption(webPrefix) + plain(web) + ": " + form.texts.caption(check.reason));
        // Bad transitions fail every web in the same way, so one line is enough.
        if (check.reason == textTransitionsNotValid) return lines;
    }
    if (ridgeWebsDiffer(form)) lines.push_back(form.texts.caption(textRidgeWebsDiffer));
    return lines;
}

bool StoreWebRows(MessageRoutine& messages, const MaterialsForm& form, Table<WebDesign>& webs) {
    // The rows are gathered in a copy, so that a web that fails late leaves `webs` as it was.
    Table<WebDesign> stored = webs;
    for (int web = 1; web <= stored.last(); ++web) {
        const WebCheck check = CheckMaterialInputs(form, web);
        if (check.MaterialRow == 0) {
            const TextDatabase& texts = form.texts;
            messages.ReportMessage(
                texts.caption(textWeb) + " " + plain(web) + ":  " + texts.caption(check.reason), boxOK,
                {.title = texts.caption(titleWebMaterials)});
            return false;
        }
        const ByEnd<bool> forks = forksOf(check.endOption);
        // The record is built anew, and only EndSupport is carried over from the old one. Fields
        // that are not named here fall back to their defaults.
        stored[web] = {.EndSupport = webs[web].EndSupport,
                       .MaterialRow = check.MaterialRow,
                       .PairPosition = std::nullopt,
                       .SideFlag = {forks[End::left], forks[End::right]},
                       .PinZones = check.zone};
    }
    // Reached only when every web has passed.
    webs = std::move(stored);
    return true;
}

ChordGradeRecord StoreChordGrades(const MaterialsForm& form, Chord chord) {
    const ChordControls row(form.controls, chord);
    const int main = chosenGrade(form, row.mainGrades);
    const auto [left, right] = ReadChordTransitionPins(form, chord).pins.entries;
    // Both fields name the main row, so DataEnd holds a valid choice even without transitions.
    if (!left || !right) return {.DataEnd = main, .DataMain = main};
    // The values go by position: the end grade stands before the main one, and the left pin before
    // the right.
    return {true, chosenGrade(form, row.endGrades), main, *left, *right};
}

}  // namespace trelvapi
