/*
 * Picks the titles and messages of the jobs window by level, and puts the name of the item into
 * them. Titles and the text about a last item come from one table, levelTexts, which is indexed by
 * the number of the level. The texts about failures are lists of lines that failureText joins, one
 * pair for deliveries and one for trusses.
 */
#include "JobItemTexts.h"

#include <initializer_list>

#include "truss/records/Enums.h"

namespace trelvapi {
namespace {

// One row for each level, in the order of the level numbers, from project in row 0 to member in
// row 3. The key points to the field of MemberKeys that names an item of that level, so the same
// expression prints a project number or a truss ID.
struct LevelTexts {
    TextId item;
    std::string MemberKeys::*key;
    TextId createTitle, deleteTitle, modifyTitle;
};

constexpr TextId textProject{30020}, textDelivery{30022}, textArea{30023}, textTruss{30024};
constexpr TextId titleCreateProject{30029}, titleDeleteProject{30031}, titleModifyProject{30030};
constexpr TextId titleCreateDelivery{30033}, titleDeleteDelivery{30034};
constexpr TextId titleCreateArea{30036}, titleDeleteArea{30037};
constexpr TextId titleCreateTruss{30039}, titleDeleteTruss{30040};

// Only a project has a title for its changes.
constexpr LevelTexts levelTexts[] = {
    {textProject, &MemberKeys::ProjectNumber, titleCreateProject, titleDeleteProject, titleModifyProject},
    {textDelivery, &MemberKeys::ReleaseNumber, titleCreateDelivery, titleDeleteDelivery, titleDeleteDelivery},
    {textArea, &MemberKeys::AreaName, titleCreateArea, titleDeleteArea, titleDeleteArea},
    {textTruss, &MemberKeys::MemberTypeID, titleCreateTruss, titleDeleteTruss, titleDeleteTruss},
};

constexpr TextId titleOfUnknownLevel{30051};
constexpr TextId textNoProject{30032}, textNoDeliveryForArea{30035}, textNoDeliveryForTruss{30038};
constexpr TextId textDeliveryNamed{30008}, textExists{30009}, textShownAgain{30010};
constexpr TextId textAreaExists{30011}, textTrussExists{30012}, textIsTheOnlyOne{30021};

// The item's name follows the first line.
using Lines = std::initializer_list<TextId>;
// The array behind such a list lives as long as the list itself, here until the program ends, so
// the lists can be passed by value.
const Lines deliveryNotCreated{TextId{30509}, TextId{30510}, TextId{30511}};
const Lines trussNotCreated{TextId{30512}, TextId{30513}, TextId{30514}};
const Lines deliveryNotDeleted{TextId{30515}, TextId{30516}, TextId{30517}, TextId{30518}};
const Lines trussNotDeleted{TextId{30519}, TextId{30520}, TextId{30518}};

// The list needs at least one line. For a truss "C" the first becomes its caption followed by "C"
// in quotes and a full stop; each further line starts on a new one.
std::string failureText(const TextDatabase& texts, Lines lines, const std::string& item) {
    std::string text = texts.caption(*lines.begin()) + " \"" + item + "\".";
    for (auto line = lines.begin() + 1; line != lines.end(); ++line) text += lineBreak + texts.caption(*line);
    return text;
}

}  // namespace

// A level can hold a number outside the named ones, such as JobLevel{4}, which would read past the
// end of levelTexts.
bool isKnown(JobLevel level) {
    return level >= JobLevel::project && level <= JobLevel::member;
}

TextId jobsTitle(const JobsRequest& request) {
    if (!isKnown(request.level)) return titleOfUnknownLevel;
    const LevelTexts& texts = levelTexts[numberOf(request.level)];
    if (request.mode == JobsMode::create) return texts.createTitle;
    return request.mode == JobsMode::remove ? texts.deleteTitle : texts.modifyTitle;
}

std::optional<TextId> missingForLevel(JobLevel level, const JobIdentity& current) {
    const bool hasProject = !current.ProjectNumber.empty();
    if (level == JobLevel::release && !hasProject) return textNoProject;
    // Past this line the level is area or truss, and project or delivery is missing. Either gap
    // gets the text about the delivery.
    if (level <= JobLevel::release || (hasProject && !current.ReleaseNumber.empty())) return std::nullopt;
    return level == JobLevel::area ? textNoDeliveryForArea : textNoDeliveryForTruss;
}

std::string alreadyExistsText(const TextDatabase& texts, const MemberKeys& item, JobLevel level) {
    if (level != JobLevel::release)
        return texts.caption(level == JobLevel::area ? textAreaExists : textTrussExists);
    // The number shown is the one in the keys, so a caller that has looked up "05" for a typed "5"
    // gets "05" in the message.
    return texts.caption(textDeliveryNamed) + " " + item.ReleaseNumber + " " + texts.caption(textExists) +
           lineBreak + texts.caption(textShownAgain);
}

std::string lastItemText(const TextDatabase& texts, const MemberKeys& item, JobLevel level) {
    // The level must be a known one, as it is not checked here.
    const LevelTexts& ofLevel = levelTexts[numberOf(level)];
    return texts.caption(ofLevel.item) + " " + item.*ofLevel.key + texts.caption(textIsTheOnlyOne);
}

std::string notCreatedText(const TextDatabase& texts, const MemberKeys& item, JobLevel level) {
    return level == JobLevel::release ? failureText(texts, deliveryNotCreated, item.ReleaseNumber)
                                      : failureText(texts, trussNotCreated, item.MemberTypeID);
}

std::string notDeletedText(const TextDatabase& texts, const MemberKeys& item, JobLevel level) {
    return level == JobLevel::release ? failureText(texts, deliveryNotDeleted, item.ReleaseNumber)
                                      : failureText(texts, trussNotDeleted, item.MemberTypeID);
}

}  // namespace trelvapi
