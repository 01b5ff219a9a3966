#include "LayoutSearch.h"

#include "ControllingCheck.h"
#include "RunSteps.h"

namespace trelvapi {

KeptLayout::KeptLayout(const MeshRecords& mesh)
    : MainPanelIncrement(mesh.request.MainPanelIncrement),
      CurrentTemplate(mesh.request.CurrentTemplate),
      TemplateReduction(mesh.request.TemplateReduction),
      TemplatePanelLengths(mesh.currentTemplate().TemplatePanelLengths),
      cantilevers(mesh.cantilevers) {}

void KeptLayout::putBack(MeshRecords& mesh) const {
    mesh.request.MainPanelIncrement = MainPanelIncrement;
    mesh.request.CurrentTemplate = CurrentTemplate;
    mesh.request.TemplateReduction = TemplateReduction;
    mesh.currentTemplate().TemplatePanelLengths = TemplatePanelLengths;
    mesh.cantilevers = cantilevers;
}

bool failsByRatio(const RunControl& control) {
    return !control.ControlText.empty() &&
           RatioFromControlText(control.ControlText) > control.OverloadCapacityLimit;
}

void checkTrialWebs(const DesignContext& context) {
    if (context.job.input.Profile != TrussProfile::scissors) return checkDesignedWebs(context);
    WebAngleResults& webs = context.run.mesh.webAngles;
    webs.clearAngleFlags();
    webs.ShortWebFlag = false;
}

}  // namespace trelvapi
