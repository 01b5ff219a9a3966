// From the records to the header of the main form: its lists, boxes and buttons.
#pragma once
#include <optional>
#include <string>

#include "QWVirtualForms/Forms.h"
#include "truss/jobfiles/JobFile.h"
#include "truss/records/JobRecords.h"
#include "truss/units/Units.h"

namespace trelvapi {

// Buttons of tbrMenu
constexpr int symmetryButton = 8, ceilingButton = 13, slopeButton = 14;

// Fills the header. Afterwards the records hold what it shows: the slopes to its digits, no camber amount
// where the mode has none, and no matching when there is no truss to match. An automatic redesign gives
// `redesignCamber`: the truss is then independent, with a camber of that many inches.
void LoadHeaderLists(const Units& units, const JobFile& job, JobRecords& records, quenmar::cMDI& gMDI,
                     std::optional<double> redesignCamber = {});

// Shows the slope boxes, their menu and their direction button.
void SetSlopeHeader(const Units& units, TrussInput& input, quenmar::cMDI& gMDI);

// Lists in cboMainTypes the trusses that this one may match, and selects MatchToTypeID or else the first. The
// one that a truss does match is listed in any case.
void FillMatchingMemberList(const JobFile& job, const JobIdentity& identity, TrussInput& input,
                            quenmar::cMDI& gMDI);

void SetCeilingButtonImage(const TrussInput& input, const DesignParameterInput& parameters,
                           quenmar::cMDI& gMDI);

}  // namespace trelvapi
