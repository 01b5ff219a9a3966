/*
 * Runs whole analyses of a beam with two spans and checks which load conditions get a window,
 * under which captions, and what forces the first one shows. TestWindows takes the place of real
 * windows: a Window enters its caption in a shared map when it is made, fills in the words when
 * its picture is finished, and removes the entry when it is destroyed. The map therefore mirrors
 * what is open at the moment. That is why the analysis lives in an inner scope, after which the
 * map has to be empty.
 */
#include <gtest/gtest.h>

#include <map>

#include "TestLoads.h"
#include "clsAnalysis.h"
#include "platform/Files.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

// The texts that each open window shows, by its caption.
class TestWindows : public PreviewWindows {
public:
    // Sorted by caption, so the test sees All, Even and Odd in this order, whatever the order of
    // opening. The windows keep references to the map, so it has to outlive them.
    std::map<std::string, std::string> shown;

    std::unique_ptr<PreviewWindow> open(platform::Text caption, State) override {
        return std::make_unique<Window>(shown, std::string(caption));
    }

private:
    struct Window : PreviewWindow {
        struct Picture : platform::RecordingCanvas {
            explicit Picture(std::string& text) : text(text) {}
            // The words are copied only here, so a picture that is never finished leaves an empty
            // text behind.
            void finish() override { text = words(); }
            std::string& text;
        };
        // Looking the caption up creates its entry. The reference that the picture keeps stays
        // valid while other entries come and go, as std::map guarantees.
        Window(std::map<std::string, std::string>& shown, const std::string& caption)
            : shown(shown), caption(caption), canvas(shown[caption]) {}
        ~Window() override { shown.erase(caption); }
        platform::Canvas& picture() override { return canvas; }

        std::map<std::string, std::string>& shown;
        std::string caption;
        Picture canvas;
    };
};

// Two spans of 12 ft at a spacing of 2 ft, with 10 live and 5 dead pounds per inch and foot of spacing.
TEST(AnalysisTrace, ShowsTheLoadConditionsAsEntered) {
    const StringTable texts(platform::installedData() / "Vostrel/Selvara/texts.txt");
    struct Case {
        std::int32_t designMethod;
        const char* elements;
        std::array<double, loadTypeCount> factors;
        std::vector<std::string> captions;
        const char* forces;  // under the first: 3/8 and 5/8 wL, 9/128 and 1/8 wL2
        CombinationKind kind = CombinationKind::ofCode;
    };
    // Live and dead load make (10 + 5) * 12 * 2 = 360 pounds per foot, or 4320 on a span. 3/8 of
    // that is 1620 and 5/8 is 2700; the moments are 9/128 and 1/8 of 360 * 144, or 3645 and 6480.
    constexpr char forcesOfAll[] = "SHEAR\n-2700#\n2700#\n1620#\n-1620#\nMOMENT\n3645'#\n-6480'#\n3645'#\n";
    const Case cases[] = {
        {IBC2021,
         "1.0D+1.0L",
         {1, 1},
         {"Test 1.0D+1.0L 100% All Spans: Selvara Graph", "Test 1.0D+1.0L 100% Even Members: Selvara Graph",
          "Test 1.0D+1.0L 100% Odd Members: Selvara Graph"},
         forcesOfAll},
        {NBC2015,
         "1.25D+1.5L",
         {1.25, 1.5},
         {"Test 1.25D+1.5L 100% All Spans (Unfactored): Selvara Graph",
          "Test 1.25D+1.5L 100% Even Members (Unfactored): Selvara Graph",
          "Test 1.25D+1.5L 100% Odd Members (Unfactored): Selvara Graph"},
         forcesOfAll},
        {IBC2021,
         "1.0D",
         {1},
         {"Test 1.0D 90% All Spans: Selvara Graph"},
         "SHEAR\n-900#\n900#\n540#\n-540#\nMOMENT\n1215'#\n-2160'#\n1215'#\n"},
        {IBC2021, "Safe", {1, 1}, {}, "", CombinationKind::concentratedLoad},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.elements);
        TestWindows windows;
        {
            clsAnalysis analysis(texts);
            for (int span = 0; span < 2; ++span) analysis.AppendMember(144, spanMember);
            // The analysis is given loads that already contain their factors: under 1.25D+1.5L
            // these are 15 and 6.25. The trace has to divide them out again to show the same
            // forces as for 1.0D+1.0L.
            AnalysisLoad load = uniformLoad(10 * c.factors[Floor], 5 * c.factors[Dead], 0, 288);
            load.UseOC = true;
            analysis.AppendLoad(load);
            LoadCombinationValues combination;
            combination.Description = "Test";
            combination.Kind = c.kind;
            combination.ElementName = c.elements;
            combination.LoadDurationID = Floor;
            // The source of the 90% in the caption for dead load alone.
            combination.LoadDurationDL = 0.9f;
            combination.Factors = c.factors;
            analysis.LoadCombination(combination);
            analysis.DesignMethod(c.designMethod);
            AnalysisRun run;
            run.OC = 2;
            analysis.DoAnalysis(run);
            analysis.DrawAnalysisTrace(windows, run);

            std::vector<std::string> captions;
            for (const auto& [caption, shown] : windows.shown) captions.push_back(caption);
            EXPECT_EQ(captions, c.captions);
            // The check load opens no window, so there is no first caption to look at.
            if (!captions.empty()) {
                EXPECT_TRUE(windows.shown[captions[0]].ends_with(c.forces)) << windows.shown[captions[0]];
            }
        }
        EXPECT_TRUE(windows.shown.empty());  // they close with the analysis
    }
}

}  // namespace
}  // namespace selvara
