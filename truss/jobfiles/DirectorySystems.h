// The folders and names of a job's output files: "<job folder>/<project>/R<delivery>/A_R1_Profile.qwp".
// Projects, deliveries and trusses are named from outside, so a name that could lead elsewhere is refused,
// and no link is followed.
#pragma once
#include "JobFile.h"
#include "truss/records/JobIdentity.h"
#include "truss/services/Services.h"

namespace trelvapi {

enum class OutputType {
    supplement = 1,
    loadGroups = 2,
    validation = 3,
    manufacturing = 4,
    bracing = 5,
    engineeringReport = 6,
    manufacturingReport = 7,
    profile = 8,
    manufacturingPickup = 9,  // the two pickups lie in folders of their own
    billOfMaterials = 10,
    billOfMaterialsPickup = 11,
};

// The project and delivery whose outputs are meant.
struct JobOutputs {
    Services& services;
    JobFile& job;
    const JobIdentity& identity;
};

constexpr char currentMember[] = "Not Used";  // in place of a member's name

std::string OutputTypeNames(const TextDatabase& texts, OutputType type);
std::string OutputFileExtension(OutputType type);

// Makes the folder of the current project and delivery, which becomes the OutputFilePath of the job's
// NetDrive.
bool MakeOutputFolder(const JobOutputs& outputs);

// The name of an output file, whose folder is made. It is empty, and the failure reported, when that cannot
// be done.
platform::Path OutputFileName(const JobOutputs& outputs, OutputType type, platform::Text member,
                              platform::Text extension);
platform::Path OutputFileName(const JobOutputs& outputs, platform::Text outputName, platform::Text member,
                              platform::Text extension);

bool FileExists(const platform::Path& path);

enum class Whose { current, all };

// These three answer true when no such file is left, and report nothing. The last takes every type.
bool DeleteOldOutputs(const JobOutputs& outputs, const platform::Path& folder, OutputType type, Whose whose);
bool DeleteManufacturingOutputs(const JobOutputs& outputs, Whose whose);
bool DeleteAllOutputs(const JobOutputs& outputs, Whose whose);

}  // namespace trelvapi
