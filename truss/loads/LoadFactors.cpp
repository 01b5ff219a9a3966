/*
 * Fills the table of load combinations for one design run from an installed database file.
 * ReadLoadFactors picks the file and the query parameters, and the helpers write into one
 * LoadFactorTables that it passes along. The order matters: the general factors are read first,
 * because the rows for a heavy application load then replace some of them by their present value.
 * The uplift factors come last and lead at most to a message.
 */
#include "LoadFactors.h"

#include "TextNumbers.h"
#include "truss/properties/DataRow.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr double squareInchesPerSquareFoot = 144;
// Lets a load that rounding left just under the limit count as heavy. A limit of 100 psf is
// 0.69444 psi and is lowered to 0.69394, so 99.95 psf (0.69410) reaches it and 99 psf (0.6875)
// does not.
constexpr double checkLoadTolerance = 0.0005;  // psi

constexpr char combinationClassColumn[] = "Combination Load Class ID";

LoadClass classIn(const DataRow& row, platform::Text column = "Load Class ID") {
    return row.code(column, LoadClass::dead, LoadClass::earthquake);
}

// The number is checked against the table's bounds before it serves as an index.
LoadCombination& combinationOf(const DataRow& row, LoadFactorTables& tables) {
    return tables.Combinations[row.code("Load Combination ID", deadLoadCombination, lastCombination)];
}

void readCombinations(const QueryDatabase& file, const QueryParameters& rules, LoadFactorTables& tables) {
    // This table is read without the rules, so combinations of other codes get their class and
    // number too. What makes a combination count are the factors below, which the rules do select.
    for (DataRow row = DataRow::ofTable(file, "Load Combination List"); row.any(); row.next()) {
        LoadCombination& combination = combinationOf(row, tables);
        combination.CombinationLoadClass =
            row.code(combinationClassColumn, LoadClass::none, LoadClass::earthquake);
        combination.LoadCombinationReferenceNumber = row.whole("Load Combination Reference Number");
    }
    // Without combinations a truss would carry no load, and pass.
    for (DataRow row = DataRow::required(file, "qryLoadCombinationFactors", rules); row.any(); row.next()) {
        LoadCombination& combination = combinationOf(row, tables);
        combination.CombinationFactor[classIn(row)] = row.number("Factor");
        combination.NegLoadOnly[classIn(row)] = row.flag("NegLoadOnly");
    }
    // A class without a row here keeps the table's initial factor, and its loads then add nothing
    // to that combination, since the two factors are multiplied.
    for (DataRow row = DataRow::required(file, "qryLoadFactors", rules); row.any(); row.next())
        combinationOf(row, tables).LoadFactor[classIn(row)] = row.number("Factor");
}

// The largest live load per area of the application, or in its place.
double heaviestLiveLoad(const DesignParameterInput& parameters, const StoredLoadGroups& loads) {
    // Entered loads are stored per length of truss, so the group's spacing is divided out again:
    // 16.67 lb/in at 24 in is 0.694 psi, or 100 psf. Of a tapered load the heavier end counts.
    double heaviest = parameters.BaseLoads.TCLiveLoad;
    for (const TrussLoadGroup& group : loads.Groups)
        for (const TrussGroupLoad& load : group.Loads)
            if (load.ReplacesApplicationLoad && load.LoadUnitsID == areaLoadUnits &&
                load.LiveLoadClass == parameters.ApplicationLoadTYPE)
                heaviest = std::max(
                    heaviest, std::max(load.StartLiveLoad, load.EndLiveLoad) / group.LoadGroupOCSpacing);
    return heaviest;
}

// A heavy application load may have a factor of its own where it is a companion. Where it is the principal
// load it keeps its load factor.
void adjustToApplication(const DataRow& row, const DesignParameterInput& parameters,
                         const StoredLoadGroups& loads, LoadFactorTables& tables) {
    const LoadClass application = parameters.ApplicationLoadTYPE;
    if (row.whole("Application Load Class ID") != numberOf(application)) return;

    const double heavy = row.number("Check Load") / squareInchesPerSquareFoot - checkLoadTolerance;
    const double factor = row.number(heaviestLiveLoad(parameters, loads) >= heavy ? "Factor 2" : "Factor 1");
    for (LoadCombination& combination : tables.Combinations) {
        double& loadFactor = combination.LoadFactor[application];
        // Zero means that the combination leaves this load out, and it must stay out. Above 1, as
        // with 1.5, the load is the principal one.
        const bool isCompanion = loadFactor > 0 && loadFactor <= 1;
        if (isCompanion && combination.CombinationLoadClass == classIn(row, combinationClassColumn))
            loadFactor = factor;
    }
}

// By allowable stress the combinations lower the dead load themselves, so a factor would do it twice.
void noteDoubtfulUpliftFactor(Services& services, DesignMethod method, double windFactor) {
    // It only tells the user: the factor stays in the tables as it was read.
    if (method != DesignMethod::allowableStress || windFactor == 0 || windFactor == 1) return;
    services.messages.ReportMessage(
        "MESSAGE TO DEVELOPER: This may be a design problem. There is some complex "
        "logic and ASD and LSD do not work the same. In version 4.30 changed logic and "
        "to use uplift dead load adjustment in Load Combination Table.",
        platform::boxInformation);
}

}  // namespace

LoadFactorTables ReadLoadFactors(Services& services, const ProjectDesignInput& project,
                                 const DesignParameterInput& parameters, const RunOptions& options,
                                 const StoredLoadGroups& loads) {
    const std::string name =
        services.texts.caption(options.LoadFactorOption ? textLoadFactorFile : textOtherLoadFactorFile);
    // Keeps what follows the first backslash of the caption. Without one, find gives npos, and
    // npos + 1 wraps to 0, so the whole name is used.
    const QueryDatabase& file = services.installed[name.substr(name.find('\\') + 1)];
    const QueryParameters rules{{"Enter Design Methodology ID", numberOf(project.DesignMethodologyID)},
                                {"Enter Building Code ID", project.ProjectBuildingCode},
                                {"Enter Code Edition", options.CodeEdition}};

    LoadFactorTables tables;
    readCombinations(file, rules, tables);
    // Unlike the factors above, these rows and the uplift rows may be absent; the loops then
    // change nothing.
    for (DataRow row(file, "qryLoadFactorsApplication", rules); row.any(); row.next())
        adjustToApplication(row, parameters, loads, tables);
    for (DataRow row(file, "qryLoadFactorsUplift", rules); row.any(); row.next())
        tables.UpliftFactors[classIn(row, combinationClassColumn)] = row.number("Factor");

    noteDoubtfulUpliftFactor(services, project.DesignMethodologyID, tables.UpliftFactors[LoadClass::wind]);
    return tables;
}

}  // namespace trelvapi
