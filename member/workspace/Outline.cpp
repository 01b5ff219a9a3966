#include "Outline.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <map>
#include <utility>

#include "member/app/clsArdeno.h"
#include "member/editing/MemberKind.h"

namespace selvara {
namespace {

// The nodes of an outline by their ids; one that was stored since then is found by its earlier one.
class FormerNodes {
public:
    explicit FormerNodes(const Outline& outline) {
        for (const FolderNode& folder : outline.folders) {
            note(folder);
            for (const TypeNode& type : folder.types) note(type);
        }
    }

    struct Node {
        int place = INT_MAX;
        bool ticked = false;
    };
    Node operator()(NodeKind kind, const auto& listed) const {
        auto found = nodes.find({kind, listed.id});
        if (found == nodes.end()) found = nodes.find({kind, listed.earlierID});
        return found == nodes.end() ? Node() : found->second;
    }
    void sort(NodeKind kind, auto& list) const {
        std::ranges::stable_sort(list, {}, [&](const auto& listed) { return (*this)(kind, listed).place; });
    }

private:
    void note(const auto& node) {
        nodes[{node.key().kind, node.id}] = {static_cast<int>(nodes.size()), node.ticked};
    }

    std::map<std::pair<NodeKind, std::int32_t>, Node> nodes;
};

}  // namespace

std::string NodeKey::text() const {
    return kind == NodeKind::root ? "Root" : static_cast<char>(kind) + std::to_string(id);
}

const FolderNode* Outline::folderOf(NodeKey node) const {
    const auto found = std::ranges::find_if(folders, [node](const FolderNode& folder) {
        return folder.key() == node || std::ranges::count(folder.types, node, &TypeNode::key) > 0;
    });
    return found == folders.end() ? nullptr : &*found;
}

FolderNode* Outline::folderOf(NodeKey node) {
    return const_cast<FolderNode*>(std::as_const(*this).folderOf(node));
}

TypeNode* Outline::FirstTypeNode(NodeKey node) {
    for (FolderNode& folder : folders)
        for (TypeNode& type : folder.types)
            if (node.kind == NodeKind::root || node == folder.key() || node == type.key()) return &type;
    return nullptr;
}

std::int32_t Outline::HighestNodeID() const {
    std::int32_t highest = 0;
    for (const FolderNode& folder : folders) {
        highest = std::max(highest, std::abs(folder.id));
        for (const TypeNode& type : folder.types) highest = std::max(highest, std::abs(type.id));
    }
    return highest;
}

int Outline::CountCheckedTypes() const {
    int count = 0;
    for (const FolderNode& folder : folders)
        count += static_cast<int>(std::ranges::count_if(folder.types, &TypeNode::ticked));
    return count;
}

void Outline::tick(NodeKey node, bool state) {
    const bool all = node.kind == NodeKind::root;
    if (all) ticked = state;
    for (FolderNode& folder : folders) {
        const bool wholeFolder = all || node == folder.key();
        if (wholeFolder) folder.ticked = state;
        for (TypeNode& type : folder.types)
            if (wholeFolder || node == type.key()) type.ticked = state;
    }
}

NodeKey Outline::neighbourOf(NodeKey type, const Outline& former) const {
    const FolderNode* left = former.folderOf(type);
    if (!left) return folders.front().types.front().key();
    const FolderNode* folder = folderOf(left->key());
    const auto place = std::ranges::find(left->types, type, &TypeNode::key) - left->types.begin();
    if (folder) return folder->types[std::min(place, std::ssize(folder->types) - 1)].key();
    const auto folderPlace = left - former.folders.data();
    return folders[std::min(folderPlace, std::ssize(folders) - 1)].types.front().key();
}

Outline SetupTreeView(std::vector<ListedFolder> folders, const Outline& former) {
    const FormerNodes formerNodes(former);
    Outline outline{former.jobNumber, {}, former.ticked};
    formerNodes.sort(NodeKind::folder, folders);
    for (ListedFolder& folder : folders) {
        FolderNode node{folder.id, folder.name, {}, formerNodes(NodeKind::folder, folder).ticked};
        formerNodes.sort(NodeKind::type, folder.types);
        for (const ListedType& type : folder.types)
            node.types.push_back({type.id, type.name, TreeImageForSeries(type.series),
                                  formerNodes(NodeKind::type, type).ticked});
        outline.folders.push_back(std::move(node));
    }
    return outline;
}

std::string TreeImageForSeries(platform::Text series) {
    const ProductFamily family = familyOf(series);
    return family == ProductFamily::openWebTruss ? "TypeLattica"
           : family == ProductFamily::iJoist     ? "TypeJoist"
                                                 : "TypeBeam";
}

std::string cleanedName(platform::Text name) {
    constexpr platform::Text forbidden = "*|\\:<>?/\"\x7f";
    std::string cleaned(name);
    std::erase_if(cleaned, [forbidden](char c) {
        return static_cast<unsigned char>(c) < ' ' || forbidden.find(c) != platform::Text::npos;
    });
    return cleaned;
}

}  // namespace selvara
