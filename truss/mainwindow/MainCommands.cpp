/*
 * Carries out the commands of the main window on the workspace, without any window code of its
 * own. Commands first ask the workspace whether they may run, for instance whether a shop note is
 * being edited or the General page is needed, and return without effect if not. Those that replace
 * the truss leave the old one first and read the new one afterwards, unless the program has begun
 * to shut down in between.
 */
#include "MainCommands.h"

#include "truss/general/GeneralEdits.h"
#include "truss/general/HeaderEdits.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/properties/DefaultDurations.h"
#include "truss/units/TextChecks.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textUnusedButton{577}, titleGeneralInput{583};
constexpr TextId textIsMatched{584}, textNeedsIndependent{585}, textMakeIndependent{586},
    titleAutoDesign{587};
constexpr TextId textNeverDesigned{599}, textAutoNeedsGeneral{600};
constexpr TextId textHelpNotOpened{26535}, titleHelp{26536}, textTwoHelps{26537}, textWhichHelp{26538};
constexpr TextId textNoLocalHelp{26540}, nameOfHelp{26541}, nameOfLocalHelp{26542};

}  // namespace

// The defaults window may end the program. The flag is therefore asked after it, and no truss is
// read for a program that is closing.
void MainCommands::setUp(const Window& defaults) {
    workspace.records.durations = ReadLoadDurationFactors(services);
    defaults();
    if (!services.flags.ShuttingDown) workspace.readTruss();
}

// A pending shop note blocks even a shutdown. Otherwise a shutdown closes without asking
// leaveTruss(), which could refuse.
bool MainCommands::mayClose() {
    if (workspace.ShopNoteEditPending()) return false;
    return services.flags.ShuttingDown || workspace.leaveTruss();
}

void MainCommands::changeJob(const Window& window) {
    if (!workspace.RequireGeneralDialog() || !workspace.leaveTruss()) return;
    // The result is ignored on purpose of the next line: the old truss has been left, so one must
    // be read again even if the window failed.
    succeeds(services, window);
    if (!services.flags.ShuttingDown) workspace.readTruss();
}

void MainCommands::saveMember() {
    if (!workspace.ShopNoteEditPending()) SaveMember(services, engine.job, workspace.records);
}

void MainCommands::openPage(PageButton page) {
    // Opening the design page by hand disarms the automatic redesign. StartAutoDesign() arms it
    // and so calls workspace.openPage() directly, as this method would undo that.
    if (page == PageButton::design) workspace.AutoRedesignArmed = false;
    workspace.openPage(page);
}

void MainCommands::clickLock(Lock lock) {
    // Panels can be locked without a layout, but bridging and materials cannot. The button is then
    // put back to unlocked, and in the other case the lock is toggled.
    if (lock != Lock::panels &&
        !workspace.RequireTrussLayout(lock == Lock::bridging ? "Bridging" : "Material")) {
        workspace.SetLockButton(lock, false);
    } else if (workspace.RequireGeneralDialog()) {
        workspace.SetLockButton(lock, !workspace.isLocked(lock));
    }
}

// Checks from the cheapest to the one that changes data: page and designed record, then the
// inputs, then the matching. Nothing is locked or armed until all have passed.
void MainCommands::StartAutoDesign() {
    const bool onGeneral = workspace.page() == PageButton::general;
    if (!onGeneral || !HasDesignedRecord()) {
        prompt(services, onGeneral ? textNeverDesigned : textAutoNeedsGeneral);
        return;
    }
    if (!generalInputsPass(workspace, productName + services.texts.caption(titleGeneralInput))) return;
    if (!makeIndependent()) return;

    workspace.SetLockButton(Lock::panels, true);
    workspace.forms.gMDI.tbrDialog.Buttons[autoButton].Value = 1;
    // Both flags must be set before the design page opens on the next line.
    workspace.AutoRedesignArmed = engine.job.ReadFromDesignedCopy = true;
    workspace.openPage(PageButton::design);
}

bool MainCommands::HasDesignedRecord() const {
    const int member = workspace.records.identity.MemberTypeIDIndex;
    return engine.job.JobDB.read("qryTrussIDInof_Designed_ALL", ofMember(member)).any();
}

// Independent and camber-matched trusses pass unasked. For the others the user must agree, and any
// answer but Yes leaves the truss as it is and stops the automatic design.
bool MainCommands::makeIndependent() {
    const MatchingMode mode = workspace.records.input.Matching;
    if (mode == MatchingMode::independent || mode == MatchingMode::camber) return true;
    const TextDatabase& texts = services.texts;
    const std::string question = texts.caption(textIsMatched) + lineBreak + lineBreak +
                                 texts.caption(textNeedsIndependent) + lineBreak +
                                 texts.caption(textMakeIndependent);
    if (prompt(services, question, boxYesNo, texts.caption(titleAutoDesign)) != answerYes) return false;
    HeaderEdits(workspace).chooseMatching(0);
    return true;
}

void MainCommands::clickUnusedButton() {
    if (workspace.RequireGeneralDialog()) refuse(services, textUnusedButton);
}

void MainCommands::openHelp() {
    const TextDatabase& texts = services.texts;
    if (!openInstalledDocument(services, nameOfHelp))
        prompt(services, texts.caption(textHelpNotOpened), boxInformation, texts.caption(titleHelp));
}

void MainCommands::openLocalHelp() {
    const TextDatabase& texts = services.texts;
    const std::string question =
        texts.caption(textTwoHelps) + lineBreak + lineBreak + texts.caption(textWhichHelp);
    // Only No leads to the local copy. Every other answer opens the usual help.
    if (prompt(services, question, boxYesNo | boxInformation, texts.caption(titleHelp)) != answerNo)
        return openHelp();
    if (!openInstalledDocument(services, nameOfLocalHelp))
        prompt(services, texts.caption(textNoLocalHelp), boxCritical, texts.caption(titleHelp));
}

bool openInstalledDocument(Services& services, TextId name) {
    const std::string file = services.texts.caption(name);
    if (!bValidFileNameText(file)) return false;
    for (const Path& folder : {services.DataFolder(), services.ProgramFolder()}) {
        // With an error code, a folder that cannot be read counts as one without the file instead
        // of throwing.
        std::error_code unreadable;
        if (std::filesystem::is_regular_file(folder / file, unreadable))
            return services.host.openDocument(folder / file);
    }
    return false;
}

}  // namespace trelvapi
