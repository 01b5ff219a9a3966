// What the frame analysis finds for one layout. Inches, pounds and radians; x to the right, y upward,
// rotations counterclockwise.
#pragma once
#include "ByCase.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// What a node exerts on the end of a member.
struct ForceAtEnd {
    double x = 0;
    double y = 0;
    double moment = 0;  // the bending moment there, positive sagging; 0 in a bar

    bool operator==(const ForceAtEnd&) const = default;
};

struct EndForces {
    ForceAtEnd start;
    ForceAtEnd end;

    bool operator==(const EndForces&) const = default;
};

// What a support exerts on the truss.
struct SupportForce {
    double horizontal = 0;
    double vertical = 0;

    bool operator==(const SupportForce&) const = default;
};

// The bearing pins count from the left. Those that the truss does not have hold 0.
constexpr int mostSupports = 4;
using SupportForces = FixedTable<SupportForce, 1, mostSupports>;

// A member with the material that it was analysed in.
struct MemberStiffness {
    double axial = 0;    // EA / L
    double bending = 0;  // EI / L; 0 for a bar

    bool operator==(const MemberStiffness&) const = default;
};

struct AnalysisResults {
    // The first index is the analysis case.
    Table<Table<double>> Displacement;  // by freedom, from 0: that one stands for all restrained ones
    ByCase<EndForces> EndForce;         // by member
    ByCase<double> AxialForce;          // by member, at its start; tension is positive
    Table<SupportForces> Reaction;

    Table<MemberStiffness> Stiffness;  // by member
    double LowestChordModulus = 0;     // psi

    int LoadCaseCount() const { return Reaction.size(); }  // the analysis cases

    // How far a node has moved; 0 for a virtual one.
    double displacementOf(const TrussModel& model, int loadCase, int node, Freedom freedom) const {
        return model.isVirtualNode(node) ? 0 : Displacement[loadCase][model.NodeDofTable[node][freedom]];
    }

    bool operator==(const AnalysisResults&) const = default;
};

}  // namespace trelvapi
