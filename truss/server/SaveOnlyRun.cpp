#include "SaveOnlyRun.h"

#include <functional>

#include "CTransferLoads.h"
#include "MemberTransfer.h"
#include "Refusal.h"
#include "SaveIntoJob.h"
#include "TextNumbers.h"
#include "truss/input/EndInputs.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/InputReader.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/projects/JobItemRecords.h"

namespace trelvapi {
namespace {

class SaveOnlyRun {
public:
    SaveOnlyRun(Engine& engine, mirevo::Member& member) : engine(engine), member(member) {}
    SaveOnlyRun(const SaveOnlyRun&) = delete;

    ~SaveOnlyRun() {
        attempt([this] { giveJobBack(); });
        engine.job = {};
    }

    // The transfer comes first, so that nobody makes a project for a truss that is then refused.
    void carryOut(const ByEnd<OverhangKind>& overhangs, JobWindows* windows) {
        SentTruss truss = transfer(overhangs);
        if (!windows || !windows->canBeShown()) quit(textNoDisplay);
        // The windows work on the records of the job, and for the program's own user.
        engine.records = {};
        engine.UserInformation = SplitUserInformation(ReadUserInformation(services));

        chooseProject(*windows);
        const std::optional<ChosenTruss> chosen = chooseTruss(*windows, truss);
        if (!chosen) quit(textNotSaved);
        name(truss, *chosen);
        heard([&] { saveIntoJob(services, engine.job, truss, *chosen, engine.UserInformation); });
        if (!giveJobBack()) quit(textNotCheckedIn);
        tellClient(truss.records);
    }

private:
    [[noreturn]] void quit(TextId why) { stop(services, services.texts.sGetmessage(why)); }

    SentTruss transfer(const ByEnd<OverhangKind>& overhangs) {
        transferMember(member, engine, overhangs);
        JobRecords& records = engine.records;
        ErrorLines errors;
        FillGeneralDialog(engine.units, records.input, engine.forms.gfrmGeneral);
        UpdateEndGeometry(engine.units, engine.forms.gfrmGeneral, records.input, errors);
        if (errors.any()) stop(services, errors.text);
        TransferEndInputs(records.input, records.chords);
        SentTruss truss{records, TransferAPILoadsToLattica(member, *member.Products(1), engine)};
        requireLoadsOnChord(services, truss);
        return truss;
    }

    void chooseProject(JobWindows& windows) {
        for (;;) {
            if (!windows.chooseProject()) quit(textNotSaved);
            if (!isProgramsOwn(engine.job.NetDrive.DrivePath())) return;
            const MessageRoutine::Shown shown(services.messages, services.host);
            services.messages.ReportMessage(services.texts.sGetmessage(textOtherFolder),
                                            platform::boxInformation);
        }
    }

    bool isProgramsOwn(const platform::Path& folder) const {
        std::error_code missing;
        return std::filesystem::equivalent(folder, services.ProgramFolder(), missing) ||
               std::filesystem::equivalent(folder, services.DataFolder(), missing);
    }

    std::optional<ChosenTruss> chooseTruss(JobWindows& windows, const SentTruss& truss) {
        std::optional<ChosenTruss> chosen;
        try {
            if (windows.confirmDefaults()) {
                requireOwnCode(truss.records.project);
                chosen = windows.chooseTruss({member.MemberTypeID, truss.records.input.Quantity});
            }
        } catch (...) {
            attempt([this] { takeBackTrusses(); });
            throw;
        }
        heard([this] { takeBackTrusses(); });
        return chosen;
    }

    // Whichever truss is chosen, another with input would be affected.
    void requireOwnCode(const ProjectDesignInput& sent) {
        if (trussesWithInput(engine.job).size() > 1)
            heard([&] { requireCodeOfProject(services, engine.job, identity, sent); });
    }

    // A delivery is made with a copy of another truss, which must not pass for one of the project. The chosen
    // delivery is made again, with the client's truss in it. What another program has saved meanwhile stays.
    void takeBackTrusses() {
        JobFile& job = engine.job;
        if (job.TrussesMade.empty() || !job.JobDB.isOpen()) return;
        job.JobDB.file().together([&] {
            platform::Rows rows = GetMemberTypeIDIndexList(job, keysOf(identity), JobLevel::project);
            for (; rows.any(); rows.next()) {
                if (!job.TrussesMade.contains(platform::as<int>(rows["MemberTypeIDIndex"]))) continue;
                const MemberKeys made{textOf(rows["ProjectNumber"]), textOf(rows["ReleaseNumber"]),
                                      textOf(rows["AreaName"]), textOf(rows["MemberTypeID"])};
                deleteJobItem(
                    job, made,
                    bAtMostOneJobItem(job, made, JobLevel::member) ? JobLevel::release : JobLevel::member);
            }
        });
        job.TrussesMade.clear();
    }

    void name(SentTruss& truss, const ChosenTruss& chosen) {
        JobIdentity& named = truss.records.identity;
        named = identity;
        named.ReleaseNumber = chosen.keys.ReleaseNumber;
        named.AreaName = chosen.keys.AreaName;
        named.MemberTypeID = chosen.keys.MemberTypeID;
        truss.records.input.Quantity = chosen.Quantity;
        for (TrussLoadGroup& group : truss.groups) group.LoadGroupTrussQuantity = chosen.Quantity;
    }

    // The person at the windows hears why a truss is not saved, and not the client alone.
    void heard(const std::function<void()>& steps) {
        const MessageRoutine::Shown shown(services.messages, services.host);
        try {
            steps();
        } catch (const platform::Error& error) {
            services.host.ask(error.what(), platform::boxCritical);
            throw;
        }
    }

    // The person who chose the job hears what its check-in has to say. One that has failed leaves the local
    // copy, or the server's file hidden.
    bool giveJobBack() {
        const cNetDrive& drive = engine.job.NetDrive;
        const bool wasCheckedOut = drive.NetworkDrive();
        const platform::Path local = drive.OpenName(), onServer = drive.DrivePath() / local.filename();
        const MessageRoutine::Shown shown(services.messages, services.host);
        CloseJobDatabase(engine.job);
        return !wasCheckedOut || (isRealFile(onServer) && !isRealFile(local));
    }

    void tellClient(const JobRecords& saved) {
        mirevo::Settings& settings = *member.Settings();
        settings.ProjectNumber = saved.identity.ProjectNumber;
        settings.ProjectName = saved.identity.ProjectName;
        settings.ProjectLocation = saved.identity.CityState;
        settings.ReleaseNumber = saved.identity.ReleaseNumber;
        member.MemberTypeID = saved.identity.MemberTypeID;
        member.Products(1)->Quantity = saved.input.Quantity;
    }

    Engine& engine;
    mirevo::Member& member;
    Services& services = engine.services;
    const JobIdentity& identity = engine.records.identity;  // as the windows leave it
};

}  // namespace

void runSaveOnly(Engine& engine, mirevo::Member& member, const ByEnd<OverhangKind>& overhangs,
                 JobWindows* windows) {
    SaveOnlyRun(engine, member).carryOut(overhangs, windows);
}

}  // namespace trelvapi
