// The folders and types of the open file as the project tree shows them, saved or not.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Value.h"

namespace selvara {

struct ListedFolder;

enum class NodeKind : char { root = 'R', folder = 'P', type = 'M' };

// A folder and a type may have the same id. It is below 0 until the first save.
struct NodeKey {
    NodeKind kind = NodeKind::root;
    std::int32_t id = 0;

    std::string text() const;  // "Root", "P2", "M-3"
    bool operator==(const NodeKey&) const = default;
};

struct TypeNode {
    std::int32_t id = 0;
    std::string name;
    std::string image;    // "TypeJoist", "TypeBeam" or "TypeLattica"
    bool ticked = false;  // for the batch

    NodeKey key() const { return {NodeKind::type, id}; }
    bool operator==(const TypeNode&) const = default;
};

struct FolderNode {
    std::int32_t id = 0;
    std::string name;
    std::vector<TypeNode> types{};
    bool ticked = false;

    NodeKey key() const { return {NodeKind::folder, id}; }
    bool operator==(const FolderNode&) const = default;
};

// The root is the job. Without folders the tree has no root either.
struct Outline {
    std::string jobNumber;
    std::vector<FolderNode> folders;
    bool ticked = false;

    // These answer null when there is no such node.
    const FolderNode* folderOf(NodeKey node) const;  // the folder itself, or the one that holds the type
    FolderNode* folderOf(NodeKey node);
    TypeNode* FirstTypeNode(NodeKey node);  // the type itself, or the first one below the node

    std::int32_t HighestNodeID() const;  // without its sign
    int CountCheckedTypes() const;
    void tick(NodeKey node, bool state);  // with all that is below it
    // The type that now stands in the place of one that the former outline had, or else next to it.
    NodeKey neighbourOf(NodeKey type, const Outline& former) const;

    bool operator==(const Outline&) const = default;
};

// The tree of these folders. What the former one had keeps its place and its tick. What is new comes last, a
// type with the tick of its folder, and a folder with that of the job.
Outline SetupTreeView(std::vector<ListedFolder> folders, const Outline& former = {});
std::string TreeImageForSeries(platform::Text series);

// Leaves out the characters that the name of a file or folder cannot hold.
std::string cleanedName(platform::Text name);

}  // namespace selvara
