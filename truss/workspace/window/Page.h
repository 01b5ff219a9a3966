// What all pages of the main window have in common, and what they have of that window.
#pragma once
#include "View.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class PageFrame {
public:
    PageFrame(Engine& engine, platform::PrinterList& printers) : workspace(engine), printers(printers) {}

    virtual void displayAll() = 0;            // header, toolbars, picture and the page in front
    virtual platform::Canvas& picture() = 0;  // for what moves; displayAll() draws it anew

    TrussWorkspace workspace;
    platform::PrinterList& printers;

protected:
    ~PageFrame() = default;
};

// A page owns its PageRules, and is displayed only while it is in front.
class Page : public QWidget, public View {
public:
    // The page has come to the front and is displayed: the time to take the focus. This runs as a command.
    virtual void entered() {}

protected:
    Page(PageFrame& frame, const QString& name)
        : View(frame.workspace.services, *this), frame(frame), workspace(frame.workspace) {
        setObjectName(name);
    }

    void changed() override { frame.displayAll(); }

    // A command that opens a window, which the dots after its caption tell.
    QPushButton* opener(const QString& name, TextId caption, TextId tipText, std::function<void()> opens) {
        QPushButton* made = command(name, text(caption) + "...", std::move(opens));
        tip(*made, tipText);
        return made;
    }

    PageFrame& frame;
    TrussWorkspace& workspace;
};

}  // namespace trelvapi
