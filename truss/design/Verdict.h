// Whether a designed truss can be built and carries its loads.
#pragma once
#include <optional>
#include <string>

#include "Attempt.h"
#include "DesignContext.h"
#include "QWBeamLink/Output.h"

namespace trelvapi {

enum class InputCopy;

struct PartUse {
    double percent = 0;  // of its capacity
    std::string name;    // what controls, and where
};

// The part of each kind that is used most.
struct CriticalParts {
    PartUse pin, web, chord, bearing;
};

struct Verdict {
    bool works = false;
    bool hasLayoutFailure = false;
    PartUse controlling;          // of all parts, and the vibration of the floor
    double withoutChordEnds = 0;  // the percentage that controls where those are left out
    CriticalParts parts;
    std::string failureReasons;             // numbered lines
    std::optional<std::string> constraint;  // a message that fails the truss by itself

    Attempt attempt() const {
        return {works              ? Reached::works
                : hasLayoutFailure ? Reached::cannotBeBuilt
                                   : Reached::isTooWeak,
                controlling.percent, withoutChordEnds};
    }
};

// Judges a finished design, together with the messages that it has filed. None works whose loads were only
// looked at where they were entered.
Verdict judgeDesign(const DesignContext& context, const mirevo::Output& messages);

// The lines for a truss that does not work: that it does not, and one for each reason.
MessageText whyItFails(const DesignContext& context, const Verdict& verdict);
void reportIfFailing(const DesignContext& context, const Verdict& verdict);

// Stores the design. Only a truss that works under all its load groups is stored as clean. Answers false, and
// has reported it, when the save broke off.
bool saveDesign(const DesignContext& context, const Verdict& verdict, InputCopy inputCopy);

}  // namespace trelvapi
