// For tests: a design server whose answers are made up.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "truss/link/CConnector.h"

namespace selvara {

class MadeUpServer : public trelvapi::DesignServer {
public:
    using Answer = std::function<std::int32_t(mirevo::Member&)>;

    // The answer outlives the source, and may change between its calls.
    static std::shared_ptr<trelvapi::ServerSource> source(const Answer& answer) {
        return std::make_shared<trelvapi::ServerSource>(
            [&answer] { return std::make_unique<MadeUpServer>(answer); });
    }

    explicit MadeUpServer(const Answer& answer) : answer(answer) {}
    void PreInitialize(mirevo::Member&) override {}
    std::int32_t RunDesign(mirevo::Member& member) override { return answer(member); }

private:
    const Answer& answer;
};

inline mirevo::Output& outputOf(mirevo::Member& member) {
    return *member.Products(1)->Output();
}

// The left support takes these reactions, and the right one half of them. Answers where the deflections go.
inline mirevo::PatternDesignValue& addCase(mirevo::Member& member, mirevo::LoadClass loadClass, double live,
                                           double total) {
    mirevo::LoadCombinationDesignValue& combination = *outputOf(member).AddLoadCombinationDesignValue();
    combination.LoadDurationClass = loadClass;
    mirevo::PatternDesignValue& supports = *combination.AddSupportDesignValue();
    for (const int support : {1, 2}) {
        supports.ReactionLive[support] = live / support;
        supports.ReactionTotal[support] = total / support;
    }
    return *combination.AddSpanDesignValue();
}

inline void addMessage(mirevo::Member& member, const mirevo::Message& message) {
    *outputOf(member).AddMessage() = message;
}

// A truss that works, with a live reaction of 50 lb for each inch of its depth.
inline std::int32_t workingTruss(mirevo::Member& member) {
    const double live = 50 * member.Products(1)->LeftEndDepth;
    outputOf(member).CriticalComponentPercent = 0.9;
    addCase(member, mirevo::LC_Floor, live, live + 300).LiveLoadDeflectionPos[mirevo::Loc_MainSpan] = 0.25;
    return trelvapi::trussDesigned;
}

inline std::int32_t refusedTruss(mirevo::Member& member) {
    addMessage(member, {.MessageID = mirevo::inputRefusedMessage,
                        .MessageString = "The span is too long",
                        .ErrorType = mirevo::errtype_Constraint});
    return trelvapi::trussNotDesigned;
}

}  // namespace selvara
