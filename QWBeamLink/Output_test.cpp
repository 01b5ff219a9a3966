/*
 * Exercises the result store of a design: its messages, critical checks, optimiser candidates and
 * reaction values, each test on objects of its own. Messages and candidates count from 1. They
 * differ in how they take a bad position: the message calls raise errIndex, while the candidate
 * calls ignore it or answer with nullopt.
 */
#include "Output.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace mirevo {
namespace {

using platform::errIndex;
using platform::errorOf;

TEST(Output, RecordsLiveOnAfterTheirRemoval) {
    Output output;
    for (const char* text : {"first", "second", "third"}) output.AddMessage()->MessageString = text;
    // Held across the removal and the clearing below: a message must stay readable for whoever
    // still has it, though the list has dropped it.
    const auto second = output.GetMessageByIndex(2);
    output.RemoveMessageByIndex(2);
    EXPECT_EQ(output.GetMessageByIndex(2)->MessageString, "third");
    output.ClearMessages();
    EXPECT_EQ(second->MessageString, "second");

    // The list is empty by now, so even position 1 is refused.
    for (std::int32_t position : {-1, 0, 1}) {
        EXPECT_EQ(errorOf([&] { output.GetMessageByIndex(position); }), errIndex) << position;
        EXPECT_EQ(errorOf([&] { output.RemoveMessageByIndex(position); }), errIndex) << position;
    }
}

TEST(Output, FindsAMessageByItsSourceOnly) {
    Output output;
    const auto message = output.AddMessage();
    message->MessageID = 5;
    output.AddMessage()->MessageSourceID = 7;
    EXPECT_TRUE(output.MessageExists(7));
    // The first message was given no source, so it answers to the default 0; its MessageID 5 is
    // not searched.
    EXPECT_TRUE(output.MessageExists(0));
    EXPECT_FALSE(output.MessageExists(5));
}

TEST(Output, ForgetsTheCriticalValuesWithTheChecks) {
    Output output;
    output.BearingClipCapacity(-1);
    EXPECT_EQ(output.BearingClipCapacity(), 0);
    // The largest capacity is kept: the later 0.9 leaves 0.95 in place.
    for (double capacity : {0.8, 0.95, 0.9}) output.BearingClipCapacity(capacity);
    EXPECT_EQ(output.BearingClipCapacity(), 0.95);

    output.AddCriticalCheck();
    output.AddMessage();
    output.CriticalComponentPercent = 1.083;
    output.CriticalComponentName = "Web 3";
    output.PricingLoad = 80;
    output.ClearCriticalDesignChecks();
    EXPECT_EQ(output.CriticalDesignChecks_Count(), 0);
    EXPECT_EQ(output.BearingClipCapacity(), 0);
    EXPECT_EQ(output.CriticalComponentPercent, 0);
    EXPECT_EQ(output.CriticalComponentName, "");
    // The pricing load and the messages don't belong to the checks and outlast the clearing.
    EXPECT_EQ(output.PricingLoad, 80);
    EXPECT_EQ(output.Messages_Count(), 1);
}

TEST(Output, KeepsTheOptimisersCandidatesInOrder) {
    Output output;
    const OptimizedItem best{1, QW_NP, 16, 16, 0, 24}, next{2, QW_R, 18, 18, 0, 24};
    output.Optimized_AddItem(best);
    output.Optimized_AddItem(next);
    output.Optimized_RemoveItem(0);
    output.Optimized_RemoveItem(3);
    EXPECT_EQ(output.Optimized_GetItem(1), best);
    output.Optimized_RemoveItem(1);
    // Removal closes the gap, so the second candidate moves up to position 1.
    EXPECT_EQ(output.Optimized_GetItem(1), next);
    output.Optimized_RemoveItem(1);
    EXPECT_EQ(output.Optimized_ItemCount(), 0);
    EXPECT_EQ(output.Optimized_GetItem(1), std::nullopt);
}

TEST(Output, RefusesSpansAndSupportsThatDoNotExist) {
    PatternDesignValue pattern;
    pattern.ReactionTotal[QW_Left] = 1200;
    pattern.ReactionTotal[QW_Right] = 1500;
    EXPECT_EQ(pattern.MaxReactionTotal(), 1500);
    EXPECT_EQ(errorOf([&] { pattern.ReactionTotal[3] = 1; }), errIndex);
    EXPECT_EQ(errorOf([&] { pattern.LiveLoadDeflectionPos[0] = 1; }), errIndex);
}

}  // namespace
}  // namespace mirevo
