// clsArdeno: the design of the selected member, and the choice among the products that it finds.
#include "Error.h"
#include "clsArdeno.h"

namespace selvara {

void clsArdeno::design(PreviewWindows* loadCases, Overhangs overhangs) {
    InputData().designAsEntered(loadCases, overhangs);
    chooseProduct(0);
}

void clsArdeno::chooseProduct(int position) {
    IDesign& design = OutputData().Design();
    if (!OutputData().Complete() || position < 0 || position >= design.ProductCount())
        throw platform::Error(platform::errInvalidArgument, "There is no such product.", "clsArdeno");
    design.MoveAbsolute(position);
    OutputData().CalculateShearsMoments(design.Tributary(), design.UniformWeight());
    for (const int end : {1, 2}) design.AssignProductToHanger(end);
    InputData().rateFloor();
}

}  // namespace selvara
