// clsArdeno: the design of the selected member, and the choice among the products that it finds.
#include "clsArdeno.h"
#include "platform/Error.h"

namespace selvara {

void clsArdeno::design(PreviewWindows* loadCases, Overhangs overhangs) {
    InputData().designAsEntered(overhangs);
    InputData().IsLattica() ? chooseStiffTruss() : chooseProduct(0, loadCases);
}

// The engine ranks trusses by their cost. How far one deflects in its trial is near to what its design gives,
// and that decides. When all deflect too far, the first one stays.
void clsArdeno::chooseStiffTruss() {
    const DesignRun& run = OutputData();
    IDesign& design = OutputData().Design();
    int designed = 0;
    for (int position = 0; position < design.ProductCount(); ++position) {
        design.MoveAbsolute(position);
        if (!design.knowsDeflections() || !run.meetsDeflectionLimits()) continue;
        if (position != designed) chooseProduct(designed = position);
        if (run.verdictOnTruss() == trussPasses) return;
    }
    designed == 0 ? design.MoveFirst() : chooseProduct(0);
}

void clsArdeno::chooseProduct(int position, PreviewWindows* loadCases) {
    IDesign& design = OutputData().Design();
    const bool openWeb = InputData().IsLattica();
    if ((!openWeb && !OutputData().Complete()) || position < 0 || position >= design.ProductCount())
        throw platform::Error(platform::errInvalidArgument, "There is no such product.", "clsArdeno");
    design.MoveAbsolute(position);
    if (openWeb) return InputData().ReDesign();  // its analysis holds for one truss alone
    OutputData().CalculateShearsMoments(design.Tributary(), design.UniformWeight());
    if (loadCases) OutputData().showLoadCases(*loadCases);
    for (const int end : {1, 2}) design.AssignProductToHanger(end);
    InputData().rateFloor();
}

}  // namespace selvara
