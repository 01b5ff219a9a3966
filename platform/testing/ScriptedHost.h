// A host for tests: answers questions from a list, keeps what was asked, and has folders of its own.
#pragma once
#include <atomic>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/FileRequest.h"
#include "platform/Host.h"
#include "platform/TemporaryFolder.h"
#include "platform/Web.h"

namespace platform {

class ScriptedHost : public Host {
public:
    struct Question {
        std::string text;
        int style;
        std::string title;
    };

    std::deque<int> answers;  // used up one by one; then OK, or No where the buttons are Yes and No
    std::vector<Question> asked;
    std::deque<Path> files;  // what the file dialogs answer, one by one; then Cancel
    std::vector<FileRequest> fileRequests;
    std::deque<std::optional<std::string>> texts;  // what askText answers, one by one; then the proposed text
    std::vector<Question> textRequests;
    std::vector<Path> openedDocuments;
    int beeps = 0;
    std::map<std::string, std::string, std::less<>> settings;
    Date clock{45672.5};                              // 15 January 2025, noon
    mutable std::atomic<double> stopwatch = 0;        // the steady time,
    double stopwatchStep = 0;                         // which goes on by this after each reading
    std::deque<WebAnswer> webAnswers;                 // used up one by one; then `web` is asked
    std::function<WebAnswer(const WebRequest&)> web;  // without it there is no connection
    std::vector<WebRequest> posted;
    std::string user = "TESTER";
    std::string arguments;
    bool updated = false;
    std::map<Path, Drive> drives;  // by a folder; all that lies in none of them is on a fixed drive
    // Shows the questions and dialogs for which the lists above have no answer. A file outside `folders`
    // counts as Cancel.
    Host* dialogs = nullptr;
    TemporaryFolder folders;  // one subfolder for each kind; commonData is a copy of the installed data

    int ask(Text text, int style = boxOK, Text title = {}) override;
    Path chooseFile(const FileRequest& request) override;
    std::optional<std::string> askText(Text prompt, Text title = {}, Text proposed = {}) override;
    bool openDocument(const Path& file) override;
    void busy(bool begins) override;
    void beep() override { ++beeps; }
    void yield(double seconds = 0) override;
    WebAnswer post(const WebRequest& request) override;
    std::string setting(Text key) const override;
    void setSetting(Text key, Text value) override;
    Path folder(Folder which) const override;
    Drive drive(const Path& folder) const override;
    Date now() const override { return clock; }
    double steadyTime() const override;
    std::string userName() const override { return user; }
    std::string commandLine() const override { return arguments; }
    bool wasUpdated() const override { return updated; }
};

}  // namespace platform
