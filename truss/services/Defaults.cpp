#include "Defaults.h"

#include "Error.h"
#include "InstalledFiles.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;

QueryDatabase OpenDefaultsDB(const Services& services, DefaultsUse use) {
    const bool stores = use == DefaultsUse::store;
    try {
        return QueryDatabase::openInstalled(services.DataFolder / defaultsFile,
                                            {.readOnly = !stores, .exclusive = stores});
    } catch (const Error& error) {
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
