// The window that lists what a designed truss costs.
#pragma once

class QWidget;

namespace trelvapi {

struct Services;
struct TrussCosts;

void showCosts(Services& services, const TrussCosts& costs, QWidget* parent = nullptr);

}  // namespace trelvapi
