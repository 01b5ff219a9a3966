// The Bridging page: at which panel points of the bottom chord the rows of bridging stand, and on which side.
// Every entry goes straight into the truss's BridgingState, and takes the results away.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class BridgingPage : public PageRules {
public:
    explicit BridgingPage(TrussWorkspace& workspace) : PageRules(workspace, PageButton::bridging) {}

    struct Position {
        bool isSupport = false;              // it takes no entry
        std::optional<BridgingOffset> row;   // none without one
        std::optional<double> percent = {};  // the use of its pin, with its row; none after new materials
    };
    Table<Position> positions() const;  // by panel point

    bool isAutomatic() const { return bridging.PinBearing; }  // the rows hang on the pins, and have no side
    std::vector<std::string> types() const;
    int ChosenTypeListIndex() const;  // -1 for a type that the series does not offer
    bool offersTypes() const;

    std::string status() const;
    std::string seriesRule() const;

    void chooseType(int place);
    void tickPosition(int position, bool ticked);
    void turnSide(int position);
    void clear();

    bool mayOpen() override { return CanShowBridging(); }
    void activate() override;
    bool draw(platform::Canvas& picture) override;

private:
    bool CanShowBridging();
    int nodeAt(int position) const;
    void StoreBridgingRows(Table<BridgingRow> rows);

    BridgingState& bridging = records.design.Bridging;
    const TrussInput& input = records.input;
    DesignRun& run = workspace.run;
    const TrussModel& model = run.mesh.model;
};

}  // namespace trelvapi
