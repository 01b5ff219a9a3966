// Designs the members of an input file of the older calculator Quorbex, one after the other. It stores
// nothing.
#pragma once
#include <memory>

#include "clsArdeno.h"

namespace selvara {

class clsExternal {
public:
    clsExternal(Services& services, clsProperties& properties) : services(services), properties(properties) {}

    // For clients: asks for the file, and shows the log of the import when there is one. What the input or
    // the design refuses ends the import with its error.
    void TestImport();

    clsArdeno* lastMember() const { return member.get(); }  // null before the first one

private:
    class Record;  // one line, read by its columns
    // How far the member in work has been read.
    struct Progress {
        enum { header, supports, rest } next = header;
        int pointLoads = 0, partialLoads = 0, skipped = 0;  // records that are still to come
        int supportCount = 0;
        float overallLength = 0;
        bool isBeam = false, isAccepted = false;
    };

    platform::Path chooseFile() const;
    void readFile(const platform::Path& file);
    void readRecord(const Record& record);
    void readRest(const Record& record);
    void ReadHeaderRecord(const Record& record);
    void ReadSupportRecord(const Record& record);
    void ReadPointLoadRecord(const Record& record);
    void ReadPartialLoadRecord(const Record& record);
    void ReadHoleRecord(const Record& record);
    void appendUniformLoad(float live, float dead, float start, float end, float duration);
    void designIfAccepted();
    clsInputData& input() const { return member->InputData(); }

    Services& services;
    clsProperties& properties;
    std::unique_ptr<clsArdeno> member;
    Progress progress;
};

}  // namespace selvara
