/*
 * Decides which of the typed entries count for a request, tidies those and lists what is wrong
 * with them. ValidateJobInputs checks project, delivery and truss in that order, and each check
 * writes its tidied text back into the inputs. The delivery and truss checks take that text from
 * JobInputs::keys, so a name looked up while it is still being typed agrees with what a later
 * check leaves.
 */
#include "JobInputs.h"

#include <algorithm>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/units/TextChecks.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textIDTooLong{30067}, textIDCharacters{30068};

bool isDigits(Text text) {
    return !text.empty() && std::ranges::all_of(text, isDigit);
}

void require(std::string& text, const char* otherwise, ErrorLines& errors) {
    text = trimmed(text);
    if (text.empty()) errors.add(otherwise);
}

void checkProject(ProjectNames& project, ErrorLines& errors) {
    std::string& number = project.ProjectNumber;
    number = trimmed(number);
    // If cutting to the greatest length changes the text, it was too long: 15 characters pass, 16
    // do not.
    if (std::ssize(number) < shortestProjectNumber || cut(number, longestProjectNumber) != number)
        errors.add("Project Number must be five (5) to fifteen (15) characters in length.");
    require(project.ProjectName, "Project Name must be input.", errors);
    require(project.CityState, "Location (City and State) must be input.", errors);
}

void checkDelivery(JobInputs& inputs, ErrorLines& errors) {
    if (!isDigits(trimmed(inputs.ReleaseNumber))) {
        errors.add("Delivery Number must be numeric.");
    } else if (!plainReleaseNumber(inputs.ReleaseNumber)) {
        errors.add("Delivery Number must be between 1 and 999, inclusive.");
    }
    // Written back after a fault too: " 007" becomes "7", while "1000" stays as typed, since keys
    // falls back to it.
    inputs.ReleaseNumber = inputs.keys().ReleaseNumber;
    require(inputs.ReleaseDescription, "Delivery Description must be input.", errors);
}

void checkMember(JobInputs& inputs, ErrorLines& errors) {
    std::string& id = inputs.MemberTypeID;
    id = inputs.keys().MemberTypeID;
    require(id, "Member Type ID entry is required.", errors);
    if (cut(id, longestMemberTypeID) != id) errors.add("Member Type ID is limited to six characters.");
}

}  // namespace

MemberKeys JobInputs::keys() const {
    return {.ProjectNumber = trimmed(project.ProjectNumber),
            .ReleaseNumber = plainReleaseNumber(ReleaseNumber).value_or(ReleaseNumber),
            .MemberTypeID = upper(trimmed(MemberTypeID))};
}

EditableInputs editableInputs(const JobsRequest& request) {
    const bool ofProject = request.level == JobLevel::project;
    return {.project = ofProject,
            .delivery = request.level <= JobLevel::release,
            .member = !(ofProject && request.mode == JobsMode::modify)};
}

ErrorLines ValidateJobInputs(JobInputs& inputs, const EditableInputs& checked) {
    ErrorLines errors;
    if (checked.project) checkProject(inputs.project, errors);
    if (checked.delivery) checkDelivery(inputs, errors);
    if (checked.member) checkMember(inputs, errors);
    return errors;
}

ErrorLines checkNewMemberTypeID(const Services& services, Text id) {
    ErrorLines errors;
    if (cut(id, longestMemberTypeID) != id) errors.add(services.texts.caption(textIDTooLong));
    if (!bValidProjectNumberText(services, id)) errors.add(services.texts.caption(textIDCharacters));
    return errors;
}

std::optional<std::string> plainReleaseNumber(Text typed) {
    std::string digits = trimmed(typed);
    // "007" leaves "7". For "000" nothing is found, so the whole text is erased and the empty rest
    // is refused below; that is how zero is kept out.
    digits.erase(0, digits.find_first_not_of('0'));
    if (!isDigits(digits) || digits.size() > longestReleaseNumber) return std::nullopt;
    return digits;
}

// Text that is no number counts as 0 and gives nothing, like 0 itself or "-3". The try spans the
// whole body, so a failing conversion ends in the same answer.
std::optional<int> quantityOf(Text typed) try {
    const int quantity = toInt16(wholeNumber(typed).value_or(0));
    return quantity > 0 ? std::optional(quantity) : std::nullopt;
} catch (const Error&) {
    return std::nullopt;  // it is too large
}

}  // namespace trelvapi
