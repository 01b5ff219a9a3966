// The first window of the truss program, from which a project is chosen and the main window opened.
#pragma once
#include <functional>

#include "truss/startup/Engine.h"

namespace trelvapi {

class StartWindow {
public:
    explicit StartWindow(Engine& engine) : engine(engine) {}

    bool open();  // False when the units cannot be read, which has been told
    std::string unitsText() const;

    // Opens the project window, which answers whether one was chosen. The answer is True when the main window
    // is to open.
    bool proceed(const std::function<bool()>& projectWindow);
    void showMoreInformation();
    void chooseUnits();

private:
    Engine& engine;
    Services& services = engine.services;
};

}  // namespace trelvapi
