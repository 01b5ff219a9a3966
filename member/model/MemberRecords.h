// What the loads and holes tables ask of the project file about the member that is being read.
#pragma once
#include <cstdint>
#include <string>

#include "platform/Value.h"

namespace selvara {

enum MemberRecordKind : std::int16_t {
    uniformLoads = 1,
    pointLoads = 2,
    taperedLoads = 3,
    holeRecords = 4,
    productRecord = 6,
    allLoads = 7,
    projectRecord = 2048,
    spansRecord = 2049,
    applicationRecord = 2050,
};

class MemberRecords {
public:
    virtual ~MemberRecords() = default;
    virtual std::int32_t SpanID() const = 0;
    virtual int ColumnCount(MemberRecordKind kind) const = 0;
    virtual std::string ColumnName(MemberRecordKind kind, int column) const = 0;
    // [column][record], with the column names as one more record at the end; empty when there is none.
    virtual platform::Grid GetRows(MemberRecordKind kind) const = 0;
};

}  // namespace selvara
