/*
 * Lays out rows of text in aligned columns and draws them, with rules and a frame, through a
 * CGraphic. Changes to the rows, the font or the border here set a stale flag, and the next
 * drawing call then has Typesetter measure the groups and store places relative to the window's
 * lower left corner. Drawing adds the wanted position to those places, so one layout serves
 * several positions. Font and pen belong to the output and are shared with whatever else draws on
 * it.
 */
#include "CTextWin.h"

#include <algorithm>
#include <utility>

#include "Marks.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace trelvapi {
namespace {

constexpr float lineSpacing = 1.095f;  // of the height of a text
constexpr float textTop = 0.7f;        // of a line, from its bottom
constexpr int boxPenWidth = 3;
constexpr Colour highlight = red;

// The part of the spare width that lies to the left; none for a letter that aligns nothing.
std::optional<float> shareOnTheLeft(char letter) {
    // The index 0, 1 or 2 halves to 0 for L, 0.5 for C and 1 for R.
    const std::size_t place = platform::Text("LCR").find(letter);
    if (place == platform::Text::npos) return std::nullopt;
    return place / 2.0f;
}

}  // namespace

// Sets the groups of a window from its top down.
class CTextWin::Typesetter {
public:
    // Measures with the output's current font and scale, so a Typesetter is good for one layout.
    // Setting the output's Text is a side effect here and in widthOf.
    explicit Typesetter(CTextWin& window) : window(window) {
        window.output->Text("X");
        line = lineSpacing * window.output->TextHeight();
        margin = line / 2;
    }

    // Works in two passes, since aligning a group needs the width of the widest one. In the first
    // pass heightOf must come before columnsOf: it throws for a text in a group without letters,
    // which would otherwise index an empty vector and divide by zero there.
    void Layout() {
        WorldPoint size{0, margin};
        for (const Group& group : window.groups) {
            size.y += heightOf(group);
            size.x = std::max(size.x, widthOf(columnsOf(group)));
        }
        window.size = size;
        window.placed.clear();
        window.rules.clear();
        at = {0, size.y};
        for (const Group& group : window.groups) place(group);
    }

private:
    using Widths = std::vector<float>;

    float widthOf(const std::string& text) const {
        window.output->Text(text);
        return window.output->TextWidth();
    }

    // Each column has a margin on both sides, so widths of 4 and 3 with a margin of 0.5 give 9.
    float widthOf(const Widths& columns) const {
        float width = 0;
        for (const float column : columns) width += column + 2 * margin;
        return width;
    }

    // A line that is not full counts only with its part.
    float heightOf(const Group& group) const {
        float height = 0;
        for (const auto& text : group.rows) {
            if (text && group.letters.empty())
                throw platform::Error(platform::errDivisionByZero, "A text has no column.",
                                      "CTextWin.Layout");
            // These amounts must match the steps down in beginLine, ruleAcross and ruleUnderEach.
            // A text in three columns adds a third of a line; a bar takes a full line under a
            // single column and half a line otherwise.
            height += text ? line / group.letters.size() : group.letters.size() == 1 ? line : margin;
        }
        return height;
    }

    Widths columnsOf(const Group& group) const {
        Widths columns(group.letters.size());
        std::size_t column = 0;
        for (const auto& text : group.rows) {
            if (text) columns[column] = std::max(columns[column], widthOf(*text));
            // A bar ends a line that is not full, so the next text starts in the first column;
            // place keeps the same count.
            column = text ? (column + 1) % columns.size() : 0;
        }
        return columns;
    }

    void place(const Group& group) {
        const Widths columns = columnsOf(group);
        std::size_t column = 0;
        for (const auto& text : group.rows) {
            if (text) {
                if (column == 0) beginLine(group.letters[0], columns);
                placeText(*text, group.letters[column], columns[column]);
                column = (column + 1) % columns.size();
            } else {
                columns.size() > 1 ? ruleUnderEach(columns) : ruleAcross();
                column = 0;
            }
        }
    }

    void beginLine(char letter, const Widths& columns) {
        // The whole group moves by its first letter. In a window 7 wide, a group 5 wide with C
        // starts at 0.5 * 2 + margin.
        if (const auto share = shareOnTheLeft(letter))
            at.x = *share * (window.size.x - widthOf(columns)) + margin;
        at.y -= line;
    }

    void placeText(const std::string& text, char letter, float column) {
        const auto share = shareOnTheLeft(letter);
        // Within its column the text takes its share of the spare width. A letter that aligns
        // nothing puts it at the window's left edge.
        const WorldPoint topLeft{share ? at.x + *share * (column - widthOf(text)) : 0, at.y + textTop * line};
        window.placed.push_back({topLeft, text});
        at.x += column + 2 * margin;
    }

