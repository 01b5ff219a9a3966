// Canvases on Qt: a PDF file and an image. Both break lines and place texts alike.
#pragma once
#include <memory>

#include "Canvas.h"
#include "Files.h"

namespace platform {

// Pages of a PDF file; written by finish(), whole or not at all. Counts as a printer.
std::unique_ptr<Canvas> pdfCanvas(const Path& file, Point page = {12240, 15840});

// A picture, written as PNG by finish().
std::unique_ptr<Canvas> imageCanvas(const Path& file, Point size, int pixelsPerInch = 96);

}  // namespace platform
