/*
 * Decides what the first window does: it reads the units, connects to pricing, and lets the main
 * window open once a project is chosen.
 */
#include "StartWindow.h"

#include "MainCommands.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {
namespace {

constexpr TextId textImperial{31504}, textMetric{31505};
constexpr TextId nameOfInformation{26539}, textNotOpened{26535}, textNoUnitsDialog{26560};

}  // namespace

// ZipvaneMode skips the units here, and proceed() reads them in either case.
bool StartWindow::open() {
    return services.flags.ZipvaneMode || readUnitSettings(engine.units);
}

std::string StartWindow::unitsText() const {
    return services.texts.caption(engine.units.ScreenUOM.isMetric() ? textMetric : textImperial);
}

bool StartWindow::proceed(const std::function<bool()>& projectWindow) {
    BridgeCon& pricing = engine.pricing;
    if (!services.flags.PricingLinkOff) {
        pricing.PricingConnected = pricing.CreatePricingServer() && pricing.bInitializePontavoConnection();
        // Without pricing the program goes on unconnected, except in ZipvaneMode, where this ends
        // the start.
        if (!pricing.PricingConnected && services.flags.ZipvaneMode) return false;
    }
    // The project window opens only after the units have been read.
    if (!readUnitSettings(engine.units) || !projectWindow()) return false;
    chooseListUnits(engine.units);
    return true;
}

void StartWindow::showMoreInformation() {
    if (!openInstalledDocument(services, nameOfInformation)) prompt(services, textNotOpened);
}

// The dialog is a component of its own, which this platform lacks.
void StartWindow::chooseUnits() {
    prompt(services, textNoUnitsDialog);
}

}  // namespace trelvapi
