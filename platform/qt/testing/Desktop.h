// For tests with real widgets and no display: a desktop, and a user who works with keys and clicks.
#pragma once
#include <QApplication>
#include <QWidget>
#include <clocale>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "platform/Error.h"
#include "platform/qt/Printer.h"

namespace platform {

// Must be there before the first widget, and go after the last; the application of a real host may be there
// already. Controls are named by their objectName. What a user could not do, such as a click on a hidden or
// disabled control, throws an Error.
class Desktop {
public:
    void show(QWidget& window, QSize size = {1100, 560});  // the window that the calls below work in
    QWidget* workIn(QWidget* window) { return std::exchange(shown, window); }  // answers the one before

    template <class Control = QWidget>
    Control& find(const QString& name) const {
        for (QObject* object : shown->findChildren<QObject*>(name))
            if (auto* control = dynamic_cast<Control*>(object)) return *control;
        throw Error(errObjectNotSet, "There is no such control: " + name.toStdString());
    }

    // A button, a box, or an action of a menu or toolbar; these last leave the focus where it is.
    void click(const QString& name);
    void clickAt(QWidget& widget, QPoint place, Qt::MouseButton button = Qt::LeftButton,
                 Qt::KeyboardModifiers held = {});
    void doubleClickAt(QWidget& widget, QPoint place);
    void drag(QWidget& widget, QPoint from, QPoint to);  // with the left button
    void clickTab(const QString& tabs, int number);
    // The row with this text in a list or tree, or the item of a combo.
    void pick(const QString& name, const QString& text, Qt::KeyboardModifiers held = {});
    void clickCell(const QString& grid, int row, int column);

    void type(const QString& text);                        // into whatever has the focus
    void type(const QString& name, const QString& text);   // in place of the text there; the entry stays open
    void enter(const QString& name, const QString& text);  // the same, and Tab
    void enterCell(const QString& grid, int row, int column, const QString& text);  // typed or picked
    void press(Qt::Key key, Qt::KeyboardModifiers held = {});

    std::string text(const QString& name) const;  // of a box, combo, label, button or text field
    std::string cell(const QString& grid, int row, int column) const;
    std::string focus() const;                // the name of the control that has it
    bool isShown(const QString& name) const;  // on its page, be that the current one or not
    void savePicture(const Path& png) const;  // of the window, to look at
    void settle() const;                      // lets pending events happen

private:
    QWidget& usable(const QString& name) const;

    static int quietly(int count);

    int argumentCount = quietly(3);
    char name[5] = "test", option[10] = "-platform", offscreen[10] = "offscreen";
    char* arguments[4] = {name, option, offscreen, nullptr};
    const std::unique_ptr<QApplication> application{qApp ? nullptr
                                                         : new QApplication(argumentCount, arguments)};
    const char* const decimalMark = std::setlocale(LC_NUMERIC, "C");  // as in the programs
    QWidget* shown = nullptr;
};

class RecordingPrinter : public Printer {
public:
    bool installed = true;
    int setUps = 0;
    std::vector<int> jobs;  // the pages of each

    bool isInstalled() const override { return installed; }
    void setUp() override { ++setUps; }
    void print(const PageDocument& document) override { jobs.push_back(document.pageCount()); }
};

}  // namespace platform
