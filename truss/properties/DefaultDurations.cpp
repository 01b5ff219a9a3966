/*
 * Moves load duration factors between the defaults database and memory, one row per design method
 * and one column per load class. Reading covers both methods, saving writes only the row of
 * allowable stress design. Both go through the same query and column names, so what is saved is
 * found again.
 */
#include "DefaultDurations.h"

#include "DataRow.h"
#include "platform/Numbers.h"
#include "truss/services/Defaults.h"

namespace trelvapi {

namespace {

constexpr char durationsQuery[] = "qryUserLoadDurations";
// The names follow the order of the load classes. Two of them swapped would cross their factors in
// reading and saving alike.
constexpr ByLoadClass<const char*> columns{"Dead Load", "Live Load", "Snow Load",
                                           "Roof Load", "Wind Load", "Earthquake Load"};

QueryParameters keyOf(DesignMethod method) {
    return {{"Enter Design Methodology ID", numberOf(method)}};
}

}  // namespace

LoadDurationFactors ReadLoadDurationFactors(Services& services) {
    const QueryDatabase defaults = OpenDefaultsDB(services);
    LoadDurationFactors factors;
    for (DesignMethod method : bothMethods) {
        // A missing row raises Error 3021 instead of leaving factors at their initial values.
        const auto row = DataRow::required(defaults, durationsQuery, keyOf(method));
        for (LoadClass duration : allLoadClasses) {
            factors.Project[method][duration] = static_cast<float>(row.number(columns[duration]));
        }
    }
    return factors;
}

void SaveLoadDurationFactors(Services& services, const LoadDurationFactors& factors) {
    constexpr DesignMethod method = DesignMethod::allowableStress;
    QueryDatabase defaults = OpenDefaultsDB(services, DefaultsUse::store);
    platform::Rows row = defaults.edit(durationsQuery, keyOf(method));
    row.edit();
    for (LoadClass duration : allLoadClasses) {
        row.set(columns[duration], platform::widened(factors.uncapped(method, duration)));
    }
    row.update();
}

}  // namespace trelvapi
