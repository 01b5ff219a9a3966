#include "LoadSummary.h"

#include <functional>

#include "Lists.h"
#include "LoadReferences.h"
#include "Numbers.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

std::string durationText(const JobRecords& records, LoadClass loadClass) {
    if (loadClass < LoadClass::dead || loadClass > LoadClass::earthquake) return invalidEntry;
    return format(records.durations.uncapped(records.project.DesignMethodologyID, loadClass), "##0.00");
}

}  // namespace

std::string BuildLoadSummaryText(const Units& units, const JobRecords& records, const LoadGroupDetail& load,
                                 SummaryBase base, bool lineBreaks) {
    using Wording = std::function<std::string()>;  // so that only what the template names is looked up
    const auto entry = [&](const char* table, int code) -> Wording {
        return [&units, table, code] { return LookupListValue(units.services, table, code); };
    };
    const auto place = [&](double position) -> Wording {
        return [&, position] { return loadDistanceText(units, records.input, load, position); };
    };
    const auto value = [&](double number, int kind) -> Wording {
        return [&units, number, kind] { return FormatLoadValue(units, number, kind); };
    };
    const Wording newLine = [&] { return lineBreaks ? "\r\n  " : ""; };
    const Wording duration = [&] { return durationText(records, LoadClass{load.LoadClassID}); };
    const Wording unitsText = [&] { return LoadUnitsText(units, load.LoadUnitsID); };
    const std::pair<const char*, Wording> tags[] = {
        {"<NewLine>", newLine},
        {"<ReferenceLocation>", entry("LoadReferenceLocationsForCBO", load.ReferenceLocationID)},
        {"<ReferencePoint>", entry("LoadReferencePointsForCBO", load.ReferencePointID)},
        {"<LoadStartLocation>", place(load.LoadStartLocation)},
        {"<LoadEndLocation>", place(load.LoadEndLocation)},
        {"<LoadClass>", entry("LoadClassesForCBO", load.LoadClassID)},
        {"<LoadDuration>", duration},
        {"<LoadUnits>", unitsText},
        {"<StartLiveLoad>", value(load.StartLiveLoad, load.LoadUnitsID)},
        {"<EndLiveLoad>", value(load.EndLiveLoad, load.LoadUnitsID)},
        {"<StartDeadLoad>", value(load.StartDeadLoad, load.LoadUnitsID)},
        {"<EndDeadLoad>", value(load.EndDeadLoad, load.LoadUnitsID)},
        {"<AngleFromHorizontal>", value(load.AnglefromHorizontal, slopeUnits)},
        {"<LoadingChord>", entry("LoadingChordForCBO", load.LoadingChordID)},
        {"<Add/Replace>", entry("LoadAddReplaceForCBO", load.AddReplaceID)},
        {"<LoadAppliedTo>", entry("LoadAppliedToForCBO", load.LoadAppliedToID)},
    };

    std::string text = LookupListValue(units.services, "LoadSummary_Notes", numberOf(base) + load.LoadTypeID);
    for (const auto& [tag, wording] : tags) {
        if (text.find(tag) != std::string::npos) text = replaceAll(text, tag, wording());
    }
    return text;
}

std::string FormatLoadValue(const Units& units, double value, int kind) {
    if (kind < lengthUnits || kind > slopeUnits) return plain(value);
    if (kind == lengthUnits) return units.ConvertLength(plain(value), baseUnit, units.ActiveUOM.Length.Index).text;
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
    const double distance = LocationToReference(input, position, load.ReferenceLocationID, load.ReferencePointID);
    return FormatLoadValue(units, distance, lengthUnits);
}

}  // namespace trelvapi
