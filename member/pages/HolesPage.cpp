/*
 * Lays out the page of web holes: the grid and a sketch with its explanation side by side, above a
 * diagram of the member. Entries in the grid go through the HolesModel given to its pane.
 * display() refreshes the pane and then hands the current record to the diagram.
 */
#include "HolesPage.h"

#include "HolesModel.h"
#include "platform/qt/Pictures.h"

namespace selvara {

HolesPage::HolesPage(PageWindow& owner)
    : Page(owner),
      holes(owner, std::make_unique<HolesModel>(workspace),
            {.Grid = 4, .AddButton = 6, .DeleteButton = 7, .CopyButton = {}}) {
    auto* sketch = new platform::PictureLabel("holeSketch");
    sketch->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    QLabel* explained = note(
        "A location runs from where the first span begins, or from the tip of a left overhang, to the center "
        "of the hole.");
    fill(*this, column({
                    {row({{new Section("Web Holes", column({&holes})), 2},
                          {new Section({}, column({{sketch, 1}, explained})), 1}}),
                     1},
                    {new Section({}, column({&diagram})), 1},
                }));
}

void HolesPage::display() {
    holes.display();
    diagram.display(record());
}

}  // namespace selvara
