// Storing the truss in work in its job file. Each save is one transaction: a program that is killed leaves
// the old truss or the new one.
#pragma once
#include <optional>
#include <string>

#include "MemberIndex.h"
#include "QWVirtualForms/cListBox.h"
#include "truss/properties/Properties.h"
#include "truss/records/JobRecords.h"
#include "truss/records/TrussModel.h"
#include "truss/services/Services.h"

namespace trelvapi {

struct Pricing {
    double PricingLoad = 0;    // plf
    double PricingLength = 0;  // whole feet
};

struct TrussSave {
    Copy copy = Copy::input;
    std::optional<DesignStatus> status = {};  // none keeps the stored one
    bool addIfMissing = false;                // the row of the input copy; the designed one is always added
    std::optional<Pricing> pricing = {};  // stored with a designed copy whose status is at least copiedClean
};

// Stores the truss's own row; with the designed copy also its shop notes, and the time and version of the
// design. Answers False, and reports it, when the row could not be added. Any other failure throws.
bool SaveTrussInput(Services& services, JobFile& job, const JobRecords& records, const TrussSave& save = {});

// What a design run says of its result.
struct DesignOutcome {
    // The reasons are empty when there are none, and missing when they could not be collected.
    std::optional<std::string> failureReasons = {};
    bool LoadGroupsChosen = false;  // a what-if design
    std::optional<Pricing> pricing = {};
};

DesignStatus DesignedMemberStatus(const TrussModel& model, const TrussInput& input,
                                  const DesignOutcome& outcome);

// What a save after a design is told.
struct FinishedDesign {
    const TrussModel& model;
    const Properties& properties;
    DesignOutcome outcome;
    quenmar::cListBox& lstOverLoaded;  // gets a line for each table of the design that could not be written
};

enum class InputCopy { keep, saveFirst };

// Stores the designed copies of the project, the truss and its parameter set, and the details of a valid
// design. A truss that does not get all of these counts as not designed, and keeps no details. Answers False,
// and reports it, when the save broke off.
bool SaveMember(Services& services, JobFile& job, const JobRecords& records, const FinishedDesign& design,
                InputCopy inputCopy);

// Stores the input copies of the project and the truss; the status stays. Answers False, and reports it, when
// the save broke off.
bool SaveMember(Services& services, JobFile& job, const JobRecords& records);

// Keeps the input of a truss that the user leaves, if it has its supports, no model and no clean design.
// `listedMark` is the text of the list of trusses.
void SaveIfNotDesigned(Services& services, JobFile& job, const JobRecords& records, const TrussModel& model,
                       bool bothEndsConfigured, platform::Text listedMark);

}  // namespace trelvapi
