// What every part of the engine has once: the engine or a test makes it, and hands it to everything else.
#pragma once
#include <map>
#include <optional>
#include <string>

#include "InstalledDatabases.h"
#include "MessageRoutine.h"
#include "TextDatabase.h"
#include "platform/Host.h"

namespace trelvapi {

constexpr char productName[] = "Trelvapi";

struct RunFlags {
    bool APIMode = true;         // the engine works for a client, not for a person
    bool ZipvaneMode = false;    // quick design
    bool ProductionMode = true;  // errors are trapped; off with the developer switch
    bool RunningTestVersion = false;
    bool PricingLinkOff = true;
    bool ControlEventsOn = false;      // windows act on changes of their controls
    bool ShuttingDown = false;         // the request in hand is to end
    bool LoadingFromJob = false;       // a truss or project is being read: windows neither save nor reset
    bool AutomationInputFlag = false;  // the client's truss has been taken in
    bool MainWindowOpen = false;  // a person works with the engine, which still counts as serving a client
};

// The truss for which the defaults tell how many rows of bridging it gets.
struct BridgedTruss {
    int series, application;
    double span;
    bool directCeiling;
    auto operator<=>(const BridgedTruss&) const = default;
};

struct Services {
    // Making the services reads no file: OpenTextDatabase() comes next.
    explicit Services(platform::Host& host);
    Services(const Services&) = delete;

    platform::Path CommonDataFolder() const;
    platform::Path DataFolder() const;  // holds the installed files
    platform::Path ProgramFolder() const;

    platform::Host& host;
    InstalledDatabases installed;
    RunFlags flags;

    MessageRoutine messages;
    TextDatabase texts{messages};

    // What the client's request in hand has read of the defaults: all its trusses go by the same, and the
    // next request reads them anew. There is none between requests.
    std::optional<std::map<BridgedTruss, int>> bridgingRows;
};

// Throws an error whose description is the message for the user.
void OpenTextDatabase(Services& services);

// Ends the request in hand, never the process; with a message, it reports that first.
void ShutDown(Services& services);
void ShutDown(Services& services, MessageText message, std::int32_t messageID = 0);

void BeepUser(const Services& services);  // silent for a client

// Holds a flag at one value for as long as it lives.
template <bool RunFlags::*flag, bool value>
class FlagGuard {
public:
    explicit FlagGuard(RunFlags& flags) : flags(flags), before(flags.*flag) { flags.*flag = value; }
    ~FlagGuard() { flags.*flag = before; }
    FlagGuard(const FlagGuard&) = delete;

private:
    RunFlags& flags;
    bool before;
};

using ControlEventsOff = FlagGuard<&RunFlags::ControlEventsOn, false>;  // while controls are filled
using LoadingFromJobOn = FlagGuard<&RunFlags::LoadingFromJob, true>;

}  // namespace trelvapi
