/*
 * Loads SVG pictures from the program's resources and draws them in the colours of a palette.
 * Icons and labels both read their file with svgOf() when they are made and paint through draw(),
 * which puts the palette's colours into a copy of the SVG text each time. Icons also keep the
 * finished pixmaps in Qt's global cache, while labels draw anew at each paint event.
 */
#include "Pictures.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QIconEngine>
#include <QPainter>
#include <QPixmapCache>
#include <QSvgRenderer>

#include "platform/Error.h"

namespace platform {
namespace {

constexpr double disabledOpacity = 0.35;

QByteArray svgOf(const QString& name) {
    // filePath() returns an absolute name unchanged, which lets a whole path serve as a name.
    QFile file(QDir(":/pictures").filePath(name + ".svg"));
    if (!file.open(QIODevice::ReadOnly))
        throw Error(errFileNotFound, "There is no picture \"" + name.toStdString() + "\".");
    return file.readAll();
}

void draw(QByteArray svg, QPainter& painter, const QRectF& place, const QPalette& palette, QIcon::Mode mode) {
    const QColor ink =
        palette.color(QPalette::Active, mode == QIcon::Selected ? QPalette::HighlightedText : QPalette::Text);
    const QColor ground =
        palette.color(QPalette::Active, mode == QIcon::Selected ? QPalette::Highlight : QPalette::Base);
    const QColor accent = mode == QIcon::Selected || mode == QIcon::Disabled ? ink : accentColour(palette);
    // The marks keep one replacement from hitting the result of another: an ink that happens to be
    // #1565c0 would otherwise turn into the accent. The ground needs no mark, as the other two
    // colours are gone from the text by then; a dark ground of #222222 stays as it is.
    svg.replace("#222222", "@ink").replace("#1565c0", "@accent").replace("#ffffff", ground.name().toLatin1());
    svg.replace("@ink", ink.name().toLatin1()).replace("@accent", accent.name().toLatin1());

    QSvgRenderer renderer(svg);
    // A square picture in a place of 48 by 32 becomes 32 by 32, with 8 free at the left and right.
    QRectF fitted({}, renderer.viewBoxF().size().scaled(place.size(), Qt::KeepAspectRatio));
    fitted.moveCenter(place.center());
    renderer.render(&painter, fitted);
}

// Draws at the size that is asked for, in the palette of that moment.
class SvgIcon : public QIconEngine {
public:
    explicit SvgIcon(const QString& name) : name(name), svg(svgOf(name)) {}

    QIconEngine* clone() const override { return new SvgIcon(*this); }

    void paint(QPainter* painter, const QRect& place, QIcon::Mode mode, QIcon::State state) override {
        // Asks for device pixels: a place 16 wide at ratio 2 gets a pixmap 32 wide, which stays
        // sharp when drawn into it.
        painter->drawPixmap(place,
                            pixmap(place.size() * painter->device()->devicePixelRatioF(), mode, state));
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State) override {
        const QPalette palette = QApplication::palette();
        // Holds all that the result depends on. The palette's key makes a change of theme miss the
        // old entries.
        const QString key = QString("%1 %2x%3 %4 %5")
                                .arg(name)
                                .arg(size.width())
                                .arg(size.height())
                                .arg(mode)
                                .arg(palette.cacheKey());
        QPixmap made;
        // No painter can work on a pixmap without size, so an empty one is returned.
        if (size.isEmpty() || QPixmapCache::find(key, &made)) return made;

        made = QPixmap(size);
        made.fill(Qt::transparent);
        QPainter painter(&made);
        draw(svg, painter, made.rect(), palette, mode);
        if (mode == QIcon::Disabled) {
            // Multiplies what is drawn by the alpha of the fill: opaque dots keep 0.35,
            // transparent ones stay so.
            painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
            painter.fillRect(made.rect(), QColor::fromRgbF(0, 0, 0, disabledOpacity));
        }
        painter.end();
        QPixmapCache::insert(key, made);
        return made;
    }

private:
    QString name;
    QByteArray svg;
};

}  // namespace

bool isDark(const QPalette& palette) {
    return palette.color(QPalette::Active, QPalette::Base).lightness() < 128;
}

QColor accentColour(const QPalette& palette) {
    return isDark(palette) ? QColor(0x64b5f6) : QColor(0x1565c0);
}

QIcon picture(const QString& name) {
    // QIcon takes ownership of the engine.
    return QIcon(new SvgIcon(name));
}

PictureLabel::PictureLabel(const QString& name) : svg(svgOf(name)) {}

void PictureLabel::display(const QString& name) {
    // An unknown name throws before the assignment, so the old picture stays.
    svg = svgOf(name);
    update();
}

QSize PictureLabel::sizeHint() const {
    return QSvgRenderer(svg).defaultSize();
}

void PictureLabel::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    draw(svg, painter, rect(), palette(), isEnabled() ? QIcon::Normal : QIcon::Disabled);
}

}  // namespace platform
