// How the chords fare: their panels, their pins, their grades and the connection at a ridge.
#include "Builders.h"
#include "truss/checks/PanelChecks.h"
#include "truss/checks/Ratios.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

using platform::format;

namespace {

// One stretch of a chord between neighbouring pins, with its place in the model and its design
// results. The design is held by reference, so a Panel must not outlive the tables of the context
// that panelsOf was given.
struct Panel {
    int number = 0;  // from 1 at the chord's first pin
    int member = 0;
    const ChordMemberRecord& design;
};

// Leaves out the first and last members of the chord, which lie beyond its outer pins; a chord
// with nothing between them gives an empty list. With a first member of 25, member 26 becomes
// panel 1 and member 28 panel 3.
std::vector<Panel> panelsOf(const MessageContext& context, Chord chord) {
    const int endPiece = context.model.firstMember(chord);
    std::vector<Panel> panels;
    for (int member = endPiece + 1; member < context.model.lastMember(chord); ++member) {
        panels.push_back({member - endPiece, member, context.tables.ChordMemberDesign[member]});
    }
    return panels;
}

// A governing case of 0 means that no case governs; the force is then 0 and the case tables are
// not asked.
double governingForce(const MessageContext& context, int member, Sense sense) {
    const int designCase = context.tables.ChordPanelGoverningCase[member][sense];
    return designCase == 0 ? 0 : context.cases.forceInPanel(designCase, member, sense);
}

// The tension in one chord member at the ridge under one design case, and what the connection can
// take of it. The cases are ranked by percent, not by force.
struct RidgeTension {
    double force = 0;
    double allowable = 0;
    double percent = 0;
};

// Gives nothing for a tension of 5 lb or less. With an MSR capacity of 3000 lb, steel of 5000 lb
// and a duration factor of 0.9, the allowable force is min(2700, 5000) = 2700 lb, so 1350 lb are
// 50 percent.
std::optional<RidgeTension> ridgeTension(const MessageContext& context, int member, int designCase) {
    constexpr double negligibleForce = 5;  // lb
    // Takes the place of a division by an allowable force of 0.
    constexpr double percentWithoutCapacity = 999;
    const double force = context.cases.forceInPanel(designCase, member, Sense::tension);
    if (force <= negligibleForce) return std::nullopt;

    const RidgeConnectorRecord& connector = context.input.RidgeConnector;
    const int grade = context.chordMaterialID(context.job.design.Materials.Chords[Chord::top].DataMain);
    const double wood = grade == lvlGradeOfDoubleChords ? connector.TensionLVL : connector.TensionMSR;
    // The load duration changes the wood's capacity but not the steel's, so the factor must be
    // applied before the smaller of the two is taken.
    const double allowable =
        std::min(wood * context.cases.uncappedDurationFactor(designCase), connector.TensionSteel);
    return RidgeTension{force, allowable, allowable == 0 ? percentWithoutCapacity : 100 * force / allowable};
}

// The ratio of a pin on which a load stands: its force across the grain.
double BridgingPinRatio(const MessageContext& context, int node) {
    // A pin without a peak case rates 0, and the optional is not read further down.
    const std::optional<int> designCase = context.cases.PinShearPeakCase[node];
    if (!designCase) return 0;
    const MemberDesignTables& tables = context.tables;
    const ChordMaterialRow& grade = context.properties.ChordMaterialTable[tables.NodeChordRow[node]];
    const double capacity = grade.CrossGrainBendingForce[tables.NodePinZone[node]][tables.NodeRout[node]];
    // The factor belongs to the case that gave the peak, as shear and capacity must come from the
    // same loads.
    return ratioOf(context.cases.PinShearPeak[node],
                   context.cases.LoadDurationFactor(*designCase) * capacity);
}

// The distance from the bearing pin to the last pin before the main grade; none when that grade begins at the
// bearing.
std::optional<double> endGradeRun(const MessageContext& context, End end, int transitionNode) {
    const TrussModel& model = context.model;
    // The step inward is positive at one end and negative at the other, so one test serves both: a
    // node lies before the transition if it is nearer to the given end.
    const auto liesBefore = [&](int node) { return inward(end) * (transitionNode - node) > 0; };
    int member = context.index.SupportMembers[end].inner;
    if (!liesBefore(model.MemberNodes[member].at(end))) return std::nullopt;
    double run = 0;
    // Adds whole members until one reaches the transition, and leaves that one out. A transition
    // three pins in from the bearing pin gives the length of two members; one pin in gives a run
    // of 0, which still counts as found.
    for (; liesBefore(model.MemberNodes[member].at(other(end))); member += inward(end))
        run += model.MemberLength[member];
    return run;
}

}  // namespace

MessageLines bLightTrussWarning(const MessageContext& context) {
    constexpr double lightShare = 0.5;
    // The panel is held to half of its capacity, but its first pin only to the design limit: a pin
    // between the two does not stop the message.
    const auto worksHard = [&](const Panel& panel) {
        const PanelPointRecord& pin =
            context.tables.PanelPointDesign[context.model.MemberNodes[panel.member].start];
        return panel.design.largestRatio() > lightShare || context.exceedsLimit(pin.largestRatio());
    };
    // Bearings are rated in percent and panels in fractions, so the same half is 50 here and 0.5
    // above.
    const auto bearsHard = [](double percent) { return percent > 100 * lightShare; };
    const bool isLight = std::ranges::none_of(panelsOf(context, Chord::top), worksHard) &&
                         std::ranges::none_of(context.tables.DesignReactionPercent, bearsHard);
    return lineIf(context, isLight, textLightTruss);
}

