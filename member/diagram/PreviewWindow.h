// Windows that show one picture each: a sheet, or the diagrams of an analysis. The window program opens them;
// a program without windows has none.
#pragma once
#include <memory>

#include "platform/Canvas.h"

namespace selvara {

class PreviewWindow {
public:
    virtual ~PreviewWindow() = default;  // closes it, unless the user did
    virtual platform::Canvas& picture() = 0;
};

class PreviewWindows {
public:
    // A minimized one is half as wide as the screen once the user opens it.
    enum State { maximized, minimized };

    virtual ~PreviewWindows() = default;
    virtual std::unique_ptr<PreviewWindow> open(platform::Text caption, State state) = 0;
};

}  // namespace selvara
