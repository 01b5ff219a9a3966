// The columns of a member's rows in the project file, and the fields of its record that they hold.
#pragma once
#include <span>

#include "member/model/clsInput.h"
#include "member/services/cJetODBC.h"

namespace selvara {

enum ColumnRule {
    emptyWhenNull,
    neverNull,
    neededOnFloors,
    neededOnRoofs,
    neededOnBeams,
    neededAfterSpan,  // a span, when the column before it holds one
    readOnly,
};

struct MemberColumn {
    const char* Name;
    platform::Value (*get)(const MemberValues& member);
    void (*set)(MemberValues& member, const platform::Value& value);
    ColumnRule Rule;
};

extern const std::span<const MemberColumn> spansColumns, applicationColumns, productColumns, hangerColumns;

// Whether the member, as its other columns have it, would be another one without a value in this column.
bool isNeeded(const MemberColumn& column, const MemberValues& member);

// What the columns store of the member: all but those that are only read.
cJetODBC::ColumnValues storedValues(std::span<const MemberColumn> columns, const MemberValues& member);

}  // namespace selvara
