/*
 * Reads the unit costs from a database in the common data folder into a map by kind and material
 * id.
 */
#include "UnitCosts.h"

#include "platform/Error.h"
#include "platform/Files.h"
#include "truss/properties/DataRow.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;

UnitCosts ReadUnitCosts(const Services& services) {
    try {
        const Path file = findFile(services.CommonDataFolder() / costsFile);
        const QueryDatabase database(Database::open(file, {.readOnly = true}), {});
        UnitCosts costs;
        // A later row with the same kind and id replaces the earlier one.
        for (DataRow row = DataRow::ofTable(database, "UnitCosts"); row.any(); row.next()) {
            const CostKind kind = row.code("Kind", CostKind::chord, CostKind::pin);
            costs[{kind, row.whole("MaterialID")}] = row.number("UnitCost");
        }
        return costs;
    } catch (const Error&) {
        // The map being filled is local to the try block, so an error halfway discards the rows
        // already read: there are either full costs or none.
        return {};  // every design that is costed without them says so
    }
}

}  // namespace trelvapi
