// The choice between the two windows that write a shop note.
#pragma once
#include <optional>

class QWidget;

namespace trelvapi {

struct Services;

enum class ShopNoteMacro { headerClip, transferBlocks };

std::optional<ShopNoteMacro> showMacroChoice(Services& services,
                                             QWidget* parent = nullptr);  // none for Close

}  // namespace trelvapi
