/*
 * Shows and edits the project's location, designer and building code, beside the design
 * assumptions and a picture. The constructor ties each control to an edit of the member, and
 * display() fills the controls from the member's project header again. The picture is not part of
 * that cycle: entered() draws one by lot, so it stays the same while the user edits.
 */
#include "ProjectPage.h"

#include <QPlainTextEdit>
#include <QRandomGenerator>

#include "EntryControls.h"
#include "PageLayout.h"
#include "member/editing/Notes.h"
#include "member/editing/ProjectEdits.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

enum Caption { textBuildingCode = 4097, textDesigner = 4110, textLocation = 4114 };

constexpr const char* pictures[] = {"projectFloor", "projectBeams", "projectRoof"};
constexpr int fieldCharacters = 40;

QWidget* assumptionBox(const StringTable& texts) {
    auto* box = new QPlainTextEdit(platform::qtText(LoadAssumeText(texts)));
    box->setObjectName("txtInput(16)");
    box->setReadOnly(true);
    box->setFrameShape(QFrame::NoFrame);
    box->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // Tab passes over this read-only text, while a click still gives it the focus.
    box->setFocusPolicy(Qt::ClickFocus);
    box->document()->setDocumentMargin(0);
    return box;
}

}  // namespace

ProjectPage::ProjectPage(PageWindow& owner)
    : Page(owner),
      location("txtInput(3)", longestLocation),
      designer("txtInput(1)", longestDesigner),
      picture(pictures[0]) {
    location.onEntered(editing(enterLocation));
    designer.onEntered(editing(enterDesigner));
    buildingCode.onPicked([this](const platform::InputCombo::Item& code) {
        // The code goes through edit() within the owner's run(), and the combo's text is set again
        // by display(), from the choices for the member.
        this->owner.run([&] { edit([&](Editing member) { chooseBuildingCode(member, code.data); }); });
    });

    picture.setObjectName("imgProject");
    // The picture's own size has no say in the layout, so a large one cannot push the fields
    // aside.
    picture.setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    QLayout* fields =
        column({new Field(text(textLocation), location), new Field(text(textDesigner), designer),
                new Field(text(textBuildingCode), buildingCode, fieldCharacters)});
    auto* job = new Section("Project", row({fields, stretch}));
    auto* assumptions = new Section("", column({assumptionBox(workspace.services().texts)}));
    auto* products = new Section("", column({Piece(&picture, 1)}));
    // The weights 1 and 2 give the picture about two thirds of the width.
    fill(*this, row({Piece(column({job, Piece(assumptions, 1)}), 1), Piece(products, 2)}));
}

void ProjectPage::display() {
    const ProjectHeader& header = *member().input().InputProject();
    location.display(header.Location);
    designer.display(header.Designer);
    showChoices(buildingCode, buildingCodeChoices(member()));
}

void ProjectPage::entered() {
    // The upper bound is exclusive: with three pictures the index is 0, 1 or 2.
    picture.display(pictures[QRandomGenerator::global()->bounded(int{std::size(pictures)})]);
}

}  // namespace selvara
