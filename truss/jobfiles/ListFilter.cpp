/*
 * Builds one parameterised SELECT: names go through sqlName, values are bound.
 */
#include "ListFilter.h"

namespace trelvapi {

using namespace platform;

Sql BuildListFilterSql(Text table, Text field, const std::vector<int>& values) {
    Sql sql{"SELECT * FROM " + sqlName(table) + " WHERE (DIndex > -1"};
    for (std::size_t place = 0; place < values.size(); ++place) {
        if (values[place] < 0) continue;
        // {4, 7} gives "(DIndex > -1) AND (f = ? OR f = ?)"; {-1, 7} gives "(DIndex > -1 OR f =
        // ?)".
        sql.text += (place == 0 ? ") AND (" : " OR ") + sqlName(field) + " = ?";
        sql.bound.push_back(values[place]);
    }
    sql.text += ") ORDER BY rowid";
    return sql;
}

}  // namespace trelvapi
