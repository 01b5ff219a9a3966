/*
 * Prints one text as a single job on the default printer: first the project and the wrapped
 * heading, then the lines of the text, each moved in. An Error on the way skips finish() and ends
 * as a notice to the user, so callers need not catch it.
 */
#include "TextPrint.h"

#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/WrappedText.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textFixedFont{8002}, textProjectLead{8003}, textNotPrinted{8501};

constexpr double fontSize = 10;               // points
constexpr int indent = 5, headingWidth = 80;  // characters
constexpr int longestSkippedLine = 2;

// Measures with the font of the page, which therefore has to be set before the call.
void printHead(Canvas& page, const TextDatabase& texts, const JobIdentity& identity, Text heading) {
    const double character = page.extent(" ").x;
    page.printLine("\n\n");
    page.printLine(texts.caption(textProjectLead) + " " + identity.ProjectNumber + ", " +
                   identity.ProjectName);
    page.printLine();
    // The right margin is what remains beyond 5 + 80 characters, which leaves 80 for the heading.
    PrintWrapped(page, trimmed(heading), indent * character,
                 page.area().x - (indent + headingWidth) * character);
    page.printLine("\n");
}

}  // namespace

void TextPrint(Services& services, PrinterList& printers, const JobIdentity& identity, Text heading,
               Text text) {
    try {
        const std::unique_ptr<Canvas> job = printers.beginJob(printers.defaultPrinter());
        job->font = {services.texts.caption(textFixedFont), fontSize};
        printHead(*job, services.texts, identity, heading);
        for (const std::string& piece : split(replaceAll(text, lineBreak, "\n"), "\n")) {
            const std::string line = trimmed(piece);
            // Cutting to two characters changes only longer lines: "abc" becomes "ab" and is
            // printed, while "ab" stays equal and is skipped.
            if (line != cut(line, longestSkippedLine)) job->printLine(std::string(indent, ' ') + line);
        }
        job->finish();
    } catch (const Error& error) {
        prompt(services, std::to_string(error.number) + ". " + error.what() + " " +
                             services.texts.caption(textNotPrinted));
    }
}

}  // namespace trelvapi
