// Steps through the rows of a list of which a window shows one.
#pragma once
#include "View.h"

namespace trelvapi {

// The buttons are named like the bar, with First, Previous, Next and Last behind, and the caption with
// Caption.
class RowBar : public QWidget {
public:
    RowBar(const QString& name, View& view, std::function<void(int position)> go);

    void display(platform::Text caption, int position, int count);  // the position counts from 0

private:
    QLabel* const label;
    QPushButton *toFirst, *toPrevious, *toNext, *toLast;
    int current = 0, last = 0;
};

}  // namespace trelvapi
