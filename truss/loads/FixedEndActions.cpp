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
    if (load.isConcentrated()) return ofPointLoad(length, from, to);

    const EndShares uniform = ofUniformLoad(length, to) - ofUniformLoad(length, from);
    if (load.LoadShape == Shape::uniform) return uniform;

    const double before = from / (to - from);  // how far below 0 a rising load would be at the member's start
    const EndShares rising = (1 + before) * ofRisingLoad(length, to) - before * ofUniformLoad(length, to) +
                             before * ofFallingLoad(length, from);
    return load.LoadShape == Shape::rising ? rising : uniform - rising;
}

void addActions(const TrussModel& model, const MemberLoad& load, EndActions& actions) {
    const EndShares shares = sharesOf(load, model.MemberLength[load.LoadMember]);
    for (End end : bothEnds) {
        actions[end].Axial -= load.AxialLoad * shares.force[end];
        actions[end].Transverse -= load.TransverseLoad * shares.force[end];
    }
    if (model.MemberKind[load.LoadMember] == MemberType::bar) return;
    actions[End::left].Moment -= load.TransverseLoad * shares.moment[End::left];
    actions[End::right].Moment += load.TransverseLoad * shares.moment[End::right];
}

void releaseMoment(EndActions& actions, End hinged) {
    actions[other(hinged)].Moment -= actions[hinged].Moment / 2;
    actions[hinged].Moment = 0;
}

// Frees the end at the ridge, and adds the shear that balances the end moments.
void AdjustFixedEndActions(const TrussModel& model, int member, EndActions& actions) {
    if (model.MemberNodes[member].start == model.RidgeHinge) releaseMoment(actions, End::left);
    if (model.MemberNodes[member].end == model.RidgeHinge) releaseMoment(actions, End::right);

    const double shear =
        (actions[End::left].Moment + actions[End::right].Moment) / model.MemberLength[member];
    actions[End::left].Transverse += shear;
    actions[End::right].Transverse -= shear;
}

void addToNodes(const TrussModel& model, int member, const EndActions& actions, Table<double>& vector) {
    const double cosine = model.MemberCos[member], sine = model.MemberSin[member];
    for (End end : bothEnds) {
        const MemberEnds& nodes = model.MemberNodes[member];
        const NodeFreedoms& freedoms = model.NodeDofTable[end == End::left ? nodes.start : nodes.end];
        const auto take = [&](Freedom freedom, double action) {
            if (freedoms[freedom] > restrainedFreedom) vector[freedoms[freedom]] -= action;
        };
        take(Freedom::x, cosine * actions[end].Axial - sine * actions[end].Transverse);
        take(Freedom::y, sine * actions[end].Axial + cosine * actions[end].Transverse);
        take(Freedom::rotation, actions[end].Moment);
    }
}

}  // namespace

void AssembleLoadVector(const TrussModel& model, MemberLoadTables& loads) {
    const int caseCount = loads.AnalysisCaseCount();
    loads.FixedEndActions =
        ByCase<EndActions>::withRows(caseCount, Table<EndActions>::withRows(model.MemberCount));
    loads.LoadVector = ByCase<double>::withRows(caseCount, Table<double>::withRows(model.DofCount));

    for (int number = 1; number <= caseCount; ++number) {
        Table<EndActions>& actions = loads.FixedEndActions[number];
        for (const MemberLoad& load : loads.loadsOf(number))
            addActions(model, load, actions[load.LoadMember]);
        for (int member = 1; member <= model.MemberCount; ++member) {
            if (actions[member] == EndActions{}) continue;
            AdjustFixedEndActions(model, member, actions[member]);
            addToNodes(model, member, actions[member], loads.LoadVector[number]);
        }
    }
}

}  // namespace trelvapi
