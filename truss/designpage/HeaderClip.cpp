/*
 * Turns a pin, a distance and a header size into the shop note for a clip, or into one box with
 * the numbered reasons against it. Opening fills the lists from the run's loads and the text
 * database, and must come before a note is asked for. The note then passes through two stages of
 * checks that share one list of objections; the second runs when the first found nothing. Errors
 * thrown on the way end in the traps of the two public entry points, as a general message.
 */
#include "HeaderClip.h"

#include "HeaderClearance.h"
#include "TransferBlocks.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/output/ShopNoteOutput.h"
#include "truss/properties/DataRow.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/ErrorTraps.h"
#include "truss/services/Lists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textBottomChordTooNear{7516}, textWebsNeed{7517}, textBearingPin{7518},
    textWebsNeedTooMuch{7519};
constexpr TextId textNoMaterials{7520}, textRidgePin{7521}, textLargestThatFits{7522}, textBelowMinimum{7523};
constexpr TextId textNotFilled{48519}, textNotCreated{48520};
constexpr TextId noteStandardPin{61123}, noteLargePin{61124}, textBetweenBolts{80015};
constexpr TextId largestOfDoubleChord{80013}, largestOfSingleChord{80014};

// Taken off the length from pin to header bottom to place the lower bolt: 9.12 - 1.125 = 7.995,
// which the note shows as 8.00.
constexpr double lowerBoltAboveHeaderBottom = 1.125;  // in
constexpr double hundredth = 0.01;                    // in

}  // namespace

// The numbered reasons against a header.
class HeaderClip::Objections {
public:
    // Joins the reason directly to what stands before it; a line break comes from addOnNewLine
    // alone, which puts one even before the first reason.
    void add(const std::string& reason) { all += plain(++count) + ". " + reason; }
    void addOnNewLine(const std::string& reason) {
        all += lineBreak;
        add(reason);
    }

    bool any() const { return count > 0; }
    const std::string& text() const { return all; }

private:
    std::string all;
    int count = 0;
};

Converted HeaderClip::inches(Text length) const {
    return engine.units.ConvertLength(length, baseUnit, baseUnit, engine.units.DecimalMask(2));
}

// A text that is no length leaves the former distance standing. An accepted one is kept in its
// converted form.
bool HeaderClip::enterDistance(Text typed) {
    const Converted distance = inches(typed);
    if (distance.refused()) return refuseLength(services, typed);
    txtDistance = distance.text;
    return true;
}

bool HeaderClip::open() {
    const auto fill = [this] {
        fillLists();
        const DataRow usual(services.texts.TextDB(), "qryChordToHeaderDistance",
                            {{"Enter Series", input.Series}});
        // Without a row for the series, the distance that the class starts with remains.
        if (usual.any()) txtDistance = usual.text(ScreenLanguage);
        return true;
    };
    return trapped(services, fill, [this](const Error&) { return refuse(services, textNotFilled); });
}

void HeaderClip::fillLists() {
    std::vector<int> nodes = CollectLoadPins(run.analysed.loadList, appliedOnHeader, Chord::top);
    // The trap in open turns this into its refusal, so the window has no empty list of pins to
    // offer.
    if (nodes.empty()) throw Error(errIndex, "No pin of the top chord carries a header.");
    // Node order is also the order of the pins: headers at nodes 23 and 7 are offered as pins 3
    // and 11.
    std::ranges::sort(nodes);
    // The list shows pin numbers, not nodes. checkedNote has to turn the chosen one back into its
    // node, as 4 into 9.
    for (const int node : nodes)
        cboPinNumber.AddItem(plain(PanelPointNumber(run.mesh.model, input, Chord::top, node).value_or(0)));

    FillListFromTable(services, cboDepth, noItem, "HeaderDepthForCBO");
    FillListFromTable(services, cboThickness, noItem, "HeaderThicknessForCBO");
    cboDepth.ListIndex(0);
}

// An Error from any step becomes one general refusal and no note. Such is the one that
// topToTopForWebs throws beside a vertical web.
std::optional<std::string> HeaderClip::createNote() {
    return trapped(
        services, [this] { return checkedNote(); },
        [this](const Error&) {
            refuse(services, textNotCreated);
            return std::nullopt;
        });
}

std::optional<std::string> HeaderClip::checkedNote() {
    // The row comes first because the checks need its minimum distance and the note its texts and
    // clip length.
    const DataRow materials(services.texts.TextDB(), "qryHeaderClipMaterials",
                            {{"Enter Series", input.Series}});
    if (!materials.any()) {
        refuse(services, textNoMaterials);
        return std::nullopt;
    }
    const HeaderPlace header{.node = BridgingRowNode(run.mesh.model, input, Chord::top,
                                                     toInt16(strictNumber(cboPinNumber.Text()))),
                             .topToTop = leadingNumber(txtDistance),
                             .depth = leadingNumber(cboDepth.Text()),
                             .plyThickness = leadingNumber(cboThickness.Text())};
    // A missing size would make the clearances look larger than they are. A missing distance needs
    // no test here, for it falls below the minimum in checkPlace.
    if (header.depth <= 0 || header.plyThickness <= 0)
        throw Error(errInvalidArgument, "The header has no size.");

    Objections objections;
    checkPlace(header, materials, objections);
    // Measuring waits for a permitted place. At a vertical web it throws, and the general message
    // would then hide the reasons already found.
    if (!objections.any()) checkClearances(header, objections);
    if (!objections.any()) return composeNote(header, materials);
    refuse(services, objections.text());
    return std::nullopt;
}

