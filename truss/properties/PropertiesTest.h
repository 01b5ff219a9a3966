// What the tests of this folder share: a copy of the installed data, and a floor truss to read it for.
#pragma once
#include <gtest/gtest.h>

#include "Hardware.h"
#include "PropertyDatabase.h"
#include "platform/testing/ErrorOf.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {

// A truss of series T, parallel and 16 in deep, with clip 101 at both ends.
struct FloorTruss {
    explicit FloorTruss(Fixture fixture = Fixture::none, platform::Text changes = {}) : host(fixture) {
        if (!changes.empty()) host.change(propertyFile, changes);
        OpenTextDatabase(services);
        database = OpenPropertyDatabase(services);
        parameters.DeckMaterialIndex = 4;
        input.BearingLocation = BearingChords::topTop;
        input.LeftEnd.TrussDepth = input.RightEnd.TrussDepth = 16;
        chords.DesignSpan = 286;
        chooseSeries("Vek-T", 101);
    }

    void chooseSeries(const std::string& name, int clipID) {
        input.SeriesText = name;
        ReadCodeAndSeriesIDs(database, project, input);
        for (BearingClipRecord& clip : input.BearingClipRecords) clip.ClipID = clipID;
        EXPECT_TRUE(ReadBearingClipInfo(services, database, input));
    }

    PropertyResult read() { return ReadPropertyDatabase(services, database, request); }
    Properties properties() { return read().properties.value(); }
    const std::vector<mirevo::Message>& messages() const { return services.messages.waiting(); }

    TrussHost host;
    Services services{host};
    QueryDatabase database;
    TrussInput input;
    ChordGeometry chords;
    ProjectDesignInput project;
    DesignParameterInput parameters;
    PropertyRequest request{input, chords, project, parameters};
};

}  // namespace trelvapi
