// A host for tests.
#include "ScriptedHost.h"

#include <utility>

namespace platform {
namespace {

// The low three bits of the style choose the buttons, so an added icon, as in boxYesNo +
// boxQuestion, doesn't change the answer. Where there is a No it is given, even beside Cancel.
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

template <class Answer>
Answer next(std::deque<Answer>& answers, Answer otherwise) {
    if (answers.empty()) return otherwise;
    Answer answer = std::move(answers.front());
    answers.pop_front();
    return answer;
}

}  // namespace

int ScriptedHost::ask(Text text, int style, Text title) {
    // Kept before anyone answers, so the questions that `dialogs` shows are in the list too.
    asked.push_back({std::string(text), style, std::string(title)});
    if (dialogs && answers.empty()) return dialogs->ask(text, style, title);
    return next(answers, harmlessAnswer(style));
}

Path ScriptedHost::chooseFile(const FileRequest& request) {
    fileRequests.push_back(request);
    // Scripted files go first and are given as they are, without the test for `folders` below.
    if (!dialogs || !files.empty()) return next(files, {});
    const Path chosen = dialogs->chooseFile(request);
    return liesIn(chosen, folders.path()) ? chosen : Path();
}

std::optional<std::string> ScriptedHost::askText(Text prompt, Text title, Text proposed) {
    textRequests.push_back({std::string(prompt), boxOKCancel, std::string(title)});
    if (dialogs && texts.empty()) return dialogs->askText(prompt, title, proposed);
    return next(texts, {std::string(proposed)});
}

bool ScriptedHost::openDocument(const Path& file) {
    openedDocuments.push_back(file);
    // Opens nothing; the answer only tells whether there is such a file.
    return std::filesystem::exists(file);
}

void ScriptedHost::busy(bool begins) {
    if (dialogs) dialogs->busy(begins);
}

void ScriptedHost::yield(double seconds) {
    if (dialogs) dialogs->yield(seconds);
}

WebAnswer ScriptedHost::post(const WebRequest& request) {
    posted.push_back(request);
    if (!webAnswers.empty()) return next(webAnswers, {});
    return web ? web(request) : Host::post(request);
}

double ScriptedHost::steadyTime() const {
    // Gives the time before the step: from 0 with a step of 0.5, the readings are 0, 0.5 and 1.
    // Being atomic, it loses no step when several threads read.
    return stopwatch.fetch_add(stopwatchStep);
}

std::string ScriptedHost::setting(Text key) const {
    const auto found = settings.find(key);
    return found == settings.end() ? std::string() : found->second;
}

void ScriptedHost::setSetting(Text key, Text value) {
    settings.insert_or_assign(std::string(key), value);
}

Drive ScriptedHost::drive(const Path& folder) const {
    // The map is sorted by path, so of two nested folders the outer one is found first.
    for (const auto& [top, drive] : drives) {
        if (liesIn(folder, top)) return drive;
    }
    return {};
}

Path ScriptedHost::folder(Folder which) const {
    // In the order of Folder, whose value is the index.
    constexpr const char* names[] = {"documents", "commonData", "temporary", "program"};
    const Path path = folders / names[static_cast<int>(which)];
    // Made at the first request only; later ones find the folder with what a test has changed in
    // it.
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
