// For tests of edits: the type of a new file is open. It is a glued floor joist Vek-I 210, 14 in deep, 20 ft
// long and 16 in apart, under 40 + 15 psf.
#pragma once
#include <functional>

#include "Editing.h"
#include "member/app/DocumentTest.h"

namespace selvara {

class EditingTest : public DocumentTest {
protected:
    EditingTest() { open(); }

    // Runs an edit as the window does, and answers all that the user was told: corrections and refusal.
    template <class Change, class... Entry>
    std::string edit(Change change, Entry... entry) {
        host.asked.clear();
        member.input().LoadDBInputBookmark();
        try {
            std::invoke(change, member, entry...);
        } catch (const platform::Error& refusal) {
            record() = member.input().InputDetail(bookmarkCopy).Clone(workingCopy);
            services.errors.EvaluateError(refusal);
        }
        member.input().applyInput();

        std::string told;
        for (const auto& box : host.asked) told += (told.empty() ? "" : "|") + box.text;
        return told;
    }

    void saveAndReopen() {
        document.save();
        document.DataSource(path);
        open();
    }

    clsInput& record() { return member.record(); }
    IDesign& design() { return document.OutputData().Design(); }

    const Editing member{document, services};

private:
    void open() {
        document.MarkID(1);
        member.input().applyInput();
    }
};

}  // namespace selvara
