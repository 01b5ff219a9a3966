/*
 * Offers bearing details for both ends of the truss and edits their overhang loads as text.
 * Opening reads a list per end from the text database, picks the stored detail or the first one,
 * and fetches its picture. Choosing and typing touch just the copies kept here. Confirming builds
 * a changed input from them and tells the workspace if it differs from the stored one.
 */
#include "DetailChoice.h"

#include "platform/Numbers.h"
#include "truss/properties/DataRow.h"
#include "truss/records/InputQuestions.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {
namespace {

constexpr char usualFasciaDeadLoad[] = "60.0";

// The order matters: the position goes to the query as the clip index, 0 for plain up to 2 for
// double flush.
enum ClipKind { plainClip, flushClip, doubleFlushClip };

// The double clip is asked for first, so it wins where both questions are answered with yes.
ClipKind clipKindOf(const TrussInput& input, End end) {
    if (bIsDoubleClipConfiguration(input, end)) return doubleFlushClip;
    return bIsClipEndConfiguration(input, end) ? flushClip : plainClip;
}

ReinforcementLoads loadsOf(const DetailChoice::EndChoice& choice) {
    const auto value = [&](OverhangLoad load) { return platform::strictNumber(choice.loads[load]); };
    return {.PointDeadLoad = value(fasciaDead),
            .PointLiveLoad = value(fasciaLive),
            .UniformDeadLoad = value(uniformDead),
            .UniformLiveLoad = value(uniformLive)};
}

}  // namespace

DetailChoice::DetailChoice(TrussWorkspace& workspace)
    : workspace(workspace), input(workspace.records.input), pictures(workspace.services) {}

void DetailChoice::open() {
    ends = {};
    // The loader must be ready before the lists are filled, as filling a list chooses a detail and
    // fetches its picture.
    CreatePictureLoader("ZipvanesatelliteEnglish");
    for (const End end : bothEnds) {
        FillDetailList(end);
        fillLoads(end);
    }
}

void DetailChoice::CreatePictureLoader(std::string resourceFileName) {
    pictures.ResourceFileName = std::move(resourceFileName);
    pictures.ApplicationName = "ZanthResource";
    pictures.ClassModuleName = ZanthResources::className;
    pictures.DataType = "CUSTOM";
    pictures.InitializeResourceFileObject();
}

void DetailChoice::FillDetailList(End end) {
    QueryParameters kindOfEnd;
    kindOfEnd.emplace_back("Enter Reinforcement Index", input[end].ReinforcementIndex);
    kindOfEnd.emplace_back("Enter Clip Index", numberOf(clipKindOf(input, end)));
    kindOfEnd.emplace_back("Enter Steel Support", input[end].IsSupportSteel);
    DataRow row(workspace.services.texts.TextDB(), "qryDetailNames", kindOfEnd);

    std::vector<Detail>& details = ends[end].details;
    int place = 0;
    for (; row.any(); row.next()) {
        const int number = row.whole(end == End::left ? "Left Detail Index" : "Right Detail Index");
        // The size before the row is added is the row's own place. A later match overwrites an
        // earlier one: with 9 stored, the numbers 1, 9, 9 give place 2. Without a match the place
        // stays 0.
        if (number == input[end].DetailResourceID) place = details.size();
        details.push_back({number, row.text("Detail Name")});
    }
    if (!details.empty()) choose(end, place);
}

// An overhang comes from added wood, or from a top chord adjustment above 0 at an end with
// reinforcement index 0. Without one the loads keep the "0" texts that open() has set.
void DetailChoice::fillLoads(End end) {
    const TrussEndInput& stored = input[end];
    ends[end].hasOverhang =
        stored.hasAddedWood() || (stored.ReinforcementIndex == 0 && stored.TopChordAdjustment > 0);
    if (!ends[end].hasOverhang) return;

    using platform::plain;
    const ReinforcementLoads& loads = stored.ReinforceLoads;
    // The order is that of OverhangLoad. A fascia dead load of 0 is offered as 60.0, so confirming
    // it untouched stores 60 and counts as a change.
    ends[end].loads = {plain(loads.PointLiveLoad),
                       loads.PointDeadLoad == 0 ? usualFasciaDeadLoad : plain(loads.PointDeadLoad),
                       plain(loads.UniformLiveLoad), plain(loads.UniformDeadLoad)};
}

void DetailChoice::choose(End end, int place) {
    // A place outside the list throws here, before the choice is altered.
    pictures.PictureID = ends[end].details.at(place).number;
    ends[end].chosen = place;
    ends[end].picture = pictures.pictureGet();
}

// The text is kept as typed and becomes a number at confirm().
void DetailChoice::enterLoad(End end, OverhangLoad load, platform::Text typed) {
    ends[end].loads[load] = platform::isNumeric(typed) ? typed : "0";
}

void DetailChoice::confirm() {
    TrussInput changed = input;
    for (const End end : bothEnds) {
        const EndChoice& choice = ends[end];
        if (choice.chosen) changed[end].DetailResourceID = choice.details[*choice.chosen].number;
        changed[end].ReinforceLoads = loadsOf(choice);
    }
    // An equal input returns early, so the workspace is not told of a change and a finished design
    // stays.
    if (changed == input) return;
    input = std::move(changed);
    workspace.inputChanged();
}

}  // namespace trelvapi
