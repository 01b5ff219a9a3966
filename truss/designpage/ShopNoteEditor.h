// One shop note while it is written: a single line, in capitals when it is the program's and in small letters
// when it is the user's.
#pragma once
#include <string>
#include <vector>

#include "truss/services/Services.h"

namespace trelvapi {

struct ShopNoteRequest {
    enum Mode { edit = 1, add = 2 };

    Mode nMode = add;
    bool bProgramGenerated = false;
    std::string sShopNote = {};
};

class ShopNoteEditor {
public:
    static constexpr int mostCharacters = 255;

    ShopNoteEditor(Services& services, const ShopNoteRequest& request)
        : services(services), request(request) {}

    std::string caption() const;
    bool offersStandardNotes() const { return !request.bProgramGenerated; }
    std::vector<std::string> standardNotes() const;

    const std::string& text() const { return typed; }
    void enter(platform::Text text);  // "|" and line breaks become blanks

    // Finishes the note. Answers False for a note of the program that was emptied: the user is told, and the
    // old text is back.
    bool confirm();
    std::string sShopNote() const;

private:
    Services& services;
    const ShopNoteRequest request;
    std::string typed = request.sShopNote;
};

}  // namespace trelvapi
