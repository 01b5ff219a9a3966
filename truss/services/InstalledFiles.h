// The files that the engine is installed with.
#pragma once

namespace trelvapi {

// These files lie in DataFolder.
constexpr char unitsFile[] = "UOM_QW.MDB";
constexpr char textFile[] = "TEXT_QW.MDB";
constexpr char propertyFile[] = "PROPERTY_QW.MDB";
constexpr char patternsFile[] = "PATTERNS.MDB";
constexpr char jobTemplateFile[] = "DEFAULT_FILE_JOB.MDB";
constexpr char defaultsFile[] = "DEFAULTS_QW.MDB";
constexpr char panelTableFile[] = "PROPFIL2.DTA";
constexpr char loadFactorFile[] = "LOAD FACTOR_NEW.MDB";
constexpr char logoFile[] = "Logo.png";

// These files lie in CommonDataFolder.
constexpr char costsFile[] = "Supplement_QW.mdb";

}  // namespace trelvapi
