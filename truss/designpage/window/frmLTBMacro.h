// The window that writes the shop note for load transfer blocks.
#pragma once
#include <string>

class QWidget;

namespace trelvapi {

class Engine;
struct DesignRun;

// Shows the window, and answers the note; empty when it was closed without one.
std::string showLTBMacro(Engine& engine, const DesignRun& run, QWidget* parent = nullptr);

}  // namespace trelvapi
