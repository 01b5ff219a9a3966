// The first step of every design: the truss comes out of the forms into the records, and is checked.
#pragma once
#include <string>

#include "QWVirtualForms/Forms.h"
#include "truss/jobfiles/JobFile.h"
#include "truss/records/JobRecords.h"
#include "truss/records/RunOptions.h"
#include "truss/units/Units.h"

namespace trelvapi {

// Answers the numbered lines of what is wrong, which it has reported as one message; empty for a sound truss.
// It goes by groups (header, geometry, limits, additional loads) and stops after the first with an error.
// The forms have been filled by LoadHeaderLists and FillGeneralDialog, or by a user.
std::string ReadTrussInputs(const Units& units, quenmar::Forms& forms, const JobFile& job,
                            const QueryDatabase& PropertyDB, const RunOptions& options, JobRecords& records);

// Sets the cutoffs and first webs as the mesh takes them. An end that can have no vertical web loses it.
void TransferEndInputs(TrussInput& input, ChordGeometry& chords);

// A truss with a ridge has its fixed pin there, and no other profile has one.
void SetRidgeAndFixedPinState(TrussInput& input);

// Sets the class of the live load, the share of unbalanced load, and the camber's factors.
void SetApplicationLoadFactors(const ChordGeometry& chords, DesignParameterInput& parameters,
                               TrussInput& input);

}  // namespace trelvapi
