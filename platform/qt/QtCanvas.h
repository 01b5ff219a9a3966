// Canvases on Qt: a PDF file and an image. Both break lines and place texts alike. A program has its host
// before it makes one.
#pragma once
#include <memory>

#include "platform/Canvas.h"
#include "platform/Files.h"

namespace platform {

// Pages of a PDF file; written by finish(), whole or not at all. Counts as a printer, and like one leaves a
// quarter inch free at each edge of the paper: area() and all positions lie inside. What is drawn after
// finish() is added on further pages by the next one, which writes the whole file again.
std::unique_ptr<Canvas> pdfCanvas(const Path& file, Point page = {12240, 15840});

// A picture on white, written as PNG by finish(). It has one page.
std::unique_ptr<Canvas> imageCanvas(const Path& file, Point size, int pixelsPerInch = 96);

}  // namespace platform
