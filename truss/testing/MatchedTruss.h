// Two trusses of one delivery: "A", which is designed first, and "B", which is matched to it. Whoever
// includes this also links truss_matching.
#pragma once
#include "DesignedTruss.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/matching/MatchedDesign.h"

namespace trelvapi {

struct MatchedTruss : DesignedTruss {
    explicit MatchedTruss(Fixture fixture = Fixture::installed) : DesignedTruss(fixture) {
        job.JobDB.file().run(
            {"INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID) "
             "SELECT ProjectNumber, ReleaseNumber, AreaName, 'B' FROM MasterIndex"});
        job.JobDB.file().run({"INSERT INTO TrussIDInfo (MemberTypeIDIndex) VALUES (2)"});
    }

    // Designs and saves A. Answers False when it does not pass.
    bool designOther(const TrussShape& shape) {
        choose("A", 1, MatchingMode::independent);
        design(shape);
        other = {records, model};
        const FinishedDesign finished{
            model, run.properties, {.failureReasons = ""}, forms.gfrmDesign.lstOverLoaded};
        return passes() && SaveMember(services, job, records, finished, InputCopy::saveFirst);
    }

    // Makes B the truss in work, in the job file and in the forms.
    void enterMatched(MatchingMode mode, const TrussShape& shape) {
        choose("B", 2, mode);
        giveShape(shape, records.input);
        prepare();
    }

    // Designs B as the Design command does. Answers why the run stopped.
    std::optional<RunStop> designMatched(MatchingMode mode, const TrussShape& shape) {
        enterMatched(mode, shape);
        DesignContext inWork = context();
        match = MatchToTruss(inWork);
        if (!match) return RunStop{StopReason::input};
        inWork.matchTo = match->matchTo;
        return matchesPanels(mode) ? DesignTruss(inWork, *match) : AutomatedAnalysis(inWork);
    }

    struct {
        JobRecords records;
        TrussModel model;
    } other;
    std::optional<Match> match;

private:
    void choose(const char* mark, int index, MatchingMode mode) {
        records.identity.MemberTypeID = mark;
        records.identity.MemberTypeIDIndex = index;
        records.input.Matching = mode;
        records.input.MatchToTypeID = "A";
        records.input.Camber = mode == MatchingMode::independent ? CamberMode::standard : CamberMode::matched;
    }
};

}  // namespace trelvapi
