// The member from the side: on its supports, with its holes and lengths.
#pragma once
#include <QWidget>
#include <vector>

#include "member/model/clsInput.h"

namespace selvara {

// Lengths are to scale. Depth and slope are too, as far as they fit.
class MemberDiagram : public QWidget {
public:
    // Spans are the parts 1 to 5.
    static constexpr int noPart = -1, leftOverhang = 0, rightOverhang = 6;

    explicit MemberDiagram(const QString& name);

    void display(const clsInput& record);
    void highlight(int part);  // in the accent colour
    int highlighted() const { return accented; }

    QSize minimumSizeHint() const override;

protected:
    void paintEvent(QPaintEvent*) override;

private:
    MemberValues member;
    std::vector<HoleRow> holes;
    int accented = noPart;
};

}  // namespace selvara
