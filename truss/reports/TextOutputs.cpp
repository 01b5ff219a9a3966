/*
 * Gathers the text of an output in memory and writes it as one plain file. Opening writes the file
 * once while empty, so a path that cannot be written is found before the units of the device take
 * over; closing gives the screen's units back and writes the whole text. The results report runs
 * through this cycle, and any failed write ends in one message that names the output.
 */
#include "TextOutputs.h"

#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/design/ControllingCheck.h"
#include "truss/jobfiles/Titles.h"
#include "truss/jobfiles/UserInformation.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

using namespace platform;

namespace {

void reportUnwritten(Services& services, const std::string& outputName) {
    const TextDatabase& texts = services.texts;
    MessageText message = texts.sGetmessage(textCannotWriteOutput) + " " + outputName + lineBreak;
    for (const TextId advice : textsOfOutputAdvice) message += texts.sGetmessage(advice) + lineBreak;
    message += lineBreak;
    // The load groups output is itself the design's result, so its failure must not be followed by
    // the words that the design is not affected.
    if (findText(outputName, OutputTypeNames(texts, OutputType::loadGroups)) == Text::npos)
        message += texts.sGetmessage(textDesignNotAffected);
    services.messages.ReportMessage(message, boxCritical, {.title = productName});
}

}  // namespace

bool OutputFile::OpenOutputFile(Text outputName, const UOMSettings& device, Text extension) {
    name = outputName;
    path = OutputFileName(outputs, outputName, currentMember, extension);
    content.clear();
    if (!store()) return false;
    deviceUnits.emplace(units, device);
    return true;
}

bool OutputFile::CloseOutputFile() {
    // The units go back before the write, so they are the screen's again even when it fails and
    // its message is shown.
    deviceUnits.reset();
    return store();
}

bool OutputFile::store() {
    const auto write = [&] {
        // An empty path is turned into an error here, so a missing folder takes the same way to
        // the user as a failed write.
        if (path.empty()) throw Error(errFileNotFound, "The output has no folder.", "Output.OpenOutputFile");
        writeFile(path, content);
        return true;
    };
    return trapped(outputs.services, write, [&](const Error&) {
        reportUnwritten(outputs.services, name);
        return false;
    });
}

void OutputFile::printLine(Text line) {
    content.append(line).append(lineBreak);
}

void OutputFile::PrintUserInformation(std::size_t indent) {
    const std::string stored = ReadUserInformation(outputs.job, outputs.identity.MemberTypeIDIndex);
    for (const std::string& line : SplitUserInformation(stored)) {
        if (!line.empty()) printLine(std::string(indent, ' ') + line);
    }
    printLine();
}

bool WriteResultsReport(const DesignContext& context, Units& units) {
    const TextDatabase& texts = context.services.texts;
    OutputFile report({context.services, context.file, context.job.identity}, units);
    if (!report.OpenOutputFile(OutputTypeNames(texts, OutputType::loadGroups), units.EngrOutputUOM,
                               OutputFileExtension(OutputType::loadGroups))) {
        return false;
    }
    report.printLine(SupplementHeaderLine(texts, context.job.identity));
    report.PrintUserInformation(1);
    const std::optional<ControllingPart> part = ControllingRatio(context.run);
    report.printLine(texts.caption(textControllingCheck) + " " + (part ? controlText(context, *part) : ""));
    report.printLine();
    return report.CloseOutputFile();
}

Path outputPath(const JobOutputs& outputs, OutputType type) {
    return OutputFileName(outputs, type, currentMember, OutputFileExtension(type));
}

std::vector<std::string> readLines(const Path& file) {
    std::vector<std::string> lines = split(replaceAll(readFile(file), lineBreak, "\n"), "\n");
    // A text that ends in a line break splits into one empty piece too many. Only that one goes:
    // "a", break, break gives "a" and "", so a blank last line still counts.
    if (lines.back().empty()) lines.pop_back();
    return lines;
}

}  // namespace trelvapi
