// What the warnings and cautions of a finished design are worked out from.
#pragma once
#include "truss/analysis/Deflections.h"
#include "truss/checks/CheckContext.h"
#include "truss/checks/MemberDesignTables.h"
#include "truss/geometry/WebAngleResults.h"
#include "truss/layout/LayoutContext.h"
#include "truss/records/RunControl.h"
#include "truss/records/RunOptions.h"
#include "truss/services/Services.h"
#include "truss/units/Units.h"

namespace trelvapi {

// A context is made for one call.
struct MessageContext : CheckContext {
    const Units& units;
    const RunOptions& options;
    const RunControl& control;
    const WebAngleResults& webAngles;
    const LayoutRecords& layout;
    const MemberDesignTables& tables;
    const DeflectionResults& deflections;
    bool isSlopedTruss = false;

    MessageText text(TextId id) const { return services.texts.sGetmessage(id); }
    std::string word(TextId id) const { return services.texts.caption(id); }  // which leaves a line's kind

    bool exceedsLimit(double ratio) const { return ratio > control.OverloadCapacityLimit / 100; }
    int chordMaterialID(int row) const { return properties.ChordMaterialTable[row].ChordMaterialID; }
};

}  // namespace trelvapi
