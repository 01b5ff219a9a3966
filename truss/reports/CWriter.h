// The profile writer, which draws a truss to scale for the plant. It is a component of its own, and does not
// come with this program.
#pragma once
#include <memory>

#include "ProfileTransfer.h"
#include "platform/PrinterList.h"

namespace trelvapi {

// The request for the profile that was last written to that file.
struct ProfileRequest {
    platform::Path ProfilePathAndFileName;
    const TextDatabase& DatabaseObject;
    std::string ScreenLanguage, UnitsOfMeasure;
    bool ZipvaneMode = false;
};

struct ProfilePaper {
    platform::Paper PaperSize = platform::Paper::letter;
    bool DrawDetails = false;
};

struct ProfilePrinter {
    std::string TextPrinterName;
    int TextPrinterIndex = 0, DefaultPrinterIndex = 0;  // among the installed ones, from 0; -1 for none
    platform::Path PathAndFolderLocationForThePrinterName;
    bool SkipSavingPrinterNameToFile = true;
    int Copies = 1;
};

// The window that a dialog opens over, in twips.
struct ProfileCaller {
    float CallerWidth = 0, CallerHeight = 0, CallerLeft = 0, CallerTop = 0;
};

// One writer is made for each request. Its failures are platform::Error.
class CWriter {
public:
    virtual ~CWriter() = default;

    virtual void takePanels(const PanelArrays& panels) = 0;  // before the rest of the truss
    virtual void WriteLatticaProfileTransferFile(const ProfileTransfer& truss) = 0;

    virtual void ProfileVPrint(const ProfileRequest& request, const ProfilePaper& paper) = 0;
    virtual void ProfilePrint(const ProfileRequest& request, const ProfilePaper& paper,
                              const ProfilePrinter& printer) = 0;
    virtual void ProfileDialog(const ProfileRequest& request, const ProfileCaller& caller) = 0;  // and waits
};

constexpr std::int32_t errNoComponent = 429;

// The writer that is built into the program; none is ever loaded from a file. As there is none, this throws.
std::unique_ptr<CWriter> builtInWriter();

}  // namespace trelvapi
