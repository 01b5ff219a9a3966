// The window that writes the shop notes of header clips.
#pragma once
#include <functional>
#include <string>

class QWidget;

namespace trelvapi {

class Engine;
struct DesignRun;

// Shows the window, which stays open until it is closed, and hands over each note as it is made.
void showHeaderClipMacro(Engine& engine, const DesignRun& run,
                         std::function<void(const std::string&)> AddShopNoteToList,
                         QWidget* parent = nullptr);

}  // namespace trelvapi
