/*
 * Builds menus from flat tables in which a level number gives the nesting, and ties commands to
 * the entries by name. The project's table is checked during compilation, for building codes
 * without an entry and for names used twice. The constructor goes through a table once and puts
 * each action into the latest menu one level up, or into the list for the menu bar. Commands are
 * attached afterwards, to run at once or when the click is over.
 */
#include "Menus.h"

#include <string_view>
#include <vector>

#include "member/services/BuildingCodes.h"
#include "platform/qt/QtHost.h"

namespace selvara {
namespace {

using enum MenuEntry::State;

// Level 2 puts the entry below "Default Building Code". The caption is the code's own name, so the
// two cannot differ.
constexpr MenuEntry defaultCode(const char* name, std::int32_t designMethod) {
    return {2, name, buildingCode(designMethod).Name, checkable, "", designMethod};
}

// clang-format off
constexpr MenuEntry frameTable[] = {
    {0, "mnuFile",              "&File"},
    {1,   "mnuFileNew",         "&New...",        normal, "Ctrl+N"},
    {1,   "mnuFileOpen",        "&Open...",       normal, "Ctrl+O"},
    {1,   "mnuFileLine",        "-"},
    {1,   "mnuFileExit",        "E&xit"},
    {0, "mnuTools",             "&Tools",         hidden},
    {1,   "mnuToolsCompact",    "&Compact File"},
    {0, "mnuHelp",              "&Help"},
    {1,   "mnuHelpAbout",       "&About Selvara"},
};

// Order and level alone decide where an entry goes; the indentation is for the reader. An entry
// belongs to the nearest one above it with a lower level, so a moved line may end up in another
// menu. Lines need a name of their own too.
constexpr MenuEntry projectTable[] = {
    {0, "mnuFile",                        "&File"},
    {1,   "mnuFileNew",                   "&New...",                   normal, "Ctrl+N"},
    {1,   "mnuFileOpen",                  "&Open...",                  normal, "Ctrl+O"},
    {1,   "mnuFileClose",                 "&Close"},
    {1,   "mnuFill",                      "-"},
    {1,   "mnuProject",                   "Project"},
    {2,     "mnuRenameProject",           "&Rename"},
    {2,     "mnuAddJobNo",                "&Add Folder"},
    {1,   "mnuJobNo",                     "&Folder"},
    {2,     "mnuRenameJobNo",             "&Rename"},
    {2,     "mnuDeleteJobNo",             "&Delete"},
    {2,     "mnuAddMark",                 "&Add Type"},
    {1,   "mnuMark",                      "&Type"},
    {2,     "mnuRenameMark",              "&Rename"},
    {2,     "mnuCopyMark",                "&Copy"},
    {2,     "mnuDeleteMark",              "&Delete"},
    {1,   "mnuFileLine1",                 "-"},
    {1,   "mnuFileSave",                  "&Save",                     normal, "Ctrl+S"},
    {1,   "mnuFileSaveAs",                "Save &As..."},
    {1,   "mnuFileLine2",                 "-"},
    {1,   "mnuFilePageSetup",             "Page Set&up",               hidden},
    {1,   "mnuFilePrintPreview",          "Print Pre&view",            hidden | disabled},
    {1,   "mnuFilePrint",                 "&Print...",                 normal, "Ctrl+P"},
    {1,   "mnuFilePrintCoverSheet",       "Print Cover Sheet",         hidden},
    {1,   "mnuFileLine3",                 "-"},
    {1,   "mnuFileExit",                  "E&xit"},
    {0, "mnuOptions",                     "Options"},
    {1,   "mnuOptionsCodes",              "Default Building Code"},
    defaultCode("mnuOptionsCodesUSA", IBC2009),
    defaultCode("mnuOptionsCodesUSA2012", IBC2012),
    defaultCode("mnuOptionsCodesUSA2015", IBC2015),
    defaultCode("mnuOptionsCodesUSA2018", IBC2018),
    defaultCode("mnuOptionsCodesUSA2021", IBC2021),
    defaultCode("mnuOptionsCodesUSA2024", IBC2024),
    defaultCode("mnuOptionsCodesNBC", NBC2010),
    defaultCode("mnuOptionsCodesNBC2015", NBC2015),
    {2,     "mnuOptionsCodesCanada",      "Canada",                    hidden},
    {3,       "mnuOptionsCodesCanadaASD", "Allowable Stress Design",   hidden,    "", NBCAllowableStress},
    {3,       "mnuOptionsCodesCanadaLSD", "CSA 086.1-94 (LSD)",        hidden,    "", NBC2010},
    {1,   "mnuOptionsInteractiveGraphs",  "Interactive Diagrams",      hidden | disabled | checkable},
    {1,   "mnuOptionsShowGraphs",         "Display &Load Cases",       checkable},
    {1,   "mnuOptionTLGraphs",            "Show Total Load Graph",     hidden},
    {1,   "mnuOptionsSaveToPDF",          "Autosave to PDF",           checkable},
    {0, "mnuSetup",                       "Setup",                     hidden},
    {1,   "mnuSetupEditProductList",      "&Edit Product List",        hidden},
    {1,   "mnuSetupRebuildProductList",   "&Restore Default Products"},
    {0, "mnuHelp",                        "Help"},
    {1,   "mnuHelpContents",              "Selvara &Help"},
    {1,   "mnuHelpAbout",                 "&About Selvara"},
};
// clang-format on

constexpr bool hasEntry(const BuildingCode& code) {
    // More than one entry is allowed, as NBC2010 has two. A code with year 0 needs none.
    return code.Year == 0 ||
           std::ranges::count(projectTable, code.DesignMethod, &MenuEntry::designMethod) > 0;
}
static_assert(std::ranges::all_of(buildingCodes, hasEntry), "A building code has no entry in the menu.");

// Commands find their entry by it.
constexpr bool hasOwnName(const MenuEntry& entry) {
    // The string_view makes this a comparison of characters; two plain pointers would be compared
    // by address.
    return std::ranges::count(projectTable, std::string_view(entry.name), &MenuEntry::name) == 1;
}
static_assert(std::ranges::all_of(projectTable, hasOwnName), "Two entries of the menu have the same name.");

}  // namespace

std::span<const MenuEntry> frameMenus() {
    return frameTable;
}

std::span<const MenuEntry> projectMenus() {
    return projectTable;
}

Menus::Menus(QWidget& owner, std::span<const MenuEntry> entries) {
    std::vector<QMenu*> above;  // by level
    for (const MenuEntry& entry : entries) {
        // Drops the menus that have ended. At "mnuJobNo", level 1, the list [File, Project] is cut
        // to [File], and then grows to [File, Folder]. A level may be only one deeper than the
        // entry before it: a skipped one would leave a null menu here.
        above.resize(entry.level);
        // The last entry is ruled out first, so that the look ahead stays within the table.
        const bool isMenu = &entry != &entries.back() && (&entry + 1)->level > entry.level;
        // The new menu lands at the index of its own level, where the deeper entries that follow
        // look for it. Its action is what goes into the menu above.
        QAction* action = isMenu ? above.emplace_back(new QMenu(&owner))->menuAction() : new QAction(&owner);
        action->setObjectName(entry.name);
        const bool isLine = entry.caption == QLatin1String("-");
        action->setSeparator(isLine);
        if (!isLine) action->setText(entry.caption);
        action->setShortcut(QKeySequence(entry.shortcut));
        action->setCheckable(entry.state & checkable);
        action->setEnabled(!(entry.state & disabled));
        action->setVisible(!(entry.state & hidden));
        actions.insert(entry.name, action);
        if (entry.level == 0) {
            top.append(action);
        } else {
            above[entry.level - 1]->addAction(action);
        }
    }
}

// The name must be in the table, since the lookup dereferences what it finds. The connection lasts
// as long as the action, and so must whatever the command refers to.
void Menus::on(const QString& name, std::function<void()> command) const {
    QObject::connect(&(*this)[name], &QAction::triggered, std::move(command));
}

// The survivor is the receiver of the queued call: if it is destroyed before the call's turn
// comes, the command does not run. It must therefore not be something that the command itself may
// do away with.
void Menus::later(const QString& name, QObject& survivor, std::function<void()> command) const {
    const auto begin = [command = std::move(command)] {
        // Asked when the call's turn comes, not at the click. A command that is refused here is
        // dropped and not tried again.
        if (platform::isIdle()) command();
    };
    QObject::connect(&(*this)[name], &QAction::triggered, &survivor, begin, Qt::QueuedConnection);
}

}  // namespace selvara
