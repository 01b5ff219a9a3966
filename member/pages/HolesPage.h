// The page of the holes through the web of an I-joist.
#pragma once
#include "MemberDiagram.h"
#include "RowsPane.h"

namespace selvara {

class HolesPage : public Page {
public:
    explicit HolesPage(PageWindow& owner);

    void display() override;

private:
    RowsPane holes;
    MemberDiagram diagram{"picHoles"};
};

}  // namespace selvara
