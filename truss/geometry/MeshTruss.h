// From the input of a truss and a request for a layout to its pins, members and supports.
//
// A run calls SetTopBearingAllowances, ReadLayoutTemplates and SetEndGeometry once, and MeshTruss for every
// layout.
#pragma once
#include <optional>

#include "MeshContext.h"

namespace trelvapi {

enum class Ridge { built, leftStraight };  // the second shows where the pins lie before the chords are bent

// Builds context.mesh.model. A layout that breaks a rule is no error: the answer is what it came to grief on,
// and the model has no nodes. Only a clip or a cantilever that no layout can serve, and data that are
// missing, stop the run.
std::optional<MeshObstacle> MeshTruss(const MeshContext& context, Ridge ridge = Ridge::built);

// While an object of this class lives, the input is as a mesh takes it: the depths of a sloped parallel truss
// are plumb, and a chord in a flush clip has the clip's cutoff. Afterwards that cutoff is 0.
class PreparedMeshInputs {
public:
    explicit PreparedMeshInputs(const MeshContext& entered);
    ~PreparedMeshInputs();
    PreparedMeshInputs(const PreparedMeshInputs&) = delete;

    MeshContext context() const { return plumb ? entered.with(*plumb) : entered; }

private:
    void setFlushCutoffs(double cutoff) const;

    MeshContext entered;
    std::optional<TrussInput> plumb;
};

}  // namespace trelvapi
