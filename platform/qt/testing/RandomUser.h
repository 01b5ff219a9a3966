// A user who works at random, for long runs that look for what nobody thought of.
#pragma once
#include <QModelIndex>
#include <QString>
#include <deque>
#include <functional>
#include <iterator>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

class QAbstractItemView;
class QTableView;
class QWidget;

namespace platform {

// What the controls of a window show that take an entry.
struct Screen {
    explicit Screen(const QWidget& window);

    std::map<std::string, std::string> texts;  // by the names; a cell of a grid is "grdInput(1)[0][2]"
    std::string entry;                         // the one that is typed into and not finished yet
    bool isForgotten = false;                  // it is open, though the focus has left it

private:
    void showCells(const std::string& grid, const QTableView& view);
    void showEntry(const std::string& name, const QWidget& control);
};
std::string differences(const Screen& before, const Screen& after);  // a line for each text

class RandomUser {
public:
    RandomUser();   // does the same each time; SELVARA_SEED makes it another one
    bool goesOn();  // for a short while, or as many steps as SELVARA_STEPS says

    const char* accessKeys = "";  // letters that are pressed with Alt
    using Controls = std::function<bool(const QString& name)>;
    Controls avoids = [](const QString&) { return false; };
    Controls adds = [](const QString&) { return false; };    // buttons that add a row, and change no other
    Controls clears = [](const QString&) { return false; };  // those that empty boxes, or show other records

    // Does one thing in the window, or in the list that is open over it.
    void act(QWidget& window);
    // Presses whatever hands can press, meant or not, in this window or in what is open beside or over it;
    // and goes on while a dialog that this opens waits for its answer.
    void useHands(QWidget& usual);
    void save(QWidget& window);
    std::string lastSteps() const;
    // What that has done beside what the user meant: text that was not taken, an entry that has not become
    // the control's value, or another value that has changed. A user who was told does not miss an entry.
    std::string damage(const Screen& before, const Screen& after, bool told) const;

    int below(int count) { return std::uniform_int_distribution(0, count - 1)(random); }

private:
    using Kind = bool (*)(const QWidget& control);

    template <class All>
    auto& any(All& all) {
        return *std::next(std::begin(all), below(static_cast<int>(std::size(all))));
    }
    std::vector<QWidget*> controls(QWidget& window, Kind kind) const;
    QWidget* anyControl(QWidget& window, Kind kind);
    Qt::Key anyAccessKey();
    QString anyText();
    QModelIndex anyCell(const QAbstractItemView& view);
    std::optional<QPoint> anyPlace(QWidget& control);
    void fillIn(QWidget& window, QWidget& control);
    void click(QWidget& control);
    void turnWheel(QWidget& control);
    void typeAt(QWidget& closedList);
    void press(QWidget& window, Qt::Key key, Qt::KeyboardModifiers held = {});
    void pressAny(QWidget& window);
    void type(QWidget& window, const QString& text);
    void paste(QWidget& window);
    QWidget& anyWindow(QWidget& usual);
    void useMouse(QWidget& control);
    void begin(bool inList);
    void note(const QString& step);

    std::mt19937 random;
    int steps, taken = 0;
    QString touched;  // the control with the focus, once it was clicked or typed into
    std::deque<QString> story;
    std::function<void()> letGo;  // of the mouse button that is held

    // Of the last step
    bool picks = false;    // it may have picked a value or pressed a button
    bool addsRow = false;  // and that was one which adds a row
    bool saves = false;
    bool takesBack = false;  // it may have taken an entry back
    std::string into, text;  // where the user has typed or pasted this
};

}  // namespace platform
