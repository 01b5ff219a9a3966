/*
 * Makes room for the first diagonal beside a vertical web by sliding bottom chord pins at that
 * end. VerticalWebEnd works out the least angles and rules out a slope that leaves no room for any
 * diagonal. It then keeps the pins if they already fit, evens out the first panels, or tilts the
 * diagonal in steps. Both ends work directly on the context's model, so a copy is taken first and
 * put back if an end or the rebuilding of members fails. The angle and failure count of each end
 * are kept outside the model and outlast that return.
 */
#include "VerticalWebs.h"

#include <algorithm>

#include "Angles.h"
#include "Members.h"
#include "NodeCoordinates.h"
#include "Point.h"
#include "QWVirtualForms/cListBox.h"
#include "TextNumbers.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr int mostFailuresInARow = 100;

double leastAngleOfTable(const Properties& properties) {
    // Starts above any real angle, so the first row replaces it.
    double least = 999;
    for (const WebToWebAngle& row : properties.WebToWebAngles) least = std::min(least, row.Minimum);
    return least;
}

double withRoomForMatching(const TrussInput& input, End end, double angle) {
    // The angle is raised only where the opposite end is the matched one, or when the centre
    // panels do the matching.
    if (matchedEnd(input.Matching) != other(end) && input.Matching != MatchingMode::centrePanels)
        return angle;
    const MatchedWebAngle& rule = seriesRules(input.Series).frame.matchedWebAngle;
    return angle < rule.below ? rule.becomes : angle;
}

// One end with a vertical web. Its pins count from 0, the foot of that web, along the zigzag: the even ones
// are on the bottom chord. Angles are degrees.
class VerticalWebEnd {
public:
    VerticalWebEnd(const MeshContext& context, End end, VerticalWebLimits limits)
        : context(context), end(end) {
        const double ofTable = leastAngleOfTable(context.properties);
        const double ofThisEnd = withRoomForMatching(context.input, end, ofTable);
        double& ofTubes = context.mesh.webAngles.EndPairAngle[end];
        // Zero or less means that no angle has been set for this end yet. The table's angle then
        // becomes the starting value, and the count of failures begins anew.
        if (ofTubes <= 0) {
            ofTubes = ofThisEnd;
            context.mesh.VerticalWebFailureCount[end] = 0;
        }
        besideVertical = std::max(ofTubes, ofThisEnd);
        // Depends on the angle set just above. With the default limit of 99 and a table that asks
        // for none, the angle beside the vertical web applies between the other webs too.
        betweenWebs = ofTable > 0 ? ofTable : std::min(limits.betweenWebs, besideVertical);
        webToChord = std::min(limits.webToChord, context.properties.WebAngles.MinimumWebChordAngle);
    }

    // The three angles have to fit into the right angle between web and chord, which a falling
    // chord narrows. With 39 and 42 degrees and a fall of 14, the sum is 39 + 42 + 14 = 95, and
    // there is no room.
    bool HasRoomForEndWeb() const { return besideVertical + webToChord - riseInward(Chord::bottom) <= 89.9; }

    // Moves the first pins. A failure may leave them moved.
    bool AdjustEndPanels() {
        if (outOfPlumb() > mostOutOfPlumb) return false;
        if (CheckFirstDiagonal()) return true;
        const int panels = panelsAtEnd();
        // The even spacing first leaves out the panel after the special ones, but takes at least
        // two. If it fails, the tilting starts from the pins as that attempt left them.
        return panels >= 2 && (EqualizeEndPanels(std::max(2, panels - 1)) || TiltFirstDiagonal());
    }

private:
    int node(int pin) const {
        // On a cantilever the vertical web stands one node further in.
        return nodeFromEnd(model, end, (context.input[end].EndIsCantilevered() ? 4 : 3) + pin);
    }
    Point point(int pin) const { return pointOf(model, node(pin)); }
    double distance(int from, int to) const { return NodeDistance(model, node(from), node(to)); }
    double outOfPlumb() const { return std::abs(point(1).x - point(0).x); }

    double riseInward(Chord chord) const {
        return inward(end) * degreesOf(endSlope(context.chords, chord, end));
    }

    double angleAt(int pin, int toward, int andToward) const {
        const Point one = point(toward) - point(pin), two = point(andToward) - point(pin);
        // Cross and dot product together give an angle from 0 to 180 without dividing, so a right
        // angle needs no special case.
        return degreesOf(std::atan2(std::abs(one.x * two.y - one.y * two.x), one.x * two.x + one.y * two.y));
    }

    bool meetsChord(Chord chord, double fromVertical) const {
        // Between a level chord and a web 50 degrees from the vertical there are 40 degrees; a
        // chord rising inward adds its slope to that.
        return webToChord <= riseInward(chord) + 90 - fromVertical;
    }

    bool CheckFirstDiagonal() const {
        const double angle = angleAt(1, 0, 2);
        return angle >= besideVertical && meetsChord(Chord::top, angle) && meetsChord(Chord::bottom, angle);
    }

