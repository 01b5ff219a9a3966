#include "Outline.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "member/editing/MemberKind.h"
#include "member/jobdb/clsProject.h"

namespace selvara {
namespace {

using platform::as;
using platform::textOf;

enum FolderColumn { folderID, jobNumberColumn, folderName };
enum TypeColumn { typeID, typeName, typeSeries = 4 };

std::size_t rowCount(const platform::Grid& list) {
    return list.empty() ? 0 : list[0].size();
}

std::vector<TypeNode> typesOf(const clsProject& file, std::int32_t folder) {
    const platform::Grid list = file.PickList(spansRecord, folder);
    std::vector<TypeNode> types;
    for (std::size_t row = 0; row < rowCount(list); ++row)
        types.push_back({as<std::int32_t>(list[typeID][row]), textOf(list[typeName][row]),
                         TreeImageForSeries(textOf(list[typeSeries][row]))});
    return types;
}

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

Outline SetupTreeView(const clsProject& file) {
    const platform::Grid list = file.PickList(projectRecord);
    Outline outline;
    if (rowCount(list) > 0) outline.jobNumber = textOf(list[jobNumberColumn][0]);
    for (std::size_t row = 0; row < rowCount(list); ++row) {
        const auto id = as<std::int32_t>(list[folderID][row]);
        outline.folders.push_back({id, textOf(list[folderName][row]), typesOf(file, id)});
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
