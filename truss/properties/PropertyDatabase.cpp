/*
 * Fills a Properties in two stages. The table steps read what does not depend on the truss's
 * depths or spacing, and their result is kept for later requests that agree in everything else.
 * The truss steps then finish a copy of it for the truss at hand. A table step that reports
 * missing rows ends the run with no properties at all. The angle geometry at the end narrows the
 * panel limits by the depths.
 */
#include "PropertyDatabase.h"

#include <algorithm>
#include <any>
#include <array>
#include <cmath>
#include <tuple>

#include "PropertyReader.h"
#include "platform/Files.h"
#include "platform/Texts.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

namespace {

using Step = void (PropertyReader::*)();

// The steps in their order: each needs the tables of some before it.
constexpr Step tableSteps[] = {
    &PropertyReader::ReadWetUseFactors,
    &PropertyReader::ReadMiscellaneousData,
    &PropertyReader::ReadSeriesData,
    &PropertyReader::ReadChordSections,
    &PropertyReader::ReadChordData,
    &PropertyReader::ReadWebData,
    &PropertyReader::ReadRoutTables,
    &PropertyReader::ReadTarrowConstants,
    &PropertyReader::ReadExtendCenterGrade,
    &PropertyReader::ReadDesignMethodology,
    &PropertyReader::ReadSeriesAllowable,
    &PropertyReader::ReadWebToWebAngles,
    &PropertyReader::ReadChordReinforcementData,
    &PropertyReader::ReadChordReinforcementSections,
    &PropertyReader::readStarterAngles,
    &PropertyReader::readClipReactions,
    &PropertyReader::readSupports,
};

// These steps go by the truss's depths, or by other files.
constexpr Step trussSteps[] = {
    &PropertyReader::SetSeriesWebAngles,
    &PropertyReader::narrowPanelSizes,
    &PropertyReader::GetTarrowPanTbl,
    &PropertyReader::setReinforcementForces,
};

// The tables for a request, and all of the request that they go by. The truss's depths and spacing are left
// out, and the reader of the tables never sees them: so the trusses of a ranking share the tables that were
// read last, which are kept with their file.
struct Tables {
    // Works on copies, so the caller's input keeps its depths. Whatever is set to zero here is
    // hidden from the table steps and from the comparison alike; a table step that came to need a
    // depth would read 0.
    explicit Tables(const PropertyRequest& request)
        : input(request.input),
          chords(request.chords),
          project(request.project),
          parameters(request.parameters),
          choices{request.AdmitRestrictedWebs, request.Quillory, request.EndChordGrade,
                  request.PropertyCapOption} {
        input.LeftEnd.TrussDepth = input.RightEnd.TrussDepth = input.RidgeDepth = 0;
        input.ApplicationOCSpacing = 0;
    }

    // The request refers to the members of this object and must not outlive it. The order of
    // `choices` has to match both the constructor and the last four members of PropertyRequest.
    PropertyRequest request() const {
        return {input, chords, project, parameters, choices[0], choices[1], choices[2], choices[3]};
    }
    // The properties stay out of the keys, since a new request has none yet.
    bool areFor(const Tables& other) const {
        const auto keys = [](const Tables& of) {
            return std::tie(of.input, of.chords, of.project, of.parameters, of.choices);
        };
        return keys(*this) == keys(other);
    }

    TrussInput input;
    ChordGeometry chords;
    ProjectDesignInput project;
    DesignParameterInput parameters;
    std::array<bool, 4> choices;
    Properties properties = {};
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
    // Both rows are fetched before the input is written, so a code or series without a row leaves
    // it as it was. "Vek-T" is looked up as "T".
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
    std::any& kept = forAllTables.workedOut();
    Tables tables(request);
    // The cast gives null while nothing has been kept, and the tables are then read.
    if (const Tables* last = std::any_cast<Tables>(&kept); !last || !last->areFor(tables)) {
        const PropertyRequest ofTables = tables.request();
        PropertyReader reader(services, PropertyDB, ofTables);
        for (const Step step : tableSteps) {
            (reader.*step)();
            // Checked after each step, because later steps build on the tables of earlier ones.
            // Leaving here keeps the last complete tables in place.
            if (reader.errors.any()) {
                services.messages.ReportMessage(reader.errors.text, platform::boxCritical);
                return {std::nullopt, reader.errors.text.words};
            }
        }
        tables.properties = std::move(reader.properties);
        kept = std::move(tables);
    }
    PropertyReader reader(services, PropertyDB, request);
    // A copy, so that the truss steps do not alter the tables that the next truss will start from.
    reader.properties = std::any_cast<const Tables&>(kept).properties;
    for (const Step step : trussSteps) (reader.*step)();
    return {std::move(reader.properties), {}};
}

void AdjustAngleGeometry(PanelSizeLimits& sizes, const SeriesWebAngles& angles, double chordDepth,
                         const TrussInput& input, const ChordGeometry& chords) {
    // The pair holds references, which stay valid because both depths are members of `input`; a
    // computed value in their place would dangle.
    const auto [leastEnd, greatestEnd] = std::minmax(input.LeftEnd.TrussDepth, input.RightEnd.TrussDepth);
    const double deepest = std::max(greatestEnd, input.RidgeDepth) - chordDepth;
    const double shallowest = leastEnd - chordDepth;

    // This multiplies the limit in place, so a second call on the same sizes would shorten it
    // again. Start from sizes not yet narrowed.
    if (hasRidge(input.Profile)) {
        const BySegment<double>& slope = chords.TrussChordSlope;
        sizes.MaxTopPanelLength *= std::min(std::cos(slope[Segment::topLeft] - slope[Segment::bottomLeft]),
                                            std::cos(slope[Segment::topRight] - slope[Segment::bottomRight]));
    }
    // The angle from the vertical is 90 less the angle to the chord, and two webs span the panel.
    // At 45 degrees and 14 in between the chords, the limit is 2 * 1 * 14 + 1 = 29 in.
    sizes.MaxTopPanelLength =
        std::min(sizes.MaxTopPanelLength,
                 2 * tanOfDegrees(90 - angles.MinimumWebChordAngle) * deepest + panelAllowance);
    // The smallest panels go by the shallow end, with half the web angle on each side of the
    // vertical: 60 degrees at 14 in gives about 16.2 - 1 = 15.2 in. A larger limit already set
    // stays.
    sizes.MinimumMainPanelSize =
        std::max(sizes.MinimumMainPanelSize,
                 2 * tanOfDegrees(angles.SeriesWebAngle / 2) * shallowest - panelAllowance);
    // Here the whole angle lies on one side of the vertical: 45 degrees at 14 in gives 14 - 1 = 13
    // in.
    sizes.MinimumSpecialPanelSize = std::max(
        sizes.MinimumSpecialPanelSize, tanOfDegrees(angles.SeriesWebAngle) * shallowest - panelAllowance);
}

}  // namespace trelvapi
