// How texts are placed in columns.
#include "SheetText.h"

#include <algorithm>
#include <vector>

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Canvas;
using platform::Text;

namespace {

// Measures a row of "X" in the canvas's current font, so the same column lies further right in
// bold or in a larger size. A negative column counts as zero; passed on as it is, it would become
// a huge length for the string.
double columnPlace(const Canvas& canvas, int column) {
    return canvas.extent(std::string(std::max(column, 0), 'X')).x;
}

// Turns bold off just for the measuring and puts it back, so the text itself is still printed in
// the caller's weight.
double plainColumnPlace(Canvas& canvas, int column) {
    const bool bold = canvas.font.bold;
    canvas.font.bold = false;
    const double place = columnPlace(canvas, column);
    canvas.font.bold = bold;
    return place;
}

void printFrom(Canvas& canvas, double x, Text text) {
    // A text wider than the space before its column begins at the left edge and runs past the
    // column instead: seven letters at column 3 would start four letters outside the sheet.
    canvas.at.x = std::max(0.0, x);
    canvas.print(text);
}

}  // namespace

void PrintRJust(Canvas& canvas, Text text, int column) {
    // Trimmed before it is measured, or blanks at the end would push the words away from the
    // column.
    const std::string words = platform::trimmed(text);
    printFrom(canvas, platform::roundEven(columnPlace(canvas, column) - canvas.extent(words).x), words);
}

void PrintLJust(Canvas& canvas, Text text, int column) {
    printFrom(canvas, platform::roundEven(columnPlace(canvas, column)), platform::trimmed(text));
}

void PrintRJustNew(Canvas& canvas, Text text, int column, Text alignMark) {
    const std::string words = platform::trimmed(text);
    if (words.empty()) return;
    // Without a mark, or when the text doesn't contain it, npos makes substr take the whole text,
    // which then ends at the column itself.
    const std::size_t mark = alignMark.empty() ? std::string::npos : words.find(alignMark);
    const double width = canvas.extent(Text(words).substr(0, mark)).x;
    printFrom(canvas, plainColumnPlace(canvas, column) - width, words);
}

void PrintCJustNew(Canvas& canvas, Text text, int column) {
    const std::string words = platform::trimmed(text);
    if (words.empty()) return;
    printFrom(canvas, plainColumnPlace(canvas, column) - canvas.extent(words).x / 2, words);
}

void PrintLJustNew(Canvas& canvas, Text text, int column) {
    const std::string words = platform::trimmed(text);
    if (!words.empty()) printFrom(canvas, plainColumnPlace(canvas, column), words);
}

void printCentred(Canvas& canvas, Text text) {
    printFrom(canvas, platform::roundEven((canvas.area().x - canvas.extent(text).x) / 2), text);
}

void fitFont(Canvas& canvas, Text text, double width) {
    const double needed = canvas.extent(text).x;
    // The lower limit wins over the width: a text of 3000 in 2400 is scaled by 0.8, but one more
    // than twice too wide is halved and still sticks out.
    if (needed > width) canvas.font.size *= std::max(0.5, width / needed);
}

std::string cutToFit(const Canvas& canvas, Text text, double width) {
    if (canvas.extent(text).x <= width) return std::string(text);
    // The ellipsis belongs to the measured text, so the result as a whole keeps within the width.
    const auto cutAt = [&](std::size_t end) { return std::string(text.substr(0, end)) + "…"; };
    std::vector<std::size_t> ends;
    for (std::size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xC0) != 0x80) ends.push_back(i);  // no further byte of UTF-8
    // A longer text is wider, so few cuts need to be measured, however long it is.
    const auto tooWide = std::ranges::partition_point(
        ends, [&](std::size_t end) { return canvas.extent(cutAt(end)).x <= width; });
    // The end before the first one that is too wide gives the longest cut that fits. When even the
    // bare ellipsis is too wide there is no such end, and the result is empty.
    return tooWide == ends.begin() ? std::string() : cutAt(*std::prev(tooWide));
}

void DoubleLine(Canvas& canvas, bool atBottom) {
    const double height = canvas.extent("X").y;
    if (atBottom) canvas.at.y = canvas.area().y - 8 * height;
    const double top = canvas.at.y;
    for (const double y : {top + height / 2, top + height * 3 / 4})
        canvas.fill({0, y}, {canvas.area().x, y + 2}, canvas.pen.colour);
    canvas.at.y = top;
    canvas.printLine();
}

void PrintRatio(Canvas& canvas, std::int32_t ratio, int column, DeflectionMark mark) {
    constexpr std::int32_t largest = 99999;
    // Just the "L" or "2L" ends at the column, and the number follows behind it, so the slashes of
    // several lines stand under each other. A ratio of 0 is written as the largest one.
    const Text name = mark == spanMark ? "L" : "2L";
    const double width = platform::roundEven(canvas.extent(name).x + 0.5);
    printFrom(canvas, platform::roundEven(columnPlace(canvas, column)) - width, name);
    canvas.print(" / " + platform::plain(ratio == 0 ? largest : std::min(ratio, largest)));
}

}  // namespace selvara
