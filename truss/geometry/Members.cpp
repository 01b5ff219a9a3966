/*
 * Turns numbered nodes into members by walking the node numbers: a web joins a node to the next
 * number, and a chord member joins it to the next but one, as the numbers alternate between the
 * chords. The walks step over the centre pins of double bearings. The member counts must be set
 * and dimensionMembers called first, and the nodes must have their coordinates. Webs come first,
 * then the top and the bottom chord, and the first member that cannot be built stops the work.
 */
#include "Members.h"

#include <algorithm>
#include <cmath>

#include "TextNumbers.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

// Inches
constexpr double shortestTopChordRun = 0.15;
// The least length of the first and the last member of a chord, tested once the whole chord is
// built.
constexpr double shortestEndMember = 0.2;
constexpr double apexMemberLength = 0.00001;
constexpr double onePinTolerance = 0.001;

// WebE is converted with this, while the chord's modulus is taken as it stands.
constexpr double psiPerKsi = 1000;
constexpr double inertiaBetweenBearingPins = 1e-8;  // of the chord's: double pins do not clamp it

// The analysis begins with the strongest tube, as no web has been chosen yet.
const WebMaterialRow& firstGuessOfWeb(const Services& services, const Properties& properties) {
    constexpr int neverGuessedID = 18;
    const WebMaterialRow* strongest = nullptr;
    for (const WebMaterialRow& row : properties.WebMaterialTable) {
        // A series whose only large-pin web is the excluded one ends in the error below, just like
        // a series without any.
        if (row.PinCodeID != largePin || row.WebMaterialID == neverGuessedID) continue;
        // The comparison is strict, so of several rows with equal Tension the first in the table
        // wins.
        if (!strongest || row.Tension > strongest->Tension) strongest = &row;
    }
    if (strongest) return *strongest;
    throw engineError(services, textNoWebMaterial);
}

// Notes the member at both of its nodes. A node has room for one member that starts there and one
// that ends there in each table, which is why webs and chord members use separate tables.
void join(TrussModel& model, Table<MembersAtNode>& atNodes, int member, int start, int end) {
    model.MemberNodes[member] = {start, end};
    atNodes[start].starting = member;
    atNodes[end].ending = member;
}

// The webs step over the node that lies across from a pair of bearing pins.
int nextWebStart(const TrussModel& model, const TrussInput& input, int previous) {
    // If the web before started at 6 and the centre pin is 8, the start moves from 7 to 9. The
    // webs 7-8 and 8-9 are left out, and the next one joins 9 and 10.
    int start = previous + 1;
    for (End end : bothEnds) {
        if (model.CentrePinTable[EndChordToCode(other(input[end].bearingChord()), end)] == start + 1)
            start += 2;
    }
    return start;
}

int nextChordNode(const TrussModel& model, Chord chord, int node) {
    // A centre pin is no joint of the chord, so the member runs past it: with a centre pin at 8,
    // the member from 6 ends at 10 instead of 8.
    const auto isCentredAt = [&](End end) {
        return model.CentrePinTable[EndChordToCode(chord, end)] == node + 2;
    };
    return node + (std::ranges::any_of(bothEnds, isCentredAt) ? 4 : 2);
}

bool joinsBearingPins(const TrussModel& model, int member) {
    return model.isBearingPin(model.MemberNodes[member].start) &&
           model.isBearingPin(model.MemberNodes[member].end);
}

bool isLongEnough(const TrussModel& model, const PanelSizeLimits& sizes, Chord chord, int member) {
    const double run =
        model.NodeX[model.MemberNodes[member].end] - model.NodeX[model.MemberNodes[member].start];
    const bool isPanel = member != model.firstMember(chord) && member != model.lastMember(chord) &&
                         !joinsBearingPins(model, member);
    const double shortestPanel = isPanel ? sizes.MinimumSpecialPanelSizeAsRead : 0;
    return chord == Chord::top ? run > std::max(shortestTopChordRun, shortestPanel) : run >= shortestPanel;
}

// Makes the member between the two nodes at the apex, which are one pin: it only hands the chord's force on.
// Answers false when a web at the end of the truss has drawn one of them away.
bool makeApexMember(TrussModel& model, int member) {
    model.MemberKind[member] = MemberType::bar;
    // The two nodes coincide, so a measured length would be 0 and the direction a division by 0. A
    // tiny fixed length and a level direction avoid both.
    model.MemberLength[member] = apexMemberLength;
    model.MemberCos[member] = 1;
    model.MemberSin[member] = 0;
    model.ScissorsApexMember = member;
    return NodeDistance(model, model.MemberNodes[member].start, model.MemberNodes[member].end) <
           onePinTolerance;
}

