// What is typed into the jobs window, which of it counts at each level, and its check.
#pragma once
#include <optional>
#include <string>

#include "JobsRequest.h"
#include "truss/projects/ProjectInformation.h"
#include "truss/services/ErrorLines.h"
#include "truss/services/Services.h"

namespace trelvapi {

constexpr int longestReleaseNumber = 3, longestMemberTypeID = 6;

struct JobInputs {
    ProjectNames project;
    std::string ReleaseNumber, ReleaseDescription;
    std::string MemberTypeID, Quantity;
    bool withLoads = true, withShopNotes = true;  // of the truss that a new one starts from

    MemberKeys keys() const;  // as the check would leave them
};

struct EditableInputs {
    bool project = false, delivery = false, member = false;

    bool operator==(const EditableInputs&) const = default;
};

EditableInputs editableInputs(const JobsRequest& request);

// Tidies these inputs, and lists what is wrong with them.
ErrorLines ValidateJobInputs(JobInputs& inputs, const EditableInputs& checked);

// What is wrong with the id of a truss that is yet to be made.
ErrorLines checkNewMemberTypeID(const Services& services, platform::Text id);

// The release number in digits that give 1 to 999, without blanks and leading zeros; nothing for any other
// text.
std::optional<std::string> plainReleaseNumber(platform::Text typed);

// The typed quantity, rounded, when it lies between 1 and 32767.
std::optional<int> quantityOf(platform::Text typed);

}  // namespace trelvapi
