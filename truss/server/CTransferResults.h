// From a designed truss to the client's member.
#pragma once
#include "QWBeamLink/Member.h"
#include "truss/design/DesignContext.h"
#include "truss/design/Verdict.h"

namespace trelvapi {

// Writes into the first product and its output, which holds nothing but the messages of the design so far.
void WriteResults(const DesignContext& context, const Verdict& verdict, mirevo::Member& member);

// Puts the message first that names the chords' grades, for a client that makes load tables.
void writeChordGrades(const DesignContext& context, mirevo::Output& output);

}  // namespace trelvapi
