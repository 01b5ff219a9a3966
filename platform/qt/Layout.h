// The parts that windows are laid out with, so that they all look alike. Sizes come from the font, colours
// from the palette, and every text is shown as it is, never as markup. What is made here belongs to the
// layout that it is put into.
//
//     fill(*this, column({new Section("Deflection", row({new Field("Live load", ratio, 7), stretch})), ...
#pragma once
#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <functional>
#include <initializer_list>

#include "platform/Value.h"

namespace platform {

// A widget or a layout in a row or column. One with a share takes that part of the spare room.
struct Piece {
    Piece(QWidget* widget, int share = 0, Qt::Alignment alignment = {})
        : widget(widget), share(share), alignment(alignment) {}
    Piece(QLayout* layout, int share = 0) : layout(layout), share(share) {}
    constexpr Piece() : share(1) {}

    QWidget* widget = nullptr;
    QLayout* layout = nullptr;
    int share;
    Qt::Alignment alignment;
};
inline constexpr Piece stretch;  // empty room

QHBoxLayout* row(std::initializer_list<Piece> pieces);
QVBoxLayout* column(std::initializer_list<Piece> pieces);
void fill(QWidget& page, QLayout* content);  // with the margins of a page

// A card for what belongs together, with a heading unless that is empty.
class Section : public QWidget {
public:
    Section(Text title, QLayout* content);

    QLabel* const heading;

protected:
    void paintEvent(QPaintEvent*) override;
};

// A control under its caption. Hide or disable the field, and both follow.
class Field : public QWidget {
public:
    // The control is as wide as so many digits; with 0 it keeps its own size rules.
    Field(Text caption, QWidget& control, int characters = 0);

    QLabel* const label;
};

void fitWidth(QWidget& control, int characters);  // of a box or combo
void alignRight(QWidget& control);                // its text, for numbers
void keepRoomWhenHidden(QWidget& widget);

QLabel* label(Text text, const QString& name = {});
QLabel* heading(Text text, const QString& name = {});
// Quieter, and wrapped. With lines it keeps room for so many, so that nothing jumps when its text changes.
QLabel* note(Text text, const QString& name = {}, int lines = 0);
void setText(QLabel& label, Text text);

QPushButton* button(const QString& caption, const QString& name, std::function<void()> clicked);
// The second click of a double click would take back or repeat what the first has done. Each button() has
// this.
void takeDoubleClickAsOne(QAbstractButton& button);
void emphasize(QPushButton& button);  // the one that the page is for: large, in the accent colour

}  // namespace platform
