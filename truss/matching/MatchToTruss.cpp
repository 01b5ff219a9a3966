// Takes the panels and the camber of another truss from the job file.
#include <cmath>

#include "FixedLayoutDesign.h"
#include "LayoutComparison.h"
#include "MatchChecks.h"
#include "MatchTexts.h"
#include "MatchedDesign.h"
#include "MatchedLayout.h"
#include "Tell.h"
#include "truss/design/RunStart.h"
#include "truss/design/RunSteps.h"
#include "truss/drawing/TrussPictures.h"
#include "truss/input/ChordSlopes.h"
#include "truss/input/InputReader.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/SeriesRules.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// The design span and the clear span get the same computed value. The ridge distance is computed
// after it, from a record that already holds the new span.
void measureSpans(TrussInput& input, ChordGeometry& chords) {
    chords.DesignSpan = input.ClearSpan = ClearSpan(input);
    input.RidgeDistance = RidgeDistance(input);
}

// Does for the other truss what the reading of the forms does for the truss in work.
bool PrepareMatchedTruss(const DesignContext& context) {
    TrussInput& input = context.job.input;
    ChordGeometry& chords = context.job.chords;
    // Turns a slope in radians into inches of rise per foot: a tangent of 0.25 gives 3. The slopes
    // must be in the chords before this is called.
    const auto risePerFoot = [&](Segment segment) {
        return std::tan(chords.TrussChordSlope[segment]) * inchesPerFoot;
    };

    measureSpans(input, chords);
    TransferEndInputs(input, chords);
    SetChordSlopes(input, risePerFoot(Segment::bottomLeft), risePerFoot(Segment::bottomRight), chords);
    // A failure leaves the records half prepared. Both callers work on a TrussAside, so the truss
    // in work is not touched by that.
    if (!readProperties(context)) return false;
    prepareEnds(context);
    return true;
}

// Copies the values, so the snapshot stays as it is when the records change later.
MatchSnapshot TakeSnapshot(const JobRecords& job) {
    return {job.input, job.chords.TrussChordSlope, job.design.CamberComputed};
}

// The records hold the spans and slopes of the last design, which may be of another truss.
MatchSnapshot snapshotOfEntries(const DesignContext& context) {
    // Works on a copy, so that taking the snapshot leaves the records of the job alone.
    JobRecords entered = context.job;
    measureSpans(entered.input, entered.chords);
    // Errors in the slope entries are collected here but not reported at this point.
    ErrorLines leftToTheDesign;
    ReadSlopeInputs(context.units, context.forms.gMDI, entered.input, entered.chords, leftToTheDesign);
    return TakeSnapshot(entered);
}

// A truss on records of its own, so that nothing that befalls it can reach those of the truss in work.
struct TrussAside {
    // The job, options and run are copies, and the context is built to refer to them, so they must
    // stay declared before it. The services, forms, property database, file and view are still
    // shared with the truss in work.
    explicit TrussAside(const DesignContext& inWork)
        : job(inWork.job), options(inWork.options), run(inWork.run), context{inWork.services,
                                                                             inWork.units,
                                                                             inWork.forms,
                                                                             inWork.PropertyDB,
                                                                             inWork.unitCosts,
                                                                             inWork.file,
                                                                             job,
                                                                             options,
                                                                             run,
                                                                             inWork.view} {}
    // The context of a copy would still refer to the records of the original.
    TrussAside(const TrussAside&) = delete;

    bool read(const MemberKeys& keys, Copy copy) {
        // The file is shared, so reading another copy can change this flag for the truss in work.
        // It is put back whether or not the member was read.
        const bool flagOfTrussInWork = context.file.ReadFromDesignedCopy;
        const bool isRead = ReadMember(context.services, context.file, context.PropertyDB, keys, copy, job);
        context.file.ReadFromDesignedCopy = flagOfTrussInWork;
        if (!isRead) return false;
        job.input.SeriesText = seriesRules(job.input.Series).name;  // the file holds the number alone
        ReadCodeAndSeriesIDs(context.PropertyDB, job.project, job.input);
        return true;
    }

    JobRecords job;
    RunOptions options;
    DesignRun run;
    const DesignContext context;
};

// Every step answers whether the matching goes on, and has reported why not.
class Matcher {
public:
    explicit Matcher(const DesignContext& context) : context(context) {}

    std::optional<Match> run() {
        // The truss in work is read again only after the other one has been taken. An error thrown
        // in either step is reported with the text that textOfError holds at that moment, and
        // counts as a failed match.
        const bool isMatched = trapped(
            services, [&] { return takeOtherTruss() && RereadCurrentTruss(); },
            [&](const platform::Error&) { return fail(textOfError); });
        // Set after success and failure alike.
        context.run.control.DesignStopFlag = true;  // until the design begins
        return isMatched ? std::optional(std::move(match)) : std::nullopt;
    }

private:
    // Fills the match from the other truss. The order matters: the snapshots must exist before the
    // check, and the layout must be built before its camber is applied and its panels are taken.
    bool takeOtherTruss() {
        // The run is reset before TrussAside copies it.
        ResetDesignRun(context);
        match.CurrentSnapshot = snapshotOfEntries(context);
        TrussAside other(context);
        // readOther fills the second snapshot that isMatchable compares.
        if (!readOther(other) || !isMatchable()) return false;

        // Set on the options of the other truss alone; those of the truss in work stay as they
        // are.
        other.options.FixedLayoutRequested = true;
        FixedLayoutState built;
        if (!TryFixedLayout(other.context, built, LayoutSource::stored)) return fail(textOtherLayoutNotBuilt);
        match.matchTo = {other.job.chords.DesignSpan, other.job.design.CamberComputed};
        // A match of the camber alone is complete here and leaves the layout empty.
        if (!matchesPanels(mode)) return true;

        if (!takePanels(other, built)) return false;
        showPanels(other);
        // The question comes after the pictures, so the user can judge the panels first. A refusal
        // is reported and ends the matching.
        return !cancels(services, textUseMatchedPanels) || fail(textMatchStopped);
    }

