// Whether a truss has a profile drawing, and the requests to the writer that makes it.
#pragma once
#include <functional>

#include "CWriter.h"
#include "truss/services/ErrorLines.h"

namespace trelvapi {

// Made for one call.
struct ProfileContext : ProfileSource {
    JobFile& file;
    platform::Paper& ProfilePaperSize;
    std::function<std::unique_ptr<CWriter>()> makeWriter = builtInWriter;
};

// Inches from end to end of the longer chord, on plan.
double TrussLength(const TrussModel& model);

// Those that are large enough for a truss, the smallest first.
std::vector<platform::Paper> profilePapers(double trussLength);

// Why no profile can be drawn; no lines when it can. With a printer's test of papers, also whether that one
// takes ProfilePaperSize.
ErrorLines CheckProfileAvailable(const ProfileContext& context,
                                 const std::function<bool(platform::Paper)>& takesPaper = {});

// For clients: on the smallest paper that serves. False after any failure, of which nobody is told.
bool PrintProfile(const ProfileContext& context);

// These three report their failures; a writer that is missing, only to a person. The first is there for
// clients.
void WriteProfileTransfer(const ProfileContext& context, const platform::Path& ProfileFileName);
void PrintProfileOnPrinter(const ProfileContext& context, const platform::PrinterList& printers,
                           const ProfilePrinter& printer);
void ShowProfileDialog(const ProfileContext& context, const ProfileCaller& caller);

}  // namespace trelvapi
