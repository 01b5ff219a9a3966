// The records that describe the truss in work. They last until another job or truss is read or transferred.
#pragma once
#include "ChordGeometry.h"
#include "DesignParameterInput.h"
#include "JobIdentity.h"
#include "LoadDurationFactors.h"
#include "ProjectDesignInput.h"
#include "StoredDesign.h"
#include "TrussInput.h"

namespace trelvapi {

// This struct is for who owns, stores or reads all records. A rule takes the few of them that it needs.
struct JobRecords {
    JobIdentity identity;
    ProjectDesignInput project;
    LoadDurationFactors durations;
    DesignParameterInput parameters;
    TrussInput input;
    ChordGeometry chords;
    StoredDesign design;

    bool operator==(const JobRecords&) const = default;
};

}  // namespace trelvapi
