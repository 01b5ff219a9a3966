#include "cJetODBC.h"

namespace selvara {

void cJetODBC::dbDisconnect() {}

}  // namespace selvara
