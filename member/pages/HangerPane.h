// One end on the hanger page. The controls of the right end have the numbers of the left one plus 100.
#pragma once
#include <map>

#include "Page.h"
#include "member/editing/HangerEdits.h"
#include "platform/qt/EditBox.h"
#include "platform/qt/InputCombo.h"
#include "platform/qt/RowsView.h"

class QLabel;
class QLayout;

namespace selvara {

class HangerPane : public QWidget {
public:
    HangerPane(PageWindow& owner, MemberEnd end);

    void display(const EndHangers& hangers);

private:
    QString named(const char* kind, int number) const;
    QLabel* value(int number);
    platform::InputCombo* combo(HangerInput which, int characters);
    QLayout* makeJoistLine();
    QLayout* makeInputs();
    QWidget* makeTopFlange();
    QWidget* makeLoads();
    QLayout* makeChoice();
    void makeGrid();

    bool changeRequest(const std::function<void(Editing)>& change);
    void pick(int row);  // of the grid; -1 is none
    void ShowHangerRequest();
    void FillHangerGrid(const EndHangers& hangers);

    PageWindow& owner;
    const MemberEnd end;
    std::array<platform::InputCombo*, hangerInputCount> combos{};
    platform::EditBox flangeLength{named("txtHgrInput", 14)};
    std::map<int, QLabel*> values;  // that are only shown, by their numbers
    QWidget* topFlange = nullptr;
    QLabel* noList = nullptr;  // why there is none
    platform::RowsModel rows;
    platform::RowsView grid;
    std::vector<int> order;  // for each row its place in the list
};

}  // namespace selvara
