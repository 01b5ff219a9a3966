/*
 * Searches for a layout with the truss turned end for end, then carries the result back to the
 * real job. layOutFromOtherEnd turns copies of the job and its loads and gives them a run of their
 * own; searchAsEntered takes that run from the properties through a first layout and the search to
 * a final mesh. Only then does takeTurnedLayout touch the caller's mesh. Ask differsFromOtherEnd
 * first: layOutFromOtherEnd does not check whether turning is allowed or worthwhile.
 */
#include "TurnedSearch.h"

#include <algorithm>
#include <cmath>

#include "LayoutSearch.h"
#include "RunStart.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "truss/geometry/TurnedLayout.h"
#include "truss/input/ChordSlopes.h"
#include "truss/input/InputReader.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// A search without a view: nobody looks at a truss the wrong way round.
class UnseenSearch : public DesignView {
public:
    explicit UnseenSearch(DesignView& view) : view(view) {}

    // Pauses and the wish to stop still reach the real view, so the user can end this search too.
    // Calls not overridden here keep the behaviour of DesignView.
    void pauseAfterTrial() override { view.pauseAfterTrial(); }
    bool stopWanted() override { return view.stopWanted(); }

private:
    DesignView& view;
};

BearingChords turnedRound(BearingChords chords) {
    if (chords == BearingChords::topBottom) return BearingChords::bottomTop;
    return chords == BearingChords::bottomTop ? BearingChords::topBottom : chords;
}

// Turns a load round: its places count from the left grid line.
void turnRound(const TrussInput& input, TrussGroupLoad& load) {
    // On a span of 480, a load from 60 to 180 becomes 420 to 300, and the swap below makes it 300
    // to 420.
    load.LoadStartLocation = input.ReferenceSpan - load.LoadStartLocation;
    load.LoadEndLocation = input.ReferenceSpan - load.LoadEndLocation;
    if (isDistributed(load) || load.LoadTypeID == LoadType::roaming)
        std::swap(load.LoadStartLocation, load.LoadEndLocation);
    if (isDistributed(load)) {
        // The intensities go with their places: 100 falling to 50 becomes 50 rising to 100.
        std::swap(load.StartDeadLoad, load.EndDeadLoad);
        std::swap(load.StartLiveLoad, load.EndLiveLoad);
    }
    load.DeadThrust = -load.DeadThrust;
    load.LiveThrust = -load.LiveThrust;
    // For an axial load this number names an end; for the other types it is left as it is.
    if (load.LoadTypeID == LoadType::axial)
        load.ReferenceLocationID = numberOf(other(End{load.ReferenceLocationID}));
}

// Whether the search may turn the truss round. What a user has fixed counts from the left.
bool canBeTurnedRound(const DesignContext& context) {
    const JobRecords& job = context.job;
    return context.options.SearchTurnedRound && !job.input.RestrictToUniformLayout &&
           !matchesPanels(job.input.Matching) && !job.design.UserFixedMaterials &&
           !job.design.Bridging.BridgingLocationsLocked;
}

// Takes the load as a copy and evens out what may differ, so that the plain comparison can decide
// the rest. Subtracting from the span leaves rounding: 299.996 counts as 300, while 299.98 does
// not.
bool isSameLoad(TrussGroupLoad load, const TrussGroupLoad& other) {
    constexpr double samePlace = 0.01;  // inches
    for (const auto place : {&TrussGroupLoad::LoadStartLocation, &TrussGroupLoad::LoadEndLocation,
                             &TrussGroupLoad::LoadLength}) {
        if (std::abs(load.*place - other.*place) < samePlace) load.*place = other.*place;
    }
    // Neither the number nor the comment loads the truss.
    load.LoadNumber = other.LoadNumber;
    load.LoadComment = other.LoadComment;
    return load == other;
}

bool isAlikeFromBothEnds(const DesignContext& context) {
    const TrussInput& input = context.job.input;
    const StoredLoadGroups& loads = context.run.loads.groups;
    // The chords are compared first, which spares turning the loads of a truss that is unlike
    // anyway. Groups are paired by position, but loads within a group in any order: on a span of
    // 480, point loads at 100 and 380 come back as 380 and 100.
    return CheckSymmetry(input, context.job.chords, Cutoffs::compared) &&
           std::ranges::equal(loads.Groups, turnedRound(input, loads).Groups,
                              [](const TrussLoadGroup& group, const TrussLoadGroup& turned) {
                                  return std::ranges::is_permutation(group.Loads, turned.Loads, isSameLoad);
                              });
}

// Designs the first layout as every run does when it begins: that gives the search its first materials and
// camber.
void designFirstLayout(const DesignContext& context) {
    const auto design = [&] {
        // A first layout that cannot be meshed is no failure; the search then starts without its
        // materials.
        if (MeshTruss(context).has_value()) return;
        analyseMesh(context);
        SetUpDesign(context, SetUp::untilFarTooWeak);
        ApplyCamber(context);
    };
    // Only negative numbers are passed on. After other errors the search still runs.
    trapped(context.services, design, [&](const platform::Error& error) {
        if (error.number < 0) throw error;
    });
}

