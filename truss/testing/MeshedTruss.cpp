#include "MeshedTruss.h"

#include <stdexcept>

namespace trelvapi {

MeshedTruss::MeshedTruss(Fixture fixture) : ReadyTruss(fixture) {
    setUpMeshes();
    if (!remesh()) throw std::runtime_error("The fixture has no layout of main panels.");
}

void MeshedTruss::beginRun() {
    prepare();
    setUpMeshes();
}

MeshContext MeshedTruss::context() {
    return {services, units,          records.input, properties, options,
            designed, records.chords, control,       mesh,       display};
}

void MeshedTruss::setUpMeshes() {
    control = {};
    designed = {};
    mesh = {};
    display.lstOverLoaded.Clear();
    SetTopBearingAllowances(records.chords, records.input, properties);
    mesh.templates = ReadLayoutTemplates(services, records.input, properties, options);
    mesh.ends = SetEndGeometry(records.input, records.chords, properties, options, mesh.request);
}

}  // namespace trelvapi
