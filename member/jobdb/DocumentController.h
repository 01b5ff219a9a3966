// What the cursors of a project file know of the document controller that holds them.
#pragma once

namespace selvara {

class clsMember;

// Only a document controller moves a cursor to another row, so those calls ask for the caller.
class DocumentController {
public:
    virtual ~DocumentController() = default;
    virtual const clsMember* currentMember() const = 0;  // null when none is selected
};

}  // namespace selvara
