// Places texts and graphics on a sheet. Column n is as far from the left edge as n letters "X" are wide;
// names that end in "New" measure them in the plain font, so that bold and plain lines stand in line.
#pragma once
#include <cstdint>
#include <string>

#include "platform/Canvas.h"
#include "platform/WrappedText.h"

namespace selvara {

void PrintRJust(platform::Canvas& canvas, platform::Text text, int column);  // ends there
void PrintLJust(platform::Canvas& canvas, platform::Text text, int column);  // begins there

// These leave the current point where it is when there is no text. With an align mark, what stands before the
// mark ends at the column: "1234 (115)" with its blank.
void PrintRJustNew(platform::Canvas& canvas, platform::Text text, int column, platform::Text alignMark = {});
void PrintCJustNew(platform::Canvas& canvas, platform::Text text, int column);
void PrintLJustNew(platform::Canvas& canvas, platform::Text text, int column);

void printCentred(platform::Canvas& canvas, platform::Text text);

// Makes the font smaller, down to half its size, until the text is no wider than this.
void fitFont(platform::Canvas& canvas, platform::Text text, double width);

// All of the text, or as much of it as goes into the width with an ellipsis behind it.
std::string cutToFit(const platform::Canvas& canvas, platform::Text text, double width);

void DoubleLine(platform::Canvas& canvas, bool atBottom);  // a double rule in the current line

enum DeflectionMark { spanMark, overhangMark };
// "L / 480", or "2L / 480" of an overhang, with the mark ending at the column.
void PrintRatio(platform::Canvas& canvas, std::int32_t ratio, int column, DeflectionMark mark);

// A bar for a share of what is carried: green, and red when that is too much. It stands to the right of a
// place in the current line.
void DrawRatingBar(platform::Canvas& canvas, float share, double left);

// How a floor feels underfoot, with a scale from 0 to 10.
void PrintPerformanceRating(platform::Canvas& canvas, float rating);

}  // namespace selvara
