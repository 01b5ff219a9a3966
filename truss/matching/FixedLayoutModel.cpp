// From the panel points of a given layout to the nodes, supports and members of its model.
#include <algorithm>

#include "FixedLayoutBuilder.h"
#include "truss/geometry/Cantilevers.h"
#include "truss/geometry/Members.h"
#include "truss/geometry/NodeCoordinates.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

namespace {

using Kind = PanelPointKind;

// Takes out only the first line with these words. An equal line further down stays, and a list
// without such a line is left as it is.
void removeLine(std::vector<MessageText>& lines, const std::string& words) {
    const auto line = std::ranges::find(lines, words, &MessageText::words);
    if (line != lines.end()) lines.erase(line);
}

}  // namespace

// Numbers the nodes. Answers false when one chord has more pins than the webs can reach, or a support has
// none.
bool FixedLayoutBuilder::NumberFixedLayoutNodes() {
    model.MemberCount = 0;
    model.CentrePinTable = {};
    // Both coordinate tables are emptied here because numberChord only ever grows them, so rows of
    // a longer earlier layout would otherwise survive.
    resetRows(0, model.NodeX, model.NodeY);
    // Each chord counts in steps of two, so the last numbers must be neighbours. Last nodes 25 and
    // 24 give a NodeCount of 25, while 25 and 22 would leave a gap at 24 and are refused.
    const int lastTop = numberChord(Chord::top), lastBottom = numberChord(Chord::bottom);
    if (std::abs(lastTop - lastBottom) != 1) return failWith(textPanelsNotPossible[Chord::bottom]);
    model.NodeCount = std::max(lastTop, lastBottom);

    // For a single pin bearingPoint answers the same place on both sides, and the support then
    // gets no second node. Of two pins, the left one is stored first at either end of the truss.
    for (End end : bothEnds) {
        const std::optional<int> first = bearingPoint(end, End::left), last = bearingPoint(end, End::right);
        if (!first || !last) return report(textWebMissesBearingPin[end], platform::boxInformation);
        const PanelPoints& row = points[input[end].bearingChord()];
        model.SupportNodes[end] = {row[*first].NodeNumber,
                                   first == last ? std::nullopt : std::optional(row[*last].NodeNumber)};
    }

    // Place 0 means that no ridge was found, and node 0 stands for the same. The node can be read
    // only now that numberChord has filled in NodeNumber.
    model.RidgeNode = state.RidgePoint > 0 ? points[Chord::top][state.RidgePoint].NodeNumber : 0;
    // A radius pitched truss keeps its RidgeNode but gets no hinge there.
    const bool isHinged = hasRidge(input.Profile) && input.Profile != TrussProfile::radiusPitched;
    model.RidgeHinge = isHinged ? std::optional(model.RidgeNode) : std::nullopt;
    model.RadiusRidgeShiftApplied = false;

    resetRows(model.NodeCount, model.NodeDofTable);
    NumberDegreesOfFreedom(model);
    FinishNodeCoordinates(model);
    return true;
}

// Gives the chord every second node, and answers the last.
int FixedLayoutBuilder::numberChord(Chord chord) {
    // Starts two below the chord's first node, because addNode steps forward before it places
    // anything.
    int node = firstNode(input, chord) - 2;
    const auto addNode = [&](Point place) {
        node += 2;
        // The chords share these tables and the bottom one is numbered second. Its node 2 must not
        // cut a table that the top chord has already stretched to 25, hence the maximum.
        for (Table<double>* table : {&model.NodeX, &model.NodeY})
            table->resize(std::max(node, table->last()));
        moveNode(model, node, place);
        return node;
    };
    // One point may take several numbers, but its NodeNumber remains the first. If a marked point
    // has node 6, its centre pin becomes 8 at the same place, and the next point gets 10.
    for (FixedLayoutPoint& point : points[chord]) {
        point.NodeNumber = addNode({point.x, point.y});
        // The apex of a scissors truss is two nodes, apexWidth apart. layChord has already shifted
        // the points to the right of it by the same width.
        if (point.Kind == Kind::bottomRidge) addNode({point.x + apexWidth, point.y});
        if (point.CentrePinMark)
            model.CentrePinTable[EndChordToCode(chord, *point.CentrePinMark)] = addNode({point.x, point.y});
    }
    return node;
}

// A cantilever is as long as the input says, whatever its panels add up to.
void FixedLayoutBuilder::AdjustRightEndNodes() {
    // Needs the numbers and supports from NumberFixedLayoutNodes. Only the last node of each chord
    // moves: with the bearing at 240 and an extension of 48 it goes to 288, even if the panels
    // ended at 287.5. Its height follows the chord's slope from the last pin.
    if (!overhangs(End::right)) return;
    const double bearingX = model.NodeX[innerSupportNode(model, End::right)];
    for (Chord chord : bothChords) {
        const PanelPoints& row = points[chord];
        const double x = bearingX + chords.CantileverChordExtension[EndChordToCode(chord, End::right)];
        const Point lastPin = pointOf(model, row[row.last() - 1].NodeNumber);
        moveNode(model, row[row.last()].NodeNumber, lastPin.along(std::tan(slope(chord, End::right)), x));
    }
}

