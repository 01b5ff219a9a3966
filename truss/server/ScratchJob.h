// The job file in which the server designs. It lasts for one request of the client.
#pragma once
#include "truss/startup/Engine.h"

namespace trelvapi {

inline constexpr auto& scratchProjectNumber = templateProjectNumber;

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

private:
    void create();

    Engine& engine;
    platform::Path file;
};

}  // namespace trelvapi
