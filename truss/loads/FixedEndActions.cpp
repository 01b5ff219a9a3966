/*
 * Turns loads on members into loads on nodes in two stages. fixedEndActions sums the end actions
 * member by member: sharesOf finds the shares of a unit load from closed forms, and addActions
 * scales them by the load and reverses their sign. Once all loads are in, AdjustFixedEndActions
 * frees an end at the ridge and balances the moments. loadsOnNodes then takes one finished member,
 * reverses its actions and turns them into the axes of the truss.
 */
#include "FixedEndActions.h"

#include <algorithm>

#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// What the ends of a member take of a unit load, both positive. The forces are those of simple supports.
struct EndShares {
    ByEnd<double> moment;
    ByEnd<double> force;

    friend EndShares operator+(EndShares sum, const EndShares& added) {
        for (End end : bothEnds) {
            sum.moment[end] += added.moment[end];
            sum.force[end] += added.force[end];
        }
        return sum;
    }
    friend EndShares operator*(double factor, EndShares shares) {
        for (End end : bothEnds) {
            shares.moment[end] *= factor;
            shares.force[end] *= factor;
        }
        return shares;
    }
    friend EndShares operator-(const EndShares& from, const EndShares& taken) { return from + -1 * taken; }
};

// The two distances must add up to the length. At 12 and 36 on a member of 48, the moments are
// 6.75 and 2.25 and the forces 0.75 and 0.25.
EndShares ofPointLoad(double length, double fromStart, double fromEnd) {
    const double moment = fromStart * fromEnd / (length * length);
    return {{moment * fromEnd, moment * fromStart}, {fromEnd / length, fromStart / length}};
}

// These three loads run from the start of the member to `reach`, which is the share h of its length.

EndShares ofUniformLoad(double length, double reach) {
    const double h = reach / length, moment = reach * reach / 12;
    return {{moment * (6 - 8 * h + 3 * h * h), moment * h * (4 - 3 * h)},
            {reach * (2 - h) / 2, reach * h / 2}};
}

// The load grows from 0 at the member's start to 1 at `reach`.
EndShares ofRisingLoad(double length, double reach) {
    const double h = reach / length, square = reach * reach;
    return {{square * (10 - 15 * h + 6 * h * h) / 30, square * h * (5 - 4 * h) / 20},
            {reach * (3 - 2 * h) / 6, reach * h / 3}};
}

EndShares ofFallingLoad(double length, double reach) {
    return ofUniformLoad(length, reach) - ofRisingLoad(length, reach);
}

// A load on a part of the member is one from the member's start, less what lies before the part.
EndShares sharesOf(const MemberLoad& load, double length) {
    const double from = load.StartPos, to = load.EndPos;
    // For a concentrated load, EndPos is the distance from the member's end, not a second position
    // from its start.
    if (load.isConcentrated()) return ofPointLoad(length, from, to);

    const EndShares uniform =
        from == 0 ? ofUniformLoad(length, to) : ofUniformLoad(length, to) - ofUniformLoad(length, from);
    if (load.LoadShape == Shape::uniform) return uniform;

    // Divides by the length of the load, so a distributed load must end beyond its start.
    const double before = from / (to - from);  // how far below 0 a rising load would be at the member's start
    // For a load from 12 to 36, `before` is 0.5. The first two terms make a line from -0.5 at the
    // member's start, through 0 at 12, to 1 at 36. The falling load of 0.5 over the first 12
    // cancels the negative part.
    const EndShares rising = (1 + before) * ofRisingLoad(length, to) - before * ofUniformLoad(length, to) +
                             before * ofFallingLoad(length, from);
    return load.LoadShape == Shape::rising ? rising : uniform - rising;
}

void addActions(const TrussModel& model, const MemberLoad& load, ByEnd<EndAction>& actions) {
    const EndShares shares = sharesOf(load, model.MemberLength[load.LoadMember]);
    for (End end : bothEnds) {
        // The ends push back against the load, hence the minus.
        actions[end].Axial -= load.AxialLoad * shares.force[end];
        actions[end].Transverse -= load.TransverseLoad * shares.force[end];
    }
    // A bar takes no end moments, but its ends still carry the forces added above.
    if (model.MemberKind[load.LoadMember] == MemberType::bar) return;
    actions[End::left].Moment -= load.TransverseLoad * shares.moment[End::left];
    actions[End::right].Moment += load.TransverseLoad * shares.moment[End::right];
}

// Letting the hinged end turn carries half of its moment, reversed, to the other end: 1920 and
// -1920 become 2880 and 0 when the right end is hinged.
void releaseMoment(ByEnd<EndAction>& actions, End hinged) {
    actions[other(hinged)].Moment -= actions[hinged].Moment / 2;
    actions[hinged].Moment = 0;
}

// Frees the end at the ridge, and adds the shear that balances the end moments.
void AdjustFixedEndActions(const TrussModel& model, int member, ByEnd<EndAction>& actions) {
    if (model.MemberNodes[member].start == model.RidgeHinge) releaseMoment(actions, End::left);
    if (model.MemberNodes[member].end == model.RidgeHinge) releaseMoment(actions, End::right);

    // Uses the moments left after the release. It must run once per member, on the full sums, or
    // the shear of earlier loads would be added again.
    const double shear =
        (actions[End::left].Moment + actions[End::right].Moment) / model.MemberLength[member];
    actions[End::left].Transverse += shear;
    actions[End::right].Transverse -= shear;
}

}  // namespace

std::vector<LoadedMember> fixedEndActions(const TrussModel& model, std::span<const MemberLoad> loads) {
    std::vector<LoadedMember> loaded;
    loaded.reserve(loads.size());
    for (const MemberLoad& load : loads) {
        // The list stays sorted by member with one entry for each, so loads may come in any order
        // and those on the same member add up.
        auto found = std::ranges::lower_bound(loaded, load.LoadMember, {}, &LoadedMember::member);
        if (found == loaded.end() || found->member != load.LoadMember)
            found = loaded.insert(found, {load.LoadMember, {}});
        addActions(model, load, found->actions);
    }
    for (auto& [member, actions] : loaded) AdjustFixedEndActions(model, member, actions);
    return loaded;
}

// The nodes take the opposite of what the ends exert. The member's axial direction is (cosine,
// sine) in the truss and its transverse direction (-sine, cosine), which gives the signs below.
std::array<FreedomLoad, 6> loadsOnNodes(const TrussModel& model, const LoadedMember& loaded) {
    const auto& [member, actions] = loaded;
    const double cosine = model.MemberCos[member], sine = model.MemberSin[member];
    const auto [start, end] = model.MemberNodes[member];
    const NodeFreedoms &first = model.NodeDofTable[start], &second = model.NodeDofTable[end];
    const auto& [atStart, atEnd] = actions.entries;
    return {{{first[Freedom::x], sine * atStart.Transverse - cosine * atStart.Axial},
             {first[Freedom::y], -sine * atStart.Axial - cosine * atStart.Transverse},
             {first[Freedom::rotation], -atStart.Moment},
             {second[Freedom::x], sine * atEnd.Transverse - cosine * atEnd.Axial},
             {second[Freedom::y], -sine * atEnd.Axial - cosine * atEnd.Transverse},
             {second[Freedom::rotation], -atEnd.Moment}}};
}

}  // namespace trelvapi