bool FixedLayoutBuilder::BuildFixedLayoutMembers() {
    // Done again although NumberFixedLayoutNodes has done it, since AdjustRightEndNodes moves
    // nodes without finishing them.
    FinishNodeCoordinates(model);
    model.WebMemberCount = CountWebs();
    model.TopChordMemberCount = points[Chord::top].size() - 1;
    // The comparison adds one member for a scissors truss, the piece between its two apex nodes:
    // 12 points give 11 panels and 12 members.
    model.BottomChordMemberCount =
        points[Chord::bottom].size() - 1 + (input.Profile == TrussProfile::scissors);
    dimensionMembers(model);
    context.mesh.webAngles.EndWebMode = {endsOnOppositeChord(End::left), endsOnOppositeChord(End::right)};
    model.LeftEndPatternFlag = endsOnOppositeChord(End::left);

    const Properties& properties = context.properties;
    // A reference, so the result also stays in the mesh for later readers. Each build sets it
    // anew, and a failure of BuildWebMembers counts as a short web without WebsTooShort being
    // asked.
    bool& hasShortWeb = context.mesh.webAngles.ShortWebFlag;
    hasShortWeb = !BuildWebMembers(context.services, input, properties, model) ||
                  WebsTooShort(model, input, properties.Series);
    if (hasShortWeb) return failWith(textFixedWebTooShort);
    if (!BuildTopChordMembers(input, properties, model)) return failWith(textPanelsNotPossible[Chord::top]);
    if (!BuildBottomChordMembers(input, properties, model))
        return failWith(textPanelsNotPossible[Chord::bottom]);
    return true;
}

// Every web joins the two chords, so the top points alone are counted; adding the bottom ones
// would count webs twice. A top point with the targets 2 and 3 adds two.
int FixedLayoutBuilder::CountWebs() const {
    int webs = 0;
    for (const FixedLayoutPoint& point : points[Chord::top]) {
        for (const std::optional<int>& target : point.WebTarget) webs += target.has_value();
    }
    return webs;
}

bool FixedLayoutBuilder::CheckFixedLayoutEnds() {
    // The exchange empties the remembered words as the line goes, so one warning is taken back
    // only once.
    if (!state.lastWebWarning.empty())
        removeLine(context.display.warnings, std::exchange(state.lastWebWarning, {}));

    bool areSound = true;
    // The &= does not stop at the first fault, so both ends are checked and each can give its own
    // message.
    for (End end : bothEnds) areSound &= overhangs(end) ? checkCantilever(end) : checkEndWeb(end);
    if (!areSound) return false;

    // The last point of the bearing chord must be the last node: else the webs have not come out even, and a
    // last pin has none.
    const PanelPoints& bearing = points[input.RightEnd.bearingChord()];
    return bearing[bearing.last()].NodeNumber == model.NodeCount ||
           failWith(textPanelsNotPossible[Chord::bottom]);
}

bool FixedLayoutBuilder::checkCantilever(End end) {
    // A count that cannot be made, for want of a pin or of an outward web, is refused like a
    // mismatch.
    const std::optional<CantileverPanels> panels = CantileverPanelCounts(end);
    const bool hasTwoPins = model.SupportNodes[end].secondPin.has_value();
    if (panels && !PanelCountMismatch(hasTwoPins, panels->bearing, panels->opposite)) return true;
    context.display.lstOverLoaded.Clear();
    return list(textCantileverPanelsDiffer);
}

bool FixedLayoutBuilder::checkEndWeb(End end) {
    if (input[end].EndIsCantilevered()) return report(textCantileverMissing[end], platform::boxInformation);
    // Reads the first or the last web, so the members must have been built and WebMemberCount must
    // be set.
    const int web = end == End::left ? 1 : model.WebMemberCount;
    if (model.MemberNodes[web].at(end) == model.SupportNodes[end].pin) return true;
    if (end == End::left || isUsers) return report(textWebMissesBearingPin[end], platform::boxInformation);

    // Reached only for the right end of a layout that is not the user's. The layout is still
    // refused, but with a line among the warnings instead of a message box; its words are kept so
    // that the next check can remove it.
    const MessageText warning = texts.sGetmessage(textWebMissesBearingPin[end]);
    context.display.warnings.push_back(warning);
    state.lastWebWarning = warning.words;
    return false;
}

}  // namespace trelvapi
