// A fixture's truss with its first mesh, as a design run has it.
#pragma once
#include "ReadyTruss.h"
#include "TrussShape.h"
#include "truss/geometry/MeshTruss.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

struct MeshedTruss : ReadyTruss {
    // Meshes the fixture's truss in the layout of main panels. Throws when there is none.
    explicit MeshedTruss(Fixture fixture = Fixture::sample);

    // Begins a run after a change of the records: does prepare(), then what a run does before its first mesh.
    void beginRun();
    void beginRun(const TrussShape& shape);

    // Meshes what `mesh.request` asks for.
    bool remesh(Ridge ridge = Ridge::built) { return !MeshTruss(context(), ridge); }

    // Meshes the current template with the fewest panels that give a mesh; at most seven are added.
    bool meshFewestPanels();

    MeshContext context();

    RunControl control;
    DesignedLayout designed;
    MeshRecords mesh;
    TrussModel& model = mesh.model;
    Findings found;
    MeshDisplay display{forms.gfrmDesign.lstOverLoaded, forms.gfrmDesign.txtNbrTemplates, found.warnings};

private:
    void setUpMeshes();
};

}  // namespace trelvapi
