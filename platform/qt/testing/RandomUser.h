// A user who works at random, for long runs that look for what nobody thought of.
#pragma once
#include <QString>
#include <deque>
#include <functional>
#include <map>
#include <random>
#include <string>

class QTableView;
class QWidget;

namespace platform {

// What the controls of a window show that take an entry.
struct Screen {
    explicit Screen(const QWidget& window);

    std::map<std::string, std::string> texts;  // by the names; a cell of a grid is "grdInput(1)[0][2]"
    std::string entry;                         // the one that is typed into and not finished yet

private:
    void showCells(const std::string& grid, const QTableView& view);
};
// A line for each text that is another one, but for the controls whose names begin with the touched one's.
std::string differences(const Screen& before, const Screen& after, const std::string& touched = {});

class RandomUser {
public:
    RandomUser();   // does the same each time; SELVARA_SEED makes it another one
    bool goesOn();  // for a short while, or as many steps as SELVARA_STEPS says

    const char* accessKeys = "";  // letters that are pressed with Alt
    std::function<bool(const QString& name)> avoids = [](const QString&) { return false; };  // a control

    // Does one thing in the window, or in the list that is open over it.
    void act(QWidget& window);
    std::string lastSteps() const;
    // What that has changed beside the control in use, or an entry that has not become the control's value.
    // A user who was told of it does not miss the entry.
    std::string damage(const Screen& before, const Screen& after, bool told) const;

    int below(int count) { return std::uniform_int_distribution(0, count - 1)(random); }

private:
    QWidget* anyControl(QWidget& window);
    QString anyText();
    void click(QWidget& control);
    void turnWheel(QWidget& control);
    void press(QWidget& window);
    void type(QWidget& window);
    void note(const QString& step);

    std::mt19937 random;
    int steps;
    std::deque<QString> story;
    bool picks = false;      // the last step may have picked a value or pressed a button
    bool takesBack = false;  // it may have taken an entry back
};

}  // namespace platform
