/*
 * Copies a delivery by first repeating its ReleaseInfo row under the new number, then walking the
 * marks listed under the old number and giving each a new MasterIndex row and copies of its member
 * rows. The helpers pass addCopyOfRow just the columns that must differ, so the rest comes from
 * the source. All of it runs inside one together call: an error from a helper first gets words
 * naming the delivery or truss, then undoes the whole copy.
 */
#include "DeliveryCopy.h"

#include "JobItemRecords.h"
#include "MemberRows.h"
#include "RowCopies.h"
#include "platform/Error.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/records/Enums.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textDeliveryNotCopied{20016}, textTruss{30024};

void DuplicateRelease(const Services& services, JobFile& job, const MemberKeys& delivery,
                      const std::string& newNumber) try {
    const Rows row = job.JobDB.read("qryReleaseDescriptions", delivery.parameters());
    // Thrown inside the function's try, so this error too gets the "not copied" text put before
    // it.
    if (!row.any()) throw Error(errNoCurrentRow, ReleaseDescription(services.texts, job, delivery));
    Rows deliveries = job.JobDB.file().table("ReleaseInfo");
    const QueryParameters changes{{"ReleaseNumber", newNumber}};
    addCopyOfRow(row, deliveries, changes);
} catch (const Error& error) {
    throw Error(error.number, services.texts.caption(textDeliveryNotCopied) + lineBreak + error.what());
}

void DuplicateMember(const Services& services, JobFile& job, const MemberKeys& source,
                     const MemberKeys& copy) try {
    const QueryParameters changes{{"ReleaseNumber", copy.ReleaseNumber},
                                  {"MemberTypeIDIndex", Null{}},  // the file gives the next one
                                  {"MemberStatus", numberOf(DesignStatus::notDesigned)},
                                  {"Created_DateTime", CreatedDateTimeText(services.host.now())}};
    Rows members = job.JobDB.file().table("MasterIndex");
    addCopyOfRow(job.JobDB.read("qryMasterIndexInfo_ALL", source.parameters()), members, changes);
    // The new MasterIndex row must exist by now, because the copy's index is looked up by its
    // names.
    copyAllMemberRows(job, MemberTypeIDIndex(job, source), MemberTypeIDIndex(job, copy));
} catch (const Error& error) {
    throw Error(error.number,
                services.texts.caption(textTruss) + " " + source.MemberTypeID + ": " + error.what());
}

}  // namespace

int duplicateDelivery(const Services& services, JobFile& job, const MemberKeys& delivery,
                      const std::string& newNumber, const CopyProgress& copied) {
    MemberKeys source = delivery, copy = delivery;
    copy.ReleaseNumber = newNumber;
    int copies = 0;
    job.JobDB.file().together([&] {
        DuplicateRelease(services, job, delivery, newNumber);
        for (const std::string& mark : memberTypeIDs(job, delivery)) {
            source.MemberTypeID = copy.MemberTypeID = mark;
            // A mark passed over is neither counted nor announced. With "#1" and "a" already under
            // the new number, copying "A", "#1" and "11" answers 1.
            if (hasJobItem(job, copy, JobLevel::member)) continue;
            DuplicateMember(services, job, source, copy);
            ++copies;
            // The listener is called before the transaction ends, so a mark it has heard is still
            // undone when a later truss fails.
            if (copied) copied(mark);
        }
    });
    return copies;
}

}  // namespace trelvapi
