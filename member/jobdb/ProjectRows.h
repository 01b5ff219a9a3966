// What the cursors of a project file do alike with its rows.
#pragma once
#include "member/services/cJetODBC.h"

namespace selvara {

// Adds a row, in which the other columns take their defaults, and answers its key.
std::int32_t addRow(platform::Database& database, platform::Text table, const cJetODBC::ColumnValues& values);

// Deletes a project unless it has members.
void deleteEmptyProject(platform::Database& database, std::int32_t projectID);

// The text cut to the size of the column that shall hold it.
std::string fitting(const platform::Database& database, platform::Text table, platform::Text column,
                    platform::Text text);

// The characters that a text column is made for; 0 when there is no such column.
int columnSize(const std::vector<platform::Column>& columns, platform::Text column);

// The column of the current row, or Null when the row or the column is missing.
platform::Value valueOrNull(const platform::Rows& rows, platform::Text column);

}  // namespace selvara
