// frmArdeno: its parts, and how it shows itself.
#include "frmArdeno.h"

#include <QApplication>
#include <QScrollArea>
#include <QSplitter>

#include "ProjectTree.h"
#include "member/editing/MemberKind.h"
#include "member/pages/BatchPage.h"
#include "member/pages/DesignPage.h"
#include "member/pages/HangerPage.h"
#include "member/pages/HolesPage.h"
#include "member/pages/LoadsPage.h"
#include "member/pages/MemberPage.h"
#include "member/pages/PageLayout.h"
#include "member/pages/PrintPage.h"
#include "member/pages/ProjectPage.h"
#include "member/pages/ResultsPage.h"
#include "member/pages/ServiceabilityPage.h"
#include "member/pages/SpansPage.h"
#include "member/services/BuildingCodes.h"
#include "member/workspace/Options.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

constexpr std::int32_t textAllowableStress = 1620;

struct TabEntry {
    Tab tab;
    const char* caption;
    int helpTopic;
};

// makePages() adds the tabs in the order of these rows, and currentTab() casts a tab's number
// straight to Tab, so the rows must stand in the order of the enumerators. Topic 0 means none:
// pageChanged() then keeps the topic of the page before.
constexpr TabEntry tabTable[] = {
    {Tab::project, "Pro&ject", 1010},
    {Tab::member, "&Member", 1055},
    {Tab::spans, "&Spans", 1013},
    {Tab::loads, "&Loads", 1059},
    {Tab::serviceability, "Ser&viceability", 1056},
    {Tab::holes, "&Holes", 1004},
    {Tab::design, "D&esign", 1009},
    {Tab::results, "&Results", 1012},
    {Tab::hangers, "Han&gers", 1057},
    {Tab::print, "&Print", 1058},
    {Tab::batch, "&Batch", 0},
};
constexpr int treeTopic = 1054, treeCharacters = 30;

constexpr int number(Tab tab) {
    return static_cast<int>(tab);
}

// A page scrolls when the window is too small for it.
QWidget* scrolling(QWidget* page) {
    auto* area = new QScrollArea;
    area->setFrameShape(QFrame::NoFrame);
    area->setFocusPolicy(Qt::NoFocus);
    area->setWidgetResizable(true);
    area->setWidget(page);
    return area;
}

}  // namespace

// Only handlers are wired here. The tree, tabs and pages stay null until DataSource() has opened a
// file, so a handler may use them when it runs but not while it is being connected.
frmArdeno::frmArdeno(Services& services, clsProperties& properties, platform::Printer& printer)
    : PageWindow(services, properties, printer), menus(*this, projectMenus()), dialogs(services, properties) {
    setObjectName("frmArdeno");
    connectFileMenu();
    connectOptions();
    connectHelp();
}

bool frmArdeno::DataSource(const platform::Path& file) {
    if (!workspace.open(file)) return false;
    makeParts();
    display();
    return true;
}

void frmArdeno::makeParts() {
    tree = new ProjectTree(*this, menus);
    tabs = new platform::PageTabs("tabRoot", number(Tab::project));
    auto* halves = new QSplitter;
    halves->setChildrenCollapsible(false);
    halves->addWidget(tree);
    halves->addWidget(makePages());
    // Extra width goes to the pages; the tree starts at thirty digit widths.
    halves->setStretchFactor(1, 1);
    halves->setSizes({treeCharacters * fontMetrics().horizontalAdvance('0'), 1});
    const int gap = halves->handleWidth();

    QVBoxLayout* body = column({halves});
    body->setContentsMargins(gap, 0, 0, gap);
    QVBoxLayout* whole = column({makeToolbar(), Piece(body, 1)});
    whole->setSpacing(gap);
    setLayout(whole);
}

// The map keeps plain pointers. scrolling() hands the page to a QScrollArea, which owns it from
// then on.
template <class NewPage>
NewPage* frmArdeno::addPage(Tab tab) {
    auto* page = new NewPage(*this);
    pages[tab] = page;
    return page;
}

QWidget* frmArdeno::makePages() {
    addPage<ProjectPage>(Tab::project);
    addPage<MemberPage>(Tab::member);
    addPage<SpansPage>(Tab::spans);
    addPage<LoadsPage>(Tab::loads);
    addPage<ServiceabilityPage>(Tab::serviceability);
    addPage<HolesPage>(Tab::holes);
    designPage = addPage<DesignPage>(Tab::design);
    designPage->onProductGuide([this] { showProductGuide(); });
    addPage<ResultsPage>(Tab::results);
    addPage<HangerPage>(Tab::hangers);
    printPage = addPage<PrintPage>(Tab::print);
    addPage<BatchPage>(Tab::batch);
    // at() throws for a row whose page was not added above, so a new tab needs both a row and an
    // addPage() call.
    for (const TabEntry& entry : tabTable) tabs->addPage(entry.caption, scrolling(pages.at(entry.tab)));
    // Connected after the loop, so that adding the tabs runs no pageChanged().
    tabs->onChanged([this] { pageChanged(); });

    previous = makeArrow(0, "PagePrevious", "Previous page", &platform::PageTabs::PreviousEnabledPage);
    next = makeArrow(1, "PageNext", "Next page", &platform::PageTabs::NextEnabledPage);
    QHBoxLayout* arrows = row({previous, stretch, next});
    arrows->setContentsMargins(arrows->spacing(), 0, arrows->spacing(), 0);

    auto* side = new QWidget;
    side->setLayout(column({Piece(tabs, 1), arrows}));
    side->layout()->setSpacing(0);
    return side;
}

