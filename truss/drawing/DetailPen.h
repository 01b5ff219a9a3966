// Draws at the places of a SupportLayout, and so the right end as the mirror image of the left one.
#pragma once
#include <initializer_list>

#include "CTextWin.h"
#include "SupportLayout.h"

namespace trelvapi {

class DetailPen {
public:
    using Points = std::initializer_list<WorldPoint>;

    DetailPen(CGraphic& graphic, const SupportLayout& layout) : graphic(graphic), layout(layout) {}

    float worldX(float x) const { return isLeft() ? x : layout.settings.DrawingWidth - x; }
    bool isLeft() const { return layout.settings.SupportEnd == End::left; }

    void line(Points through, platform::PenStyle style = platform::PenStyle::solid);
    void upright(float x, float y1, float y2) { line({{x, y1}, {x, y2}}); }
    void fill(Points corners, Colour colour, platform::PenStyle outline = platform::PenStyle::solid);
    void WhiteOutBox(float x1, float x2, float y1, float y2);

    // A text that is ready to be drawn, at a place of the world. By default it has the size of a dimension.
    CTextWin text(const std::string& words, std::optional<float> points = {});

    CGraphic& graphic;

private:
    const SupportLayout& layout;
};

}  // namespace trelvapi
