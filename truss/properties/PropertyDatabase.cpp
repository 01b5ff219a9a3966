#include "PropertyDatabase.h"

#include <algorithm>
#include <cmath>

#include "PropertyReader.h"
#include "platform/Files.h"
#include "platform/Texts.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

namespace {

// The steps in their order: each needs the tables of some before it.
constexpr void (PropertyReader::*steps[])() = {
    &PropertyReader::ReadWetUseFactors,
    &PropertyReader::ReadMiscellaneousData,
    &PropertyReader::ReadSeriesData,
    &PropertyReader::ReadChordSections,
    &PropertyReader::ReadChordData,
    &PropertyReader::ReadWebData,
    &PropertyReader::ReadRoutTables,
    &PropertyReader::ReadTarrowConstants,
    &PropertyReader::ReadExtendCenterGrade,
    &PropertyReader::SetSeriesWebAngles,
    &PropertyReader::ReadDesignMethodology,
    &PropertyReader::narrowPanelSizes,
    &PropertyReader::ReadSeriesAllowable,
    &PropertyReader::ReadWebToWebAngles,
    &PropertyReader::ReadChordReinforcementData,
    &PropertyReader::ReadChordReinforcementSections,
    &PropertyReader::readStarterAngles,
    &PropertyReader::readClipReactions,
    &PropertyReader::GetTarrowPanTbl,
    &PropertyReader::readSupports,
};

constexpr double panelAllowance = 1;  // inches by which a panel may pass what the angles give

double tanOfDegrees(double degrees) {
    return std::tan(degrees * radiansPerDegree);
}

}  // namespace

QueryDatabase OpenPropertyDatabase(const Services& services) {
    return QueryDatabase::openInstalled(services.DataFolder() / propertyFile);
}

void ClosePropertyDatabase(QueryDatabase& PropertyDB) {
    PropertyDB.close();
}

void ReadCodeAndSeriesIDs(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                          TrussInput& input) {
    const auto code = DataRow::required(PropertyDB, "qryBuildingCodeID",
                                        {{"Enter Building Code ID", project.ProjectBuildingCode}});
    const auto series = DataRow::required(
        PropertyDB, "qrySeriesID", {{"Enter Label", platform::replaceAll(input.SeriesText, "Vek-", "")}});
    input.BuildingCodeRepetitiveMember = code.flag("Repetitive Member");
    input.Series = series.whole("Series ID");
    input.TarrowSeriesID = series.whole("Tarrow's Panel Table Series ID");
}

PropertyResult ReadPropertyDatabase(Services& services, const QueryDatabase& PropertyDB,
                                    const PropertyRequest& request) {
    const OneLook forAllTables(PropertyDB);
    PropertyReader reader(services, PropertyDB, request);
    for (const auto step : steps) {
        (reader.*step)();
        if (reader.errors.any()) {
            services.messages.ReportMessage(reader.errors.text, platform::boxCritical);
            return {std::nullopt, reader.errors.text.words};
        }
    }
    return {std::move(reader.properties), {}};
}

void AdjustAngleGeometry(PanelSizeLimits& sizes, const SeriesWebAngles& angles, double chordDepth,
                         const TrussInput& input, const ChordGeometry& chords) {
    const auto [leastEnd, greatestEnd] = std::minmax(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
    const double deepest = std::max(greatestEnd, input.RidgeDepth) - chordDepth;
    const double shallowest = leastEnd - chordDepth;

    if (hasRidge(input.Profile)) {
        const BySegment<double>& slope = chords.TrussChordSlope;
        sizes.MaxTopPanelLength *= std::min(std::cos(slope[Segment::topLeft] - slope[Segment::bottomLeft]),
                                            std::cos(slope[Segment::topRight] - slope[Segment::bottomRight]));
    }
    sizes.MaxTopPanelLength =
        std::min(sizes.MaxTopPanelLength,
                 2 * tanOfDegrees(90 - angles.MinimumWebChordAngle) * deepest + panelAllowance);
    sizes.MinimumMainPanelSize =
        std::max(sizes.MinimumMainPanelSize,
                 2 * tanOfDegrees(angles.SeriesWebAngle / 2) * shallowest - panelAllowance);
    sizes.MinimumSpecialPanelSize = std::max(
        sizes.MinimumSpecialPanelSize, tanOfDegrees(angles.SeriesWebAngle) * shallowest - panelAllowance);
}

}  // namespace trelvapi
