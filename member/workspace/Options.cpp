/*
 * Keeps the user's choices as texts in the host's settings and carries the building code over to
 * the open document. A chosen code is written to both, and activate reads it back from the
 * settings when a file is opened. It then compares the document's version date with the product
 * list, and offers to build the list anew if they do not fit.
 */
#include "Options.h"

#include "member/products/clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

enum OptionText : std::int32_t { textRestartForDefaults = 4090, textRestoreProducts = 4094 };

constexpr int allCodeFamilies = -2;

}  // namespace

void chooseDefaultCode(Editing program, std::int32_t designMethod) {
    // One without products is refused: no file could be opened or made any more.
    clsProperties(program.services, program.document.System()).DesignsMethod(designMethod);
    program.services.host.setSetting("BUILDINGCODE", designMethodName(program.services.texts, designMethod));
    program.document.Properties().DefaultDesignsMethod(designMethod);
}

// Only the exact text "True" counts as on.
bool autoSavesPdf(const platform::Host& host) {
    return host.setting("AUTOSAVEPDF") == "True";
}

void autoSavesPdf(platform::Host& host, bool value) {
    host.setSetting("AUTOSAVEPDF", value ? "True" : "False");
}

bool restoreDefaultProducts(Editing program) {
    Services& services = program.services;
    if (services.host.ask(services.texts[textRestoreProducts],
                          platform::boxOKCancel | platform::boxInformation) != platform::answerOK)
        return false;

    clsProperties allProducts(services, program.document.System());
    allProducts.PropFileOpen(allCodeFamilies);
    if (!allProducts.UpdateProductTable()) return false;
    // The date is stored only after the table was updated, so a failed update leaves the former
    // one.
    services.host.setSetting("VERSIONDATE",
                             std::to_string(platform::toInt32(allProducts.VersionDate().days)));
    services.host.ask(services.texts[textRestartForDefaults], platform::boxInformation);
    return true;
}

bool activate(Editing program) {
    // A result of 0 is taken as no usable setting and gives IBC2009.
    const std::int32_t stored =
        designMethodNamed(program.services.texts, program.services.host.setting("BUILDINGCODE"));
    // Canadian allowable stress design is no longer on offer. The setting stays: a newer program may know it.
    const std::int32_t offered = stored == 0 ? IBC2009 : stored == NBCAllowableStress ? NBC2010 : stored;
    program.document.Properties().DefaultDesignsMethod(offered);
    // The question appears only for a list that is not valid. False can thus also mean that the
    // user declined or that the update failed.
    return !program.document.System().IsValidProductList(program.document.Properties().VersionDate()) &&
           restoreDefaultProducts(program);
}

}  // namespace selvara
