// Asks which outputs of the designed truss to print, where and how often, and prints them.
#pragma once
#include "truss/printing/PrintRun.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

class frmLatticaPrint : public Dialog {
public:
    frmLatticaPrint(Engine& engine, DesignRun& run, platform::PrinterList& printers,
                    QWidget* parent = nullptr);

    void display() override;
    void reject() override;

private:
    bool opening() override { return printing.load(); }

    QLayout* printerPart();
    QWidget* reportsPart();
    QCheckBox* reportBox(Report report);
    void print();

    PrintRun printing;

    platform::InputCombo *cboPrinter, *cboCopies, *cboPaperSize;
    platform::Field* paperField;
    FixedTable<QCheckBox*, Report::supplement, Report::profile> chkReportType;
    QPushButton* cmdPrint;
};

}  // namespace trelvapi
