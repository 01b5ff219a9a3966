// The shop notes on the Design page, with the buttons that change them.
#pragma once
#include "truss/designpage/DesignPage.h"
#include "truss/designpage/ShopNoteEditor.h"
#include "truss/workspace/window/Page.h"

namespace trelvapi {

class LineList;

class ShopNotesTab : public Page {
public:
    ShopNotesTab(PageFrame& frame, DesignPage& page);

    void display() override;

private:
    QLayout* buttons();
    QPushButton* arrow(EditedShopNotes::Direction direction);

    EditedShopNotes::Editor editor(ShopNoteRequest::Mode mode);
    void runMacro();
    void ShowLTBMacroForm();

    DesignPage& page;
    EditedShopNotes& notes = page.notes;

    LineList* lstShopNotes;
    QPushButton *cmdEdit, *cmdInsert, *cmdRemove, *cmdSubmit, *cmdCancel, *cmdMacro, *cmdUp, *cmdDown;
    QLabel* lbl;
};

}  // namespace trelvapi
