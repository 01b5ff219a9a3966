/*
 * Shows two dialogs that let the user pick load groups, one with a box for each group and one with
 * a list and a single box. The dialogs keep no choice of their own: each control writes straight
 * into the object handed to the constructor, and display() copies that object's state back to the
 * controls. The caller must therefore keep the object alive while the dialog exists.
 */
#include "LoadGroupWindows.h"

#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId titleWhatIf{13001}, textTickGroups{13002};
constexpr TextId captionSelectAll{13003}, captionDeselectAll{13004}, captionContinue{13005};
constexpr TextId tipSelectAll{13250}, tipDeselectAll{13251}, tipContinue{13252};

constexpr TextId titleReport{23004}, captionGroup{23005}, captionCritical{23006};
constexpr TextId captionOK{23007}, captionCancel{23008};

}  // namespace

frmLoadGroupSelect::frmLoadGroupSelect(Services& services, LoadGroupChoice& choice, QWidget* parent)
    : Dialog(services, "frmLoadGroupSelect", services.texts.caption(titleWhatIf), parent), groups(choice) {
    // Escape and closing the window call reject(), which does nothing here, so Continue is the way
    // out.
    setWindowFlag(Qt::WindowCloseButtonHint, false);
    QVBoxLayout* boxes = column({});
    for (const LoadGroupChoice::Group& group : groups.groups()) {
        // Qt takes a single & in a caption as the mark of a shortcut, so it is doubled. The size
        // taken before the box is pushed is its index, which must match its place in groups().
        chk.push_back(checkBox(QString("chk(%1)").arg(group.number), replaceAll(group.caption, "&", "&&"),
                               [this, place = chk.size()](bool ticked) { groups.tick(place, ticked); }));
        boxes->addWidget(chk.back());
    }
    QPushButton* cmdContinue = command("cmdContinue", captionContinue, tipContinue, [this] { accept(); });
    cmdContinue->setDefault(true);
    QLayout* buttons =
        row({command("cmdSelectAll", captionSelectAll, tipSelectAll, [this] { groups.tickAll(true); }),
             command("cmdDeselectAll", captionDeselectAll, tipDeselectAll, [this] { groups.tickAll(false); }),
             stretch, cmdContinue});
    fill(*this, column({label(text(textTickGroups), "Label1"), new Section("", boxes), buttons}));
}

void frmLoadGroupSelect::display() {
    for (std::size_t place = 0; place < chk.size(); ++place)
        chk[place]->setChecked(groups.groups()[place].ticked);
}

frmGroupSel::frmGroupSel(Services& services, ReportedGroups& reported, QWidget* parent)
    : Dialog(services, "frmGroupSel", services.texts.caption(titleReport), parent),
      groups(reported),
      cbo(choice("cbo(0)", [this](int place) { groups.choose(place); })),
      chk(checkBox("chk(0)", text(captionCritical), [this](bool ticked) { groups.critical = ticked; })) {
    constexpr int listWidth = 32;  // characters
    QPushButton* ok = command("cmd(1)", text(captionOK), [this] { accept(); });
    ok->setDefault(true);
    fill(*this, column({new Field(text(captionGroup) + ":", *cbo, listWidth), chk,
                        row({stretch, ok, cancelButton("cmd(0)", text(captionCancel))})}));
}

void frmGroupSel::display() {
    displayOffered(*cbo, groups.entries(), groups.chosen());
    chk->setChecked(groups.critical);
    // The tick keeps its value while the box is disabled.
    chk->setEnabled(groups.hasAllGroups());
}

}  // namespace trelvapi