// All three tests run, so that a bearing pin with too short a distance is told both reasons at
// once.
void HeaderClip::checkPlace(const HeaderPlace& header, const DataRow& materials,
                            Objections& objections) const {
    const TrussModel& model = run.mesh.model;
    if (model.supportAt(header.node)) objections.addOnNewLine(text(textBearingPin));
    if (input.Profile == TrussProfile::scissors && header.node == model.RidgeNode)
        objections.addOnNewLine(text(textRidgePin));

    const double minimum = materials.number("MinimumTopToTop");
    // The unrounded minimum is compared, and a distance equal to it passes; rounding serves the
    // message.
    if (header.topToTop < minimum)
        objections.add(text(textBelowMinimum) + " " + plain(roundEven(minimum, 3)));
}

void HeaderClip::checkClearances(const HeaderPlace& header, Objections& objections) const {
    const HeaderClearance room(engine.records, run, header);
    const double missing = HeaderClearance::leastAboveBottomChord - room.aboveBottomChord();
    // The room is rounded to hundredths, so half of one separates a real lack from floating point
    // noise. In a truss 16 deep, a header of 5.5 at 7.25 has exactly 1.50 and passes; at 7.26 it
    // lacks 0.01 and is refused.
    if (missing > hundredth / 2) {
        // The offer stays a hundredth inside the limit: 7.26 - 0.01 = 7.25, less 0.01, gives 7.24.
        const double fitting = roundEven(roundEven(header.topToTop - missing, 2) - hundredth, 2);
        objections.add(text(textBottomChordTooNear) + lineBreak + "       " + text(textLargestThatFits) +
                       " " + plain(fitting));
    }
    // Asked even when the bottom chord is too near. The two answers can exclude each other, as at
    // most 1.49 against at least 2.97, and then no distance will do for this header.
    if (const std::optional<double> required = room.topToTopForWebs())
        objections.addOnNewLine(webObjection(*required));
}

std::string HeaderClip::webObjection(double required) const {
    // The limit depends on the chord. A need above it, such as 16.84 against 8, must not be
    // offered as a distance to enter, so another text names both figures.
    const double largest = services.texts.number(run.properties.Series.DoubleChord ? largestOfDoubleChord
                                                                                   : largestOfSingleChord);
    if (required <= largest) return text(textWebsNeed) + " " + inches(plain(required)).text;
    const std::string reason =
        replaceAll(text(textWebsNeedTooMuch), "<REQUIRED>", plain(roundEven(required, 2)));
    return replaceAll(reason, "<MAXIMUM>", plain(roundEven(largest, 2)));
}

// Expects a header that passed the checks; it tests nothing itself.
std::string HeaderClip::composeNote(const HeaderPlace& header, const DataRow& materials) const {
    // For a depth of 5.5 at 4.5 below the top, with a half chord of 0.88, this is 5.5 + 3.62 =
    // 9.12.
    const double pinToHeaderBottom =
        header.depth + HeaderClearance(engine.records, run, header).pinToHeader();
    const std::pair<Text, std::string> tags[] = {
        {"<WEB>", materials.text("Diameter Gage")},
        {"<NUMBER>", cboPinNumber.Text()},
        {"<DETAIL>", materials.text("Detail No")},
        {"<PTB>", inches(plain(pinToHeaderBottom - lowerBoltAboveHeaderBottom)).text},
        {"<DBBH>", text(textBetweenBolts)},
    };
    // A double chord series takes the standard text whatever the pin. This goes by the series
    // number of the input, while the count of clips below goes by the properties of the run.
    const bool isStandard =
        run.tables.NodePinZone[header.node] == standardPin || isDoubleChordSeries(input.Series);
    std::string note = text(isStandard ? noteStandardPin : noteLargePin);
    for (const auto& [tag, value] : tags) note = replaceAll(note, tag, value);

    const int clips = run.properties.Series.DoubleChord ? 2 : 1;
    // Each clip reaches past the header's bottom by its end length. A clip of 10.62 in. makes
    // 0.885 ft, and a pair 1.77.
    const double feet = clips * (pinToHeaderBottom + materials.number("Clip Pin To End")) / inchesPerFoot;
    return note + totalFeetMark(services.texts, roundEven(feet, 3));
}

}  // namespace trelvapi
