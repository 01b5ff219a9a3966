// The Design page: which products are to be tried, and the button that tries them.
#pragma once
#include <functional>

#include "EntryControls.h"
#include "Page.h"
#include "PageLayout.h"
#include "PictureButton.h"
#include "cListBoxExt.h"
#include "platform/qt/InputCombo.h"

namespace selvara {

class DesignPage : public Page {
public:
    explicit DesignPage(PageWindow& owner);

    // The listener is told of a click on the picture of the member.
    void onProductGuide(std::function<void()> listener);

    void display() override;
    void entered() override { designButton->setFocus(); }
    void design();  // a command, also from another page

private:
    Section* listSection(cListBoxExt& list, int caption, void (*pick)(Editing, std::vector<int>),
                         QLayout* fields);
    Section* seriesSection();
    Section* depthSection();
    Section* spacingSection();
    void offerZeroSpacing();

    cListBoxExt series{"lstInput(0)"};
    platform::InputCombo productWidth{"cboInput(9)"}, plies{"cboInput(13)", platform::InputCombo::edit};
    cListBoxExt depths{"lstInput(1)"};
    platform::EditBox customDepth{"txtInput(18)"};
    platform::InputCombo topChordSlope{"cboInput(3)", platform::InputCombo::edit};
    cListBoxExt spacings{"lstInput(2)"};
    LengthBox customSpacing{"txtInput(7)", workspace.services().host};

    QLabel* const selectedMember = heading("", "lblSelectedMember");
    PictureButton guide{"cmdSelectedMember"};
    Section* spacingList = nullptr;
    Field* customSpacingField = nullptr;
    QPushButton* const designButton = button("Design", "cmdToolBar(13)", [this] { design(); });
};

}  // namespace selvara
