// The user information of the truss in hand, while it is edited.
#pragma once
#include "truss/startup/Engine.h"
#include "truss/workspace/CtrlText.h"

namespace trelvapi {

class TrussUserLines {
public:
    explicit TrussUserLines(Engine& engine) : engine(engine) {}

    // Reads the lines of the truss, in which empty ones are closed up.
    void read() {
        const UserInformationLines stored = SplitUserInformation(ReadUserInformation(engine.job, member()));
        lines = TextBoxToLines(engine.services, UserInformationText(stored));
    }
    void store() { SaveMemberUserInformation(engine.job, member(), lines); }

    UserInformationLines lines;

private:
    int member() const { return engine.records.identity.MemberTypeIDIndex; }

    Engine& engine;
};

}  // namespace trelvapi
