// Opens the preview windows on the screen.
#pragma once
#include "member/diagram/PreviewWindow.h"

namespace selvara {

class PreviewForms : public PreviewWindows {
public:
    std::unique_ptr<PreviewWindow> open(platform::Text caption, State state) override;
};

}  // namespace selvara