bool buildChordMember(const TrussInput& input, const Properties& properties, TrussModel& model, Chord chord,
                      int member) {
    const auto [start, end] = model.MemberNodes[member];
    // These values are set before the apex is recognised: makeApexMember changes the kind to a bar
    // but leaves modulus, area and inertia as set here.
    model.MemberKind[member] = MemberType::beam;
    model.MemberModulus[member] = properties.Series.ChordDeflectionE;
    model.MemberArea[member] = properties.wholeChordSection().Area;
    model.MemberInertia[member] = properties.wholeChordSection().MomentOfInertia;

    // The ridge node is on the top chord, so its number falls between those of the bottom chord
    // member below it: node 12 lies over the member from 11 to 13.
    const bool isUnderRidge = chord == Chord::bottom && model.RidgeNode == start + 1;
    if (isUnderRidge && input.Profile == TrussProfile::scissors) return makeApexMember(model, member);
    if (isUnderRidge && input.Profile == TrussProfile::pitched && input.SpliceTensionConnector) {
        model.SpliceMember = member;
    }
    if (joinsBearingPins(model, member)) model.MemberInertia[member] *= inertiaBetweenBearingPins;
    if (!isLongEnough(model, properties.PanelSizes, chord, member) || !measureMember(model, member))
        return false;

    if (chord == Chord::top && input.Profile == TrussProfile::radiusPitched) {
        // The length now comes from the saved coordinates. The direction is a quotient by
        // MemberLength, so it has to be set again after the change.
        model.MemberLength[member] = std::hypot(model.SavedNodeX[end] - model.SavedNodeX[start],
                                                model.SavedNodeY[end] - model.SavedNodeY[start]);
        setMemberDirection(model, member);
    }
    return true;
}

bool buildChord(const TrussInput& input, const Properties& properties, TrussModel& model, Chord chord) {
    int start = firstNode(input, chord);
    for (int member = model.firstMember(chord); member <= model.lastMember(chord); ++member) {
        const int end = nextChordNode(model, chord, start);
        // Must come before join, which would otherwise write past the node tables. It happens when
        // the counts promise more members than the nodes can carry.
        if (end > model.NodeCount) return false;
        join(model, model.NodeChordMembers, member, start, end);
        if (!buildChordMember(input, properties, model, chord, member)) return false;
        start = end;
    }
    return model.MemberLength[model.firstMember(chord)] >= shortestEndMember &&
           model.MemberLength[model.lastMember(chord)] >= shortestEndMember;
}

}  // namespace

void dimensionMembers(TrussModel& model) {
    // The bottom chord has the highest member numbers, so its last member is also the total.
    model.MemberCount = model.lastMember(Chord::bottom);
    resetRows(model.MemberCount, model.MemberNodes, model.MemberKind, model.MemberModulus, model.MemberArea,
              model.MemberInertia, model.MemberLength, model.MemberCos, model.MemberSin);
    resetRows(model.NodeCount, model.NodeWebMembers, model.NodeChordMembers);
}

bool BuildWebMembers(const Services& services, const TrussInput& input, const Properties& properties,
                     TrussModel& model) {
    const double area = firstGuessOfWeb(services, properties).Area;
    // This is the start before the first web, and nextWebStart adds at least 1: the first web
    // joins 3 and 4, or 4 and 5 with the pattern flag.
    int start = model.LeftEndPatternFlag ? 3 : 2;
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        start = nextWebStart(model, input, start);
        // A web also needs node start + 1, so the last node cannot start one.
        if (start >= model.NodeCount) return false;
        join(model, model.NodeWebMembers, web, start, start + 1);
        model.MemberKind[web] = MemberType::bar;
        model.MemberModulus[web] = properties.Miscellaneous.WebE * psiPerKsi;
        model.MemberArea[web] = area;
        if (!measureMember(model, web)) return false;
    }
    return true;
}

bool BuildTopChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model) {
    return buildChord(input, properties, model, Chord::top);
}

bool BuildBottomChordMembers(const TrussInput& input, const Properties& properties, TrussModel& model) {
    // buildChord sets these only when it meets such a member, so those of an earlier mesh have to
    // be forgotten first.
    model.ScissorsApexMember = model.SpliceMember = std::nullopt;
    return buildChord(input, properties, model, Chord::bottom);
}

bool buildMembers(const Services& services, const TrussInput& input, const Properties& properties,
                  TrussModel& model) {
    return BuildWebMembers(services, input, properties, model) &&
           BuildTopChordMembers(input, properties, model) &&
           BuildBottomChordMembers(input, properties, model);
}

bool measureMember(TrussModel& model, int member) {
    const double length = NodeDistance(model, model.MemberNodes[member].start, model.MemberNodes[member].end);
    model.MemberLength[member] = length;
    // Written this way round, the test also refuses a length that is not a number. MemberLength
    // holds the bad value all the same.
    if (!(length > 0)) return false;
    setMemberDirection(model, member);
    return true;
}

// The length must not be 0. It need not be the distance between the nodes as they stand, which the
// curved top chord relies on.
void setMemberDirection(TrussModel& model, int member) {
    const auto [start, end] = model.MemberNodes[member];
    model.MemberCos[member] = (model.NodeX[end] - model.NodeX[start]) / model.MemberLength[member];
    model.MemberSin[member] = (model.NodeY[end] - model.NodeY[start]) / model.MemberLength[member];
}

}  // namespace trelvapi
