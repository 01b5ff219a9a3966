// One output of the designed truss, large: the engineering report as its page, any other as the text that the
// Design page shows.
#pragma once
#include <string>

#include "platform/Canvas.h"

namespace trelvapi {

class Engine;
struct DesignRun;

class OutputView {
public:
    OutputView(Engine& engine, const DesignRun& run) : engine(engine), run(run) {}

    // Draws the report into the empty document, if that is the output. Answers False without the main window:
    // then there is nothing to look at.
    bool FormLoad(platform::Canvas& document);

    std::string caption() const;
    bool showsReport() const;
    std::string text() const;

    static constexpr int fontSizes[] = {8, 9, 10, 11, 12, 13, 14, 16};  // points
    int chosenFontSize = firstFontSize;                                 // its place among them

private:
    static constexpr int firstFontSize = 1;

    Engine& engine;
    const DesignRun& run;
};

}  // namespace trelvapi
