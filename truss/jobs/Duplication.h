// What the duplicate window does: it copies a delivery of the open project to a new number. The current truss
// stays what it is.
#pragma once
#include <string>
#include <vector>

#include "truss/projects/DeliveryCopy.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

class Duplication {
public:
    explicit Duplication(Engine& engine) : engine(engine) {}

    void open();  // with the current delivery as the source

    const MemberKeys& source() const { return chosen; }
    const std::vector<std::string>& deliveries() const { return releases; }
    const std::vector<std::string>& members() const { return marks; }  // of the source
    const std::string& newNumber() const { return typed; }

    void chooseSource(const std::string& delivery);  // which is also proposed as the new number
    void enterNewNumber(platform::Text number) { typed = number; }

    // Copies all trusses of the source or none, and tells why not. After a failure it answers the lines of
    // its cause.
    std::vector<std::string> duplicate(const CopyProgress& copied = {});

private:
    bool mayDuplicate();
    std::string DuplicationFailureText() const;

    Engine& engine;
    Services& services = engine.services;
    MemberKeys chosen;
    std::vector<std::string> releases, marks;
    std::string typed;
};

}  // namespace trelvapi
