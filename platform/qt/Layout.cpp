/*
 * Builds the widgets and layouts of a page from nested pieces, with distances derived from the
 * application font and colours from the palette. row() and column() share one template that turns
 * pieces into widgets, sublayouts or stretches; fill() then gives the result to a page, and
 * Section and Field are pages filled in the same way. Labels come from one class that recomputes
 * its tint whenever the palette changes. New widgets and boxes have no parent until they are put
 * into a layout that belongs to a widget.
 */
#include "Layout.h"

#include <QApplication>
#include <QComboBox>
#include <QLineEdit>
#include <QPainter>
#include <QStyle>

#include "Pictures.h"
#include "QtText.h"

namespace platform {
namespace {

// The distance between the parts of a page, and around them.
int gap() {
    // In whole numbers: a font height of 17 gives 34 / 3 = 11.
    return QFontMetrics(QApplication::font()).height() * 2 / 3;
}

template <class Box>
Box* boxOf(std::initializer_list<Piece> pieces) {
    auto* box = new Box;
    box->setContentsMargins({});
    box->setSpacing(gap());
    for (const Piece& piece : pieces) {
        // A piece with neither widget nor layout is a stretch, so a null pointer passed as a piece
        // also becomes empty room.
        if (piece.widget) {
            box->addWidget(piece.widget, piece.share, piece.alignment);
        } else if (piece.layout) {
            box->addLayout(piece.layout, piece.share);
        } else {
            box->addStretch(piece.share);
        }
    }
    return box;
}

QColor faded(QColor colour, float opacity) {
    colour.setAlphaF(opacity);
    return colour;
}

// Its colour comes from the palette of the moment.
class TintedLabel : public QLabel {
public:
    using Tint = QColor (*)(const QPalette&);

    TintedLabel(Text text, const QString& name, Tint tint = nullptr) : tint(tint) {
        setObjectName(name);
        setTextFormat(Qt::PlainText);
        platform::setText(*this, text);
        takeColour();
    }

protected:
    // Setting the palette in takeColour() raises this event again; the comparison there ends the
    // circle, since the second pass finds the colours already equal.
    void changeEvent(QEvent* event) override {
        if (event->type() == QEvent::PaletteChange) takeColour();
        QLabel::changeEvent(event);
    }

private:
    void takeColour() {
        if (!tint) return;
        QPalette colours = palette();
        // The disabled group keeps its own colour, so that a disabled label still looks disabled.
        for (const auto group : {QPalette::Active, QPalette::Inactive})
            colours.setColor(group, QPalette::WindowText, tint(QApplication::palette()));
        if (colours != palette()) setPalette(colours);
    }

    Tint tint;
};

}  // namespace

QHBoxLayout* row(std::initializer_list<Piece> pieces) {
    return boxOf<QHBoxLayout>(pieces);
}

QVBoxLayout* column(std::initializer_list<Piece> pieces) {
    return boxOf<QVBoxLayout>(pieces);
}

void fill(QWidget& page, QLayout* content) {
    content->setContentsMargins(gap(), gap(), gap(), gap());
    page.setLayout(content);
}

Section::Section(Text title, QLayout* content) : heading(platform::heading(title)) {
    heading->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    fill(*this, column({heading, content}));
    // Only after fill() does the heading have a parent. Unhiding it before that would open it as a
    // window of its own.
    heading->setHidden(title.empty());
}

void Section::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(faded(palette().color(QPalette::Active, QPalette::Text), 0.16f));
    // The frames of boxes cannot be seen on a dark ground of their own colour.
    const QColor ground = palette().color(QPalette::Active, QPalette::Base);
    // A white ground has lightness 1 and is kept; one of 0.1 is replaced by the window colour made
    // 15 percent brighter.
    painter.setBrush(ground.lightnessF() > 0.5f ? ground : palette().color(QPalette::Window).lighter(115));
    // The pen is one dot wide and centred on its path, so half a dot inwards puts the straight
    // edges on whole dots and keeps them inside the widget.
    painter.drawRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), gap() / 2, gap() / 2);
}

