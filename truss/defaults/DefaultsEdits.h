// The values of the Defaults window: what its boxes, lists and ticks show of the project and its set of
// design parameters, and what entering one means. Nothing here is saved.
#pragma once
#include <vector>

#include "truss/startup/Engine.h"

namespace trelvapi {

// The boxes in the order in which they are checked.
enum class DefaultsBox {
    topLive,
    bottomLive,
    topDead,
    bottomDead,
    partition,
    concentrated,
    floorDuration,
    snowDuration,
    roofDuration,
    windDuration,
    quakeDuration,
    capacityLimit,
};

enum class DefaultsList {
    code,
    methodology,
    structureClass,
    chordAnalysis,
    woodReduction,
    deflection,
    deck,
    ceiling,
    topping,
};

class DefaultsEdits {
public:
    explicit DefaultsEdits(Engine& engine) : engine(engine) {}

    std::string text(DefaultsBox box) const;
    bool enter(DefaultsBox box, platform::Text typed);  // a refusal says why, and changes nothing
    bool durationsEditable() const;                     // only those of allowable stress design are

    struct Choices {
        std::vector<TableEntry> entries;  // with the stored code too, when the list lacks it
        int chosen = 0;                   // its place
    };
    Choices choices(DefaultsList list) const;
    // Takes a choice. A building code and a structure class bring their default loads.
    void pick(DefaultsList list, int code);

    // Both checks tell the user what is wrong.
    bool ValidateDefaultsInput();
    bool CheckCodeRules();

    void resetToFactory();  // only asks

private:
    std::optional<int> codeOf(DefaultsList list) const;
    bool isOffered(DefaultsList list, int code) const;
    bool isLoadWithinLimits(DefaultsBox box) const;
    void store(DefaultsBox box, double value);
    void chooseBuildingCode(int code);
    void chooseStructureClass(Application application);

    Engine& engine;
    ProjectDesignInput& project = engine.records.project;
    LoadDurationFactors& durations = engine.records.durations;
    DesignParameterInput& parameters = engine.records.parameters;
};

}  // namespace trelvapi
