// The Materials page: the tubes, pins and grades that the user fixes for the next design. An entry goes into
// the form and takes the results away; leaving the page makes the form's materials those of the truss.
#pragma once
#include "MaterialsForm.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class MaterialsPage : public PageRules {
public:
    explicit MaterialsPage(TrussWorkspace& workspace) : PageRules(workspace, PageButton::materials) {}

    MaterialsForm form() const { return {services.texts, controls, records, workspace.run}; }

    // The places of entries count from 0 in their lists.
    void chooseInGrid(WebColumn column, int web, int place);
    void enterWebTransition(End side, platform::Text typed);

    void tickEndGrade(Chord chord, bool ticked);
    void chooseEndGrade(Chord chord, int place);
    void chooseMainGrade(Chord chord, int place);
    void enterTransitionPin(Chord chord, End side, platform::Text typed);

    void cancelChanges();  // forgets the design too, and shows General

    bool mayOpen() override;
    bool mayLeave() override;
    void activate() override;
    bool draw(platform::Canvas& picture) override;
    bool listsErrors() const override { return controls.lstMaterialErrors.ListCount() > 0; }

private:
    bool ReanalyseForMaterials();
    void admitRestrictedTubes();
    bool StoreMaterialsDialog();
    void chooseGrade(quenmar::cListBox& grades, int place);
    void changed();
    void listErrors();

    quenmar::cfrmMaterials& controls = workspace.forms.gfrmMaterials;
    MaterialSelection& selection = records.design.Materials;

    // The word before a web's number in the error list, once a web has been touched. Until then the webs stay
    // as the design has chosen them.
    std::optional<TextId> webPrefix;
};

}  // namespace trelvapi
