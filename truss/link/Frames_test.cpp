/*
 * Checks that a member comes through a frame unchanged, that damaged frames are refused, and that
 * greetings compare versions. fill() makes the member that is sent, and equal bytes of two frames
 * stand for equal members.
 */
#include "Frames.h"

#include <gtest/gtest.h>

#include "platform/Files.h"
#include "platform/Version.h"
#include "platform/testing/ErrorOf.h"

namespace trelvapi {
namespace {

using namespace platform;
using namespace mirevo;

// Puts something in every list.
void fill(Member& member) {
    member.MemberTypeID = "T1";
    member.SupportWidth[2] = 5.5f;
    member.Settings()->WetUse = true;
    member.AddLoad()->EndLocation(96);
    member.BaseLoadIndex(1);
    member.AddTributaryWidth(19.2);
    member.AddDepths({16, 20, 0});
    member.Output()->Optimized_AddItem({.Ranking = 1000, .Spacing = 24});
    const auto product = member.AddProduct();
    product->SetBearingDesc("Z clip", 2);
    product->Output()->AddMessage()->MessageString = "A message";
    product->Output()->AddCriticalCheck()->Ratio = 0.94f;
    product->Output()->AddLoadCombinationDesignValue()->AddSupportDesignValue()->ReactionTotal[2] = 1317;
}

TEST(Frames, AMemberIsReadIntoTheRecordsThatItsHoldersHave) {
    Member sent, held;
    fill(sent);
    // These records are fetched before the read, so the checks below show whether it writes into
    // them or puts others in their place. The second product and the width of 12 are surplus: one
    // product and a first width of 19.2 must remain.
    const auto product = held.AddProduct();
    const auto output = product->Output();
    const auto settings = held.Settings();
    held.AddProduct();
    held.AddTributaryWidth(12);

    EXPECT_EQ(readMember(memberFrame(runDesignFrame, sent, -1), runDesignFrame, held), -1);

    EXPECT_TRUE(settings->WetUse);
    EXPECT_EQ(product->GetBearingDesc(2), "Z clip");
    const auto combination = output->GetLoadCombinationDesignValueByIndex(1);
    EXPECT_EQ(combination->GetSupportDesignValueByIndex(1)->ReactionTotal[2], 1317);
    EXPECT_EQ(held.BaseLoad()->EndLocation(), 96);
    EXPECT_EQ(held.Products_Count(), 1);
    EXPECT_EQ(held.TributaryWidth(1), 19.2);
    EXPECT_EQ(memberFrame(runDesignFrame, held).bytes, memberFrame(runDesignFrame, sent).bytes);
}

// The sanitizers watch: 0x7F in the high bytes of a count asks for more memory than there is.
TEST(Frames, ADamagedOneIsRefusedAndChangesNothing) {
    Member sent;
    fill(sent);
    const std::string whole = memberFrame(runDesignFrame, sent).bytes;
    const std::string empty = memberFrame(runDesignFrame, Member()).bytes;
    const auto isRefused = [&](const std::string& bytes) {
        Member member;
        try {
            readMember({runDesignFrame, bytes}, runDesignFrame, member);
            return false;
        } catch (const Error& error) {
            EXPECT_EQ(error.number, errChannel);
            EXPECT_EQ(memberFrame(runDesignFrame, member).bytes, empty);
            return true;
        }
    };

    // One byte too many is refused as well, since the reader must end exactly at the last one.
    EXPECT_TRUE(isRefused(whole + '\0'));
    for (std::size_t place = 0; place < whole.size(); ++place) {
        EXPECT_TRUE(isRefused(whole.substr(0, place))) << place;
        // An altered byte may still give a readable frame, for instance within a number, so the
        // answer is not checked here. When the frame is refused, isRefused() still expects
        // errChannel and a blank member.
        isRefused(std::string(whole).replace(place, 1, "\x7F"));
    }
}

TEST(Frames, AMemberWithoutSettingsIsNotSent) {
    Member member;
    member.Settings(nullptr);
    EXPECT_EQ(errorOf([&] { memberFrame(runDesignFrame, member); }), errObjectNotSet);
}

TEST(Frames, TheGreetingComparesTheVersions) {
    Frame frame = greeting("/tmp/scratch");
    EXPECT_EQ(readGreeting(frame), "/tmp/scratch");
    // Changes the first character of the version but not its length, so the frame stays readable
    // and only the comparison can fail.
    frame.bytes[frame.bytes.find(programVersion())] = '0';
    EXPECT_EQ(errorOf([&] { readGreeting(frame); }), errChannel);
}

}  // namespace
}  // namespace trelvapi
