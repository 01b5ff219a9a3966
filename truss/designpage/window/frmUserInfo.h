// The window for the user information of the truss in hand.
#pragma once

class QWidget;

namespace trelvapi {

class Engine;

// Shows the window. Answers True when OK has stored the lines in the job file: the caller then has its design
// lists refreshed. The program's own lines stay as they are.
bool showUserInfo(Engine& engine, QWidget* parent = nullptr);

}  // namespace trelvapi
