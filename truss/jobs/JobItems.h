// What the jobs window does: it creates, renames and deletes the items of the open job file.
//
// Picking a delivery or a truss only shows it. The current truss changes when Create or Delete has succeeded,
// and is then read: whoever has edited it saves it before the window opens.
#pragma once
#include <string>
#include <vector>

#include "JobInputs.h"
#include "JobsRequest.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

class JobItems {
public:
    JobItems(Engine& engine, const JobsRequest& request) : engine(engine), request(request) {}

    // Shows the current truss. Where the level needs an item that is not there it says so, and the window can
    // then only be closed.
    void open();

    // ---- What is shown

    std::string title() const;
    const JobInputs& inputs() const { return typed; }
    const std::vector<std::string>& deliveries() const { return releases; }
    const std::vector<std::string>& members() const { return marks; }  // of the delivery that was picked
    EditableInputs editable() const { return ready ? editableInputs(request) : EditableInputs{}; }
    bool isIn(JobsMode mode) const { return ready && request.mode == mode; }
    bool offersPricingServer() const { return isIn(JobsMode::create) && engine.pricing.PricingConnected; }

    // Whether the named item exists: Create is for one that does not, Delete for one that does. The function
    // takes the inputs, so that a window can ask while they are being typed.
    bool exists(const JobInputs& inputs) const;

    // ---- Entries. A delivery or a truss that is listed is picked; any other text names a new one.

    bool enterProjectNumber(platform::Text number);
    void enterProjectName(platform::Text name) { typed.project.ProjectName = name; }
    void enterCityState(platform::Text place) { typed.project.CityState = place; }
    void enterDelivery(platform::Text number);
    void enterDescription(platform::Text description) { typed.ReleaseDescription = description; }
    void enterMember(platform::Text id);
    void enterQuantity(platform::Text quantity) { typed.Quantity = quantity; }
    void includeLoads(bool on) { typed.withLoads = on; }
    void includeShopNotes(bool on) { typed.withShopNotes = on; }

    // ---- Commands. Each tells what stands in its way, and then changes nothing.

    void create();  // from the truss that was picked last
    void apply();
    void remove();
    void selectFromPricingServer();
    void SelectServerDelivery(std::string number, const std::string& description, const std::string& mark);
    std::string AskMemberTypeID();

    // Takes the truss that is named as the place of the one to be saved. Asks before another is replaced;
    // False when the person has declined, or must correct an entry.
    bool choose();
    void close();
    const JobsOutcome& outcome() const { return result; }

private:
    void showCurrentProject();
    void listDeliveries(platform::Text wanted, platform::Text wantedMark);
    void pickDelivery(const std::string& number, platform::Text wantedMark = {});
    void pickMember(const std::string& mark);
    MemberKeys named() const { return named(typed); }
    MemberKeys named(const JobInputs& inputs) const;

    std::string proposedID() const;
    bool isFree(const std::string& id) const;
    bool holdsTruss(const std::string& mark) const;
    bool confirmsReplacement(ChosenTruss& truss);
    bool confirmsGroups(ChosenTruss& truss);

    bool passesCheck();
    void refuseExisting();
    void makeShownCurrent();
    bool carryOut(const std::string& failure, const std::function<void()>& steps);

    void applyProject();
    void applyDescription();

    Engine& engine;
    Services& services = engine.services;
    JobFile& job = engine.job;
    JobIdentity& identity = engine.records.identity;
    const JobsRequest request;

    bool ready = false;
    JobInputs typed;
    std::vector<std::string> releases, marks;
    MemberKeys picked;
    std::string storedDescription;  // of the picked delivery
    JobsOutcome result;
};

}  // namespace trelvapi
