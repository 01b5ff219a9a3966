#include "SaveOnlyRun.h"

#include <set>

#include "CTransferLoads.h"
#include "EndInputs.h"
#include "FileCopies.h"
#include "GeneralForm.h"
#include "InputReader.h"
#include "JobItemRecords.h"
#include "MemberTransfer.h"
#include "Refusal.h"
#include "SaveIntoJob.h"
#include "TextNumbers.h"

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
    void carryOut(JobWindows* windows) {
        SentTruss truss = transfer();
        if (!windows || !windows->canBeShown()) quit(textNoDisplay);
        // The windows work on the records of the job, and for the program's own user.
        engine.records = {};
        engine.UserInformation = SplitUserInformation(ReadUserInformation(services));

        chooseProject(*windows);
        const std::set<int> trussesBefore = listedTrusses();
        if (!windows->confirmDefaults()) quit(textNotSaved);
        // Whichever is chosen, another would be affected; and no new one need be made to learn that.
        if (listedTrusses().size() > 1)
            requireCodeOfProject(services, engine.job, identity, truss.records.project);
        const std::optional<ChosenTruss> chosen = windows->chooseTruss();
        if (!chosen) quit(textNotSaved);

        name(truss, *chosen);
        save(truss, trussesBefore.contains(truss.records.identity.MemberTypeIDIndex));
        if (!giveJobBack()) quit(textNotCheckedIn);
        tellClient(truss.records);
    }

private:
    [[noreturn]] void quit(TextId why) { stop(services, services.texts.sGetmessage(why)); }

    SentTruss transfer() {
        transferMember(member, engine);
        JobRecords& records = engine.records;
        ErrorLines errors;
        FillGeneralDialog(engine.units, records.input, engine.forms.gfrmGeneral);
        UpdateEndGeometry(engine.units, engine.forms.gfrmGeneral, records.input, errors);
        if (errors.any()) stop(services, errors.text);
        TransferEndInputs(records.input, records.chords);
        return {records, TransferAPILoadsToLattica(member, *member.Products(1), engine)};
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
        return std::filesystem::equivalent(folder, services.ProgramFolder, missing) ||
               std::filesystem::equivalent(folder, services.DataFolder, missing);
    }

    // A truss that either window makes from here on is a new one.
    std::set<int> listedTrusses() const {
        std::set<int> indexes;
        platform::Rows rows = GetMemberTypeIDIndexList(engine.job, keysOf(identity), JobLevel::project);
        for (; rows.any(); rows.next()) indexes.insert(platform::as<int>(rows["MemberTypeIDIndex"]));
        return indexes;
    }

    void name(SentTruss& truss, const ChosenTruss& chosen) {
        JobIdentity& named = truss.records.identity;
        named = identity;
        named.ReleaseNumber = chosen.keys.ReleaseNumber;
        named.AreaName = chosen.keys.AreaName;
        named.MemberTypeID = chosen.keys.MemberTypeID;
        named.MemberTypeIDIndex = MemberTypeIDIndex(engine.job, keysOf(named));
        if (named.MemberTypeIDIndex == 0) quit(textNotSaved);

        if (chosen.Quantity == 0) return;
        truss.records.input.Quantity = chosen.Quantity;
        for (TrussLoadGroup& group : truss.groups) group.LoadGroupTrussQuantity = chosen.Quantity;
    }

    void save(SentTruss& truss, bool existed) try {
        saveIntoJob(services, engine.job, truss, existed);
    } catch (...) {
        if (!existed) attempt([&] { takeBack(keysOf(truss.records.identity)); });
        throw;
    }

    // A new truss is the copy of another until it is saved, and must not pass for the client's. But no
    // delivery is without one.
    void takeBack(const MemberKeys& created) {
        if (!bAtMostOneJobItem(engine.job, created, JobLevel::member))
            deleteJobItem(engine.job, created, JobLevel::member);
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

void runSaveOnly(Engine& engine, mirevo::Member& member, JobWindows* windows) {
    SaveOnlyRun(engine, member).carryOut(windows);
}

}  // namespace trelvapi
