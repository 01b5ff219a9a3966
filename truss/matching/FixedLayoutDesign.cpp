/*
 * Turns a given panel layout into a truss model and sends that model through the final design.
 * TryFixedLayout resets the mesh records, places the clips, takes the layout from the form or the
 * job, checks the panel counts, expands the groups and builds. The FixedLayoutState ties the steps
 * together: the build fills its points, the design and the camber write lengths back into them,
 * and the rebuild after camber reads them. The same state must therefore go to the build first and
 * to the design or camber afterwards.
 */
#include "FixedLayoutDesign.h"

#include "FixedLayoutBuilder.h"
#include "FixedLayoutMesh.h"
#include "PanelInputCheck.h"
#include "platform/Texts.h"
#include "truss/design/FinalLayout.h"
#include "truss/design/RunSteps.h"
#include "truss/geometry/ClipCapacities.h"
#include "truss/geometry/MeshSteps.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

// Between the first and the last pin
constexpr int endPieces = 2;
constexpr int fewestTopPanels = fewestTopMembers - endPieces;
constexpr ByChord<int> mostPanels{mostTopMembers - endPieces, mostBottomMembers - endPieces};

// The groups of the dialog leave out the piece before the first pin, which the tables count.
void presetMainGroups(const FixedPanelLayout& layout, PanelGroupTables& tables) {
    // When several groups of a chord are marked Main, the last one wins. A main group 1 on the
    // form is stored as 2. A chord without one keeps the value that takeLayout has reset.
    for (Chord chord : bothChords) {
        for (int group = 1; group <= layout.Groups[chord].last(); ++group) {
            if (layout.Groups[chord][group].Main) tables.PresetMainGroup[chord] = group + 1;
        }
    }
}

std::optional<FixedPanelLayout> takeLayout(const DesignContext& context, LayoutSource source,
                                           double topChordBeyondPin) {
    // A stored layout skips the form checks and leaves the preset main groups alone.
    if (source == LayoutSource::stored) return context.job.design.PanelLayout;

    // Cleared first because presetMainGroups writes only the chords that have a main group; the
    // other chord would keep the preset of an earlier run.
    context.run.layout.groups.PresetMainGroup = {};
    const auto layout =
        ApplyPanelInputs(context.units, context.forms.gfrmPanels,
                         {context.job.input, context.job.design.PanelLayout, topChordBeyondPin});
    if (!layout || PanelGroupsIncomplete(context.services, *layout)) return std::nullopt;
    presetMainGroups(*layout, context.run.layout.groups);
    return layout;
}

// What is wrong with the numbers of panels; empty when both chords have one that can be built.
MessageText faultOfPanelCounts(const TextDatabase& texts, const FixedPanelLayout& layout) {
    // Only the top chord has a lower limit. Both chords have an upper one.
    if (panelCount(layout.Groups[Chord::top]) < fewestTopPanels) {
        return replaceAll(texts.sGetmessage(textTooFewTopPanels), "<Minimum Panel Count>",
                          std::to_string(fewestTopPanels));
    }
    for (Chord chord : bothChords) {
        if (panelCount(layout.Groups[chord]) <= mostPanels[chord]) continue;
        return replaceAll(texts.sGetmessage(textTooManyPanels[chord]), "<Maximum Panel Count>",
                          std::to_string(mostPanels[chord]));
    }
    return {};
}

// Of the four end pieces the layout only gives the first.
FixedPanels ExpandPanelGroups(const FixedPanelLayout& layout) {
    FixedPanels panels{layout.BearingPins, layout.FirstWeb, layout.NumberWebs, {}};
    for (Chord chord : bothChords) {
        Table<double>& list = panels.PanelLists[chord];
        // Entry 1 of each list is the piece before the first pin. The bottom chord gets 0 here, as
        // ComputeEndDistances works out its length from the first web.
        list.add(chord == Chord::top ? layout.EndToLeftFirstPin : 0);
        // Groups of 1 x 0.1 and 11 x 24 behind an end piece of 3 give 3, 0.1 and eleven times 24.
        // A negative quantity counts as none; without the max, resize would drop entries already
        // in the list.
        for (const PanelGroup& group : layout.Groups[chord])
            list.resize(list.last() + std::max(group.Quantity, 0), group.Length);
        list.add(0);
    }
    return panels;
}

// Builds the model under clips that have been placed.
bool buildModel(const MeshContext& context, FixedLayoutState& state, const FixedPanelLayout& layout) {
    MeshRecords& mesh = context.mesh;
    const bool isBuilt =
        !mesh.bearings.BearingFailureFlag && BuildFixedLayoutMesh(context, state, ExpandPanelGroups(layout));
    // Set after the build, because BuildFixedLayoutMesh clears the text when it starts. This also
    // covers clips that had failed before it, when the build is not even tried.
    if (mesh.bearings.BearingFailureFlag) state.FixedLayoutFailureText = mesh.bearings.clipFault;
    if (!isBuilt) return false;

    SetClipCapacities(context);  // by the chord that the layout leaves beyond the left pin
    mesh.model.MainPanelLength = mainLength(layout.Groups[context.input.LeftEnd.bearingChord()]);
    return true;
}

