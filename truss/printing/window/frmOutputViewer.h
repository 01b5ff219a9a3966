// Shows the output that is chosen on the Design page, nearly as large as the main window.
#pragma once
#include "platform/qt/PageDocument.h"
#include "truss/printing/OutputView.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class TextPane;

class frmOutputViewer : public Dialog {
public:
    frmOutputViewer(Engine& engine, const DesignRun& run, QWidget* parent = nullptr);

    void display() override;
    void done(int result) override;

private:
    bool opening() override;
    void changeEvent(QEvent* event) override;

    OutputView view;
    platform::PageDocument report;

    platform::PagePreview* vpOutput;
    TextPane* rtfTextBox;
    QLabel* lblFontSize;
    platform::InputCombo* cboFontSize;
};

}  // namespace trelvapi
