// What the main window of the truss program works on: the truss in hand, its design, its locks and the page
// in front. Every change of the truss comes through here, and is stored at once.
#pragma once
#include <map>
#include <set>

#include "LoadRelocation.h"
#include "platform/Canvas.h"
#include "truss/design/DesignContext.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// Buttons of tbrDialog
enum class PageButton { general = 1, loads, design, bridging, panels, materials };
enum class Lock { panels = 10, bridging, materials };
constexpr int autoButton = 9;

constexpr int whatIfButton = 16;  // of tbrMenu

enum class DesignState { idle, running, stopping };

class PageRules;

// While one exists the main window counts as open: messages are shown and answered, and not filed.
class TrussWorkspace {
public:
    explicit TrussWorkspace(Engine& engine);  // reads no truss yet
    TrussWorkspace(const TrussWorkspace&) = delete;

    Engine& engine;
    Services& services = engine.services;
    JobRecords& records = engine.records;
    quenmar::Forms& forms = engine.forms;

    // ---- The truss

    // Reads another truss of the delivery. When it cannot be read, or the present one cannot be left, that
    // one stays.
    void chooseTruss(platform::Text mark);
    // Reads the truss that the job identity names anew: on opening, and after a window that may have changed
    // the job.
    void readTruss();
    // Stores what was changed, before another truss is read or the window closes. Answers False, and tells
    // the user, when a change would be lost.
    bool leaveTruss();

    bool isConfigured(End end) const;  // its support has been chosen

    // ---- Changes

    // Call this after a change of anything that a design starts from. The design goes, loads follow the ends
    // of their chords, and the truss is stored as not designed. The panels lock stays.
    void inputChanged();
    // Call this after a change of the panels, which are no part of the stored input: the design goes, and
    // nothing is stored.
    void forgetDesign();
    // Call this after a change of materials or bridging: the results go; the model and the locks stay.
    void dropResults();
    // Forgets the model and its two locks alone.
    void ResetDesignState();

    // Takes the ends and slopes of the records from the forms.
    void RefreshGeneralInputs();
    void tellOfMovedLoads();

    // ---- The design

    DesignRun run;  // the last one; a new one while there is none
    DesignContext context(DesignView& view);
    bool hasLayout() const;   // the run has a valid model
    bool isDesigned() const;  // and it carries its loads
    // Whether there is a valid layout. Without one the user is told, in a message that the name of the page
    // that needs it leads.
    bool RequireTrussLayout(platform::Text pageName);

    DesignState designState = DesignState::idle;  // of the Design command
    bool isDesigning() const { return designState != DesignState::idle; }
    void stopDesign() {
        if (isDesigning()) designState = DesignState::stopping;
    }

    bool AutoRedesignArmed = false;  // the Design page is to design at once, as the truss was designed before

    bool isLocked(Lock lock) const;
    void SetLockButton(Lock lock, bool locked);  // that of the panels releases the other two
    void lockWithPanels(Lock lock);              // one of those two, which hold only under it

    // ---- The pages

    PageButton page() const { return current; }
    // Answers False when the page in front cannot be left or this one cannot be shown; either has said why.
    bool openPage(PageButton page);
    bool RequireGeneralDialog();  // says so when another page is in front
    bool ShopNoteEditPending() const;
    bool pageListsErrors() const;

    void drawPicture(platform::Canvas& picture);  // that of the page in front

private:
    friend PageRules;

    void read(const JobIdentity& identity);
    void showTruss();
    void store();
    PageRules* rulesOf(PageButton page) const;

    const MessageRoutine::Shown shown{services.messages, services.host, MessageRoutine::Shown::notFiled};
    const FlagGuard<&RunFlags::MainWindowOpen, true> open{services.flags};
    const FlagGuard<&RunFlags::AutomationInputFlag, false> ownInput{services.flags};

    bool isRead = false;   // the records are those of the truss that the job identity names
    bool isStored = true;  // no change is missing in the job file
    ChordEnds loadedEnds;  // those to which the stored loads fit
    std::set<int> movedGroups;
    PageButton current = PageButton::general;
    std::map<PageButton, PageRules*> pages;
};

// The rules of one page. It belongs to the workspace for as long as it lives.
class PageRules {
public:
    PageRules(const PageRules&) = delete;

    // A page that may not be opened or left says why not.
    virtual bool mayOpen() { return true; }
    virtual bool mayLeave() { return true; }

    virtual void activate() {}  // the page is in front by then
    virtual void deactivate() {}
    virtual void trussRead() {}  // the time to forget what belonged to the one before

    // Draws into the cleared picture of the main window, and changes nothing. After False the window shows
    // the supports.
    virtual bool draw(platform::Canvas&) { return false; }
    virtual bool hasPendingEdit() const { return false; }  // which keeps the main window from closing
    virtual bool listsErrors() const { return false; }     // which keep the page toolbar disabled

protected:
    PageRules(TrussWorkspace& workspace, PageButton page);
    virtual ~PageRules();

    TrussWorkspace& workspace;
    Engine& engine = workspace.engine;
    Services& services = engine.services;
    JobRecords& records = engine.records;

private:
    const PageButton button;
};

}  // namespace trelvapi
