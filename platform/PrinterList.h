// The installed printers, for a window that offers them itself. Nothing is ever set on a printer: what a job
// needs stands on its own canvas, and ends with it.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "Value.h"

namespace platform {

class Canvas;

enum class Paper { letter = 1, tabloid = 3, legal = 5, elevenBySeventeen = 17 };

struct InstalledPrinter {
    std::string DeviceName;
    std::string Port = {};  // empty where the system tells none
};

class PrinterList {
public:
    virtual ~PrinterList() = default;

    virtual std::vector<InstalledPrinter> installed() const = 0;
    virtual std::string defaultPrinter() const = 0;  // empty without any
    virtual bool takes(Text printer, Paper paper) const = 0;

    // One job on upright letter paper. finish() sends it; without that nothing is printed. Error 482 for a
    // printer that is not there.
    virtual std::unique_ptr<Canvas> beginJob(Text printer) = 0;
};

}  // namespace platform
