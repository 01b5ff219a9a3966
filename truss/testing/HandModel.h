// Models written by hand, for tests that must not depend on the mesh.
#pragma once
#include <vector>

#include "truss/records/TrussModel.h"

namespace trelvapi {

struct HandSection {
    MemberType kind;
    double modulus, area, inertia;
};

// These functions make a frame of any shape. Its SupportNodes come first, and the caller counts its webs and
// chord members.
void addNode(TrussModel& model, double x, double y);
void addMember(TrussModel& model, int start, int end, const HandSection& section);

// A level truss that bears on the first and last pin of its top chord, without cantilevers. The nodes are
// given by their x, the ends of the chords included; the top chord has one more, and lies at y = 0, 14.5
// above the other. Chords have A 5.25, I 0.984375 and E 2,000,000; webs A 0.143 and E 29,000,000.
TrussModel levelModel(const std::vector<double>& topX, const std::vector<double>& bottomX);

// Such a model of Fixture::trussR, whose clips put the pins 2.25 outside the clear span of 283.5:
//
//   nodes 1, 3, 5 ... 27, 29 at 0, 3, 27 ... 291, 294     members 25 to 38
//   web i joins the nodes i + 2 and i + 3                  members 1 to 24
//   nodes 2, 4, 6 ... 26, 28 at 6, 15, 39 ... 279, 288    members 39 to 51
TrussModel modelOfTrussR();

}  // namespace trelvapi