    // The other truss is looked up in the project and release of the truss in work, under the type
    // that the user entered. Checks on its index and status come before any reading.
    bool readOther(TrussAside& other) {
        const JobIdentity& identity = context.job.identity;
        const MemberKeys keys{identity.ProjectNumber, identity.ReleaseNumber, unusedAreaName,
                              context.job.input.MatchToTypeID};
        // A locked layout is stored before it is designed, and stays when it fails.
        if (MemberTypeIDIndex(context.file, keys) == 0 ||
            MemberStatus(context.file, keys) <= DesignStatus::notDesigned)
            return fail(textOtherNotDesigned, keys.MemberTypeID);
        if (!other.read(keys, Copy::designed)) return fail(textOtherNotRead);
        if (!ReadStoredLayout(services, context.file, keys, other.job.design.PanelLayout))
            return fail(textOtherLayoutNotRead);
        if (!PrepareMatchedTruss(other.context)) return fail(textOtherNotPrepared);
        // The other's record may hold a mode of its own; the mode of the truss in work replaces it
        // before the snapshot is taken.
        other.job.input.Matching = mode;
        match.MatchToSnapshot = TakeSnapshot(other.job);
        return true;
    }

    bool isMatchable() {
        const std::vector<TextId> failures =
            CheckMatchable(mode, match.CurrentSnapshot, match.MatchToSnapshot);
        // The message starts on a new line and gives each failure a line of its own.
        std::string lines = lineBreak;
        for (TextId failure : failures) lines += services.texts.caption(failure) + lineBreak;
        return failures.empty() || fail(textCannotBeMatched, lines);
    }

    // Applies the camber to the built layout in place and then copies it into the match.
    bool takePanels(TrussAside& other, FixedLayoutState& built) {
        const TrussInput& input = other.job.input;
        const auto [span, camber] = match.matchTo;
        // Depends on where both trusses bear, first the other and then the one in work.
        const double factor = BearingShiftFactor(input.BearingLocation, context.job.input.BearingLocation);
        other.run.mesh.request.CurrentTemplate = 0;
        // When MatchedCamber gives no value, the layout is processed with a camber of 0.
        if (!ApplyCamberToFixedLayout(other.context, built,
                                      MatchedCamber(input.ClearSpan, span, camber).value_or(0), factor))
            return fail(textOtherCamberFailed);

        match.layout.MatchedPanels = built.Points;
        match.layout.BearingPins = built.panels.BearingPins;
        match.layout.RidgePoint = built.RidgePoint;
        // Marks the copy in the match, not the built layout. It needs the points, pins and ridge
        // that are filled in above.
        MarkMatchedPanels(match.layout, mode, other.job.chords.TrussChordSlope);
        return true;
    }

    // Shows the other truss, then the comparison, then the text of its layout. Before each step
    // textOfError is changed, so that an error is reported for the step in which it arose.
    void showPanels(const TrussAside& other) {
        const TrussModel& model = other.run.mesh.model;
        textOfError = textErrorInTrussPicture;
        context.view.show(
            [&](platform::Canvas& picture) { DrawTrussGeometry(picture, model, other.job.input); });
        context.view.clearPicture();

        textOfError = textErrorInComparison;
        // The reference keeps its default of 0, so the layout is not shifted even when right ends
        // are matched; highlighting keeps its default too.
        context.view.show([&](platform::Canvas& picture) {
            DrawLayoutComparison(picture, model, other.job.input, {mode, match.layout.MatchedPanels});
        });

        textOfError = textErrorInLayoutText;
        BuildPanelLayoutText(other.context);
        // Later errors belong to the matching as a whole again.
        textOfError = textErrorInMatching;
    }

    // Reads the truss in work afresh from its input copy and prepares it on the side. Its records
    // are replaced as a whole in one step at the end, so a failed read or preparation leaves them
    // standing.
    bool RereadCurrentTruss() {
        TrussAside current(context);
        // PrepareMatchedTruss derives the rise of the bottom chord from these slopes, so they must
        // be in place before it runs.
        current.job.chords.TrussChordSlope = match.CurrentSnapshot.TrussChordSlope;  // an input copy has none
        if (!current.read(keysOf(context.job.identity), Copy::input) || !PrepareMatchedTruss(current.context))
            return fail(textNotReadAgain);
        // The record just read need not hold the mode that this matching was started with.
        current.job.input.Matching = mode;
        // Only the job is taken over; the options and the run of the aside are dropped.
        context.job = std::move(current.job);
        return true;
    }

    // The answer is always false, so a step can report and stop in one return statement.
    bool fail(TextId reason, const std::string& details = {}) {
        tell(services, reason, details);
        return false;
    }

    // Must stay the first member, because the services and the mode are initialised from it.
    const DesignContext& context;
    Services& services = context.services;
    // Read once at the start, so it stays the same when the records of the job are replaced.
    const MatchingMode mode = context.job.input.Matching;

    Match match;
    TextId textOfError = textErrorInMatching;
};

}  // namespace

// No match comes back when a step failed or the user declined; the reason has then been reported.
std::optional<Match> MatchToTruss(const DesignContext& context) {
    return Matcher(context).run();
}

}  // namespace trelvapi
