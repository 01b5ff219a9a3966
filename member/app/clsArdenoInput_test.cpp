/*
 * Feeds grids and controls to the document as the window does and checks what the selected member
 * and the file hold afterwards. Loads are compared in memory as one text, holes through a query
 * after a save, because their ids change when the member is first stored. The calls within a test
 * build on each other: later grids carry ids that earlier calls or saves have given out, so their
 * order matters.
 */
#include "DocumentTest.h"
#include "platform/Numbers.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class DocumentInput : public DocumentTest {
protected:
    DocumentInput() { document.MarkID(1); }

    // Gives a line for each load, in the order in which they are held, so that one comparison
    // covers values, flags, order and number.
    std::string loads() {
        std::string all;
        for (const LoadRow& load : input().Loading.rows()) {
            for (const float value : {load.StartingLL, load.EndingLL, load.StartingDL, load.EndingDL,
                                      load.StartLocation, load.EndLocation})
                all += platform::plain(value) + " ";
            all += load.TypeCode + (load.UseOC ? " per spacing" : "") +
                   (load.AddOrReplace ? " replace" : "") + "\n";
        }
        return all;
    }
};

TEST_F(DocumentInput, TakesTheGridsOfLoads) {
    // The units differ in case only, and both rows must come out as per spacing. The single live
    // load 40 must appear as start and end.
    document.UpdateLoads(
        {{1, 40, 10, 0, 12, "psf", Floor, 1, 0, 1, ""}, {2, 50, 5, 0, 8, "PSF", Snow, 0, 0, 1, ""}}, "U");
    document.UpdateLoads({{1, 1, 2, 3, 4, 5, 6, "plf", Floor, 0, 0, 1, ""}}, "T");
    document.UpdateLoads({{1, 500, 100, 6.5, "plf", Wind, 1, 0, 1, ""}}, "P");
    EXPECT_EQ(loads(),
              "40 40 10 10 0 12 U per spacing replace\n"
              "50 50 5 5 0 8 U per spacing\n"
              "1 2 3 4 5 6 T\n"
              "500 500 100 100 6.5 6.5 P per spacing\n");

    const std::int32_t second = input().Loading.row(2).LoadID;
    // This row carries the id of the second load, so that load is changed in place, while the
    // first one, which the grid no longer lists, goes.
    document.UpdateLoads({{1, 55, 5, 0, 8, "plf", Snow, 0, second, 1, ""}}, "U");
    document.UpdateLoads({}, "P");
    // No grid has the type "u", so this must not act like the empty "P" grid above.
    document.UpdateLoads({}, "u");
    const std::string changed =
        "55 55 5 5 0 8 U\n"
        "1 2 3 4 5 6 T\n";
    EXPECT_EQ(loads(), changed);

    // The first row is valid and the second is not. Neither may be taken, so the loads must equal
    // the former ones.
    const GridRows wrong = {{1, 60, 5, 0, 8, "plf", Snow, 0, 0, 1, ""},
                            {1, "?", 5, 0, 8, "plf", Snow, 0, 0, 1, ""}};
    EXPECT_EQ(platform::errorOf([&] { document.UpdateLoads(wrong, "U"); }), platform::errTypeMismatch);
    EXPECT_EQ(loads(), changed);
}

// The window writes its grids back before each save, with the ids that they were filled with.
TEST_F(DocumentInput, TakesTheGridOfHolesBeforeAndAfterTheFirstSave) {
    const std::int32_t id = addMember("New");
    const std::string holes = "SELECT Shape, Height, Width FROM HoleInfo";
    // The 7 is a leftover width: the file must show 4 by 4 for the round hole.
    GridRows grid = {{1, "Round", 4, 7, 3, 0, id, "Drain"}};
    document.UpdateHoles(grid);
    document.save();
    EXPECT_EQ(rows(holes), "Round,4,4 ");
    // The hole now has its stored id, but the cell for the member still holds the id from before
    // the save. The grid must be accepted, and without a difference it must not count as a change.
    grid[0][5] = input().Holes.HoleID(1);
    document.UpdateHoles(grid);
    EXPECT_FALSE(document.HasChanged());
    grid.push_back({2, "Rectangular", 4, 7, 8, 0, id, "Duct"});
    document.UpdateHoles(grid);
    // SpanID 1 is not the selected member, so this grid is dropped and both holes stay.
    document.UpdateHoles({{1, "Round", 6, 6, 3, 0, 1, "of another member"}});
    document.save();
    EXPECT_EQ(rows(holes), "Round,4,4 Rectangular,4,7 ");
    document.UpdateHoles({});
    document.save();
    EXPECT_EQ(rows(holes), "");
}

TEST_F(DocumentInput, TakesTheControls) {
    document.SaveMemberUse(roofBeam);
    EXPECT_EQ(input().MemType + input().AppMemUse, "BeamRoof Beam");
    EXPECT_TRUE(input().Glued);
    document.SaveMemberUse(floorJoist);
    // 7 lies outside the table, so the floor joist must remain.
    document.SaveMemberUse(7);
    EXPECT_EQ(input().MemType + input().AppMemUse, "JoistFloor Joist");
    EXPECT_FALSE(input().Glued);

    MemberValues use;
    use.AppLiveLoad = 30;
    // 10 is the edge case: it is not above the limit, so it is multiplied.
    for (const auto& [duration, percent] : {std::pair(1.15f, 115), {115.0f, 115}, {10.0f, 1000}}) {
        document.SaveAppClass(use, duration);
        EXPECT_EQ(input().AppLoadDur, percent);
    }
    EXPECT_EQ(input().AppLiveLoad, 30);

    ProjectHeader header;
    header.JobNo = "7";
    header.Project = header.Designer = "B";
    // The header has no matching ProjID yet, so the job number is taken but "B" is not taken as
    // the name, nor as the designer, since not all fields are asked for.
    document.SaveProject(header, false);
    const ProjectHeader& project = *document.InputData().InputProject();
    EXPECT_EQ(project.JobNo + project.Project + project.Designer, "7New Folder");
    header.ProjID = 1;
    document.SaveProject(header, true);
    EXPECT_EQ(project.Project + project.Designer, "BB");
}

}  // namespace
}  // namespace selvara
