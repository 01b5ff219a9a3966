// The job file in which the server designs. It lasts for one request of the client.
#pragma once
#include <optional>

#include "truss/startup/Engine.h"

namespace trelvapi {

inline constexpr auto& scratchProjectNumber = templateProjectNumber;

// The records that the trusses of a request mostly have in common.
struct SharedRecords {
    JobIdentity identity;
    ProjectDesignInput project;
    LoadDurationFactors durations;
    DesignParameterInput parameters;

    bool operator==(const SharedRecords&) const = default;
};

class ScratchJob {
public:
    // Closes a job that the engine has open. The folder exists, and is this server's alone.
    ScratchJob(Engine& engine, const platform::Path& folder);
    // Deletes the job file, and leaves the engine without a job.
    ~ScratchJob();
    ScratchJob(const ScratchJob&) = delete;

    // Makes the scratch job the engine's, and its one truss the truss in work. Only the first call makes the
    // file.
    void open();

    platform::Path folder() const { return file.parent_path(); }

    // The shared records of the truss in work, as the job gives them back. They are stored and read only when
    // they differ from those of the truss before.
    const SharedRecords& sharedRecords();

private:
    void create();

    Engine& engine;
    platform::Path file;
    std::optional<SharedRecords> given, readBack;  // of the truss before
};

}  // namespace trelvapi
