// Reads what the checks need of each end's clip and support.
#include "PropertyReader.h"
#include "TextNumbers.h"

namespace trelvapi {

namespace {

// The numbers are the values that the query expects for "Enter Slope End", so they must not be
// renumbered.
enum class SlopeEnd { rising = 1, falling = 2 };

// No row gives an empty result rather than limits of 0, which would read as no slope allowed.
std::optional<PlateSlopeLimits> ReadPlateSlopeLimit(const QueryDatabase& database, int clipID, SlopeEnd slope,
                                                    Chord bearingChord) {
    const QueryParameters keys{
        {"Enter Bearing Clip ID", clipID},
        {"Enter Slope End", numberOf(slope)},
        {"Enter Bearing Chord", numberOf(bearingChord)},
    };
    const DataRow row(database, "qryBearingPlateRequirement", keys);
    if (!row.any()) return std::nullopt;
    return PlateSlopeLimits{row.number("Width 1"), row.number("Width 2"), row.number("Width 3")};
}

// Goes through the whole table and takes the first row of the clip. A clip that is not listed
// loses nothing and gets 0.
double ClipLengthReduction(const QueryDatabase& database, int clipID) {
    for (auto row = DataRow::ofTable(database, "Bearing Clip Chord Extensions"); row.any(); row.next()) {
        if (row.whole("Bearing Clip ID") == clipID)
            return row.numberOrZero("Chord Extension Length Reduction");
    }
    return 0;
}

}  // namespace

// Needs the clips of both ends to be chosen. It sets single members of each support, so forces
// already stored by setReinforcementForces survive.
void PropertyReader::readSupports() {
    for (End end : bothEnds) {
        const int clipID = input.BearingClipRecords[end].ClipID;
        const Chord chord = input[end].bearingChord();
        SupportProperties& support = properties.Supports[end];
        support.RisingPlateLimits = ReadPlateSlopeLimit(database, clipID, SlopeEnd::rising, chord);
        support.FallingPlateLimits = ReadPlateSlopeLimit(database, clipID, SlopeEnd::falling, chord);
        support.ClipLengthReduction = ClipLengthReduction(database, clipID);
    }
}

// Ends on other supports are skipped and keep the 0 that SupportProperties starts with.
void PropertyReader::setReinforcementForces() {
    for (End end : bothEnds) {
        if (!input[end].isOnMasonryOrBlocks()) continue;
        properties.Supports[end].ReinforcementWoodForce = services.texts.number(textReinforcementWoodForce);
        properties.Supports[end].ReinforcementSteelForce = services.texts.number(textReinforcementSteelForce);
    }
}

}  // namespace trelvapi
