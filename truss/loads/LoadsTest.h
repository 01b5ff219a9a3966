// For tests: loads as a designer enters them, and a truss that carries them.
#pragma once
#include <gtest/gtest.h>

#include "LoadGroups.h"
#include "platform/Error.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/MeshedTruss.h"
#include "truss/testing/TrussShape.h"

namespace trelvapi {

// A load in lb or lb/in, at inches from the left grid line.
struct EnteredLoad {
    LoadType type = LoadType::point;
    double from = 0, to = 0;
    double dead = 0, live = 0;
    double deadAtEnd = 0, liveAtEnd = 0;
    LoadClass liveClass = LoadClass::live;
    LoadedChord chord = LoadedChord::top;
    int appliedTo = appliedAtPosition;
    bool replaces = false;
    int units = 1;
    double angle = 0;
    bool slotted = false;
    End end = End::left;
};

inline TrussLoadGroup enteredGroup(int number, const std::vector<EnteredLoad>& loads, double spacing = 24) {
    TrussLoadGroup group;
    group.LoadGroup = number;
    group.LoadGroupOCSpacing = spacing;
    for (const EnteredLoad& entered : loads) {
        TrussGroupLoad load;
        load.LoadNumber = group.Loads.size() + 1;
        load.LoadTypeID = entered.type;
        load.LoadStartLocation = entered.from;
        load.LoadEndLocation = entered.to;
        load.StartDeadLoad = entered.dead;
        load.StartLiveLoad = entered.live;
        load.EndDeadLoad = entered.deadAtEnd;
        load.EndLiveLoad = entered.liveAtEnd;
        load.LiveLoadClass = entered.liveClass;
        load.LoadingChordID = entered.chord;
        load.LoadAppliedToID = entered.appliedTo;
        load.ReplacesApplicationLoad = entered.replaces;
        load.LoadUnitsID = entered.units;
        load.AnglefromHorizontal = entered.angle;
        load.SlottedBraceFlag = entered.slotted;
        load.ReferenceLocationID = numberOf(entered.end);
        group.Loads.add(load);
    }
    return group;
}

struct LoadedTruss : MeshedTruss {
    // Truss R is the model written by hand, without help from its deck. Its top chord starts at -2.5.
    explicit LoadedTruss(Fixture fixture = Fixture::trussR) : MeshedTruss(fixture) {
        if (fixture != Fixture::trussR) return;
        model = modelOfTrussR();
        properties.Miscellaneous.NailedDeckCompositeFactor = 0;
    }

    // Truss A in another shape, without its load group.
    explicit LoadedTruss(const TrussShape& shape) : MeshedTruss(Fixture::trussA) {
        beginRun(shape);
        if (!meshFewestPanels()) throw std::runtime_error("The shape has no layout.");
        store({});
    }

    void store(const Table<TrussLoadGroup>& groups) {
        SaveLoadGroups(job, records.identity.MemberTypeIDIndex, groups);
    }
    void carry(const std::vector<EnteredLoad>& loads) { store({enteredGroup(1, loads)}); }

    LoadContext loadContext() { return {services, records, properties, mesh.bearings, model}; }
    StoredLoadGroups storedGroups(const GroupReading& reading = {}) {
        return ReadLoadGroups(services, job, records, reading);
    }
};

}  // namespace trelvapi