    void ruleAcross() {
        // This is 0.75 of a line below the last bottom, about midway between the text above, which
        // ends near 0.21, and the next one, which starts at 1.3.
        window.rules.push_back({0, window.size.x, at.y - 1.5f * margin});
        at.y -= line;
    }

    void ruleUnderEach(const Widths& columns) {
        float left = (window.size.x - widthOf(columns)) / 2 + margin;
        for (const float column : columns) {
            // At 0.3 of a line below the bottom of the line, the rule just clears the text, which
            // reaches about 0.21 below it.
            window.rules.push_back({left, left + column, at.y - 0.6f * margin});
            left += column + 2 * margin;
        }
        at = {0, at.y - margin};
    }

    CTextWin& window;
    float line = 0, margin = 0;
    WorldPoint at;
};

// The new output may have another font and scale, so the old measures no longer hold.
void CTextWin::Output(CGraphic& graphic) {
    output = &graphic;
    stale = true;
}

void CTextWin::FontName(std::string name) {
    output->FontName(std::move(name));
    stale = true;
}

void CTextWin::FontSize(float points) {
    output->FontSize(points);
    stale = true;
}

void CTextWin::FontBold(bool on) {
    output->FontBold(on);
    stale = true;
}

void CTextWin::Border(bool on) {
    framed = on;
    stale = true;
}

// Case and outer blanks do not matter. A lone B adds a bar to the current group, and blank letters
// begin no group.
void CTextWin::Columns(platform::Text letters) {
    std::string columns = platform::upper(platform::trimmed(letters));
    if (columns == "B") return Bar();
    if (!columns.empty()) groups.push_back({std::move(columns), {}});
    stale = true;
}

void CTextWin::Bar() {
    AddRow(std::nullopt);
}

void CTextWin::AddLine(const std::vector<std::string>& texts) {
    for (const std::string& text : texts) AddRow(text);
}

// Needs at least one group, which the initial value and Reset both provide.
void CTextWin::AddRow(std::optional<std::string> text) {
    groups.back().rows.push_back(std::move(text));
    stale = true;
}

// Lays out whether stale or not. A client needs this after changing the font or scale on the
// output itself, which does not set the flag.
void CTextWin::Refresh() {
    Typesetter(*this).Layout();
}

void CTextWin::layOutIfStale() {
    if (stale) Refresh();
    // Cleared after the layout, so that one that throws is tried again at the next drawing.
    stale = false;
}

void CTextWin::DrawAt(float x, float y) {
    layOutIfStale();
    if (framed) {
        output->MoveTo(x, y);
        output->LineTo(x + size.x, y);
        output->LineTo(x + size.x, y + size.y);
        output->LineTo(x, y + size.y);
        output->LineTo(x, y);
    }
    for (const PlacedText& item : placed) {
        output->MoveTo(x + item.topLeft.x, y + item.topLeft.y);
        output->Text(item.text);
        output->TextPlot();
    }
    for (const Rule& rule : rules) {
        output->MoveTo(x + rule.left, y + rule.y);
        output->LineTo(x + rule.right, y + rule.y);
    }
}

void CTextWin::EraseAt(float x, float y) {
    layOutIfStale();
    output->FillStyle(Filling::solid);
    output->FillColor(platform::paperWhite);
    boxAt(x, y, platform::paperWhite);
}

void CTextWin::BorderAt(float x, float y) {
    layOutIfStale();
    output->FillStyle(Filling::transparent);
    output->DrawMode(MixMode::exclusiveOr);
    // Inverting with this colour turns white paper into the highlight: 0xFFFFFF ^ 0xFFFF00 is
    // 0x0000FF. The same box drawn again restores what was there.
    boxAt(x, y, highlight ^ platform::paperWhite);
}

// The caller sets filling and mode first. Afterwards the pen gets fixed plain values, not those it
// had before.
void CTextWin::boxAt(float x, float y, Colour colour) {
    output->DrawWidth(boxPenWidth);
    output->ForeColor(colour);
    output->MoveTo(x, y);
    output->BoxTo(x + size.x, y + size.y);

    output->DrawWidth(1);
    output->ForeColor(black);
    output->FillStyle(Filling::transparent);
    output->DrawMode(MixMode::copy);
}

void CTextWin::Reset() {
    // One group without letters must remain, since AddRow appends to the last group.
    groups.assign(1, {});
    placed.clear();
    rules.clear();
    framed = stale = true;
}

}  // namespace trelvapi