// Looks for the highest percentage over both ridge members and all design cases. 1350 lb of 2700
// lb (50 percent) therefore goes before 1500 lb of 3750 lb (40 percent), though its force is
// smaller.
MessageLines bRidgeConnectionCaution(const MessageContext& context) {
    const std::optional<ByEnd<int>> members = RidgeNodeRange(context.model);
    if (!members) return {};
    std::optional<RidgeTension> worst;
    for (int member : *members) {
        for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase) {
            const std::optional<RidgeTension> found = ridgeTension(context, member, designCase);
            if (found && (!worst || found->percent > worst->percent)) worst = found;
        }
    }
    if (!worst) return {};

    // The limit only chooses the wording; a connection within it is reported too.
    const bool overloaded = worst->percent > context.control.DesignCapacityLimit;
    MessageText line = context.text(overloaded ? textRidgeOverloaded : textRidgeConnection);
    line = replaceAll(line, "<Design>", format(worst->force, "#,##0"));
    line = replaceAll(line, "<Allowable>", format(worst->allowable, "#,##0"));
    line = replaceAll(line, "<Control>", format(worst->percent, "#,##0"));
    if (context.input.Profile == TrussProfile::scissors || context.input.SpliceTensionConnector) {
        line += context.text(textInstallConnector);
    }
    return {line};
}

// Lists the panels above the limit in compression for which the panel table had no value, and only
// if the chord is analysed by that table.
MessageLines bChordPanelRatioCaution(const MessageContext& context) {
    constexpr int byPanelTable = 0;
    if (context.parameters.CompressionChordAnalysis != byPanelTable) return {};
    std::vector<std::string> entries;
    for (Chord chord : bothChords) {
        // Both chords share one list. Its length before the chord tells which entry is the chord's
        // first and so carries the name, as in "top chord 02, 04, bottom chord 02".
        const std::size_t before = entries.size();
        for (const Panel& panel : panelsOf(context, chord)) {
            if (panel.design.TarrowValueFound || !context.exceedsLimit(panel.design.CompressionRatio))
                continue;
            const std::string name =
                entries.size() == before ? context.word(textChordInSentence[chord]) + " " : "";
            entries.push_back(name + format(panel.number, "00"));
        }
    }
    return listLine(context, textPanelsWithoutTableValue, entries);
}

// Names each bottom panel with noticeable compression, overloaded or not, and the force of the
// case that governs it, as in "02= 1234.0".
MessageLines bBottomChordForceCaution(const MessageContext& context) {
    std::vector<std::string> entries;
    for (const Panel& panel : panelsOf(context, Chord::bottom)) {
        if (panel.design.CompressionRatio < noticeableCompression) continue;
        const double force = governingForce(context, panel.member, Sense::compression);
        entries.push_back(format(panel.number, "00") + "= " + forceText(context, force));
    }
    if (entries.empty()) return {};
    return {withForceUnit(context, textBottomChordInCompression) + " " + platform::join(entries, ", ")};
}

MessageLines bBridgingPinCaution(const MessageContext& context) {
    std::vector<std::string> entries;
    for (Chord chord : bothChords) {
        for (int node : pinsOf(context.model, context.input, chord)) {
            const double ratio = BridgingPinRatio(context, node);
            if (!context.exceedsLimit(ratio)) continue;
            // A node for which no pin number is found would be shown as pin 00.
            const int pin = PanelPointNumber(context.model, context.input, chord, node).value_or(0);
            entries.push_back(context.word(textChordInSentence[chord]) + " " + context.word(textPinWord) +
                              " " + format(pin, "00") + " = " + format(ratio, "#000.0%"));
        }
    }
    return listLine(context, textCrossGrainOverload, entries);
}

MessageLines bSeries10ChordMaterialCaution(const MessageContext& context) {
    if (!seriesRules(context.input.Series).onlyLvl) return {};
    const auto isLvl = [&](int row) { return context.chordMaterialID(row) == lvlGradeOfDoubleChords; };
    // The end grade counts only in a chord of several grades; in others DataEnd is not looked at.
    const auto isAllLvl = [&](const ChordGradeRecord& grades) {
        return isLvl(grades.DataMain) && (!grades.MultiGradeChord || isLvl(grades.DataEnd));
    };
    return lineIf(context, !std::ranges::all_of(context.job.design.Materials.Chords, isAllLvl),
                  textChordsShouldBeLvl);
}

MessageLines bEndChordMaterialCaution(const MessageContext& context, End end) {
    constexpr double pastLastPin = 2.5;  // inches
    if (context.input[end].EndIsCantilevered()) return {};
    const Chord chord = context.input[end].bearingChord();
    const ChordGradeRecord& grades = context.job.design.Materials.Chords[chord];
    const auto isSpecial = [&](int row) { return IsChordIndexGroup50(context.chordMaterialID(row)); };
    if (!isSpecial(grades.DataEnd) || isSpecial(grades.DataMain)) return {};

    const int pin = end == End::left ? grades.ChordTransitionPinLeft : grades.ChordTransitionPinRight;
    const auto run = endGradeRun(context, end, BridgingRowNode(context.model, context.input, chord, pin));
    if (!run) return {};
    const double length = context.bearings.BearingOffset[end] + *run + pastLastPin;
    const MessageText line =
        withLength(context, textEndGradeRuns, length, context.units.DecimalMask(2)) + ".";
    return {replaceAll(line, "<TrussEnd>", context.text(textEndInSentence[end]))};
}

}  // namespace trelvapi
