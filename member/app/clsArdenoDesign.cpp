// clsArdeno: the design of the selected member, and the choice among the products that it finds.
#include "clsArdeno.h"
#include "platform/Error.h"

namespace selvara {

void clsArdeno::design(PreviewWindows* loadCases, Overhangs overhangs) {
    InputData().designAsEntered(loadCases, overhangs);
    if (!InputData().IsLattica()) chooseProduct(0);
}

void clsArdeno::chooseProduct(int position, PreviewWindows* loadCases) {
    IDesign& design = OutputData().Design();
    const bool openWeb = InputData().IsLattica();
    if ((!openWeb && !OutputData().Complete()) || position < 0 || position >= design.ProductCount())
        throw platform::Error(platform::errInvalidArgument, "There is no such product.", "clsArdeno");
    design.MoveAbsolute(position);
    if (openWeb) return InputData().ReDesign(loadCases);  // its analysis holds for one truss alone
    OutputData().CalculateShearsMoments(design.Tributary(), design.UniformWeight());
    for (const int end : {1, 2}) design.AssignProductToHanger(end);
    InputData().rateFloor();
}

}  // namespace selvara
