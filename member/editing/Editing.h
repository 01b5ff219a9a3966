// What every edit of a member works on.
#pragma once
#include "member/app/clsArdeno.h"
#include "member/services/Services.h"

namespace selvara {

// An edit is a plain function that takes one finished entry, checks it, and writes it to the selected member
// with all that follows from it. A correction is told to the user and made. A refusal is thrown as a
// platform::Error, and the caller then takes the record back to where it was.
struct Editing {
    clsArdeno& document;
    Services& services;

    clsInputData& input() const { return document.InputData(); }
    clsInput& record() const { return input().InputDetail(); }
    clsOutputData& output() const { return input().OutputData(); }
    IDesign& design() const { return output().Design(); }  // an edit may replace it: keep no reference
};

}  // namespace selvara
