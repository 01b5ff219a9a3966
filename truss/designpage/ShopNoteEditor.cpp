/*
 * Holds the text of one shop note from the request until it is confirmed. The text starts as the
 * request's note, each entry replaces it whole, and the case is applied when the finished note is
 * read.
 */
#include "ShopNoteEditor.h"

#include "truss/jobfiles/StoredField.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionProgramNote{7013}, captionUserNote{7014}, captionNewNote{7015};
constexpr TextId textEmptyProgramNote{7511}, titleProgramNote{7502};

}  // namespace

std::string ShopNoteEditor::caption() const {
    // A new note has one caption, whoever it belongs to.
    if (request.nMode != ShopNoteRequest::edit) return services.texts.caption(captionNewNote);
    return services.texts.caption(request.bProgramGenerated ? captionProgramNote : captionUserNote);
}

std::vector<std::string> ShopNoteEditor::standardNotes() const {
    std::vector<std::string> notes;
    for (Rows rows = services.texts.TextDB().read("qryShopNoteDefaultList"); rows.any(); rows.next()) {
        const Value note = rows[ScreenLanguage];
        // A row without a note stays in the list as a blank, so the list keeps one entry for each
        // row.
        notes.push_back(isNull(note) ? " " : lower(textOf(note)));
    }
    return notes;
}

void ShopNoteEditor::enter(Text text) {
    typed = asOneField(text);
}

bool ShopNoteEditor::confirm() {
    // A user's note may be empty; only the program's must keep a text.
    if (!request.bProgramGenerated || !typed.empty()) return true;
    // Put back before the box appears, so that the old text is in place when the user returns to
    // the note.
    typed = request.sShopNote;
    const TextDatabase& texts = services.texts;
    prompt(services, texts.caption(textEmptyProgramNote), boxInformation, texts.caption(titleProgramNote));
    return false;
}

std::string ShopNoteEditor::sShopNote() const {
    // The typed text itself keeps its case: "one row" in a program note is handed over as "ONE
    // ROW".
    return request.bProgramGenerated ? upper(typed) : lower(typed);
}

}  // namespace trelvapi
