/*
 * Keeps a working copy of a designed truss's shop notes, which is filled from the design record,
 * edited in memory and written back only by StoreShopNotesList(). The program's notes stand before
 * the user's, and programNoteCount() is the border that inserting and moving respect. The chosen
 * place follows a note that is inserted or moved. Changing the list marks it as changed; filling
 * it again or storing it clears the mark.
 */
#include "EditedShopNotes.h"

#include <algorithm>

#include "DesignCommand.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/services/ErrorTraps.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textNeedsDesign{7001}, textProgramNote{7002}, textUserNote{7003};
constexpr TextId titleShopNotes{7501}, titleProgramNote{7502}, titleRemoval{7503};
constexpr TextId textChooseNote{7504}, textCannotRemove{7505}, textRemove{7506}, textDoNotAskAgain{7507};
constexpr TextId textNotCompleted{48503};

}  // namespace

void EditedShopNotes::FillShopNotesList() {
    notes.clear();
    // Reset before the check for a design, so that nothing of an earlier truss remains. The wish
    // not to be asked about removals is kept.
    place = -1;
    changed = false;
    usable = workspace.isDesigned();
    if (!usable) return;
    const ShopNoteLists& stored = workspace.records.design.ShopNotes;
    for (const std::string& text : stored.ProgramNotes) notes.push_back({text, true});
    for (const std::string& text : stored.UserNotes) notes.push_back({text, false});
}

std::vector<std::string> EditedShopNotes::lines() const {
    if (!usable) return {services.texts.caption(textNeedsDesign)};
    std::vector<std::string> texts;
    for (const Note& note : notes) texts.push_back(note.text);
    return texts;
}

int EditedShopNotes::programNoteCount() const {
    return static_cast<int>(std::ranges::count(notes, true, &Note::bProgramGenerated));
}

std::string EditedShopNotes::kindOfChosen() const {
    return place < 0 ? "" : services.texts.caption(isUserNoteChosen() ? textUserNote : textProgramNote);
}

bool EditedShopNotes::mayMove(Direction direction) const {
    // With three notes of the program and five in all, place 3 cannot go up nor place 4 down. A
    // place of -1 is below any count, so it never passes as a user's note.
    return isUserNoteChosen() && place != (direction == Direction::up ? programNoteCount() : count() - 1);
}

bool EditedShopNotes::requireChoice() {
    if (place >= 0) return true;
    prompt(services, services.texts.caption(textChooseNote), boxInformation,
           services.texts.caption(titleShopNotes));
    return false;
}

void EditedShopNotes::edit(const Editor& editor) {
    if (!requireChoice()) return;
    Note& note = notes.at(place);
    // Cancel gives no text and leaves both the note and the changed mark alone.
    if (const std::optional<std::string> text = editor(note)) {
        note.text = *text;
        changed = true;
    }
}

void EditedShopNotes::insert(const Editor& editor) {
    // The new note goes behind the chosen one but not before the border: with three program notes,
    // choosing place 0 gives max(1, 3) = 3.
    if (const std::optional<std::string> text = editor({}))
        insertAt(std::max(place + 1, programNoteCount()), *text);
}

void EditedShopNotes::AddShopNoteToList(Text note) {
    // Without program notes the macro's note goes second, behind the user's first; count() limits
    // this to 0 in an empty list.
    insertAt(std::min(std::max(programNoteCount(), 1), count()), note);
}

void EditedShopNotes::insertAt(int newPlace, Text text) {
    // Only the text is given, so bProgramGenerated stays false and the note is the user's.
    // newPlace must lie between 0 and count().
    notes.insert(notes.begin() + newPlace, {std::string(text)});
    place = newPlace;
    changed = true;
}

void EditedShopNotes::remove() {
    if (!requireChoice()) return;
    if (!isUserNoteChosen()) {
        const TextDatabase& texts = services.texts;
        prompt(services, texts.caption(textCannotRemove), boxInformation, texts.caption(titleProgramNote));
        return;
    }
    // Read before the question, which may itself switch the asking off. The removal that was just
    // confirmed still counts as asked and moves the choice one up, from 3 to 2.
    const bool asks = !removesWithoutAsking;
    if (asks && !confirmRemoval()) return;
    notes.erase(notes.begin() + place);
    place = asks ? place - 1 : -1;  // so that a second click removes nothing unasked
    changed = true;
}

bool EditedShopNotes::confirmRemoval() {
    quenmar::cfrmMessage& question = workspace.forms.gfrmMessage;
    question.sFormCaption = services.texts.caption(titleRemoval);
    question.sPrompt(services.texts.caption(textRemove));
    question.sCheckBoxCaption = services.texts.caption(textDoNotAskAgain);
    question.nCheckBoxVisible = true;
    // The form is shared and keeps its last value, so the tick is cleared before each question.
    question.nCheckBoxValue = 0;
    question.Show();
    if (question.nButtonPushed != answerYes) return false;
    // The tick counts only together with Yes; after any other answer the next removal asks again.
    removesWithoutAsking = question.nCheckBoxValue == 1;
    return true;
}

void EditedShopNotes::MoveShopNote(Direction direction) {
    if (!mayMove(direction)) return services.host.beep();
    // The choice moves along with the note, so repeated calls carry the same note on.
    const int from = std::exchange(place, direction == Direction::up ? place - 1 : place + 1);
    std::swap(notes.at(from), notes.at(place));
    changed = true;
}

ShopNoteLists EditedShopNotes::CollectShopNotes() const {
    ShopNoteLists lists;
    for (const Note& note : notes)
        (note.bProgramGenerated ? lists.ProgramNotes : lists.UserNotes).add(note.text);
    return lists;
}

void EditedShopNotes::StoreShopNotesList() {
    JobRecords& records = workspace.records;
    const auto store = [&] {
        const ShopNoteLists lists = CollectShopNotes();
        // The file is written first: if that throws, the record and the changed mark stay as they
        // were, and the user can try again.
        SaveShopNotes(workspace.engine.job, records.identity.MemberTypeIDIndex, JoinShopNotes(lists));
        records.design.ShopNotes = lists;
        changed = false;
        RefreshDesignLists(workspace);
    };
    trapped(services, store, [this](const Error&) { prompt(services, textNotCompleted); });
}

}  // namespace trelvapi