    bool CheckEndWebAngles() const {
        // Reads pins up to the fourth, which is why AdjustEndPanels asks for at least two panels.
        return angleAt(1, 0, 2) >= besideVertical && angleAt(1, 2, 3) >= webToChord &&
               angleAt(2, 1, 3) >= betweenWebs && angleAt(3, 2, 4) >= betweenWebs;
    }

    // How many panels may change: the special panels of the bottom chord, at least two, and the one after
    // them. A short truss has fewer.
    int panelsAtEnd() const {
        const Segment bottom = EndChordToCode(Chord::bottom, end);
        const CantileverRun& run = context.mesh.cantilevers[bottom];
        const int special = context.input[end].EndIsCantilevered()
                                ? std::max(run.CantileverPanelCount, std::min(2, run.panels()))
                                : std::max(2, context.mesh.currentTemplate().TemplatePanelCounts(bottom));
        for (int panel = 1; panel <= special; ++panel) {
            // The far bottom pin of the panel after this one. Once it runs off either end of the
            // truss, only the panels before it count, and that may be none.
            const int beyond = node(2 * panel + 2);
            if (beyond > model.NodeCount || beyond <= 2) return panel - 1;
        }
        return special + 1;
    }

    // Slides a bottom chord pin to that distance from the one before it.
    void PlaceNodeAlong(int pin, double length) {
        const Point along = (point(pin) - point(pin - 2)).unit();
        // A pin that was already moved may have passed this one, which turns the direction round.
        // Panels of 10, 4 and 40 have a mean of 18: the first pin goes to 18, past the second at
        // 14, and the negative length still sends the second inward to 36.
        moveNode(model, node(pin), point(pin - 2) + along * (along.x * inward(end) < 0 ? -length : length));
    }

    bool EqualizeEndPanels(int panels) {
        double mean = 0;
        for (int panel = 1; panel <= panels; ++panel) mean += distance(2 * panel - 2, 2 * panel) / panels;
        // Tested before the first move, so this failure leaves the pins in place.
        if (mean > context.properties.PanelSizes.MaxTopPanelLength) return false;
        // Works inward, since each pin is placed from the one just moved. Panels of 14.225 and
        // 28.45 both become 21.34, and on a straight chord the last pin ends where it was.
        for (int panel = 1; panel <= panels; ++panel) PlaceNodeAlong(2 * panel, mean);
        return CheckEndWebAngles();
    }

    bool TiltFirstDiagonal() {
        // Tries up to six angles, two degrees apart, and gives up early once the diagonal would
        // lie too flat against the top chord.
        for (int more = 0; more <= 10 && meetsChord(Chord::top, besideVertical + more); more += 2) {
            // Height times tangent is the run that the angle needs. The lean of the web is added,
            // because the run is counted from its foot and not from its head.
            PlaceNodeAlong(2, distance(0, 1) * std::tan(radiansOf(besideVertical + more)) + outOfPlumb());
            if (CheckEndWebAngles()) return true;
        }
        return false;
    }

    const MeshContext& context;
    const End end;
    TrussModel& model = context.mesh.model;
    double besideVertical = 0, betweenWebs = 0, webToChord = 0;  // the least angles
};

void noteLackOfRoom(const MeshContext& context, End end) {
    // The count rises before it is compared, so the hundredth failure still passes and the next
    // one gives the message.
    if (++context.mesh.VerticalWebFailureCount[end] <= mostFailuresInARow) return;
    // The stop flag also keeps the message from being listed again by later failures.
    if (context.control.DesignStopFlag || !context.display.stopButtonEnabled) return;
    context.display.lstOverLoaded.AddItem(context.services.texts.caption(textNoRoomForVerticalWeb[end]));
    context.control.DesignStopFlag = true;
}

bool FitEndVerticalWeb(const MeshContext& context, End end, VerticalWebLimits limits) {
    if (!context.input[end].VerticalWeb) return true;
    VerticalWebEnd webs(context, end, limits);
    if (!webs.HasRoomForEndWeb()) {
        noteLackOfRoom(context, end);
        return false;
    }
    // Room for the slope ends the row of failures, even if the pins then find no place.
    context.mesh.VerticalWebFailureCount[end] = 0;
    return webs.AdjustEndPanels();
}

bool rebuildMembers(const MeshContext& context) {
    // The pins have moved, so the coordinates are finished before members are built from them.
    FinishNodeCoordinates(context.mesh.model);
    return buildMembers(context.services, context.input, context.properties, context.mesh.model);
}

}  // namespace

std::optional<MeshObstacle> InsertVerticalWebs(const MeshContext& context, VerticalWebLimits limits) {
    if (!context.input.LeftEnd.VerticalWeb && !context.input.RightEnd.VerticalWeb) return std::nullopt;

    TrussModel before = context.mesh.model;
    // The right end is not tried after the left has failed. If the right fails, the copy also
    // takes back what was moved at the left.
    if (FitEndVerticalWeb(context, End::left, limits) && FitEndVerticalWeb(context, End::right, limits) &&
        rebuildMembers(context)) {
        return std::nullopt;
    }
    context.mesh.model = std::move(before);
    return MeshObstacle::verticalWeb;
}

}  // namespace trelvapi
