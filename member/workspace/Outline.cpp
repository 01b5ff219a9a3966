/*
 * Searches, ticks and rebuilds a tree of two levels, folders and their types. A node is found by
 * kind and id together, since the id alone may occur twice. After a change SetupTreeView makes a
 * new tree from the listed folders and takes order and ticks from the former one; neighbourOf
 * compares two such trees to find a type to stand in for a lost one.
 */
#include "Outline.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <functional>
#include <map>
#include <utility>

#include "member/app/clsArdeno.h"
#include "member/editing/MemberKind.h"

namespace selvara {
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

// A folder without types gives null, although the folder itself exists.
TypeNode* Outline::FirstTypeNode(NodeKey node) {
    for (FolderNode& folder : folders)
        for (TypeNode& type : folder.types)
            if (node.kind == NodeKind::root || node == folder.key() || node == type.key()) return &type;
    return nullptr;
}

std::int32_t Outline::HighestNodeID() const {
    std::int32_t highest = 0;
    for (const FolderNode& folder : folders) {
        // Unsaved ids are negative, so the sign is dropped: 4 and -7 give 7.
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

// Ticks go downward only. Ticking the last open type of a folder does not tick the folder.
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

// This outline must have a folder, and the folders must have types, since front() is used
// unchecked.
NodeKey Outline::neighbourOf(NodeKey type, const Outline& former) const {
    const FolderNode* left = former.folderOf(type);
    if (!left) return folders.front().types.front().key();
    const FolderNode* folder = folderOf(left->key());
    const auto place = std::ranges::find(left->types, type, &TypeNode::key) - left->types.begin();
    // The place is held within the shorter list: the third of three types, place 2, becomes place
    // 1 when two are left.
    if (folder) return folder->types[std::min(place, std::ssize(folder->types) - 1)].key();
    const auto folderPlace = left - former.folders.data();
    return folders[std::min(folderPlace, std::ssize(folders) - 1)].types.front().key();
}

Outline SetupTreeView(std::vector<ListedFolder> folders, const Outline& former) {
    std::map<std::pair<NodeKind, std::int32_t>, std::pair<int, bool>> places;  // with the ticks
    const auto note = [&](const auto& node) {
        // The right side is evaluated first, so the first node gets 0 and the numbers follow the
        // former order.
        places[{node.key().kind, node.id}] = {static_cast<int>(places.size()), node.ticked};
    };
    for (const FolderNode& folder : former.folders) {
        note(folder);
        std::ranges::for_each(folder.types, note);
    }
    // Doubling the places leaves room for a second type between two neighbours: place 3 gives 6
    // when found by its own id and 7 by its earlier one. New nodes share INT_MAX, and the stable
    // sort keeps them last in their listed order.
    const auto placeOf = [&](NodeKind kind, bool tickAbove, const auto& listed) {
        for (const std::int32_t id : {listed.id, listed.earlierID})
            if (const auto found = places.find({kind, id}); found != places.end())
                // Where a save has made two types of one, the second stands below the first.
                return std::pair(2 * found->second.first + (id != listed.id), found->second.second);
        return std::pair(INT_MAX, tickAbove);
    };
    const auto folderPlace = std::bind_front(placeOf, NodeKind::folder, former.ticked);

    Outline outline{former.jobNumber, {}, former.ticked};
    std::ranges::stable_sort(folders, {}, folderPlace);
    for (ListedFolder& folder : folders) {
        FolderNode& node =
            outline.folders.emplace_back(FolderNode{folder.id, folder.name, {}, folderPlace(folder).second});
        // The folder's tick must be settled before this, because its new types take it over.
        const auto typePlace = std::bind_front(placeOf, NodeKind::type, node.ticked);
        std::ranges::stable_sort(folder.types, {}, typePlace);
        for (const ListedType& type : folder.types)
            node.types.push_back(
                {type.id, type.name, TreeImageForSeries(type.series), typePlace(type).second});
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
    // Without the cast, letters beyond ASCII would be negative where char is signed, and would be
    // dropped as control characters.
    std::erase_if(cleaned, [forbidden](char c) {
        return static_cast<unsigned char>(c) < ' ' || forbidden.find(c) != platform::Text::npos;
    });
    return cleaned;
}

}  // namespace selvara
