/*
 * Holds the common ground of the reading steps: it runs a query with the keys of the truss added
 * and turns missing rows into error lines. An empty result does not stop a step, because the row
 * is returned either way and the gap is noted in errors.
 */
#include "PropertyReader.h"

namespace trelvapi {

using platform::Text;

QueryParameters selectionKeys(const ProjectDesignInput& project, int series) {
    return {{"Enter Design Methodology ID", numberOf(project.DesignMethodologyID)},
            {"Enter Building Code ID", project.ProjectBuildingCode},
            {"Enter Series ID", series},
            {"Enter Plant ID", project.PlantID}};
}

// Keeps references to the request and to its parts, so the request must outlive the reader.
PropertyReader::PropertyReader(Services& services, const QueryDatabase& database,
                               const PropertyRequest& request)
    : services(services),
      database(database),
      request(request),
      input(request.input),
      parameters(request.parameters) {}

DataRow PropertyReader::query(Text name, QueryParameters further) const {
    // The keys go behind the caller's own parameters, which therefore come first.
    for (auto& key : selectionKeys(request.project, input.Series)) further.push_back(std::move(key));
    return {database, name, further};
}

DataRow PropertyReader::query(Text name, Missing line, const QueryParameters& further) {
    DataRow row = query(name, further);
    if (!row.any()) addLine(line);
    return row;
}

DataRow PropertyReader::table(Text name) {
    DataRow row = DataRow::ofTable(database, name);
    if (!row.any()) {
        errors.add("Unexpected error reading the '" + std::string(name) +
                   "' table of the property database.");
    }
    return row;
}

void PropertyReader::addLine(Missing line) {
    // Indexed by Missing, so the wordings must stay in the order of its enumerators, from series
    // to methodCodeAndSeries.
    constexpr FixedTable<const char*, Missing::series, Missing::methodCodeAndSeries> wordings{
        "Problems reading 'Series ID'",
        "Problems reading 'Design Methodology ID'",
        "Problems reading 'Plant ID'",
        "Combination error, problems reading 'Design Methodology ID' and 'Series ID'",
        "Combination error, problems reading 'Design Methodology ID', 'Building Code ID', and 'Series ID'",
    };
    errors.add(wordings[line] + std::string(" in the property database."));
}

}  // namespace trelvapi
