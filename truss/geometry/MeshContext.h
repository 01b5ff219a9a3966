// What the stages of a mesh read and write.
#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

#include "BearingState.h"
#include "CantileverRuns.h"
#include "DesignedLayout.h"
#include "EndGeometry.h"
#include "LayoutTemplates.h"
#include "MeshObstacle.h"
#include "MeshRequest.h"
#include "WebAngleResults.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/RunControl.h"
#include "truss/records/TrussModel.h"
#include "truss/services/MessageText.h"

namespace quenmar {
class cListBox;
}

namespace trelvapi {

class Units;

// The records of this folder, which a run begins anew.
struct MeshRecords {
    LayoutTemplates templates;
    EndGeometry ends;
    MeshRequest request;
    BearingState bearings;
    WebAngleResults webAngles;
    CantileverRuns cantilevers;
    ByEnd<int> VerticalWebFailureCount;  // meshes in a row without room for a web beside the vertical one
    TrussModel model;

    // What rules out the layout in hand. It may have a model all the same, as some rules are tested on that.
    std::optional<MeshObstacle> obstacle;
    std::optional<MeshObstacle> furthestObstacle;  // of the refused layout that came nearest to a truss

    void refuse(MeshObstacle met) {
        obstacle = met;
        furthestObstacle = std::max(furthestObstacle, obstacle);
    }

    LayoutTemplate& currentTemplate() { return templates[request.CurrentTemplate]; }
    const LayoutTemplate& currentTemplate() const { return templates[request.CurrentTemplate]; }

    bool operator==(const MeshRecords&) const = default;
};

// What the design window shows of the meshes.
struct MeshDisplay {
    quenmar::cListBox& lstOverLoaded;    // why no layout may be possible
    quenmar::cListBox& txtNbrTemplates;  // blinks while layouts are tried
    std::vector<MessageText>& warnings;
    bool stopButtonEnabled = true;
    std::function<void()> listDesignResults = {};  // called now and then while layout after layout fails
};

// A context is made for one call, and passed from stage to stage.
struct MeshContext {
    Services& services;
    const Units& units;
    const TrussInput& input;
    const Properties& properties;
    const RunOptions& options;
    const DesignedLayout& designed;

    ChordGeometry& chords;
    RunControl& control;
    MeshRecords& mesh;
    const MeshDisplay& display;

    MeshContext with(const TrussInput& otherInput) const {
        return {services, units, otherInput, properties, options, designed, chords, control, mesh, display};
    }
};

}  // namespace trelvapi
