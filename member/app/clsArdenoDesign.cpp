// clsArdeno: the design of the selected member, with what comes before and after the run.
#include "Error.h"
#include "clsArdeno.h"

namespace selvara {
namespace {

constexpr std::int32_t information = 0x4000;  // the class of errors that only inform the user
constexpr std::int32_t noSearchWithHoles = 1547;

[[noreturn]] void refuse(const std::string& reason) {
    throw platform::Error(information, reason, "clsArdeno.design");
}

// In the place of a product or size that is not offered, or not any more, the search takes the next one.
void checkProduct(IDesign& design) {
    const bool hasDepths = !design.PickList(depthList).empty();
    for (const int end : {1, 2})
        if (design.EndDepth(end) < design.MinimumDepthAllowed() ||
            design.EndDepth(end) > design.MaximumDepthAllowed())
            refuse("Custom depth is not within the allowed range.");
    if (!hasDepths || design.ProductType(ofCandidate) != design.ProductType())
        refuse("Product " + design.Series() + " " + design.ProductType() +
               " is not offered, or not in this width.");
}

// Places the product, whose size the rules for holes ask for.
void checkInput(clsInputData& input, IDesign& design) {
    try {
        input.CheckAllLoads();
        if (!design.DesignBest()) {
            design.LookupItem();
            checkProduct(design);
        }
        input.CheckHoleErrors();
    } catch (const platform::Error& error) {
        refuse(std::string("Cannot design with errors: ") + error.what());
    }
}

// No beam is designed without a width, though its loads may need none.
void checkTributary(const clsInputData& input, const IDesign& design) {
    if (!design.IsBeam() || input.InputDetail().Tributary != 0) return;
    const bool hasAreaLoads = input.NeedOC() || design.AppLiveLoad != 0 || design.AppDeadLoad != 0;
    const std::string reason = "Tributary width must be input for beams";
    refuse(!hasAreaLoads
               ? reason + "."
               : reason + " when any uniform load is input as PSF or any point load is input as PLF.");
}

}  // namespace

void clsArdeno::design(PreviewWindows* loadCases, Overhangs overhangs) {
    clsInputData& input = InputData();
    input.applyInput();
    IDesign& design = OutputData().Design();
    if (input.InputDetail().MixedLoadDurations()) refuse("Cannot mix snow and roof load durations.");
    if (!design.IsLattica() && design.IsTapered() && design.DesignBest())
        refuse("Cannot optimize with tapered profiles.");
    checkInput(input, design);
    if (!design.IsLattica())  // its analysis takes them by itself
        input.AppendAppLoads(design.AppLiveLoad, design.AppDeadLoad, design.AppPartitionLoad,
                             input.OverallInputLength(), design.AppLoadDuration(),
                             design.AppLoadDurationIndex);
    checkTributary(input, design);
    if (design.DesignBest() && !design.AllowBest()) refuse(services.texts[noSearchWithHoles]);

    input.DoDesign(design.IsFloor() ? design.AppSafeLoad : 0, loadCases, overhangs);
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
