// A processor on the installed data, and the questions that tests ask of its answers.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>

#include "QW_Processor.h"
#include "platform/TemporaryFolder.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/loads/LoadGroups.h"
#include "truss/testing/ClientMember.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {

using Change = std::function<void(mirevo::Member&)>;

// The fixture is itself the view that the processor reports to, so it can pick up load groups in
// the middle of a design, while the job still exists. A test first calls run with a truss: until
// then member is null, and output() and all that rests on it would go through that null pointer.
class ServerTest : public testing::Test, public DesignView {
protected:
    ServerTest() { engine.start(); }

    // Designs the same member again, with whatever the test has changed in it since the last run.
    std::int32_t run() { return processor.RunDesign(*member); }
    std::int32_t run(const ClientTruss& truss, const Change& change = {}) {
        member = clientMember(truss);
        // The change comes after the member is built and before the design, so the design sees it.
        // An empty function would throw if called.
        if (change) change(*member);
        return run();
    }

    mirevo::Output& output() const { return *member->Products(1)->Output(); }

    // The messages that the client shows, of one type or all.
    std::string shown(std::optional<int> type = {}) const {
        std::string lines;
        for (int index = 1; index <= output().Messages_Count(); ++index) {
            const mirevo::Message& message = *output().GetMessageByIndex(index);
            // Without a type the message's own type is compared with itself, so each one passes
            // that is not ignored.
            if (!message.Ignore && message.ErrorType == type.value_or(message.ErrorType))
                lines += message.MessageString + "\n";
        }
        return lines;
    }
    std::string constraints() const { return shown(mirevo::errtype_Constraint); }
    bool works() const { return output().CriticalComponentPercent > 0 && constraints().empty(); }

    // Finds ignored messages too, which shown() leaves out. The first match counts; null means
    // there is none.
    std::shared_ptr<mirevo::Message> messageWithID(int id) const {
        for (int index = 1; index <= output().Messages_Count(); ++index) {
            if (output().GetMessageByIndex(index)->MessageID == id) return output().GetMessageByIndex(index);
        }
        return nullptr;
    }

    struct Reaction {
        double total = 0, live = 0;
        int duration = 0;
    };
    // One entry per load combination, in the order of the output; support goes unchanged into the
    // reaction arrays.
    std::vector<Reaction> reactions(int support) const {
        std::vector<Reaction> all;
        for (int index = 1; index <= output().LoadCombinationDesignValues_Count(); ++index) {
            const auto combination = output().GetLoadCombinationDesignValueByIndex(index);
            const auto values = combination->GetSupportDesignValueByIndex(1);
            all.push_back({values->ReactionTotal[support], values->ReactionLive[support],
                           combination->LoadDurationClass});
        }
        return all;
    }
    // Needs at least one combination, as the maximum of an empty range is undefined. Live part and
    // duration come from the same combination as the total.
    Reaction largestReaction(int support) const {
        return std::ranges::max(reactions(support), {}, &Reaction::total);
    }
    // Compares with the sign: of 1200, 50 and -300 it answers -300, not 50.
    Reaction smallestReaction(int support) const {
        return std::ranges::min(reactions(support), {}, &Reaction::total);
    }

    // The scratch job is gone after the run: so its loads are read when the design begins.
    void clearPicture() override {
        stored = ReadLoadGroupRows(engine.job, engine.records.identity.MemberTypeIDIndex);
    }
    void showAnalysis() override {
        resolved = ReadLoadGroups(engine.services, engine.job, engine.records).Groups;
    }

    // The order of these members matters: engine takes host, and processor takes engine and the
    // folder of scratch. Destruction runs backwards, so the processor goes first.
    TrussHost host;
    Engine engine{host};
    const TrussInput& input = engine.records.input;  // of the last pass
    platform::TemporaryFolder scratch;
    QW_Processor processor{engine, scratch.path(), *this};
    std::shared_ptr<mirevo::Member> member;
    Table<TrussLoadGroup> stored, resolved;
};

// Expects a value within the 1 % that a hand calculation allows.
#define EXPECT_ABOUT(value, expected) EXPECT_NEAR(value, expected, std::abs(expected) / 100.0)

}  // namespace trelvapi
