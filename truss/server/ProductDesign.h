// The design of the member's first product: one pass, and further ones where its overhangs may be carried in
// another way.
#pragma once
#include <vector>

#include "DesignPass.h"

namespace trelvapi {

class ProductDesign {
public:
    // `messages` is the output that is attached to the message routine. It keeps those of the pass that
    // counts.
    ProductDesign(const Request& request, mirevo::Output& messages);

    // Both ways to design answer nothing when no truss was designed; the messages then say why. A trial
    // stores no design, and one of the main panels alone tries no other overhangs. Where none works, its
    // verdict is that of the best, but its messages and context are those of the last. A truss that is far
    // too weak is not tried with other overhangs.
    std::optional<Verdict> design();
    std::optional<Verdict> trial(LayoutSearch search);

    // How the truss carries its overhangs best. Without any there is nothing to try.
    ByEnd<OverhangKind> findOverhangs();

    // How the best truss of the last trial carries its overhangs, and the design of that one alone.
    const ByEnd<OverhangKind>& overhangs() const { return overhangsOfBest; }
    std::optional<Verdict> design(const ByEnd<OverhangKind>& overhangs);

    bool inputWasRefused() const { return pass->inputWasRefused(); }

    // The context of the truss that was designed.
    const DesignContext& context() const { return pass->context(); }

private:
    // A truss with its overhangs carried in one way.
    struct Carried {
        ByEnd<OverhangKind> overhangs;
        std::optional<Verdict> verdict;
        bool isLast = true;  // no other has been tried since

        Attempt attempt() const { return verdict ? verdict->attempt() : Attempt(); }
    };

    std::vector<ByEnd<OverhangKind>> otherOverhangs() const;
    bool canBeCarried(const ByEnd<OverhangKind>& overhangs) const;

    template <class Design>
    Carried carryOverhangs(Design design);

    const Request& request;
    mirevo::Output& messages;
    const std::int32_t earlierMessages = messages.Messages_Count();
    ByEnd<OverhangKind> overhangsOfBest;
    std::optional<DesignPass> pass;
};

}  // namespace trelvapi
