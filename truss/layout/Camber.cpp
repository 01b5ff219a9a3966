#include "Camber.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "truss/geometry/MeshQuestions.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/Services.h"

namespace trelvapi {
namespace {

// A chord between the supports, taken as one straight line.
struct ChordLine {
    double length = 0;
    double cosine = 1;
};

ChordLine chordLine(const LayoutContext& context, Chord chord) {
    const TrussModel& model = context.mesh.model;
    const ByEnd<int> span = spanMembers(model, context.input, chord);
    double weightedAngles = 0, lengths = 0;
    for (int member = span[End::left]; member <= span[End::right]; ++member) {
        if (member == model.ScissorsApexMember) continue;
        weightedAngles += std::acos(std::min(model.MemberCos[member], 1.0)) * model.MemberLength[member];
        lengths += model.MemberLength[member];
    }
    const double cosine = std::cos(weightedAngles / lengths);
    return {context.chords.DesignSpan / cosine, cosine};
}

bool isFreeEnd(const TrussInput& input, Chord chord, End end) {
    return bearsOnTopChord(input.BearingLocation, end) != (chord == Chord::top);
}

// How many ends of a chord give way. A chord that bears at both ends has none, and keeps its panels.
int freeEndCount(const TrussInput& input, Chord chord) {
    return isFreeEnd(input, chord, End::left) + isFreeEnd(input, chord, End::right);
}

// The plant cuts the webs of a rounded ridge as if it had a kink.
Table<double> lengthsBeforeBending(const TrussModel& model) {
    if (!model.RadiusRidgeShiftApplied) return model.MemberLength;
    TrussModel kinked = model;
    RestoreRadiusRidgeNodes(kinked);
    return kinked.MemberLength;
}

// Stretches the panels, and answers what they gain together. The free ends give it up, so that the chord
// keeps its length.
double stretchChord(const LayoutContext& context, Chord chord) {
    const int freeEnds = freeEndCount(context.input, chord);
    if (freeEnds == 0) return 0;

    const TrussModel& model = context.mesh.model;
    CamberResults& camber = context.layout.camber;
    const double strain = chord == Chord::top ? camber.CamberRatio : -camber.CamberRatio;
    double gain = 0;
    for (int member = model.firstMember(chord) + 1; member < model.lastMember(chord); ++member) {
        camber.CamberedMemberLengths[member] += strain * model.MemberLength[member];
        gain += strain * model.MemberLength[member];
    }
    for (End end : bothEnds) {
        if (isFreeEnd(context.input, chord, end))
            camber.CamberedMemberLengths[EndMember(model, chord, end)] -= gain / freeEnds;
    }
    return gain;
}

// By how much the ends of a chord come closer, horizontally, when it is bent.
double arcShortfall(const ChordLine& line, double radius) {
    if (line.length < 1) return 0;
    return std::abs((2 * radius * std::sin(line.length / (2 * radius)) - line.length) * line.cosine);
}

// The vertical webs share the top chord's gain. A value that has all but settled stays, so that the passes
// end.
void setEndShift(ByEnd<double>& CamberEndShift, const TrussInput& input, double topChordGain) {
    const int verticalWebs = input.LeftEnd.VerticalWeb + input.RightEnd.VerticalWeb;
    for (End end : bothEnds) {
        const double shift = input[end].VerticalWeb ? topChordGain / verticalWebs : 0;
        if (!isSameLength(shift, CamberEndShift[end])) CamberEndShift[end] = shift;
    }
}

void bendChords(const LayoutContext& context, double rise) {
    const double depth = EffectiveDepth(context.mesh.model, context.input, context.properties.Series);
    const double lengthChange = 8 * depth * rise / chordLine(context, Chord::bottom).length;
    ByChord<ChordLine> changed;
    for (Chord chord : bothChords) {
        if (freeEndCount(context.input, chord) > 0) changed[chord] = chordLine(context, chord);
    }
    const double changedLength = changed[Chord::top].length + changed[Chord::bottom].length;

    CamberResults& camber = context.layout.camber;
    camber.CamberedMemberLengths = lengthsBeforeBending(context.mesh.model);
    camber.CamberRatio = changedLength > 0 ? lengthChange / changedLength : 0;
    if (camber.CamberRatio == 0) return;

    setEndShift(context.mesh.request.CamberEndShift, context.input, stretchChord(context, Chord::top));
    stretchChord(context, Chord::bottom);
    BuildPanelGroups(context, PanelLengths::cambered);
    const double radius = depth / camber.CamberRatio;
    camber.CamberChordDifference =
        arcShortfall(changed[Chord::bottom], radius) - arcShortfall(changed[Chord::top], radius);
}

void feedBack(const LayoutContext& context, const PanelFeedback& feedback, const Table<double>& lengths,
              PanelLengths kind) {
    const TrussModel& model = context.mesh.model;
    MessageRoutine& messages = context.services.messages;
    bool allTaken = true;
    for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
        if (member == model.ScissorsApexMember) continue;
        if (feedback(model.MemberNodes[member].end, lengths[member], model.MemberCos[member], kind)) continue;
        messages.ReportMessage("Debug: Problems with Fixed Panels Length Feedback, element " +
                               std::to_string(member));
        allTaken = false;
    }
    if (!allTaken) messages.ReportMessage("Debug:Feedback to fixed panels is broken.");
}

}  // namespace

bool ApplyCamber(const LayoutContext& context, double CamberComputed, const PanelFeedback& feedback) {
    TrussModel& model = context.mesh.model;
    CamberResults& camber = context.layout.camber;
    if (!IsMeshValid(model, context.input)) return false;

    ShiftRadiusRidgeNodes(model, context.chords);
    BuildPanelGroups(context);
    bendChords(context, CamberComputed);
    if (context.options.FixedLayoutRequested) {
        if (feedback) {
            feedBack(context, feedback, model.MemberLength, PanelLengths::plain);
            feedBack(context, feedback, camber.CamberedMemberLengths, PanelLengths::cambered);
        }
        BuildPanelGroups(context);  // the cambered groups have left their own main length in the model
    }
    for (Chord chord : bothChords)
        camber.MainPanelLengths[chord] = MainPanelLengths(context, chord, SecondMain::skip);
    return true;
}

}  // namespace trelvapi
