// For tests of what windows do: a started engine with a fixture's job file open, and its truss read.
#pragma once
#include <gtest/gtest.h>

#include <utility>

#include "StoredTruss.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

class DialogTest : public testing::Test {
protected:
    explicit DialogTest(Fixture fixture = Fixture::sample) : host(fixture) {
        EXPECT_TRUE(engine.start());
        job = openJobFile(host.newJobFile());
        job.JobDB.file().read({"PRAGMA synchronous = off"});
        readFixtureTruss(services, job, engine.PropertyDB, records);
    }

    std::string wording(int number) const { return services.texts.caption(TextId(number)); }

    // The texts of the message boxes since the last call, with line feeds between them.
    std::string said() {
        std::string texts;
        for (const auto& box : std::exchange(host.asked, {})) texts += (texts.empty() ? "" : "\n") + box.text;
        return texts;
    }

    TrussHost host;
    Engine engine{host};
    Services& services = engine.services;
    JobFile& job = engine.job;
    JobRecords& records = engine.records;
    MessageRoutine::Shown shown{services.messages, host};  // as while a window is open
};

}  // namespace trelvapi
