// The Member page: floor or roof, and the kind of member.
#pragma once
#include <QButtonGroup>
#include <QGridLayout>
#include <vector>

#include "EntryControls.h"
#include "Page.h"
#include "PageLayout.h"
#include "member/editing/MemberKind.h"

namespace selvara {

class MemberPage : public Page {
public:
    explicit MemberPage(PageWindow& owner);

    void display() override;

private:
    // The kinds under one heading, in a column of the grid.
    struct Family {
        int column;
        std::vector<Kind> kinds;
        QLabel* heading;
        QWidget* buttons;
    };

    void run(const std::function<void(Editing)>& change);
    void addFamily(const char* headingName, std::vector<Kind> members);
    void showFamily(const Family& family);

    QButtonGroup uses, kinds;
    std::vector<Family> families;
    QGridLayout* const familyGrid = new QGridLayout;
    TextField comments;
    QLabel* const aboutKind;
};

}  // namespace selvara
