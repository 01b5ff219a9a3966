/*
 * Puts a ready truss through the steps that come before and during meshing. Each run starts from
 * cleared records, then gets its bearing allowances, layout templates and end geometry, and only
 * then can remesh() work on mesh.request.
 */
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

void MeshedTruss::beginRun(const TrussShape& shape) {
    giveShape(shape, records.input);
    beginRun();
}

bool MeshedTruss::meshFewestPanels() {
    // Makes up to eight tries, with 0 to 7 panels added, and ends early once the stop flag is set.
    // On success the request keeps the increment that gave the mesh.
    for (int more = 0; more <= 7 && !control.DesignStopFlag; ++more) {
        mesh.request.MainPanelIncrement = more;
        if (remesh()) return true;
    }
    return false;
}

MeshContext MeshedTruss::context() {
    return {services, units,          records.input, properties, options,
            designed, records.chords, control,       mesh,       display};
}

void MeshedTruss::setUpMeshes() {
    control = {};
    designed = {};
    // Assigned in place, so the reference `model` stays valid. It must come before the templates
    // and ends, which are stored in it.
    mesh = {};
    display.lstOverLoaded.Clear();
    SetTopBearingAllowances(records.chords, records.input, properties);
    mesh.templates = ReadLayoutTemplates(services, records.input, properties);
    mesh.ends = SetEndGeometry(records.input, records.chords, properties, options, mesh.request);
}

}  // namespace trelvapi
