/*
 * Writes a truss and its design into the job file. SaveMember runs its steps through runSave,
 * which holds them in one transaction and reports a failure; the rows themselves go through
 * SaveTrussInput. After a design, saveDesign writes the row with its final status, then clears the
 * old details and writes the new ones. If that does not become whole, discardDesign sets the truss
 * back to not designed within the same transaction, so the status and the details agree.
 */
#include "MemberSave.h"

#include <functional>
#include "truss/services/ErrorTraps.h"

#include "DesignDetails.h"
#include "ProjectRows.h"
#include "ShopNotes.h"
#include "TextNumbers.h"
#include "TrussColumns.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/Version.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

using namespace platform;

namespace {

void report(Services& services, TextId text, const std::string& more = {}) {
    services.messages.ReportMessage(services.texts.sGetmessage(text) + more, boxInformation);
}

bool addTrussRow(Services& services, JobFile& job, const JobIdentity& identity, Copy copy) {
    try {
        // The error is caught outside this inner block, so a refused row gives a message and false
        // while the caller's save goes on.
        job.JobDB.file().together([&] {
            editOrAdd(job.JobDB, trussQuery(copy), keysOf(identity).parameters(),
                      {{"MemberTypeIDIndex", identity.MemberTypeIDIndex}});
        });
        return true;
    } catch (const Error& error) {
        report(services, textTrussRowNotAdded, std::string("  ") + error.what());
        return false;
    }
}

void writeTrussRow(Rows row, JobRecords records, const TrussSave& save) {
    const bool designed = save.copy == Copy::designed;
    row.edit();
    // Without a status the column is left alone and the stored value stays.
    if (save.status) row.set("MemberStatus", numberOf(*save.status));
    if (designed) {
        row.set("LastDesigned_DateTime", records.identity.LastDesigned_DateTime);
        row.set("LastDesigned_VersionNumber", std::string(programVersion()));
    }
    // An empty status compares as less than a value, so a save without a status counts as
    // unpriced. The columns then get noValue, which clears the prices of an earlier design. With
    // 110 plf and 24 feet, 110 / 12 = 9.167 and 24 * 12 = 288 are stored.
    const bool priced = designed && save.pricing && save.status >= DesignStatus::copiedClean;
    row.set("PriceLoad", priced ? save.pricing->PricingLoad / inchesPerFoot : noValue);
    row.set("PricingLength", priced ? save.pricing->PricingLength * inchesPerFoot : noValue);
    trussColumns(Columns::toWrite(row), records, save.copy);
    row.update();
}

// A failure here does not spoil the save: a job file without the table of notes still gets its
// clean status.
void saveNotesAgain(JobFile& job, const JobRecords& records) {
    try {
        SaveShopNotes(job, records.identity.MemberTypeIDIndex, JoinShopNotes(records.design.ShopNotes));
    } catch (const Error&) {
        // The design run has stored them already.
    }
}

bool saveDetails(Services& services, JobFile& job, const JobRecords& records, const FinishedDesign& design) {
    const int member = records.identity.MemberTypeIDIndex;
    // The detail rows are stored under this index. Answering false makes SaveMember discard the
    // design.
    if (member < 1) {
        report(services, textMemberNotListed);
        return false;
    }
    const StoredDesign& stored = records.design;
    DetailWriter writer(services, job, member, design.lstOverLoaded);
    // The results are joined with &= and not &&, so a table that fails does not keep the later
    // ones from being tried.
    bool whole = writer.SaveBridgingDesigns(BridgingPinTable(design.model, records.input, stored.Bridging));
    whole &= writer.SavePanelDesigns(stored.PanelLayout);
    whole &= writer.SavePanelMisc(stored.PanelLayout);
    whole &= writer.ReplaceWebDesigns(stored.Materials.Webs, design.properties.WebMaterialTable);
    whole &= writer.ReplaceChordDesigns(stored.Materials.Chords, design.properties.ChordMaterialTable);
    return whole;
}

// Stores the design. Answers true when the file now holds all that the truss's status promises.
bool saveDesign(Services& services, JobFile& job, const JobRecords& records, const FinishedDesign& design,
                InputCopy inputCopy) {
    const DesignStatus status = DesignedMemberStatus(design.model, records.input, design.outcome);
    SaveProjectInfo(job, records, Copy::designed);
    if (inputCopy == InputCopy::saveFirst) {
        SaveTrussInput(services, job, records, {.status = DesignStatus::notDesigned, .addIfMissing = true});
        // This must come before the designed copy is written. Saving the input copy compares it
        // with the designed set still in the file and resets the trusses designed with other
        // values; written the other way round, the two would be equal and no truss would be reset.
        SaveDesignParameters(services, job, parameterSetOf(records), records.parameters, Copy::input);
    }
    // This follows the parameter check above, which may have reset this truss too; the row now
    // gets its final status.
    const bool rowSaved =
        SaveTrussInput(services, job, records,
                       {.copy = Copy::designed, .status = status, .pricing = design.outcome.pricing});
    SaveDesignParameters(services, job, parameterSetOf(records), records.parameters, Copy::designed);
    // Old details go even when the new status is not designed, since such a truss keeps none.
    ClearDesignDetails(services, job, records.identity.MemberTypeIDIndex);
    return (status == DesignStatus::notDesigned || saveDetails(services, job, records, design)) && rowSaved;
}

void discardDesign(Services& services, JobFile& job, const JobIdentity& identity) {
    Rows listed = job.JobDB.edit("qryMemberStatus", keysOf(identity).parameters());
    if (!listed.any()) return;
    change(listed, "MemberStatus", numberOf(DesignStatus::notDesigned));
    // The index comes from the listed row and not from the identity, whose own index may be 0.
    ClearDesignDetails(services, job, as<int>(listed["MemberTypeIDIndex"]));
}

bool endsWell(const std::function<void()>& steps) {
    try {
        steps();
        return true;
    } catch (const Error&) {
        return false;
    }
}

// Runs the steps in one transaction under the hourglass, which is kept unless they throw.
bool runSave(Services& services, JobFile& job, const std::function<bool()>& steps) {
    bool finished = false;
    services.host.busy(true);
    // The error has to leave the transaction before endsWell catches it, or the writes would be
    // kept. Steps that merely answer false are kept, but still reported as not saved.
    const bool kept = endsWell([&] { job.JobDB.file().together([&] { finished = steps(); }); });
    services.host.busy(false);
    if (kept && finished) return true;
    report(services, textMemberNotSaved);
    return false;
}

}  // namespace

