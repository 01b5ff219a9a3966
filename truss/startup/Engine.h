// The truss engine: it owns all that there is once, starts on the installed data, and lets go of it again.
#pragma once
#include <optional>
#include <string>

#include "QWVirtualForms/Forms.h"
#include "platform/PrinterList.h"
#include "truss/costs/BridgeCon.h"
#include "truss/costs/UnitCosts.h"
#include "truss/jobfiles/JobFile.h"
#include "truss/jobfiles/UserInformation.h"
#include "truss/records/JobRecords.h"
#include "truss/records/RunOptions.h"
#include "truss/services/Services.h"
#include "truss/units/Units.h"

namespace trelvapi {

enum class StartMode { standalone, automation };  // by hand, or for a client

// An engine needs no display, and touches only its own files and forms: several may live in one process.
class Engine {
public:
    explicit Engine(platform::Host& host) : services(host) {}

    // Starts the engine, which ends at the first failure, reports it as one message, and then leaves no file
    // open. A start by hand is refused. A failed start may be tried again.
    bool start(StartMode mode = StartMode::automation);

    // Why nothing can be designed. There is no such text from a start that succeeded until CloseAll.
    const std::optional<std::string>& startFailure() const { return failure; }

    // Closes every database and sets ShuttingDown.
    void CloseAll();

    Services services;
    Units units{services};
    quenmar::Forms forms;
    QueryDatabase PropertyDB;
    UnitCosts unitCosts;
    BridgeCon pricing{services};
    UserInformationLines UserInformation;  // the program's own
    platform::Paper ProfilePaperSize = platform::Paper::letter;

    // The truss in work
    JobFile job;
    JobRecords records;
    RunOptions options;

    // Of the client
    std::string UnitsMode = "0";        // "1" when its lengths are metric
    bool JobPreparationActive = false;  // its member is being prepared and designed

private:
    static constexpr char notStarted[] = "The Trelvane program is not started.";

    void ExecuteProgramStartup();
    bool refuse(const std::string& message);

    std::optional<std::string> failure = notStarted;
};

// Reads the unit settings anew, as the user may have chosen other units since the engine started. A failure
// is reported and shuts the engine down.
bool readUnitSettings(Units& units);

// Lists of lengths keep the entries that go with the screen's units from now on.
void chooseListUnits(Units& units);

}  // namespace trelvapi
