/*
 * Puts a PrintRun on the screen: its controls write the user's choices straight into it, and
 * display() shows its state again, including which boxes may be used and whether printing is
 * possible. The lists come from the load() done on opening. Print closes the window before the
 * jobs start, while leaving by cancel or Escape undoes the choice of paper through
 * PrintRun::cancel().
 */
#include "frmLatticaPrint.h"

#include "platform/qt/QtText.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textTitle{49803}, textPrinters{49804}, textReportsToPrint{49805}, textCopies{49806};
constexpr TextId textGraphicOutputs{49836}, textTextOutputs{49837}, textPaperSize{49838};
constexpr TextId textPrint{49807}, textCancel{49808}, textSelectAll{49809};
constexpr TextId tipPrinter{49823}, tipPaperSize{49824}, tipCopies{49825};
constexpr TextId tipPrint{49833}, tipCancel{49834}, tipSelectAll{49835};

using TextOfReport = FixedTable<TextId, Report::supplement, Report::profile>;
// Entries stand in the order of Report, from supplement to profile. The five texts take 49810 to
// 49814, and the engineering report, as the sixth, takes 49801.
constexpr TextOfReport textOfReport{TextId{49810}, TextId{49811}, TextId{49812}, TextId{49813},
                                    TextId{49814}, TextId{49801}, TextId{49802}};
constexpr TextOfReport tipOfReport{TextId{49826}, TextId{49827}, TextId{49828}, TextId{49829},
                                   TextId{49830}, TextId{49831}, TextId{49832}};

// Whatever is neither letter nor legal is named Tabloid, so a further paper needs its own case
// here.
const char* paperName(Paper paper) {
    if (paper == Paper::letter) return "Letter";
    return paper == Paper::legal ? "Legal" : "Tabloid";
}

}  // namespace

frmLatticaPrint::frmLatticaPrint(Engine& engine, DesignRun& run, PrinterList& printers, QWidget* parent)
    : Dialog(engine.services, "frmLatticaPrint", engine.services.texts.caption(textTitle), parent),
      printing(engine, run, printers) {
    // These two calls create the combos and check boxes that display() uses through the members,
    // so both have to run before the window is shown.
    QLayout* printer = printerPart();
    QWidget* reports = reportsPart();
    cmdPrint = command("cmd(0)", text(textPrint), [this] { print(); });
    cmdPrint->setDefault(true);
    tip(*cmdPrint, tipPrint);
    QPushButton* cancel = cancelButton("cmd(1)", text(textCancel));
    tip(*cancel, tipCancel);

    fill(*this, column({printer, reports, row({stretch, cmdPrint, cancel})}));
    // The window keeps the size its layout asks for and follows it when boxes are shown or hidden;
    // the user cannot resize it.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

QLayout* frmLatticaPrint::printerPart() {
    cboPrinter = choice("cboPrinter", [this](int place) { printing.chosenPrinter = place; });
    tip(*cboPrinter, tipPrinter);

    // Places count from 0 and copies from 1: the third entry, place 2, means 3 copies. display()
    // takes the 1 off again.
    cboCopies = choice("cboCopies", [this](int place) { printing.copies = place + 1; });
    tip(*cboCopies, tipCopies);
    std::vector<InputCombo::Item> counts;
    for (int count = 1; count <= PrintRun::mostCopies; ++count)
        counts.push_back({count, std::to_string(count)});
    // The numbers of copies do not change, so they are filled in once; printers and papers are
    // filled in by display().
    cboCopies->SetupCombo(counts);

    return row({new Field(text(textPrinters), *cboPrinter, 40), new Field(text(textCopies), *cboCopies, 4),
                stretch});
}

QWidget* frmLatticaPrint::reportsPart() {
    QVBoxLayout* graphics =
        column({label(text(textGraphicOutputs)), reportBox(Report::engineering), reportBox(Report::profile)});
    cboPaperSize = choice("cboPaperSize", [this](int place) { printing.chosenPaper = place; });
    tip(*cboPaperSize, tipPaperSize);
    paperField = new Field(text(textPaperSize), *cboPaperSize, 10);
    graphics->addWidget(paperField);
    graphics->addStretch();

    QVBoxLayout* texts = column({label(text(textTextOutputs))});
    // With the two graphic outputs above, this gives all seven reports a box. display() goes
    // through the whole table and would meet an unset pointer if one were left out.
    for (const Report report : textOutputs) texts->addWidget(reportBox(report));
    texts->addStretch();

    QPushButton* selectAll = command("cmd(2)", text(textSelectAll), [this] { printing.selectAll(); });
    tip(*selectAll, tipSelectAll);
    return new Section(text(textReportsToPrint),
                       column({row({Piece(graphics, 2), Piece(texts, 3)}), row({selectAll, stretch})}));
}

// The box starts without a caption, since display() sets it, with the mark for a missing file
// where needed. The number in its name is that of the report, so the profile has chkReportType(7).
QCheckBox* frmLatticaPrint::reportBox(Report report) {
    QCheckBox* box = checkBox(QString("chkReportType(%1)").arg(numberOf(report)), "",
                              [this, report](bool checked) { printing.check(report, checked); });
    tip(*box, tipOfReport[report]);
    return chkReportType[report] = box;
}

void frmLatticaPrint::display() {
    std::vector<InputCombo::Item> names, papers;
    for (const std::string& name : printing.printerNames()) names.push_back({0, name});
    for (const Paper paper : printing.paperSizes()) papers.push_back({numberOf(paper), paperName(paper)});
    // The list has to be filled before the chosen place can be shown in it.
    cboPrinter->SetupCombo(names);
    cboPrinter->display(printing.chosenPrinter);
    cboPaperSize->SetupCombo(papers);
    cboPaperSize->display(printing.chosenPaper);
    cboCopies->display(printing.copies - 1);

    for (int number = 1; number <= numberOf(Report::profile); ++number) {
        const auto report = static_cast<Report>(number);
        const ReportBox& state = printing.reports()[report];
        QCheckBox& box = *chkReportType[report];
        box.setText(qtText((state.isMissing ? "(N/A) " : "") + text(textOfReport[report])));
        box.setChecked(state.checked);
        box.setEnabled(state.enabled);
        box.setVisible(state.visible);
    }
    // The paper size concerns the profile alone, so it can be chosen only while that box is
    // checked.
    paperField->setEnabled(printing.reports()[Report::profile].checked);
    cmdPrint->setEnabled(printing.canPrint());
}

// The window is gone while the printer works.
void frmLatticaPrint::print() {
    accept();
    // Gives the host a turn to take the closed window off the screen before print() occupies the
    // program.
    services.host.yield();
    printing.print();
}

// Escape and the close button of the window come here too, so the choices are dropped however the
// user leaves without printing.
void frmLatticaPrint::reject() {
    printing.cancel();
    Dialog::reject();
}

}  // namespace trelvapi
