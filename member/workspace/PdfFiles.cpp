/*
 * Turns the names in an outline into paths of PDF sheets below a batch folder, and compares such
 * paths with what the disk holds. One helper composes both possible names of a sheet. The choice
 * of a path and the search for leftover sheets go through it, so they agree on what belongs to a
 * type. The disk has a say in the choice, because a type with an id sheet keeps that name. Nothing
 * is remembered between calls.
 */
#include "PdfFiles.h"

#include <algorithm>
#include <map>
#include <set>

#include "platform/Error.h"
#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"

namespace selvara {

using platform::Error;
using platform::Path;
using platform::Text;

namespace {

constexpr const char *olderMark = " (older", *idMark = " (id ";

// Longer names come only with files that another program has written.
std::string nameOnDisk(Text name) {
    // Names that agree up to this length give the same path. reportFile compares finished paths,
    // so it counts such types as sharing a name.
    constexpr int longestName = 50;
    return platform::cut(cleanedName(name), longestName);
}

// Its name would lead out of the batch folder.
bool canHoldSheets(const FolderNode& folder) {
    // The test is on the cleaned name, which becomes the directory: "../../x" turns into "....x"
    // and passes, while ".." stays and is refused.
    const std::string name = nameOnDisk(folder.name);
    return name != "." && name != "..";
}

// The two names that the sheet of a type can have, below the batch folder.
struct SheetNames {
    Path common, own;
};
SheetNames sheetNames(const Outline& outline, const FolderNode& folder, const TypeNode& type) {
    // Type and id belong to the ending, because fittingName shortens the front. Job "J7", folder
    // "Level 2" and type "B1" with id 5 give "J7_Level 2_B1.pdf" and "J7_Level 2_B1 (id 5).pdf".
    const std::string directory = nameOnDisk(folder.name),
                      front = nameOnDisk(outline.jobNumber) + "_" + directory,
                      name = "_" + nameOnDisk(type.name), id = idMark + std::to_string(type.id) + ")";
    return {Path(directory) / platform::fittingName(front, name + ".pdf"),
            Path(directory) / platform::fittingName(front, name + id + ".pdf")};
}

// Some file systems take names that differ in letter case alone for the same one.
std::string caseless(const Path& file) {
    return platform::lower(file.string());
}

template <class Take>
void forEachSheet(const Outline& outline, Take take) {
    for (const FolderNode& folder : outline.folders)
        if (canHoldSheets(folder))
            for (const TypeNode& type : folder.types) take(sheetNames(outline, folder, type));
}

// The folder stands in the name, too. A sheet that was set aside tells by its name that it is older.
bool isReport(const Path& file) {
    // In "Level 2" the name must contain "_Level 2_", so "J7_Level 3_B1.pdf" there is no report.
    const std::string name = file.filename().string(), folder = file.parent_path().filename().string();
    return file.extension() == ".pdf" && platform::hasText(name, "_" + folder + "_") &&
           !platform::contains(name, olderMark);
}

}  // namespace

Path reportFile(const Path& batchFolder, const Outline& outline, NodeKey type) {
    const FolderNode* folder = outline.folderOf(type);
    if (!folder) throw Error(platform::errInvalidArgument, "There is no such type.", "PdfFiles");
    if (!canHoldSheets(*folder))
        throw Error(platform::errPermissionDenied,
                    "A folder for PDF files cannot be named \"" + nameOnDisk(folder->name) + "\".");

    // The result is used without a check, so folderOf must answer with a folder that holds this
    // very type.
    const TypeNode& node = *std::ranges::find(folder->types, type, &TypeNode::key);
    const SheetNames names = sheetNames(outline, *folder, node);
    // The type counts itself, so 1 means that the name is its own. "B1" and "b1" in one folder
    // make 2.
    int types = 0;
    forEachSheet(outline,
                 [&](const SheetNames& each) { types += caseless(each.common) == caseless(names.common); });
    std::error_code unknown;
    // A type named "B1 (id 1)" would otherwise take the path that a type "B1" with id 1 needs.
    // With its own id it becomes "B1 (id 1) (id 3).pdf".
    const bool isOnlyOne = types == 1 && !platform::contains(node.name, idMark);
    if (isOnlyOne && !std::filesystem::exists(batchFolder / names.own, unknown))
        return batchFolder / names.common;
    if (type.id > 0) return batchFolder / names.own;
    throw Error(
        platform::errPermissionDenied,
        "Another type in its folder has the same name. Save the project first: then their sheets can be told "
        "apart.");
}

std::string setAside(const Path& sheet) {
    std::error_code unknown;
    if (!std::filesystem::exists(sheet, unknown)) return {};
    // Tries "(older)", "(older 2)", "(older 3)" and so on until a name is free, so a sheet set
    // aside before is not overwritten.
    for (int copy = 1;; ++copy) {
        const std::string ending = olderMark + (copy == 1 ? "" : " " + std::to_string(copy)) + ").pdf";
        const std::string name = platform::fittingName(sheet.stem().string(), ending);
        const Path older = sheet.parent_path() / name;
        if (std::filesystem::exists(older, unknown)) continue;
        try {
            platform::renameFile(sheet, older);
            return " Its older sheet is now named \"" + name + "\".";
        } catch (const Error&) {
            // A failed renaming becomes a sentence, not an error, so the caller can add it to its
            // own message.
            return " An older sheet still stands in the folder.";
        }
    }
}

std::vector<std::string> sheetsOfNoType(const Path& batchFolder, const Outline& outline) {
    std::multimap<std::string, Path> reports;  // by their names without letter case
    constexpr auto options = std::filesystem::directory_options::skip_permission_denied;
    std::error_code problem, missing;
    // With an error code, a folder that cannot be opened gives the end at once, and the answer is
    // an empty list.
    for (std::filesystem::recursive_directory_iterator entry(batchFolder, options, problem), end;
         entry != end; entry.increment(problem)) {
        if (entry.depth() == 1)
            entry.disable_recursion_pending();  // what lies deeper, somebody has put there
        const Path file = entry->path().lexically_relative(batchFolder);
        if (isReport(entry->path())) reports.emplace(caseless(file), file);
    }

    std::set<Path> present;
    const auto isPresent = [&](const Path& name) {
        const auto [first, last] = reports.equal_range(caseless(name));
        const auto report =
            std::find_if(first, last, [&](const auto& each) {  // the disk may take both names for one
                // Where the disk tells letter case apart, "B1.pdf" and "b1.pdf" are two files, and
                // only the exact name counts.
                return each.second == name ||
                       std::filesystem::equivalent(batchFolder / each.second, batchFolder / name, missing);
            });
        return report != last && (present.insert(report->second), true);
    };
    // The order matters: once the sheet with the id is found, the common name is not looked up,
    // and a sheet left under it is reported.
    forEachSheet(outline, [&](const SheetNames& names) { isPresent(names.own) || isPresent(names.common); });

    std::vector<std::string> sheets;
    for (const auto& [name, file] : reports)
        if (!present.contains(file)) sheets.push_back(file.string());
    std::ranges::sort(sheets);
    return sheets;
}

bool makeFolder(const Path& folder) {
    std::error_code problem;
    // A folder that exists already gives false without an error. The parent must exist, since one
    // level is made.
    const bool isNew = std::filesystem::create_directory(folder, problem);
    if (problem)
        throw Error(platform::errPermissionDenied,
                    "The folder " + folder.string() + " cannot be created: " + problem.message() + ".");
    return isNew;
}

}  // namespace selvara
