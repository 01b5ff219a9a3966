/*
 * Turns the seven lines into the one stored text and back, and keeps that text in the defaults
 * database or in a job file. Both places are reached through a query of the same name but with
 * different keys and columns. Reading and writing deal only in the joined text, so callers split
 * or join it themselves, except through SaveMemberUserInformation.
 */
#include "UserInformation.h"

#include <algorithm>

#include "Columns.h"
#include "StoredField.h"
#include "platform/Texts.h"
#include "truss/services/Defaults.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char query[] = "qryUserInformation";  // of both databases
constexpr int programRow = 1;

}  // namespace

std::string JoinUserInformation(const UserInformationLines& lines) {
    std::vector<std::string> fields;
    // A "|" left inside a line would shift all later lines by one field when the text is split
    // again.
    for (const std::string& line : lines) fields.push_back(asOneField(line));
    return join(fields, "|");
}

UserInformationLines SplitUserInformation(Text text) {
    UserInformationLines lines;
    std::vector<std::string> fields = split(text, "|");
    // Brings the fields to exactly seven, so the move below cannot run past the table: "A|B" gains
    // five empty lines, and an eighth field is dropped.
    fields.resize(lines.entries.size());
    std::ranges::move(fields, lines.begin());
    return lines;
}

std::string UserInformationText(const UserInformationLines& lines) {
    std::string text;
    for (const std::string& line : lines) {
        // The last line is known by its address, not its text, so an equal line further up still
        // gets its break.
        if (!line.empty()) text += &line == &lines.entries.back() ? line : line + lineBreak;
    }
    return text;
}

std::string ReadUserInformation(Services& services) {
    return storedText(OpenDefaultsDB(services), query, {{"Enter Index", programRow}}, "UserInformation");
}

std::string ReadUserInformation(const JobFile& job, int member) {
    return storedText(job.JobDB, query, ofMember(member), "AllUserInformation");
}

void WriteUserInformation(Services& services, const std::string& text) {
    QueryDatabase defaults = OpenDefaultsDB(services, DefaultsUse::store);
    // The key appears twice: "Enter Index" is the parameter that finds the row, "Index" the column
    // that a new row needs.
    changeOrAdd(defaults, query, {{"Enter Index", programRow}}, {{"Index", programRow}}, "UserInformation",
                text);
}

void WriteUserInformation(JobFile& job, int member, const std::string& text) {
    changeOrAdd(job.JobDB, query, ofMember(member), {{"MemberTypeIDIndex", member}}, "AllUserInformation",
                text);
}

void SaveMemberUserInformation(JobFile& job, int member, const UserInformationLines& lines) {
    WriteUserInformation(job, member, JoinUserInformation(lines));
}

}  // namespace trelvapi
