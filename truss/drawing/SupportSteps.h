// The parts of a support detail, in the order in which they are drawn.
#pragma once
#include "DetailPen.h"

namespace trelvapi {

class Units;

// Draws the chords with the reinforcement, the paint, and the breaks of an end without cantilever.
void DrawChords(DetailPen& pen, const SupportLayout& layout);

void DrawGridLine(DetailPen& pen, const SupportLayout& layout);
void DrawDimensions(DetailPen& pen, const SupportLayout& layout, const Units& units);

// Draws the block, and answers its height: 0 when there is none.
float DrawClipBlock(DetailPen& pen, const SupportLayout& layout);

struct DrawnSupport {
    float top = 0;     // at the outer face
    float height = 0;  // 0 for a steel plate
};
DrawnSupport DrawSupport(DetailPen& pen, const SupportLayout& layout, float ClipBlockHeight);

// Draws the webs, and answers where the view ends: before its inner edge, when the webs do not reach that.
float DrawWebs(DetailPen& pen, const SupportLayout& layout);

void DrawFarEndBreak(DetailPen& pen, const SupportLayout& layout, float x);
void BreakCantilever(DetailPen& pen, const SupportLayout& layout);  // one band through chords and webs

void DrawSupportWidthDimension(DetailPen& pen, const SupportLayout& layout, const Units& units,
                               const DrawnSupport& support);

}  // namespace trelvapi
