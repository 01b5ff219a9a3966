/*
 * Builds the note that orders transfer blocks from a quantity, a block type and the truss in hand.
 * Opening and each change build it anew from the current records. The text of the top chord length
 * doubles as the sign that the note is a real order, and the transfer depends on it.
 */
#include "TransferBlocks.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/costs/PricingValues.h"
#include "truss/design/DesignRun.h"
#include "truss/properties/DataRow.h"
#include "truss/services/Lists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textBlocks{53322}, textTotalFeet{53327}, textTopChordLength{53328};
constexpr TextId textNoQuantity{53329}, titleBlocks{53331}, textNoMaterials{53333};

}  // namespace

std::string totalFeetMark(const TextDatabase& texts, double feet) {
    return " {" + texts.caption(textTotalFeet) + "=  " + plain(feet) + "}";
}

void TransferBlocks::open() {
    // The list has to be filled before the note is built, since the query for materials asks for
    // the chosen type.
    FillListFromTable(services, cboLTBType, noItem, "LTBForCBO");
    buildDescription();
}

void TransferBlocks::chooseType(int place) {
    cboLTBType.ListIndex(place);
    buildDescription();
}

void TransferBlocks::enterQuantity(Text typed) {
    txtQuantity = typed;
    buildDescription();
}

void TransferBlocks::buildDescription() {
    // Both are emptied before any early return. A length left from the last build would let
    // ordersBlocks accept a note that orders nothing.
    txtLTBDescription = lblTLF = "";
    const int assemblies = toInt16(leadingNumber(txtQuantity));
    if (assemblies <= 0) return;

    const TextDatabase& texts = services.texts;
    const JobRecords& records = engine.records;
    const DataRow materials(
        texts.TextDB(), "qryLTBMaterials",
        {{"Enter Truss Count", ListItemData(cboLTBType)}, {"Enter Series", records.input.Series}});
    if (!materials.any()) {
        // The message takes the place of the note while the length stays empty, which marks it as
        // no order.
        txtLTBDescription = texts.caption(textNoMaterials);
        return;
    }
    // Whole feet for one assembly, multiplied by the quantity in the note: 25 ft for each of 2
    // gives 50.
    const int feet = TopChordFeet(run.mesh.model, records.input, records.chords);
    txtLTBDescription = join({"*", texts.caption(textBlocks), plain(assemblies), cboLTBType.Text(),
                              materials.text(ScreenLanguage)},
                             " ") +
                        totalFeetMark(texts, assemblies * feet);
    lblTLF = texts.caption(textTopChordLength) + " " + plain(feet);
}

bool TransferBlocks::transferDescription() {
    if (ordersBlocks()) {
        sShopNote = txtLTBDescription;
        return true;
    }
    // Without a length, an empty description means that the quantity is missing; otherwise it
    // holds the message about materials. A note transferred earlier stays as it was.
    const TextId why = txtLTBDescription.empty() ? textNoQuantity : textNoMaterials;
    prompt(services, services.texts.caption(why), boxInformation, services.texts.caption(titleBlocks));
    return false;
}

}  // namespace trelvapi
