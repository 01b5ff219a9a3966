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

    // The line that is filed next takes its type from the texts that were asked for here.
    std::string text(TextId id) const { return services.texts.sGetmessage(id); }

    bool exceedsLimit(double ratio) const { return ratio > control.OverloadCapacityLimit / 100; }
    int chordMaterialID(int row) const { return properties.ChordMaterialTable[row].ChordMaterialID; }
};

}  // namespace trelvapi
