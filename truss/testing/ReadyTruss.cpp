/*
 * Brings changed records to the state in which a design can start. prepare() saves the input,
 * reads it back from the job file, passes it through the forms and then reads the properties that
 * belong to it. A stage that fails throws, so the later ones do not run.
 */
#include "ReadyTruss.h"

#include <stdexcept>

#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/properties/Hardware.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

ReadyTruss::ReadyTruss(Fixture fixture) : EnteredTruss(fixture) {
    prepare();
}

void ReadyTruss::prepare() {
    TrussInput& input = records.input;
    // The flags of both ends follow BearingLocation, so a test that moves a bearing changes only
    // that.
    for (const End end : bothEnds) input[end].IsTopChordBearing = bearsOnTopChord(input.BearingLocation, end);
    // Must come before the reading, which would otherwise bring back the old row in place of the
    // changes.
    SaveTrussInput(services, job, records);
    if (!ReadTrussInput(services, job, PropertyDB, keysOf(records.identity), Copy::input, records))
        throw std::runtime_error("A clip is not one of those for its support.");
    if (const std::string errors = enter(); !errors.empty()) throw std::runtime_error(errors);
    if (!ReadRidgeConnectorInfo(PropertyDB, records.project, input))
        throw std::runtime_error("The series has no such ridge connector.");

    PropertyResult read = ReadPropertyDatabase(services, PropertyDB,
                                               {input, records.chords, records.project, records.parameters});
    // Throws before the assignment, so a failed reading leaves the earlier properties as they
    // were.
    if (!read.properties) throw std::runtime_error(read.errorText);
    properties = std::move(*read.properties);
}

}  // namespace trelvapi
