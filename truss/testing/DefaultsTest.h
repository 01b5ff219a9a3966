// What the tests of the Defaults window share: two deliveries with a designed truss "A" each, and a look at
// the job file.
#pragma once
#include "DialogTest.h"
#include "platform/Texts.h"
#include "truss/defaults/ProjectDefaults.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/MemberSave.h"

namespace trelvapi {

template <class Base>
class WithTwoDeliveries : public Base {
protected:
    // Makes a residential floor that is not glued, with 10 and 5 psf dead load. The spans are 24 and 30 ft.
    WithTwoDeliveries() {
        run("UPDATE DesignParameterInfo SET MemberApplication = 1;"
            "INSERT INTO ReleaseInfo VALUES ('00000', '2', 'Roof')");
        JobRecords& first = this->records;
        first.parameters.MemberApplication = Application::residentialFloor;
        SaveProjectInfo(this->job, first, Copy::designed);
        SaveDesignParameters(this->services, this->job, parameterSetOf(first), first.parameters,
                             Copy::designed);
        saveAsDesigned(first);
        addTruss("2", "A", 360);
    }

    void addTruss(const std::string& release, const std::string& mark, double span) {
        platform::Database& file = this->job.JobDB.file();
        file.run(
            {"INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID) "
             "VALUES ('00000', ?, '** UNUSED **', ?)",
             {release, mark}});
        JobRecords truss = this->records;
        truss.identity.ReleaseNumber = release;
        truss.identity.MemberTypeID = mark;
        truss.identity.MemberTypeIDIndex = MemberTypeIDIndex(this->job, keysOf(truss.identity));
        truss.input.ReferenceSpan = span;
        SaveTrussInput(this->services, this->job, truss, {.addIfMissing = true});
        saveAsDesigned(truss);
    }

    void saveAsDesigned(const JobRecords& truss) {
        SaveTrussInput(this->services, this->job, truss, {Copy::designed, DesignStatus::withMessages});
    }

    void run(platform::Text script) { this->job.JobDB.file().runScript(script); }

    // Reads the rows of one column, with commas between them.
    std::string select(const std::string& rest) const {
        const platform::Rows rows = this->job.JobDB.file().read({"SELECT " + rest});
        return platform::join(columnTexts(rows, rows.columns().front().name), ", ");
    }
    std::string statuses() const { return select("MemberStatus FROM MasterIndex ORDER BY rowid"); }
    std::string rowsWritten() const { return select("total_changes() AS Written"); }
};

}  // namespace trelvapi
