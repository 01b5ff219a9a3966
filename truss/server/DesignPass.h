// One design of the member's first product: into the scratch job and back, through the search, to a verdict.
#pragma once
#include <list>
#include <optional>

#include "EndTransfer.h"
#include "QWBeamLink/Member.h"
#include "ScratchJob.h"
#include "truss/design/DesignContext.h"
#include "truss/design/Verdict.h"
#include "truss/services/ErrorLines.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// What all passes of one request of the client share.
struct Request {
    Engine& engine;
    mirevo::Member& member;
    ScratchJob& job;
    DesignView& view;
    bool searchAllLayouts = false;  // also after one has passed
};

enum class LayoutSearch { mainPanels, all };

// A pass begins with new records and forms: nothing is handed on from a pass before.
class DesignPass {
public:
    // `messages` is the output that is attached to the message routine.
    DesignPass(const Request& request, const mirevo::Output& messages, const ByEnd<OverhangKind>& overhangs);
    DesignPass(const DesignPass&) = delete;

    // Both ways to design answer nothing when no truss was designed; the messages then say why. A trial
    // stores no design.
    std::optional<Verdict> design();
    std::optional<Verdict> trial(LayoutSearch search);

    bool inputWasRefused() const;

    // It does not work, and might if its overhangs were carried in another way.
    bool overhangMayBeAtFault() const;

    // The context of the truss that was designed.
    const DesignContext& context() const { return designed; }

private:
    enum class Purpose { trial, design };
    std::optional<Verdict> carryOut(Purpose purpose, LayoutSearch search);

    void PrepareMemberJob();
    void LoadMemberFromJob();
    void takeUserInformation();
    void setOptions(Purpose purpose, LayoutSearch search);
    void fillForms();
    void readEnds();
    void searchLayout();
    void stopAt(const ErrorLines& errors);

    const Request& request;
    const mirevo::Output& messages;
    const ByEnd<OverhangKind> overhangs;
    Engine& engine = request.engine;
    Services& services = engine.services;
    JobRecords& records = engine.records;
    const OneLook propertyData{engine.PropertyDB}, textData{services.texts.TextDB()};
    const std::list<OneLook> installedData = services.installed.oneLook();
    DesignRun run;
    const DesignContext designed;
    bool foundNone = false;
};

}  // namespace trelvapi
