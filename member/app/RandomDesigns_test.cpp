// A design depends on the member alone: whatever was edited and designed before, it is that of a fresh file.
#include <random>

#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

// The sheets of all products that were found, or why there is none.
std::string outcome(clsArdeno& document, Overhangs overhangs) {
    std::string sheets;
    const std::string refusal = platform::errorTextOf([&] {
        document.design(nullptr, overhangs);
        for (int i = 0; i < document.OutputData().Design().ProductCount(); ++i) {
            document.chooseProduct(i);
            platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
            document.OutputData().PrintCalc(paper, {0, 1 / 15.0f, 5});
            sheets += paper.words() + document.OutputData().Design().PerformanceNote();
        }
    });
    return sheets + refusal;
}

class RandomDesigns : public DocumentTest {
protected:
    template <class T>
    T any(std::initializer_list<T> choices) {
        return choices.begin()[random() % choices.size()];
    }

    void chooseProduct(clsInput& member) {
        struct Product {
            const char *series, *item;
            float width, depth;
        };
        const auto product = any<Product>({
            // clang-format off
            {"Vek-I",  "210",     0,     11.875f},
            {"Vek-I",  "240",     0,     14     },
            {"Vek-I",  "",        0,     0      },
            {"Vek-I",  "300",     0,     13     },
            {"ZQ..",   "Kestrum", 1.75f, 0      },
            {"SS..",   "No.2",    0,     9.25f  },
            {"Vek-QW", "N",       0,     20     }
            // clang-format on
        });
        member.Series = product.series;
        member.Product = product.item;
        member.Width = product.width;
        member.Depth = product.depth;
        member.Multiple = any<std::int16_t>({0, 1, 1, 2});
    }

    void chooseUse(clsInput& member) {
        const auto [use, occupancy] = any<std::pair<const char*, int>>({{"Glued Floor Joist", 19},
                                                                        {"Floor Joist", 23},
                                                                        {"Floor Beam", 19},
                                                                        {"Roof Joist", 22},
                                                                        {"Snow Roof Joist", 28},
                                                                        {"Snow Roof Beam", 31}});
        member.AppClassID = occupancy + (document.InputData().LimitStatesMethod() ? 100 : 0);
        const ApplicationClass loads = *system.AppClassInfo(member.AppClassID);
        member.AppMemUse = use;
        member.AppLiveLoad = loads.LiveLoad;
        member.AppPartitionLoad = loads.PartitionLoad;
        member.AppSafeLoad = static_cast<std::int16_t>(loads.SafeLoad);
        member.AppLoadDur = static_cast<std::int16_t>(loads.LoadDuration);
        member.AppLoadDurIndex = loads.LoadDurationIndex;
        member.Slope = loads.LoadDurationIndex == Floor ? 0 : any({0.0f, 4.0f});
    }

    void changeLoads(clsInput& member) {
        if (member.Loading.Count("SP") > 1) return member.Loading.RemoveSelect("P", {});
        member.Loading.Append({.TypeCode = "P",
                               .StartingLL = any({1400.0f, 300.0f, -200.0f}),
                               .StartLocation = any({0.0f, 5.0f}),
                               .LoadDurationIndex = any<std::int16_t>({Floor, Floor, Snow, Roof, Wind})});
    }

    void edit() {
        clsInput& member = input();
        const std::function<void()> edits[] = {
            [&] { chooseProduct(member); },
            [&] { chooseUse(member); },
            [&] { changeLoads(member); },
            [&] {
                member.Span[1] = any({10.0f, 16.0f, 22.0f});
            },
            [&] {
                member.Span[2] = any({0.0f, 0.0f, 12.0f});
            },
            [&] {
                member.OHLeft = any({0.0f, 2.0f, 2.0f, 5.0f});
            },
            [&] {
                member.Tributary = any({0.0f, 1.0f, 2.0f, 2.0f});
            },
            [&] {
                member.UnBracedTop = any({0.0f, 48.0f});
            },
            [&] { member.ClearSpan = !member.ClearSpan; },
            [&] { member.CheckPerformance = !member.CheckPerformance; },
            [&] {
                member.SType[1] = any({1, supportOnBeam});
            },
            [&] {
                member.Holes.DeleteAllHoles();
                if (random() % 3 == 0) member.Holes.Append({.Height = 2, .Location = 6});
            },
            [&] {
                document.BuildingCode(any({IBC2021, IBC2024, NBC2015}));
            },
            [&] {
                document.MarkID(any({1, 2}));
            },
        };
        edits[random() % std::size(edits)]();
    }

    std::mt19937 random{7};
};

TEST_F(RandomDesigns, EqualThoseOfAFreshlyOpenedFile) {
    document.MarkID(1);
    document.CopyMark("Second");
    input().Span[1] = 16;  // this one passes only with a reinforced overhang
    input().OHLeft = 2;
    input().Depth = 11.875f;
    input().Loading.Append({.TypeCode = "P", .StartingLL = 1400, .LoadDurationIndex = Floor});
    document.save();
    Program fresh;
    for (int step = 0; step < 40; ++step) {
        fresh.document.DataSource({});
        fresh.document.DataSource(path);
        fresh.document.MarkID(document.MarkID());
        const Overhangs overhangs = step % 2 == 0 ? Overhangs::plain : Overhangs::reinforced;
        ASSERT_EQ(outcome(document, overhangs), outcome(fresh.document, overhangs)) << "step " << step;
        for (int edits = step < 2 ? 0 : any({0, 1, 2, 3}); edits > 0; --edits) edit();
        document.save();
    }
}

}  // namespace
}  // namespace selvara
