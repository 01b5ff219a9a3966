/*
 * Checks how a member keeps its products, end depths and overhangs, and how a load applies its
 * offset. The tests build fresh objects, change them through their methods and compare what they
 * read back. Which product is current shows only through DepthAtLocation: a parallel product
 * answers with its left end depth everywhere, so a different depth for each product tells them
 * apart. Calls that must fail run inside errorOf, whose result is compared with the expected error
 * number.
 */
#include "Member.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace mirevo {
namespace {

using platform::errDivisionByZero;
using platform::errIndex;
using platform::errorOf;

// Reads through Products, so the last product is the current one afterwards.
std::vector<double> depthsOf(Member& member) {
    std::vector<double> depths;
    for (std::int32_t i = 1; i <= member.Products_Count(); ++i)
        depths.push_back(member.Products(i)->LeftEndDepth);
    return depths;
}

TEST(Member, KnowsTheDepthOfItsCurrentProduct) {
    struct Case {
        ProfileType profile;
        double left, right, ridge;
        double location, depth;
    };
    const Case cases[] = {
        // clang-format off
        {Parallel, 16, 20, 40, 100, 16  },
        {Tapered,  14, 26, 0,  24,  15.2},
        {Tapered,  14, 26, 0,  216, 24.8},
        {Tapered,  12, 24, 0,  300, 27  }, // the line goes on beyond the end
        {Pitched,  16, 20, 40, 30,  22  },
        {Pitched,  16, 20, 40, 120, 40  },
        {Pitched,  16, 20, 40, 200, 24  },
        {Cambered, 16, 16, 16, 100, 0   },
        // clang-format on
    };
    for (const Case& c : cases) {
        Member member;
        // The length is 24 + 192 + 24 = 240, which puts the ridge of a pitched product at 120.
        member.LeftOverhangLength = member.RightOverhangLength = 24;
        member.MainSpanLength = 192;
        const auto product = member.AddProduct();
        product->Profile = c.profile;
        product->LeftEndDepth = c.left;
        product->RightEndDepth = c.right;
        product->RidgeDepth = c.ridge;
        EXPECT_DOUBLE_EQ(member.DepthAtLocation(c.location), c.depth) << c.profile << " at " << c.location;
    }

    // Without a product the current position is still 0, which no list has.
    Member empty;
    EXPECT_EQ(errorOf([&] { empty.DepthAtLocation(0); }), errIndex);
    // All three lengths are still 0 here, and a tapered depth divides by their sum.
    empty.AddProduct()->Profile = Tapered;
    EXPECT_EQ(errorOf([&] { empty.DepthAtLocation(0); }), errDivisionByZero);
}

TEST(Member, MakesTheProductCurrentThatWasTouchedLast) {
    Member member;
    member.Settings()->Profile = Parallel;
    member.CloneProduct()->LeftEndDepth = 12;  // nothing to copy yet
    member.AddProduct()->LeftEndDepth = 16;
    EXPECT_EQ(member.DepthAtLocation(0), 16);
    member.Products(1);
    EXPECT_EQ(member.DepthAtLocation(0), 12);
    // The failed fetch must not move the current position: the depth stays 12.
    EXPECT_EQ(errorOf([&] { member.Products(3); }), errIndex);
    EXPECT_EQ(member.DepthAtLocation(0), 12);
    // The copy of the 16 inch product lands at position 3 and becomes current.
    member.CloneProduct(2);
    EXPECT_EQ(member.DepthAtLocation(0), 16);
    // The current position stays 3 while only two products remain, so reading a depth fails.
    member.RemoveProduct(3);
    EXPECT_EQ(errorOf([&] { member.DepthAtLocation(0); }), errIndex);
}

TEST(Member, InsertsAndRemovesProducts) {
    Member member;
    member.RemoveProduct();  // of none
    // Positions are clamped to the list: 99 appends, -5 and 0 go to the front. The list grows from
    // 12 to 12, 16, then 10, 12, 16, then 8, 10, 12, 16, and at last 14 goes in before the 16 at
    // position 4.
    for (const auto& [before, depth] : {std::pair{1, 12.0}, {99, 16.0}, {-5, 10.0}, {0, 8.0}, {4, 14.0}}) {
        const auto product = std::make_shared<Product>();
        product->LeftEndDepth = depth;
        member.InsertProduct(product, before);
    }
    EXPECT_EQ(depthsOf(member), (std::vector<double>{8, 10, 12, 14, 16}));

    // Held here, so that the record outlives its removal. The second removal has no index and
    // takes the 8 at the front.
    const auto removed = member.Products(3);
    member.RemoveProduct(3);
    member.RemoveProduct();
    EXPECT_EQ(depthsOf(member), (std::vector<double>{10, 14, 16}));
    EXPECT_EQ(removed->LeftEndDepth, 12);
    EXPECT_EQ(errorOf([&] { member.RemoveProduct(4); }), errIndex);
}

TEST(Member, ClonesAProductWithoutItsResults) {
    Member member;
    const auto product = member.AddProduct();
    product->Series = 14;
    product->Profile = Pitched;
    product->RidgeDepth = 40;
    // The copy keeps the bearing description, but starts with a support width of 0 and no
    // messages.
    product->SetBearingDesc("Z clip", QW_Right);
    product->SupportWidth[QW_Left] = 3.5f;
    product->Output()->AddMessage();

    const auto copy = member.CloneProduct();
    EXPECT_EQ(copy->Series, 14);
    EXPECT_EQ(copy->Profile, Pitched);
    EXPECT_EQ(copy->RidgeDepth, 40);
    EXPECT_EQ(copy->GetBearingDesc(QW_Right), "Z clip");
    EXPECT_EQ(copy->SupportWidth[QW_Left], 0);
    EXPECT_EQ(copy->Output()->Messages_Count(), 0);
    EXPECT_EQ(product->Output()->Messages_Count(), 1);

    // With two products, 3 lies behind the last one and gives null, whereas -1 reaches the list
    // and fails before anything is added.
    EXPECT_EQ(member.CloneProduct(3), nullptr);
    EXPECT_EQ(errorOf([&] { member.CloneProduct(-1); }), errIndex);
    EXPECT_EQ(member.Products_Count(), 2);  // a failed copy leaves no blank product to be designed
}

TEST(Member, TakesTheRangeOfEndDepthsFromTheLeftEnds) {
    Member member;
    // The starting value 99999999 is never shown: without depths the minimum reads as 0.
    EXPECT_EQ(member.MinimumEndDepth(), 0);
    member.AddDepths({10});
    member.AddDepths({20, 30, 40});
    // The 50 and 60 do not raise the maximum, because right end and ridge depths are left out of
    // the range.
    member.AddDepths({8, 50, 60});
    EXPECT_EQ(member.MinimumEndDepth(), 8);
    EXPECT_EQ(member.MaximumEndDepth, 20);
    EXPECT_EQ(member.Depths(2), (DepthSet{20, 30, 40}));
    EXPECT_EQ(member.Depths(0), std::nullopt);
    EXPECT_EQ(member.Depths(4), std::nullopt);
}

TEST(Member, NeverAllowsLessThanTheOverhangItself) {
    Member member;
    member.LeftOverhangLength = 6;
    // The 4 is stored as given; the larger of it and the overhang is chosen on reading.
    member.MinimumOverhangLeft(4);
    EXPECT_EQ(member.MinimumOverhangLeft(), 6);
    member.MinimumOverhangLeft(9);
    EXPECT_EQ(member.MinimumOverhangLeft(), 9);
}

TEST(Load, IsReadWithItsOffset) {
    Load load;
    load.OffsetDistanceLeft = 5;
    load.StartLocation(10);
    load.EndLocation(30);
    EXPECT_EQ(load.StartLocation(), 15);
    EXPECT_EQ(load.EndLocation(), 35);
    // The offset is never added to the stored location, so clearing it gives back the 30.
    load.OffsetDistanceLeft = 0;
    EXPECT_EQ(load.EndLocation(), 30);
}

}  // namespace
}  // namespace mirevo
