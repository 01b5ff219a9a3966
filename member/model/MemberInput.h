// What the design run and the sheets ask of the input that they belong to.
#pragma once
#include "clsInput.h"

namespace selvara {

class MemberInput {
public:
    virtual ~MemberInput() = default;
    virtual bool IsLattica() const = 0;  // the designer chose an open-web truss
    virtual const clsInput& InputDetail(int copy = currentCopy) const = 0;
    virtual bool BatchPrintingInProgress() const = 0;  // nobody is there to answer questions
};

}  // namespace selvara
