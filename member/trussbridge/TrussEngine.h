// Ties the truss engine to the program.
#pragma once
#include "member/services/Services.h"

namespace selvara {

// From now on trusses are designed by the engine's program, which starts with the first of them and stays until
// these services go.
void useTrussEngine(Services& services);

}  // namespace selvara
