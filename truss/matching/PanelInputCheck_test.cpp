/*
 * Spoils Truss R's layout in one way at a time, sends it through the Panels dialog and compares
 * the reported text word for word. A last test builds a layout to see which panel group stays the
 * main one.
 */
#include "PanelInputCheck.h"

#include "FixedLayoutTest.h"
#include "truss/layout/PanelGroups.h"

namespace trelvapi {
namespace {

struct PanelDialog : testing::Test, FixedTruss {
    PanelDialog() : FixedTruss(Fixture::trussR) {}

    // Expects this complaint about Truss R's layout after a change. Without a complaint it is taken.
    void expect(const std::string& complaint, const std::function<void()>& change) {
        // Input and dialog start afresh in each call, so the changes do not add up.
        input = records.input;
        LoadPanelInputs(units, layoutOfTrussR(), form);
        change();
        const std::optional<FixedPanelLayout> layout = ApplyPanelInputs(units, form, {input, {}, 1.2});
        // The question about main panels is asked only of a layout that was accepted; its message
        // lands among the same messages as those of the checks.
        EXPECT_EQ(layout && !PanelGroupsIncomplete(services, *layout), complaint.empty()) << complaint;
        EXPECT_EQ(takeMessages(), complaint.empty() ? "" : complaint + "\n");
    }

    quenmar::cfrmPanels& form = forms.gfrmPanels;
    TrussInput input;
};

TEST_F(PanelDialog, NamesWhatIsWrongWithALayout) {
    const auto line = [&](int number, int id) { return "\r\n" + std::to_string(number) + ". " + text(id); };
    const auto problemWith = [](const std::string& what) {
        return "Problem with " + what + " on Panels input dialog.";
    };
    const auto typing = [](quenmar::cListBox& box, const char* text) {
        return [&box, text] { box.Text(text); };
    };
    const auto typingIn = [](quenmar::cGrid& grid, int row, const char* text) {
        return [&grid, row, text] { grid.SetText(1, row, text); };
    };
    const auto unmarking = [](quenmar::cGrid& grid) { return [&grid] { grid.Item(1, mainRow).Value = 0; }; };
    quenmar::cGrid &top = form.grdTopPanels, &bottom = form.grdBtmPanels;

    expect(problemWith("bearing pin number"), typing(form.txtRightBrgPin2, "x"));
    expect(problemWith("top panels"), typingIn(top, quantityRow, "x"));
    expect(problemWith("bottom panels"), typingIn(bottom, quantityRow, "1e12"));
    expect(line(1, 550), typingIn(bottom, lengthRow, "long"));
    // The top chord has 12 panels and thus 13 panel points.
    expect(line(1, 551), typing(form.txtRightBrgPin1, "14"));
    expect(line(1, 552), typing(form.txtLeftBrgPin1, ""));
    expect(line(1, 553), typing(form.txtRightBrgPin1, "2"));
    // The double pins take one panel out of the top count, which leaves 11 against 11. The
    // cantilever keeps the check against the bearings from complaining about that as well.
    expect(line(1, 552) + line(2, 554), [&] {
        input.LeftEnd.DoublePinFlag = true;
        input.LeftEnd.EndConfiguration = SupportGroup::cantilever;
    });
    expect(line(1, 556) + " top 12, bottom 13", typingIn(bottom, quantityRow, "13"));
    expect(line(1, 556) + " top 12, bottom 11", [&] { form.cmdNumberWeb.Value = 2; });
    // Equal counts suit the webs, but two top bearings ask for one top panel more.
    expect(line(1, 610), typingIn(bottom, quantityRow, "12"));
    // The ridge panel is left out of the count, so 12 top panels count as 11 against 11.
    expect(line(1, 610), [&] { input.Profile = TrussProfile::scissors; });
    expect(text(559) + " 1.45\".", typing(form.txtTopLeftCutoff, "1.4"));
    expect("", typing(form.txtTopLeftCutoff, "1.45"));
    const auto overVerticalWeb = [&](const char* distance) {  // the support leaves 1.2
        return [&, distance] {
            input.LeftEnd.VerticalWeb = true;
            form.txtTopLeftCutoff.Text(distance);
        };
    };
    expect("", overVerticalWeb("1.2"));
    // Even with the rounding allowance, 1.19 + 0.001 stays below 1.2.
    expect(text(559) + " 1.45\".", overVerticalWeb("1.19"));
    expect(text(41018), unmarking(top));
    expect(text(41019), unmarking(bottom));
}

TEST_F(PanelDialog, TheGroupThatTheUserMarksStaysTheMainOne) {
    FixedPanelLayout layout = layoutOfTrussR();
    // The marked group has fewer and shorter panels than the other, so neither number nor length
    // can make it the main one.
    layout.Groups[Chord::top] = {{4, 23, true}, {8, 24.5}};
    ASSERT_TRUE(build(layout, LayoutSource::dialog));
    BuildPanelGroups(context().layout());
    EXPECT_NEAR(mainLength(run.layout.groups.Plain[Chord::top]), 23, 1e-9);
}

}  // namespace
}  // namespace trelvapi
