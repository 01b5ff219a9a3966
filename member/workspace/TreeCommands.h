// Renaming, adding, copying and deleting folders and types. Each command works on the selected node, and does
// nothing on a node of another kind. Nothing reaches the file before it is saved.
#pragma once
#include "Workspace.h"

namespace selvara {

// The name is cleaned and cut to what the file holds; the outline shows what became of it.
void renameSelected(Workspace& workspace, platform::Text name);

// These answer true when there is a new type. It is selected and shown, and waits for its name.
bool addFolder(Workspace& workspace);  // on the root; asks for the folder's name
bool addType(Workspace& workspace);    // on a folder, or on one of its types
bool copyType(Workspace& workspace);

// These ask first, and keep the last type of the file.
void deleteType(Workspace& workspace);
void deleteFolder(Workspace& workspace);  // on a folder, or on one of its types

}  // namespace selvara
