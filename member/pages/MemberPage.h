// The Member page: floor or roof, and the kind of member.
#pragma once
#include <QButtonGroup>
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
    // The kinds under one heading.
    struct Family {
        std::vector<Kind> kinds;
        QLabel* heading;
        QWidget* place;
    };

    void run(const std::function<void(Editing)>& change);
    void addFamily(const char* headingName, std::vector<Kind> members);
    void showFamily(const Family& family);

    QButtonGroup uses, kinds;
    std::vector<Family> families;
    QHBoxLayout* const familyRow = row({});
    TextField comments;
    QLabel* const aboutKind;
};

}  // namespace selvara
