// A host for tests.
#include "ScriptedHost.h"

namespace platform {
namespace {

int harmlessAnswer(int style) {
    switch (style & 7) {
        case boxYesNo:
        case boxYesNoCancel:
            return answerNo;
        case boxRetryCancel:
            return answerCancel;
        default:
            return answerOK;
    }
}

}  // namespace

int ScriptedHost::ask(Text text, int style, Text title) {
    asked.push_back({std::string(text), style, std::string(title)});
    if (answers.empty()) return harmlessAnswer(style);
    const int answer = answers.front();
    answers.pop_front();
    return answer;
}

std::string ScriptedHost::setting(Text key) const {
    const auto found = settings.find(key);
    return found == settings.end() ? std::string() : found->second;
}

void ScriptedHost::setSetting(Text key, Text value) {
    settings.insert_or_assign(std::string(key), value);
}

Path ScriptedHost::folder(Folder which) const {
    constexpr const char* names[] = {"documents", "commonData", "temporary", "program"};
    const Path path = folders / names[static_cast<int>(which)];
    if (!std::filesystem::exists(path)) {
        if (which == Folder::commonData && std::filesystem::exists(installedData())) {
            std::filesystem::copy(installedData(), path, std::filesystem::copy_options::recursive);
        } else {
            std::filesystem::create_directory(path);
        }
    }
    return path;
}

}  // namespace platform
