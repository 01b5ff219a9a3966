/*
 * Rebuilds a truss from its row, then adds what lies elsewhere: clips from the property data, shop
 * notes and, for the designed copy, the panels. ReadTrussInput gathers all this in a copy of the
 * records and hands it over at the end. ReadMember chooses which copy to read, and
 * ReadStoredLayout turns any trouble with the panels into an empty layout, so that the truss
 * itself still loads.
 */
#include "MemberReader.h"

#include "DesignDetails.h"
#include "ShopNotes.h"
#include "TrussColumns.h"
#include "platform/Error.h"
#include "truss/properties/Hardware.h"

namespace trelvapi {

using namespace platform;

namespace {

// The file holds only the clip's place in the list for its support. One that is not listed gets the id 0.
void lookUpClip(Services& services, const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                End end, TrussInput& input) {
    // The list depends on the support in the input, so the truss columns must have been read
    // before this.
    const BearingClipList clips = clipsOfEnd(services, PropertyDB, project, input, end);
    const std::optional<BearingClipRow> clip = FindClip(clips, input[end].ClipIDIndex);
    clip ? takeClipOfSupport(PropertyDB, project, *clip, end, input) : takeClip({}, end, input);
}

bool readLayout(Services& services, JobFile& job, const MemberKeys& keys, FixedPanelLayout& layout) {
    const DesignStatus status = MemberStatus(job, keys);
    // The status comes from the file by a plain cast, so it can lie outside 1 to 7.
    if (status < DesignStatus::notDesigned || status > DesignStatus::submitted) {
        services.messages.ReportMessage(
            "Design results from last run for member " + keys.MemberTypeID + " are unavailable.", boxOK);
        return false;
    }
    const int member = MemberTypeIDIndex(job, keys);
    const DetailsRead read = ReadPanelLayout(job, member, layout);
    if (!read.marked) return read.found;
    // Both tables are cleared together. The answer is still False this time; unmarked rows stay
    // for the next read.
    job.JobDB.file().together([&] {
        DeleteMarkedRows(job, member, DetailTable::panelMisc);
        DeleteMarkedRows(job, member, DetailTable::panels);
    });
    return false;
}

}  // namespace

bool ReadTrussInput(Services& services, JobFile& job, const QueryDatabase& PropertyDB, const MemberKeys& keys,
                    Copy copy, JobRecords& records) {
    // Raises the flag for the length of this call, and lowers it also when a value throws.
    const LoadingFromJobOn loading(services.flags);
    const Rows row = job.JobDB.read(trussQuery(copy), keys.parameters());
    if (!row.any()) return false;

    JobRecords read = records;
    trussColumns(Columns::toRead(row), read, copy);
    for (const End end : bothEnds) lookUpClip(services, PropertyDB, read.project, end, read.input);
    const bool clipsFound = ReadBearingClipInfo(services, PropertyDB, read.input);
    // The index is that of the records passed in, so the caller must have set it.
    read.design.ShopNotes = SplitShopNotes(ReadShopNotes(job, read.identity.MemberTypeIDIndex));
    if (copy == Copy::designed) ReadStoredLayout(services, job, keys, read.design.PanelLayout);
    // Reached also when a clip was not found: the answer is then False, but the records are the
    // new ones.
    records = std::move(read);
    return clipsFound;
}

bool ReadMember(Services& services, JobFile& job, const QueryDatabase& PropertyDB, const MemberKeys& keys,
                Copy preferred, JobRecords& records) {
    const bool sentByClient = services.flags.APIMode && services.flags.AutomationInputFlag;
    if (preferred == Copy::designed && !sentByClient) {
        // Set only when the designed copy is tried. For a truss sent by a client it keeps its
        // earlier value.
        job.ReadFromDesignedCopy = ReadTrussInput(services, job, PropertyDB, keys, Copy::designed, records);
        if (job.ReadFromDesignedCopy) return true;
    }
    return ReadTrussInput(services, job, PropertyDB, keys, Copy::input, records);
}

bool ReadStoredLayout(Services& services, JobFile& job, const MemberKeys& keys, FixedPanelLayout& layout) {
    try {
        if (readLayout(services, job, keys, layout)) return true;
    } catch (const Error&) {
        // Damaged rows are no layout either, and the truss can be designed anew.
    }
    // Clears whatever a failed read had already filled in.
    layout = {};
    return false;
}

std::optional<BearingClipRow> FindClip(const BearingClipList& clips, int listIndex) {
    std::optional<BearingClipRow> found;
    for (const BearingClipRow& clip : clips) {
        // Goes on after a match, so that the last of several wins.
        if (clip.DIndex == listIndex) found = clip;
    }
    return found;
}

}  // namespace trelvapi
