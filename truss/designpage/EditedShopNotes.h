// The shop notes of a designed truss while they are edited: those of the program first, then the user's.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class EditedShopNotes {
public:
    struct Note {
        std::string text;
        bool bProgramGenerated = false;
    };
    enum class Direction { up, down };
    // Edits a note, and answers its new text, or none for Cancel.
    using Editor = std::function<std::optional<std::string>(const Note&)>;

    explicit EditedShopNotes(TrussWorkspace& workspace) : workspace(workspace) {}

    void FillShopNotesList();  // drops every change

    bool isUsable() const { return usable; }  // there is a design
    bool isChanged() const { return changed; }
    std::vector<std::string> lines() const;
    int chosen() const { return place; }  // from 0; -1 for none
    void choose(int newPlace) { place = newPlace; }

    std::string kindOfChosen() const;
    bool isUserNoteChosen() const { return place >= programNoteCount(); }
    bool mayEdit() const { return usable && (place < 0 || isUserNoteChosen()); }
    bool mayMove(Direction direction) const;

    void edit(const Editor& editor);
    void insert(const Editor& editor);
    void remove();
    void MoveShopNote(Direction direction);
    void AddShopNoteToList(platform::Text note);  // of a macro

    void StoreShopNotesList();  // after a failure, which is told, the changes are still there

private:
    int count() const { return static_cast<int>(notes.size()); }
    int programNoteCount() const;
    bool requireChoice();
    bool confirmRemoval();
    void insertAt(int newPlace, platform::Text text);
    ShopNoteLists CollectShopNotes() const;

    TrussWorkspace& workspace;
    Services& services = workspace.services;

    std::vector<Note> notes;
    int place = -1;
    bool usable = false, changed = false;
    bool removesWithoutAsking = false;
};

}  // namespace trelvapi