bool RunFixedLayout(const DesignContext& context, FixedLayoutState& state, LayoutSource source) {
    MeshRecords& mesh = context.run.mesh;
    mesh.request.CurrentTemplate = noTemplate;
    mesh.model = {};
    mesh.obstacle.reset();
    // Must follow the reset of the model, which would wipe it.
    mesh.model.MeshRunCount = 1;
    state.FixedLayoutFailureText.clear();

    const auto build = [&](const MeshContext& entered) {
        const PreparedMeshInputs prepared(entered);
        const MeshContext on = prepared.context();
        ByEnd<double> firstWebAngles;
        // The clips come before the layout, since the form's values are applied with the length of
        // top chord beyond the first pin.
        placeClipsAnew(on, firstWebAngles);

        const auto layout = takeLayout(context, source, on.chords.ChordCutoffLength[Segment::topLeft]);
        if (!layout) return false;
        // The counts are checked before buildModel expands the groups, which adds a list entry for
        // every panel, however large the quantity typed in.
        const MessageText fault = faultOfPanelCounts(context.services.texts, *layout);
        if (fault.empty()) return buildModel(on, state, *layout);
        context.services.messages.ReportMessage(fault, platform::boxInformation);
        return false;
    };
    return withMeshContext(context, build) && hasValidMesh(context);
}

// The callback holds the state by reference, so the state must outlive it. It answers false for a
// node that has no point, and overwrites the cosine for either kind of length.
PanelFeedback FeedbackPanelLength(FixedLayoutState& state) {
    return [&state](int node, double length, double cosine, PanelLengths kind) {
        for (PanelPoints& points : state.Points) {
            const auto point = std::ranges::find(points, node, &FixedLayoutPoint::NodeNumber);
            if (point == points.end()) continue;
            (kind == PanelLengths::plain ? point->PanelLength : point->SecondLength) = length;
            point->DirectionCosine = cosine;
            return true;
        }
        return false;
    };
}

// The clips have cut the left ends, whose lengths the camber has handed back.
void takeLeftEnds(ByChord<PanelPoints>& points, const ChordGeometry& chords) {
    for (Chord chord : bothChords) {
        const double slope = chords.TrussChordSlope[EndChordToCode(chord, End::left)];
        const FixedLayoutPoint& pin = points[chord][2];
        // Point 2 is the first pin, and its PanelLength is the piece that leads to it. On a level
        // chord a pin at 3 with a length of 3 puts the end at 0.
        points[chord][1].x = pin.x - std::cos(slope) * pin.PanelLength;
        points[chord][1].y = pin.y - std::sin(slope) * pin.PanelLength;
    }
}

// A first top pin that stands over its support stays there.
void stretchPanels(ByChord<PanelPoints>& points, const TrussEndInput& left, double stretch) {
    // The length stored at point 2 reaches from the chord's end to the first pin, so starting at 3
    // keeps that pin in place. The loop stops before the last point, leaving the right end piece
    // unstretched.
    const ByChord<int> first{left.IsTopChordBearing || left.VerticalWeb ? 3 : 2, 2};
    for (Chord chord : bothChords) {
        for (int place = first[chord]; place < points[chord].last(); ++place)
            points[chord][place].PanelLength *= stretch;
    }
}

}  // namespace

FixedLayoutDesign fixedLayoutDesign(const DesignContext& context) {
    return [context] {
        // A new state for each run, so no points or failure text carry over.
        FixedLayoutState state;
        DesignWithFixedLayout(context, state, LayoutSource::dialog);
    };
}

void DesignWithFixedLayout(const DesignContext& context, FixedLayoutState& state, LayoutSource source) {
    if (TryFixedLayout(context, state, source)) return DesignFixedLayout(context, state);

    // The failure stays silent unless the user asked for the fixed layout and the job does not
    // match panels.
    if (!context.options.FixedLayoutRequested || matchesPanels(context.job.input.Matching)) return;
    context.services.messages.ReportMessage(fixedLayoutFailure(context.services.texts, state),
                                            platform::boxInformation);
}

bool TryFixedLayout(const DesignContext& context, FixedLayoutState& state, LayoutSource source) {
    const bool isBuilt = trapped(
        context.services, [&] { return RunFixedLayout(context, state, source); },
        [&](const platform::Error& error) {
            state.FixedLayoutFailureText = error.what();
            return false;
        });
    // A build can stop halfway, so its partial model is removed here.
    if (!isBuilt) ClearMesh(context.run.mesh.model);
    return isBuilt;
}

MessageText fixedLayoutFailure(const TextDatabase& texts, const FixedLayoutState& state) {
    return texts.sGetmessage(textFixedLayoutFailed) + lineBreak + state.FixedLayoutFailureText;
}

void DesignFixedLayout(const DesignContext& context, FixedLayoutState& state) {
    context.view.showGeometry();
    designFinalMesh(context, FeedbackPanelLength(state));
}

bool ApplyCamberToFixedLayout(const DesignContext& context, FixedLayoutState& state, double camber,
                              double factor) {
    constexpr double leastCamberRatio = 0.00001;
    // Stored first, as ApplyCamber is not passed the camber itself.
    context.job.design.CamberComputed = camber;
    if (!ApplyCamber(context, FeedbackPanelLength(state))) return false;
    const double ratio = context.run.layout.camber.CamberRatio;
    // Without a stretch to apply, the model is not rebuilt, but the points already hold the
    // SecondLength and DirectionCosine from the camber.
    if (std::abs(ratio) < leastCamberRatio || factor == 0) return true;

    // The ends are taken before the stretch, which may change the very PanelLength they are
    // measured with.
    takeLeftEnds(state.Points, context.job.chords);
    stretchPanels(state.Points, context.job.input.LeftEnd, 1 + factor * ratio);
    return withMeshContext(context, [&](const MeshContext& mesh) {
        return FixedLayoutBuilder(mesh, state).RebuildFixedLayoutModel();
    });
}

}  // namespace trelvapi
