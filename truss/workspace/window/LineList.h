// A list of plain lines: messages to read, or entries to choose from.
#pragma once
#include <QListWidget>
#include <functional>
#include <string>
#include <vector>

#include "QWVirtualForms/cListBox.h"

namespace trelvapi {

class LineList : public QListWidget {
public:
    explicit LineList(const QString& name);  // its objectName

    void showInRed();
    // Without this listener no line can be chosen.
    void onChosen(std::function<void(int place)> listener);

    // Displaying lines reports nothing. When the same lines come again, they stay where they were scrolled
    // to.
    void display(const std::vector<std::string>& lines, int chosen = -1);
    void display(const quenmar::cListBox& twin);

private:
    std::vector<std::string> shown;
    bool isDisplaying = false;
};

}  // namespace trelvapi
