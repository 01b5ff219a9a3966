/*
 * Holds the state of the duplicate window and checks it before a delivery is copied. Call open
 * first: it sets the project that all later steps use, lists its deliveries and chooses a source,
 * which fills the trusses. duplicate then checks the typed number, brings it into its plain form
 * and hands it to duplicateDelivery. Problems are shown as prompts along the way.
 */
#include "Duplication.h"

#include <algorithm>

#include "JobInputs.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textNoDelivery{20504}, textNotFilled{20512}, textCloseAndRetry{20513};
constexpr TextId textEnterNumber{20508}, textFormOfNumber{20509}, textNumberInUse{20515};
constexpr TextId textProject{20519}, textHasNoTrusses{20520}, textAllThereAlready{20518};
constexpr TextId textNotCopied{20516}, textOfProject{20517}, textNothingCopied{20600}, textReasons{20601};
constexpr TextId textsOfReasons[] = {TextId{20602}, TextId{20603}, TextId{20604}, TextId{20605},
                                     TextId{20606}};

}  // namespace

// The handler covers the whole body, so a failure while the lists are filled is told to the user
// and leaves whatever was set before it.
void Duplication::open() try {
    const JobIdentity& identity = engine.records.identity;
    chosen = {identity.ProjectNumber};
    releases = releaseNumbers(engine.job, identity.ProjectNumber);
    chooseSource(listedOrFirst(releases, identity.ReleaseNumber));
    if (releases.empty()) prompt(services, textNoDelivery);
} catch (const Error& error) {
    prompt(services, services.texts.caption(textNotFilled) + lineBreak + std::to_string(error.number) + ". " +
                         error.what() + lineBreak + services.texts.caption(textCloseAndRetry));
}

void Duplication::chooseSource(const std::string& delivery) {
    // The proposal equals the source's own number, so for a listed delivery mayDuplicate refuses
    // it until another is entered.
    typed = chosen.ReleaseNumber = delivery;
    marks = GetTrussMemberIDs(engine.job, chosen);
}

bool Duplication::mayDuplicate() {
    const TextDatabase& texts = services.texts;
    const std::optional<std::string> number = plainReleaseNumber(typed);
    // Changes the typed number even when it is refused: to its plain form, or, if it has none, to
    // the text without outer blanks.
    typed = number.value_or(trimmed(typed));
    if (!number)
        return refuse(services, texts.caption(textEnterNumber) + texts.caption(textFormOfNumber), boxOK);
    // The listed numbers are brought into the same plain form for the comparison, so a different
    // way of writing a number does not hide that it is in use.
    if (std::ranges::find(releases, number, plainReleaseNumber) != releases.end())
        return refuse(services, textNumberInUse, boxOK);
    return !marks.empty() || refuse(services,
                                    texts.caption(textProject) + " " + chosen.ProjectNumber + " " +
                                        texts.caption(textHasNoTrusses) + " " + chosen.ReleaseNumber,
                                    boxInformation);
}

std::vector<std::string> Duplication::duplicate(const CopyProgress& copied) {
    // Must come first, as it also leaves typed in the plain form that is passed on below.
    if (!mayDuplicate()) return {};
    try {
        if (duplicateDelivery(services, engine.job, chosen, typed, copied) == 0)
            prompt(services, textAllThereAlready);
    } catch (const Error& error) {
        prompt(services, DuplicationFailureText(), boxExclamation);
        // The user has seen the general text by now; the caller gets the cause itself, line by
        // line.
        return split(error.what(), lineBreak);
    }
    // Read again so that the new number is listed, and is refused if it is entered once more.
    releases = releaseNumbers(engine.job, chosen.ProjectNumber);
    return {};
}

std::string Duplication::DuplicationFailureText() const {
    const TextDatabase& texts = services.texts;
    std::vector<std::string> lines{texts.caption(textNotCopied),
                                   texts.caption(textOfProject) + " " + chosen.ProjectNumber + ",  R" + typed,
                                   "",
                                   texts.caption(textNothingCopied),
                                   "",
                                   texts.caption(textReasons)};
    for (const TextId reason : textsOfReasons) lines.push_back("  " + texts.caption(reason));
    return join(lines, lineBreak) + lineBreak;
}

}  // namespace trelvapi
