/*
 * Runs the input checks of a truss in stages and answers the lines they add. An Inspection bundles
 * the records, the texts and the growing list of errors, and is handed from check to check. Loads
 * and clips come last, each stage only after the one before found nothing.
 */
#include "InputChecks.h"

#include "Checks.h"
#include "LoadChecks.h"
#include "truss/properties/PropertyDatabase.h"

namespace trelvapi {
namespace {

// The checks in the order of their lines.
constexpr void (*checks[])(Inspection&) = {
    MaximumSpanLength,
    ProfileDepthCheck,
    DepthErrorCheck,
    ApplicationLoadCheck,
    SlopeCheck,
    RadiusPitchSeriesCheck,
    CantileverDoublePinCheck,
    SupportWidthCheck,
    BearingWidthCheck,
    SpliceConnectorCheck,
    SlopeDirectionCheck,
    MatchingCamberCheck,
    CutoffRangeCheck,
    ChordIndex20Check,
    WetUseChordCheck,
    BuildingCodeChordCheck,
    ChordAnalysisOptionCheck,
    ReinforcementChecks,
};

}  // namespace

ErrorLines CheckInputErrors(const Units& units, const JobFile& job, const QueryDatabase& PropertyDB,
                            const RunOptions& options, const JobRecords& records) {
    const TrussInput& input = records.input;
    Inspection truss{.units = units,
                     .texts = units.services.texts,
                     .input = input,
                     .chords = records.chords,
                     .project = records.project,
                     .parameters = records.parameters,
                     .design = records.design,
                     .FixedLayoutRequested = options.FixedLayoutRequested,
                     .gradeIDs = {}};
    // Only locked materials name rows, so the table of their grade IDs is read just for them.
    if (records.design.UserFixedMaterials) {
        truss.gradeIDs = ReadChordMaterialIDs(PropertyDB, records.project, input);
    }
    // A fault does not stop the loop, so the user sees those of all these checks at once.
    for (const auto check : checks) check(truss);
    if (truss.errors.any()) return truss.errors;

    // Replaces the list and loses nothing, since it is empty at this point.
    truss.errors = ValidateLoadGroups(units.services, job, records.identity.MemberTypeIDIndex, input,
                                      records.parameters.MemberApplication);
    if (!truss.errors.any()) ClipEndCheck(truss);
    return truss.errors;
}

}  // namespace trelvapi
