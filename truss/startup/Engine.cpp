/*
 * Runs the start as a fixed series of steps and turns the first failure into one message.
 * ExecuteProgramStartup throws, start catches, and refuse shuts down with the message, closes what
 * was opened and keeps the reason for startFailure. The text database is opened before the steps
 * whose failures are worded from it. The functions at the end deal with the units of an engine
 * that already runs.
 */
#include "Engine.h"

#include <span>

#include "TextNumbers.h"
#include "platform/Error.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char inStartup[] = " - Sub ExecuteProgramStartup";

// The files in the order in which missing ones are named.
constexpr const char* requiredFiles[] = {unitsFile,       textFile,     propertyFile,   patternsFile,
                                         jobTemplateFile, defaultsFile, panelTableFile, loadFactorFile};

// A step of the start has failed, and has worded its own message.
struct StartRefused {
    std::string message;
};

void checkRequiredFiles(const Path& folder) {
    std::string missing;
    for (const char* name : requiredFiles) {
        // With an error code, a path that cannot be examined counts as missing and does not throw.
        std::error_code unreadable;
        if (std::filesystem::is_regular_file(findFile(folder / name), unreadable)) continue;
        // Each name ends its own line, so the place that follows the list stands on a line by
        // itself.
        missing.append(name).append(lineBreak);
    }
    if (missing.empty()) return;
    throw StartRefused{std::string("The following files are missing for the ") + productName + lineBreak +
                       missing + inStartup};
}

// Runs a step of the start. Its failure is told by these texts, each on a line, then by the cause and the
// place.
template <class Step>
void startStep(const TextDatabase& texts, std::span<const TextId> lines, const char* place, Step step) {
    try {
        step();
    } catch (const Error& error) {
        std::string message;
        // The texts are looked up only after a failure. The step that opens the text database
        // passes no lines, as there is nothing yet to read them from.
        for (const TextId line : lines) message += texts.caption(line) + lineBreak;
        throw StartRefused{message + error.what() + place};
    }
}

}  // namespace

bool Engine::start(StartMode mode) {
    services.flags.APIMode = mode == StartMode::automation;
    if (!services.flags.APIMode) return refuse("The Lattica API cannot be started in Standalone mode.");
    try {
        ExecuteProgramStartup();
    } catch (const StartRefused& refused) {
        // StartRefused is no std::exception, so its finished message passes through without the
        // general wording below.
        return refuse(refused.message);
    } catch (const std::exception& error) {
        return refuse(std::string("An error occurred while initializing Trelvane.") + inStartup + lineBreak +
                      error.what());
    }
    // An earlier refusal has left its reason and ShuttingDown behind. Both are cleared only here,
    // when all steps are done.
    failure.reset();
    services.flags.ShuttingDown = false;
    services.flags.ControlEventsOn = true;
    return true;
}

void Engine::ExecuteProgramStartup() {
    TextDatabase& texts = services.texts;
    checkRequiredFiles(services.DataFolder());
    startStep(texts, {}, inStartup, [&] { OpenTextDatabase(services); });
    startStep(texts, textsOfNoProperties, inStartup, [&] { PropertyDB = OpenPropertyDatabase(services); });
    startStep(texts, textsOfNoUnits, " - Sub SetUnitsOfMeasureLabel", [&] { units.LoadUnitSettings(); });
    startStep(texts, {}, inStartup,
              [&] { UserInformation = SplitUserInformation(ReadUserInformation(services)); });

    // Outside startStep, so a failure here gets the general wording of start.
    unitCosts = ReadUnitCosts(services);
}

bool Engine::refuse(const std::string& message) {
    ShutDown(services, message);
    CloseAll();
    // Replaces whatever reason CloseAll has kept or set.
    failure = message;
    return false;
}

void Engine::CloseAll() {
    services.texts.CloseTextDB();
    services.installed.close();
    ClosePropertyDatabase(PropertyDB);
    CloseJobDatabase(job);
    pricing.ReleasePricingServer();
    // Empty only after a start that succeeded. The reason of a refused start is kept.
    if (!failure) failure = notStarted;
    ShutDown(services);
}

bool readUnitSettings(Units& units) {
    try {
        units.LoadUnitSettings();
        return true;
    } catch (const platform::Error&) {
        // The message comes from the text database, which must still be open here.
        ShutDown(units.services, units.services.texts.lines(textsOfNoUnits));
        return false;
    }
}

void chooseListUnits(Units& units) {
    // Chosen from ScreenUOM as it is at the call, so a later change of units needs another call.
    units.ListUnitSystem = units.ScreenUOM.isMetric() ? metricLists : imperialLists;
}

}  // namespace trelvapi
