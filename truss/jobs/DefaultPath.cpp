/*
 * Reads and changes the proposed folder in the defaults database, through one query for both.
 * Storing changes a row that exists and adds none.
 */
#include "DefaultPath.h"

#include "platform/Files.h"
#include "platform/Texts.h"
#include "truss/services/Defaults.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

using namespace platform;

std::optional<Path> ReadDefaultPath(const Services& services) {
    const std::optional<Values> row = ReadQueryFields(services, "qryDefaultPath", {"DefaultPath"});
    const std::string folder = row ? textOf(row->front()) : "";
    // The word "NONE" in the row means the same as an empty value: no folder to propose.
    if (folder.empty() || sameText(folder, "NONE")) return {};
    return folder;
}

bool StoreDefaultPath(const Services& services, const Path& folder) {
    const auto store = [&] {
        QueryDatabase defaults = OpenDefaultsDB(services, DefaultsUse::store);
        if (Rows row = defaults.edit("qryDefaultPath"); row.any()) {
            row.edit();
            row.set("DefaultPath", folder.string());
            row.update();
        }
        return true;
    };
    // An Error from opening or changing the database ends as false and does not reach the caller.
    return trapped(services, store, [](const Error&) { return false; });
}

}  // namespace trelvapi
