// What a file dialog asks for.
#pragma once
#include "Files.h"

namespace platform {

struct FileRequest {
    enum Purpose {
        open,       // a file that exists
        create,     // any name
        overwrite,  // any name; the user is asked before the answer is a file that exists
    };
    Purpose purpose = open;
    std::string title = {};
    Path folder = {};       // where the dialog starts
    std::string name = {};  // that it proposes
    // Names and patterns in turn: "PDF Files (*.pdf)|*.pdf|All Files (*.*)|*.*".
    std::string filter = {};
    std::string extension = {};  // "qzd", which a new name gets unless it has it
};

}  // namespace platform
