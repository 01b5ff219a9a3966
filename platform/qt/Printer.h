// The user's printers.
#pragma once
#include <memory>

#include "PageDocument.h"

namespace platform {

class Printer {
public:
    virtual ~Printer() = default;

    virtual bool isInstalled() const = 0;  // there is one at least
    virtual void setUp() = 0;              // lets the user choose paper for the prints that follow
    // Shows the printer dialog and prints, unless the user cancels. Error 482 when it fails.
    virtual void print(const PageDocument& document) = 0;
};

std::unique_ptr<Printer> systemPrinter();

}  // namespace platform