Field::Field(Text caption, QWidget& control, int characters) : label(platform::label(caption)) {
    label->setBuddy(&control);
    label->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    if (characters > 0) fitWidth(control, characters);
    QVBoxLayout* both = column({label, &control});
    // This replaces the wider spacing that column() has set, to keep the caption close to its
    // control.
    both->setSpacing(gap() / 4);
    setLayout(both);
}

void fitWidth(QWidget& control, int characters) {
    // A combo needs extra room for its arrow. With digits 8 wide, a font height of 18 and 7
    // characters, a combo gets 56 + 27 + 12 = 95 dots and a plain box 68.
    const int arrow = qobject_cast<QComboBox*>(&control) ? control.fontMetrics().height() * 3 / 2 : 0;
    control.setFixedWidth(control.fontMetrics().horizontalAdvance('0') * characters + arrow + gap());
}

void alignRight(QWidget& control) {
    // A combo to type into holds its text in an inner line edit, which must be aligned instead.
    // Setting the property by name spares a cast to the class of the control.
    auto* line = control.findChild<QLineEdit*>();
    (line ? line : &control)
        ->setProperty("alignment", QVariant::fromValue(Qt::AlignRight | Qt::AlignVCenter));
}

void keepRoomWhenHidden(QWidget& widget) {
    QSizePolicy policy = widget.sizePolicy();
    policy.setRetainSizeWhenHidden(true);
    widget.setSizePolicy(policy);
}

QLabel* label(Text text, const QString& name) {
    return new TintedLabel(text, name);
}

QLabel* heading(Text text, const QString& name) {
    QLabel* made = new TintedLabel(text, name, accentColour);
    QFont bold = made->font();
    bold.setBold(true);
    made->setFont(bold);
    return made;
}

QLabel* note(Text text, const QString& name, int lines) {
    QLabel* made = new TintedLabel(
        text, name, [](const QPalette& palette) { return faded(palette.color(QPalette::WindowText), 0.7f); });
    made->setWordWrap(true);
    made->setAlignment(Qt::AlignLeft | Qt::AlignTop);
    if (lines > 0) {
        // Three lines with a spacing of 17 reserve 51 dots. The ignored size policy keeps the size
        // hint, which changes with the text, out of the layout, so this minimum is what counts.
        made->setMinimumHeight(lines * made->fontMetrics().lineSpacing());
        made->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    }
    return made;
}

void setText(QLabel& label, Text text) {
    label.setText(qtText(text));
}

namespace {

class SecondPress : public QObject {
public:
    using QObject::QObject;
    // Qt sends press, release, double click, release. Without the third event the button does not
    // go down again, so the last release clicks nothing.
    bool eventFilter(QObject*, QEvent* event) override {
        return event->type() == QEvent::MouseButtonDblClick;
    }
};

}  // namespace

void takeDoubleClickAsOne(QAbstractButton& button) {
    // The filter is a child of the button and is deleted with it.
    button.installEventFilter(new SecondPress(&button));
}

QPushButton* button(const QString& caption, const QString& name, std::function<void()> clicked) {
    auto* made = new QPushButton(caption);
    made->setObjectName(name);
    takeDoubleClickAsOne(*made);
    QObject::connect(made, &QPushButton::clicked, made, std::move(clicked));
    return made;
}

void emphasize(QPushButton& button) {
    QFont font = button.font();
    font.setBold(true);
    font.setPointSizeF(font.pointSizeF() * 1.2);
    button.setFont(font);
    // The metrics must be read after setFont(), or the minimum would be measured with the smaller,
    // lighter font.
    button.setMinimumSize(button.fontMetrics().horizontalAdvance(button.text()) + 6 * gap(), 4 * gap());

    QPalette colours = button.palette();
    // As with the labels, the disabled group is left alone, so the button can still be seen to be
    // disabled.
    for (const auto group : {QPalette::Active, QPalette::Inactive}) {
        colours.setColor(group, QPalette::Button, accentColour(colours));
        colours.setColor(group, QPalette::ButtonText, colours.color(QPalette::Base));
    }
    button.setPalette(colours);
}

}  // namespace platform
