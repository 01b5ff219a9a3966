/*
 * Decides whether a job file may be opened, and brings an accepted one up to date. FileCheck reads
 * the Conversion record: a missing record or another generation refuses the file, a contradictory
 * one only brings a message, and then the units are settled, with questions where needed. The
 * questions come before the transaction, so nothing is written while the user is thinking, and the
 * units and the later columns are stored together or not at all. A database Error on the way ends
 * as a refusal.
 */
#include "JobFileUpgrade.h"

#include "platform/Database.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/GroupOrigins.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textNewerVersion{26011}, textInvalidVersion{26012}, textOlderVersion{26013};
constexpr TextId textRecordContradicts{26014}, textNoVersionRecord{26015};
constexpr TextId textChangedByOthers{26016}, textNotChecked{26017};
constexpr TextId textOtherUnits{26515}, textUnknownUnits{26526}, textGoOn{26516}, textUnitsInUse{26517};
constexpr TextId textKeepUnits{26518}, textUnitsTitle{26519}, textImperial{26543}, textMetric{26544};

// The one generation that is accepted. An older file is refused, not converted; the later columns
// are added within this generation and leave the number alone.
constexpr std::int32_t ownGeneration = 2;

struct LaterColumn {
    const char* table;  // and its twin
    Column column;
    Value preset;
};

// An entry applies to the named table and to its "_Designed" twin. The preset also goes into the
// rows that are already there.
const LaterColumn laterColumns[] = {
    {"DesignParameterInfo", {"CeilingMaterialIndex", ColumnType::int32}, 0},
    {"DesignParameterInfo", {"ToppingMaterialIndex", ColumnType::int32}, 0},
    {"TrussIDInfo", {"BridgingOptions", ColumnType::int32}, 0},
    {"ProjectInfo", {"MFRCapacityLimit", ColumnType::int32}, 102},
    {"TrussIDInfo", {"RidgeConnectorName", ColumnType::text, 30}, std::string("NA")},
    {"TrussIDInfo", {"RidgeConnectorID", ColumnType::int32}, -1},
};

void UpRevJobTables(Database& file) {
    for (const LaterColumn& later : laterColumns) {
        for (const char* ending : {"", "_Designed"}) {
            const std::string table = std::string(later.table) + ending;
            // The test makes the upgrade repeatable: a column that exists keeps its values, and a
            // file that is up to date is not written to.
            if (!file.hasColumn(table, later.column.name)) file.setColumn(table, later.column, later.preset);
        }
    }
    addGroupOrigins(file);
}

// An empty result means no objection. For generation 2, the values 0, 1 and empty are older, 3 is
// newer and -1 is invalid. The empty value is sorted out before the conversion to a number.
std::optional<TextId> objectionTo(const Value& generation) {
    if (isNull(generation)) return textOlderVersion;
    const std::int32_t number = as<std::int32_t>(generation);
    if (number == ownGeneration) return {};
    if (number > ownGeneration) return textNewerVersion;
    return number < 0 ? textInvalidVersion : textOlderVersion;
}

// The first, second and fourth columns must hold the same values as the columns read by name, and
// an empty one counts as a contradiction. NumberOfUpdates need only look like a number.
bool isConsistent(const Rows& record) {
    const auto standsAt = [&](int place, Text column) {
        return !isNull(record[column]) && record[place] == record[column];
    };
    return standsAt(0, "VersionCreated") && standsAt(1, "UpRevVersion") && standsAt(3, "Converted") &&
           isNumeric(textOf(record["NumberOfUpdates"]));
}

class FileCheck {
public:
    FileCheck(Services& services, std::int32_t programUnits)
        : services(services), programUnits(programUnits) {}

    VersionCheck run(Database& file) const {
        Rows record = file.table("Conversion");
        if (!record.any()) return refuse(textNoVersionRecord);
        if (const std::optional<TextId> objection = objectionTo(record["UpRevVersion"]))
            return refuse(*objection);
        if (!isConsistent(record)) tell(file.path().string() + " " + text(textRecordContradicts));

        const FileUnits units = settleUnits(record);
        if (units == FileUnits::refused) return VersionCheck::unitsRefused;
        file.together([&] {
            if (units == FileUnits::replaced) change(record, "UnitsOfMeasure", programUnits);
            UpRevJobTables(file);
        });
        return VersionCheck::accepted;
    }

    // Public because bUpRevCheckConversionSpecs also refuses through it when opening or checking
    // the file throws.
    VersionCheck refuse(TextId why) const {
        tell(text(why));
        return VersionCheck::refused;
    }

private:
    enum class FileUnits { kept, replaced, refused };

    // Negative units mean that none were set. With a program in units 0: a file with 0 is kept; -1
    // with Converted false is replaced without a question; -1 with Converted true is replaced
    // after one Yes; 1 needs a Yes to go on, and then a second answer chooses between replaced and
    // kept. No to the first question refuses the file.
    FileUnits settleUnits(const Rows& record) const {
        // Caught in bUpRevCheckConversionSpecs, where it becomes the "not checked" refusal.
        if (isNull(record["UnitsOfMeasure"])) throw Error(errInvalidNull, "UnitsOfMeasure is empty.");
        const std::int32_t units = as<std::int32_t>(record["UnitsOfMeasure"]);
        const bool isSet = units >= 0;
        if (units == programUnits) return FileUnits::kept;
        if (!isSet && !as<bool>(record["Converted"])) return FileUnits::replaced;

        const std::string goOn =
            join({text(isSet ? textOtherUnits : textUnknownUnits), "", text(textGoOn)}, lineBreak);
        const std::string title =
            text(textUnitsInUse) + " " + text(programUnits == 0 ? textImperial : textMetric);
        // No is the default button here, so going on with foreign or unknown units takes a
        // deliberate Yes.
        if (!agrees(goOn, title, boxSecondIsDefault)) return FileUnits::refused;
        // Yes means that the file takes the program's units, No that it keeps its own. Units that
        // were never set leave nothing to keep, so the question is skipped.
        return !isSet || agrees(text(textKeepUnits), text(textUnitsTitle)) ? FileUnits::replaced
                                                                           : FileUnits::kept;
    }

    std::string text(TextId id) const { return services.texts.caption(id); }
    void tell(Text message) const { services.host.ask(message, boxInformation, productName); }
    bool agrees(Text question, Text title, int defaultButton = 0) const {
        return services.host.ask(question, boxYesNo | boxQuestion | defaultButton, title) == answerYes;
    }

    Services& services;
    std::int32_t programUnits;
};

}  // namespace

VersionCheck bUpRevCheckConversionSpecs(Services& services, const Path& path,
                                        const UOMSettings& screenUnits) {
    const FileCheck check(services, unitSystemOf(screenUnits));
    try {
        // Opened inside the try, so that a file in use elsewhere gets its own text instead of the
        // general one.
        Database file = Database::open(path);
        return check.run(file);
    } catch (const Error& error) {
        return check.refuse(error.number == errDatabaseInUse ? textChangedByOthers : textNotChecked);
    }
}

}  // namespace trelvapi
