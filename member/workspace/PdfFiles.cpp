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

constexpr const char* olderMark = " (older";

// Longer names come only with files that another program has written.
std::string nameOnDisk(Text name) {
    constexpr int longestName = 50;
    return platform::cut(cleanedName(name), longestName);
}

// Some file systems take names that differ in letter case alone for the same one.
std::string caseless(Text name) {
    return platform::lower(nameOnDisk(name));
}

// Its name would lead out of the batch folder.
bool canHoldSheets(const FolderNode& folder) {
    const std::string name = nameOnDisk(folder.name);
    return name != "." && name != "..";
}

// Where the types of the outline have their reports, by the path without its letter case.
std::map<std::string, Path> presentSheets(const Path& batchFolder, const Outline& outline) {
    std::map<std::string, Path> sheets;
    for (const FolderNode& folder : outline.folders) {
        if (!canHoldSheets(folder)) continue;
        for (const TypeNode& type : folder.types) {
            const Path file = reportFile(batchFolder, outline, type.key());
            sheets[platform::lower(file.string())] = file;
        }
    }
    return sheets;
}

// The folder stands in the name, too. A sheet that was set aside tells by its name that it is older.
bool isReport(const Path& file) {
    const std::string name = file.filename().string(), folder = file.parent_path().filename().string();
    return file.extension() == ".pdf" && platform::hasText(name, "_" + folder + "_") &&
           !platform::contains(name, olderMark);
}

}  // namespace

Path reportFile(const Path& batchFolder, const Outline& outline, NodeKey type) {
    const FolderNode& folder = *outline.folderOf(type);
    const std::string name = nameOnDisk(folder.name);
    if (!canHoldSheets(folder))
        throw Error(platform::errPermissionDenied,
                    "A folder for PDF files cannot be named \"" + name + "\".");

    const std::string front = nameOnDisk(outline.jobNumber) + "_" + name;
    std::map<std::string, int> copies;
    std::set<std::string> taken;
    for (const FolderNode& other : outline.folders) {
        if (caseless(other.name) != caseless(name)) continue;
        for (const TypeNode& each : other.types) {
            int& copy = copies[caseless(each.name)];
            std::string file;
            do {
                const std::string number = ++copy == 1 ? "" : " (" + std::to_string(copy) + ")";
                file = platform::fittingName(front, "_" + nameOnDisk(each.name) + number + ".pdf");
            } while (!taken.insert(platform::lower(file)).second);
            if (each.key() == type) return batchFolder / name / file;
        }
    }
    throw Error(platform::errInvalidArgument, "There is no such type.", "PdfFiles");
}

std::string setAside(const Path& sheet) {
    std::error_code unknown;
    if (!std::filesystem::exists(sheet, unknown)) return {};
    for (int copy = 1;; ++copy) {
        const std::string ending = olderMark + (copy == 1 ? "" : " " + std::to_string(copy)) + ").pdf";
        const std::string name = platform::fittingName(sheet.stem().string(), ending);
        const Path older = sheet.parent_path() / name;
        if (std::filesystem::exists(older, unknown)) continue;
        try {
            platform::renameFile(sheet, older);
            return " Its older sheet is now named \"" + name + "\".";
        } catch (const Error&) {
            return " An older sheet still stands in the folder.";
        }
    }
}

std::vector<std::string> sheetsOfNoType(const Path& batchFolder, const Outline& outline) {
    const std::map<std::string, Path> present = presentSheets(batchFolder, outline);
    std::vector<std::string> sheets;
    constexpr auto options = std::filesystem::directory_options::skip_permission_denied;
    std::error_code problem, missing;
    for (std::filesystem::recursive_directory_iterator entry(batchFolder, options, problem), end;
         entry != end; entry.increment(problem)) {
        if (entry.depth() == 1)
            entry.disable_recursion_pending();  // what lies deeper, somebody has put there
        const Path file = entry->path();
        const auto type = present.find(platform::lower(file.string()));
        const bool hasType =
            type != present.end() && std::filesystem::equivalent(file, type->second, missing);
        if (isReport(file) && !hasType) sheets.push_back(file.lexically_relative(batchFolder).string());
    }
    std::ranges::sort(sheets);
    return sheets;
}

bool makeFolder(const Path& folder) {
    std::error_code problem;
    const bool isNew = std::filesystem::create_directory(folder, problem);
    if (problem)
        throw Error(platform::errPermissionDenied,
                    "The folder " + folder.string() + " cannot be created: " + problem.message() + ".");
    return isNew;
}

}  // namespace selvara
