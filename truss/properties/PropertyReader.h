// One reading of the property data. Each step fills its tables from those before it, and adds a line for
// every query that lacks the rows it needs.
#pragma once
#include <map>
#include <string>

#include "DataRow.h"
#include "PropertyDatabase.h"
#include "truss/services/ErrorLines.h"

namespace trelvapi {

class PropertyReader {
public:
    PropertyReader(Services& services, const QueryDatabase& database, const PropertyRequest& request);

    // The tables are whole only when there are no errors.
    Properties properties;
    ErrorLines errors;

    // SeriesReaders.cpp
    void ReadWetUseFactors();
    void ReadMiscellaneousData();
    void ReadSeriesData();
    void ReadExtendCenterGrade();
    void SetSeriesWebAngles();
    void ReadDesignMethodology();
    void narrowPanelSizes();
    void ReadSeriesAllowable();

    // ChordReaders.cpp
    void ReadChordSections();
    void ReadChordData();
    void ReadTarrowConstants();
    void ReadChordReinforcementData();
    void ReadChordReinforcementSections();

    // WebReaders.cpp
    void ReadWebData();
    void ReadRoutTables();
    void ReadWebToWebAngles();
    void readStarterAngles();

    // ClipReaders.cpp
    void readClipReactions();

    void GetTarrowPanTbl();  // PanelTableReader.cpp

    // SupportReaders.cpp
    void readSupports();
    void setReinforcementForces();

private:
    // What was asked for in vain, as the error lines say it.
    enum class Missing { series, method, plant, methodAndSeries, methodCodeAndSeries };

    // A query by the truss's method, code, series and plant, and by further parameters, which come first.
    DataRow query(platform::Text name, QueryParameters further = {}) const;
    DataRow query(platform::Text name, Missing line, const QueryParameters& further = {});
    DataRow table(platform::Text name);
    void addLine(Missing line);

    void readFloorMaterials();
    void CheckCamberRadius();
    ChordMaterialRow chordMaterial(const DataRow& row) const;
    void addPinCapacities(ChordMaterialRow& grade, const DataRow& row, int pin) const;
    std::optional<int> labelIndex(int webMaterialID);
    void readRoutsForTwoWebs();
    void readRoutsForOneWeb();
    void readRoutsAtClips();
    void readExtraRouts();

    Services& services;
    const QueryDatabase& database;
    const PropertyRequest& request;
    const TrussInput& input;
    const DesignParameterInput& parameters;
    std::map<int, std::string> webLabels;  // by material id, as far as they were asked for
};

inline Lumber lumberOf(const DataRow& row) {
    return row.code("Repetitive Member ID", Lumber::msr, Lumber::lvl);
}

// The parameters by which most rows are chosen.
QueryParameters selectionKeys(const ProjectDesignInput& project, int series);

}  // namespace trelvapi
