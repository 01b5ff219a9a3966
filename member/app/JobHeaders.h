// Project headers that are held with unsaved changes, while other programs may change the file.
#pragma once
#include "clsInputProject.h"

namespace selvara {

template <auto... Fields>
struct HeaderFields {
    static void copy(ProjectHeader& to, const ProjectHeader& from) { ((to.*Fields = from.*Fields), ...); }

    // Takes over what the file holds now, but for what was edited here.
    static void refresh(clsInputProject& header, const ProjectHeader& stored) {
        ProjectHeader& saved = *header.InputProject(2);
        const auto refreshField = [&](auto field) {
            if (header.*field == saved.*field) header.*field = stored.*field;
            saved.*field = stored.*field;
        };
        (refreshField(Fields), ...);
    }
};

// All projects of a file share these.
using JobFields = HeaderFields<&ProjectHeader::JobNo, &ProjectHeader::Location, &ProjectHeader::Designer,
                               &ProjectHeader::BuildingCode>;
using OwnFields = HeaderFields<&ProjectHeader::Project, &ProjectHeader::ProjectDesc>;

}  // namespace selvara
