// What a designer waits for in a project file of many members: opening it costs as much as its tree of names,
// and selecting, saving, adding and deleting one member as much as that member.
#include <benchmark/benchmark.h>

#include "member/jobdb/ProjectFile.h"
#include "member/jobdb/clsMember.h"
#include "member/jobdb/clsProject.h"
#include "member/products/clsSystem.h"
#include "member/services/Services.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// Prepares a project file with the wanted number of members and times the daily work on it. Unlike
// plain SQL rows, these members are cloned and saved through clsMember, so they have the loads and
// holes that a save writes. The benchmarks reach a member through a cursor on the shared
// connection, and save through the same steps as the constructor. The connection is open once the
// constructor is done; a benchmark that opens the file itself has to close it first.
class Job : public DocumentController {
public:
    explicit Job(int members) {
        platform::copyFile(services.application.Path(platform::Folder::commonData) / "Default.sys", path);
        file.dbConnect(path);
        clsMember first = member(1);
        // Read once from member 1, then saved into every copy, so that the members differ in their
        // marks and not in their size.
        const MemberValues values = first.values();
        clsLoading loads;
        // Three point loads at 2, 4 and 6, and one hole below, give each added member rows to read
        // and write.
        for (float place : {2.0f, 4.0f, 6.0f})
            loads.Append({.TypeCode = "P", .StartingLL = 500, .StartLocation = place});
        clsHoles holes;
        holes.Append({.Height = 4, .Width = 4, .Location = 3});
        // Groups the saves of all members; each save has a group of its own inside this one.
        file.dbConnection().together([&] {
            // Starts at 2, as member 1 came with Default.sys. For 50 members this adds 49, marked
            // J2 to J50.
            for (int id = 2; id <= members; ++id) {
                clsMember added = first.Clone();
                added.AddMark("J" + std::to_string(id));
                save(added, values, loads, holes);
            }
        });
    }
    // No member is being edited here, so there is none to hand out.
    const clsMember* currentMember() const override { return nullptr; }

    clsMember member(std::int32_t id) {
        clsMember cursor;
        // The cursor needs its file first, then the project, and last the member to look up in it.
        // It keeps a pointer to file, so it must not outlive the Job.
        cursor.DataSource(&file);
        cursor.ProjectID(1);
        cursor.MarkID(*this, id);
        return cursor;
    }
    static void save(clsMember& cursor, const MemberValues& values, const clsLoading& loads,
                     const clsHoles& holes) {
        // All parts of the member are written as one group. The loads and holes are handed over as
        // complete lists of rows, not as changes.
        cursor.together([&](clsMember& member) {
            member.SaveAppClass(values);
            member.updateProduct(values);
            member.UpdateGeometry(values);
            member.UpdateLoads(loads.GetRows(allLoads));
            member.UpdateHoles(holes.GetRows());
        });
    }

    // The order of declaration is the order of construction: services need the host, system the
    // services, properties both, and path the folders of the host. file comes last and is
    // therefore destroyed first.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    const platform::Path path = host.folders / "Job.qzd";
    cJetODBC file{host};
};

void OpenAndListMembers(benchmark::State& state) {
    Job job(static_cast<int>(state.range(0)));
    // The constructor leaves the file connected, but each pass has to begin with a closed one, as
    // it does again after the disconnect at its end.
    job.file.dbDisconnect();
    for (auto _ : state) {
        // Part of the measured time, since it works on the path before the connection is opened.
        UpgradeProjectDatabase(job.path, job.properties);
        job.file.dbConnect(job.path);
        clsProject project(job.properties);
        project.DataSource(&job.file);
        benchmark::DoNotOptimize(project.PickList(projectRecord));
        benchmark::DoNotOptimize(project.PickList(spansRecord, 1));
        project.CloseProject();
        job.file.dbDisconnect();
    }
}

void SelectMember(benchmark::State& state) {
    Job job(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        // A member from the middle of the file: 25 of 50, or 2500 of 5000. A new cursor in each
        // pass makes it look the member up again.
        const clsMember member = job.member(static_cast<std::int32_t>(state.range(0)) / 2);
        benchmark::DoNotOptimize(member.values());
        benchmark::DoNotOptimize(member.GetRows(allLoads));
        benchmark::DoNotOptimize(member.GetRows(holeRecords));
    }
}

void ChangeAndSaveMember(benchmark::State& state) {
    Job job(static_cast<int>(state.range(0)));
    clsMember member = job.member(static_cast<std::int32_t>(state.range(0)) / 2);
    MemberValues values = member.values();
    clsLoading loads;
    loads.SetRows(member.GetRows(allLoads));
    clsHoles holes;
    holes.SetRows(member.GetRows(holeRecords));
    for (auto _ : state) {
        // The span grows in every pass, so no save writes the values that are already stored.
        values.Span[1] += 0.25f;
        Job::save(member, values, loads, holes);
    }
}

void SaveProject(benchmark::State& state) {
    Job job(static_cast<int>(state.range(0)));
    clsProject project(job.properties);
    project.DataSource(&job.file);
    project.ProjectID(job, 1);
    ProjectHeader header = project.header();
    for (auto _ : state) {
        // Switches between two numbers, so that each save has a changed header to write.
        header.JobNo = header.JobNo == "1" ? "2" : "1";
        project.SaveProject(header, true);
    }
}

void AddAndDeleteMember(benchmark::State& state) {
    Job job(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        // The ID -1 stands for no stored member; AddMark then makes the new one. Deleting it in
        // the same pass keeps the file at its size, so later passes do not cost more.
        clsMember member = job.member(-1);
        member.AddMark("J");
        member.DeleteMark();
    }
}

// The same three sizes for each benchmark show whether its time grows with the file or only with
// the one member.
#define FOR_GROWING_FILES(what) BENCHMARK(what)->Arg(50)->Arg(500)->Arg(5000)->Unit(benchmark::kMicrosecond)
FOR_GROWING_FILES(OpenAndListMembers);
FOR_GROWING_FILES(SelectMember);
FOR_GROWING_FILES(ChangeAndSaveMember);
FOR_GROWING_FILES(SaveProject);
FOR_GROWING_FILES(AddAndDeleteMember);

}  // namespace
}  // namespace selvara
