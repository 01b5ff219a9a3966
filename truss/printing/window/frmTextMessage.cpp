/*
 * Shows a message under a highlighted heading and prints both on request, staying open until the
 * user is done. Heading and message are read each time the window is shown or Print is clicked, so
 * one window can serve several texts.
 */
#include "frmTextMessage.h"

#include "truss/printing/TextPrint.h"
#include "truss/startup/Engine.h"
#include "truss/workspace/window/TextPane.h"

namespace trelvapi {

using namespace platform;

frmTextMessage::frmTextMessage(Engine& engine, PrinterList& printers, QWidget* parent)
    : Dialog(engine.services, "frmTextMessage", productName, parent),
      lblMessage(platform::heading("", "lblMessage")),
      txtMessage(new TextPane("txtMessage")) {
    lblMessage->setWordWrap(true);
    lblMessage->setStyleSheet("background: #fff59d; color: black; border: 1px solid #c9bc5a; padding: 0.5em");

    // Engine and printers are held by reference and have to outlive the window.
    QPushButton* cmdPrint = command("cmdPrint", "&Print", [this, &engine, &printers] {
        TextPrint(services, printers, engine.records.identity, heading, sMessageToDisplay);
    });
    QPushButton* cmdOK = command("cmdOK(0)", "&OK", [this] { accept(); });
    cmdOK->setDefault(true);

    fill(*this, column({lblMessage, Piece(txtMessage, 1), row({stretch, cmdPrint, cmdOK})}));
    resize(fontMetrics().averageCharWidth() * 80, fontMetrics().height() * 30);
}

void frmTextMessage::display() {
    constexpr int fontSize = 9;  // points
    setText(*lblMessage, heading);
    txtMessage->display(sMessageToDisplay, fontSize);
}

}  // namespace trelvapi