bool searchAsEntered(const DesignContext& context) {
    DesignRun& run = context.run;
    if (!readProperties(context)) return false;
    // The order is fixed by what each step takes: the templates need the properties, and the
    // search state below needs the prepared ends.
    run.mesh.templates = ReadLayoutTemplates(context.services, context.job.input, run.properties);
    prepareEnds(context);
    designFirstLayout(context);

    LayoutSearchState search(run.mesh.ends);
    searchLayouts(context, search);
    if (hasFailed(run.control) || !search.kept()) return false;
    // The mesh still holds the layout tried last. The kept one is put back and meshed again, and
    // an obstacle at that point means there is no result.
    search.kept()->putBack(run.mesh);
    run.control.FixedLayoutDesigned = true;
    return !MeshTruss(context).has_value();
}

}  // namespace

JobRecords turnedRound(const TextDatabase& texts, const JobRecords& job) {
    JobRecords turned = job;
    TrussInput& input = turned.input;
    std::swap(input.LeftEnd, input.RightEnd);
    for (const End end : bothEnds) {
        // The ends have changed places already, so each position is only measured from the other
        // side: with a span of 480, a right chord end at 484 becomes a left one at -4.
        input[end].TopChordEnd = input.ReferenceSpan - input[end].TopChordEnd;
        input[end].BottomChordEnd = input.ReferenceSpan - input[end].BottomChordEnd;
    }
    input.BearingLocation = turnedRound(input.BearingLocation);
    input.BearingClipRecords = turnedRound(input.BearingClipRecords);
    input.ClipDesignRecords = turnedRound(input.ClipDesignRecords);

    if (hasRidge(input.Profile)) {
        // The two are measured along different spans, so each is subtracted from its own.
        input.RidgeLocation = input.ReferenceSpan - input.RidgeLocation;
        input.RidgeDistance = input.ClearSpan - input.RidgeDistance;
    }
    if (input.FixedPin) input.FixedPinLocation = input.ClearSpan - input.FixedPinLocation;

    // Seen from the other end a rise is a fall: 0.25 becomes -0.25. The slopes come from the
    // original job, as those of the copy are about to be cleared.
    const auto fall = [&](Segment segment) { return -std::tan(job.chords.TrussChordSlope[segment]); };
    const ByEnd<double> slopes{fall(Segment::bottomRight), fall(Segment::bottomLeft)};
    // Must go with the slopes set below, whatever measure the job was entered in.
    input.SlopeMeasured = SlopeMeasure::slopes;
    input.BottomChordSlopeInput = slopes;

    // Everything derived from the old input is dropped and worked out again from the turned one,
    // beginning with the span and the ends.
    turned.chords = {};
    turned.chords.DesignSpan = input.ClearSpan;
    TransferEndInputs(input, turned.chords);
    // In inches per foot: 0.25 is passed as 3.
    SetChordSlopes(input, inchesPerFoot * slopes[End::left], inchesPerFoot * slopes[End::right],
                   turned.chords);
    ComputeChordSlopes(texts, input, turned.chords);
    return turned;
}

// Needs only the reference span of the input, which turning leaves alone, so the turned input
// would serve as well. The groups keep their order, which isAlikeFromBothEnds relies on.
StoredLoadGroups turnedRound(const TrussInput& input, StoredLoadGroups loads) {
    for (TrussLoadGroup& group : loads.Groups) {
        for (TrussGroupLoad& load : group.Loads) turnRound(input, load);
    }
    return loads;
}

bool differsFromOtherEnd(const DesignContext& context) {
    return canBeTurnedRound(context) && !isAlikeFromBothEnds(context);
}

bool layOutFromOtherEnd(const DesignContext& context) {
    JobRecords job = turnedRound(context.services.texts, context.job);
    DesignRun run;
    // Just the limits are taken over. The rest of the control starts afresh, so a failure in this
    // search does not mark the caller's run.
    run.control.DesignCapacityLimit = context.run.control.DesignCapacityLimit;
    run.control.OverloadCapacityLimit = context.run.control.OverloadCapacityLimit;
    run.RunStartTime = context.run.RunStartTime;
    run.words = context.run.words;
    run.loads = context.run.loads;
    run.loads.groups = turnedRound(context.job.input, run.loads.groups);

    UnseenSearch unseen(context.view);
    // Filled by position, so this list must follow the order of the members of DesignContext. The
    // job, run and view in it are locals of this function.
    const DesignContext turned{context.services,
                               context.units,
                               context.forms,
                               context.PropertyDB,
                               context.unitCosts,
                               context.file,
                               job,
                               context.options,
                               run,
                               unseen,
                               context.matchTo,
                               context.chosenGroups};
    MessageRoutine::Held messages(context.services.messages);  // which name the ends the wrong way round
    const bool isLaidOut = searchAsEntered(turned);
    // Dropped before the work returns to the real job.
    messages.drop();
    // False if the search found nothing or if its layout meets an obstacle when taken over.
    return isLaidOut && withMeshContext(context, [&](const MeshContext& mesh) {
               return !takeTurnedLayout(mesh, run.mesh, job.chords).has_value();
           });
}

}  // namespace trelvapi
