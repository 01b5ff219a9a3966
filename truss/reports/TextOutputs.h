// The outputs of a truss that are plain text files, and the results report, which is one of them.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "truss/design/DesignContext.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/units/Units.h"

namespace trelvapi {

// A file of the current truss. While it is open, values are worded in the units of its device; the screen's
// are active again however its writing ends.
class OutputFile {
public:
    OutputFile(const JobOutputs& outputs, Units& units) : outputs(outputs), units(units) {}

    // Both functions answer False for a file that cannot be written, which they report. The file is empty
    // until it is closed.
    bool OpenOutputFile(platform::Text outputName, const UOMSettings& device, platform::Text extension);
    bool CloseOutputFile();

    void printLine(platform::Text line = {});
    void PrintUserInformation(std::size_t indent);  // the lines that are filled, and an empty one

private:
    bool store();

    const JobOutputs outputs;
    Units& units;
    std::optional<DeviceUnits> deviceUnits;
    std::string name, content;
    platform::Path path;
};

// Writes the output of the load groups: who designed the truss and when, and the check that controls it. The
// units are those of the context. False when the file could not be written, which has been reported.
bool WriteResultsReport(const DesignContext& context, Units& units);

// The path at which the current truss has that output, or would have it. It is empty, and the failure
// reported, without a folder for it.
platform::Path outputPath(const JobOutputs& outputs, OutputType type);

// The lines of a file without their line breaks. Error 53 or 70 when it cannot be read.
std::vector<std::string> readLines(const platform::Path& file);

}  // namespace trelvapi
