// Whether a truss has a profile drawing, and the requests to the writer that makes it.
#pragma once
#include <functional>

#include "CWriter.h"
#include "truss/services/ErrorLines.h"

namespace trelvapi {

// The context is made for one call.
struct ProfileContext : ProfileSource {
    JobFile& file;
    platform::Paper& ProfilePaperSize;
    std::function<std::unique_ptr<CWriter>()> makeWriter = builtInWriter;
};

// The length of a truss in inches from end to end of its longer chord, on plan.
double TrussLength(const TrussModel& model);

// The papers that are large enough for a truss, the smallest first.
std::vector<platform::Paper> profilePapers(double trussLength);

// Lists why no profile can be drawn; no lines when it can. With a printer's test of papers, it also tells
// whether that printer takes ProfilePaperSize.
ErrorLines CheckProfileAvailable(const ProfileContext& context,
                                 const std::function<bool(platform::Paper)>& takesPaper = {});

// Prints the profile on the smallest paper that serves, for clients. Answers False after any failure, of
// which nobody is told.
bool PrintProfile(const ProfileContext& context);

// These three functions report their failures; a writer that is missing, only to a person. The first is there
// for clients.
void WriteProfileTransfer(const ProfileContext& context, const platform::Path& ProfileFileName);
void PrintProfileOnPrinter(const ProfileContext& context, const platform::PrinterList& printers,
                           const ProfilePrinter& printer);
void ShowProfileDialog(const ProfileContext& context, const ProfileCaller& caller);

}  // namespace trelvapi
