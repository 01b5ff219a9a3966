// The single checks of the input. Each adds a line for every fault that it finds.
#pragma once
#include "truss/records/JobRecords.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/Units.h"

namespace trelvapi {

// The truss that is checked, and what has been found so far.
struct Inspection {
    const Units& units;
    const TextDatabase& texts;
    const TrussInput& input;
    const ChordGeometry& chords;
    const ProjectDesignInput& project;
    const DesignParameterInput& parameters;
    const StoredDesign& design;
    bool FixedLayoutRequested;
    Table<int> gradeIDs;  // by row of the chord material table, while the materials are locked
    ErrorLines errors = {};

    void add(const MessageText& line) { errors.addOnNewLine(". " + line); }
    void add(TextId fault) { add(texts.sGetmessage(fault)); }
    // Adds a text that begins with its own blank.
    void addUnspaced(const MessageText& line) { errors.addOnNewLine("." + line); }
    void addUnspaced(TextId fault) { addUnspaced(texts.sGetmessage(fault)); }
};

// ShapeChecks.cpp
void MaximumSpanLength(Inspection& truss);
void ProfileDepthCheck(Inspection& truss);
void DepthErrorCheck(Inspection& truss);
void ApplicationLoadCheck(Inspection& truss);
void SlopeCheck(Inspection& truss);
void RadiusPitchSeriesCheck(Inspection& truss);
void SpliceConnectorCheck(Inspection& truss);
void SlopeDirectionCheck(Inspection& truss);
void MatchingCamberCheck(Inspection& truss);

// SupportChecks.cpp
void CantileverDoublePinCheck(Inspection& truss);
void SupportWidthCheck(Inspection& truss);
void BearingWidthCheck(Inspection& truss);
void CutoffRangeCheck(Inspection& truss);
void ReinforcementChecks(Inspection& truss);
void ClipEndCheck(Inspection& truss);

// GradeChecks.cpp
void ChordIndex20Check(Inspection& truss);
void WetUseChordCheck(Inspection& truss);
void BuildingCodeChordCheck(Inspection& truss);
void ChordAnalysisOptionCheck(Inspection& truss);

}  // namespace trelvapi
