// Shows a long text under a heading, and prints it. The caller gives the window its title.
#pragma once
#include "platform/PrinterList.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class Engine;
class TextPane;

class frmTextMessage : public Dialog {
public:
    frmTextMessage(Engine& engine, platform::PrinterList& printers, QWidget* parent = nullptr);

    std::string heading, sMessageToDisplay;

    void display() override;

private:
    QLabel* lblMessage;
    TextPane* txtMessage;
};

}  // namespace trelvapi
