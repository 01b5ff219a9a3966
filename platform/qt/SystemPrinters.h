// The printers that the system's print service knows.
#pragma once
#include "platform/PrinterList.h"

namespace platform {

class SystemPrinters : public PrinterList {
public:
    std::vector<InstalledPrinter> installed() const override;
    std::string defaultPrinter() const override;  // the first, where none is marked
    bool takes(Text printer, Paper paper) const override;
    std::unique_ptr<Canvas> beginJob(Text printer) override;
};

}  // namespace platform