QToolButton* frmArdeno::makeArrow(int number, const QString& picture, const QString& tip,
                                  int (platform::PageTabs::*to)() const) {
    auto* arrow = new QToolButton;
    arrow->setObjectName(QString("cmdTabNavigation(%1)").arg(number));
    arrow->setIcon(platform::picture(picture));
    // Three times as wide as high: a font height of 15 gives 15 * 4 / 3 = 20, so 60 by 20.
    arrow->setIconSize(QSize(3, 1) * (fontMetrics().height() * 4 / 3));
    arrow->setToolTip(tip);
    arrow->setAccessibleName(tip);
    // The entry may take the results away, and with them the page that came next.
    connect(arrow, &QToolButton::clicked, this, [this, to] {
        // The target is worked out after the entry is finished, from the tabs as they are enabled
        // by then. If the entry cannot be finished, the page stays.
        if (platform::finishEntries(*this)) tabs->open((tabs->*to)());
    });
    return arrow;
}

void frmArdeno::activate() {
    pageChanged();
    run([this] {
        // The qualified name is needed, since the method of the same name hides the free function.
        if (selvara::activate(workspace.member())) quit();
    });
}

// Clears the earlier decision first, so a refusal or a failed run leaves none behind. On consent
// it records the step count: if that was 12 and is still 12 in sessionEnds(), nothing more is
// kept; at 13, or with no decision at all, the unsaved work is.
bool frmArdeno::mayClose() {
    bool may = false;
    decidedAfter.reset();
    run([&] { may = workspace.mayClose(); });
    if (may) decidedAfter = stepsSoFar();
    return may;
}

void frmArdeno::sessionEnds() {
    // Comes before the comparison, so that what the open entry still changes can count.
    platform::finishEntries(*this);
    if (decidedAfter != stepsSoFar()) succeeds(workspace.services(), [this] { workspace.keepUnsaved(); });
}

void frmArdeno::open(Tab tab) {
    display();  // the command that asks for the page may just have enabled it
    tabs->open(number(tab));
}

void frmArdeno::pageChanged() {
    Page& page = *pages.at(currentTab());
    // The search finds a row as long as tabTable has one for the tab in front.
    if (const int topic = std::ranges::find(tabTable, currentTab(), &TabEntry::tab)->helpTopic)
        lastTopic = topic;
    // Delivers the layout requests that are still waiting, so the page is laid out before it is
    // refreshed and entered.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    run([&] {
        if (workspace.refresh()) page.entered();
    });
}

// The tree's topic goes first, then the page's own, then the last one that a tab supplied. After
// Spans, the Batch tab therefore still leads to 1013.
int frmArdeno::helpTopic() const {
    if (tree->isAncestorOf(focusWidget())) return treeTopic;
    const int own = pages.at(currentTab())->helpTopic();
    return own ? own : lastTopic;
}

void frmArdeno::display() {
    if (pages.empty()) return;  // the file is being opened
    const StringTable& texts = workspace.services().texts;
    std::string method = designMethodName(texts, CurrentDesignMethod(workspace.member()));
    if (method.empty()) method = texts[textAllowableStress] + " 2009";  // which sheets leave out
    setWindowTitle(platform::qtText(workspace.DataSource().filename().string()) + " - " +
                   Application::ProductName + platform::qtText(" " + method));
    // Goes before the pages are displayed, because it may clear workspace.displayLoadCases.
    displayMenus();
    tree->display(currentTab() == Tab::batch);
    for (const auto& [tab, page] : pages) page->display();
    displayTabs();
}

// Enables the tabs from the kind of member and from whether it has results; a batch opens the
// Results tab without them. The toolbar follows the tabs, so they must be set first.
void frmArdeno::displayTabs() {
    const KindInputs inputs = inputsOf(workspace.member());
    const bool designed = workspace.results().has_value();
    tabs->enable(number(Tab::holes), inputs.Holes);
    tabs->enable(number(Tab::results), designed || workspace.batch);
    tabs->enable(number(Tab::hangers), designed && inputs.Hangers);
    tabs->enable(number(Tab::print), designed);
    for (const auto& [tab, tool] : pageTools) tool->setEnabled(tabs->isTabEnabled(number(tab)));
    // The page in front may just have been disabled. Design is a place to fall back on, since
    // nothing here disables it.
    if (!tabs->isTabEnabled(tabs->current())) {
        // When another type was chosen, the keys stay in the tree.
        QWidget* const node = tree->isAncestorOf(focusWidget()) ? focusWidget() : nullptr;
        tabs->open(number(Tab::design));
        if (node) node->setFocus();
    }

    // A neighbour equal to the current page means that no enabled page lies that way. This must
    // follow the possible jump to Design, which changes the current page.
    previous->setEnabled(tabs->PreviousEnabledPage() != tabs->current());
    next->setEnabled(tabs->NextEnabledPage() != tabs->current());
}

}  // namespace selvara
