/*
 * Turns the two lists of notes into one text and back, and keeps that text in a row for each
 * truss. The lists are told apart by the number before each note, so their order within a list
 * survives the round trip.
 */
#include "ShopNotes.h"

#include "Columns.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

std::string JoinShopNotes(const ShopNoteLists& notes) {
    std::string text;
    for (const std::string& note : notes.ProgramNotes) text += "1|" + replaceAll(note, "|", " ") + "|";
    for (const std::string& note : notes.UserNotes) text += "2|" + replaceAll(note, "|", " ") + "|";
    return text;
}

ShopNoteLists SplitShopNotes(Text text) {
    ShopNoteLists notes;
    const std::vector<std::string> fields = split(text, "|");
    // A pair counts only when a bar closes it: "1|a|2|cut off" gives four fields, so the pair at 0
    // is taken and the one at 2 fails 4 < 4. A number other than 1 means a user note.
    for (std::size_t list = 0; list + 2 < fields.size(); list += 2)
        (leadingNumber(fields[list]) == 1 ? notes.ProgramNotes : notes.UserNotes).add(fields[list + 1]);
    return notes;
}

void SaveShopNotes(JobFile& job, int member, const std::string& text) {
    changeOrAdd(job.JobDB, "qryShopNotes", ofMember(member), {{"MemberTypeIDIndex", member}}, "AllShopNotes",
                text);
}

std::string ReadShopNotes(const JobFile& job, int member) {
    return storedText(job.JobDB, "qryShopNotes", ofMember(member), "AllShopNotes");
}

}  // namespace trelvapi
