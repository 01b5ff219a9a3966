// Project headers that are held with unsaved changes, while other programs may change the file.
#pragma once
#include "member/model/clsInputProject.h"

namespace selvara {

template <auto... Fields>
struct HeaderFields {
    static void copy(ProjectHeader& to, const ProjectHeader& from) { ((to.*Fields = from.*Fields), ...); }

    static bool areEqual(const ProjectHeader& a, const ProjectHeader& b) {
        return ((a.*Fields == b.*Fields) && ...);
    }

    // What nobody has entered here becomes what the file holds by now.
    static void follow(clsInputProject& header, const ProjectHeader& stored) {
        ProjectHeader& saved = *header.InputProject(savedCopy);
        ((header.*Fields = header.*Fields == saved.*Fields ? stored.*Fields : header.*Fields), ...);
        copy(saved, stored);
    }
};

// All projects of a file share these.
using JobFields = HeaderFields<&ProjectHeader::JobNo, &ProjectHeader::Location, &ProjectHeader::Designer,
                               &ProjectHeader::BuildingCode>;
using OwnFields = HeaderFields<&ProjectHeader::Project, &ProjectHeader::ProjectDesc>;

// What designers type into a header, as the window names it.
struct HeaderText {
    const char* name;
    std::string ProjectHeader::*text;
};
constexpr HeaderText headerTexts[] = {
    {"Job number", &ProjectHeader::JobNo},
    {"Project location", &ProjectHeader::Location},
    {"Designer", &ProjectHeader::Designer},
    {"Folder", &ProjectHeader::Project},
};

}  // namespace selvara
