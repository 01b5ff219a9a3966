// A fixture's truss on its way into a design: from the records to the forms, and back through the checks.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "StoredTruss.h"
#include "truss/records/RunOptions.h"
#include "truss/units/Units.h"

namespace trelvapi {

struct EnteredTruss : StoredTruss {
    explicit EnteredTruss(Fixture fixture = Fixture::sample);

    void fillForms();
    std::string readForms();  // the numbered lines of what is wrong
    std::string enter();      // both; change the records first

    Units units{services};
    quenmar::Forms forms;
    RunOptions options;
};

}  // namespace trelvapi
