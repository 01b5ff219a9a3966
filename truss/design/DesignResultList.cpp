/*
 * Fills the list of overloaded members on the design form from the records of the run. A progress
 * listing gives the number of layouts tried and the failures of the mesh. A full one begins with
 * the controlling part, then adds mesh failures, short cutoffs and overloads, the last only while
 * there is room. It changes no verdict, and works out the controlling part itself because it may
 * run before the trial is judged.
 */
#include "DesignResultList.h"

#include <utility>

#include "ControllingCheck.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

// The checks of one pin, and all parts of one kind, stay together beyond it. Without a person to read the
// list, a search only looks whether it has a line.
int roomForLines(const DesignContext& context) {
    return context.services.flags.MainWindowOpen || context.run.control.FixedLayoutDesigned ? 7 : 0;
}

class ResultList {
public:
    // Making the object empties the list, so each listing starts afresh.
    explicit ResultList(const DesignContext& context) : context(context) { list.Clear(); }

    void addHeading(TextId label, const std::string& value) {
        list.AddItem(texts.caption(label) + " " + value);
    }

    void addMeshFailures() {
        const WebAngleResults& angles = run.mesh.webAngles;
        // Each flag that is set gives its own line, so one mesh can show several failures.
        const std::pair<bool, TextId> failures[] = {
            {run.mesh.obstacle.has_value(), textLayoutCannotBeBuilt},
            {angles.EndWebAngleFlag, textEndWebAngleFails},
            {angles.WebChordAngleFlag, textWebChordAngleFails},
            {angles.WebPairAngleFlag, textWebPairAngleFails},
            {angles.WebOrderFlag, textWebOrderFails},
            {angles.ShortWebFlag, textWebTooShort},
        };
        for (const auto& [fails, text] : failures) {
            if (fails) list.AddItem(texts.caption(text));
        }
    }

    void addShortCutoff(End end) {
        // This warning is listed for any clip style; the comparison below is for pedestal clips
        // only.
        if (const std::string& warning = run.use.CutoffWarning[end]; !warning.empty()) list.AddItem(warning);
        const BearingClipRecord& clip = input.BearingClipRecords[end];
        if (clip.Style != ClipStyle::pedestal) return;

        // Negative when the cutoff is shorter than the clip needs: a cutoff of 3.25 against a
        // PTEFIX of 4 gives -0.75, which is listed with its sign. A spare of exactly 0 is enough.
        const double spare =
            context.job.chords.ChordCutoffLength[EndChordToCode(Chord::top, end)] - clip.PTEFIX;
        if (spare >= 0) return;
        list.AddItem(texts.caption(textTopCutoffTooShort[end]) + ", " + platform::format(spare, "#0.00") +
                     "\" " + texts.caption(textAgainstClipLength));
    }

    void addOverloads() {
        // The order decides which overloads are seen when room is short. Room is asked for before
        // each kind, so webs, net sections, panels and reactions are listed completely once begun.
        for (auto add : {&ResultList::addPinHoles, &ResultList::addWebs, &ResultList::addNetSections,
                         &ResultList::addPanels, &ResultList::addReactions}) {
            if (!isFull()) (this->*add)();
        }
        if (isFull()) list.AddItem(texts.caption(textMoreOverloads));
    }

private:
    // Headings, mesh failures and cutoff lines count as well. With room for 7 the list is full at
    // its eighth line; with 0 the first line fills it.
    bool isFull() const { return list.ListCount() > room; }
    // Uses the same limit and the same strict comparison as judgeTrial, so a part exactly at the
    // limit gets no line.
    bool isOverloaded(double percent) const { return percent > run.control.DesignCapacityLimit; }
    void addLine(double percent, const std::string& part) {
        list.AddItem(platform::format(percent, "00.0") + part);
    }

    void addPart(const ControllingPart& part) {
        if (isOverloaded(part.percent)) addLine(part.percent, ", " + wordsFor(context, part));
    }

    void addPin(int node, const Table<double>& percents, PinCheck check) {
        addPart({percents[node], TrussPart::pin, node, check});
    }

    void addPinHoles() {
        // Room is asked for between pins and not between the checks of one, which keeps its lines
        // together. The node range of PinPercent serves the other three pin tables too, so they
        // must cover the same nodes.
        for (int node = 1; node <= run.use.PinPercent.last() && !isFull(); ++node) {
            addPin(node, run.use.PinBearingPercent, PinCheck::bearing);
            addPin(node, run.use.CrossGrainPercent, PinCheck::crossGrain);
            addPin(node, run.use.ParallelGrainPercent, PinCheck::parallelToGrain);
        }
    }

    void addWebs() {
        for (int web = 1; web <= run.use.WebPercent.last(); ++web)
            addPart({run.use.WebPercent[web], TrussPart::web, web});
    }

    void addNetSections() {
        for (int node = 1; node <= run.use.PinPercent.last(); ++node) {
            addPin(node, run.use.PinPercent, PinCheck::combinedLoad);
        }
    }

    void addPanels() {
        const Table<double>& percents = run.use.PanelPercent;
        // The range starts at the table's own first member, as chord members do not begin at 1.
        for (int member = percents.first(); member <= percents.last(); ++member)
            addPart({percents[member], TrussPart::panel, member});
    }

    void addReactions() {
        // partsAbove does not rate reactions, so one can be listed here although no part controls.
        const Table<double>& percents = run.tables.DesignReactionPercent;
        for (int support = 1; support <= percents.last(); ++support) {
            if (!isOverloaded(percents[support])) continue;
            addLine(percents[support], " " + DesignReactionLabel(run.words, support));
        }
    }

    // Must stay the first member: those below are initialised from it, in the order of their
    // declaration.
    const DesignContext& context;
    const DesignRun& run = context.run;
    const int room = roomForLines(context);
    const TrussInput& input = context.job.input;
    const TextDatabase& texts = context.services.texts;
    quenmar::cListBox& list = context.form.lstOverLoaded;
};

// A trial is listed before it is judged: the run still has what controlled the one before.
std::optional<ControllingPart> controllingOfList(const DesignRun& run) {
    const std::optional<ControllingPart>& part = run.control.controlling;
    // Nothing stored means no heading. A vibration is kept, since the search through the tables
    // cannot find it. Anything else is replaced by the largest overload of the layout in hand, and
    // there may be none.
    if (!part || part->part == TrussPart::vibration) return part;
    return FindControllingCheck(run, run.control.DesignCapacityLimit);
}

}  // namespace

void ListDesignResults(const DesignContext& context, Listing listing) {
    ResultList list(context);
    if (listing == Listing::progress) {
        list.addHeading(textLayoutsTried, platform::plain(context.run.mesh.model.MeshRunCount));
        list.addMeshFailures();
        return;
    }
    const std::optional<ControllingPart> part = controllingOfList(context.run);
    if (part) list.addHeading(textControlling, controlText(context, *part));
    list.addMeshFailures();
    for (End end : bothEnds) list.addShortCutoff(end);
    list.addOverloads();
}

}  // namespace trelvapi
