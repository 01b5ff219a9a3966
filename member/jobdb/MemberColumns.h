// The columns of a member's rows in the project file, and the fields of its record that they hold.
#pragma once
#include <span>

#include "cJetODBC.h"
#include "clsInput.h"

namespace selvara {

enum ColumnRule { emptyWhenNull, neverNull, readOnly };

struct MemberColumn {
    const char* Name;
    platform::Value (*get)(const MemberValues& member);
    void (*set)(MemberValues& member, const platform::Value& value);
    ColumnRule Rule;
};

extern const std::span<const MemberColumn> spansColumns, applicationColumns, productColumns, hangerColumns;

// What the columns store of the member: all but those that are only read.
cJetODBC::ColumnValues storedValues(std::span<const MemberColumn> columns, const MemberValues& member);

}  // namespace selvara
