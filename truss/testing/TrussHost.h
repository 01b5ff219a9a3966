// A host for the tests of the truss engine: its own copy of the installed data, and job files to work on.
#pragma once
#include "platform/Database.h"
#include "platform/testing/ScriptedHost.h"

namespace trelvapi {

// The trusses whose results are known from statics. All are parallel trusses of series T, 16 in deep and 24
// in apart, on their top chord, under 40 psf live and 15 psf dead load. The scripts in fixtures/ tell the
// rest.
enum class Fixture {
    none,       // the installed rows, and the empty truss of the job template
    sample,     // one grade and one tube; clear span 288, with the panels and notes of its design
    trussA,     // panels of 10 to 30; 288 from grid line to grid line, with one load group
    trussR,     // twelve panels of 24; clear span 283.5, on clip 102
    installed,  // the sample's job on the installed rows
};

class TrussHost : public platform::ScriptedHost {
public:
    // The property data are those of the fixture.
    explicit TrussHost(Fixture fixture = Fixture::none);

    // The path of an installed file in the host's copy, as installedFile("TEXT_QW.MDB").
    platform::Path installedFile(const platform::Path& name) const;
    // Runs statements on one of these files.
    void change(const platform::Path& name, platform::Text script) const;

    // Makes a new job file among the documents: the template with the fixture's truss, which is truss "A" of
    // delivery "1" of project "00000".
    platform::Path newJobFile(const platform::Path& name = "00000_PN.JOB") const;

private:
    Fixture fixture;
};

}  // namespace trelvapi
