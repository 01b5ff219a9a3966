// A small block of texts in rows and columns, framed or not, in the world units of its output.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "CGraphic.h"

namespace trelvapi {

class CTextWin {
public:
    explicit CTextWin(CGraphic& graphic) : output(&graphic) {}

    CGraphic& Output() const { return *output; }
    void Output(CGraphic& graphic);

    // The font is that of the output.
    const std::string& FontName() const { return output->FontName(); }
    void FontName(std::string name);
    float FontSize() const { return output->FontSize(); }
    void FontSize(float points);
    bool FontBold() const { return output->FontBold(); }
    void FontBold(bool on);

    bool Border() const { return framed; }
    void Border(bool on);

    // Begins a group with a letter for each column: L, C or R aligns its texts. The first letter also places
    // the group in the window.
    void Columns(platform::Text letters);
    void Bar();  // across the window, or under each of several columns
    void AddLine(const std::vector<std::string>& texts);  // into the group's columns, line after line

    // Lays the window out; Error 11 for a text before any group.
    void Refresh();
    float X2() const { return size.x; }  // the width and the height of the last layout
    float Y2() const { return size.y; }

    // Draws the window with its lower left corner at that place. EraseAt and BorderAt leave the output with
    // its plain pen.
    void DrawAt(float x, float y);
    // These two are there for clients.
    void EraseAt(float x, float y);
    void BorderAt(float x, float y);  // a highlight, which a second call takes away

    void Reset();  // no rows, and a border

private:
    struct Group {
        std::string letters;
        std::vector<std::optional<std::string>> rows;  // none is a bar
    };
    struct PlacedText {
        WorldPoint topLeft;
        std::string text;
    };
    struct Rule {
        float left, right, y;
    };
    class Typesetter;

    void AddRow(std::optional<std::string> text);
    void layOutIfStale();
    void boxAt(float x, float y, Colour colour);

    CGraphic* output;
    bool framed = true;
    bool stale = true;
    std::vector<Group> groups{1};  // the first has no columns

    WorldPoint size;
    std::vector<PlacedText> placed;
    std::vector<Rule> rules;
};

}  // namespace trelvapi
