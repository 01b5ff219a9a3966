/*
 * Words a load by filling the tags of a template with the load's values. Each tag has a small
 * function that is run only if the template holds that tag, so a lookup the template does not need
 * cannot report anything. Places pass through the load's reference before they are formatted, and
 * magnitudes through the user's active units.
 */
#include "LoadSummary.h"

#include <functional>

#include "LoadReferences.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;

namespace {

// A class outside the range from dead to earthquake reads "INVALID" without asking for a factor,
// and adds no message of its own.
std::string durationText(const JobRecords& records, LoadClass loadClass) {
    if (loadClass < LoadClass::dead || loadClass > LoadClass::earthquake) return invalidEntry;
    return format(records.durations.uncapped(records.project.DesignMethodologyID, loadClass), "##0.00");
}

}  // namespace

std::string BuildLoadSummaryText(const Units& units, const JobRecords& records, const LoadGroupDetail& load,
                                 SummaryBase base, bool lineBreaks) {
    Services& services = units.services;
    // A load of type 8 asks for 2008 as its grid line text and 3008 as its description. A template
    // that is missing leaves "INVALID", which holds no tags, so nothing below changes it.
    std::string text = LookupListValue(services, "LoadSummary_Notes", numberOf(base) + load.LoadTypeID);

    // Only what the template names is looked up, and reported when it is missing.
    const auto put = [&](Text tag, const std::function<std::string()>& wording) {
        if (text.find(tag) != std::string::npos) text = replaceAll(text, tag, wording());
    };
    const auto putEntry = [&](Text tag, Text table, int code) {
        put(tag, [&] { return LookupListValue(services, table, code); });
    };
    const auto putPlace = [&](Text tag, double position) {
        put(tag, [&] { return loadDistanceText(units, records.input, load, position); });
    };
    const auto putValue = [&](Text tag, double value, int kind) {
        put(tag, [&] { return FormatLoadValue(units, value, kind); });
    };

    // Without line breaks the tag just vanishes, and the sentences run on in one line.
    put("<NewLine>", [&] { return lineBreaks ? "\r\n  " : ""; });
    putEntry("<ReferenceLocation>", "LoadReferenceLocationsForCBO", load.ReferenceLocationID);
    putEntry("<ReferencePoint>", "LoadReferencePointsForCBO", load.ReferencePointID);
    putPlace("<LoadStartLocation>", load.LoadStartLocation);
    putPlace("<LoadEndLocation>", load.LoadEndLocation);
    putEntry("<LoadClass>", "LoadClassesForCBO", load.LoadClassID);
    put("<LoadDuration>", [&] { return durationText(records, LoadClass{load.LoadClassID}); });
    put("<LoadUnits>", [&] { return LoadUnitsText(units, load.LoadUnitsID); });
    putValue("<StartLiveLoad>", load.StartLiveLoad, load.LoadUnitsID);
    putValue("<EndLiveLoad>", load.EndLiveLoad, load.LoadUnitsID);
    putValue("<StartDeadLoad>", load.StartDeadLoad, load.LoadUnitsID);
    putValue("<EndDeadLoad>", load.EndDeadLoad, load.LoadUnitsID);
    // The angle does not follow LoadUnitsID: it is stored in radians, and 0.523598776 reads as
    // 30.0°.
    putValue("<AngleFromHorizontal>", load.AnglefromHorizontal, slopeUnits);
    putEntry("<LoadingChord>", "LoadingChordForCBO", load.LoadingChordID);
    putEntry("<Add/Replace>", "LoadAddReplaceForCBO", load.AddReplaceID);
    putEntry("<LoadAppliedTo>", "LoadAppliedToForCBO", load.LoadAppliedToID);
    return text;
}

std::string FormatLoadValue(const Units& units, double value, int kind) {
    if (kind < lengthUnits || kind > slopeUnits) return plain(value);
    // Length (0) and slope (6) are no quantities, so both are dealt with before the cast; only 1
    // to 5 reach it.
    if (kind == lengthUnits)
        return units.ConvertLength(plain(value), baseUnit, units.ActiveUOM.Length.Index).text;
    if (kind == slopeUnits) return units.ConvertSlope(plain(value), baseUnit, slopeDegrees).text;
    return units.loadText(Quantity{kind}, value);
}

std::string LoadUnitsText(const Units& units, int kind) {
    if (kind < lengthUnits || kind > slopeUnits) return invalidEntry;
    const UOMSettings& active = units.ActiveUOM;
    if (kind == lengthUnits) return active.Length.Units;
    return kind == slopeUnits ? active.Slope.Units : active.of(Quantity{kind}).Units;
}

std::string loadDistanceText(const Units& units, const TrussInput& input, const LoadGroupDetail& load,
                             double position) {
    // Start and end are both measured from the same reference. With a span of 288, a load from 96
    // to 192 reads as 192 to 96 from the right grid line.
    const double distance =
        LocationToReference(input, position, load.ReferenceLocationID, load.ReferencePointID);
    return FormatLoadValue(units, distance, lengthUnits);
}

}  // namespace trelvapi
