#include "SelectPins.h"

#include "Percentages.h"
#include "truss/checks/EndPins.h"
#include "truss/services/Services.h"

namespace trelvapi {

LayoutUse SelectPins(const SelectionContext& context, MemberDesignTables& tables,
                     ByEnd<double>& CutoffIncrease) {
    SetPinToEndDesign(context, tables);
    CheckEndSplits(context, tables);
    LayoutUse use = percentagesOf(context.model, tables);
    foldInEndPins(context.services.texts, context.input, context.control, tables, use, CutoffIncrease);
    return use;
}

}  // namespace trelvapi