bool SaveTrussInput(Services& services, JobFile& job, const JobRecords& records, const TrussSave& save) {
    const bool designed = save.copy == Copy::designed;
    const auto storedRow = [&] {
        return job.JobDB.edit(trussQuery(save.copy), keysOf(records.identity).parameters());
    };
    Rows row = storedRow();
    const bool missing = !row.any();
    // A plain save of a truss without an input row is no failure; there is nothing to update.
    if (missing && !designed && !save.addIfMissing) return true;

    bool hasRow = false;
    job.JobDB.file().together([&] {
        hasRow = !missing || addTrussRow(services, job, records.identity, save.copy);
        if (!hasRow) return;
        // The first query found nothing, so it is run again to get hold of the row just added.
        if (missing) row = storedRow();
        writeTrussRow(row, records, save);
        if (designed) saveNotesAgain(job, records);
    });
    return hasRow;
}

DesignStatus DesignedMemberStatus(const TrussModel& model, const TrussInput& input,
                                  const DesignOutcome& outcome) {
    if (!IsMeshValid(model, input)) return DesignStatus::notDesigned;
    // Missing reasons are not equal to an empty text, so a design whose reasons could not be
    // collected gets withMessages.
    const bool clean = outcome.failureReasons == "" && !outcome.LoadGroupsChosen;
    return clean ? DesignStatus::clean : DesignStatus::withMessages;
}

bool SaveMember(Services& services, JobFile& job, const JobRecords& records, const FinishedDesign& design,
                InputCopy inputCopy) {
    return runSave(services, job, [&] {
        // What was written before an error stays, so that the user's input is not lost with the design.
        bool whole = false;
        // Two results are kept apart. An error leaves both false, and the save is reported as
        // broken off; a table that could not be written leaves only whole false, so the design is
        // discarded but the save answers true. An error in discardDesign itself leaves this block
        // and undoes the transaction.
        const bool finished =
            endsWell([&] { whole = saveDesign(services, job, records, design, inputCopy); });
        if (!whole) discardDesign(services, job, records.identity);
        return finished;
    });
}

bool SaveMember(Services& services, JobFile& job, const JobRecords& records) {
    return runSave(services, job, [&] {
        // The status is read before the writes and handed back unchanged.
        const DesignStatus status = MemberStatus(job, keysOf(records.identity));
        SaveProjectInfo(job, records, Copy::input);
        return SaveTrussInput(services, job, records, {.status = status});
    });
}

void SaveIfNotDesigned(Services& services, JobFile& job, const JobRecords& records, const TrussModel& model,
                       bool bothEndsConfigured, Text listedMark) {
    if (!bothEndsConfigured || IsMeshValid(model, records.input)) return;
    MemberKeys listed = keysOf(records.identity);
    // The status is looked up under the name in the list, without its outer blanks, while the row
    // is saved under the identity of the records.
    listed.MemberTypeID = trimmed(listedMark);
    if (MemberStatus(job, listed) >= DesignStatus::copiedClean) return;
    // No status is given, so the stored one stays. SaveTrussInput has already reported a row that
    // could not be added.
    if (!SaveTrussInput(services, job, records, {.addIfMissing = true})) throw engineError(services);
}

}  // namespace trelvapi
