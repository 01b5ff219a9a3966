/*
 * Resolves, opens and reads the defaults database anew at each call, so no connection outlives its
 * caller's need. One and the same use picks the copy of the file and the mode of opening: a store
 * gets the writable copy, exclusively, and a read gets the readable copy, read-only.
 */
#include "Defaults.h"

#include "InstalledFiles.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/UserCopy.h"

namespace trelvapi {

using namespace platform;

Path DefaultsPath(const Services& services, DefaultsUse use) {
    const Path installed = findFile(services.DataFolder() / defaultsFile);
    return use == DefaultsUse::store ? writableVersion(installed) : readableVersion(installed);
}

QueryDatabase OpenDefaultsDB(const Services& services, DefaultsUse use) {
    const bool stores = use == DefaultsUse::store;
    try {
        // The path is resolved inside the try too, so a file that cannot be found gets the same
        // wording.
        return QueryDatabase::open(DefaultsPath(services, use), {.readOnly = !stores, .exclusive = stores});
    } catch (const Error& error) {
        // The number stays that of the first error, so callers can still tell causes apart.
        throw Error(error.number, join({"Unable to open the Defaults database. Sub OpenDefaultsDB.",
                                        "Restart computer, then the Trelvane program.",
                                        "If the problem persists, contact support.", error.what()},
                                       lineBreak));
    }
}

std::optional<Values> ReadQueryFields(const Services& services, Text query, const std::vector<Text>& fields) {
    const Rows rows = OpenDefaultsDB(services).read(query);
    if (!rows.any()) return {};
    Values values;
    for (const Text field : fields) values.push_back(rows[field]);
    return values;
}

}  // namespace trelvapi
