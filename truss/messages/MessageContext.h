// What the warnings and cautions of a finished design are worked out from.
#pragma once
#include "CheckContext.h"
#include "Deflections.h"
#include "LayoutContext.h"
#include "MemberDesignTables.h"
#include "RunControl.h"
#include "RunOptions.h"
#include "Services.h"
#include "Units.h"
#include "WebAngleResults.h"

namespace trelvapi {

// Made for one call.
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
