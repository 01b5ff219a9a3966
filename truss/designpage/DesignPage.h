// The Design page: what a design is started with, the pictures and outputs of its result, and its four tabs.
#pragma once
#include "DesignCommand.h"
#include "EditedShopNotes.h"
#include "RunPicture.h"
#include "truss/reports/ProfileDrawerModule.h"

namespace trelvapi {

class ReportedGroups;

// What the page needs of its window.
class DesignWindow : public RunWindow {
public:
    virtual void chooseGroups(LoadGroupChoice& choice) = 0;
    virtual bool chooseReport(ReportedGroups& groups) = 0;  // False for Cancel

protected:
    ~DesignWindow() = default;
};

enum class DesignTab { monitor, results, messages, shopNotes };

class DesignPage : public PageRules {
public:
    DesignPage(TrussWorkspace& workspace, DesignWindow& window);

    DesignTab tab() const { return front; }
    void openTab(DesignTab tab);  // not while shop notes wait to be submitted

    // ---- The monitor

    void design();

    std::string templateCount() const;  // while a run goes, the one that it tries
    bool takesTemplateCount() const;
    void enterTemplateCount(platform::Text typed) { typedCount = typed; }

    std::vector<std::string> paintedEnds() const;  // by their codes
    void StorePaintedEnd(int code);
    void tickUniformLayout(bool ticked);

    const quenmar::cListBox& displayTypes() const { return cboDisplayTypes; }
    void chooseDisplayType(int place);

    // ---- The results

    void chooseOutputType(int place);
    void presetFontSize(double windowWidth);  // twips; only until one has been chosen
    int chosenFontSize() const { return fontPlace.value_or(smallFont); }  // among OutputView::fontSizes
    void chooseFontSize(int place);
    int resultsFontSize() const;  // points

    void showProfile(const ProfileCaller& caller);
    void userInformationClosed(bool stored);

    // ---- The shop notes

    EditedShopNotes notes{workspace};
    bool hasHeaderLoads() const;  // so that there are two macros to choose from

    void activate() override;
    void deactivate() override;
    bool mayLeave() override { return !hasPendingEdit(); }
    bool hasPendingEdit() const override { return notes.isChanged(); }
    bool draw(platform::Canvas& picture) override;

private:
    static constexpr int smallFont = 1, largeFont = 2;

    bool offersRelaxedDrill() const;
    void showResultsTab();
    void showOutput();
    void ShowResultsReport();
    void showFile(const platform::Path& file);
    void showHint(platform::Text hint);

    DesignWindow& window;
    DesignCommand command{workspace};
    TrussInput& input = records.input;
    quenmar::cfrmDesign& form = engine.forms.gfrmDesign;

    DesignTab front = DesignTab::monitor;
    std::string typedCount;
    quenmar::cListBox cboDisplayTypes;
    std::optional<int> fontPlace;
    bool showsHint = false;
};

}  // namespace trelvapi
