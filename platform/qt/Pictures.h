// The pictures that are built into the program: the SVG files in the folders named "pictures". The whole path
// of another SVG file, without its ending, is a name as well.
//
// They are drawn in three colours, which stand for those of the user's palette, light or dark: #222222 for
// lines and text, #1565c0 for the accent, #ffffff for the ground. Shades are these with an opacity. Icons lie
// on a grid of 24 units, with strokes of 1.5 and round ends.
#pragma once
#include <QIcon>
#include <QWidget>

namespace platform {

bool isDark(const QPalette& palette);  // a theme with light text
QColor accentColour(const QPalette& palette);

QIcon picture(const QString& name);  // "save" is pictures/save.svg; Error 53 when there is none

// Shows a picture as large as fits, undistorted and centred.
class PictureLabel : public QWidget {
public:
    explicit PictureLabel(const QString& name);

    void display(const QString& name);
    QSize sizeHint() const override;  // its own size

protected:
    void paintEvent(QPaintEvent*) override;

private:
    QByteArray svg;
};

}  // namespace platform
