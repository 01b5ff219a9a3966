// The page of spans, overhangs, supports and slope.
#pragma once
#include <QToolButton>
#include <vector>

#include "EntryControls.h"
#include "MemberDiagram.h"
#include "Page.h"
#include "PageLayout.h"
#include "member/editing/SpanEdits.h"
#include "platform/qt/InputCombo.h"

namespace selvara {

class SpansPage : public Page {
public:
    explicit SpansPage(PageWindow& owner);

    void display() override;

private:
    using InputCombo = platform::InputCombo;

    // A span or an overhang, with the button that adds it or takes it away.
    struct Length {
        int part;  // as the diagram numbers them
        LengthBox* box;
        QToolButton* plusMinus;
        QWidget* cell;
    };
    struct Support {
        int number;
        InputCombo* combo;
        QWidget* cell;
    };

    QLayout* lengthRow();
    QWidget* lengthCell(int part);
    bool enter(LengthBox& box, int part, platform::Text typed);
    void addOrRemove(int part);
    QLayout* supportRow();
    Field* bearingField(InputCombo& combo, MemberEnd end);
    Field* lateralSupportField(InputCombo& combo, MemberEdge edge);
    Section* slopeSection();
    void display(const Length& length, bool furtherSpans);

    MemberDiagram diagram{"picMember"};
    QLabel* const kindOfSpan;
    std::vector<Length> lengths;
    std::vector<Support> supports;
    InputCombo leftBearing{"cboInput(31)"}, rightBearing{"cboInput(32)"};
    InputCombo topSupport{"cboInput(4)", InputCombo::edit}, bottomSupport{"cboInput(5)", InputCombo::edit};
    InputCombo slope{"cboInput(8)", InputCombo::edit};
    Section* sloped = nullptr;
};

}  // namespace selvara
